#pragma once

#include "engine/animation/Pose.h"
#include "engine/assets/Assets.h"
#include "engine/core/Event.h"
#include "engine/core/Text.h"

namespace engine {

NAMED_ENUM(ConditionKind, If, IfNot, Greater, Less, Equals, NotEqual)

struct TransitionData {
    std::string to;
    float seconds = 0.1f;
    // Normalized time that the state must have reached. With a negative value, the transition needs only its
    // conditions.
    float exitTime = -1;
    struct Condition {
        std::string parameter;
        ConditionKind kind = ConditionKind::If;
        float value = 0;
        FIELDS(Condition, parameter, kind, value)
    };
    std::vector<Condition> conditions;
    FIELDS(TransitionData, to, seconds, exitTime, conditions)
};

// A clip, or a blend of motions that a parameter controls. Blended clips are stretched to the same length, so
// that the feet stay in step.
struct MotionData {
    float value = 0;
    // An asset key. If both `clip` and `mixture` are empty, the rest pose is shown.
    std::string clip;
    std::string parameter;
    // The motions to blend, sorted by `value`. If the parameter equals the `value` of a motion, only that
    // motion is shown.
    std::vector<MotionData> mixture;
    FIELDS(MotionData, value, clip, parameter, mixture)
};

struct StateData {
    std::string name;
    std::string clip;
    // The parameter that controls `mixture`. If `mixture` isn't empty, it is played instead of `clip`.
    std::string parameter;
    std::vector<MotionData> mixture;
    float speed = 1;
    // A parameter by which `speed` is multiplied.
    std::string speedParameter;
    std::vector<TransitionData> transitions;
    FIELDS(StateData, name, clip, parameter, mixture, speed, speedParameter, transitions)
};

struct LayerData {
    std::string name;
    float weight = 1;
    // The layer moves the bones with these names and all their child bones. If the list is empty, the layer
    // moves all bones.
    std::vector<std::string> mask;
    // The first state is the start state.
    std::vector<StateData> states;
    // Transitions that may begin in any state.
    std::vector<TransitionData> anyTransitions;
    FIELDS(LayerData, name, weight, mask, states, anyTransitions)
};

struct ParameterData {
    std::string name;
    float value = 0;
    // Whether a transition that uses the parameter resets it to 0.
    bool trigger = false;
    FIELDS(ParameterData, name, value, trigger)
};

struct AnimatorController {
    std::vector<ParameterData> parameters;
    std::vector<LayerData> layers;
    // The name is only used in log lines.
    std::string name;
    FIELDS(AnimatorController, parameters, layers, name)
};

struct AnimatorStateInfo {
    std::string name;
    uint32_t nameHash = 0;
    // 0 at the start of the state's clip, and 1 at its end. In loops, the time continues beyond 1.
    float normalizedTime = 0;
    float length = 1;
    float speed = 1;
    bool loop = false;
};

enum class IkGoal : uint8_t { LeftFoot, RightFoot, LeftHand, RightHand };

// Sets IK goals for hands, feet and head. The animator on the same object calls OnAnimatorIK after each new
// pose.
struct IkHandler {
    virtual void OnAnimatorIK(int layer) = 0;
};

// Receives events of animation clips. The Animator on the same object sends the events of the clips in its
// controller. If a state blends several clips, only the clip with the greatest weight sends its events.
struct AnimationEventHandler {
    virtual void OnAnimationEvent(const ClipEvent& event) = 0;
};

class AnimationGraph;

// Animates the child bones and blend shapes of its object, from the states of a controller or from a graph.
class Animator final : public Behaviour {
public:
    Animator();
    ~Animator() override;

    std::map<HumanBone, std::string> human;
    // Whether the animation advances only when Evaluate is called, not in every frame.
    bool manual = false;
    float speed = 1;

    void SetController(std::shared_ptr<const AnimatorController> controller);
    const std::shared_ptr<const AnimatorController>& Controller() const { return controller_; }
    // Sets the clip for a key that the controller uses.
    void SetClip(const std::string& key, ClipPtr clip) { clips_[key] = std::move(clip); }
    // Replaces clips. The map's keys are the names of the clips that are replaced.
    void SetOverrides(std::map<std::string, ClipPtr> overrides) { overrides_ = std::move(overrides); }
    const std::map<std::string, ClipPtr>& Overrides() const { return overrides_; }
    // The names of all clips that the controller has loaded.
    std::vector<std::string> ClipNames() const;
    // Loads every clip that the controller names.
    Task<> LoadClips();

    float GetFloat(uint32_t parameter) const;
    void SetFloat(uint32_t parameter, float value);
    void SetBool(uint32_t parameter, bool value) { SetFloat(parameter, value); }
    void SetTrigger(uint32_t parameter) { SetFloat(parameter, 1); }

