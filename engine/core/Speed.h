#pragma once

namespace engine {

// Speeds up a battle by running several steps in each frame. Every step is as long as at normal speed, so
// that the outcome is the same. Unscaled time advances only in the first step.
class Speed {
public:
    static int StepsPerFrame();
    static void SetStepsPerFrame(int steps);

    // Whether the current step is a repetition. Engine sets this for all steps of a frame except the first.
    static bool IsRepeating();
    static void SetRepeating(bool isRepeating);
};

}
