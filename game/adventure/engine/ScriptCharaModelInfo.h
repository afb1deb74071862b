#pragma once

#include "engine/animation/Clip.h"
#include "engine/assets/AssetRef.h"
#include "game/adventure/engine/ScriptMoveInfo.h"

namespace solvane {

// A command of a story's script: adds a character to the story, moves and turns the character, and plays
// motions. `bindCharacter` and `modelID` identify the character.
struct ScriptCharaModelInfo : ScriptMoveInfo {
    // PRESET and None: a character that was created for the story (see AdventurePresetItemGroup). TALKER: the
    // character that the player talks to.
    enum class eBindType { None, PRESET, PLAYER, TALKER };
    // The axes on which the character keeps its position or angle.
    struct IgnoreMove {
        bool x = false, y = false, z = false;
        bool All() const { return x && y && z; }
        // Returns `way` with 0 on the axes whose flag is set.
        glm::vec3 Without(glm::vec3 way) const { return {x ? 0 : way.x, y ? 0 : way.y, z ? 0 : way.z}; }
        FIELDS(IgnoreMove, x, y, z)
    };
    struct AnimationInfo {
        // The animator parameter to set, as a `PawnObject::AnimParameterKeyName`. `speed` is the new value.
        int animationNum = 0;
        float speed = 0;
        FIELDS(AnimationInfo, animationNum, speed)
    };
    struct AttachAnimation {
        AssetRef<AnimationClip> animatorClip;
        // Seconds before the motion begins.
        float waitsec = 0;
        FIELDS(AttachAnimation, animatorClip, waitsec)
    };
    struct LookAt {
        int targetNo = -1;
        FIELDS(LookAt, targetNo)
    };

    // Adds the character without showing it yet.
    bool hide = false;
    eBindType bindCharacter{};
    IgnoreMove ignoreEndTransformPos, ignoreEndTransformAngle;
    // The animator parameter to set when this block of the script ends.
    AnimationInfo animationType;
    std::vector<AttachAnimation> animationlist;
    LookAt lookAt;
    // The character's render layer, used only while the story shows a background picture.
    int renderLayerId = 0;

    DERIVED_FIELDS(ScriptCharaModelInfo, ScriptMoveInfo, hide, bindCharacter, ignoreEndTransformPos,
                   ignoreEndTransformAngle, animationType, animationlist, lookAt, renderLayerId)
};

}
