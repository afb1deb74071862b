#include "engine/render/ScreenTiming.h"

namespace engine {

ScreenTiming::ScreenTiming(int screenRate, int frameRate) {
    const double rate = screenRate > 0 ? screenRate : 60;
    refreshSeconds_ = 1 / rate;
    // If the screen can't show exactly `frameRate`, prefer a higher rate to a much lower one. If a 75 Hz
    // screen should show 30 frames per second, choose 37 rather than 25.
    refreshes_ = std::max(1, int(rate / frameRate + 0.3));
    // Limit the frame rate: each frame runs at least one step of the game, and steps much shorter than 1/60 s
    // would change the course of battles. 76 still allows every refresh of a 75 Hz screen.
    constexpr double maxFrameRate = 76;
    if (rate / refreshes_ > maxFrameRate) ++refreshes_;
}

bool ScreenTiming::ShowsAgain(int times, double seconds) const {
    // Don't wait for another refresh after a slow frame, because the next frame is already due.
    return times < refreshes_ && seconds < (refreshes_ - 0.5) * refreshSeconds_;
}

double ScreenTiming::SleepSeconds(double seconds) const {
    // Sleep slightly less than the rest of the frame time. With vsync, presenting the next frame then waits
    // for the exact moment.
    return std::max(0.0, 0.95 * FrameSeconds() - seconds);
}

}
