#pragma once

#include "engine/render/Picture.h"

struct SDL_Window;

namespace engine {

// The screen: a window, or the same picture without one. Drawing goes into a picture of its own, which can be
// read after every frame. Without a window, or while it is minimised, a frame is drawn only when Screen() is
// called. Tests that look at no pictures run without a device.
class Device {
public:
    static bool IsOpen();
    // Tells this run's textures from those of others; 0 without a device.
    static int Run();
    // Tells what is sent to the device apart, also where one thing takes another's place.
    static uint64_t NewNumber();
    // Whether what is shown goes into the picture now.
    static bool Draws();
    static glm::ivec2 Size();
    // With what the last frame showed.
    static const std::shared_ptr<Picture>& Screen();
    static SDL_Window* Window();
    // Refreshes per second of the screen that the window is on; 0 if unknown.
    static int ScreenRate();
    // Shows the last picture for one more refresh. False where showing it doesn't wait for the screen.
    static bool ShowAgain();
    // Without a window, the picture itself gets that size.
    static void SetFullScreen(glm::ivec2 size);
    // How much the pictures may cost, from 0, and how many of them are wanted in a second.
    static void SetQuality(int level);
    static int Quality();
    static void SetFrameRate(int framesPerSecond);
    static int FrameRate();

    // What the last frame showed.
    static Pixels ReadScreen();
    static void SavePng(const std::filesystem::path& path);
};

}
