#pragma once

namespace engine {

// Lowers the resolution and the anti-aliasing step by step when frames take too long, and tries to raise both
// again after a while. The graphics quality that the player has chosen sets a lower limit, which is ignored
// only if the game would otherwise be unplayable.
class DynamicResolution {
public:
    struct Step {
        // The largest number of samples per pixel, and a factor for the resolution.
        int samples = 4;
        float scale = 1;
    };
    static DynamicResolution& Get();

    const Step& CurrentStep() const;
    // Adds the duration of a frame, divided by the frame budget (the time that a frame may take).
    void Add(double load);

private:
    void Judge(bool late, bool far_too_late);

    int step_ = 0;
    // Counts of the current measurement: all frames, late frames, and frames that were far too late. `time_`
    // is the measurement's length so far, in frame budgets.
    int frames_ = 0, lateFrames_ = 0, farTooLateFrames_ = 0;
    double time_ = 0;
    // `calmMeasurements_` counts successive measurements in which at most half of the frames were late. After
    // `patience_` such measurements, a higher resolution is tried.
    int calmMeasurements_ = 0, patience_ = 10;
    bool tries_ = false;
};

}
