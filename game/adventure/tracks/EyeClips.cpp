/*
 * Computes rotations for a character's two eyes and hands them to AdvCharacterEyesInfo. Both clip
 * types store the present angles in `Begin`, and turns towards a target or straight ahead
 * interpolate from these stored angles, not from the last frame, so `Begin` has to come before
 * `Step`. The target's position is looked up again on each step, so the eyes follow a target that
 * moves.
 */
#include "game/adventure/tracks/EyeClips.h"

namespace solvane {

using Angles = AdvCharacterEyesInfo::Angles;

static constexpr Angles ahead = {glm::quat(1, 0, 0, 0), glm::quat(1, 0, 0, 0)};

static Angles Between(const Angles& from, const Angles& to, float part) {
    return {glm::slerp(from[0], to[0], part), glm::slerp(from[1], to[1], part)};
}

// An object without the joint is looked at by its own position. The result is null if there is no
// preset or no item with this id.
Ref<SceneObject> EyeTarget::TargetIn(const Ref<AdventurePresetItemGroup>& preset) const {
    const auto target = preset ? preset->Find(preset->LookAtGroup, targetId) : nullptr;
    if (!target || targetType == Foot) return target;
    const Ref<SceneObject> part = target->Find(targetType == Head ? "jnt_eye_l" : "jnt_hip");
    return part ? part : target;
}

// AdvPlayableClip_CharacterEye

void AdvPlayableClip_CharacterEye::Begin(AdvCharacterEyesInfo& eyes) {
    if (eyes.HasEyes()) before = eyes.CurrentAngles();
}

void AdvPlayableClip_CharacterEye::Step(AdvCharacterEyesInfo& eyes, float time) {
    const auto target = TargetIn(Preset());
    // With `initFlag`, a missing target doesn't matter, because the goal is then `ahead` and the
    // target isn't used.
    if (!eyes.HasEyes() || (!target && !initFlag)) return;
    const Angles goal = initFlag ? ahead : eyes.StartAngle(target->transform.Position());
    eyes.Turn(Between(before, goal, Blend(time)));
}

void AdvPlayableClip_CharacterEye::EndClipProcess(AdvCharacterEyesInfo& eyes) {
    // Bring the eyes to their direction at the clip's end first, since the blend may not be
    // complete yet.
    Step(eyes, length);
    if (eyes.HasEyes()) eyes.Shift({ValueY, 0, ValueX});
}

// AdvPlayableClip_CharacterEyeEx

void AdvPlayableClip_CharacterEyeEx::Begin(AdvCharacterEyesInfo& eyes) {
    if (eyes.HasEyes()) before = eyes.CurrentAngles();
}

void AdvPlayableClip_CharacterEyeEx::Step(AdvCharacterEyesInfo& eyes, float time) {
    if (!eyes.HasEyes()) return;
    // A clip of length 0 is complete at once, which also avoids a division by 0. After 1 s of a 4
    // s clip, `part` is 0.25.
    const float part = length > 0 ? std::min(time / length, 1.0f) : 1;
    if (initFlag) {
        if (directSetting) eyes.Release();
        return eyes.Turn(directSetting ? ahead : Between(before, ahead, part));
    }
    if (directSetting) return ShowDirectly(eyes, directAlways ? 1 : part);
    if (const auto target = TargetIn(Preset()))
        eyes.Turn(Between(before, eyes.LookAtExpansion(target->transform.Position()), part));
}

void AdvPlayableClip_CharacterEyeEx::ShowDirectly(AdvCharacterEyesInfo& eyes, float part) const {
    const auto angle = [&](const EyeParam& from, const EyeParam& to) {
        return glm::slerp(eyes.Limited(from.angle), eyes.Limited(to.angle), part);
    };
    // In the authored positions, x and z are swapped relative to the head's axes.
    const auto place = [&](const EyeParam& from, const EyeParam& to) {
        // Mix first, then swap: (1, 2, 3) becomes (3, 2, 1).
        const glm::vec3 at = glm::mix(from.position, to.position, part);
        return glm::vec3(at.z, at.y, at.x);
    };
    if (angleEnable)
        eyes.Turn(
            {angle(StartParam.LeftEye, EndParam.LeftEye), angle(StartParam.RightEye, EndParam.RightEye)});
    if (positionEnable)
        eyes.Place(
            {place(StartParam.LeftEye, EndParam.LeftEye), place(StartParam.RightEye, EndParam.RightEye)});
}

}
