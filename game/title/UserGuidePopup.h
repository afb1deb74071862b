#pragma once

#include "game/title/AccountDeletePopup.h"
#include "game/ui/WebViewPopup.h"

namespace solvane {

// A menu with links to web pages about the game, and to the deletion of the account.
class UserGuidePopup final : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    Ref<Label> _titleLabel;
    Ref<CustomButton> _button, _backgroundButton;
    Ref<CustomButton> _helpButton, _inquiryButton, _termsOfUseButton, _privacyPolicyButton, _licenseButton,
        _requestAccountDeleteButton;

    void Initialize(const WindowInitDataBase& data = {}) override;
    void OpenWebBrowser(std::string inUrl);
    void OpenWebViewPopup(WebViewPopup::WebID in_web_id) { ShowPage(in_web_id).Forget(); }
    // Lets the player request the deletion of the account. `inCallback` runs if the player cancels, or if the
    // request fails.
    void OpenAccountDeletePopup(Callback<> inCallback);

protected:
    void OnCreate() override;
    void OnController() override;
    void OnRemove() override;

private:
    Task<> ShowPage(WebViewPopup::WebID id);
    void ReleasePage();
    std::array<Ref<CustomButton>, 6> Entries() const;

    Own<AccuntDeleteController> _accuntDeleteController = Make<AccuntDeleteController>();
    Ref<WebViewPopup> _webViewPopup;
};

}
