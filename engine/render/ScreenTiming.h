#pragma once

namespace engine {

// Frame pacing: shows each frame for the same whole number of screen refreshes, so that motion looks even.
class ScreenTiming {
public:
    // `screenRate` is the screen's refresh rate in Hz, or 0 if unknown. `frameRate` is the wanted number of
    // frames per second.
    ScreenTiming(int screenRate, int frameRate);

    // How long a rendered frame stays on the screen.
    double FrameSeconds() const { return refreshes_ * refreshSeconds_; }
    // Whether a frame should stay for another refresh after it has been shown for `times` refreshes.
    // `seconds` is the time since the frame began.
    bool ShowsAgain(int times, double seconds) const;
    // Returns how long to sleep before the next frame. `seconds` is the time since this frame began.
    double SleepSeconds(double seconds) const;

private:
    double refreshSeconds_;
    int refreshes_;
};

}
