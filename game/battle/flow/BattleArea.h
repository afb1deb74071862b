#pragma once

#include "engine/render/Particles.h"

namespace solvane {

// The bound of a battle. Its walls, which stand on the same object in a size of 1, let people in and nobody
// out; a trigger there says where the middle ends, outside of which the player sees the bound.
class BattleArea final : public Behaviour {
public:
    // What shows it, below this object; the template sets them.
    Ref<SceneObject> area_effect_obj;
    Ref<ParticleSystem> area_effect;

    // Across, around where it stands; its effect lies on the floor there.
    void SetAreaRange(float in_range);

protected:
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerLeave(Collider& other) override;

private:
    // The floor at most so far below a point that lies a step above the position.
    static std::optional<glm::vec3> AdjustFloor(glm::vec3 position, float search_length, float step);
    void ShowEffect(bool is_shown);
};

}
