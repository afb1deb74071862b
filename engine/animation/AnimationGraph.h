#pragma once

#include "engine/animation/Animator.h"

namespace engine {

// A source of poses for an AnimationGraph.
class AnimationNode {
public:
    virtual ~AnimationNode() = default;
    virtual void Step(Animator& animator, float seconds, Pose& pose) = 0;
};

class ClipNode final : public AnimationNode {
public:
    explicit ClipNode(ClipPtr clip) : clip(std::move(clip)) {}
    ClipPtr clip;
    float time = 0;
    float speed = 1;
    void Step(Animator& animator, float seconds, Pose& pose) override;
};

// Plays the states of the animator's controller.
class ControllerNode final : public AnimationNode {
public:
    void Step(Animator& animator, float seconds, Pose& pose) override;
};

// Blends the poses of its inputs in order. Each input has a weight, and moves only the bones of its mask. The
// first input with a weight above 0 gets the full weight if it has no mask.
class LayerMixerNode final : public AnimationNode {
public:
    struct Input {
        std::shared_ptr<AnimationNode> node;
        float weight = 0;
        // The bones that the input moves; empty for all.
        std::vector<bool> mask;
    };
    explicit LayerMixerNode(int count) : inputs(size_t(count)) {}
    std::vector<Input> inputs;
    void Step(Animator& animator, float seconds, Pose& pose) override;
};

// Determines an animator's pose: the pose of `output`, blended by `weight` over that of the controller.
class AnimationGraph {
public:
    std::shared_ptr<AnimationNode> output;
    float weight = 1;
    // Whether the animator advances the graph in every frame. Animator::Evaluate advances it even if this is
    // false.
    bool playing = true;
    void Step(Animator& animator, float seconds, Pose& pose);
};

}
