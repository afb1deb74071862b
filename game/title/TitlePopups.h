#pragma once

#include "game/title/TitleWindowBase.h"
#include "game/ui/WebViewPopup.h"

namespace solvane {

// Asks a new player for a name, and stores it in the player's data. The pop-up's result is OK if the player
// has entered a name.
class InputUserNamePopup final : public WindowBase<WindowInitDataBase, TitleWindowBase> {
public:
    Ref<CustomButton> _backgroundButton, _okButton, _canselButton;
    Ref<TextInput> _inputField;
    Ref<Label> _titleLabel, _body1Label, _body2Label, _warningLabel, _inputLabel;

    void Initialize(const WindowInitDataBase& data) override;
    void Open() override;

protected:
    void OnCreate() override;
    void OnController() override;

private:
    void CheckInput();
    void OfferName();
    void Accept();
};

struct TitleAgreementPopupInitData : WindowInitDataBase {
    enum PopupType { PrivacyPoricy, TermsOfService };
    PopupType _popupType = PrivacyPoricy;
};

// Shows the terms of use or the privacy policy, and asks for the player's agreement.
class TitleAgreementPopup : public WindowBase<TitleAgreementPopupInitData, TitleWindowBase> {
public:
    Ref<Label> _titleLabel, _bodyLabel, _warningLabel, _errorLogLabel;
    // `_button1` refuses, `_button2` agrees.
    Ref<CustomButton> _button1, _button2, _backgroudButton;
    Ref<WebView> _webView;

    void Initialize(const TitleAgreementPopupInitData& data) override;
    void Close() override;

protected:
    void OnCreate() override;
    void OnController() override;
    void FinishOpen() override;
    void OnBackKey() override;
    std::string webView_url;
};

// The agreement on PC. It has another button, which opens the page in the web browser.
class TitleAgreementPopupForPC final : public TitleAgreementPopup {
public:
    Ref<CustomButton> _webButton;

    void Initialize(const TitleAgreementPopupInitData& data) override;

protected:
    void OnCreate() override;
    void OnController() override;
};

// Links to pages of the DMM GAMES portal, which offers the game on PC.
class TitleDmmMenuPopup final : public WindowBase<WindowInitDataBase, TitleWindowBase> {
public:
    Ref<Label> _titleLabel;
    Ref<CustomButton> _backgroundButton, _closeButton;
    std::vector<Ref<CustomButton>> select_button_items;

    void Initialize(const WindowInitDataBase& data) override;

protected:
    void OnCreate() override;
    void OnController() override;
    void OnBackKey() override { _closeButton->ClickEventController(); }
};

}
