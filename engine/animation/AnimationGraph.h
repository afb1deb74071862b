#pragma once

#include "engine/animation/Animator.h"

namespace engine {

// A source of poses. Whoever wires nodes keeps them alive.
class AnimationNode {
public:
    virtual ~AnimationNode() = default;
    virtual void Step(Animator& animator, float seconds, Pose& pose) = 0;
};

class ClipNode final : public AnimationNode {
public:
    explicit ClipNode(ClipRef clip) : clip(std::move(clip)) {}
    ClipRef clip;
    float time = 0;
    float speed = 1;
    void Step(Animator& animator, float seconds, Pose& pose) override;
};

// Plays the animator's own controller.
class ControllerNode final : public AnimationNode {
public:
    void Step(Animator& animator, float seconds, Pose& pose) override;
};

// Lays its inputs over each other, each by its weight and on its own bones. The lowest that shows fills the
// body.
class LayerMixerNode final : public AnimationNode {
public:
    struct Input {
        std::shared_ptr<AnimationNode> node;
        float weight = 0;
        // None for the full body.
        std::vector<bool> mask;
    };
    explicit LayerMixerNode(int count) : inputs(size_t(count)) {}
    std::vector<Input> inputs;
    void Step(Animator& animator, float seconds, Pose& pose) override;
};

// What an animator shows: one node's pose, by the output's weight over the controller's.
class AnimationGraph {
public:
    std::shared_ptr<AnimationNode> output;
    float weight = 1;
    // Whether it goes on by itself; Evaluate moves it in any case.
    bool playing = true;
    void Step(Animator& animator, float seconds, Pose& pose);
};

}
