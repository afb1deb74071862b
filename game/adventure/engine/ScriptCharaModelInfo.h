#pragma once

#include "engine/animation/Clip.h"
#include "engine/assets/AssetRef.h"
#include "game/adventure/engine/ScriptMoveInfo.h"

namespace solvane {

// Brings a character onto the stage, moves and turns it, and lets it play motions. Characters are known by
// whom they are bound to and by their number.
struct ScriptCharaModelInfo : ScriptMoveInfo {
    // The story's own, by their number in its preset; the player's; or whom he talks to.
    enum class eBindType { None, PRESET, PLAYER, TALKER };
    // Axes that stay as they are.
    struct IgnoreMove {
        bool x = false, y = false, z = false;
        bool All() const { return x && y && z; }
        // Nothing along these axes.
        glm::vec3 Without(glm::vec3 way) const { return {x ? 0 : way.x, y ? 0 : way.y, z ? 0 : way.z}; }
        FIELDS(IgnoreMove, x, y, z)
    };
    struct AnimationInfo {
        // A `PawnObject::AnimParameterKeyName`, and what it becomes.
        int animationNum = 0;
        float speed = 0;
        FIELDS(AnimationInfo, animationNum, speed)
    };
    struct AttachAnimation {
        AssetRef<AnimationClip> animatorClip;
        // Before it begins.
        float waitsec = 0;
        FIELDS(AttachAnimation, animatorClip, waitsec)
    };
    struct LookAt {
        int targetNo = -1;
        FIELDS(LookAt, targetNo)
    };

    // It comes, but nobody sees it yet.
    bool hide = false;
    eBindType bindCharacter{};
    IgnoreMove ignoreEndTransformPos, ignoreEndTransformAngle;
    // What the character does once the block is over.
    AnimationInfo animationType;
    std::vector<AttachAnimation> animationlist;
    LookAt lookAt;
    // Of the stage behind which a picture hangs.
    int renderLayerId = 0;

    DERIVED_FIELDS(ScriptCharaModelInfo, ScriptMoveInfo, hide, bindCharacter, ignoreEndTransformPos,
                   ignoreEndTransformAngle, animationType, animationlist, lookAt, renderLayerId)
};

}
