/*
 * Fills the notices about the end of the service with a title, the player's id and buttons that
 * open pages in the browser. The forms based on CommonWindow share SetUp, which replaces the
 * events of the window's two buttons. The PC form connects its buttons once in OnCreate, and its
 * Open only renews their parameters and the texts. ServiceEndPopup2 loads its web page when its
 * window has finished opening.
 */
#include "game/ui/ServiceEndPopup.h"

#include "engine/device/LocalDevice.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/input/ControllerData.h"
#include "game/ui/InfoCheckWindow.h"

namespace solvane {
namespace {

const WindowButtonParameter information = {
    ._tableName = "Menu", ._key = "BUTTON_NORTICE", ._cueName = "se_sys_menu_choose_01"};
const WindowButtonParameter inquiry = {
    ._tableName = "Menu", ._key = "BUTTON_FAQ", ._cueName = "se_sys_menu_choose_01"};

void OpenInformation() { LocalDevice::OpenBrowser(InfoCheckWindow::GetInfoUrl() + "update/"); }
void OpenInquiry() { LocalDevice::OpenBrowser(WebViewPopup::GetURL(WebViewPopup::WebID::Inquiry).url); }

std::string EndTitle() { return LocalizeManager::instance()->GetLocalizedString("Menu", "TITLE_END"); }

// A text with the player's id, for inquiries to the support. Without a saved game, the id is left out.
std::string PlayerIdText() {
    std::string text = LocalizeManager::instance()->GetLocalizedString("Title", "PLAYER_ID");
    auto saves = SaveDataManager::instance();
    try {
        if (!saves->IsExistsSaveData()) return text;
        // The id is read only after this call has succeeded. If it throws, the text is returned
        // without the id.
        saves->Load();
    } catch (const Error& error) {
        // Show the notice even if the saved game can't be read.
        log::Warning("{}", error.what());
        return text;
    }
    return text + std::to_string(GameDataAccessor::instance()->system->user.player_id);
}

// Changes a copy, so that the same constant serves notices with and without the button.
WindowButtonParameter If(bool wanted, WindowButtonParameter parameter) {
    parameter._enable = wanted;
    return parameter;
}

void SetUp(CommonWindow& window, bool hasInformation, bool hasInquiry) {
    using Type = ControllerData::UICommonType;
    CommonWindowInitData data;
    data._titleText = EndTitle();
    data._button1Parameter = If(hasInformation, information);
    data._button2Parameter = If(hasInquiry, inquiry);
    data._controller_button1 = Type::Decide;
    data._controller_button2 = Type::Cancel;
    // Switches off the events of the background and of Android's back key, so that only the two
    // buttons react.
    data._backgroundButtonEventEnabled = data._isSetAndroidBackKeyEvent = false;
    window.Initialize(data);
    // The removal has to stand between Initialize and the new click events. It drops what the
    // buttons held before, so a second SetUp doesn't make one tap open the page twice.
    window.GetButton1()->RemoveAllEvent();
    window.GetButton2()->RemoveAllEvent();
    window.GetButton1()->AddClickEvent(&OpenInformation);
    window.GetButton2()->AddClickEvent(&OpenInquiry);
}

}

// Only logs the call, so the window stays open whoever asks it to close.
void ServiceEndWindow::Close() { log::Warning("ServiceEndWindow.Close();"); }

void ServiceEndPopup2::Open(std::string in_url, bool in_info, bool in_inquiry) {
    object().SetActive(true);
    _url = std::move(in_url);
    _playeridLabel->text = PlayerIdText();
    SetUp(*service_end_window, in_info, in_inquiry);
    // Open may be called again for the same window. Without this removal, FinishOpenEvent would be
    // added a second time and load the page twice.
    service_end_window->RemoveAllEvent();
    service_end_window->AddFinishOpenEvent({this, &ServiceEndPopup2::FinishOpenEvent});
    _error_log_label->object().SetActive(false);
    service_end_window->Open();
}

void ServiceEndPopup2::FinishOpenEvent() {
    log::Info("FinishOpenEvent::ServiceEndPopup2().");
    // The web view is initialized before the page is loaded into it. Nothing waits for the load,
    // so this method returns at once.
    _web_view->Init();
    LoadPage(_web_view, _error_log_label, _url).Forget();
}

void ServiceEndPopupForPC::OnCreate() {
    // The address is read at the time of the click, so this one connection also serves an address
    // that a later Open stores.
    webButton->AddClickEvent({this, [this] { LocalDevice::OpenBrowser(web_url); }});
    infoButton->AddClickEvent(&OpenInformation);
    inquiryButton->AddClickEvent(&OpenInquiry);
}

void ServiceEndPopupForPC::Open(std::string in_url, bool in_info, bool in_inquiry) {
    web_url = std::move(in_url);
    _playeridLabel->text = PlayerIdText();
    _titleLabel->text = EndTitle();
    InitializeButton(infoButton, If(in_info, information));
    InitializeButton(inquiryButton, If(in_inquiry, inquiry));
    // Calls the inherited Open without arguments. The header makes it private in this class, so
    // that callers have to use the overload that fills the window first.
    Open();
}

void ServiceEndPopupForPC::OnController() {
    using Type = ControllerData::UICommonType;
    // Each button shows the key that presses it. Cancel presses a button, too, rather than close the notice.
    _controllerData = ControllerData::New(KeyGuideType::None, controller_key);
    _controllerData->SetUICommonButton(Type::RightStickPress, webButton, &webButton->object());
    _controllerData->SetUICommonButton(Type::Decide, infoButton, &infoButton->object());
    _controllerData->SetUICommonButton(Type::Cancel, inquiryButton, &inquiryButton->object());
    _controllerData->SetFinished();
}

void ServiceEndPopup::Close() { log::Info("Close:何もしない."); }

// Unlike ServiceEndPopup2, this starts the page before the window opens, and it passes true for
// both buttons.
void ServiceEndPopup::OpenURL(const std::string& url) {
    _web_view->Init();
    WebViewWindow::OpenURL(url);
    _playeridLabel->text = PlayerIdText();
    SetUp(*this, true, true);
    Open();
}

}
