#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

// Keeps the camera's target in sight: fades characters and objects between the camera and the target, and
// those so near to the camera that they fill the picture. What a character holds or wears fades with the
// character. During a talk, hides other characters who stand in front of the speakers.
class OccluderFader final : public Behaviour {
public:
    // Objects with a collider on these layers may fade, even if the collider is only a trigger. Characters
    // may always fade.
    uint32_t layers = 0;
    // A character that follows the target. While the target moves towards the camera, a companion who hides
    // the target becomes completely invisible. Other characters who hide the target stay faintly visible.
    Ref<SceneObject> companion;

protected:
    // Runs after CameraBrain has moved the camera.
    void OnLateFrame() override;
    void OnDisable() override { ShowAll(); }

private:
    std::vector<const SceneObject*> ThingsBetween(glm::vec3 eye, glm::vec3 seen) const;
    void AddNearThings(std::vector<const SceneObject*>& things) const;
    // Remembers `things`, and adds those that were in the way until a moment ago.
    void RememberThings(std::vector<const SceneObject*>& things);
    static void ShowAll();

    // The things that were in the way, and the remaining seconds for which they stay faded. Without this
    // wait, they would flicker while the player runs past them.
    std::vector<std::pair<Ref<const SceneObject>, float>> recentThings_;
    // The positions of the camera and its target in the last frame.
    glm::vec3 lastCameraPosition_ = {0, 0, 0}, lastTargetPosition_ = {0, 0, 0};
};

}
