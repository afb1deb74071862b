#pragma once

#include "engine/assets/AssetRef.h"
#include "game/adventure/engine/AdvPlayableAnimationInfo.h"

namespace solvane {

// Plays a character's motion for a clip of a sequence. The clip calls `Show` in every frame with the motion's
// current time.
class CharacterMotion {
public:
    // Shows the motion at `time` seconds. `weight` is its share in the pose, from 0 to 1; the rest comes from
    // the previous motion. If another motion has replaced this motion, this motion is started again.
    void Show(SceneObject& character, const ClipPtr& clip, float time, float weight = 1);
    // Shows the motion's last pose. A looping motion is played from its beginning instead.
    void ShowEnd(SceneObject& character, const ClipPtr& clip);
    // Lets the motion go on playing by itself after the timeline's clip has ended.
    void ResumePlayback() const {
        if (node) node->speed = 1;
    }
    bool IsShown() const { return motion != nullptr; }
    void Forget() { motion = nullptr; }

private:
    AdvPlayableAnimationInfo::MotionRef motion;
    std::shared_ptr<ClipNode> node;
};

}
