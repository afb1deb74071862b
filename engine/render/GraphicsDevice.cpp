/*
 * Owns the SDL window, its OpenGL context and the offscreen picture that frames are drawn into,
 * and ties them to the engine's phases. Open creates them in the start phase, if the options ask
 * for a window or for pictures, and Close releases them in the stop phase. In the picture phase,
 * BeginPicture binds and clears the picture before the cameras draw, and ShowPicture copies it to
 * the window afterwards. When no window is visible, the newest frame stays marked in `waits`, and
 * Screen() runs the picture phase on demand.
 */
#include "engine/render/GraphicsDevice.h"

#include "engine/core/EngineRun.h"
#include "engine/core/Error.h"
#include "engine/core/Phases.h"
#include "engine/Engine.h"
#include "engine/files/DataFolder.h"

#include <dlfcn.h>
#include <epoxy/gl.h>
#include <link.h>
#include <SDL.h>

namespace engine {
namespace {

struct OpenDevice {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    std::shared_ptr<Picture> screen;
    // Without a visible window, a frame is drawn only when Screen() is called. `waits`: the newest frame
    // hasn't been drawn yet. `catchesUp`: Screen() is drawing the newest frame now.
    bool waits = false, catchesUp = false;
    int quality = 1;
    int frameRate = 60;
    // Whether the driver accepted the swap interval in Open. ShowAgain relies on the wait in the
    // swap, so it does nothing without it.
    bool hasVsync = false;
};

// The smallest size of the window in pixels. At this size, the smallest letters (22 of the 1080 units of the
// screen's height) are still 11.7 pixels high.
constexpr glm::ivec2 smallestWindow = {1024, 576};

RunLocal<OpenDevice> device;
RunLocal<uint64_t> lastContentsId;

// Keeps the graphics driver's libraries loaded after the engine has stopped. Loading them again for each run
// would slow down the tests, and the leak checker can't name functions of unloaded libraries.
void KeepLibraries() {
    std::vector<std::string> names;
    // dl_iterate_phdr takes a plain C callback, so the lambda can't capture the list and gets it
    // through the untyped pointer. Returning 0 continues with the next library.
    dl_iterate_phdr(
        [](dl_phdr_info* library, size_t, void* names) {
            static_cast<std::vector<std::string>*>(names)->push_back(library->dlpi_name);
            return 0;
        },
        &names);
    // RTLD_NOLOAD only finds libraries that are loaded already, and RTLD_NODELETE keeps them
    // loaded after their last handle is closed. The main program is listed with an empty name and
    // is skipped.
    for (const std::string& name : names)
        if (!name.empty()) dlopen(name.c_str(), RTLD_NOW | RTLD_NOLOAD | RTLD_NODELETE);
}

void Open() {
    const EngineOptions& options = Engine::Options();
    if (!options.window && !options.pictures) return;
    // SDL chooses its driver when the video subsystem starts, so the hint must be set before that.
    if (!options.window) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    // Close leaves the video subsystem running, so a later run in the same process can skip this
    // step.
    if (!SDL_WasInit(SDL_INIT_VIDEO) && SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        throw Error("the video driver can't be started: {}", SDL_GetError());
    // Without a display SDL falls back to its driver "offscreen", which shows nothing. This is an error,
    // unless a hint has chosen this driver, as in tests.
    if (options.window && !SDL_GetHint(SDL_HINT_VIDEODRIVER) &&
        std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen")
        throw Error("the window can't open: there is no display");
    // SDL reads these attributes while it creates the window and the context, so they must be set
    // before both.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    Uint32 flags = SDL_WINDOW_OPENGL | (options.window ? SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI : 0);
    // Each side is raised on its own: 800 x 600 becomes 1024 x 600. Without a window, the size is
    // used as it is.
    const glm::ivec2 size = options.window ? glm::max(options.size, smallestWindow) : options.size;
    device->window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                      size.x, size.y, flags);
    if (device->window) device->context = SDL_GL_CreateContext(device->window);
    if (!device->context) throw Error("no OpenGL context can be created: {}", SDL_GetError());
    // This must follow the creation of the context, because only then are the driver's libraries
    // loaded.
    KeepLibraries();
    if (options.window) {
        SDL_SetWindowMinimumSize(device->window, smallestWindow.x, smallestWindow.y);
        // The driver may refuse the interval, so the result is read back.
        SDL_GL_SetSwapInterval(1);
        device->hasVsync = SDL_GL_GetSwapInterval() != 0;
    }
    // The size is in window units. If a high-DPI display has 2048 x 1152 pixels for a window of
    // 1024 x 576, BeginPicture replaces this picture.
    device->screen = Picture::Target(size);
}

bool IsWindowShown() {
    return GraphicsDevice::IsOpen() && Engine::Options().window &&
           !(SDL_GetWindowFlags(device->window) & SDL_WINDOW_MINIMIZED);
}

void BeginPicture() {
    // If the frame isn't drawn now, `waits` stays true, so that a later call of Screen() can draw
    // it.
    if (!GraphicsDevice::Draws()) return;
    device->waits = false;
    if (Engine::Options().window) {
        glm::ivec2 size;
        SDL_GL_GetDrawableSize(device->window, &size.x, &size.y);
        // While a side of the drawable is 0, the old picture stays in use. Anyone who still holds
        // a replaced picture keeps it alive through the shared pointer.
        if (size != device->screen->Size() && size.x > 0 && size.y > 0)
            device->screen = Picture::Target(size);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, device->screen->Framebuffer());
    glViewport(0, 0, device->screen->Size().x, device->screen->Size().y);
    // The scissor test also limits glClear. With an area left over from earlier drawing, parts of
    // the last frame would remain.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

// Framebuffer 0 is the window's own. Both rectangles have the picture's size, so no pixel is
// scaled. The picture itself stays intact, which lets ShowAgain copy it once more.
void SwapPicture() {
    glm::ivec2 size = device->screen->Size();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, device->screen->Framebuffer());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    SDL_GL_SwapWindow(device->window);
}

void ShowPicture() {
    // A frame that Screen() draws on demand isn't presented, even if the window is visible.
    if (IsWindowShown() && !device->catchesUp) SwapPicture();
}

// Releases the picture while the context still exists, then the context, then the window it
// belongs to. Resetting the struct makes IsOpen() false and restores the default quality and frame
// rate.
void Close() {
    if (!device->window) return;
    device->screen = nullptr;
    if (device->context) SDL_GL_DeleteContext(device->context);
    SDL_DestroyWindow(device->window);
    *device = {};
}

const PhaseStep open(Phase::Start, &Open, -900);
// OpenGL calls go to the context that is current on the calling thread, so the device's own
// context has to be current again before anything is drawn.
const PhaseStep returnToDevice(Phase::Return, [] {
    if (device->context) SDL_GL_MakeCurrent(device->window, device->context);
});
// After each step of the game, marks the new frame as not drawn yet.
const PhaseStep outdate(Phase::Remove, [] { device->waits = GraphicsDevice::IsOpen(); });
// The numbers order the steps within a phase: -1000 and 1000 enclose the drawing of the cameras,
// which has no number of its own.
const PhaseStep begin(Phase::Picture, &BeginPicture, -1000);
const PhaseStep show(Phase::Picture, &ShowPicture, 1000);
const PhaseStep close(Phase::Stop, &Close, -900);

}

bool GraphicsDevice::IsOpen() { return device->context; }
uint64_t GraphicsDevice::NewContentsId() { return ++*lastContentsId; }
bool GraphicsDevice::Draws() { return IsWindowShown() || device->catchesUp; }
int GraphicsDevice::RunNumber() { return IsOpen() ? EngineRun::CurrentNumber() : 0; }
void GraphicsDevice::SetQuality(int level) { device->quality = level; }
int GraphicsDevice::Quality() { return device->quality; }
void GraphicsDevice::SetFrameRate(int framesPerSecond) { device->frameRate = framesPerSecond; }
int GraphicsDevice::FrameRate() { return device->frameRate; }

// SDL also reports a rate of 0 if it doesn't know it, so callers need to handle only one special
// value.
int GraphicsDevice::ScreenRate() {
    SDL_DisplayMode mode;
    if (!IsWindowShown() || SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(device->window), &mode) != 0)
        return 0;
    return mode.refresh_rate;
}

bool GraphicsDevice::ShowAgain() {
    if (!device->hasVsync || !IsWindowShown()) return false;
    SwapPicture();
    return true;
}

// Without a picture, this is the size asked for in the options, which Open may raise for a window.
glm::ivec2 GraphicsDevice::Size() { return device->screen ? device->screen->Size() : Engine::Options().size; }
SDL_Window* GraphicsDevice::Window() { return device->window; }

void GraphicsDevice::SetFullScreen(glm::ivec2 size) {
    // The size is checked first, so a bad one throws even without a device.
    if (size.x <= 0 || size.y <= 0) throw Error("the screen can't have the size {} x {}", size.x, size.y);
    if (!IsOpen()) return;
    if (!Engine::Options().window) {
        device->screen = Picture::Target(size);
        return;
    }
    SDL_DisplayMode mode;
    // Starts from the window's present mode, so that only the size changes and the other fields,
    // such as the refresh rate, are kept.
    SDL_GetWindowDisplayMode(device->window, &mode);
    mode.w = size.x;
    mode.h = size.y;
    SDL_SetWindowDisplayMode(device->window, &mode);
    // The picture isn't resized here: BeginPicture notices the new drawable size at the next
    // frame.
    SDL_SetWindowFullscreen(device->window, SDL_WINDOW_FULLSCREEN);
}

const std::shared_ptr<Picture>& GraphicsDevice::Screen() {
    // `waits` is cleared before the phase runs, because Painter::Draw calls Screen() during that
    // phase and would otherwise start it again. `catchesUp` makes Draws() true meanwhile.
    if (std::exchange(device->waits, false)) {
        device->catchesUp = true;
        RunPhase(Phase::Picture);
        device->catchesUp = device->waits = false;
    }
    return device->screen;
}

Pixels GraphicsDevice::ReadScreen() {
    if (!IsOpen()) throw Error("the screen can't be read: the engine was started without pictures");
    return Screen()->Read();
}

void GraphicsDevice::SavePng(const std::filesystem::path& path) { WriteFile(path, ReadScreen().ToPng()); }

}
