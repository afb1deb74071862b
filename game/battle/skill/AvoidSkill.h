#pragma once

#include "game/battle/skill/ActiveSkill.h"

namespace solvane::skill {

// A dodge. Moves the owner in the direction `vector`, at the speed that the skill's script sets
// (`avoid_speed_curve`).
class AvoidSkill final : public ActiveSkill {
public:
    void SetVector(glm::vec3 in_vector) { vector = in_vector; }
    void Enter() override;
    void Update(float in_delta_time) override;
    void Exit() override;

private:
    float avoid_delta_time = 0;
};

}
