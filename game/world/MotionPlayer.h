#pragma once

#include "engine/assets/Assets.h"
#include "game/world/InsertAnim.h"

namespace solvane {

// Plays motions by name over a character's own animation. A motion is a single clip, or a start, a middle
// part and an end, such as "Wave_st", "Wave_lp" and "Wave_ed". The owner loads the motions first, calls
// Update, and evaluates the animator.
class MotionPlayer final : public Object {
public:
    enum class UseType { Norm, StLp, All };
    struct MotionInfo {
        UseType use_type{};
        std::string motion_id;
    };

    MotionPlayer(Ref<Animator> in_animator, float in_blend_out_normalized_time);

    void Load(const std::vector<MotionInfo>& in_motion_info_list, Callback<> in_on_loaded_event = {});
    // Returns to the animator's own motion. Nothing can be played afterwards.
    void Unload();
    void Update(float in_delta_time) { _insert_anim->Update(in_delta_time); }
    // Stops the motion without calling its `in_finished_event`.
    void Stop();
    bool IsPlaying() const { return _is_playing; }

    // These functions replace the motion that is playing. A missing clip counts as finished at once.
    void PlayNormal(const std::string& in_motion_id, Callback<> in_finished_event = {});
    // Repeats a single clip until something else is played.
    void PlayLoop(const std::string& in_motion_id);
    void PlayStartWithBlend(const std::string& in_motion_id, Callback<> in_finished_event = {});
    void PlayStartLoopWithBlend(const std::string& in_motion_id, Callback<> in_finished_event = {});
    // Plays the start, the middle part once, and the end.
    void PlayStartEnd(float in_blend_in_normalized_time, const std::string& in_motion_id,
                      Callback<> in_finished_event = {});
    // Plays the start, and then repeats the middle part until something else is played. With
    // `in_finished_event`, plays the middle part once, calls back, and keeps the last pose.
    void PlayStartLoop(float in_blend_in_normalized_time, const std::string& in_motion_id,
                       Callback<> in_finished_event = {});
    void PlayEnd(const std::string& in_motion_id, Callback<> in_finished_event = {});

private:
    enum class AinmType { Norm, St, Lp, Ed };
    struct MotionData {
        UseType _use_type;
        std::string _motion_id;
        std::map<AinmType, AssetHandle<AnimationClip>> _animation_clip_handle_list;
    };

    static std::vector<MotionInfo> Merge(const std::vector<MotionInfo>& in_motion_info_list);
    Task<> TellWhenLoaded(Callback<> in_on_loaded_event);
    ClipPtr GetAnimationClip(const std::string& in_motion_id, AinmType in_anim_type) const;
    void PlayStart(float in_blend_in_normalized_time, const std::string& in_motion_id, Callback<> in_then);
    void PlayAnimation(const std::string& in_motion_id, AinmType in_anim_type, InsertAnim::Play in_play);

    bool _is_playing = false;
    std::vector<MotionData> _motion_data_list;
    Own<InsertAnim> _insert_anim = Make<InsertAnim>();
    float _blend_out_normalized_time;
    LatestRequest _load;
};

}
