#pragma once

#include "engine/animation/AnimationGraph.h"
#include "engine/core/StateMachine.h"

namespace solvane {

// Plays single clips over the animator's own motion: it fades a clip in, holds it, fades it out and calls
// back at the end. Its owner calls Update, and evaluates the animator.
class InsertAnim final : public Object {
public:
    enum class StateId { Blend, AnimWait, AnimEnd, Wait };

    // Without an animator nothing is set up, and every clip ends at once.
    void Initialized(const std::string& in_name, Ref<Animator> in_animator);
    void Update(float in_delta_time);

    struct Play {
        ClipPtr clip;
        // Both are fractions of the clip's length: the duration of the fade-in, and how long before the
        // clip's end the fade-out begins.
        float blend_in_normalized_time = 0, blend_out_normalized_time = 0;
        // Duration of the fade-out in seconds.
        float blend_out_time = 0;
        // Weight of the clip during the fade-in.
        Curve blend_curve = Curve::Linear();
        float start_anim_time = 0;
        // With `loop`, the clip plays until AnimBlendOut is called. With `no_blend_out`, the character keeps
        // the clip's last pose after `end` has been called.
        bool loop = false, no_blend_out = false;
        Callback<> end = {};
        // If false, GetCurrentNormalizedTime returns 0 during this clip.
        bool get_normalized_time = true;
    };
    // Plays a clip. A clip that can't play ends at once.
    void AnimPlay(Play in_play);
    void AnimBlendOut();
    // Stops the clip without calling its `end`.
    void Cancel();
    // Like Cancel, but also removes a pose that PauseAnim shows.
    void Reset();
    // Shows the pose of a clip at the given second.
    void PauseAnim(ClipPtr in_anim_clip, float in_time);
    // Disconnects this object from the animator, which then plays only the motions of its AnimatorController.
    // This object can't play clips any more.
    void Dispose();

    bool IsPLay() const;
    // The callback is called once, when the current clip is stopped or another one replaces it.
    void SetAnimPlayCancelAction(Callback<> in_action) { anim_play_cancel_action = std::move(in_action); }
    void SetLoop(bool in_loop) { play.loop = in_loop; }
    void ResetAnimEndCallBack() { play.end = nullptr; }
    void SetWeight(float in_weight);
    // Length of the clip in seconds; 0 if there is none.
    float GetCurrentAnimTime() const { return play.clip ? play.clip->length : 0; }
    float GetElapsedTime() const { return std::max(play_anim_time, 0.0f); }
    float GetCurrentNormalizedTime() const;

private:
    class BlendStart;
    class AnimWait;
    class AnimEnd;
    class Wait;

    // The weight of an input of `layer_mixer`. Input 0 is the animator's controller. Clips take inputs 1 and
    // 2 in turn.
    float& Weight(int in_index) { return layer_mixer->inputs[size_t(in_index)].weight; }
    void PutClip(int in_index, ClipPtr in_clip, float in_time, float in_speed, float in_weight);
    // Call before a sudden change of clips, so that the body moves smoothly into the new pose.
    void Ease();
    void ClearSlots();
    void Stop();
    void End();

    Ref<Animator> animator;
    std::shared_ptr<LayerMixerNode> layer_mixer;
    Own<StateMachine<InsertAnim>> state_machine;
    Play play;
    // `blend_start_time` is the duration of the fade-in, in seconds. `anim_end_time` is the number of seconds
    // between the fade-in and the fade-out.
    float blend_start_time = 0, anim_end_time = 0;
    float play_anim_time = 0, delta_time = 0;
    Callback<> anim_play_cancel_action;
    int current_input_index = 0, old_input_index = 0;
};

}
