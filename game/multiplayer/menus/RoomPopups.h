#pragma once

#include "engine/ui/TextInput.h"
#include "game/ui/CommonWindow.h"

namespace solvane {

class CustomToggle;

// A pop-up of the co-op lobby in which the player types something. Its texts are in the table "Multiplay". It
// checks nothing: who asks reads what was typed.
class MultiPlayUIBase : public CommonWindow {
protected:
    void SetTexts(const char* title, const char* cancel, const char* ok, KeyGuideType guide);
};

// On which conditions others may join a room. What the player wants to keep is there again the next time:
//
//     auto popup = co_await CreatePopup<MultiplayConditionSetting>(MultiplayConditionSetting::address,
//                                                                  _popups, WindowInitDataBase());
//     if (co_await popup->Ask() == Choice::Ok) Create(popup->GetInputTerms(), popup->GetInputPassward());
class MultiplayConditionSetting final : public MultiPlayUIBase {
public:
    static constexpr const char* address = "Multiplay/ConditionSetting";

    Ref<TextInput> terms_input_field, passward_input_field;
    // From the next time on.
    Ref<CustomToggle> terms_use_next, passward_use_next;

    using MultiPlayUIBase::Initialize;
    void Initialize(const WindowInitDataBase&);
    void Open() override;
    // The battle power that others need at least; 0 lets everybody in.
    int GetInputTerms() const;
    // Empty for none.
    std::string GetInputPassward() const { return passward_input_field->Text(); }

protected:
    void OnCreate() override;
    void SetupController(ControllerData& data) override;

private:
    void Remember();
};

// The password of somebody else's room.
class MultiplayInputPassward final : public MultiPlayUIBase {
public:
    static constexpr const char* address = "Multiplay/InputPassward";

    Ref<TextInput> passward_input_field;

    using MultiPlayUIBase::Initialize;
    void Initialize(const WindowInitDataBase&);
    void Open() override;
    std::string GetInputPassward() const { return passward_input_field->Text(); }

protected:
    void SetupController(ControllerData& data) override;
};

}
