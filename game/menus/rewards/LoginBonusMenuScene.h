#pragma once

#include "engine/async/LatestRequest.h"
#include "game/core/MenuSceneBase.h"
#include "game/data/MasterTable.h"
#include "game/net/api/PlayerRecords.h"

namespace engine {
class Image;
}

namespace solvane {

class CustomButton;
class LoginBonusCharacterAction;
class LoginBonusRewardPopup;
class LoginBonusSheet;
struct LoginBonusMasterData;

// Shows the login bonuses of the day. Each bonus has a sheet, on which the day is ticked off. The server has
// already delivered the rewards, so the player loses nothing by skipping this menu.
class LoginBonusMenuScene final : public MenuSceneBase {
public:
    struct InitParameter final : MenuSceneInitParameter {
        explicit InitParameter(std::vector<ClientAPI::LoginBonusData> rewards)
            : login_bonus_reward_list(std::move(rewards)) {}
        std::vector<ClientAPI::LoginBonusData> login_bonus_reward_list;
    };

    Ref<Image> _login_bonus_sheet_background_image;
    Ref<SceneObject> _login_bonus_sheet_root;
    // Shows a sheet with the animation "In", and hides it with "Out".
    Ref<UISimpleAnimationPlayer> _sheetAnimation;
    // Covers the whole screen. A tap on it leads to the next step.
    Ref<CustomButton> _any_input_button;
    Ref<CustomButton> _skip_button;
    Ref<LoginBonusRewardPopup> _login_bonus_reward_item_popup;
    const Own<LoginBonusCharacterAction> _character_controller;
    // The character and the speech window, shown only with the daily login bonus.
    Ref<SceneObject> _character_place;

    LoginBonusMenuScene();

protected:
    Task<> Begin() override;
    void OnFrame() override;
    void OnRemove() override;

private:
    struct LoginBonusInfo {
        ClientAPI::LoginBonusData bonus;
        MasterRow<LoginBonusMasterData> master;
        bool IsNormal() const;
    };
    static std::vector<LoginBonusInfo> ReceiveLoginBonusData();
    // Waits until `step` has finished or failed, but only for a few seconds.
    static Task<> Attempt(Task<> step);
    Task<> Show(LoginBonusInfo info);
    Task<> CreateLoginBonusSheet(LoginBonusInfo info);
    void ReleaseLoginBonusSheet();
    Task<> ShowBackground(LoginBonusInfo info);
    // Shows a bonus step by step, until its end or until the player skips it.
    Task<> Present(LoginBonusInfo info);
    // These return false if the player skips the bonus.
    Task<bool> ShowReward(LoginBonusInfo info);
    Task<bool> AwaitTap();
    Task<bool> UnlessSkipped(Task<> step);
    void ShowButtons(bool any_input, bool skip);
    void SetControllerData();

    Ref<LoginBonusSheet> _login_bonus_sheet;
    LatestRequest backgroundRequest_;
    TaskSource<bool> nextTap_;
};

}
