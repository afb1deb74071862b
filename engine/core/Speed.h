#pragma once

namespace engine {

// A battle that the player speeds up takes several steps in each frame. All are as long as one, so that the
// same happens at every speed; real time passes only with the first.
class Speed {
public:
    static int StepsPerFrame();
    static void SetStepsPerFrame(int steps);

    // For the loop: set during a frame's further steps.
    static bool IsRepeating();
    static void SetRepeating(bool isRepeating);
};

}
