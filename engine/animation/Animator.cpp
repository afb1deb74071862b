/*
 * Computes the pose of each animator and applies it to the bones. In the phase Animate, Evaluate
 * steps the graph, which by default steps the controller: its layers take transitions, advance
 * their states and blend the sampled clips into one pose. After easing, the pose goes to the rig;
 * then the queued events are sent, and IK handlers set goals that are solved on the bones
 * themselves. SetController must come before LoadClips, which collects its keys from the
 * controller. Clips that haven't loaded yet are left out of the mixture and join it later.
 */
#include "engine/animation/Animator.h"

#include "engine/animation/AnimationGraph.h"
#include "engine/core/CatchAndLog.h"
#include "engine/core/Error.h"
#include "engine/core/Phases.h"
#include "engine/core/RunLocal.h"

#include <glm/gtc/quaternion.hpp>

namespace engine {
namespace {

RunLocal<std::vector<Animator*>> animators;

const PhaseStep animate(Phase::Animate, [] {
    // Iterates over a copy, because event and IK handlers may create or remove animators and so
    // change the list. Errors are caught for each animator, so one that fails doesn't stop the
    // others.
    for (Animator* animator : std::vector(*animators))
        if (animator->IsActive() && !animator->manual && animator->graph().playing)
            CatchAndLog(*animator, [&] { animator->Evaluate(Time::Delta()); });
});

// A stack of poses whose memory can be used again. It grows to the largest number of temporary
// poses in use at once.
RunLocal<std::vector<Pose>> sparePoses;

// A pose for intermediate results. Reuses the memory of earlier ones, as every step of an animator needs
// several. Its initial value is undefined.
struct TemporaryPose : Pose {
    TemporaryPose() {
        if (sparePoses->empty()) return;
        // The explicit type swaps just the Pose part, as a TemporaryPose can't be copied or moved.
        std::swap<Pose>(*this, sparePoses->back());
        sparePoses->pop_back();
    }
    TemporaryPose(const TemporaryPose&) = delete;
    ~TemporaryPose() { sparePoses->push_back(std::move(*this)); }
};

// The result points into the layer's list, so it is valid only as long as the controller. It is
// null if no state has the name.
const StateData* FindState(const LayerData& layer, std::string_view name) {
    auto at = std::ranges::find(layer.states, name, &StateData::name);
    return at == layer.states.end() ? nullptr : &*at;
}

// A template, because states and the parts of their mixtures are different types with the same two
// fields. Mixtures can be nested, hence the recursion.
template <class Motion> void AddClips(const Motion& motion, std::set<std::string>& keys) {
    if (!motion.clip.empty()) keys.insert(motion.clip);
    for (const MotionData& part : motion.mixture)
        AddClips(part, keys);
}

glm::quat TurnBetween(glm::vec3 from, glm::vec3 to) {
    from = glm::normalize(from);
    to = glm::normalize(to);
    // Rounding can bring the product slightly above 1, for which acos would return NaN.
    float cosine = std::clamp(glm::dot(from, to), -1.0f, 1.0f);
    glm::vec3 axis = glm::cross(from, to);
    // Vectors on one line have no cross product to turn about, and normalising it would divide by
    // zero.
    if (glm::length(axis) < 1e-6f) return {1, 0, 0, 0};
    return glm::angleAxis(std::acos(cosine), glm::normalize(axis));
}

}

Animator::Animator() = default;
Animator::~Animator() = default;

void Animator::OnCreate() { animators->push_back(this); }
// Forgets the shown pose, so that after a pause the animator takes on its new pose and clip
// weights at once instead of blending from old ones.
void Animator::OnEnable() { hasPose_ = false; }
void Animator::OnRemove() { std::erase(*animators, this); }

void Animator::SetController(std::shared_ptr<const AnimatorController> controller) {
    controller_ = std::move(controller);
    parameters_.clear();
    triggers_.clear();
    // The layers point to states of the previous controller, which may no longer exist.
    layers_.clear();
    if (!controller_) return;
    for (const ParameterData& parameter : controller_->parameters) {
        parameters_[NameHash(parameter.name)] = parameter.value;
        if (parameter.trigger) triggers_.insert(NameHash(parameter.name));
    }
    for (const LayerData& layer : controller_->layers)
        layers_.push_back({.weight = layer.weight});
    // Without a rig, the masks must wait: rig() finds them when it creates the rig.
    if (rig_) FindMasks();
}

Task<> Animator::LoadClips() {
    // The set loads a clip once even if several states use it. It also holds copies of the keys,
    // so the loop below doesn't depend on the controller while it waits.
    std::set<std::string> keys;
    if (controller_)
        for (const LayerData& layer : controller_->layers)
            for (const StateData& state : layer.states)
                AddClips(state, keys);
    for (const std::string& key : keys)
        if (!clips_.contains(key)) {
            ClipPtr clip = co_await LoadAsset<AnimationClip>(key).WhenLoaded();
            clips_[key] = clip;
        }
}

std::vector<std::string> Animator::ClipNames() const {
    std::vector<std::string> names;
    for (const auto& [key, clip] : clips_)
        if (clip) names.push_back(clip->name);
    return names;
}

// An unknown parameter counts as 0.
float Animator::GetFloat(uint32_t parameter) const {
    auto at = parameters_.find(parameter);
    return at == parameters_.end() ? 0 : at->second;
}

void Animator::SetFloat(uint32_t parameter, float value) {
    // Parameters that the controller doesn't declare are ignored, so callers can set the same ones
    // on different controllers.
    if (auto at = parameters_.find(parameter); at != parameters_.end()) at->second = value;
}

ClipPtr Animator::ClipOf(const std::string& key) const {
    auto at = clips_.find(key);
    if (at == clips_.end()) return nullptr;
    // Overrides are found by the clip's own name, not by its asset key, so the original clip must
    // be loaded before its override can apply.
    auto other = overrides_.find(at->second->name);
    return other == overrides_.end() ? at->second : other->second;
}

// Appends the clips of a motion with their shares of `weight`. A mixture gives its share to the
// two parts whose values enclose the parameter, which may be mixtures themselves.
template <class Motion>
void Animator::Mix(const Motion& motion, float weight, std::vector<WeightedClip>& clips) const {
    if (weight <= 0) return;
    if (motion.mixture.empty()) {
        // The address of the key identifies this place in the controller. FollowMixture uses it to
        // recognise the entry in the next step, even if an override has replaced the clip.
        if (ClipPtr clip = ClipOf(motion.clip)) clips.push_back({&motion.clip, clip, weight});
        return;
    }
    float value = GetFloat(NameHash(motion.parameter));
    // The parts must be sorted by value. Below the first or from the last value on, the nearest
    // part gets the whole weight.
    auto above = std::ranges::upper_bound(motion.mixture, value, {}, &MotionData::value);
    if (above == motion.mixture.begin() || above == motion.mixture.end())
        return Mix(above == motion.mixture.begin() ? *above : above[-1], weight, clips);
    // With parts at 2 and 6 and a parameter of 3, this is 0.25, so the parts get 0.75 and 0.25 of
    // the weight. The divisor is above 0, because the search guarantees above[-1].value <= value <
    // above->value.
    float part = (value - above[-1].value) / (above->value - above[-1].value);
    Mix(above[-1], weight * (1 - part), clips);
    Mix(*above, weight * part, clips);
}

// The clip with the largest weight decides whether the state loops and which events it sends. Null
// while no clip is available.
const AnimationClip* Animator::Playing::Main() const {
    auto most = std::ranges::max_element(clips, {}, &WeightedClip::weight);
    return most == clips.end() ? nullptr : most->clip.get();
}

// The average length by weight: 1 s at 0.75 and 2 s at 0.25 give 1.25 s. As the clips share one
// normalised time, a walk and a run keep their feet in step. The result is above 0, because
// Advance divides by it.
float Animator::Playing::Length() const {
    float length = 0, weight = 0;
    for (const WeightedClip& entry : clips) {
        length += entry.weight * entry.clip->length;
        weight += entry.weight;
    }
    return weight > 0 ? std::max(length / weight, 1e-4f) : 1;
}

AnimatorStateInfo Animator::InfoOf(const Playing& playing) const {
    if (!playing.state) return {};
    const AnimationClip* clip = playing.Main();
    return {playing.state->name, NameHash(playing.state->name), playing.normalizedTime,
            playing.Length(),    playing.state->speed,          clip && clip->loop};
}

// Makes a state the current one of its layer. The state that was current fades out, and one that
// was still fading before it is dropped.
void Animator::Enter(int index, const StateData& state, float seconds, float normalizedTime) {
    Layer& layer = layers_[size_t(index)];
    layer.before = std::exchange(layer.now, {&state, normalizedTime, {}});
    // Fill the clips now, so that GetState reports the right length even before the next step.
    Mix(state, 1, layer.now.clips);
    layer.fadeSeconds = seconds;
    // A fade of 1 means that the new state is fully shown. Without a duration or an earlier state,
    // there is nothing to fade.
    layer.fade = seconds > 0 && layer.before.state ? 0 : 1;
    // A change without a cross-fade would make the pose jump, so let the difference fade out over
    // the default easing time.
    if (layer.before.state && layer.fade >= 1) Ease();
    // Events wait in the queue until Evaluate has applied the pose. They carry copies of the
    // state's information, because the layer may have moved on by then.
    if (layer.before.state)
        pendingEvents_.push_back(
            [this, left = InfoOf(layer.before), index] { stateExited.Raise(left, index); });
    pendingEvents_.push_back(
        [this, entered = InfoOf(layer.now), index] { stateEntered.Raise(entered, index); });
}

// The state changes at once, but its events follow with the next Evaluate. Throws if the layer or
// state doesn't exist, which HasState can tell beforehand.
void Animator::CrossFade(std::string_view name, float seconds, int layer, float normalizedTime) {
    if (!controller_ || layer < 0 || layer >= int(layers_.size()))
        throw Error("{} has no animation layer {}", DebugName(), layer);
    const StateData* state = FindState(controller_->layers[size_t(layer)], name);
    if (!state) throw Error("{} has no animation state {}", DebugName(), name);
    Enter(layer, *state, seconds, normalizedTime);
}

bool Animator::HasState(std::string_view name, int layer) const {
    return controller_ && layer >= 0 && layer < int(layers_.size()) &&
           FindState(controller_->layers[size_t(layer)], name);
}

AnimatorStateInfo Animator::GetState(int layer) const {
    return layer >= 0 && layer < int(layers_.size()) ? InfoOf(layers_[size_t(layer)].now)
                                                     : AnimatorStateInfo();
}

bool Animator::IsInTransition(int layer) const {
    return layer >= 0 && layer < int(layers_.size()) && layers_[size_t(layer)].fade < 1;
}

Rig& Animator::rig() {
    if (!rig_) {
        rig_ = std::make_unique<Rig>(object(), human);
        FindMasks();
    }
    return *rig_;
}

// The layers here and in the controller have the same indices. The rig must exist before this is
// called.
void Animator::FindMasks() {
    for (size_t i = 0; i < layers_.size(); ++i)
        if (auto& bones = controller_->layers[i].mask; !bones.empty()) layers_[i].mask = rig_->MaskOf(bones);
}

void Animator::Rebind() {
    if (!rig_) return;
    hasPose_ = false;
    // Return to the rest pose first, because the new rig takes the bones' current pose for its rest pose.
    std::unique_ptr<Rig> old = std::move(rig_);
    old->Apply(old->Rest());
    rig();
    // The stored pose has the bone order of the old rig, so that rig must apply it.
    if (!pose_.bones.empty()) old->Apply(pose_);
}

bool Animator::Fits(const TransitionData& transition, const Playing& now) {
    // A negative exit time means that there is none. The normalised time keeps counting through
    // loops, so an exit time of 0.9 remains reached in later repetitions.
    if (transition.exitTime >= 0 && now.normalizedTime < transition.exitTime) return false;
    // Without an exit time and conditions, the transition would be taken immediately, so it is
    // never taken.
    if (transition.exitTime < 0 && transition.conditions.empty()) return false;
    return std::ranges::all_of(transition.conditions, [&](const TransitionData::Condition& condition) {
        float value = GetFloat(NameHash(condition.parameter));
        switch (condition.kind) {
        case ConditionKind::If:
            return value != 0;
        case ConditionKind::IfNot:
            return value == 0;
        case ConditionKind::Greater:
            return value > condition.value;
        case ConditionKind::Less:
            return value < condition.value;
        case ConditionKind::Equals:
            return value == condition.value;
        case ConditionKind::NotEqual:
            return value != condition.value;
        }
        return false;
    });
}

// Moves the weights of a state's clips gradually to the values that its parameters demand, so that a
// character that starts or stops walking doesn't change its pose in one frame.
void Animator::FollowMixture(Playing& playing, float seconds) const {
    constexpr float timeConstant = 0.06f, invisible = 0.01f;
    // Calculate the weights again: parameters and overrides may have changed, or a clip may have finished
    // loading after its state began. The new entries come first, and the previous ones fade out behind them.
    std::vector<WeightedClip>& clips = playing.clips;
    // A count and not an iterator, as Mix may reallocate the list.
    const auto count = std::ptrdiff_t(clips.size());
    Mix(*playing.state, 1, clips);
    std::rotate(clips.begin(), clips.begin() + count, clips.end());
    const auto previous = clips.end() - count;
    // The share of the old weights that remains: at 1/60 s about 0.76. The exponential makes the
    // speed of the change independent of the step length. Without a shown pose, it is 0 and the
    // new weights apply at once.
    const float kept = hasPose_ && count > 0 ? std::exp(-seconds / timeConstant) : 0;
    for (auto entry = clips.begin(); entry != clips.end(); ++entry)
        entry->weight *= entry < previous ? 1 - kept : kept;
    // An old entry joins the new one with the same key: if its weight was 0.4 and 1 is wanted, the
    // sum is 0.24 + 0.76 × 0.4 = 0.54. Others stay until they are too faint to see.
    const auto rest = std::remove_if(previous, clips.end(), [&](const WeightedClip& old) {
        const auto same = std::find_if(clips.begin(), previous,
                                       [&](const WeightedClip& entry) { return entry.key == old.key; });
        if (same == previous) return old.weight <= invisible;
        same->weight += old.weight;
        return true;
    });
    clips.erase(rest, clips.end());
}

// `tells` is false for a state that fades out, so that its events don't mix with those of its
// successor.
void Animator::Advance(Playing& playing, float seconds, bool tells) {
    if (!playing.state) return;
    FollowMixture(playing, seconds);
    float rate = playing.state->speed * speed;
    if (!playing.state->speedParameter.empty()) rate *= GetFloat(NameHash(playing.state->speedParameter));
    float before = playing.normalizedTime;
    // Normalised time counts repetitions: 1.5 is the middle of the second one. The length must be
    // read after FollowMixture, as it depends on the weights.
    playing.normalizedTime += seconds * rate / playing.Length();
    const AnimationClip* clip = playing.Main();
    if (!tells || !clip) return;
    for (const ClipEvent& event : clip->events) {
        // Whether this step has passed the event's time. In a loop, the event counts in every repetition.
        float at = event.time / std::max(clip->length, 1e-4f);
        // In a loop, an event at 0.2 is passed between 0.9 and 1.3, because the floor rises from 0
        // to 1. An event at 0 needs its own test in the first step, since no earlier time lies
        // before it.
        bool passed = clip->loop ? std::floor(playing.normalizedTime - at) > std::floor(before - at) ||
                                       (before == 0 && at == 0)
                                 : (at > before || (before == 0 && at == 0)) && at <= playing.normalizedTime;
        if (passed) pendingEvents_.push_back([this, event] { Tell(event); });
    }
}

void Animator::Tell(const ClipEvent& event) {
    const auto& behaviours = object().Behaviours();
    // Goes by index and reads the size each time, because a handler may add behaviours and so
    // reallocate the list.
    for (size_t i = 0; i < behaviours.size(); ++i)
        if (auto* handler = dynamic_cast<AnimationEventHandler*>(behaviours[i].Get()))
            handler->OnAnimationEvent(event);
}

void Animator::StepLayer(int index, float seconds) {
    const LayerData& data = controller_->layers[size_t(index)];
    if (data.states.empty()) return;
    // The first state of the list is the initial one, entered without a fade.
    if (!layers_[size_t(index)].now.state) Enter(index, data.states.front(), 0, 0);
    // Takes the first transition that fits and skips those to unknown states. Only the triggers in
    // its conditions are reset; others stay set until a transition uses them.
    auto take = [&](const std::vector<TransitionData>& transitions) {
        for (const TransitionData& transition : transitions) {
            const StateData* to = FindState(data, transition.to);
            if (!to || !Fits(transition, layers_[size_t(index)].now)) continue;
            for (auto& condition : transition.conditions)
                if (uint32_t hash = NameHash(condition.parameter); triggers_.contains(hash))
                    parameters_[hash] = 0;
            Enter(index, *to, transition.seconds, 0);
            return true;
        }
        return false;
    };
    // A running fade is finished before another transition is considered. Transitions from any
    // state take precedence over those of the current one.
    if (layers_[size_t(index)].fade >= 1 && !take(data.anyTransitions))
        take(layers_[size_t(index)].now.state->transitions);
    Layer& layer = layers_[size_t(index)];
    // The old state keeps moving while it fades out, so the character doesn't freeze.
    Advance(layer.before, seconds, false);
    Advance(layer.now, seconds, true);
    // A fade of 0.2 s grows by about 0.083 in each step of 1/60 s.
    if (layer.fade < 1)
        layer.fade = std::min(layer.fade + seconds / std::max(layer.fadeSeconds, 1e-4f), 1.0f);
}

void Animator::Sample(const Playing& playing, Pose& pose) {
    TemporaryPose other;
    float shown = 0;
    for (const WeightedClip& entry : playing.clips) {
        const bool isFirst = shown <= 0;
        rig().Sample(entry.clip, playing.normalizedTime * entry.clip->length, isFirst ? pose : other);
        shown += entry.weight;
        // Dividing by the sum so far gives each clip its right share in the end. For weights of
        // 0.5, 0.3 and 0.2, the factors are 0.375 and 0.2, which leave the first clip with 0.625 ×
        // 0.8 = 0.5.
        if (!isFirst) pose.Blend(other, entry.weight / shown);
    }
    // Until a clip has loaded, the state shows the rest pose.
    if (playing.clips.empty()) pose = rig().Rest();
}

void Animator::StepController(float seconds, Pose& pose) {
    pose = rig().Rest();
    TemporaryPose now, before;
    for (int i = 0; i < int(layers_.size()); ++i) {
        StepLayer(i, seconds);
        Layer& layer = layers_[size_t(i)];
        if (!layer.now.state) continue;
        Sample(layer.now, now);
        if (layer.fade < 1) {
            Sample(layer.before, before);
            // The blend is made in `before` and swapped into `now`, which exchanges the memory
            // instead of copying bones.
            before.Blend(now, layer.fade);
            std::swap<Pose>(now, before);
        }
        // The first layer is the base and gets the full weight whatever its data says; later ones
        // cover it by their weight and mask.
        pose.Blend(now, i == 0 ? 1 : layer.weight, layer.mask.empty() ? nullptr : &layer.mask);
    }
}

// Only notes the request, as the offsets can't be known until the next pose has been computed. A
// duration of 0 ends a running easing.
void Animator::Ease(float seconds) {
    easing_.seconds = seconds;
    easing_.begins = seconds > 0;
}

// Without feet, the result is the largest float both before and after easing, so the difference is
// 0 and the hips aren't lifted.
static float LowestFoot(const Rig& rig) {
    float height = std::numeric_limits<float>::max();
    for (HumanBone foot : {HumanBone::LeftFoot, HumanBone::RightFoot})
        if (const SceneObject* bone = rig.Bone(foot)) height = std::min(height, bone->transform.Position().y);
    return height;
}

// Hides a jump by adding the difference between the last and the new pose, which shrinks to
// nothing. `shown` includes the remains of an earlier easing, so a new one can start in the middle
// of it.
void Animator::ApplyEasing(float seconds, const std::vector<BonePose>& shown) {
    if (!hasPose_) easing_.seconds = 0;
    if (easing_.seconds <= 0) return;
    std::vector<BonePose>& bones = pose_.bones;
    // The rotation offset is chosen so that the new rotation times the offset gives the shown one.
    if (std::exchange(easing_.begins, false)) {
        easing_.passed = 0;
        easing_.offsets.resize(bones.size());
        for (size_t i = 0; i < bones.size(); ++i)
            easing_.offsets[i] = {shown[i].position - bones[i].position,
                                  glm::inverse(bones[i].rotation) * shown[i].rotation};
    }
    easing_.passed += seconds;
    if (easing_.passed >= easing_.seconds) {
        easing_.seconds = 0;
        return;
    }
    // Measure the feet before the new pose is applied, while the bones still stand as last shown.
    // The lower of both heights is the ground that the eased pose must not go below.
    float floor = LowestFoot(rig());
    rig().Apply(pose_);
    floor = std::min(floor, LowestFoot(rig()));
    const float left = 1 - glm::smoothstep(0.0f, easing_.seconds, easing_.passed);
    for (size_t i = 0; i < bones.size(); ++i) {
        const BonePose& offset = easing_.offsets[i];
        bones[i].position += offset.position * left;
        bones[i].rotation *= glm::slerp(glm::quat(1, 0, 0, 0), offset.rotation, left);
    }
    // Lift the hips: halfway between two poses, such as lying and standing, the feet would sink into the
    // ground.
    rig().Apply(pose_);
    // The pose has to be applied first, because the height of the feet follows from all bones
    // above them.
    const float sunk = floor - LowestFoot(rig());
    const SceneObject* hips = GetBone(HumanBone::Hips);
    const int index = hips ? rig().BoneIndex(hips->name) : -1;
    if (sunk <= 0 || index <= 0) return;
    // Convert the upward movement to the space of the hips' parent, which may be scaled and rotated.
    const Transform& parent = hips->Parent()->transform;
    // Adding the parent's position makes ToLocal yield a pure offset. Under a parent scaled by 2,
    // a lift of 0.1 becomes 0.05.
    bones[size_t(index)].position += parent.ToLocal(parent.Position() + glm::vec3(0, sunk, 0));
}

void Animator::Evaluate(float seconds) {
    {
        // The inner scope gives this pose back to the pool before the handlers run, as they may
        // evaluate other animators.
        TemporaryPose shown;
        shown.bones = pose_.bones;
        graph().Step(*this, seconds, pose_);
        ApplyEasing(seconds, shown.bones);
    }
    rig().Apply(pose_);
    hasPose_ = true;
    // Taking the queue out first lets handlers call CrossFade: its new events wait for the next
    // Evaluate. A handler may also destroy this animator, hence the checks.
    for (auto& tell : std::exchange(pendingEvents_, {}))
        if (!IsDestroyed()) CatchAndLog(*this, tell);
    if (IsDestroyed()) return;
    // Goals last for one evaluation, so handlers must set them again each time.
    ik_ = {};
    lookWeights_ = {0, 0, 0};
    const auto& behaviours = object().Behaviours();
    for (size_t i = 0; i < behaviours.size(); ++i)
        if (auto* handler = dynamic_cast<IkHandler*>(behaviours[i].Get());
            handler && behaviours[i]->IsActive())
            handler->OnAnimatorIK(0);
    // IK moves the bones but not pose_, so its corrections don't build up from step to step.
    SolveIk();
}

AnimationGraph& Animator::graph() {
    if (!graph_) graph_ = std::make_unique<AnimationGraph>();
    return *graph_;
}

// Takes effect when called from OnAnimatorIK: Evaluate clears the goals just before that call and
// solves them just after it.
void Animator::SetIkPosition(IkGoal goal, glm::vec3 position, float weight) {
    ik_[size_t(goal)].position = position;
    ik_[size_t(goal)].weight = std::clamp(weight, 0.0f, 1.0f);
}

void Animator::SetLookAt(glm::vec3 position, float weight, float body, float head, float eyes, float clamp) {
    lookAt_ = position;
    lookClamp_ = clamp;
    lookWeights_ = weight * glm::vec3(body, head, eyes);
}

// The rows are indexed by IkGoal, so their order must match its values.
static constexpr HumanBone limbs[4][3] = {
    {HumanBone::LeftUpperLeg, HumanBone::LeftLowerLeg, HumanBone::LeftFoot},
    {HumanBone::RightUpperLeg, HumanBone::RightLowerLeg, HumanBone::RightFoot},
    {HumanBone::LeftUpperArm, HumanBone::LeftLowerArm, HumanBone::LeftHand},
    {HumanBone::RightUpperArm, HumanBone::RightLowerArm, HumanBone::RightHand}};

void Animator::Reach(IkGoal limb, glm::vec3 position) {
    SceneObject* end = GetBone(limbs[size_t(limb)][2]);
    if (!end) return;
    // Bending turns everything below the joints, so the hand or foot gets its own rotation back
    // afterwards.
    const glm::quat rotation = end->transform.Rotation();
    Bend(limb, {position, 1});
    end->transform.SetRotation(rotation);
}

// Bends a limb of two bones so that its end comes as near to the goal as it can.
void Animator::Bend(IkGoal limb, const Ik& goal) {
    const auto& [upperBone, lowerBone, endBone] = limbs[size_t(limb)];
    SceneObject *upper = GetBone(upperBone), *lower = GetBone(lowerBone), *end = GetBone(endBone);
    if (!upper || !lower || !end) return;
    glm::vec3 a = upper->transform.Position(), b = lower->transform.Position(), c = end->transform.Position();
    // The weight moves the target and not the angles: at 0.5, the limb aims halfway between its
    // present end and the goal.
    glm::vec3 target = glm::mix(c, goal.position, goal.weight);
    float first = glm::distance(a, b), second = glm::distance(b, c);
    // Two bones of 0.4 and 0.3 can span 0.1 to 0.7. The margin keeps the limb from becoming quite
    // straight, where the plane of its bend would be lost. At a reach of 0.5, the law of cosines
    // below gives 90°.
    float reach =
        std::clamp(glm::distance(a, target), std::abs(first - second) + 1e-3f, first + second - 1e-3f);
    // The angle between the two bones at which the limb is `reach` long.
    float wanted = std::acos(
        std::clamp((first * first + second * second - reach * reach) / (2 * first * second), -1.0f, 1.0f));
    float present =
        std::acos(std::clamp(glm::dot(glm::normalize(a - b), glm::normalize(c - b)), -1.0f, 1.0f));
    glm::vec3 axis = glm::cross(a - b, c - b);
    // A straight limb has no plane of its own, so it bends about the upper bone's right axis.
    if (glm::length(axis) < 1e-5f) axis = upper->transform.Right();
    lower->transform.SetRotation(glm::angleAxis(wanted - present, glm::normalize(axis)) *
                                 lower->transform.Rotation());
    // The lower bone has set the distance and moved the end, so read its position again before the
    // upper bone turns it towards the target.
    c = end->transform.Position();
    upper->transform.SetRotation(TurnBetween(c - a, target - a) * upper->transform.Rotation());
}

void Animator::SolveIk() {
    using B = HumanBone;
    for (size_t i = 0; i < ik_.size(); ++i)
        if (ik_[i].weight > 0) Bend(IkGoal(i), ik_[i]);
    // Turn the body first, then the head, then the eyes: each turns only by the angle that is still missing.
    auto look = [&](B which, float weight, glm::vec3 from) {
        SceneObject* bone = weight > 0 ? GetBone(which) : nullptr;
        // A bone that is missing or has no weight passes the direction on unchanged, which leaves
        // the whole turn to the next one.
        if (!bone) return from;
        glm::quat turn = TurnBetween(from, lookAt_ - bone->transform.Position());
        float most = glm::pi<float>() * (1 - lookClamp_), angle = glm::angle(turn);
        // With a clamp of 0.5, a bone turns by at most 90°: for a target at 120°, a weight of 1
        // becomes 0.75.
        if (angle > most) weight *= most / angle;
        turn = glm::slerp(glm::quat(1, 0, 0, 0), turn, weight);
        bone->transform.SetRotation(turn * bone->transform.Rotation());
        return turn * from;
    };
    glm::vec3 body = look(B::Spine, lookWeights_.x, transform().Forward());
    glm::vec3 head = look(B::Head, lookWeights_.y, body);
    // Both eyes start from the head's direction, as neither turns the other.
    look(B::LeftEye, lookWeights_.z, head);
    look(B::RightEye, lookWeights_.z, head);
}

void ClipNode::Step(Animator& animator, float seconds, Pose& pose) {
    // Time passes even without a clip, so one that is set later starts at the node's present time
    // unless `time` is reset.
    time += seconds * speed;
    if (clip)
        animator.rig().Sample(clip, time, pose);
    else
        pose = animator.rig().Rest();
}

// Each of these nodes advances the controller, so two in one graph would run it twice as fast.
void ControllerNode::Step(Animator& animator, float seconds, Pose& pose) {
    animator.StepController(seconds, pose);
}

void LayerMixerNode::Step(Animator& animator, float seconds, Pose& pose) {
    // Bones that no input moves keep the rest pose.
    pose = animator.rig().Rest();
    TemporaryPose input;
    bool shows = false;
    for (Input& from : inputs) {
        if (!from.node) continue;
        // Hidden inputs advance too, so that they are at the right time when they are faded in.
        from.node->Step(animator, seconds, input);
        if (from.weight <= 0) continue;
        // Apply the first visible input with the weight 1, so that the rest pose doesn't show through while
        // two inputs cross-fade. An input with a mask keeps its own weight.
        const bool fills = !shows && from.mask.empty();
        pose.Blend(input, fills ? 1 : from.weight, from.mask.empty() ? nullptr : &from.mask);
        shows = true;
    }
}

void AnimationGraph::Step(Animator& animator, float seconds, Pose& pose) {
    if (!output) {
        animator.StepController(seconds, pose);
        return;
    }
    output->Step(animator, seconds, pose);
    if (weight >= 1) return;
    // Blend the graph's pose over the controller's. Only a ControllerNode in the graph advances the
    // controller, so pass 0 seconds here.
    TemporaryPose made;
    std::swap<Pose>(made, pose);
    // With 0 seconds, the states stand still and keep their clip weights, but transitions whose
    // conditions hold are still taken.
    animator.StepController(0, pose);
    pose.Blend(made, weight);
}

}
