/*
 * Carries out the clips on their bound targets. OnBegin stores the target's present state, and
 * OnStep computes the state for a given time from that stored start and the clip's own values, so
 * steps don't build on each other. The motion clip differs: it puts a mixer into the character's
 * animation graph and takes it out again after the blend-in. A target of the wrong class is
 * ignored.
 */
#include "game/adventure/tracks/AdvClips.h"

#include "engine/animation/AnimationGraph.h"
#include "engine/render/Camera.h"

namespace solvane {

void AdvPlayableClip_Camera::OnBegin(const Ref<Object>& target) {
    const auto camera = target.As<Camera>();
    if (!camera) return;
    from = camera->transform().LocalPosition();
    turned = camera->transform().LocalRotation();
    lens = camera->fieldOfView;
}

void AdvPlayableClip_Camera::OnStep(const Ref<Object>& target, float time) {
    const auto camera = target.As<Camera>();
    if (!camera) return;
    const float part = glm::smoothstep(0.0f, 1.0f, Blend(time));
    camera->transform().SetLocalPosition(glm::mix(from, Postion, part));
    // The direction is taken from the final position, not from the blended one, so during the
    // blend the camera may not point exactly at lookAt.
    camera->transform().SetLocalRotation(glm::slerp(turned, LookRotation(lookAt - Postion), part));
    camera->fieldOfView = glm::mix(lens, fieldOfView, part);
}

// Characters

void AdvPlayableClip_CharacterPosition::OnBegin(const Ref<Object>& target) {
    if (const auto body = target.As<SceneObject>()) from = body->transform.LocalPosition();
}

void AdvPlayableClip_CharacterPosition::OnStep(const Ref<Object>& target, float time) {
    if (const auto body = target.As<SceneObject>())
        body->transform.SetLocalPosition(glm::mix(from, position, moveCurve.At(Blend(time))));
}

void AdvPlayableClip_CharacterAngle::OnBegin(const Ref<Object>& target) {
    if (const auto body = target.As<SceneObject>()) from = body->transform.LocalRotation();
}

void AdvPlayableClip_CharacterAngle::OnStep(const Ref<Object>& target, float time) {
    if (const auto body = target.As<SceneObject>())
        body->transform.SetLocalRotation(glm::slerp(from, FromDegrees(angle), Blend(time)));
}

void AdvPlayableClip_CharacterAnimation::OnBegin(const Ref<Object>& target) {
    const auto body = target.As<SceneObject>();
    animator = body ? body->GetInChildren<Animator>(true) : nullptr;
    if (!animator) return;
    AnimationGraph& graph = animator->graph();
    mixer = std::make_shared<LayerMixerNode>(2);
    // Input 0 keeps whatever the graph played so far, or the controller if it had no output. The
    // new motion starts with weight 0, so adding the mixer causes no jump.
    mixer->inputs[0] = {graph.output ? graph.output : std::make_shared<ControllerNode>(), 1, {}};
    mixer->inputs[1] = {std::make_shared<ClipNode>(animationClip.Get()), 0, {}};
    graph.output = mixer;
}

void AdvPlayableClip_CharacterAnimation::OnStep(const Ref<Object>&, float time) {
    if (!animator || !mixer) return;
    mixer->inputs[1].weight = Blend(time);
    // With a blendIn of 0 the first step already gets past this line. The output is replaced only
    // if it is still this mixer, as another clip may have wrapped it in a mixer of its own.
    // Clearing `mixer` makes later steps return early.
    if (time < blendIn) return;
    // The motion before it isn't seen any more.
    if (animator->graph().output == mixer) animator->graph().output = mixer->inputs[1].node;
    mixer = nullptr;
}

void AdvPlayableClip_CharacterAnimation::OnPause(bool paused) {
    if (animator) animator->graph().playing = !paused;
}

// Sounds

bool AdvSoundClip::SetCueTo(SoundPlayer& other) const {
    // This also returns false after a failed load. OnBegin then starts no sound and doesn't try
    // again later in the clip.
    if (sheet.Status() != LoadStatus::Succeeded) return false;
    other.SetCue(sheet.Result(), cue);
    return true;
}

}
