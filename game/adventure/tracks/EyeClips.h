#pragma once

#include "game/adventure/player/AdvCharacterEyesInfo.h"
#include "game/adventure/tracks/AdvPlayableClip.h"

// Where somebody's eyes look in a story's sequence. They stay so until another clip turns them.
namespace solvane {

// One of the preset's points to look at, or a part of who stands for it.
struct EyeTarget {
    enum TargetType { Foot, Head, Waist };
    int targetId = 0;
    TargetType targetType = Foot;

    Ref<SceneObject> TargetIn(const Ref<AdventurePresetItemGroup>& preset) const;
};

// At a point straight ahead; in the time in which it overlaps the clip before, or at once.
class AdvPlayableClip_CharacterEye final
    : public AdvPlayableClip_On<AdvTrackAssetObject, AdvCharacterEyesInfo>,
      public EyeTarget {
public:
    // Ahead again.
    bool initFlag = false;
    // How far the eyes are moved when the clip is cut short, for faces that move them.
    float ValueX = 0, ValueY = 0;

protected:
    void Begin(AdvCharacterEyesInfo& eyes) override;
    void Step(AdvCharacterEyesInfo& eyes, float time) override;
    void EndClipProcess(AdvCharacterEyesInfo& eyes) override;

private:
    AdvCharacterEyesInfo::Angles before;
};

// At any point, or as the clip says, in the time of the clip.
class AdvPlayableClip_CharacterEyeEx final
    : public AdvPlayableClip_On<AdvTrackAssetObject, AdvCharacterEyesInfo>,
      public EyeTarget {
public:
    // In the head: metres and degrees.
    struct EyeParam {
        glm::vec3 position = {0, 0, 0}, angle = {0, 0, 0};
    };
    struct EyeParamGroup {
        EyeParam LeftEye, RightEye;
    };
    // Not at a point, but from the start to the end, or as the end all the time.
    bool directSetting = false, directAlways = false;
    bool angleEnable = true, positionEnable = false;
    EyeParamGroup StartParam, EndParam;
    // Ahead again.
    bool initFlag = false;

protected:
    void Begin(AdvCharacterEyesInfo& eyes) override;
    void Step(AdvCharacterEyesInfo& eyes, float time) override;

private:
    void ShowDirectly(AdvCharacterEyesInfo& eyes, float part) const;

    AdvCharacterEyesInfo::Angles before;
};

}
