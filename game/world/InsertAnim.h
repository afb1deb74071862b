#pragma once

#include "engine/animation/AnimationGraph.h"
#include "engine/core/StateMachine.h"

namespace solvane {

// Plays single clips over what an animator shows: it fades a clip in, holds it, fades it out and tells the
// end. Its owner steps it, and evaluates the animator.
class InsertAnim final : public Object {
public:
    enum class StateId { Blend, AnimWait, AnimEnd, Wait };

    // Without an animator nothing is set up, and every clip ends at once.
    void Initialized(const std::string& in_name, Ref<Animator> in_animator);
    void Update(float in_delta_time);

    struct Play {
        ClipRef clip;
        // Parts of the clip: of the way in, and of its end that isn't held.
        float blend_in_normalized_time = 0, blend_out_normalized_time = 0;
        // In seconds.
        float blend_out_time = 0;
        // Of the way in.
        Curve blend_curve = Curve::Linear();
        float start_anim_time = 0;
        // Holds on until it is told to fade; what stays tells its end all the same.
        bool loop = false, no_blend_out = false;
        Callback<> end = {};
        // Otherwise it counts as if it had just begun.
        bool get_normalized_time = true;
    };
    // A clip that can't play ends at once.
    void AnimPlay(Play in_play);
    void AnimBlendOut();
    // Ends a clip at once, without a word.
    void Cancel();
    // The same, also for a clip that only stands still.
    void Reset();
    // Shows one moment of a clip.
    void PauseAnim(ClipRef in_anim_clip, float in_time);
    // Back to the animator's controller, for good.
    void Dispose();

    bool IsPLay() const;
    // Called once, when the next clip takes the place of this one or this one is stopped.
    void SetAnimPlayCancelAction(Callback<> in_action) { anim_play_cancel_action = std::move(in_action); }
    void SetLoop(bool in_loop) { play.loop = in_loop; }
    void ResetAnimEndCallBack() { play.end = nullptr; }
    void SetWeight(float in_weight);
    // Of the clip, in seconds; 0 when there is none.
    float GetCurrentAnimTime() const { return play.clip ? play.clip->length : 0; }
    float GetElapsedTime() const { return std::max(play_anim_time, 0.0f); }
    float GetCurrentNormalizedTime() const;

private:
    class BlendStart;
    class AnimWait;
    class AnimEnd;
    class Wait;

    // The animator's controller lies at 0, below two slots which clips take in turn.
    float& Weight(int in_index) { return layer_mixer->inputs[size_t(in_index)].weight; }
    void PutClip(int in_index, ClipRef in_clip, float in_time, float in_speed, float in_weight);
    // Call before clips change faster than a body can move.
    void Ease();
    void ClearSlots();
    void Stop();
    void End();

    Ref<Animator> animator;
    std::shared_ptr<LayerMixerNode> layer_mixer;
    Own<StateMachine<InsertAnim>> state_machine;
    Play play;
    // In seconds: of the way in, and of what is held after it.
    float blend_start_time = 0, anim_end_time = 0;
    float play_anim_time = 0, delta_time = 0;
    Callback<> anim_play_cancel_action;
    int current_input_index = 0, old_input_index = 0;
};

}
