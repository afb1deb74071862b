#include "engine/render/ScreenTiming.h"

namespace engine {

ScreenTiming::ScreenTiming(int screenRate, int pictureRate) {
    const double rate = screenRate > 0 ? screenRate : 60;
    refreshSeconds_ = 1 / rate;
    // Prefer a slightly higher rate to a much lower one: at 75 Hz, 37 pictures per second rather than 25.
    refreshes_ = std::max(1, int(rate / pictureRate + 0.3));
    // Each frame advances the game by at least one step, so at 90 frames per second battles would run too
    // fast.
    constexpr double mostPictures = 76;
    if (rate / refreshes_ > mostPictures) ++refreshes_;
}

bool ScreenTiming::ShowsAgain(int times, double seconds) const {
    // Don't wait for another refresh after a slow frame, as the next picture is already due.
    return times < refreshes_ && seconds < (refreshes_ - 0.5) * refreshSeconds_;
}

double ScreenTiming::Rest(double seconds) const {
    // Wake up shortly before the refresh, so that the screen determines the rhythm. Sleeping matters only on
    // devices where showing a picture doesn't wait for the refresh.
    return std::max(0.0, 0.95 * PictureSeconds() - seconds);
}

}
