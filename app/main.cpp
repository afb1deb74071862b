/*
 * Turns the command line into options, then runs one game from them: it claims the data folder,
 * builds the engine, opens the first scene and steps frames until somebody quits or the time is
 * up. The folder is claimed before the engine exists, so a second game stops before its engine is
 * built. Errors from any of these steps travel as exceptions to main, which logs them and returns
 * 1.
 */
#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/device/LocalDevice.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/scene/Scene.h"
#include "game/core/Boot.h"
#include "game/platform/DmmIAP.h"

#include <fcntl.h>
#include <sys/file.h>

using namespace engine;
using Clock = std::chrono::steady_clock;

namespace {

struct Options {
    EngineOptions engine{.window = true, .title = "桜町クロニクル", .deterministic = false};
    // Seconds after which the game ends by itself; 0 means never.
    double seconds = 0;
    std::filesystem::path picture;
    std::vector<std::string> launch;
};

constexpr const char* usage = R"(app [OPTION…] [LAUNCH ARGUMENT…]
  --headless        runs without a window
  --seconds N       ends the game after N seconds
  --picture FILE    saves the last frame as a PNG file
  --size WxH        the size of the window, at least 1024x576, or of the picture without a window
  --data FOLDER     the folder of the player's files
)";

std::filesystem::path PlayersFolder() {
    if (const char* data = std::getenv("XDG_DATA_HOME")) return std::filesystem::path(data) / "sakuramachi";
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home ? home : ".") / ".local/share/sakuramachi";
}

// Sets the defaults first, so that options replace them; when an option is repeated, the last one
// counts.
Options Read(int count, char** arguments) {
    Options options;
    options.engine.seed = uint64_t(Clock::now().time_since_epoch().count());
    options.engine.dataFolder = PlayersFolder();
    for (int i = 1; i < count; ++i) {
        std::string_view option = arguments[i];
        // Moves i on to the value, so the loop doesn't read the value as an option: in "--picture
        // --headless", the file is named "--headless".
        auto value = [&] {
            if (++i >= count) throw Error("{} needs a value", option);
            return std::string(arguments[i]);
        };
        if (option == "--headless") {
            options.engine.window = false;
        } else if (option == "--seconds") {
            // Written as !(x >= 0) rather than x < 0, because a NaN fails every comparison and is
            // refused this way too.
            if (!ReadNumber(value(), options.seconds) || !(options.seconds >= 0))
                throw Error("--seconds needs a number of seconds");
        } else if (option == "--picture") {
            options.picture = value();
            options.engine.pictures = true;
        } else if (option == "--data") {
            options.engine.dataFolder = value();
        } else if (option == "--size") {
            const std::string text = value();
            glm::ivec2& size = options.engine.size;
            char rest;
            // The %c catches trailing text: "1280x720" fills two fields, "1280x720p" three and
            // "1280" one, and only two are accepted.
            if (sscanf(text.c_str(), "%dx%d%c", &size.x, &size.y, &rest) != 2 || size.x <= 0 || size.y <= 0)
                throw Error("--size needs WIDTHxHEIGHT in pixels");
        } else if (option == "--help") {
            fmt::print("{}", usage);
            std::exit(0);
        } else if (option.starts_with('-') && option.find('=') == std::string_view::npos) {
            throw Error("there is no option {}; --help lists them", option);
        } else {
            // Besides plain words, arguments with a dash and an equals sign arrive here, such as
            // -mode=1.
            options.launch.emplace_back(option);
        }
    }
    return options;
}

// Locks the folder until this process ends, because two processes would overwrite each other's files.
// O_CLOEXEC: programs that the game opens, such as a browser, must not keep the lock.
void Hold(const std::filesystem::path& folder) {
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    // The descriptor is never closed, as closing it would release the lock.
    const int held = open(folder.c_str(), O_RDONLY | O_CLOEXEC);
    if (flock(held, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK)
        throw Error("another game already uses the folder {}; choose another one with --data FOLDER",
                    folder.string());
}

void Play(const Options& options) {
    Hold(options.engine.dataFolder);
    Engine engine(options.engine);
    LocalDevice::SetLaunchArguments(options.launch);
    // An argument with "://" is passed on twice, as a launch argument and as the URL.
    for (const std::string& argument : options.launch)
        if (argument.find("://") != std::string::npos) LocalDevice::SetLaunchUrl(argument);
    const char* first = solvane::DmmIAP::IsThisBuild() ? "Assets/Scenes/DMMStartup" : "Assets/Scenes/Logo";
    Scene::Open(first, AuthoredScene::Find(first));
    solvane::Boot::Initialize().Forget();
    // With 0 seconds this moment has already passed when the loop starts, so the loop tests for 0
    // before it looks at the clock.
    auto end = Clock::now() + std::chrono::duration<double>(options.seconds);
    while (!Input::QuitRequested() && !LocalDevice::QuitWanted() &&
           (options.seconds == 0 || Clock::now() < end))
        engine.StepInTime();
    // Must happen before Play returns, because the engine is destroyed there.
    if (!options.picture.empty()) GraphicsDevice::SavePng(options.picture);
}

}

int main(int count, char** arguments) {
    try {
        Play(Read(count, arguments));
    } catch (const std::exception& error) {
        log::Error("{}", error.what());
        return 1;
    }
    return 0;
}
