#pragma once

#include "engine/ui/TextInput.h"
#include "game/ui/CommonWindow.h"

namespace solvane {

class CustomToggle;

// Base of the co-op lobby's pop-ups in which the player enters or chooses something. Their texts are in the
// table "Multiplay". They don't check the input: the caller does.
class MultiPlayUIBase : public CommonWindow {
protected:
    void SetTexts(const char* title, const char* cancel, const char* ok, KeyGuideType guide);
};

// Asks for the conditions under which others may join a new room, and remembers them if the player wants:
//
//     auto popup = co_await CreatePopup<MultiplayConditionSetting>(MultiplayConditionSetting::address,
//                                                                  _popups, WindowInitDataBase());
//     if (co_await popup->Ask() == Choice::Ok) Create(popup->GetInputTerms(), popup->GetInputPassward());
class MultiplayConditionSetting final : public MultiPlayUIBase {
public:
    static constexpr const char* address = "Multiplay/ConditionSetting";

    Ref<TextInput> terms_input_field, passward_input_field;
    // While a toggle is on, the pop-up offers the entered battle power or password again the next time.
    Ref<CustomToggle> terms_use_next, passward_use_next;

    using MultiPlayUIBase::Initialize;
    void Initialize(const WindowInitDataBase&);
    void Open() override;
    // The lowest battle power with which other players may enter the room. 0 lets everybody in.
    int GetInputTerms() const;
    // The password that the player has entered for the new room. Empty if the player wants no password.
    std::string GetInputPassward() const { return passward_input_field->Text(); }

protected:
    void OnCreate() override;
    void SetupController(ControllerData& data) override;

private:
    void Remember();
};

// Asks for the password of another player's room.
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
