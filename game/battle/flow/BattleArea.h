#pragma once

#include "engine/navigation/NavMesh.h"
#include "engine/render/Particles.h"

namespace solvane {

// The boundary of a battle. The walls on this object let characters in but not out; a smaller trigger hides
// the visible boundary while the player is near the middle. SetAreaRange scales this object, whose colliders
// are made for an area with a diameter of 1 metre.
class BattleArea final : public Behaviour {
public:
    // The visible boundary, a child of this object.
    Ref<SceneObject> area_effect_obj;
    Ref<ParticleSystem> area_effect;

    // Sets the area's diameter in metres, and puts the visible boundary on the floor.
    void SetAreaRange(float in_range);
    // Finds a short path that a character with this radius can walk without leaving the area. Returns the
    // shortest path of all if there is no such path, or if `from` or `to` is outside.
    NavPath FindPath(glm::vec3 from, glm::vec3 to, float body_radius) const;

protected:
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

private:
    // Finds the floor near `position`. The search begins `step` metres above `position` and goes
    // `search_length` metres down.
    static std::optional<glm::vec3> AdjustFloor(glm::vec3 position, float search_length, float step);
    void ShowEffect(bool is_shown);
};

}
