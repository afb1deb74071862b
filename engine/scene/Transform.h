#pragma once

namespace engine {

class SceneObject;

// Returns the rotation that turns +Z to `direction`, which can have any length. If its length is 0, returns
// the identity.
glm::quat LookRotation(glm::vec3 direction, glm::vec3 up = {0, 1, 0});
// Rotates from `from` towards `to`, by at most `degrees`.
glm::quat RotateTowards(glm::quat from, glm::quat to, float degrees);
// Converts Euler angles, in the order that authored data uses: a turn about z first, then about x, then about
// y.
glm::quat FromDegrees(glm::vec3 angles);
glm::vec3 ToDegrees(glm::quat rotation);

// Returns the angle about y from +Z to the direction, in degrees.
float Heading(glm::vec3 direction);

// The position, rotation and scale of an object relative to its parent. Y is up and +Z is forward.
class Transform {
public:
    explicit Transform(SceneObject& object) : object_(object) {}

    const glm::vec3& LocalPosition() const { return position_; }
    const glm::quat& LocalRotation() const { return rotation_; }
    const glm::vec3& LocalScale() const { return scale_; }
    void SetLocalPosition(glm::vec3 position);
    void SetLocalRotation(glm::quat rotation);
    void SetLocalScale(glm::vec3 scale);

    glm::vec3 Position() const;
    glm::quat Rotation() const;
    void SetPosition(glm::vec3 position);
    void SetRotation(glm::quat rotation);
    void LookAt(glm::vec3 target, glm::vec3 up = {0, 1, 0});

    glm::vec3 Forward() const { return Rotation() * glm::vec3(0, 0, 1); }
    glm::vec3 Right() const { return Rotation() * glm::vec3(1, 0, 0); }
    glm::vec3 Up() const { return Rotation() * glm::vec3(0, 1, 0); }

    // The matrix that transforms from local space to world space.
    const glm::mat4& Matrix() const;
    glm::vec3 ToWorld(glm::vec3 point) const;
    glm::vec3 ToLocal(glm::vec3 point) const;

private:
    friend class SceneObject;
    const Transform* Parent() const;
    void MarkChanged();

    SceneObject& object_;
    glm::vec3 position_ = {0, 0, 0};
    glm::quat rotation_ = {1, 0, 0, 0};
    glm::vec3 scale_ = {1, 1, 1};
    mutable glm::mat4 matrix_ = glm::mat4(1);
    mutable bool dirty_ = true;
};

}
