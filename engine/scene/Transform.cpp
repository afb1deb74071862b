/*
 * Computes rotations from directions and angles, and keeps each object's placement relative to its
 * parent. Setters store local values and mark the transform and its descendants dirty; the world
 * matrix is rebuilt only when it is asked for. World setters convert through the parent and then
 * use the local ones.
 */
#include "engine/scene/SceneObject.h"

#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtx/euler_angles.hpp>

namespace engine {

glm::quat LookRotation(glm::vec3 direction, glm::vec3 up) {
    const float length = glm::length(direction);
    if (length < 1e-6f) return {1, 0, 0, 0};
    direction /= length;
    // With `up` along the direction, their cross product gives no sideways axis. Looking along (0,
    // 1, 0) with the default `up` therefore takes +Z instead.
    if (glm::length(glm::cross(up, direction)) < 1e-6f) up = {0, 0, 1};
    return glm::quatLookAtLH(direction, up);
}

float Heading(glm::vec3 direction) { return glm::degrees(std::atan2(direction.x, direction.z)); }

glm::quat RotateTowards(glm::quat from, glm::quat to, float degrees) {
    // q and -q are the same rotation, hence abs; min keeps rounding from pushing acos out of its
    // range.
    const float cosine = std::min(std::abs(glm::dot(from, to)), 1.0f);
    if (cosine > 0.999999f) return to;
    // Rotations 90 degrees apart with 30 allowed give a fraction of 1/3.
    return glm::slerp(from, to, std::min(degrees / glm::degrees(2 * std::acos(cosine)), 1.0f));
}

glm::quat FromDegrees(glm::vec3 angles) {
    auto turn = [](float degrees, glm::vec3 axis) { return glm::angleAxis(glm::radians(degrees), axis); };
    return turn(angles.y, {0, 1, 0}) * turn(angles.x, {1, 0, 0}) * turn(angles.z, {0, 0, 1});
}

glm::vec3 ToDegrees(glm::quat rotation) {
    glm::vec3 angles;
    glm::extractEulerAngleYXZ(glm::mat4_cast(rotation), angles.y, angles.x, angles.z);
    return glm::degrees(angles);
}

const Transform* Transform::Parent() const {
    return object_.Parent() ? &object_.Parent()->transform : nullptr;
}

void Transform::MarkChanged() {
    // If this transform is already dirty, so are its children.
    if (dirty_) return;
    dirty_ = true;
    for (auto& child : object_.children_)
        child->transform.MarkChanged();
}

void Transform::SetLocalPosition(glm::vec3 position) {
    position_ = position;
    MarkChanged();
}

void Transform::SetLocalRotation(glm::quat rotation) {
    rotation_ = rotation;
    MarkChanged();
}

void Transform::SetLocalScale(glm::vec3 scale) {
    scale_ = scale;
    MarkChanged();
}

const glm::mat4& Transform::Matrix() const {
    if (!dirty_) return matrix_;
    matrix_ = glm::scale(glm::translate(glm::mat4(1), position_) * glm::mat4_cast(rotation_), scale_);
    // This clears the parent's flag too, so no transform becomes clean here under a dirty parent.
    // MarkChanged relies on that when it stops early.
    if (const Transform* parent = Parent()) matrix_ = parent->Matrix() * matrix_;
    dirty_ = false;
    return matrix_;
}

glm::vec3 Transform::Position() const { return glm::vec3(Matrix()[3]); }

// Multiplies rotations, not matrices, so scale can't distort the result.
glm::quat Transform::Rotation() const {
    const Transform* parent = Parent();
    return parent ? parent->Rotation() * rotation_ : rotation_;
}

void Transform::SetPosition(glm::vec3 position) {
    const Transform* parent = Parent();
    // Under an unrotated parent at x = 10 with scale 2, world x = 14 is stored as 2.
    SetLocalPosition(parent ? parent->ToLocal(position) : position);
}

void Transform::SetRotation(glm::quat rotation) {
    const Transform* parent = Parent();
    SetLocalRotation(parent ? glm::inverse(parent->Rotation()) * rotation : rotation);
}

void Transform::LookAt(glm::vec3 target, glm::vec3 up) {
    const glm::vec3 direction = target - Position();
    // A target at this very position gives no direction, so the rotation stays as it is.
    if (glm::length(direction) >= 1e-6f) SetRotation(LookRotation(direction, up));
}

glm::vec3 Transform::ToWorld(glm::vec3 point) const { return glm::vec3(Matrix() * glm::vec4(point, 1)); }

glm::vec3 Transform::ToLocal(glm::vec3 point) const {
    return glm::vec3(glm::inverse(Matrix()) * glm::vec4(point, 1));
}

}
