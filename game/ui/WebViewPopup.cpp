/*
 * Shows the game's web pages, in a pop-up on phones and through the browser on desktop. Show
 * creates the pop-up, Open picks the address and title, and once the window has opened,
 * FinishOpenEvent creates a fresh engine view and starts LoadPage. LoadPage first requests the
 * address by HTTP and passes it to WebView::LoadURL if that succeeds; OnFrame then polls the view
 * until the page has loaded or failed. The optional view_ ties these together: Init fills it, Exit
 * empties it, and LoadPage gives up after a wait if it is empty.
 */
#include "game/ui/WebViewPopup.h"

#include "engine/core/Phases.h"
#include "engine/core/RunLocal.h"
#include "engine/files/Settings.h"
#include "engine/http/Http.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/platform/GameDefine.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {
namespace {

RunLocal<WebSettings> webSettings;
const PhaseStep readWebSettings(Phase::Start, [] { *webSettings = LoadSettings<WebSettings>("web"); });

struct PageEntry {
    const char* titleKey;
    std::string WebSettings::* host;
    const char* path;
};

// The order must match WebID, because GetURL uses the enum's value as the index. WebID::Web and
// WebID::ServiceEnd come after the last entry and so have none.
const PageEntry pages[] = {
    {"OFFICIAL_SITE", &WebSettings::productSite, ""},
    {"INQUIRY", &WebSettings::productSite, "/contact/"},
    {"BEGINNERS_GUIDE", &WebSettings::productSite, ""},
    {"HELP", &WebSettings::productSite, "/help"},
    {"TERMS_OF_USE", &WebSettings::legalHost, "/other/terms/terms-of-service_LANGUAGE_CODE_.html"},
    {"LICENSE", &WebSettings::legalHost, "/other/license/license_LANGUAGE_CODE_.html"},
    {"PRIVACY_POLICY", &WebSettings::legalHost, "/other/privacy-policy/privacy-policy_LANGUAGE_CODE_.html"},
    {"FUNDS_SETTLEMENT", &WebSettings::productSite, "/settlement/"},
    {"SPECIFIED_COMMERCIAL_TRANSACTIONS", &WebSettings::productSite, "/commerce/"},
    {"DATALINK_INFOMATION", &WebSettings::productSite, "/faq/"}};

constexpr Color whileLoading(0.5f, 0.5f, 0.5f, 1);

// Percent-encodes all characters that have a meaning in a URL.
std::string Escaped(std::string_view text) {
    std::string escaped;
    // The cast to uint8_t keeps isalnum defined for bytes above 127. Each byte of a UTF-8
    // character is escaped separately, so "é" becomes "%C3%A9".
    for (char c : text)
        escaped +=
            isalnum(uint8_t(c)) || strchr("-_.~", c) ? std::string(1, c) : fmt::format("%{:02X}", uint8_t(c));
    return escaped;
}

}

const WebSettings& WebSettings::Get() { return *webSettings; }
void WebSettings::Set(WebSettings settings) { *webSettings = std::move(settings); }

void WebView::Init() {
    lookUp.Clear();
    // This destroys any earlier view, so settings made on it, such as the basic authentication,
    // must be made again after Init.
    view_.emplace();
    isLoading_ = false;
    if (page) page->text.clear();
    SetLodingSpinnerActive(true);
    if (BackColor) BackColor->color = whileLoading;
}

// Creates the view on first use, so that headers can be set before a page is loaded.
engine::WebView& WebView::View() {
    if (!view_) Init();
    return *view_;
}

void WebView::LoadURL(const std::string& inUrl) {
    // Open the page before setting the flag: View may call Init, which sets isLoading_ to false,
    // and OnFrame would then ignore the page.
    View().Open(inUrl);
    isLoading_ = true;
    SetWebViewVisibility(true);
}

bool WebView::GoBack() {
    if (!view_ || !view_->GoBack()) return false;
    isLoading_ = true;
    return true;
}

void WebView::AddCustomHeader(const std::map<std::string, std::string>& inHeader) {
    for (auto& [name, value] : inHeader)
        View().headers[name] = value;
}

void WebView::RemoveCustomHeader(const std::vector<std::string>& inHeader) {
    for (const std::string& name : inHeader)
        View().headers.erase(name);
}

