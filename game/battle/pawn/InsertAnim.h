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

    // The two normalized times are parts of the clip: of the way in, and of its end that isn't held. The
    // curve leads the way in and must reach 1. A clip that neither loops nor stays fades out in
    // `in_blend_out_time` seconds and then calls `in_action`; one that stays calls it after the hold.
    void AnimPlay(float in_blend_in_normalized_time, float in_blend_out_normalized_time, ClipRef in_anim_clip,
                  Callback<> in_action, Curve in_anim_blend_curve, float in_start_anim_time = 0,
                  bool in_loop = false, bool in_no_blemd_out = false, float in_blend_out_time = 0,
                  bool in_get_normalized_time = true);
    struct Play {
        ClipRef clip;
        float blend_in_normalized_time = 0, blend_out_normalized_time = 0;
        float blend_out_time = 0;
        Curve blend_curve = Curve::Linear(1, 1);
        float start_anim_time = 0;
        bool loop = false, no_blend_out = false;
        Callback<> end = {};
    };
    void AnimPlay(Play play) {
        AnimPlay(play.blend_in_normalized_time, play.blend_out_normalized_time, std::move(play.clip),
                 std::move(play.end), std::move(play.blend_curve), play.start_anim_time, play.loop,
                 play.no_blend_out, play.blend_out_time);
    }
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
    void SetLoop(bool in_loop) { is_loop = in_loop; }
    void ResetAnimEndCallBack() { anim_end = nullptr; }
    void SetWeight(float in_weight);
    // Of the clip, in seconds; 0 when there is none.
    float GetCurrentAnimTime() const { return anim_clip ? anim_clip->length : 0; }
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
    void ClearSlots();
    void Stop();
    void End();

    Ref<Animator> animator;
    std::shared_ptr<LayerMixerNode> layer_mixer;
    Own<StateMachine<InsertAnim>> state_machine;
    ClipRef anim_clip;
    Curve curve;
    float blend_start_time = 0, anim_end_time = 0, blend_end_time = 0.1f;
    float start_anim_time = 0, play_anim_time = 0, delta_time = 0;
    Callback<> anim_end, anim_play_cancel_action;
    bool is_loop = false, no_blemd_out = false, get_normalized_time = true;
    int current_input_index = 0, old_input_index = 0;
};

}
