#pragma once

#include "game/title/TitleWindowBase.h"

namespace solvane {

class CustomToggle;

// Asks the server to delete the account, once the player has agreed to the warnings.
class AccountDeletePopup final : public WindowBase<WindowInitDataBase, TitleWindowBase> {
public:
    static constexpr const char* controller_key = "AccountDeletePopup";

    Ref<Label> _titleLabel, _body1Label, _body2Label, _warning1Label, _warning2Label;
    Ref<CustomButton> _okButton, _canselButton, _backgroundButton;
    Ref<CustomToggle> _toggle;

    void Initialize(const WindowInitDataBase& data = {}) override;
    // Opens, and closes with the server's answer: whether the deletion is reserved.
    Task<bool> Reserve();

protected:
    void OnCreate() override;
    void OnController() override;
};

// Leads from a menu of the running game through the deletion, and then back to the title.
class AccuntDeleteController final : public Object {
public:
    // The callback runs when the player stays.
    void StartAccuntDelete(Ref<SceneObject> inParent, Callback<> inCallback);
    void Release();

private:
    Task<> OpenAccountDeletePopup(Ref<SceneObject> parent, Callback<> inCallback);

    Ref<AccountDeletePopup> _accountDeletePopup;
};

}
