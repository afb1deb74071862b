#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

// Several objects that a camera shows together. Add this component to the object that the camera follows.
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
    // The range of the directions in which the members lie, in degrees upwards (x) and to the right (y), and
    // the range of their distances along the view.
    struct Angles {
        glm::vec2 lowest = {0, 0}, highest = {0, 0};
        float nearest = 0, farthest = 0;
    };

    bool IsEmpty() const;
    // The space that the members take up, as seen from a camera at `place`.
    Bounds Box(glm::vec3 place, glm::quat rotation) const;
    Angles AnglesFrom(glm::vec3 place, glm::quat rotation) const;

private:
    // The centre (xyz) and radius (w) of each member that exists, in the space of a camera at `place`.
    std::vector<glm::vec4> Spheres(glm::vec3 place, glm::quat rotation) const;
};

}
