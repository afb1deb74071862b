/*
 * Fades clips in and out over the animator's own motion with a state machine that moves the
 * weights of one layer mixer. AnimPlay turns a clip's fractions into seconds and requests the
 * fade-in; each Update then runs the current state, which advances `play_anim_time`, the clock
 * that the states share. The normal path is Wait, BlendStart, AnimWait, AnimEnd and back to Wait.
 * Initialized must come before the first clip, and nothing plays after Dispose.
 */
#include "game/world/InsertAnim.h"

namespace solvane {

using OverlayState = StateMachine<InsertAnim>::State;

class InsertAnim::BlendStart final : public OverlayState {
    void Enter() override {
        InsertAnim& anim = context();
        // The two clip inputs take turns: 0 or 2 leads to 1, and 1 leads to 2. Update fades the
        // old input out, be it a clip or, with index 0, the controller.
        anim.old_input_index = std::exchange(anim.current_input_index, anim.current_input_index == 1 ? 2 : 1);
        // PutClip replaces an older clip. If the older clip is still visible, ease the change.
        if (anim.Weight(anim.current_input_index) > 0) anim.Ease();
        anim.PutClip(anim.current_input_index, anim.play.clip, anim.play.start_anim_time, 1, 0);
        anim.Weight(0) = 1;
        end_time = anim.play_anim_time + anim.blend_start_time;
    }

    void Update() override {
        constexpr float shortest_smooth_blend = 0.1f;
        InsertAnim& anim = context();
        if (anim.blend_start_time < shortest_smooth_blend) anim.Ease();
        // Without a fade-in, `end_time` is 0, as the clock starts at 0. That case ends here,
        // before the division by `blend_start_time`.
        if (anim.Weight(anim.current_input_index) >= 1 || end_time <= 0) {
            anim.Weight(anim.old_input_index) = 0;
            anim.Weight(anim.current_input_index) = 1;
            stateMachine().SendEvent(int(StateId::AnimWait));
            return;
        }
        // With a fade-in of 0.5 s and the clock at 0.2, 0.3 s remain, so progress is 1 - 0.3 / 0.5
        // = 0.4. If the curve gives 0.4 too, the old input gets 0.6.
        const float progress = 1 - (end_time - anim.play_anim_time) / anim.blend_start_time;
        // Reach full weight at the end, even if the curve stays below 1.
        const float weight = progress >= 1 ? 1 : std::clamp(anim.play.blend_curve.At(progress), 0.0f, 1.0f);
        anim.Weight(anim.current_input_index) = weight;
        anim.Weight(anim.old_input_index) = 1 - weight;
        anim.play_anim_time += anim.delta_time;
    }

    float end_time = 0;
};

// Holds the clip at full weight for `anim_end_time` seconds. After that the clock stands still,
// and `no_blend_out` is checked before `loop`. In both cases the machine stays here until another
// event arrives.
class InsertAnim::AnimWait final : public OverlayState {
    void Enter() override { end_time = context().play_anim_time + context().anim_end_time; }

    void Update() override {
        InsertAnim& anim = context();
        if (anim.play_anim_time <= end_time)
            anim.play_anim_time += anim.delta_time;
        else if (anim.play.no_blend_out)
            std::exchange(anim.play.end, nullptr)();
        else if (!anim.play.loop)
            stateMachine().SendEvent(int(StateId::AnimEnd));
    }

    float end_time = 0;
};

class InsertAnim::AnimEnd final : public OverlayState {
    void Enter() override {
        InsertAnim& anim = context();
        end_time = anim.play_anim_time + anim.play.blend_out_time;
        ease = Curve::EaseInOut(0, 1, anim.play.blend_out_time);
        anim.Weight(0) = 1;
        if (anim.play.blend_out_time <= 0) anim.End();
    }

    void Update() override {
        InsertAnim& anim = context();
        float& weight = anim.Weight(anim.current_input_index);
        if (weight > 0) {
            // The curve rises from 0 to 1 and is read backwards, by the time that remains. So the
            // weight begins at 1 and reaches 0 when the clock gets to `end_time`.
            weight = std::clamp(ease.At(end_time - anim.play_anim_time), 0.0f, 1.0f);
            anim.play_anim_time += anim.delta_time;
            return;
        }
        // Reset these before End, whose callback may play the next clip at once.
        anim.play.clip = nullptr;
        anim.current_input_index = anim.old_input_index = 0;
        anim.End();
    }

