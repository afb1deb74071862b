#pragma once

#include "game/world/PawnObject.h"

namespace solvane {

// Keeps the feet of an attacking character from sliding, whatever its clip and its lunge do: a foot on the
// ground stays where it stands until it is too far from its place in the clip, and follows in a lifted step.
class PlantedFeet {
public:
    // Call in every frame after the pawn has moved. With `is_planted` false the feet move as in the clip
    // again, and lose what they are off it as soon as they are in the air.
    void Update(PawnObject& pawn, bool is_planted, float seconds);

private:
    struct Foot {
        // The ankle's place in the last frame, as the clip has it and as shown. At first far from anywhere.
        glm::vec3 clip = glm::vec3(1e6f), shown = clip;
        float lift = 0;
    };
    static void Step(Foot& foot, const SceneObject& bone, float ground, bool is_planted, float seconds);

    std::array<Foot, 2> feet;
};

}
