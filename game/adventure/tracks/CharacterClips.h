#pragma once

#include "engine/core/Curve.h"
#include "game/adventure/tracks/AdvPlayableClip.h"
#include "game/adventure/tracks/CharacterMotion.h"

// Clips that place, turn and animate a character in a story's sequence.
namespace solvane {

// Plays a motion, which continues after the clip until another motion replaces it.
class AdvPlayableClip_CharacterAnimation final : public AdvPlayableClip_On<AdvTrackAssetObject> {
public:
    AssetRef<AnimationClip> animationClip;
    // Where the motion starts, in percent of its length.
    float time = 0;
    // With `isAutoBlend`, a clip without a blend-in of its own blends its motion in over `blendTime` seconds.
    bool isAutoBlend = false;
    float blendTime = 0;

protected:
    void Begin(SceneObject&) override { motion.Forget(); }
    void Step(SceneObject& character, float time) override;
    void End(SceneObject&) override { motion.ResumePlayback(); }
    void EndClipProcess(SceneObject& character) override { motion.ShowEnd(character, animationClip.Get()); }

private:
    CharacterMotion motion;
};

// Places a character at `position`. During the clip's blend-in, the character walks there from the position
// of the previous clip.
class AdvPlayableClip_CharacterPosition final : public AdvPlayableClip_On<AdvTrackAssetObject> {
public:
    // In the space of the character's parent.
    glm::vec3 position = {0, 0, 0};
    // The index, as text, of a point in `AdventurePresetItemGroup::pointItemGroup`. If set, the character
    // goes to that point instead of `position`.
    std::string presetPointID;
    // The fields from here on describe the way from this clip's position to the position of the next clip.
    Curve moveCurve = Curve::Linear();
    // Whether the character plays walking motions on the way: one to start, one to walk, and one to stop.
    bool isAnim = false;
    AssetRef<AnimationClip> startAnimationClip, loopAnimationClip, endAnimationClip;
    // If set, the stopping motion begins `endMotionStartTime` seconds before the arrival. Otherwise it begins
    // early enough to end at the arrival.
    bool isEndMotionStartManual = false;
    float endMotionStartTime = 0;
    bool isAutoBlend = false;
    float blendTime = 0;

protected:
    void Begin(SceneObject& character) override;
    void Step(SceneObject& character, float time) override;
    void End(SceneObject& character) override;

private:
    glm::vec3 Place() const;
    void MoveAnimation(SceneObject& character, const AdvPlayableClip_CharacterPosition& way, float time);

    CharacterMotion start_motion, loop_motion, end_motion;
};

// Turns a character. The angles are blended as plain numbers: from 350 to 10 degrees the character turns the
// long way, through 180.
class AdvPlayableClip_CharacterAngle final : public AdvPlayableClip_On<AdvTrackAssetObject> {
public:
    glm::vec3 angle = {0, 0, 0};
    // The index, as text, of a point in `AdventurePresetItemGroup::pointItemGroup`. If set, the point's
    // rotation is used instead of `angle`.
    std::string presetPointID;
    // Whether the character plays `clip` while turning from `angle` to the next angle on the track. `clip` is
    // stretched to the length of the turn.
    bool isAnim = false;
    AssetRef<AnimationClip> clip;
    bool isAutoBlend = false;
    float blendTime = 0;

protected:
    void Begin(SceneObject&) override { motion.Forget(); }
    void Step(SceneObject& character, float time) override;
    void End(SceneObject&) override { motion.ResumePlayback(); }

private:
    glm::vec3 Angle() const;

    CharacterMotion motion;
};

}
