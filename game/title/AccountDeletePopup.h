#pragma once

#include "game/title/TitleWindowBase.h"

namespace solvane {

class CustomToggle;

// Asks the server to delete the account, once the player has agreed to the warnings.
class AccountDeletePopup final : public TitleWindowBase<WindowInitDataBase> {
public:
    static constexpr const char* controller_key = "AccountDeletePopup";

    Ref<Label> _titleLabel, _body1Label, _body2Label, _warning1Label, _warning2Label;
    Ref<CustomButton> _okButton, _canselButton, _backgroundButton;
    Ref<CustomToggle> _toggle;
    // Told when the pop-up has closed whether the deletion is reserved.
    Callback<bool> SucceededAccountDeleteEvent;

    void Initialize(const WindowInitDataBase& data = {}) override;
    // Not while the server is being asked: what it grants can't be taken back here.
    void Close() override;

protected:
    void OnCreate() override;
    void OnController() override;
    void FinishClose() override;

private:
    Task<> Reserve();
    void ShowWhetherUsable();
    bool reserved_ = false;
    bool asking_ = false;
};

// Leads from a menu of the running game through the deletion, and then back to the title.
class AccuntDeleteController final : public Object {
public:
    // The callback runs when the player stays.
    void StartAccuntDelete(Ref<SceneObject> inParent, Callback<> inCallback);
    void Release();

private:
    Task<> OpenAccountDeletePopup(Ref<SceneObject> parent, Callback<> inCallback);
    void OpenAccountDeleteResultPopup();

    Ref<AccountDeletePopup> _accountDeletePopup;
};

}
