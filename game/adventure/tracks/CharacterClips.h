#pragma once

#include "engine/core/Curve.h"
#include "game/adventure/tracks/AdvPlayableClip.h"
#include "game/adventure/tracks/CharacterMotion.h"

// Where somebody is in a story's sequence, and what he does.
namespace solvane {

// Lets him play a motion, which goes on behind the clip until another comes.
class AdvPlayableClip_CharacterAnimation final : public AdvPlayableClip_On<AdvTrackAssetObject> {
public:
    AssetRef<AnimationClip> animationClip;
    // Where it begins, in percent of its length.
    float time = 0;
    // Without a blend of the clip it takes over from whatever he did before in so many seconds.
    bool isAutoBlend = false;
    float blendTime = 0;

protected:
    void Begin(SceneObject&) override { motion.Forget(); }
    void Step(SceneObject& character, float time) override;
    void End(SceneObject&) override { motion.GoOn(); }
    void EndClipProcess(SceneObject& character) override { motion.ShowEnd(character, animationClip.Get()); }

private:
    CharacterMotion motion;
};

// Puts him to a place within the preset. In the time of its blend he walks there from the one before.
class AdvPlayableClip_CharacterPosition final : public AdvPlayableClip_On<AdvTrackAssetObject> {
public:
    glm::vec3 position = {0, 0, 0};
    // A position point of the preset, in place of the position.
    std::string presetPointID;
    // Of his way to the next place, as are all that follow.
    Curve moveCurve = Curve::Linear();
    // How he walks: he starts, goes on, and comes to a halt.
    bool isAnim = false;
    AssetRef<AnimationClip> startAnimationClip, loopAnimationClip, endAnimationClip;
    // How long before his arrival the halt begins; otherwise he has come to it by then.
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

// Turns him, in degrees; the same way, axis by axis: from 350 to 10 he turns through 180.
class AdvPlayableClip_CharacterAngle final : public AdvPlayableClip_On<AdvTrackAssetObject> {
public:
    glm::vec3 angle = {0, 0, 0};
    // A position point of the preset, in place of the angle.
    std::string presetPointID;
    // How he turns to the next angle, in whatever time there is.
    bool isAnim = false;
    AssetRef<AnimationClip> clip;
    bool isAutoBlend = false;
    float blendTime = 0;

protected:
    void Begin(SceneObject&) override { motion.Forget(); }
    void Step(SceneObject& character, float time) override;
    void End(SceneObject&) override { motion.GoOn(); }

private:
    glm::vec3 Angle() const;

    CharacterMotion motion;
};

}
