/*
 * Computes a character's place, angle and motion for a given time of a clip. The way between two
 * position or angle clips is described by the earlier clip but carried out by the later one during
 * its blend-in, so the steps read curve, motions and blend settings from `before`. The
 * CharacterMotion members remember what was shown: Begin forgets it, Step shows a motion, and End
 * resumes playback.
 */
#include "game/adventure/tracks/CharacterClips.h"

namespace solvane {

// Returns the weight of a motion after `time` seconds. With `isAutoBlend`, the weight grows from 0 to 1
// within `blendTime`. CharacterMotion::Show limits larger results to 1.
static float AutoBlend(bool isAutoBlend, float blendTime, float time) {
    // With a blendTime of 2, the weight after 0.5 seconds is 0.25. A blendTime of 0 gives full
    // weight instead of a division by zero.
    return isAutoBlend && blendTime > 0 ? time / blendTime : 1;
}

static Ref<SceneObject> PointOf(const Ref<AdventurePresetItemGroup>& preset, const std::string& number) {
    return preset ? preset->GetPresetPotion(number) : nullptr;
}

// Motions

void AdvPlayableClip_CharacterAnimation::Step(SceneObject& character, float now) {
    // `time` is the field in percent, and `now` the clip's seconds: 25 percent of a 4-second
    // motion starts it at second 1.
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
    // From the end of the blend-in both ends of the mix are this clip's place, so the character
    // arrives even if the curve doesn't end at 1. The clamp below cuts off a curve that
    // overshoots.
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
    const float start_motion_length = way.startAnimationClip ? way.startAnimationClip->length : 0;
    const float end_motion_length = way.endAnimationClip ? way.endAnimationClip->length : 0;
    // With a blend-in of 4 seconds and start and end motions of 1 second each, the end motion
    // begins at 3 and has blended in at 3.5. If the blend-in is shorter than the end motion, this
    // is negative, and the end motion begins partway through: with 0.5 and 1 seconds, it is at 0.5
    // from the first step.
    const float end_motion_start =
        BlendIn() - (way.isEndMotionStartManual ? way.endMotionStartTime : end_motion_length);
    const float end_motion_blended = end_motion_start + end_motion_length / 2;
    // Normally the start motion plays to its end. If the end motion begins earlier, the start motion plays
    // until the end motion has blended in.
    const float start_motion_end =
        start_motion_length < end_motion_start ? start_motion_length : end_motion_blended;
    // In the example above, the start motion plays until 1 and the loop until 3.5. A start motion
    // of 3.2 seconds isn't over by 3, so it plays until 3.5 and no loop follows.
    if (way.startAnimationClip && time < start_motion_end)
        start_motion.Show(character, way.startAnimationClip.Get(), time,
                          AutoBlend(way.isAutoBlend, way.blendTime, time));
    else if (way.loopAnimationClip && time < end_motion_blended)
        loop_motion.Show(character, way.loopAnimationClip.Get(), time - start_motion_length);
    // This is separate from the branches above because the end motion overlaps them while its
    // weight grows, in the example from 0 at 3 to 1 at 3.5.
    if (way.endAnimationClip && time >= end_motion_start)
        end_motion.Show(character, way.endAnimationClip.Get(), time - end_motion_start,
                        end_motion_length > 0 ? (time - end_motion_start) / (end_motion_length / 2) : 1);
}

// Angles

glm::vec3 AdvPlayableClip_CharacterAngle::Angle() const {
    const auto point = PointOf(Preset(), presetPointID);
    // Brings a point's angles into 0 to 360, so -10 becomes 350. This decides which way the plain
    // mix in Step turns.
    return point ? glm::mod(ToDegrees(point->transform.LocalRotation()), 360.0f) : angle;
}

void AdvPlayableClip_CharacterAngle::Step(SceneObject& character, float time) {
    const auto* before = BeforeAs<AdvPlayableClip_CharacterAngle>();
    const glm::vec3 from = before ? before->Angle() : Angle();
    character.transform.SetLocalRotation(FromDegrees(glm::mix(from, Angle(), Blend(time))));
    // The motion's time follows the blend and not the clock: at a blend of 0.5, a 1-second motion
    // is at 0.5, however long the turn takes. After the turn it is shown only if it hasn't been
    // yet, for example when the sequence skipped the blend-in.
    if (before && before->isAnim && before->clip && BlendIn() > 0 && (time <= BlendIn() || !motion.IsShown()))
        motion.Show(character, before->clip.Get(), Blend(time) * before->clip->length,
                    AutoBlend(before->isAutoBlend, before->blendTime, time));
}

}
