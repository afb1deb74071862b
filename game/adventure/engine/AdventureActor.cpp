#include "game/adventure/engine/AdventureActor.h"

#include "engine/core/Text.h"
#include "engine/physics/Physics.h"
#include "game/adventure/engine/AdvPlayableAnimationInfo.h"
#include "game/world/IKLookAtComponent.h"
#include "game/world/PawnObject.h"

namespace solvane {

AdventureActor::AdventureActor(eBindType in_bind, int in_id, SceneObject& in_body)
    : bindCharacter(in_bind), modelID(in_id), body(&in_body), pawn(in_body.Get<PawnObject>()),
      parent(in_body.Parent()), position(in_body.transform.Position()),
      rotation(in_body.transform.Rotation()), was_active(in_body.ActiveSelf()),
      own_motions(pawn && GetAnimator() ? GetAnimator()->graph().output : nullptr) {
    // The story sets the character's position itself, and no obstacle may stop it.
    if (pawn) pawn->GetCharacterController()->SetEnabled(false);
}

void AdventureActor::GiveBack() {
    motion_request.Clear();
    if (!body) return;
    LookAt(nullptr);
    SetSpeed(0);
    body->SetParent(parent.Get());
    if (!pawn) {
        // The script has ended. A character that stood in front of a background picture must not appear in
        // the field when the next script begins.
        if (is2dRender) body->SetActive(false);
        return;
    }
    if (const auto animator = GetAnimator()) animator->graph().output = own_motions;
    body->transform.SetPosition(position);
    body->transform.SetRotation(rotation);
    body->SetActive(was_active);
    pawn->GetCharacterController()->SetEnabled(true);
    pawn->AddPosition({0, 0, 0});
}

void AdventureActor::MoveToStageOrField(SceneObject* stage) {
    const Standing there = return_position.value_or(Standing());
    return_position.reset();
    // A character that hasn't been shown yet has no position to return to.
    if (body->ActiveSelf()) return_position = {Position(), Rotation()};
    is2dRender = stage != nullptr;
    body->SetParent(stage ? stage : parent.Get());
    Place(there.position, there.rotation);
}

glm::vec3 AdventureActor::Position() const {
    return is2dRender ? body->transform.LocalPosition() : body->transform.Position();
}

glm::quat AdventureActor::Rotation() const {
    return is2dRender ? body->transform.LocalRotation() : body->transform.Rotation();
}

void AdventureActor::Place(glm::vec3 in_position, glm::quat in_rotation) const {
    if (is2dRender) {
        body->transform.SetLocalPosition(in_position);
        body->transform.SetLocalRotation(in_rotation);
    } else {
        body->transform.SetPosition(in_position);
        body->transform.SetRotation(in_rotation);
    }
}

Ref<Animator> AdventureActor::GetAnimator() const { return body->GetInChildren<Animator>(true); }

void AdventureActor::SetSpeed(float speed) const {
    // `walk` and `run` are speeds in metres per second. The animator's value is 0 for standing, 0.25 for
    // walking and 1 for running.
    constexpr float walk = 1.6f, walking = 0.25f, run = 5;
    const float value = speed < walk
                            ? speed / walk * walking
                            : std::min(walking + (speed - walk) / (run - walk) * (1 - walking), 1.0f);
    if (const auto animator = GetAnimator()) animator->SetFloat(NameHash("Speed"), value);
}

void AdventureActor::SetParameter(const ScriptCharaModelInfo::AnimationInfo& info) const {
    const auto name = PawnObject::ANIM_CONDITION.find(PawnObject::AnimParameterKeyName(info.animationNum));
    const auto animator = GetAnimator();
    if (animator && name != PawnObject::ANIM_CONDITION.end())
        animator->SetFloat(NameHash(name->second), info.speed);
}

// Motions

// Seconds to blend from one motion to the next.
static constexpr float softness = 0.2f;

void AdventureActor::PlayMotions(std::vector<ScriptCharaModelInfo::AttachAnimation> motions) {
    Play(std::move(motions)).Forget();
}

void AdventureActor::StopMotions() {
    motion_request.Clear();
    if (const auto animator = GetAnimator()) AdvPlayableAnimationInfo::Stop(*animator, softness);
}

Task<> AdventureActor::Play(std::vector<ScriptCharaModelInfo::AttachAnimation> motions) {
    for (const auto& next : motions) {
        if (!co_await motion_request.Await(Delay(next.waitsec))) co_return;
        const ClipPtr clip = next.animatorClip.Get();
        const auto animator = GetAnimator();
        if (!clip || !animator) co_return;
        AdvPlayableAnimationInfo::Play(*animator, std::make_shared<ClipNode>(clip), softness);
        if (&next != &motions.back() && !co_await motion_request.Await(Delay(clip->length))) co_return;
    }
}

void AdventureActor::LookAt(Ref<SceneObject> target) const {
    const auto animator = GetAnimator();
    if (!animator) return;
    auto look = animator->object().Get<IKLookAtComponent>();
    if (!look) {
        if (!target) return;
        look = &animator->object().Add<IKLookAtComponent>();
        // The weights of body, head and eyes, then the limit of their rotation: 0.5 allows 90 degrees to
        // either side.
        look->data.look_at_weight = {0.2f, 0.7f, 0.5f, 0.5f};
        look->Init(body, look->data, animator, HumanBone::Head);
    }
    look->SetTarget(std::move(target), true);
}

}
