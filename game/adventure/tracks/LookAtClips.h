#pragma once

#include "engine/core/Curve.h"
#include "game/adventure/engine/AdventureLookatControl.h"
#include "game/adventure/tracks/AdvPlayableClip.h"

namespace solvane {

// Determines whether look-at clips or motions control a character's neck and head.
class AdvPlayableClip_CharacterLookAtControlActive final
    : public AdvPlayableClip_On<AdvTrackAssetObject, AdventureLookatControl> {
public:
    bool Active = false;

protected:
    void Step(AdventureLookatControl& look, float) override { look.SetEnabled(Active); }
};

// Base of clips that turn a character's head towards a target, which is an object or a character in the
// preset's `LookAtGroup`. The head keeps its direction after the clip.
class AdvLookAtClip : public AdvPlayableClip_On<AdvTrackAssetObject, AdventureLookatControl> {
public:
    // Which part of the target to look at. `Default` and `Foot` mean the target's own position.
    enum class TargetType { Default, Head, Waist, Foot };
    int targetId = 0;
    TargetType targetType{};
    // Look straight ahead again instead of at a target.
    bool initializeNeck = false;

protected:
    void Begin(AdventureLookatControl& look) override;
    // Returns nullopt if the preset has no target with the id `targetId`.
    std::optional<glm::vec3> TargetPlace() const;
    // The angles from the character's neck to `place`, in degrees: x to the left of `facing`, y downwards.
    static glm::vec2 WayTo(AdventureLookatControl& look, glm::quat facing, glm::vec3 place);
};

// Turns the head towards the target, and also the body if the target is too far to the side.
class AdvPlayableClip_CharacterLookAt final : public AdvLookAtClip {
public:
    bool ignoreBody = false;
    // Turn the neck as well as the head. If the clip has no blend-in, the neck only turns while the next clip
    // blends in.
    bool neckCorrection = false;

protected:
    void Begin(AdventureLookatControl& look) override;
    void Step(AdventureLookatControl& look, float time) override;

private:
    AdventureLookatControl::Angle Aim(AdventureLookatControl& look, bool has_neck) const;
    void TurnBody(AdventureLookatControl& look, float time) const;
    // The character's rotation at the clip's start.
    glm::quat facing = {1, 0, 0, 0};
};

// Turns head and neck towards a target (`lookatSetting`) or by given angles (`directSetting`). If both are
// set, only the given angles count.
class AdvPlayableClip_CharacterLookAtEx final : public AdvLookAtClip {
public:
    bool lookatSetting = false, directSetting = false;
    // The head's share of the turn in percent. The neck gets the rest, multiplied by `angleBoost`.
    int ratio = 0;
    glm::vec3 angleBoost = {1, 1, 1};

    // Used only if `lookatSetting` is set: the largest angle to either side in degrees, and the curve of the
    // movement, which is linear if `InCurve` is empty.
    float limitAngle = 80;
    std::optional<Curve> InCurve;
    // Look at the target during the whole clip, instead of turning to the target gradually.
    bool always = false;

    // Used only if `directSetting` is set: the turn goes from `startAngle` to `endAngle`, in degrees. With
    // `charaAngleMode`, the turn begins at the character's present pose instead of `startAngle`.
    glm::vec3 startAngle = {0, 0, 0}, endAngle = {0, 0, 0};
    bool charaAngleMode = false, directAlways = false;
    // The axes of the turn. On other axes, head and neck keep their angles from the clip's start.
    bool XAngleEnable = true, YAngleEnable = true, ZAngleEnable = true;

protected:
    void Begin(AdventureLookatControl& look) override;
    void Step(AdventureLookatControl& look, float time) override;

private:
    using Angle = AdventureLookatControl::Angle;
    Angle CharacterAngleRatio(const AdventureLookatControl& look, glm::vec3 angle) const;
    void LookAt(AdventureLookatControl& look, float part) const;
    void Turn(AdventureLookatControl& look, float part) const;
};

}
