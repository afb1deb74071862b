#include "game/adventure/tracks/CharacterClips.h"

namespace solvane {

void AdvPlayableClip_CharacterPosition::Step(SceneObject& character, float time) {
    const auto* before = BeforeAs<AdvPlayableClip_CharacterPosition>();
    const glm::vec3 from = before ? before->position : position;
    character.transform.SetLocalPosition(glm::mix(from, position, Blend(time)));
}

void AdvPlayableClip_CharacterAngle::Step(SceneObject& character, float time) {
    const auto* before = BeforeAs<AdvPlayableClip_CharacterAngle>();
    const glm::quat from = FromDegrees(before ? before->angle : angle);
    character.transform.SetLocalRotation(glm::slerp(from, FromDegrees(angle), Blend(time)));
}

void AdvPlayableClip_CharacterAnimation::Begin(Animator& animator) {
    // The sequence says where it is.
    motion = std::make_shared<ClipNode>(animationClip.Get());
    motion->speed = 0;
    auto& shown = animator.graph().output;
    mixer = std::make_shared<LayerMixerNode>(2);
    mixer->inputs[0] = {shown ? shown : std::make_shared<ControllerNode>(), 1, {}};
    mixer->inputs[1] = {motion, 0, {}};
    shown = mixer;
}

void AdvPlayableClip_CharacterAnimation::Step(Animator& animator, float time) {
    motion->time = time;
    mixer->inputs[1].weight = Blend(time);
    // Nothing of what was before is seen any more.
    if (time >= BlendIn() && animator.graph().output == mixer) animator.graph().output = motion;
}

}
