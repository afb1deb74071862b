#pragma once

namespace engine {

// What the player lets run faster takes several steps for each picture. All are as long as one, so that the
// same happens at every speed; real time passes only with the first.
class Speed {
public:
    static int StepsAPicture();
    static void SetStepsAPicture(int steps);

    // For the loop, which steps on for the same picture.
    static bool IsRepeating();
    static void SetRepeating(bool isRepeating);
};

}