void WebView::SetBasicAuthentication(const std::string& inUsername, const std::string& inPassword) {
    View().SetBasicAuthentication(inUsername, inPassword);
}

void WebView::SetWebViewVisibility(bool inVisibility) {
    View().SetVisible(inVisibility);
    if (page) page->SetEnabled(inVisibility);
}

void WebView::ShowFailure() {
    SetWebViewVisibility(false);
    SetLodingSpinnerActive(false);
    if (BackColor) BackColor->color = Color(1);
    if (!page) return;
    page->text = LocalizeManager::instance()->GetLocalizedString("Menu", "WEB_PAGE_FAILED");
    // SetWebViewVisibility has just hidden this label, but the message needs it.
    page->SetEnabled(true);
}

void WebView::Exit() { view_.reset(); }

void WebView::SetLodingSpinnerActive(bool inActive) {
    if (LoadingSpinner) LoadingSpinner->object().SetActive(inActive);
}

void WebView::OnFrame() {
    if (!view_ || !isLoading_) return;
    const engine::WebView::PageStatus load = view_->Status();
    if (load == engine::WebView::PageStatus::Loading) return;
    // Clear the flag before the callbacks run, so that a callback which calls LoadURL can set it
    // again for the next page.
    isLoading_ = false;
    if (load == engine::WebView::PageStatus::Failed) return ShowFailure();
    SetLodingSpinnerActive(false);
    // Show the view, which is still hidden if an earlier page failed to load.
    SetWebViewVisibility(true);
    if (page) page->text = view_->Text();
    if (BackColor) BackColor->color = Color(1);
    // Fetch the messages first, because _onLoaded may call Exit or Init and so destroy the view.
    std::vector<std::string> messages = view_->Messages();
    _onLoaded(view_->Url());
    for (const std::string& message : messages)
        _onCallFromJS(message);
}

WebViewPopup::Page WebViewPopup::GetURL(WebID in_web_id) {
    size_t index = size_t(in_web_id);
    // This gives WebID::Web the social page without a title. Open handles ServiceEnd itself and
    // doesn't come here for it.
    if (index >= std::size(pages)) return {webSettings->socialPage, ""};
    const PageEntry& page = pages[index];
    std::string url = (*webSettings).*page.host + ConvertLangage(page.path);
    if (in_web_id == WebID::Inquiry) url += GetUserStatus();
    return {url, LocalizeManager::instance()->GetLocalizedString("Menu", page.titleKey)};
}

std::string WebViewPopup::GetUserStatus() {
    const LocalDevice::Info& info = LocalDevice::GetInfo();
    return fmt::format("?id={}&app_version={}&model={}&os={}",
                       GameDataAccessor::instance()->system->user.player_id, Escaped(GameDefine::APP_VERSION),
                       Escaped(info.model), Escaped(info.os));
}

std::string WebViewPopup::ConvertLangage(std::string target) {
    static constexpr std::string_view mark = "_LANGUAGE_CODE_";
    // The URLs of Japanese pages have no language code.
    std::string locale = Localisation::SelectedLocale();
    std::ranges::transform(locale, locale.begin(), [](char c) { return char(tolower(c)); });
    // With the locale "en", "license_LANGUAGE_CODE_.html" becomes "license_en.html", and with "ja"
    // it becomes "license.html". Paths without the mark stay as they are.
    if (size_t at = target.find(mark); at != std::string::npos)
        target.replace(at, mark.size(), locale == "ja" ? "" : "_" + locale);
    return target;
}

Task<> WebViewPopup::Show(WebID in_web_id, Ref<SceneObject> parent) {
    if (LocalDevice::CurrentPlatform() == LocalDevice::Platform::Desktop)
        co_return co_await ShowInBrowser(in_web_id);
    auto popup = co_await SystemUtility::InstantiateAssetObject<WebViewPopup>("UI/WebViewPopup", parent);
    TaskSource<> closed;
    popup->Open(in_web_id, [closed] { closed.SetResult(); });
    co_await closed.task();
    // Remove the pop-up only after the window has finished closing, not when it starts to.
    SceneObject::Remove(&popup->object());
}

