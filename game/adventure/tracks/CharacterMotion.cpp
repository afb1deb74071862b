/*
 * Drives an Animator by hand: `Show` writes the time into a node whose speed is 0, so the pose
 * moves only when a caller sets a new time, until `ResumePlayback` sets the speed to 1.
 */
#include "game/adventure/tracks/CharacterMotion.h"

namespace solvane {

void CharacterMotion::Show(SceneObject& character, const ClipPtr& clip, float time, float weight) {
    const auto animator = character.GetInChildren<Animator>(true);
    if (!animator) return;
    if (!AdvPlayableAnimationInfo::IsPlaying(*animator, motion)) {
        if (!clip) log::Error("アニメーションクリップにアニメーションが指定されていません");
        node = std::make_shared<ClipNode>(clip);
        motion = AdvPlayableAnimationInfo::Play(*animator, node);
    }
    node->time = time;
    node->speed = 0;
    motion->weight = std::clamp(weight, 0.0f, 1.0f);
}

void CharacterMotion::ShowEnd(SceneObject& character, const ClipPtr& clip) {
    // A clip of 2 s that doesn't loop is shown at 2.
    if (clip) Show(character, clip, clip->loop ? 0 : clip->length);
    ResumePlayback();
}

}
