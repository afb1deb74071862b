#pragma once

#include "engine/scene/SceneObject.h"

namespace solvane {

// The eyes of somebody in a story. Once they were turned they stay so, whatever his motions do with them.
// Both come as pairs, the left one first.
class AdvCharacterEyesInfo final : public Behaviour {
public:
    using Angles = std::array<glm::quat, 2>;
    using Positions = std::array<glm::vec3, 2>;

    // How far they turn, in degrees: to the sides, where a negative one is towards the nose, and up and down.
    float OutSideLimit = 40, InSideLimit = -40, UpSideLimit = -25, UnderSideLimit = 25;

    // Both are there.
    bool HasEyes() const { return Eye(0) && Eye(1); }
    // As they are now.
    Angles Turned() const;
    // As they look at a point straight ahead: the closer it is, the more they turn towards each other.
    Angles StartAngle(glm::vec3 target) const;
    // As they look at any point from the corners.
    Angles LookAtExpansion(glm::vec3 target) const;
    // Within the limits.
    glm::quat Limited(glm::vec3 degrees) const;

    void Turn(const Angles& angles) { turned = angles; }
    // In the head. Some faces move their eyes instead of turning them.
    void Place(const Positions& positions);
    // Away from where they belong.
    void Shift(glm::vec3 way);
    // Motions move them again.
    void Release();

protected:
    void OnLateFrame() override;
    void OnDisable() override { Release(); }

private:
    Ref<SceneObject> Eye(size_t index) const;
    const Positions& Home();

    std::optional<Angles> turned;
    std::optional<Positions> placed;
    // Where they belong, once they were moved.
    std::optional<Positions> home;
};

}
