#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

// Keeps the camera's target in sight: fades people and things between the two, and whatever is so near to the
// camera that it fills the picture. During a talk, everybody who stands in front of the speakers is hidden.
class OccluderFader final : public Behaviour {
public:
    // The layers of things that fade as a whole. Things that a camera may pass through have a trigger there.
    uint32_t layers = 0;
    // A character that walks behind the target. It fades completely while the target comes towards the
    // camera.
    Ref<SceneObject> companion;

protected:
    // Runs after CameraBrain has moved the camera.
    void OnLateFrame() override;
    void OnDisable() override { ShowAll(); }

private:
    std::vector<const SceneObject*> ThingsBetween(glm::vec3 eye, glm::vec3 seen) const;
    void AddNearThings(std::vector<const SceneObject*>& things) const;
    static void ShowAll();

    // The positions of the camera and its target in the last frame.
    glm::vec3 eye_ = {0, 0, 0}, followed_ = {0, 0, 0};
};

}