    void Play(std::string_view state, int layer = 0, float normalizedTime = 0) {
        CrossFade(state, 0, layer, normalizedTime);
    }
    void CrossFade(std::string_view state, float seconds, int layer = 0, float normalizedTime = 0);
    bool HasState(std::string_view state, int layer = 0) const;
    AnimatorStateInfo GetState(int layer = 0) const;
    bool IsInTransition(int layer = 0) const;
    // Like the clips' events, these are raised once the new pose is complete, so listeners may change or
    // destroy the animator.
    Event<const AnimatorStateInfo&, int> stateEntered;
    Event<const AnimatorStateInfo&, int> stateExited;

    Rig& rig();
    // Call this after bones or meshes were exchanged. Keeps the state and the pose.
    void Rebind();
    SceneObject* GetBone(HumanBone bone) { return rig().Bone(bone); }

    // IK goals may be set only in OnAnimatorIK, and apply only to the current pose.
    void SetIkPosition(IkGoal goal, glm::vec3 position, float weight);
    // Turns body, head and eyes towards `position`. `weight` scales the weights of the three parts; all
    // weights are from 0 to 1. `clamp` limits how far each part may turn: 0 allows 180 degrees to each side,
    // 0.5 allows 90, and 1 none.
    void SetLookAt(glm::vec3 position, float weight, float body = 0, float head = 1, float eyes = 0,
                   float clamp = 0.5f);

    // Bends a limb at once, so that its hand or foot comes as near to the position as it can. The hand or
    // foot keeps its rotation. The next pose undoes this.
    void Reach(IkGoal limb, glm::vec3 position);

    // Advances by `seconds` and applies the new pose.
    void Evaluate(float seconds);
    // Moves the bones from the current pose into the new motion within `seconds`. Call this before a sudden
    // change of clips. 0 ends such a transition at once.
    void Ease(float seconds = 0.12f);

    // The graph that produces the pose. It is created by the first call, with the controller as its only
    // source.
    AnimationGraph& graph();

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnRemove() override;

private:
    friend class AnimationGraph;
    friend class ControllerNode;
    struct WeightedClip {
        // Points to the clip's key in the controller. FollowMixture finds the clip in the previous frame's
        // list by this pointer, because an override may have replaced `clip`.
        const std::string* key;
        ClipPtr clip;
        float weight;
    };
    struct Playing {
        const StateData* state = nullptr;
        float normalizedTime = 0;
        std::vector<WeightedClip> clips;

        // The clip with the greatest weight; null in the rest pose.
        const AnimationClip* Main() const;
        float Length() const;
    };
    struct Layer {
        Playing now, before;
        float weight = 1;
        float fade = 1;
        float fadeSeconds = 0;
        std::vector<bool> mask;
    };
    struct Ik {
        glm::vec3 position = {0, 0, 0};
        float weight = 0;
    };
    // Hides a sudden change of clips by offsets of the bones, which fade to 0 within `seconds`.
    struct Easing {
        std::vector<BonePose> offsets;
        float seconds = 0, passed = 0;
        bool begins = false;
    };
    ClipPtr ClipOf(const std::string& key) const;
    template <class Motion>
    void Mix(const Motion& motion, float weight, std::vector<WeightedClip>& clips) const;
    void Enter(int layer, const StateData& state, float seconds, float normalizedTime);
    bool Fits(const TransitionData& transition, const Playing& now);
    void FindMasks();
    void StepLayer(int layer, float seconds);
    void Sample(const Playing& playing, Pose& pose);
    void Advance(Playing& playing, float seconds, bool tells);
    void FollowMixture(Playing& playing, float seconds) const;
    void ApplyEasing(float seconds, const std::vector<BonePose>& shown);
    // Advances the controller's layers and blends their poses into `pose`.
    void StepController(float seconds, Pose& pose);
    void Tell(const ClipEvent& event);
    void SolveIk();
    void Bend(IkGoal limb, const Ik& goal);
    AnimatorStateInfo InfoOf(const Playing& playing) const;

    std::shared_ptr<const AnimatorController> controller_;
    std::map<std::string, ClipPtr> clips_;
    std::map<std::string, ClipPtr> overrides_;
    std::unordered_map<uint32_t, float> parameters_;
    std::set<uint32_t> triggers_;
    std::vector<Layer> layers_;
    std::unique_ptr<Rig> rig_;
    std::unique_ptr<AnimationGraph> graph_;
    std::array<Ik, 4> ik_;
    glm::vec3 lookAt_ = {0, 0, 0};
    glm::vec3 lookWeights_ = {0, 0, 0};
    float lookClamp_ = 0.5f;
    std::vector<std::function<void()>> pendingEvents_;
    Pose pose_;
    Easing easing_;
    // False until the first pose after the animator was enabled or Rebind was called. That pose is shown at
    // once, without a transition.
    bool hasPose_ = false;
};

}
