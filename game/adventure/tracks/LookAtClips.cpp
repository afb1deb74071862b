/*
 * Turns a character's neck and head by computing an angle for each and storing both in
 * AdventureLookatControl. For a target, `TargetPlace` finds the position and `WayTo` converts it
 * to sideways and vertical degrees, which each clip type divides between neck and head in its own
 * way. One type limits each joint and can also rotate the body, while the other splits the angle
 * by a percentage. Both enable the control in `Begin`, and their `Step` does nothing without a
 * neck.
 */
#include "game/adventure/tracks/LookAtClips.h"

#include "engine/core/Log.h"

namespace solvane {

using Angle = AdventureLookatControl::Angle;

static Angle Mix(const Angle& from, const Angle& to, float part) {
    return {glm::mix(from.neck, to.neck, part), glm::mix(from.head, to.head, part)};
}

static void Hold(AdventureLookatControl& look, const Angle& angle) {
    look.NeckAngle = angle.neck;
    look.HeadAngle = angle.head;
}

// Targets

void AdvLookAtClip::Begin(AdventureLookatControl& look) { look.SetEnabled(true); }

std::optional<glm::vec3> AdvLookAtClip::TargetPlace() const {
    const auto preset = Preset();
    const auto target = preset ? preset->Find(preset->LookAtGroup, targetId) : nullptr;
    if (!target) return std::nullopt;
    // A target without the joint is looked at by its own position.
    const SceneObject* part = targetType == TargetType::Head    ? target->Find("jnt_neck_01")
                              : targetType == TargetType::Waist ? target->Find("jnt_hip")
                                                                : nullptr;
    return (part ? *part : *target).transform.Position();
}

glm::vec2 AdvLookAtClip::WayTo(AdventureLookatControl& look, glm::quat facing, glm::vec3 place) {
    const glm::vec3 way = glm::inverse(facing) * (place - look.Neck()->transform.Position());
    // The horizontal distance is the hypotenuse of x and z. A place 1 m ahead of the neck and 1 m
    // below it gives y = 45.
    return {-Heading(way), glm::degrees(-std::atan2(way.y, std::hypot(way.x, way.z)))};
}

// AdvPlayableClip_CharacterLookAt

void AdvPlayableClip_CharacterLookAt::Begin(AdventureLookatControl& look) {
    AdvLookAtClip::Begin(look);
    facing = look.transform().Rotation();
    if (!initializeNeck && !TargetPlace())
        log::Error("プリセットのLootAt指定番号が不正です。"
                   "指定された番号にアイテムがある確認してください。指定番号[{}]",
                   targetId);
}

Angle AdvPlayableClip_CharacterLookAt::Aim(AdventureLookatControl& look, bool has_neck) const {
    const auto place = TargetPlace();
    if (initializeNeck || !place) return {};
    // Measured from the present rotation, not from `facing`: as TurnBody brings the body round,
    // head and neck have less left to turn.
    const glm::vec2 way = WayTo(look, look.transform().Rotation(), *place);
    const auto within = [](glm::vec2 angle, glm::vec2 reach) { return glm::clamp(angle, -reach, reach); };
    // With a neck, a sideways angle of 45 gives the head 30 and the neck 15. An angle of 60 gives
    // 30 and 20, and the remaining 10 are dropped.
    const glm::vec2 head = within(way, has_neck ? glm::vec2(30, 10) : glm::vec2(55, 50));
    // The neck turns by the rest of the angle, which is beyond the head's limits.
    const glm::vec2 neck = has_neck ? within(way - head, {20, 40}) : glm::vec2(0);
    return {{neck.x, 0, neck.y}, {head.x, 0, head.y}};
}

// Turns the body by 5 % of the remaining angle per 1/60 s, whatever the frame rate.
void AdvPlayableClip_CharacterLookAt::TurnBody(AdventureLookatControl& look, float time) const {
    const auto place = TargetPlace();
    // These are the head's sideways limits in `Aim`, with and without the neck, so change them
    // together. The body turns only if the target lies beyond them.
    const float reach = neckCorrection && BlendIn() > 0 ? 30 : 55;
    const float side = place ? WayTo(look, facing, *place).x : 0;
    if (ignoreBody || initializeNeck || std::abs(side) <= reach) return;
    constexpr float left_after_frame = 0.95f;
    // `time` counts from the clip's start, so this is the whole share turned so far: about 95 %
    // after 1 s.
    const float turned = 1 - std::pow(left_after_frame, time * 60);
    // Starts from `facing`, because turning from the present rotation would add each frame's turn
    // to the previous ones.
    look.transform().SetRotation(FromDegrees({0, -side * turned, 0}) * facing);
}

void AdvPlayableClip_CharacterLookAt::Step(AdventureLookatControl& look, float time) {
    if (!look.Neck()) return;
    TurnBody(look, time);
    const auto* before = BeforeAs<AdvPlayableClip_CharacterLookAt>();
    const Angle own = Aim(look, neckCorrection && BlendIn() > 0);
    // The previous clip's aim is computed afresh, so its target is still followed during the
    // blend.
    Hold(look, before ? Mix(before->Aim(look, before->neckCorrection), own, Blend(time)) : own);
}

// AdvPlayableClip_CharacterLookAtEx

void AdvPlayableClip_CharacterLookAtEx::Begin(AdventureLookatControl& look) {
    AdvLookAtClip::Begin(look);
    look.ApplyNowAngle();
}

void AdvPlayableClip_CharacterLookAtEx::Step(AdventureLookatControl& look, float time) {
    if (!look.Neck()) return;
    const float part = length > 0 ? std::clamp(time / length, 0.0f, 1.0f) : 1;
    // Takes effect at once, without `part`, and overrides both settings below. The neck cancels
    // the chest's z angle: a chest at 10 puts the neck at -10.
    if (initializeNeck) return Hold(look, {{0, 0, -look.ChestAngle().z}, {0, 0, 0}});
    if (lookatSetting) LookAt(look, part);
    // Runs last and writes all three axes, driven or not, so nothing of LookAt's result remains if
    // both are set.
    if (directSetting) Turn(look, part);
}

// Distributes the angle over neck and head. The neck also compensates for the chest's rotation.
Angle AdvPlayableClip_CharacterLookAtEx::CharacterAngleRatio(const AdventureLookatControl& look,
                                                             glm::vec3 angle) const {
    const float head = float(ratio) / 100;
    // With a `ratio` of 25, an angle of 40 gives the head 10 and the neck 30, or 60 with a boost
    // of 2, before the chest's angle is subtracted.
    return {angle * (1 - head) * angleBoost - look.ChestAngle(), angle * head};
}

void AdvPlayableClip_CharacterLookAtEx::LookAt(AdventureLookatControl& look, float part) const {
    const auto place = TargetPlace();
    if (!place) return;
    const glm::vec2 way = WayTo(look, look.transform().Rotation(), *place);
    // Only the sideways angle is limited, not the vertical one.
    const Angle goal = CharacterAngleRatio(look, {std::clamp(way.x, -limitAngle, limitAngle), 0, way.y});
    // A curve may go below 0 or above 1, and the clamp keeps the pose between origin and goal.
    if (InCurve) part = std::clamp(InCurve->At(part), 0.0f, 1.0f);
    Hold(look, always ? goal : Mix(look.Origin(), goal, part));
}

void AdvPlayableClip_CharacterLookAtEx::Turn(AdventureLookatControl& look, float part) const {
    // `startAngle` is one angle that has to be divided like `endAngle`, whereas the origin already
    // has separate angles for neck and head.
    const Angle from = charaAngleMode ? look.Origin() : CharacterAngleRatio(look, startAngle);
    const Angle goal = CharacterAngleRatio(look, endAngle);
    const Angle now = directAlways ? goal : Mix(from, goal, part);
    const bool is_driven[] = {XAngleEnable, YAngleEnable, ZAngleEnable};
    for (int axis = 0; axis < 3; ++axis) {
        look.NeckAngle[axis] = (is_driven[axis] ? now : look.Origin()).neck[axis];
        look.HeadAngle[axis] = (is_driven[axis] ? now : look.Origin()).head[axis];
    }
}

}
