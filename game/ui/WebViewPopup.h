#pragma once

#include "engine/device/Phone.h"
#include "game/ui/CommonWindow.h"

namespace solvane {

// Where the game's pages are: the setting "web".
struct WebSettings {
    std::string productSite;
    std::string legalHost;
    std::string socialPage;
    std::string videoPage;
    FIELDS(WebSettings, productSite, legalHost, socialPage, videoPage)

    static const WebSettings& Get();
    static void Set(WebSettings settings);
};

// A page within a window of the game.
class WebView final : public Behaviour {
public:
    Ref<Label> page;
    Ref<Image> LoadingSpinner, BackColor;
    // What is asked before a page is opened; nothing any more once the view begins anew.
    Latest lookUp;

    void Init();
    void LoadURL(const std::string& inUrl);
    bool IsOpen() const { return view_.has_value(); }
    // False when there is no page before this one.
    bool GoBack();
    void Exit();
    void SetWebViewVisibility(bool inVisibility);
    // Says so in place of a page that can't be shown.
    void ShowFailure();
    void SetLodingSpinnerActive(bool inActive);
    Ref<ScrollView> ScrollArea() const { return page->object().GetInParents<ScrollView>(); }
    void SetOnLoaded(Callback<std::string> inOnLoaded) { _onLoaded = std::move(inOnLoaded); }
    // Hears what a page's script has to say.
    void SetOnCallFromJS(Callback<std::string> inOnCallFromJS) { _onCallFromJS = std::move(inOnCallFromJS); }
    // For the pages that are loaded from then on, until the view begins anew.
    void AddCustomHeader(const std::map<std::string, std::string>& inHeader);
    void RemoveCustomHeader(const std::vector<std::string>& inHeader);
    void SetBasicAuthentication(const std::string& inUsername, const std::string& inPassword);

protected:
    void OnFrame() override;

private:
    engine::WebView& View();

    std::optional<engine::WebView> view_;
    Callback<std::string> _onLoaded, _onCallFromJS;
    // Until the page that was asked for last shows.
    bool loads_ = false;
};

// Shows one of the game's pages.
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
    // Tells the inquiry form who asks, and with what.
    static std::string GetUserStatus();
    static std::string ConvertLangage(std::string target);

    // Ends when the player is back. On phones the page shows within the game.
    static Task<> Show(WebID in_web_id, Ref<SceneObject> parent);
    static Task<> ShowInBrowser(WebID in_web_id);

    // The address counts only for the service-end notice.
    void Open(WebID in_web_id, Callback<> in_finish_close_event = {}, std::string in_url = "");

    // Shows the page, or why it can't be shown: "W-00404". The newest page that a view was asked for wins.
    static Task<> LoadPage(Ref<WebView> view, Ref<Label> errorLabel, std::string url,
                           double timeoutSeconds = 30);

protected:
    virtual void FinishOpenEvent();
    std::string _url;

private:
    void CloseEvent();
    void OnBackKey();
};

// A pop-up that shows a page itself. Once it has opened, whoever did so names the page.
class WebViewWindow : public CommonWindow {
public:
    Ref<WebView> _web_view;

    virtual void OpenURL(const std::string& url) { _web_view->LoadURL(url); }
    void Close() override;
};

}
