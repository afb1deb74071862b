#pragma once

namespace engine {

// Keeps each picture on the screen for the same whole number of refreshes, so that motion looks even. The
// main loop measures the time.
class ScreenTiming {
public:
    // Both rates are per second. A screen rate of 0 means that it is unknown.
    ScreenTiming(int screenRate, int pictureRate);

    // How long a picture stays on the screen.
    double PictureSeconds() const { return refreshes_ * refreshSeconds_; }
    // Whether a picture should stay for another refresh after it has been shown for `times` refreshes.
    // `seconds` is the time since the frame began.
    bool ShowsAgain(int times, double seconds) const;
    // Returns how long to sleep before the next frame. `seconds` is the time since this frame began.
    double Rest(double seconds) const;

private:
    double refreshSeconds_;
    int refreshes_;
};

}
