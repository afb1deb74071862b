/*
 * Keeps the simulated device in one shared state, and turns to the operating system and SDL for
 * facts about the machine and, when there is a window, for the clipboard and the browser. Where a
 * real service could refuse, ServiceStubs supplies the outcome: functions that return at once use
 * Of(), and tasks await Answer(). The permission functions share one map of answers, which a
 * request fills and the others read. The web view keeps its own state: Open() and GoBack() start a
 * read in the background, and the caller has to poll Status() for the new page to take the old
 * one's place.
 */
#include "engine/device/LocalDevice.h"

#include "engine/async/Async.h"
#include "engine/core/Error.h"
#include "engine/core/RunLocal.h"
#include "engine/Engine.h"
#include "engine/files/Cipher.h"
#include "engine/http/Http.h"
#include "engine/render/GraphicsDevice.h"

#include <SDL.h>
#include <sys/utsname.h>

namespace engine {
namespace {

#if defined(__ANDROID__)
// This is only the starting value of LocalDeviceState::platform. Code that depends on the platform
// has to ask CurrentPlatform(), because SetPlatform() can change it while the game runs.
constexpr LocalDevice::Platform builtFor = LocalDevice::Platform::Android;
#elif defined(__IPHONE_OS_VERSION_MIN_REQUIRED)
constexpr LocalDevice::Platform builtFor = LocalDevice::Platform::IPhone;
#else
constexpr LocalDevice::Platform builtFor = LocalDevice::Platform::Desktop;
#endif

struct LocalDeviceState {
    LocalDevice::Platform platform = builtFor;
    std::optional<LocalDevice::Info> info;
    float brightness = 1;
    glm::vec4 insets = {0, 0, 0, 0};
    int apiLevel = 33;
    bool quit = false;
    std::string clipboard;
    std::string launchUrl;
    std::vector<std::string> launchArguments;
    // Holds the last answer for each permission that was requested. A missing name means that the
    // player was never asked, which differs from a refusal.
    std::map<std::string, LocalDevice::Answer> permissions;
    std::set<std::string> topics;
};

RunLocal<LocalDeviceState> localDevice;

// Every outcome except Succeed throws, so Cancel and Defer count as failures too.
void ThrowUnless(Outcome outcome, std::string_view what) {
    if (outcome != Outcome::Succeed) throw Error("{} failed", what);
}

}

const LocalDevice::Info& LocalDevice::GetInfo() {
    // The facts are gathered once. Later calls return the same object, so references to it stay
    // usable, but a later change of the screen's size doesn't show.
    if (localDevice->info) return *localDevice->info;
    Info& info = localDevice->info.emplace();
    utsname system;
    // If uname() fails, `os` stays empty.
    if (uname(&system) == 0) info.os = fmt::format("{} {}", system.sysname, system.release);
    info.memoryMegabytes = SDL_GetSystemRAM();
    info.screen = GraphicsDevice::Size();
    return info;
}

LocalDevice::Platform LocalDevice::CurrentPlatform() { return localDevice->platform; }
void LocalDevice::SetPlatform(Platform platform) { localDevice->platform = platform; }
bool LocalDevice::HasNetwork() { return ServiceStubs::Of("network") == Outcome::Succeed; }
void LocalDevice::SetBrightness(float brightness) {
    localDevice->brightness = std::clamp(brightness, 0.0f, 1.0f);
}
float LocalDevice::Brightness() { return localDevice->brightness; }
glm::vec4 LocalDevice::SafeInsets() { return localDevice->insets; }
void LocalDevice::SetSafeInsets(glm::vec4 insets) { localDevice->insets = insets; }
void LocalDevice::Quit() { localDevice->quit = true; }
bool LocalDevice::QuitWanted() { return localDevice->quit; }
const std::string& LocalDevice::LaunchUrl() { return localDevice->launchUrl; }
void LocalDevice::SetLaunchUrl(std::string url) { localDevice->launchUrl = std::move(url); }
const std::vector<std::string>& LocalDevice::LaunchArguments() { return localDevice->launchArguments; }
void LocalDevice::SetLaunchArguments(std::vector<std::string> arguments) {
    localDevice->launchArguments = std::move(arguments);
}

std::string LocalDevice::Clipboard() {
    // Without a window, the text comes from the state, so that such a run doesn't depend on the
    // system's clipboard.
    if (!Engine::Options().window) return localDevice->clipboard;
    // SDL hands over memory that must be released with SDL_free. The returned string is built from
    // it before `text` is destroyed.
    std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), &SDL_free);
    return text.get();
}

