#pragma once

#include "game/world/PawnObject.h"

namespace solvane {

// Keeps the feet of an attacking character from sliding over the ground. A foot on the ground stays where it
// is until it is too far from its position in the clip. Then the foot is lifted, and steps to that position.
class PlantedFeet {
public:
    // Call this once per frame, after moving the pawn. While `is_planted` is true, feet on the ground stay
    // where they are. Afterwards, each foot returns to its position in the clip when the clip lifts the foot.
    void Update(PawnObject& pawn, bool is_planted, float seconds);

private:
    struct Foot {
        // The ankle's position in the previous frame: `clip` as in the animation clip, `shown` as on the
        // screen. Both start far away, so that Update resets them in the first frame.
        glm::vec3 clip = glm::vec3(1e6f), shown = clip;
        float lift = 0;
        // Whether the foot is on its way to its position in the clip.
        bool isStepping = false;
    };
    static void Step(Foot& foot, const SceneObject& bone, float ground, bool is_planted, float seconds);

    std::array<Foot, 2> feet;
};

}
