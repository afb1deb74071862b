#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

// Lets chains of bones, such as hair and clothes, swing when the body moves.
class SpringBones : public Behaviour {
public:
    struct Ball {
        Ref<SceneObject> bone;
        float radius = 0.1f;
    };
    // The first bone of each chain; the chain ends at a bone without a child.
    std::vector<Ref<SceneObject>> chains;
    // Spheres that keep the bones out of the body.
    std::vector<Ball> balls;
    float stiffness = 40;
    float damping = 6;
    glm::vec3 gravity = {0, -4, 0};
    float radius = 0.02f;

    // Stops all swinging, and takes the bones' current pose as the rest pose.
    void Initialize();

protected:
    void OnLateFrame() override;

private:
    struct Joint {
        Ref<SceneObject> bone, child;
        glm::quat rest;
        glm::vec3 tip, speed;
        float length;
    };
    std::vector<Joint> joints_;
};

}