    float end_time = 0;
    Curve ease;
};

class InsertAnim::Wait final : public OverlayState {
    void Enter() override { context().play_anim_time = 0; }
};

void InsertAnim::Initialized(const std::string& in_name, Ref<Animator> in_animator) {
    if (!in_animator) return;
    animator = in_animator;
    animator->manual = true;
    layer_mixer = std::make_shared<LayerMixerNode>(4);
    layer_mixer->inputs[0].node = std::make_shared<ControllerNode>();
    Weight(0) = 1;
    animator->graph().output = layer_mixer;

    state_machine = Make<StateMachine<InsertAnim>>(*this);
    state_machine->AddAnyTransition<Wait>(int(StateId::Wait));
    state_machine->AddAnyTransition<BlendStart>(int(StateId::Blend));
    state_machine->AddAnyTransition<AnimWait>(int(StateId::AnimWait));
    state_machine->AddAnyTransition<AnimEnd>(int(StateId::AnimEnd));
    state_machine->SetStartState<Wait>();
    state_machine->Update();
}

void InsertAnim::Update(float in_delta_time) {
    if (!state_machine) return;
    delta_time = in_delta_time;
    state_machine->Update();
}

// Replaces a running clip without calling that clip's `end`; only the cancel action hears of it.
void InsertAnim::AnimPlay(Play in_play) {
    if (!animator || !in_play.clip) {
        log::Info("{}",
                  !animator ? "再生させるAnimatorがありません" : "再生させるアニメーションがありません");
        in_play.end();
        return;
    }
    std::exchange(anim_play_cancel_action, nullptr)();
    play = std::move(in_play);
    play_anim_time = 0;
    const float length = play.clip->length;
    blend_start_time = play.blend_in_normalized_time * length;
    // A clip of 2 s with both fractions at 0.25 fades in for 0.5 s and holds for 2 - 0.5 - 0.5 = 1
    // s. If the fractions add up to more than 1, the hold is 0, not negative.
    anim_end_time =
        std::clamp(length - blend_start_time - play.blend_out_normalized_time * length, 0.0f, length);
    state_machine->SendEvent(int(StateId::Blend), true);
}

void InsertAnim::AnimBlendOut() {
    if (IsPLay()) state_machine->SendEvent(int(StateId::AnimEnd));
}

void InsertAnim::Cancel() {
    if (!IsPLay()) return;
    // Stop first, so that the action finds this object idle and can play another clip. Reset has
    // the opposite order, so there a clip that the action requests is stopped too.
    Stop();
    std::exchange(anim_play_cancel_action, nullptr)();
}

void InsertAnim::Reset() {
    if (!state_machine) return;
    if (IsPLay()) std::exchange(anim_play_cancel_action, nullptr)();
    Stop();
}

void InsertAnim::PauseAnim(ClipPtr in_anim_clip, float in_time) {
    if (!state_machine) return;
    Reset();
    // The machine stays in Wait, so IsPLay is false while the pose shows. Index 1 makes the next
    // clip take input 2 and fade over from this pose.
    current_input_index = 1;
    PutClip(1, std::move(in_anim_clip), in_time, 0, 1);
    if (!animator) return;
    animator->Ease(0);
    animator->Evaluate(Time::Delta());
}

void InsertAnim::Dispose() {
    state_machine = nullptr;
    if (animator) animator->graph().output = nullptr;
    animator = nullptr;
}

bool InsertAnim::IsPLay() const {
    return state_machine && state_machine->IsRunning() && !state_machine->IsCurrentState<Wait>();
}

void InsertAnim::SetWeight(float in_weight) {
    if (animator) animator->graph().weight = in_weight;
}

float InsertAnim::GetCurrentNormalizedTime() const {
    const float length = GetCurrentAnimTime();
    return play.get_normalized_time && length > 0 ? GetElapsedTime() / length : 0;
}

void InsertAnim::PutClip(int in_index, ClipPtr in_clip, float in_time, float in_speed, float in_weight) {
    auto clip = std::make_shared<ClipNode>(std::move(in_clip));
    clip->time = in_time;
    clip->speed = in_speed;
    layer_mixer->inputs[size_t(in_index)] = {std::move(clip), in_weight};
}

void InsertAnim::Ease() {
    if (animator) animator->Ease();
}

void InsertAnim::ClearSlots() {
    if (Weight(1) > 0 || Weight(2) > 0) Ease();
    layer_mixer->inputs[1] = layer_mixer->inputs[2] = {};
    Weight(0) = 1;
}

void InsertAnim::Stop() {
    play.end = nullptr;
    play.loop = false;
    play_anim_time = 0;
    ClearSlots();
    current_input_index = 0;
    if (animator) animator->Evaluate(Time::Delta());
    // `true` replaces a pending transition, which would start another clip.
    state_machine->SendEvent(int(StateId::Wait), true);
    state_machine->Update();
}

// The order matters if `end` plays another clip: its request comes after the one for Wait and
// replaces it. `end` is emptied before the call, so that the new clip's callback isn't erased.
void InsertAnim::End() {
    ClearSlots();
    state_machine->SendEvent(int(StateId::Wait));
    std::exchange(play.end, nullptr)();
}

}
