#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/data/MasterTable.h"
#include "game/net/api/PlayerRecords.h"

namespace engine {
class Image;
}

namespace solvane {

class CustomButton;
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

protected:
    Task<> Begin() override;
    void OnRemove() override;

private:
    struct LoginBonusInfo {
        ClientAPI::LoginBonusData bonus;
        MasterRow<LoginBonusMasterData> master;
    };
    static std::vector<LoginBonusInfo> ReceiveLoginBonusData();
    Task<> Show(LoginBonusInfo info);
    Task<> CreateLoginBonusSheet(LoginBonusInfo info);
    // False when the player wants to see no more of this bonus.
    Task<bool> AwaitTap();
    void SetControllerData();

    Ref<LoginBonusSheet> _login_bonus_sheet;
    TaskSource<bool> tap_;
};

}
