#pragma once

#include "engine/render/Picture.h"

struct SDL_Window;

namespace engine {

// The screen and its graphics API. Frames are drawn into an offscreen picture and then copied to the window.
// The picture can be read after every frame. Without a window, or while it is minimised, a frame is drawn
// only when Screen() is called. Tests that need no pictures run without a device.
class GraphicsDevice {
public:
    static bool IsOpen();
    // The number of the engine's current run (see EngineRun); 0 without a device. Textures and meshes on the
    // device can only be used in the run that created them.
    static int RunNumber();
    // A unique number for new contents of a texture or mesh. Unlike an address, it is never reused.
    static uint64_t NewContentsId();
    // Whether frames are drawn now: always while the window is visible, otherwise only during a call of
    // Screen().
    static bool Draws();
    static glm::ivec2 Size();
    // Returns the picture of the newest frame. If that frame hasn't been drawn yet, draws the frame first.
    static const std::shared_ptr<Picture>& Screen();
    static SDL_Window* Window();
    // The refresh rate of the window's screen in Hz; 0 if unknown.
    static int ScreenRate();
    // Presents the last frame again and waits for vsync. Does nothing and returns false if there is no vsync
    // or no visible window.
    static bool ShowAgain();
    // Switches the window to full screen, and draws frames of this size. Without a window, only the size of
    // the frames changes.
    static void SetFullScreen(glm::ivec2 size);
    // The graphics quality; 0 is the lowest.
    static void SetQuality(int level);
    static int Quality();
    static void SetFrameRate(int framesPerSecond);
    static int FrameRate();

    // Reads the picture of the last frame.
    static Pixels ReadScreen();
    static void SavePng(const std::filesystem::path& path);
};

}
