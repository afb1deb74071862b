#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

// Keeps whom the camera beside it follows in sight: people between the two fade, and so does what the camera
// went into, or what fills the picture right before it. Before those who talk, nobody else is seen at all.
class ClearSight final : public Behaviour {
public:
    // Of things that fade as a whole. Triggers among them are for what a camera may go through.
    uint32_t layers = 0;
    // Somebody who walks behind whom the camera follows: nobody looks for him while both come towards it.
    Ref<SceneObject> companion;

protected:
    // After the camera has moved.
    void OnLateFrame() override;
    void OnDisable() override { ShowAll(); }

private:
    std::vector<const SceneObject*> ThingsBetween(glm::vec3 eye, glm::vec3 seen) const;
    void AddNearThings(std::vector<const SceneObject*>& things) const;
    static void ShowAll();

    // Of the frame before.
    glm::vec3 eye_ = {0, 0, 0}, followed_ = {0, 0, 0};
};

}
