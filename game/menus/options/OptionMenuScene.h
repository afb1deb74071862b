#pragma once

#include "game/core/MenuSceneBase.h"

namespace solvane {

class CommonTabBar;
class CustomButton;
class SettingBase;
struct OptionConfirmedPopupInitData;

// The menu of the player's settings. Each tab has a panel.
class OptionMenuScene final : public MenuSceneBase {
public:
    // The panels, in the order of the tabs.
    std::vector<Ref<SettingBase>> _panels;
    Ref<CustomButton> _reset_button;
    Ref<CommonTabBar> _tab_bar;

    // Asks `question` in a pop-up made from the template `address`; true if the player pressed OK.
    static Task<bool> Ask(const MenuPage& page, std::string address, OptionConfirmedPopupInitData question);

protected:
    Task<> Begin() override;
    void GoBack() override;
    void SetupController(ControllerData& data) override;

private:
    SettingBase& Panel() const;
    void ShowPanel();
    Task<> Reset();

    std::weak_ptr<ControllerData> controls_;
};

}
