/*
 * Takes the player from a menu entry to a scheduled deletion of the account. `StartAccuntDelete`
 * starts a coroutine that loads the texts, creates the popup at the first use, and waits for
 * `Reserve`, which asks the question and sends the request. On success the player sees a notice
 * and the title scene is set next; in the other cases the callback runs. The popup is kept between
 * uses, so `Initialize` has to reset it each time.
 */
#include "game/title/AccountDeletePopup.h"

#include "engine/ui/Label.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/input/PageCursor.h"
#include "game/net/api/AccountServiceAPI.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/platform/SceneHelpers.h"
#include "game/title/Title2Scene.h"
#include "game/ui/CustomToggle.h"

namespace solvane {

void AccountDeletePopup::OnCreate() {
    SetAnswer(_okButton, Choice::Ok);
    SetAnswer(_canselButton, Choice::Cancel);
    SetAnswer(_backgroundButton, Choice::Cancel);
    // The switch alone decides whether the OK button works, so `Choice::Ok` stands for an
    // agreement given in this opening.
    _toggle->changed.Add({this, [this](bool on) { _okButton->interactable = on; }});
}

void AccountDeletePopup::Initialize(const WindowInitDataBase&) {
    for (auto& [label, key] : {std::pair(_titleLabel, "ACCOUNTDELETE_TITLE"),
                               {_body1Label, "ACCOUNTDELETE_BODY_1"},
                               {_body2Label, "ACCOUNTDELETE_BODY_2"},
                               {_warning1Label, "ACCOUNTDELETE_WARNING_1"},
                               {_warning2Label, "ACCOUNTDELETE_WARNING_2"}})
        label->text = LocalizeManager::instance()->GetLocalizedString("Title", key);
    InitializeButton(
        _okButton,
        {._tableName = "Title", ._key = "BUTTON_ACCOUNTDELETE", ._cueName = "se_sys_menu_choose_01"});
    InitializeButton(_canselButton,
                     {._tableName = "Title", ._key = "CANSEL", ._cueName = "se_sys_menu_cancel"});
    // The popup may have been used before, so the agreement is taken back and the button turned
    // off by hand.
    _toggle->SetOn(false, false);
    _okButton->interactable = false;
}

Task<bool> AccountDeletePopup::Reserve() {
    bool reserved = false;
    if (co_await Ask() == Choice::Ok) {
        auto lock = LockWindow();
        // The answer counts as true only if the request succeeded. A failed request and a Cancel
        // therefore look the same to the caller: both return false.
        reserved = bool(co_await ClientAPI::ClientAPIManager::instance()->SendRequest(
            std::make_shared<ClientAPI::AccountDeleteReservationAPI>(), true));
    }
    Close();
    co_return reserved;
}

void AccountDeletePopup::OnController() {
    SetControllerData(KeyGuideType::AccountDelete_Popup, controller_key);
    SetOkCancel(_okButton, _canselButton);
    // Put the focus on the switch, as the OK button works only after the player has agreed.
    object().GetOrAdd<PageCursor>().MoveTo(_toggle);
    _controllerData->SetUICommonAction(UICommonType::West, {_toggle.Get(), &CustomToggle::OnControllerClick});
    _controllerData->SetFinished();
}

void AccuntDeleteController::StartAccuntDelete(Ref<SceneObject> inParent, Callback<> inCallback) {
    OpenAccountDeletePopup(std::move(inParent), std::move(inCallback)).Forget();
}

Task<> AccuntDeleteController::OpenAccountDeletePopup(Ref<SceneObject> parent, Callback<> inCallback) {
    // Keeps buttons from being pressed while the texts and the asset load, so that a second press
    // can't start another run.
    auto lock = CustomButton::LockInput(this);
    co_await LocalizeManager::instance()->LoadStringTableAsync("Title");
    if (!_accountDeletePopup && !IsDestroyed()) {
        _accountDeletePopup = co_await SystemUtility::InstantiateAssetObject<AccountDeletePopup>(
            "Title/Popup/AccountDeletePopup", parent);
        // The controller may have been destroyed during the load. The new popup is then removed at
        // once, and the null check below ends the run through the callback.
        if (IsDestroyed()) Release();
    }
    // The input must be free again before the popup asks, or its own buttons would stay locked.
    lock = nullptr;
    if (!_accountDeletePopup) co_return inCallback();
    _accountDeletePopup->Initialize();
    if (!co_await _accountDeletePopup->Reserve()) co_return inCallback();
    co_await AskOnTitle("ACCOUNTDELETE_TITLE", "ACCOUNTDELETERESULT_BODY", false,
                        CommonWindow::WindowType::Middle);
    // The callback isn't called on this path, as the menu that started the deletion goes away with
    // its scene.
    SceneManager::instance()->SetNextScene(SceneManager::Scene::TITLE);
}

void AccuntDeleteController::Release() {
    // The member is emptied before the object is removed, so a second call does nothing and the
    // next start creates a new popup.
    if (auto popup = std::exchange(_accountDeletePopup, nullptr)) SceneObject::Remove(&popup->object());
}

}
