#pragma once

#include "game/multiplayer/lobby/MultiCoopScene.h"

namespace solvane {

class EventBannerListCtrl;
class MultiPlayQuestListItem;

// The first page of the co-op lobby. Shows the event with its rewards, and lets the player begin alone or
// with others.
class MenuTopMain final : public MultiCoopSubSceneBase {
public:
    Ref<CustomButton> solo_play_button, multi_play_button, shop_button, challenge_button, bonus_button;
    Ref<Image> top_image, appeal_image;
    // The icon of the event's points, and how many the player has.
    Ref<Image> shop_point_item_icon;
    Ref<Label> shop_point_text;
    // The time at which the event ends. Hidden if the page shows permanent quests instead of an event.
    Ref<Label> time_text;
    Ref<MultiPlayQuestListItem> rewards;
    Ref<EventBannerListCtrl> event_banner_list_ctrl;

protected:
    void OnCreate() override;
    void SetupController(ControllerData& data) override;
    Task<bool> Load() override;
    void OnShown() override;
    Ref<MultiCoopSubSceneBase> PreviousPage() const override { return nullptr; }

private:
    void Choose(int player_max);
    void ShowTime(bool is_shown);
    void ShowRewards();
    void ShowPoints();
    Task<> Open(MenuScene menu, MenuSceneInitParameterPtr parameter = nullptr);
    Task<> OpenShop();
    Task<> FollowBanner(int gacha_id);
    Task<> ShowBonuses();
};

}
