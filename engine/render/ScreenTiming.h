#pragma once

namespace engine {

// Keeps each picture on the screen for the same whole number of refreshes, so that motion looks even. Without
// a clock: the loop tells how many seconds have passed since the frame began.
class ScreenTiming {
public:
    // Both per second. A screen rate of 0 is unknown.
    ScreenTiming(int screenRate, int pictureRate);

    // How long a picture stays on the screen.
    double PictureSeconds() const { return refreshes_ * refreshSeconds_; }
    // Whether a picture that has been shown `times` needs another refresh.
    bool ShowsAgain(int times, double seconds) const;
    // Seconds to sleep before the next frame.
    double Rest(double seconds) const;

private:
    double refreshSeconds_;
    int refreshes_;
};

}
