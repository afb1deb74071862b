#include "game/adventure/tracks/CharacterClips.h"

namespace solvane {

// Returns the weight of a motion after `time` seconds. With `isAutoBlend`, the weight grows from 0 to 1
// within `blendTime`. CharacterMotion::Show limits larger results to 1.
static float AutoBlend(bool isAutoBlend, float blendTime, float time) {
    return isAutoBlend && blendTime > 0 ? time / blendTime : 1;
}

static Ref<SceneObject> PointOf(const Ref<AdventurePresetItemGroup>& preset, const std::string& number) {
    return preset ? preset->GetPresetPotion(number) : nullptr;
}

// Motions

void AdvPlayableClip_CharacterAnimation::Step(SceneObject& character, float now) {
    const float skipped = animationClip ? time / 100 * animationClip->length : 0;
    motion.Show(character, animationClip.Get(), now + skipped,
                BlendIn() > 0 ? Blend(now) : AutoBlend(isAutoBlend, blendTime, now));
}

// Positions

glm::vec3 AdvPlayableClip_CharacterPosition::Place() const {
    const auto point = PointOf(Preset(), presetPointID);
    return point ? point->transform.LocalPosition() : position;
}

void AdvPlayableClip_CharacterPosition::Begin(SceneObject&) {
    for (CharacterMotion* motion : {&start_motion, &loop_motion, &end_motion})
        motion->Forget();
}

void AdvPlayableClip_CharacterPosition::End(SceneObject&) {
    for (CharacterMotion* motion : {&start_motion, &loop_motion, &end_motion})
        motion->ResumePlayback();
}

void AdvPlayableClip_CharacterPosition::Step(SceneObject& character, float time) {
    const auto* before = BeforeAs<AdvPlayableClip_CharacterPosition>();
    const float part = before ? before->moveCurve.At(Blend(time)) : 1;
    const glm::vec3 from = before && time < BlendIn() ? before->Place() : Place();
    character.transform.SetLocalPosition(glm::mix(from, Place(), std::clamp(part, 0.0f, 1.0f)));
    // After the blend-in, stop calling MoveAnimation once `end_motion` has been shown. Further calls would
    // replace the motion that another clip has started in the meantime.
    if (before && before->isAnim && BlendIn() > 0 && (time <= BlendIn() || !end_motion.IsShown()))
        MoveAnimation(character, *before, time);
    if (time > BlendIn()) End(character);
}

void AdvPlayableClip_CharacterPosition::MoveAnimation(SceneObject& character,
                                                      const AdvPlayableClip_CharacterPosition& way,
                                                      float time) {
    const float started = way.startAnimationClip ? way.startAnimationClip->length : 0;
    const float halt = way.endAnimationClip ? way.endAnimationClip->length : 0;
    const float halts = BlendIn() - (way.isEndMotionStartManual ? way.endMotionStartTime : halt);
    const float halted = halts + halt / 2;
    // Normally the starting motion plays until `started`. If the stopping motion begins earlier, the starting
    // motion plays until `halted`, when the stopping motion has blended in.
    if (way.startAnimationClip && time < (started < halts ? started : halted))
        start_motion.Show(character, way.startAnimationClip.Get(), time,
                          AutoBlend(way.isAutoBlend, way.blendTime, time));
    else if (way.loopAnimationClip && time < halted)
        loop_motion.Show(character, way.loopAnimationClip.Get(), time - started);
    if (way.endAnimationClip && time >= halts)
        end_motion.Show(character, way.endAnimationClip.Get(), time - halts,
                        halt > 0 ? (time - halts) / (halt / 2) : 1);
}

// Angles

glm::vec3 AdvPlayableClip_CharacterAngle::Angle() const {
    const auto point = PointOf(Preset(), presetPointID);
    return point ? glm::mod(ToDegrees(point->transform.LocalRotation()), 360.0f) : angle;
}

void AdvPlayableClip_CharacterAngle::Step(SceneObject& character, float time) {
    const auto* before = BeforeAs<AdvPlayableClip_CharacterAngle>();
    const glm::vec3 from = before ? before->Angle() : Angle();
    character.transform.SetLocalRotation(FromDegrees(glm::mix(from, Angle(), Blend(time))));
    if (before && before->isAnim && before->clip && BlendIn() > 0 && (time <= BlendIn() || !motion.IsShown()))
        motion.Show(character, before->clip.Get(), Blend(time) * before->clip->length,
                    AutoBlend(before->isAutoBlend, before->blendTime, time));
}

}
