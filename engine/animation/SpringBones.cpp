/*
 * Simulates the tip of each bone as a damped spring in world space, then turns the bone towards
 * it. Initialize stores the joints of a chain from parent to child, and OnLateFrame relies on that
 * order, as a turned parent moves its children.
 */
#include "engine/animation/SpringBones.h"

#include "engine/core/Time.h"

#include <glm/gtc/quaternion.hpp>

namespace engine {

void SpringBones::Initialize() {
    joints_.clear();
    for (auto& chain : chains)
        for (SceneObject* bone = chain.Get(); bone && !bone->Children().empty();) {
            SceneObject* child = bone->Children().front().Get();
            glm::vec3 tip = child->transform.Position();
            joints_.push_back({bone,
                               child,
                               bone->transform.LocalRotation(),
                               tip,
                               {0, 0, 0},
                               glm::distance(bone->transform.Position(), tip)});
            bone = child;
        }
}

void SpringBones::OnLateFrame() {
    if (joints_.empty()) Initialize();
    // Split long frames into short steps, in which the springs stay stable.
    float left = std::min(Time::Delta(), 0.1f);
    // The limit ignores the tiny remainder that rounding can leave.
    while (left > 1e-5f) {
        float seconds = std::min(left, 1.0f / 60);
        left -= seconds;
        for (Joint& joint : joints_) {
            if (!joint.bone || !joint.child || joint.length < 1e-5f) continue;
            Transform& bone = joint.bone->transform;
            // Undo the last swing first, so that `wanted` is the child's place in the rest pose
            // under the parent's new rotation.
            bone.SetLocalRotation(joint.rest);
            glm::vec3 root = bone.Position(), wanted = joint.child->transform.Position();
            // With the default values, a resting tip would hang 4 / 40 = 0.1 below `wanted`, where
            // spring and gravity balance.
            joint.speed += ((wanted - joint.tip) * stiffness + gravity - joint.speed * damping) * seconds;
            joint.tip += joint.speed * seconds;
            for (const Ball& ball : balls) {
                if (!ball.bone) continue;
                glm::vec3 away = joint.tip - ball.bone->transform.Position();
                float distance = glm::length(away), least = ball.radius + radius;
                if (distance < least && distance > 1e-5f) joint.tip += away / distance * (least - distance);
            }
            glm::vec3 direction = joint.tip - root;
            if (glm::length(direction) < 1e-5f) continue;
            // Keep the bone's length, which the spring and the balls may have changed.
            joint.tip = root + glm::normalize(direction) * joint.length;
            glm::vec3 from = glm::normalize(wanted - root), to = glm::normalize(joint.tip - root),
                      axis = glm::cross(from, to);
            // Parallel directions give no axis to normalize, so the bone then keeps its rest
            // rotation. The clamp keeps rounding errors out of acos, which would return NaN.
            if (glm::length(axis) > 1e-6f)
                bone.SetRotation(glm::angleAxis(std::acos(std::clamp(glm::dot(from, to), -1.0f, 1.0f)),
                                                glm::normalize(axis)) *
                                 bone.Rotation());
        }
    }
}

}
