#include "engine/render/ScreenTiming.h"

namespace engine {

ScreenTiming::ScreenTiming(int screenRate, int pictureRate) {
    const double rate = screenRate > 0 ? screenRate : 60;
    refreshSeconds_ = 1 / rate;
    // If the screen can't show exactly `pictureRate`, prefer a higher rate to a much lower one. If a 75 Hz
    // screen should show 30 pictures per second, choose 37 rather than 25.
    refreshes_ = std::max(1, int(rate / pictureRate + 0.3));
    // The game runs at least one step for each picture, and steps much shorter than 1/60 s would change the
    // course of battles. The limit still allows 75 pictures per second on a 75 Hz screen.
    constexpr double mostPictures = 76;
    if (rate / refreshes_ > mostPictures) ++refreshes_;
}

bool ScreenTiming::ShowsAgain(int times, double seconds) const {
    // Don't wait for another refresh after a slow frame, as the next picture is already due.
    return times < refreshes_ && seconds < (refreshes_ - 0.5) * refreshSeconds_;
}

double ScreenTiming::Rest(double seconds) const {
    // Sleep slightly less than a picture's time. Where showing a picture waits for the screen's refresh, that
    // wait then sets the exact rate.
    return std::max(0.0, 0.95 * PictureSeconds() - seconds);
}

}
