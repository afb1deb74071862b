#include "game/title/AccountDeletePopup.h"

#include "engine/ui/Label.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/net/api/AccountServiceAPI.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/CustomToggle.h"

namespace solvane {

void AccountDeletePopup::OnCreate() {
    _okButton->AddClickEvent({this, [this] { Reserve().Forget(); }});
    for (auto& button : {_canselButton, _backgroundButton})
        button->AddClickEvent({this, &AccountDeletePopup::ClickToClose});
    _toggle->changed.Add({this, [this](bool) { ShowWhetherUsable(); }});
}

void AccountDeletePopup::ShowWhetherUsable() { _okButton->interactable = _toggle->IsOn() && !asking_; }

void AccountDeletePopup::Initialize(const WindowInitDataBase&) {
    for (auto& [label, key] : {std::pair(_titleLabel, "ACCOUNTDELETE_TITLE"),
                               {_body1Label, "ACCOUNTDELETE_BODY_1"},
                               {_body2Label, "ACCOUNTDELETE_BODY_2"},
                               {_warning1Label, "ACCOUNTDELETE_WARNING_1"},
                               {_warning2Label, "ACCOUNTDELETE_WARNING_2"}})
        label->text = LocalizeManager::instance()->GetLocalizedString("Title", key);
    InitializeButton(_okButton,
                     {._tableName = "Title", ._key = "BUTTON_AGREE", ._cueName = "se_sys_menu_choose_01"});
    InitializeButton(_canselButton,
                     {._tableName = "Title", ._key = "CANSEL", ._cueName = "se_sys_menu_cancel"});
    _toggle->SetOn(false, false);
    reserved_ = asking_ = false;
    ShowWhetherUsable();
}

void AccountDeletePopup::Close() {
    if (!asking_) TitleWindow::Close();
}

Task<> AccountDeletePopup::Reserve() {
    asking_ = true;
    ShowWhetherUsable();
    auto answer = co_await ClientAPI::ClientAPIManager::instance()->Ask(
        std::make_shared<ClientAPI::AccountDeleteReservationAPI>(), true);
    if (IsDestroyed()) co_return;
    asking_ = false;
    reserved_ = bool(answer);
    Close();
}

void AccountDeletePopup::OnController() {
    SetControllerData(KeyGuideType::AccountDelete_Popup, controller_key);
    SetOkCancel(_okButton, _canselButton);
    SetSelectItemIndex(1);
    SetMenu({&_toggle->object(), &_okButton->object(), &_canselButton->object()});
    _controllerData->SetUICommonAction(UICommonType::West, {_toggle.Get(), &CustomToggle::OnControllerClick});
    _controllerData->SetFinished();
}

void AccountDeletePopup::FinishClose() {
    TitleWindow::FinishClose();
    auto ended = std::exchange(SucceededAccountDeleteEvent, {});
    ended(reserved_);
}

void AccuntDeleteController::StartAccuntDelete(Ref<SceneObject> inParent, Callback<> inCallback) {
    OpenAccountDeletePopup(std::move(inParent), std::move(inCallback)).Forget();
}

Task<> AccuntDeleteController::OpenAccountDeletePopup(Ref<SceneObject> parent, Callback<> inCallback) {
    UIManager::instance()->SetButtonEnabled(false);
    co_await LocalizeManager::instance()->LoadStringTableAsync("Title");
    if (!_accountDeletePopup && !IsDestroyed()) {
        _accountDeletePopup = co_await SystemUtility::InstantiateAssetObject<AccountDeletePopup>(
            "Title/Popup/AccountDeletePopup", parent);
        if (IsDestroyed()) Release();
    }
    if (!_accountDeletePopup) {
        UIManager::instance()->SetButtonEnabled(true);
        co_return inCallback();
    }
    _accountDeletePopup->Initialize();
    _accountDeletePopup->SucceededAccountDeleteEvent = {this, [this, inCallback](bool reserved) {
                                                            reserved ? OpenAccountDeleteResultPopup()
                                                                     : inCallback();
                                                        }};
    _accountDeletePopup->Open();
}

void AccuntDeleteController::OpenAccountDeleteResultPopup() {
    CommonWindowInitData data;
    data._titleTableName = data._bodyTableName = data._button2Parameter._tableName = "Title";
    data._titleKey = "ACCOUNTDELETE_TITLE";
    data._bodyKey = "ACCOUNTDELETERESULT_BODY";
    data._button1Parameter._enable = false;
    data._selectButtonEvent = [](int) { SceneManager::instance()->SetNextScene(SceneManager::Scene::TITLE); };
    UIManager::instance()->OpenPopup(std::move(data));
}

void AccuntDeleteController::Release() {
    if (auto popup = std::exchange(_accountDeletePopup, nullptr)) SceneObject::Remove(&popup->object());
}

}
