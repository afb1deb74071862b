#pragma once

#include "engine/async/Latest.h"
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

// Shows what the day's first login has brought: a sheet for each bonus, on which the day is ticked off. The
// server has given everything already, so nothing is lost by skipping.
class LoginBonusMenuScene final : public MenuSceneBase {
public:
    struct InitParameter final : MenuSceneInitParameter {
        explicit InitParameter(std::vector<ClientAPI::LoginBonusData> rewards)
            : login_bonus_reward_list(std::move(rewards)) {}
        std::vector<ClientAPI::LoginBonusData> login_bonus_reward_list;
    };

    Ref<Image> _login_bonus_sheet_background_image;
    Ref<SceneObject> _login_bonus_sheet_root;
    // "In" and "Out" of a sheet.
    Ref<UISimpleAnimationPlayer> _sheetAnimation;
    // Covers the screen.
    Ref<CustomButton> _any_input_button;
    Ref<CustomButton> _skip_button;
    Ref<LoginBonusRewardPopup> _login_bonus_reward_item_popup;
    const Own<LoginBonusCharacterAction> _character_controller;
    // He and what he says; only beside the daily sheet.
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
    // Ends with the step, also when that has failed, but doesn't wait for long.
    static Task<> Attempt(Task<> step);
    Task<> Show(LoginBonusInfo info);
    Task<> CreateLoginBonusSheet(LoginBonusInfo info);
    void ReleaseLoginBonusSheet();
    Task<> ShowBackground(LoginBonusInfo info);
    // Until the player has seen it all, or wants to see no more of it.
    Task<> Present(LoginBonusInfo info);
    // These answer false when the player skips the bonus.
    Task<bool> ShowReward(LoginBonusInfo info);
    Task<bool> AwaitTap();
    Task<bool> UnlessSkipped(Task<> step);
    void ShowButtons(bool any_input, bool skip);
    void SetControllerData();

    Ref<LoginBonusSheet> _login_bonus_sheet;
    Latest background_;
    TaskSource<bool> tap_;
};

}
