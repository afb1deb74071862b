/*
 * Opens the player's guide pages and the request to delete the account. Help and inquiry go to the
 * web browser, while the terms, privacy policy and license open in a pop-up inside the game. At
 * most one such pop-up is kept: ShowPage removes the old one before it loads the next, and closing
 * the page or removing this menu removes it too.
 */
#include "game/title/UserGuidePopup.h"

#include "game/core/UIManager.h"
#include "game/input/ControllerData.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

// The order must match `keys` in Initialize, which labels the buttons by position: entry 0 gets
// "HELP", entry 5 "REQUEST_ACCOUNT_DELETE".
std::array<Ref<CustomButton>, 6> UserGuidePopup::Entries() const {
    return {_helpButton,          _inquiryButton, _termsOfUseButton,
            _privacyPolicyButton, _licenseButton, _requestAccountDeleteButton};
}

void UserGuidePopup::OnCreate() {
    using WebID = WebViewPopup::WebID;
    for (auto& button : {_button, _backgroundButton})
        button->AddClickEvent({this, &UserGuidePopup::ClickToClose});
    for (auto [button, id] : {std::pair(_helpButton, WebID::Help), {_inquiryButton, WebID::Inquiry}})
        button->AddClickEvent({this, [this, id] { OpenWebBrowser(WebViewPopup::GetURL(id).url); }});
    for (auto [button, id] : {std::pair(_termsOfUseButton, WebID::TermsOfUse),
                              {_privacyPolicyButton, WebID::PrivacyPolicy},
                              {_licenseButton, WebID::License}})
        button->AddClickEvent({this, [this, id] { OpenWebViewPopup(id); }});
    _requestAccountDeleteButton->AddClickEvent({this, [this] { OpenAccountDeletePopup({}); }});
}

void UserGuidePopup::Initialize(const WindowInitDataBase&) {
    _titleLabel->text = SystemUtility::GetMenuName("USER_GUIDE_MENU");
    InitializeButton(_button, {._tableName = "Menu", ._key = "CLOSE", ._cueName = "se_sys_menu_close"});
    const char* keys[] = {"HELP",           "INQUIRY", "TERMS_OF_USE",
                          "PRIVACY_POLICY", "LICENSE", "REQUEST_ACCOUNT_DELETE"};
    for (size_t i = 0; i < std::size(keys); ++i)
        InitializeButton(Entries()[i], {._tableName = "Menu", ._key = keys[i], ._size = {0, 0}});
    // The menu is left inactive once its texts are set, so it has to be activated before it can be
    // seen.
    object().SetActive(false);
}

void UserGuidePopup::OpenWebBrowser(std::string inUrl) {
    UIManager::instance()->OpenWebBrowser(std::move(inUrl));
}

Task<> UserGuidePopup::ShowPage(WebViewPopup::WebID id) {
    // Held until the coroutine ends, so that no second tap starts another page while this one
    // loads.
    const auto lock = CustomButton::LockInput(this);
    ReleasePage();
    auto popup =
        co_await SystemUtility::InstantiateAssetObject<WebViewPopup>("UI/WebViewPopup", object().Parent());
    // The menu may have been removed during the load. OnRemove has then already run and won't
    // release this pop-up, so it is removed here.
    if (!popup || IsDestroyed()) {
        if (popup) SceneObject::Remove(&popup->object());
        co_return;
    }
    _webViewPopup = popup;
    popup->Open(id, {this, &UserGuidePopup::ReleasePage});
}

void UserGuidePopup::OpenAccountDeletePopup(Callback<> inCallback) {
    _accuntDeleteController->StartAccuntDelete(object().Parent(), std::move(inCallback));
}

void UserGuidePopup::ReleasePage() {
    // The field is emptied before the object is removed, so a repeated call finds null and does
    // nothing.
    if (auto popup = std::exchange(_webViewPopup, nullptr)) SceneObject::Remove(&popup->object());
}

void UserGuidePopup::OnController() {
    _controllerData = ControllerData::New(KeyGuideType::HomeSubMenu, "UserGuidePopup");
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Cancel, _button, &_button->object());
    _controllerData->SetFinished();
}

void UserGuidePopup::OnRemove() {
    // The page was created under the menu's parent, not under the menu, so it wouldn't disappear
    // along with it.
    ReleasePage();
    _accuntDeleteController->Release();
    PopupTransition::OnRemove();
}

}
