/*
 * Runs the title screen's windows for the player's name, the agreements and the links to the DMM
 * portal. OnCreate ties the buttons to answers or actions, Initialize fills in the texts, and
 * OnController binds buttons to gamepad and keyboard. A name reaches the player's data only once
 * it is accepted and isn't blank. The agreement picks its web address in Initialize but loads the
 * page when the window has finished opening, so Initialize has to come first.
 */
#include "game/title/TitlePopups.h"

#include "engine/core/Text.h"
#include "engine/device/PlatformServices.h"
#include "engine/ui/TextInput.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/title/Title2Scene.h"
#include "game/ui/InputWindow.h"

namespace solvane {

static WindowButtonParameter TitleButton(const char* key, const char* cue = "se_sys_menu_decide_01") {
    return {._tableName = "Title", ._key = key, ._cueName = cue};
}

void InputUserNamePopup::OnCreate() {
    SetAnswer(_backgroundButton, Choice::Cancel);
    SetAnswer(_canselButton, Choice::Cancel);
    // Unlike cancel, OK doesn't answer directly: Accept checks the name and stores it first.
    _okButton->AddClickEvent({this, [this] { Accept(); }});
    // The game shows names in full-width characters, so the field converts them as they are typed.
    UseFullWidthCharacters(*_inputField);
    _inputField->changed.Add({this, [this](const std::string&) { CheckInput(); }});
    _inputField->finished.Add({this, [this](const std::string&) { OfferName(); }});
}

void InputUserNamePopup::Initialize(const WindowInitDataBase&) {
    _titleLabel->text = TitleText("INPUTNAME_TILTE");
    _body1Label->text = TitleText("INPUTNAME_BODY_1");
    _body2Label->text = TitleText("INPUTNAME_BODY_2");
    _warningLabel->text = TitleText("INPUTNAME_WARNING");
    _inputLabel->text = TitleText("INPUTNAME_INPUT");
    InitializeButton(_okButton, TitleButton("OK"));
    InitializeButton(_canselButton, TitleButton("CANSEL", "se_sys_menu_cancel"));
}

void InputUserNamePopup::Open() {
    // Sets the state of the OK button before the window shows, without waiting for a first change
    // of the text.
    CheckInput();
    TitleWindowBase::Open();
}

void InputUserNamePopup::CheckInput() { _okButton->interactable = !IsBlank(_inputField->Text()); }

// A gamepad can't type. Offer a name, which the player can change later.
void InputUserNamePopup::OfferName() {
    // Runs when typing ends and also from the controller event. A name that the player has entered
    // is kept.
    if (SolvaneActionsAssessor::GetIsControllerMode() && !IsClosing() && IsBlank(_inputField->Text()))
        _inputField->SetText(TitleText("INPUTNAME_DEFAULT"));
}

void InputUserNamePopup::Accept() {
    // CheckInput already disables the button for a blank name, but this check holds for every
    // caller. The name is stored before the answer is given, so whoever receives OK finds it in
    // the user data.
    if (IsBlank(_inputField->Text())) return;
    GameDataAccessor::instance()->system->user.user_name = _inputField->Text();
    Answer(Choice::Ok);
}

void InputUserNamePopup::OnController() {
    SetControllerData(KeyGuideType::PopupInputField, FullClassName(*this));
    SetOkCancel(_okButton, _canselButton);
    // West submits the input field, as Decide is already taken by the OK button.
    _controllerData->SetUICommonAction(UICommonType::West, {this, [this] { _inputField->OnSubmit(); }});
    _controllerData->AddOnControllerEvent({this, &InputUserNamePopup::OfferName});
    _controllerData->SetFinished();
}

void TitleAgreementPopup::OnCreate() {
    SetAnswer(_backgroudButton, Choice::Cancel);
    SetAnswer(_button1, Choice::Cancel);
    SetAnswer(_button2, Choice::Ok);
}

void TitleAgreementPopup::Initialize(const TitleAgreementPopupInitData& data) {
    // Any type but TermsOfService shows the privacy policy, which is also the default of
    // `_popupType`.
    bool terms = data._popupType == TitleAgreementPopupInitData::TermsOfService;
    _titleLabel->text = TitleText(terms ? "AGREEMENT_TITLE_TERMS" : "PRIVACYPOLICY_TITLE");
    _bodyLabel->text = TitleText(terms ? "AGREEMENT_BODY_TERMS" : "AGREEMENT_BODY_POLICY");
    _warningLabel->text = TitleText("AGREEMENT_WARNING");
    webView_url =
        WebViewPopup::GetURL(terms ? WebViewPopup::WebID::TermsOfUse : WebViewPopup::WebID::PrivacyPolicy)
            .url;
    _errorLogLabel->object().SetActive(false);
    InitializeButton(_button1, TitleButton("BUTTON_NOT_AGREE", "se_sys_menu_cancel"));
    InitializeButton(_button2, TitleButton("BUTTON_AGREE"));
}

void TitleAgreementPopup::FinishOpen() {
    // The window can be closed while it is still opening. Close has then already called Exit on
    // the web view, and starting it now would leave it running behind a closing window.
    if (!IsClosing()) {
        _webView->Init();
        WebViewPopup::LoadPage(_webView, _errorLogLabel, webView_url).Forget();
    }
    TitleWindowBase::FinishOpen();
}

void TitleAgreementPopup::OnBackKey() {
    // Back first returns to the previous page in the web view. Only if GoBack returns false does
    // the window close.
    if (!_webView->GoBack()) Close();
}

void TitleAgreementPopup::Close() {
    _webView->Exit();
    TitleWindowBase::Close();
}

void TitleAgreementPopup::OnController() {
    SetControllerData(KeyGuideType::None, FullClassName(*this));
    SetOkCancel(_button2, _button1);
    // The background button answers Cancel, so North refuses just as the Cancel input does.
    _controllerData->SetUICommonButton(UICommonType::North, _backgroudButton);
    _controllerData->SetScrollArea(_webView->ScrollArea());
    _controllerData->SetFinished();
}

void TitleAgreementPopupForPC::OnCreate() {
    TitleAgreementPopup::OnCreate();
    // The address is read at the click, as Initialize is what sets it.
    _webButton->AddClickEvent({this, [this] { UIManager::instance()->OpenWebBrowser(webView_url); }});
}

void TitleAgreementPopupForPC::Initialize(const TitleAgreementPopupInitData& data) {
    TitleAgreementPopup::Initialize(data);
    InitializeButton(_webButton, TitleButton("BUTTON_CONFIRM", "se_sys_menu_choose_01"));
}

void TitleAgreementPopupForPC::OnController() {
    // Replaces the base's bindings instead of adding to them: North isn't bound here, and pressing
    // the right stick opens the browser.
    SetControllerData(KeyGuideType::None, FullClassName(*this));
    SetOkCancel(_button2, _button1);
    _controllerData->SetUICommonButton(UICommonType::RightStickPress, _webButton, &_webButton->object());
    _controllerData->SetScrollArea(_webView->ScrollArea());
    _controllerData->SetFinished();
}

void TitleDmmMenuPopup::OnCreate() {
    _backgroundButton->AddClickEvent({this, &TitleDmmMenuPopup::Close});
    _closeButton->AddClickEvent({this, &TitleDmmMenuPopup::Close});
    // The order must match `keys` in Initialize: button 0 is labelled DMMMENU_STORE and opens
    // Store, button 3 is labelled DMMMENU_INQUIRY and opens Inquiry.
    constexpr DmmPortal::Page pages[] = {DmmPortal::Page::Store, DmmPortal::Page::Charge,
                                         DmmPortal::Page::Terms, DmmPortal::Page::Inquiry};
    for (size_t i = 0; i < select_button_items.size(); ++i)
        select_button_items[i]->AddClickEvent([page = pages[i]] { DmmPortal::OpenPage(page); });
}

void TitleDmmMenuPopup::Initialize(const WindowInitDataBase&) {
    _titleLabel->text = TitleText("DMMMENU_TOP");
    InitializeButton(_closeButton, TitleButton("CLOSE", "se_sys_menu_cancel"));
    const char* keys[] = {"DMMMENU_STORE", "DMMMENU_CHARGE", "DMMMENU_TERMS", "DMMMENU_INQUIRY"};
    for (size_t i = 0; i < select_button_items.size(); ++i)
        InitializeButton(select_button_items[i], TitleButton(keys[i], "se_sys_menu_choose_01"));
}

void TitleDmmMenuPopup::OnController() {
    SetControllerData(KeyGuideType::PopupOKCancel, "DmmMenu_Popup");
    _controllerData->SetUICommonButton(UICommonType::Cancel, _closeButton, &_closeButton->object());
    _controllerData->SetFinished();
}

}
