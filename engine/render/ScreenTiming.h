#pragma once

namespace engine {

// Keeps each picture on the screen for the same whole number of refreshes, so that motion looks even. The
// main loop measures the time and passes the seconds since the beginning of the frame.
class ScreenTiming {
public:
    // Both rates are per second. A screen rate of 0 means that it is unknown.
    ScreenTiming(int screenRate, int pictureRate);

    // How long a picture stays on the screen.
    double PictureSeconds() const { return refreshes_ * refreshSeconds_; }
    // Whether a picture should stay for another refresh after it has been shown for `times` refreshes.
    bool ShowsAgain(int times, double seconds) const;
    // Seconds to sleep before the next frame.
    double Rest(double seconds) const;

private:
    double refreshSeconds_;
    int refreshes_;
};

}
