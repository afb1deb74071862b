#pragma once

#include "game/menus/options/OptionControls.h"
#include "game/ui/KeyGuideType.h"

namespace solvane {

class ControllerData;
class ListControllerData;
class ListControllerDataCellList;
class OptionMenuScene;

// A panel of the options screen. It shows the player's settings anew whenever it is entered, and whatever the
// player changes counts and is saved at once.
class SettingBase : public Behaviour {
public:
    // What the gamepad's cursor walks; may be missing.
    Ref<ListControllerDataCellList> controller_data_cell;

    // Panels first show their records, then call the base.
    virtual void Initialize(OptionMenuScene& screen);
    void Cleanup();
    // How the gamepad drives the panel; the screen adds its own inputs.
    virtual std::shared_ptr<ControllerData> SetController(std::string name);

protected:
    explicit SettingBase(KeyGuideType guide) : guide_(guide) {}
    void OnCreate() override;
    virtual void ButtonSetText();
    virtual void Back();
    virtual void Reset() = 0;

    // Asks in a pop-up of that template; until the answer the panel's own buttons do nothing.
    void OpenConfirmedPopup(std::string address, OptionConfirmedPopupInitData question);
    virtual void OnConfirmed(bool ok) {}
    bool IsAsking() const { return asking_ && !asking_.IsDone(); }

    static std::string Text(const std::string& key);
    static std::vector<std::string> Texts(const std::vector<std::string>& keys);

    Ref<OptionMenuScene> _parent_scene;
    std::shared_ptr<ListControllerData> list_;

private:
    void SetDropDownController(const Ref<CustomOptionDropDown>& dropDown);
    void PressBack();
    Task<> Ask(std::string address, OptionConfirmedPopupInitData question);

    KeyGuideType guide_;
    Task<> asking_;
};

}
