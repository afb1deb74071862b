#pragma once

#include "engine/animation/AnimationGraph.h"

namespace solvane {

// What a story lets somebody do, in place of what he would: motions that take over from each other. The last
// one goes on until another comes.
class AdvPlayableAnimationInfo final : public AnimationNode {
public:
    struct Motion {
        std::shared_ptr<AnimationNode> node;
        // How far it has taken over, up to 1.
        float weight = 1;
        // In these it does so by itself.
        float seconds = 0;
    };
    using MotionRef = std::shared_ptr<Motion>;

    static MotionRef Play(Animator& animator, std::shared_ptr<AnimationNode> node, float blend_seconds = 0);
    // Back to what he would do by himself.
    static void Stop(Animator& animator, float blend_seconds);
    // Something else may have taken its place.
    static bool IsPlaying(Animator& animator, const MotionRef& motion);

    void Step(Animator& animator, float seconds, Pose& pose) override;

private:
    // Who walks does so whatever the rest of him does: his legs are his own.
    void Walk(Animator& animator, float seconds, bool has_stepped, Pose& pose);

    // Each lies over those before it.
    std::vector<MotionRef> motions;
    // How far his legs have taken over, up to 1.
    float walking = 0;
};

}
