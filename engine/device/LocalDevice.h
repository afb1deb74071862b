#pragma once

#include "engine/device/ServiceStubs.h"

namespace engine {

struct Pixels;

// Information about the device, and the functions that its operating system offers.
class LocalDevice {
public:
    struct Info {
        std::string model = "Desktop";
        std::string os;
        int memoryMegabytes = 0;
        // The screen's size in pixels, when GetInfo was first called.
        glm::ivec2 screen = {0, 0};
    };
    static const Info& GetInfo();
    enum class Platform : uint8_t { Desktop, Android, IPhone };
    // The platform for which the game was built, unless a test has set another one.
    static Platform CurrentPlatform();
    static void SetPlatform(Platform platform);
    static bool HasNetwork();
    // From 0 to 1. The value is only stored, and the screen doesn't change.
    static void SetBrightness(float brightness);
    static float Brightness();
    // Insets of the screen's rounded corners and notches, in pixels: left, top, right, bottom.
    static glm::vec4 SafeInsets();
    static void SetSafeInsets(glm::vec4 insets);

    static void Quit();
    static bool QuitWanted();

    static std::string Clipboard();
    static void SetClipboard(const std::string& text);
    static void OpenBrowser(const std::string& url);
    // The link that started the game; empty if the game was started without a link.
    static const std::string& LaunchUrl();
    static void SetLaunchUrl(std::string url);
    // The arguments of the command line, without options such as --seconds.
    static const std::vector<std::string>& LaunchArguments();
    static void SetLaunchArguments(std::vector<std::string> arguments);

    // The player's answer to a request for a permission. ServiceStubs::Answer("permission.NAME") decides:
    // Succeed grants the permission, Fail denies it, and Cancel denies it for good.
    enum class Answer : uint8_t { Granted, Denied, DeniedForever };
    static bool HasPermission(const std::string& name);
    static Task<Answer> RequestPermission(std::string name);
    // Like RequestPermission, but returns the simulated answer at once, without a task.
    static Answer RequestPermissionNow(const std::string& name);
    // Whether to explain the permission before asking again: true after a refusal that isn't final.
    static bool ShouldExplainPermission(const std::string& name);
    static int ApiLevel();
    static void SetApiLevel(int level);
    static void OpenSettings() { ServiceStubs::Note("phone.settings"); }

    struct ShareResult {
        bool done = false;
        std::string target;
    };
    // Lets the player share a picture and a text through another app. The app is simulated:
    // ServiceStubs::Answer("share") decides whether sharing succeeds.
    static Task<ShareResult> Share(std::string picture, std::string subject, std::string text,
                                   std::string url);
    // Saves a PNG into an album of the picture gallery: a folder below the data folder. Throws if it can't be
    // saved.
    static std::filesystem::path SavePicture(const std::string& png, const std::string& album,
                                             const std::string& name);
};

// Push messages. They are simulated: ServiceStubs::Answer("push") decides whether the calls succeed.
class PushMessages {
public:
    static Task<> CheckDependencies();
    static Task<> DeleteToken();
    static Task<std::string> FetchToken();
    static Task<> Subscribe(std::string topic);
    static Task<> Unsubscribe(std::string topic);
    static const std::set<std::string>& Topics();
};

// A web page shown within the game. The browser is simulated: only the page's text is shown, and scripts can
// only send messages to the game, with tellGame("text"). ServiceStubs::Answer("webview") decides whether
// pages load.
class WebView {
public:
    enum class PageStatus : uint8_t { Loading, Finished, Failed };
    // The HTTP headers of all further requests, by name.
    std::map<std::string, std::string> headers;
    // Sets the user name and password for pages that ask for them.
    void SetBasicAuthentication(std::string_view user, std::string_view password);
    void Open(std::string url);
    void SetVisible(bool visible) { visible_ = visible; }
    // Goes back to the previous page. Returns false if there is none.
    bool GoBack();
    const std::string& Url() const { return history_.empty() ? none_ : history_.back(); }
    PageStatus Status();
    bool IsVisible() const { return visible_; }
    // The text of the open web page, with one line for each paragraph.
    const std::string& Text() const { return page_.text; }
    const std::vector<std::string>& Messages() const { return page_.messages; }

private:
    struct Page {
        std::string text;
        std::vector<std::string> messages;
    };
    static Task<Page> Read(std::string url, std::vector<std::string> headers);
    void Fetch();

    std::vector<std::string> history_;
    std::string none_;
    Page page_;
    Task<Page> loading_;
    bool visible_ = false;
};

}
