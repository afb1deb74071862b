#pragma once

#include "game/core/MenuPage.h"
#include "game/net/api/CoopAPI.h"
#include "game/ui/ItemList.h"

namespace solvane {

class MultiplayUserIcon;
class TitleIcon;

// A member of the team in an earlier battle.
class MultiplayMemberHistoryItem final : public Behaviour {
public:
    using Member = ClientAPI::ResponseCoopMemberHistoryData::CoopMemberHistoryData;

    Ref<Label> name_text, member_combat_power_text, button_label;
    Ref<TitleIcon> title_icon;
    Ref<MultiplayUserIcon> user_icon;
    // `follow_button` sends, withdraws or accepts a friend request. `_button` opens the member's profile.
    Ref<CustomButton> follow_button, _button;

    void Open(const Member& member, bool is_leader);

private:
    void SetFollowButtonInfo(const Member& member);
};

// Shows the players of an earlier co-op battle and their battle power. Also sends friend requests.
class MultiPlayUIMemberHistoryPopUp final : public MenuPage {
public:
    // One item for each member. The host comes first.
    std::vector<Ref<MultiplayMemberHistoryItem>> member_history_items;
    Ref<Label> total_combat_power_text;

    // Shows the players of the co-op battle `coop_key`, until the page is closed. Returns false at once if
    // these players can't be loaded.
    Task<bool> Open(std::string coop_key);

protected:
    void OnCreate() override;

private:
    // Loads the members with their current friend status. Returns false if the server doesn't answer.
    Task<bool> Load();
    void ShowMembers();
    Task<> Follow(size_t place);
    Task<> ShowProfile(size_t place);

    std::string select_coop_key;
    std::vector<MultiplayMemberHistoryItem::Member> member_history_list;
};

using CoopQuestHistory = ClientAPI::ResponseCoopQuestHistoryData::QuestHistoryData;

class MultiplayQuestHistoryItem final : public ItemCell<CoopQuestHistory> {
public:
    Ref<Image> result_logo, evaluation_icon;
    Ref<Label> clear_time_text, before_time_text, difficulty_text;

    void Show(const CoopQuestHistory& play) override;
    static std::string GetClearTimeText(bool clear, int seconds);
    // Returns how long ago `date` was. `date` is in milliseconds since 1970.
    static std::string GetBeforeTimeText(int64_t date);

private:
    LatestRequest resultRequest_, rankRequest_;
};

// The player's latest co-op battles of an event. Choosing one shows its members.
class MultiPlayUIQuestHistoryPopUp final : public MenuPage {
public:
    static constexpr const char* address = "Multiplay/QuestHistory";

    Ref<ItemList<CoopQuestHistory>> _scrollView;
    Ref<MultiPlayUIMemberHistoryPopUp> _members;

    // Shows the page until the player leaves it.
    Task<> Open(int quest_group_id);

protected:
    void OnCreate() override;

private:
    // Loads the battles. Returns false if the server doesn't answer.
    Task<bool> Load();
    Task<> ShowMembers(std::string coop_key);

    int quest_group_id_ = 0;
};

}
