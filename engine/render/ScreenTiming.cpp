#include "engine/render/ScreenTiming.h"

namespace engine {

ScreenTiming::ScreenTiming(int screenRate, int pictureRate) {
    const double rate = screenRate > 0 ? screenRate : 60;
    refreshSeconds_ = 1 / rate;
    // Prefer a slightly higher rate to a much lower one: at 75 Hz, 37 pictures per second rather than 25.
    refreshes_ = std::max(1, int(rate / pictureRate + 0.3));
    // Each picture needs at least one step of the game. At 90 pictures per second, fights would go faster.
    constexpr double mostPictures = 76;
    if (rate / refreshes_ > mostPictures) ++refreshes_;
}

bool ScreenTiming::ShowsAgain(int times, double seconds) const {
    // After a slow frame, the next picture is due instead.
    return times < refreshes_ && seconds < (refreshes_ - 0.5) * refreshSeconds_;
}

double ScreenTiming::Rest(double seconds) const {
    // Wake up before the refresh, so that the screen sets the pace. Sleeping matters only where showing a
    // picture doesn't wait for the screen.
    return std::max(0.0, 0.95 * PictureSeconds() - seconds);
}

}
