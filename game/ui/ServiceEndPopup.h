#pragma once

#include "game/ui/WebViewPopup.h"

// The notice that the game's service has ended, in three forms. It can't be closed: the player can only open
// pages outside the game.
namespace solvane {

class ServiceEndWindow final : public CommonWindow {
public:
    void Close() override;
};

// The notice on phones, which contains the web page about the end of the service.
class ServiceEndPopup2 final : public WebViewPopup {
public:
    Ref<Label> _playeridLabel;
    // The window of this pop-up. The base class's `_common_window` stays null.
    Ref<ServiceEndWindow> service_end_window;

    void Open(std::string in_url, bool in_info, bool in_inquiry);

protected:
    void FinishOpenEvent() override;
};

class ServiceEndPopupForPC final : public WindowBase<WindowInitDataBase> {
public:
    static constexpr const char* controller_key = "ServiceEndPopupForPC";

    Ref<CustomButton> webButton, infoButton, inquiryButton;
    Ref<Label> _titleLabel, _playeridLabel;

    void Open(std::string in_url, bool in_info, bool in_inquiry);
    void Close() override {}

protected:
    void OnCreate() override;
    void OnController() override;

private:
    using WindowTransition::Open;
    std::string web_url;
};

// A notice that the game's service has ended. Not used at present: the game shows ServiceEndPopup2 or
// ServiceEndPopupForPC instead.
class ServiceEndPopup final : public WebViewWindow {
public:
    Ref<Label> _playeridLabel;

    void Close() override;
    // Opens the window and loads the web page in it.
    void OpenURL(const std::string& url) override;
};

}
