/*
 * Keeps the list of enabled virtual cameras and calculates the view of each one that is stepped.
 * Step starts from the object's transform, lets Compose and the modifiers change the state, and
 * writes position and rotation back, so the next step continues from there. Begin clears the
 * previous state, which makes the following Step pass -1 as its time.
 */
#include "engine/cameras/VirtualCamera.h"

#include "engine/core/RunLocal.h"

namespace engine {

static RunLocal<std::vector<VirtualCamera*>> virtualCameras;

// Needs a VirtualCamera to be found from the modifier's object, because the result is
// dereferenced.
VirtualCamera& CameraModifier::Camera() const { return *object().GetInParents<VirtualCamera>(); }

void VirtualCamera::OnEnable() { virtualCameras->push_back(this); }
void VirtualCamera::OnDisable() { std::erase(*virtualCameras, this); }

Ref<VirtualCamera> VirtualCamera::Highest() {
    VirtualCamera* highest = nullptr;
    // The list is in the order of enabling, so `>=` lets the later one win among equal priorities.
    for (VirtualCamera* camera : *virtualCameras)
        if (!highest || camera->priority >= highest->priority) highest = camera;
    return highest;
}

std::vector<CameraModifier*> VirtualCamera::ModifiersOf(const SceneObject& object) {
    std::vector<CameraModifier*> modifiers;
    for (const Own<Behaviour>& behaviour : object.Behaviours())
        if (auto* modifier = dynamic_cast<CameraModifier*>(behaviour.Get())) modifiers.push_back(modifier);
    // Stable, so modifiers of the same step keep their order on the object.
    std::ranges::stable_sort(modifiers, {}, &CameraModifier::GetPipelineStep);
    return modifiers;
}

void VirtualCamera::RunModifiers(const SceneObject& object, CameraState& state, float seconds) {
    const auto modifiers = ModifiersOf(object);
    for (CameraModifier* modifier : modifiers)
        modifier->Prepare(state, seconds);
    for (CameraModifier* modifier : modifiers)
        modifier->Apply(state, seconds);
}

// Unlike Begin, this leaves `hasPrevious_` as it is, so the modifiers must take the new place into
// their own state here.
void VirtualCamera::ForcePosition(glm::vec3 position, glm::quat rotation) {
    transform().SetPosition(position);
    transform().SetRotation(rotation);
    OnPlaced(position);
    for (CameraModifier* modifier : AllModifiers())
        modifier->ForcePosition(position, rotation);
}

void VirtualCamera::Begin(const CameraState* before) {
    hasPrevious_ = false;
    if (!before || !inheritsPosition) return;
    transform().SetPosition(before->position);
    transform().SetRotation(before->rotation);
    OnPlaced(before->position);
    for (CameraModifier* modifier : AllModifiers())
        modifier->TakeOver(*before);
}

// A target that moves farther than 4 metres in one frame has jumped, and the camera jumps with it.
void VirtualCamera::NoticeTargets() {
    constexpr float farthest = 4;
    const auto notice = [&](const Ref<SceneObject>& target, Ref<SceneObject>& before, glm::vec3& place,
                            bool& changed) {
        changed = target != before;
        before = target;
        if (!target) return;
        const glm::vec3 way = target->transform.Position() - place;
        // The place is updated even for a new target. Otherwise the distance between the old and
        // the new target would count as a jump in the next frame.
        place += way;
        if (changed || glm::length(way) < farthest) return;
        for (CameraModifier* modifier : AllModifiers())
            modifier->OnTargetWarped(*target, way);
    };
    notice(follow, followBefore_, followPlace_, followChanged_);
    notice(lookAt, lookAtBefore_, lookAtPlace_, lookAtChanged_);
}

const CameraState& VirtualCamera::Step(float seconds, float aspect) {
    // Runs before Compose, so modifiers can adapt to a jump or a changed target before they use
    // the new positions.
    NoticeTargets();
    lens.aspect = aspect;
    // A fresh state also resets `orbitRotation` and `evasion`, which hold for one step only.
    state_ = {transform().Position(), transform().Rotation(), lens};
    if (follow) state_.follow = follow->transform.Position();
    if (lookAt) state_.lookAt = lookAt->transform.Position();
    Compose(state_, hasPrevious_ ? seconds : -1);
    transform().SetPosition(state_.position);
    transform().SetRotation(state_.rotation);
    hasPrevious_ = true;
    return state_;
}

}
