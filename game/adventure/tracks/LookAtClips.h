#pragma once

#include "engine/core/Curve.h"
#include "game/adventure/engine/AdventureLookatControl.h"
#include "game/adventure/tracks/AdvPlayableClip.h"

namespace solvane {

// Lets go of a character's head, or holds it again.
class AdvPlayableClip_CharacterLookAtControlActive final
    : public AdvPlayableClip_On<AdvTrackAssetObject, AdventureLookatControl> {
public:
    bool Active = false;

protected:
    void Step(AdventureLookatControl& look, float) override { look.SetEnabled(Active); }
};

// A character looks at something of the preset. Where he looks last, he goes on looking.
class AdvLookAtClip : public AdvPlayableClip_On<AdvTrackAssetObject, AdventureLookatControl> {
public:
    // Of the target: its feet are where it stands.
    enum class TargetType { Default, Head, Waist, Foot };
    int targetId = 0;
    TargetType targetType{};
    // Looks ahead again instead.
    bool initializeNeck = false;

protected:
    void Begin(AdventureLookatControl& look) override;
    // None where the preset has no such target.
    std::optional<glm::vec3> TargetPlace() const;
    // From his neck, in degrees to the left of where he faces, and downwards.
    static glm::vec2 WayTo(AdventureLookatControl& look, glm::quat facing, glm::vec3 place);
};

// With the head alone, and with the whole body when the target is too far to the side.
class AdvPlayableClip_CharacterLookAt final : public AdvLookAtClip {
public:
    bool ignoreBody = false;
    // The neck turns as well, once it looks away from something else.
    bool neckCorrection = false;

protected:
    void Begin(AdventureLookatControl& look) override;
    void Step(AdventureLookatControl& look, float time) override;

private:
    AdventureLookatControl::Angle Aim(AdventureLookatControl& look, bool has_neck) const;
    void TurnBody(AdventureLookatControl& look, float time) const;
    // How he stood when it began.
    glm::quat facing = {1, 0, 0, 0};
};

// Head and neck share the way between them: towards a target, or by given angles, which have the last word.
class AdvPlayableClip_CharacterLookAtEx final : public AdvLookAtClip {
public:
    bool lookatSetting = false, directSetting = false;
    // The head's share in percent. The neck's is then multiplied.
    int ratio = 0;
    glm::vec3 angleBoost = {1, 1, 1};

    // Towards the target: to either side at most, and how it goes there, if not evenly.
    float limitAngle = 80;
    std::optional<Curve> InCurve;
    // It is there at once.
    bool always = false;

    // By angles: from the first, or from how his motion holds him, to the second. The other axes stay.
    glm::vec3 startAngle = {0, 0, 0}, endAngle = {0, 0, 0};
    bool charaAngleMode = false, directAlways = false;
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
