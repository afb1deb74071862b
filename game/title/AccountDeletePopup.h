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
    // Asks the player, and then sends the request. Returns whether the server has scheduled the deletion.
    Task<bool> Reserve();

protected:
    void OnCreate() override;
    void OnController() override;
};

// Lets the player delete the account from a menu of the running game, and then returns to the title.
class AccuntDeleteController final : public Object {
public:
    // `inCallback` runs if the account isn't deleted.
    void StartAccuntDelete(Ref<SceneObject> inParent, Callback<> inCallback);
    void Release();

private:
    Task<> OpenAccountDeletePopup(Ref<SceneObject> parent, Callback<> inCallback);

    Ref<AccountDeletePopup> _accountDeletePopup;
};

}