void LocalDevice::SetClipboard(const std::string& text) {
    localDevice->clipboard = text;
    if (Engine::Options().window) SDL_SetClipboardText(text.c_str());
}

void LocalDevice::OpenBrowser(const std::string& url) {
    // The check comes first, so a refused address leaves no note and never reaches SDL. The
    // comparison is case-sensitive.
    if (!url.starts_with("https://") && !url.starts_with("http://")) throw Error("{} is no web address", url);
    ServiceStubs::Note("browser " + url);
    if (Engine::Options().window) SDL_OpenURL(url.c_str());
}

bool LocalDevice::HasPermission(const std::string& name) {
    // Uses find() because operator[] would add a missing name with the enum's zero value, which is
    // Granted: merely asking would then grant the permission.
    auto at = localDevice->permissions.find(name);
    return at != localDevice->permissions.end() && at->second == Answer::Granted;
}

// Stores the answer that belongs to the outcome and returns it. Whatever is neither Succeed nor
// Fail becomes DeniedForever. A new answer replaces an earlier one.
static LocalDevice::Answer Settle(const std::string& permission, Outcome outcome) {
    using enum LocalDevice::Answer;
    return localDevice->permissions[permission] = outcome == Outcome::Succeed ? Granted
                                                  : outcome == Outcome::Fail  ? Denied
                                                                              : DeniedForever;
}

Task<LocalDevice::Answer> LocalDevice::RequestPermission(std::string name) {
    // Only a granted permission skips the question. After any refusal, even DeniedForever, the
    // service is asked again.
    if (HasPermission(name)) co_return Answer::Granted;
    co_return Settle(name, co_await ServiceStubs::Answer("permission." + name));
}

LocalDevice::Answer LocalDevice::RequestPermissionNow(const std::string& name) {
    return HasPermission(name) ? Answer::Granted : Settle(name, ServiceStubs::Of("permission." + name));
}

// False for a permission that was never requested, was granted or was denied for good.
bool LocalDevice::ShouldExplainPermission(const std::string& name) {
    auto at = localDevice->permissions.find(name);
    return at != localDevice->permissions.end() && at->second == Answer::Denied;
}

int LocalDevice::ApiLevel() { return localDevice->apiLevel; }
void LocalDevice::SetApiLevel(int level) { localDevice->apiLevel = level; }

Task<LocalDevice::ShareResult> LocalDevice::Share(std::string picture, std::string subject, std::string text,
                                                  std::string url) {
    // The note is written before the answer is known, so it also records attempts that fail.
    ServiceStubs::Note(fmt::format("share {} {} {} {}", picture, subject, text, url));
    co_return ShareResult{co_await ServiceStubs::Answer("share") == Outcome::Succeed, "local"};
}

std::filesystem::path LocalDevice::SavePicture(const std::string& png, const std::string& album,
                                               const std::string& name) {
    if (ServiceStubs::Of("gallery") != Outcome::Succeed) throw Error("the gallery refused to save {}", name);
    std::string folder = "gallery/" + album;
    DataFolder::CreateFolder(folder);
    // If a file of this name exists, add a number to the name.
    const std::string stem = folder + "/" + (name.ends_with(".png") ? name.substr(0, name.size() - 4) : name);
    std::string file = stem + ".png";
    // Counting starts at 2, since the file without a number is the first. If "cat.png" and "cat
    // 2.png" exist, the picture becomes "cat 3.png". Existing pictures are thus never overwritten.
    for (int number = 2; DataFolder::Exists(file); ++number)
        file = fmt::format("{} {}.png", stem, number);
    DataFolder::Write(file, png);
    return DataFolder::Path(file);
}

Task<> PushMessages::CheckDependencies() {
    ThrowUnless(co_await ServiceStubs::Answer("push"), "the push service");
}
Task<> PushMessages::DeleteToken() { ThrowUnless(co_await ServiceStubs::Answer("push"), "the push service"); }

Task<std::string> PushMessages::FetchToken() {
    ThrowUnless(co_await ServiceStubs::Answer("push"), "the push service");
    // Each call makes a new token from 16 random bytes; none is stored.
    co_return ToHex(RandomBytes(16));
}

Task<> PushMessages::Subscribe(std::string topic) {
    ThrowUnless(co_await ServiceStubs::Answer("push"), "the push service");
    // Reached only if the service has agreed, so a failed call leaves the topics as they were.
    // Subscribing twice keeps one entry, because the topics are a set.
    localDevice->topics.insert(topic);
}

