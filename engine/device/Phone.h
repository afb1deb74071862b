#pragma once

#include "engine/device/Steering.h"

namespace engine {

struct Pixels;

// What the phone itself offers.
class Phone {
public:
    struct Info {
        std::string model = "Desktop";
        std::string os;
        int memoryMegabytes = 0;
        // Read once: the screen's size in pixels.
        glm::ivec2 screen = {0, 0};
    };
    static const Info& About();
    // What the game takes this device for: at first what it was built for.
    enum class Platform : uint8_t { Desktop, Android, IPhone };
    static Platform RunsAs();
    static void RunAs(Platform platform);
    static bool HasNetwork();
    // 0 to 1; the local stand-in only remembers it.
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
    // The link or the command line that the game was started with.
    static const std::string& LaunchUrl();
    static void SetLaunchUrl(std::string url);
    static const std::vector<std::string>& LaunchArguments();
    static void SetLaunchArguments(std::vector<std::string> arguments);

    // Steered as "permission.NAME": Succeed grants, Fail denies, Cancel denies for good.
    enum class Answer : uint8_t { Granted, Denied, DeniedForever };
    static bool HasPermission(const std::string& name);
    static Task<Answer> RequestPermission(std::string name);
    // Some services answer at once.
    static Answer RequestPermissionNow(const std::string& name);
    // Whether to explain the permission before asking again: after one refusal.
    static bool ShouldExplainPermission(const std::string& name);
    static int ApiLevel();
    static void SetApiLevel(int level);
    static void OpenSettings() { Steering::Note("phone.settings"); }

    struct Shared {
        bool done = false;
        std::string target;
    };
    // Steered as "share".
    static Task<Shared> Share(std::string picture, std::string subject, std::string text, std::string url);
    // Saves a PNG into an album of the picture gallery: a folder below the data folder. Throws when it can't.
    static std::filesystem::path SavePicture(const std::string& png, const std::string& album,
                                             const std::string& name);
};

// Push messages; steered as "push".
class PushMessages {
public:
    static Task<> CheckDependencies();
    static Task<> DeleteToken();
    static Task<std::string> FetchToken();
    static Task<> Subscribe(std::string topic);
    static Task<> Unsubscribe(std::string topic);
    static const std::set<std::string>& Topics();
};

// A page shown within the game; steered as "webview". The local stand-in gives its words without their look,
// and of its scripts hears only what they tell the game: tellGame("text").
class WebView {
public:
    enum class Load : uint8_t { Loading, Finished, Failed };
    // Go with every request from now on, by name.
    std::map<std::string, std::string> headers;
    // For pages that ask who wants them.
    void SetBasicAuthentication(std::string_view user, std::string_view password);
    void Open(std::string url);
    void SetVisible(bool visible) { visible_ = visible; }
    // False on the first page.
    bool GoBack();
    const std::string& Url() const { return history_.empty() ? none_ : history_.back(); }
    Load Status();
    bool IsVisible() const { return visible_; }
    // What there is to read, one paragraph a line.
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
