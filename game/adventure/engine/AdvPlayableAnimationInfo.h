#pragma once

#include "engine/animation/AnimationGraph.h"

namespace solvane {

// Plays the motions that a story gives a character, in place of the character's own animation. Each motion
// blends over those before it, and the last one continues until another starts.
class AdvPlayableAnimationInfo final : public AnimationNode {
public:
    struct Motion {
        std::shared_ptr<AnimationNode> node;
        // How far the motion has blended in, from 0 to 1.
        float weight = 1;
        // Seconds in which `weight` rises to 1 by itself. If this is 0, the caller sets `weight`.
        float seconds = 0;
    };
    using MotionRef = std::shared_ptr<Motion>;

    static MotionRef Play(Animator& animator, std::shared_ptr<AnimationNode> node, float blend_seconds = 0);
    // Blends back to the character's own animation.
    static void Stop(Animator& animator, float blend_seconds);
    // False if other motions have replaced this one.
    static bool IsPlaying(Animator& animator, const MotionRef& motion);

    void Step(Animator& animator, float seconds, Pose& pose) override;

private:
    // Lets the legs follow the walking animation while the character walks. The rest of the body keeps the
    // story's motion.
    void Walk(Animator& animator, float seconds, bool has_stepped, Pose& pose);

    // Each motion blends over those before it.
    std::vector<MotionRef> motions;
    // The weight of the legs' walking animation, from 0 to 1.
    float walking = 0;
};

}