Task<> WebViewPopup::ShowInBrowser(WebID in_web_id) {
    TaskSource<> back;
    UIManager::instance()->OpenWebBrowser(GetURL(in_web_id).url, [back] { back.SetResult(); });
    return back.task();
}

void WebViewPopup::Open(WebID in_web_id, Callback<> in_finish_close_event, std::string in_url) {
    Page page =
        in_web_id == WebID::ServiceEnd
            ? Page{std::move(in_url), LocalizeManager::instance()->GetLocalizedString("Menu", "TITLE_END")}
            : GetURL(in_web_id);
    _url = page.url;
    CommonWindowInitData data;
    data._titleText = page.name;
    data._button1Parameter._key = "CLOSE";
    data._button2Parameter._enable = false;
    // The WebViewPopup handles the back key, so the CommonWindow inside it must not.
    data._isSetAndroidBackKeyEvent = false;
    data._key_guide_type = KeyGuideType::PopupScroll;
    _common_window->Initialize(data);
    // Clear the listeners of an earlier Open, which would otherwise run again. This must come
    // before the new ones are added.
    _common_window->RemoveAllEvent();
    _common_window->AddFinishOpenEvent({this, &WebViewPopup::FinishOpenEvent});
    _common_window->AddCloseEvent({this, &WebViewPopup::CloseEvent});
    if (in_finish_close_event) _common_window->AddFinishCloseEvent(std::move(in_finish_close_event));
    _error_log_label->object().SetActive(false);
    object().SetActive(true);
    _common_window->Open();
}

void WebViewPopup::FinishOpenEvent() {
    // If the window is already closing, CloseEvent has run, and nothing would remove a back key
    // handler added now.
    if (_common_window->IsClosing()) return;
    AndroidBackKeyManager::instance()->AddEvent({this, &WebViewPopup::OnBackKey});
    // LoadPage stops if the view isn't open, so Init must come first.
    _web_view->Init();
    LoadPage(_web_view, _error_log_label, _url).Forget();
}

void WebViewPopup::OnBackKey() {
    if (!_web_view->GoBack()) _common_window->Close();
}

void WebViewPopup::CloseEvent() {
    AndroidBackKeyManager::instance()->RemoveEvent({this, &WebViewPopup::OnBackKey});
    // Emptying the view also ends a LoadPage that is still waiting, at its next IsOpen check.
    _web_view->Exit();
}

void WebViewWindow::Close() {
    if (!IsClosing()) _web_view->Exit();
    CommonWindow::Close();
}

static constexpr int noConnection = 1;

// Gives the number for the error label: the HTTP status for a protocol error, 1 for a failed
// connection or a timeout, and 0 for other results.
static int ErrorOf(const HttpReply& reply) {
    switch (reply.result) {
    case HttpResult::ProtocolError:
        return reply.status;
    case HttpResult::ConnectionError:
    case HttpResult::TimedOut:
        return noConnection;
    default:
        return 0;
    }
}

// The arguments are taken by value, because the coroutine can outlive its caller: FinishOpenEvent
// doesn't wait for it.
Task<> WebViewPopup::LoadPage(Ref<WebView> view, Ref<Label> errorLabel, std::string url,
                              double timeoutSeconds) {
    errorLabel->object().SetActive(false);
    if (url.empty()) co_return;
    // There are at most two attempts. With the default timeout they can take about 30 + 3 + 30 =
    // 63 seconds.
    for (const bool is_last : {false, true}) {
        const auto reply = co_await view->lookUp.Await(HttpGet(url, timeoutSeconds));
        // Without a reply, a later request or Init has replaced this one. The view may also have
        // been removed or closed during the wait.
        if (!reply || !view || !view->IsOpen()) co_return;
        const bool is_there = reply->result == HttpResult::Success;
        errorLabel->object().SetActive(!is_there);
        if (is_there) co_return view->LoadURL(url);
        const int error = ErrorOf(*reply);
        view->ShowFailure();
        // The number is padded to five digits, so a failed connection gives "W-00001".
        errorLabel->text = fmt::format("Error (W-{:05})", error);
        // If there was no connection, wait and try once more. After other errors, give up.
        if (is_last || error != noConnection || !co_await view->lookUp.Await(Delay(3))) co_return;
        if (!view || !view->IsOpen()) co_return;
    }
}

}