Task<> PushMessages::Unsubscribe(std::string topic) {
    ThrowUnless(co_await ServiceStubs::Answer("push"), "the push service");
    localDevice->topics.erase(topic);
}

const std::set<std::string>& PushMessages::Topics() { return localDevice->topics; }

// Returns the text of an HTML page without its tags, with one line for each paragraph.
static std::string ReadableText(std::string_view page) {
    std::string text;
    // Tells whether a mark has one of the names, with or without attributes. The character after
    // the name must not be a letter or digit, so "head" matches "head lang" but not "header", and
    // "/p" doesn't match "/pre".
    auto begins = [](std::string_view mark, std::initializer_list<std::string_view> names) {
        return std::ranges::any_of(names, [&](auto name) {
            return mark.starts_with(name) &&
                   (mark.size() == name.size() || !isalnum(uint8_t(mark[name.size()])));
        });
    };
    for (size_t at = 0; at < page.size();) {
        if (page[at] != '<') {
            // Line feeds in the page's source are dropped, so that the only line breaks in the
            // result come from the marks below.
            if (page[at] != '\n') text += page[at];
            ++at;
            continue;
        }
        // An unclosed mark runs to the end of the page. Without the limit, `end + 1` would
        // overflow to 0 and the loop would start over for ever.
        size_t end = std::min(page.find('>', at), page.size());
        std::string_view mark = page.substr(at + 1, end - at - 1);
        at = std::min(end + 1, page.size());
        // The content of these elements isn't meant for reading. The search uses the name without
        // attributes and stops at the closing mark, which the next turn of the loop drops. If
        // there is none, the rest of the page is skipped.
        if (begins(mark, {"head", "script", "style"}))
            at = std::min(page.find("</" + std::string(mark.substr(0, mark.find(' '))), at), page.size());
        else if (begins(mark, {"/p", "/h1", "/h2", "/h3", "/li", "br"}))
            text += '\n';
    }
    return text;
}

// Collects the texts that scripts would send to the game. No script runs: the raw page is
// searched, so a call counts wherever it stands. A page with tellGame("a") and later tellGame("b")
// gives "a" and "b".
static std::vector<std::string> MessagesOf(std::string_view page) {
    constexpr std::string_view call = "tellGame(\"";
    std::vector<std::string> messages;
    for (size_t at = page.find(call); at != std::string::npos; at = page.find(call, at)) {
        at += call.size();
        // `at` is just behind the opening quote, and the text ends before the next one. If no
        // quote follows, the rest of the page is taken.
        messages.emplace_back(page.substr(at, page.find('"', at) - at));
    }
    return messages;
}

// Works on its own copies of the address and headers and touches no member, so later changes to
// the web view don't affect a request under way.
Task<WebView::Page> WebView::Read(std::string url, std::vector<std::string> headers) {
    if (co_await ServiceStubs::Answer("webview") != Outcome::Succeed) throw Error("{} can't be shown", url);
    HttpCall call({.url = url, .headers = std::move(headers), .timeoutSeconds = 20});
    HttpReply reply = co_await call.Reply();
    if (reply.result != HttpResult::Success) throw Error("{} can't be shown", url);
    co_return Page{ReadableText(reply.body), MessagesOf(reply.body)};
}

void WebView::SetBasicAuthentication(std::string_view user, std::string_view password) {
    headers["Authorization"] = "Basic " + ToBase64(fmt::format("{}:{}", user, password));
}

// Needs at least one entry in `history_`. The headers are copied now, so a change to them counts
// from the next request on. `page_` keeps the old page until Status() sees the new one finished.
void WebView::Fetch() {
    std::vector<std::string> lines;
    for (auto& [name, value] : headers)
        lines.push_back(name + ": " + value);
    loading_ = Read(history_.back(), std::move(lines));
}

void WebView::Open(std::string url) {
    ServiceStubs::Note("web view " + url);
    history_.push_back(std::move(url));
    Fetch();
}

// The first page stays in the history, so Url() still has an address. The previous page isn't kept
// but requested again.
bool WebView::GoBack() {
    if (history_.size() < 2) return false;
    history_.pop_back();
    Fetch();
    return true;
}

WebView::PageStatus WebView::Status() {
    // Before the first Open() there is no task, which also counts as loading. The result may be
    // taken only once the task is done and hasn't failed; after a failure, Text() and Messages()
    // still give the earlier page.
    if (!loading_ || !loading_.IsDone()) return PageStatus::Loading;
    if (loading_.HasFailed()) return PageStatus::Failed;
    page_ = loading_.Result();
    return PageStatus::Finished;
}

}
