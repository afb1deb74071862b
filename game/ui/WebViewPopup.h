#pragma once

#include "engine/device/LocalDevice.h"
#include "game/ui/CommonWindow.h"

namespace solvane {

// The addresses of the game's web pages, as given in the setting "web".
struct WebSettings {
    std::string productSite;
    std::string legalHost;
    std::string socialPage;
    std::string videoPage;
    FIELDS(WebSettings, productSite, legalHost, socialPage, videoPage)

    static const WebSettings& Get();
    static void Set(WebSettings settings);
};

// Shows a web page within a window of the game.
class WebView final : public Behaviour {
public:
    Ref<Label> page;
    Ref<Image> LoadingSpinner, BackColor;
    // The request that checks a page before it is opened. Init cancels the request for the previous page.
    LatestRequest lookUp;

    void Init();
    void LoadURL(const std::string& inUrl);
    bool IsOpen() const { return view_.has_value(); }
    // Returns false if there is no page before this one.
    bool GoBack();
    void Exit();
    void SetWebViewVisibility(bool inVisibility);
    // Shows an error message in place of the page.
    void ShowFailure();
    void SetLodingSpinnerActive(bool inActive);
    Ref<ScrollView> ScrollArea() const { return page->object().GetInParents<ScrollView>(); }
    void SetOnLoaded(Callback<std::string> inOnLoaded) { _onLoaded = std::move(inOnLoaded); }
    // The callback gets the messages that a page's script sends.
    void SetOnCallFromJS(Callback<std::string> inOnCallFromJS) { _onCallFromJS = std::move(inOnCallFromJS); }
    // These headers are sent for all pages that are loaded afterwards, until the next Init.
    void AddCustomHeader(const std::map<std::string, std::string>& inHeader);
    void RemoveCustomHeader(const std::vector<std::string>& inHeader);
    void SetBasicAuthentication(const std::string& inUsername, const std::string& inPassword);

protected:
    void OnFrame() override;

private:
    engine::WebView& View();

    std::optional<engine::WebView> view_;
    Callback<std::string> _onLoaded, _onCallFromJS;
    bool isLoading_ = false;
};

// A pop-up that shows one of the game's web pages.
class WebViewPopup : public Behaviour {
public:
    enum class WebID {
        Official,
        Inquiry,
        BeginnersGuide,
        Help,
        TermsOfUse,
        License,
        PrivacyPolicy,
        FundsSettlement,
        SpecifiedCommercialTransactions,
        DataLinkInfomation,
        Web,
        ServiceEnd
    };
    struct Page {
        std::string url;
        std::string name;
    };

    Ref<CommonWindow> _common_window;
    Ref<WebView> _web_view;
    Ref<Label> _error_log_label;

    static Page GetURL(WebID in_web_id);
    // URL parameters that tell the inquiry form the player's id, the game's version, and the device.
    static std::string GetUserStatus();
    static std::string ConvertLangage(std::string target);

    // Shows a page. On phones, the page is in a pop-up, and the task ends when the player has closed the
    // pop-up. On PC, the task ends as soon as the player has agreed or refused to open the page in the
    // browser.
    static Task<> Show(WebID in_web_id, Ref<SceneObject> parent);
    static Task<> ShowInBrowser(WebID in_web_id);

    // `in_url` is used only for `WebID::ServiceEnd`.
    void Open(WebID in_web_id, Callback<> in_finish_close_event = {}, std::string in_url = "");

    // Shows a page, or if that fails an error code such as "W-00404". A later call for the same view replaces
    // this one.
    static Task<> LoadPage(Ref<WebView> view, Ref<Label> errorLabel, std::string url,
                           double timeoutSeconds = 30);

protected:
    virtual void FinishOpenEvent();
    std::string _url;

private:
    void CloseEvent();
    void OnBackKey();
};

// A pop-up that contains a web page. Call OpenURL once the pop-up has opened.
class WebViewWindow : public CommonWindow {
public:
    Ref<WebView> _web_view;

    virtual void OpenURL(const std::string& url) { _web_view->LoadURL(url); }
    void Close() override;
};

}
