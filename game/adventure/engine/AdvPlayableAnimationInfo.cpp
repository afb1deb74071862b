/*
 * Layers a story's motions in an animator's graph. Play installs this node as the graph's output
 * if needed and appends a motion; Step raises the weights, drops hidden motions and blends the
 * rest in order. Stop appends the character's own animation, a ControllerNode, as one more motion.
 * Walk finally blends walking legs over the result.
 */
#include "game/adventure/engine/AdvPlayableAnimationInfo.h"

#include "engine/core/Ranges.h"

namespace solvane {

static AdvPlayableAnimationInfo* InfoOf(Animator& animator) {
    return dynamic_cast<AdvPlayableAnimationInfo*>(animator.graph().output.get());
}

AdvPlayableAnimationInfo::MotionRef
AdvPlayableAnimationInfo::Play(Animator& animator, std::shared_ptr<AnimationNode> node, float blend_seconds) {
    if (!InfoOf(animator)) animator.graph().output = std::make_shared<AdvPlayableAnimationInfo>();
    auto motion = std::make_shared<Motion>(std::move(node), blend_seconds > 0 ? 0.0f : 1.0f, blend_seconds);
    InfoOf(animator)->motions.push_back(motion);
    return motion;
}

void AdvPlayableAnimationInfo::Stop(Animator& animator, float blend_seconds) {
    const auto* info = InfoOf(animator);
    if (info && !info->motions.empty() && !dynamic_cast<ControllerNode*>(info->motions.back()->node.get()))
        Play(animator, std::make_shared<ControllerNode>(), blend_seconds);
}

// A motion that is being blended over still counts as playing, until Step removes it.
bool AdvPlayableAnimationInfo::IsPlaying(Animator& animator, const MotionRef& motion) {
    const auto* info = InfoOf(animator);
    return info && motion && Contains(info->motions, motion);
}

void AdvPlayableAnimationInfo::Step(Animator& animator, float seconds, Pose& pose) {
    for (const MotionRef& motion : motions)
        if (motion->seconds > 0) motion->weight = std::min(motion->weight + seconds / motion->seconds, 1.0f);
    // A motion with full weight hides all earlier motions, so those are removed.
    const auto covers = [](const MotionRef& motion) { return motion->weight >= 1; };
    // Searches from the end for the latest covering motion. With weights 1, 1 and 0.4, the first
    // motion is erased, the second fills the pose, and the third is blended over it by 0.4.
    const auto top = std::find_if(motions.rbegin(), motions.rend(), covers);
    const bool is_covered = top != motions.rend();
    if (is_covered) motions.erase(motions.begin(), top.base() - 1);
    auto next = motions.begin();
    if (is_covered)
        (*next++)->node->Step(animator, seconds, pose);
    else
        ControllerNode().Step(animator, seconds, pose);
    for (Pose own; next != motions.end(); ++next) {
        (*next)->node->Step(animator, seconds, own);
        pose.Blend(own, (*next)->weight);
    }
    const auto is_own = [](const MotionRef& motion) {
        return dynamic_cast<ControllerNode*>(motion->node.get()) != nullptr;
    };
    // Tells Walk whether the character's own animation has already advanced in this step. Walk
    // then samples it with 0 seconds, so that it doesn't advance again.
    Walk(animator, seconds, !is_covered || std::ranges::any_of(motions, is_own), pose);
}

void AdvPlayableAnimationInfo::Walk(Animator& animator, float seconds, bool has_stepped, Pose& pose) {
    constexpr float softness = 0.2f;
    const float change = seconds / softness;
    // Fades the legs in or out over 0.2 seconds: a step of 0.05 changes the weight by 0.25.
    walking = std::clamp(walking + (animator.GetFloat(NameHash("Speed")) > 0 ? change : -change), 0.0f, 1.0f);
    const SceneObject* spine = animator.rig().Bone(HumanBone::Spine);
    if (walking <= 0 || !spine) return;
    std::vector<bool> legs = animator.rig().MaskOf({spine->name});
    legs.flip();
    Pose steps;
    ControllerNode().Step(animator, has_stepped ? 0 : seconds, steps);
    // With the same shapes on both sides, the blend leaves those of the story's motion as they
    // are.
    steps.shapes = pose.shapes;
    pose.Blend(steps, walking, &legs);
}

}
