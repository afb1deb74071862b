#pragma once

#include "game/battle/skill/ActiveSkill.h"

namespace solvane::skill {

// Moves its owner to one side, at the speed that its script gives.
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
