#pragma once

#include "engine/render/Particles.h"

namespace solvane {

// The boundary of a battle. The walls on this object let characters in but not out; a smaller trigger hides
// the visible boundary while the player is near the middle. Both colliders are made for a diameter of 1.
class BattleArea final : public Behaviour {
public:
    // The visible boundary, a child of this object; set by the template.
    Ref<SceneObject> area_effect_obj;
    Ref<ParticleSystem> area_effect;

    // `in_range` is the diameter in metres. Also puts the effect on the floor.
    void SetAreaRange(float in_range);

protected:
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

private:
    // Finds the floor below `position`, from `step` metres above it and down over `search_length` metres.
    static std::optional<glm::vec3> AdjustFloor(glm::vec3 position, float search_length, float step);
    void ShowEffect(bool is_shown);
};

}
