#include "game/world/IKLookAtComponent.h"

namespace solvane {

// Turns a vector towards another and adapts its length, both by the fraction `part`. If the vectors are
// parallel or opposite, or one is 0, interpolates linearly.
static glm::vec3 TurnTowards(glm::vec3 from, glm::vec3 to, float part) {
    const float length = glm::length(from), toLength = glm::length(to), product = length * toLength;
    const float cosine = product > 1e-6f ? glm::dot(from, to) / product : 1;
    if (std::abs(cosine) > 0.9999f) return glm::mix(from, to, part);
    const float angle = std::acos(cosine);
    const glm::vec3 way =
        (from / length * std::sin((1 - part) * angle) + to / toLength * std::sin(part * angle)) /
        std::sin(angle);
    return way * glm::mix(length, toLength, part);
}

void IKLookAt::Init(Ref<SceneObject> in_owner, const Data& in_data, Ref<Animator> in_animator,
                    HumanBone in_bone) {
    if (!in_owner) return;
    owner = std::move(in_owner);
    data = in_data;
    animator = std::move(in_animator);
    if (animator) look_at_bone_trans = animator->GetBone(in_bone);
}

void IKLookAt::Update(float in_delta_time) {
    const bool follows = IsTargetDistance() && InTargetForward();
    // Look directly at a target that a story has set. Otherwise the head would first turn to the previous
    // target's position.
    if (follows && is_set_by_story && weight == 0) current_target_pos = target->transform.Position();
    const float step = in_delta_time * (follows ? data.look_at_speed : -data.look_at_revert_speed);
    weight = std::clamp(weight + step, 0.0f, 1.0f);
    if (follows)
        current_target_pos =
            TurnTowards(current_target_pos, target->transform.Position(), std::min(step, 1.0f));
}

bool IKLookAt::IsTargetDistance() const {
    if (!target || !owner || !look_at_bone_trans) return false;
    const glm::vec3 way = target->transform.Position() - owner->transform.Position();
    // In metres. In a story, targets that are farther away aren't in the picture, so the head ignores them.
    constexpr float scene = 45;
    return glm::dot(way, way) <= (is_set_by_story ? scene * scene : data.sqmagnitude);
}

bool IKLookAt::InTargetForward() const {
    const glm::vec3 way = target->transform.Position() - owner->transform.Position();
    const float length = glm::length(way);
    if (length < 1e-7f) return data.sight_angle > 0;
    const float cosine = glm::dot(owner->transform.Forward(), way) / length;
    return glm::degrees(std::acos(std::clamp(cosine, -1.0f, 1.0f))) < data.sight_angle;
}

void IKLookAt::SetLookAtWeight() {
    if (!animator) return;
    const glm::vec4& part = data.look_at_weight;
    animator->SetLookAt(current_target_pos, weight, part.x, part.y, part.z, part.w);
}

void IKLookAtComponent::Init(Ref<SceneObject> in_owner, const IKLookAt::Data& in_data,
                             Ref<Animator> in_animator, HumanBone in_bone) {
    ik_look_at = {};
    ik_look_at.Init(std::move(in_owner), in_data, std::move(in_animator), in_bone);
}

void IKLookAtComponent::Init(Ref<SceneObject> in_owner, const IKLookAt::Data& in_data, HumanBone in_bone) {
    Ref<Animator> animator = in_owner ? in_owner->Get<Animator>() : nullptr;
    Init(std::move(in_owner), in_data, std::move(animator), in_bone);
}

void IKLookAtComponent::OnAnimatorIK(int layer) {
    ik_look_at.data = data;
    ik_look_at.Update(Time::Delta());
    ik_look_at.SetLookAtWeight();
}

}
