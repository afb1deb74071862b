#pragma once

#include "engine/core/StateMachine.h"
#include "game/core/MenuSceneBase.h"
#include "game/input/TabControllerSetting.h"

namespace solvane {

class ControllerData;
class SettingBase;

// The player's settings, one panel at a time.
class OptionMenuScene final : public MenuSceneBase {
public:
    // The first five are the tabs.
    enum class StateEvent { Sound, Graphics, Operation, Download, Language, Brightness, Close };
    enum class ControllerName {
        OptionSound,
        OptionGraphics,
        OptionOperation,
        OptionDownload,
        OptionLanguage,
        OptionBrightness,
        DropDown
    };

    std::map<StateEvent, Ref<SettingBase>> _set_menu;
    Ref<SceneObject> _popup_parent;
    // Of the panel that shows.
    Ref<CustomButton> _back_button, _reset_button;
    Ref<CommonTabBar> _tab_bar;

    // Under which name a panel or list is driven by the gamepad.
    static std::string GetControllerName(ControllerName name);
    // Where that leads depends on what shows; the rest is refused.
    void SetSendEvent(StateEvent event) { _state_machine->SendEvent(int(event)); }
    void SetOptionMenu(StateEvent event) { SetSendEvent(event); }

    // The states' part.
    void EnterPanel(StateEvent event);
    void LeavePanel(StateEvent event);

protected:
    Task<> Begin() override;
    void OnFrame() override {
        if (_state_machine) _state_machine->Update();
    }

private:
    void SetControllerOptionData(ControllerData& data);

    Own<StateMachine<OptionMenuScene>> _state_machine;
    Own<TabControllerSetting> tabs_;
};

}
