#pragma once

#include "engine/scene/SceneObject.h"

namespace solvane {

// Turns and moves the eyes of a character in a story. Until `Release`, the character's motions don't change
// the eyes. Arrays contain the left eye first.
class AdvCharacterEyesInfo final : public Behaviour {
public:
    using Angles = std::array<glm::quat, 2>;
    using Positions = std::array<glm::vec3, 2>;

    // How far the eyes can turn, in degrees: outwards, towards the nose, up and down.
    float OutSideLimit = 40, InSideLimit = -40, UpSideLimit = -25, UnderSideLimit = 25;

    bool HasEyes() const { return Eye(0) && Eye(1); }
    Angles CurrentAngles() const;
    // Returns how far each eye turns to look at `target` if the head already faces `target`. The closer
    // `target` is, the further the eyes turn towards the nose.
    Angles StartAngle(glm::vec3 target) const;
    // The angles, relative to the head's present direction, at which the eyes look at `target`; clamped to
    // the limits.
    Angles LookAtExpansion(glm::vec3 target) const;
    // Returns the rotation for these angles, clamped to the limits.
    glm::quat Limited(glm::vec3 degrees) const;

    void Turn(const Angles& angles) { fixed_angles = angles; }
    // Sets the positions of the eyes in the head, for faces that look aside by moving their eyes instead of
    // turning them.
    void Place(const Positions& positions);
    // Moves both eyes away from their original positions.
    void Shift(glm::vec3 way);
    // Lets the character's motions control the eyes again.
    void Release();

protected:
    void OnLateFrame() override;
    void OnDisable() override { Release(); }

private:
    Ref<SceneObject> Eye(size_t index) const;
    const Positions& Home();

    std::optional<Angles> fixed_angles;
    std::optional<Positions> fixed_positions;
    // The eyes' original positions. Empty until the eyes are first moved.
    std::optional<Positions> home;
};

}
