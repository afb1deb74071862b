#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

// Several objects that a camera frames together, on the object that it follows.
class CameraTargetGroup final : public Behaviour {
public:
    struct Member {
        Ref<SceneObject> object;
        float radius = 0.5f;
    };
    std::vector<Member> members;

    struct Bounds {
        glm::vec3 lowest = {0, 0, 0}, highest = {0, 0, 0};
        glm::vec3 Center() const { return (lowest + highest) / 2.0f; }
        glm::vec3 Size() const { return highest - lowest; }
    };
    // In degrees upwards and to the right, and how far before the view.
    struct Angles {
        glm::vec2 lowest = {0, 0}, highest = {0, 0};
        float nearest = 0, farthest = 0;
    };

    bool IsEmpty() const;
    // As seen from a place, in its space.
    Bounds Box(glm::vec3 place, glm::quat rotation) const;
    Angles Seen(glm::vec3 place, glm::quat rotation) const;

private:
    // Middle and radius of each one that is there, in the space of a view.
    std::vector<glm::vec4> Spheres(glm::vec3 place, glm::quat rotation) const;
};

}
