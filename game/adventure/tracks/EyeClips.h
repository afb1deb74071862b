#pragma once

#include "game/adventure/player/AdvCharacterEyesInfo.h"
#include "game/adventure/tracks/AdvPlayableClip.h"

// Clips that turn a character's eyes in a story's sequence. The eyes keep their direction until another clip
// turns them.
namespace solvane {

// What a character looks at: an object with the index `targetId` in `AdventurePresetItemGroup::LookAtGroup`.
// If the object is a character, `targetType` selects its feet, head or waist.
struct EyeTarget {
    enum TargetType { Foot, Head, Waist };
    int targetId = 0;
    TargetType targetType = Foot;

    Ref<SceneObject> TargetIn(const Ref<AdventurePresetItemGroup>& preset) const;
};

// Turns the eyes towards a target straight in front of the character, during the clip's blend-in. For other
// targets, use AdvPlayableClip_CharacterEyeEx.
class AdvPlayableClip_CharacterEye final
    : public AdvPlayableClip_On<AdvTrackAssetObject, AdvCharacterEyesInfo>,
      public EyeTarget {
public:
    // Whether the eyes look straight ahead again, instead of at a target.
    bool initFlag = false;
    // How far both eyes move within the head if the clip is cut short. A clip that plays to its end ignores
    // these distances.
    float ValueX = 0, ValueY = 0;

protected:
    void Begin(AdvCharacterEyesInfo& eyes) override;
    void Step(AdvCharacterEyesInfo& eyes, float time) override;
    void EndClipProcess(AdvCharacterEyesInfo& eyes) override;

private:
    AdvCharacterEyesInfo::Angles before;
};

// During the clip, turns the eyes towards a target, or moves the eyes to the angles and positions in
// `EndParam`.
class AdvPlayableClip_CharacterEyeEx final
    : public AdvPlayableClip_On<AdvTrackAssetObject, AdvCharacterEyesInfo>,
      public EyeTarget {
public:
    // An eye's position and angle in the head's space, in metres and degrees.
    struct EyeParam {
        glm::vec3 position = {0, 0, 0}, angle = {0, 0, 0};
    };
    struct EyeParamGroup {
        EyeParam LeftEye, RightEye;
    };
    // `directSetting`: blend from `StartParam` to `EndParam` instead of looking at a point. `directAlways`:
    // use `EndParam` from the start.
    bool directSetting = false, directAlways = false;
    bool angleEnable = true, positionEnable = false;
    EyeParamGroup StartParam, EndParam;
    // Makes the eyes look straight ahead again.
    bool initFlag = false;

protected:
    void Begin(AdvCharacterEyesInfo& eyes) override;
    void Step(AdvCharacterEyesInfo& eyes, float time) override;

private:
    void ShowDirectly(AdvCharacterEyesInfo& eyes, float part) const;

    AdvCharacterEyesInfo::Angles before;
};

}
