/*
 * Loads the clips of named motions and plays them through one InsertAnim. Load merges the
 * requests, starts loading the clips of each motion and calls back when all have finished loading.
 * Every play method ends in PlayAnimation, which looks up the clip and hands it over with a
 * callback for its end. Motions of several parts are chains of such callbacks, in which the end of
 * one part starts the next. `_is_playing` stays true across a chain because each new part sets it
 * again.
 */
#include "game/world/MotionPlayer.h"

#include "engine/async/LatestRequest.h"

namespace solvane {

// A normalized time like the other blend parameters, not a number of seconds.
static constexpr float soft = 0.1f;

MotionPlayer::MotionPlayer(Ref<Animator> in_animator, float in_blend_out_normalized_time)
    : _blend_out_normalized_time(in_blend_out_normalized_time) {
    _insert_anim->Initialized(in_animator->object().name, in_animator);
    _insert_anim->Update(0);
}

// Loading motions, and merging their lists

std::vector<MotionPlayer::MotionInfo>
MotionPlayer::Merge(const std::vector<MotionInfo>& in_motion_info_list) {
    // Gives each motion id one entry, at the place of its first occurrence. StLp and All for
    // "Wave" become one entry with All, since the enum is ordered so that the larger value
    // includes the parts of the smaller. Norm uses a clip without an ending and can't be combined
    // with the others, so the first entry stays and the conflict is logged.
    std::vector<MotionInfo> merged;
    for (const MotionInfo& info : in_motion_info_list) {
        const auto same = std::ranges::find(merged, info.motion_id, &MotionInfo::motion_id);
        if (same == merged.end())
            merged.push_back(info);
        else if ((info.use_type == UseType::Norm) != (same->use_type == UseType::Norm))
            log::Info("使用種別に互換性がありません。 motion_id:{}, use_type:{} ", info.motion_id,
                      int(info.use_type));
        else
            same->use_type = std::max(same->use_type, info.use_type);
    }
    return merged;
}

void MotionPlayer::Load(const std::vector<MotionInfo>& in_motion_info_list, Callback<> in_on_loaded_event) {
    using enum AinmType;
    // Each UseType needs a row here, because `at` throws for a missing one.
    static const std::map<UseType, std::map<AinmType, const char*>> parts = {
        {UseType::Norm, {{Norm, ""}}},
        {UseType::StLp, {{St, "_st"}, {Lp, "_lp"}}},
        {UseType::All, {{St, "_st"}, {Lp, "_lp"}, {Ed, "_ed"}}}};
    _motion_data_list.clear();
    for (const auto& [use_type, motion_id] : Merge(in_motion_info_list)) {
        // This reference is valid only until the next emplace_back, which may move the elements.
        MotionData& data = _motion_data_list.emplace_back(use_type, motion_id);
        for (const auto& [part, ending] : parts.at(use_type))
            if (!motion_id.empty())
                data._animation_clip_handle_list[part] = LoadAsset<AnimationClip>(motion_id + ending);
    }
    // An empty list, or motions with empty ids, leave no clips to wait for and count as loaded.
    TellWhenLoaded(std::move(in_on_loaded_event)).Forget();
}

Task<> MotionPlayer::TellWhenLoaded(Callback<> in_on_loaded_event) {
    // The condition holds its own copy of the list, so a later Load or Unload can clear the member
    // while this one is still waiting.
    const auto is_loaded = [motions = _motion_data_list] {
        return std::ranges::all_of(motions, [](const MotionData& motion) {
            return std::ranges::all_of(motion._animation_clip_handle_list,
                                       [](const auto& clip) { return clip.second.IsDone(); });
        });
    };
    if (co_await _load.Await(Until(is_loaded)) && !IsDestroyed()) in_on_loaded_event();
}

void MotionPlayer::Unload() {
    _load.Clear();
    _motion_data_list.clear();
    _insert_anim->Dispose();
}

ClipPtr MotionPlayer::GetAnimationClip(const std::string& in_motion_id, AinmType in_anim_type) const {
    const auto motion = std::ranges::find(_motion_data_list, in_motion_id, &MotionData::_motion_id);
    if (motion == _motion_data_list.end()) {
        log::Info("モーションが見つかりませんでした。 motion_id:{}", in_motion_id);
        return nullptr;
    }
    // A clip that is still loading or has failed gives null without a log entry; only a part that
    // was never requested is logged.
    const auto clip = motion->_animation_clip_handle_list.find(in_anim_type);
    if (clip == motion->_animation_clip_handle_list.end())
        log::Info("モーションが見つかりませんでした。motion_id:{} anim_type:{}", in_motion_id,
                  int(in_anim_type));
    else if (clip->second.Status() == LoadStatus::Succeeded)
        return clip->second.Result();
    return nullptr;
}

// Playing

void MotionPlayer::PlayAnimation(const std::string& in_motion_id, AinmType in_anim_type,
                                 InsertAnim::Play in_play) {
    in_play.clip = GetAnimationClip(in_motion_id, in_anim_type);
    // Converts the share of the clip into seconds: a clip of 2 seconds with 0.25 blends out for
    // 0.5 seconds.
    if (in_play.clip) in_play.blend_out_time = in_play.clip->length * in_play.blend_out_normalized_time;
    // The flag is cleared before `end` runs, because `end` may start the next part, which sets it
    // again. In the other order, IsPlaying would be false during that part.
    in_play.end = {this, [this, end = std::move(in_play.end)] {
                       _is_playing = false;
                       end();
                   }};
    // This must come before AnimPlay: a missing clip finishes at once, and setting the flag
    // afterwards would leave it true with nothing playing.
    _is_playing = true;
    _insert_anim->AnimPlay(std::move(in_play));
}

void MotionPlayer::Stop() {
    // The callback that normally clears the flag is not called on a stop, so it is cleared here.
    _is_playing = false;
    _insert_anim->Cancel();
}

void MotionPlayer::PlayNormal(const std::string& in_motion_id, Callback<> in_finished_event) {
    PlayAnimation(
        in_motion_id, AinmType::Norm,
        {.blend_out_normalized_time = _blend_out_normalized_time, .end = std::move(in_finished_event)});
}

void MotionPlayer::PlayLoop(const std::string& in_motion_id) {
    PlayAnimation(in_motion_id, AinmType::Norm, {.loop = true});
}

void MotionPlayer::PlayStart(float in_blend_in_normalized_time, const std::string& in_motion_id,
                             Callback<> in_then) {
    // The start doesn't blend out, so that the next part can follow directly from its last pose.
    PlayAnimation(in_motion_id, AinmType::St,
                  {.blend_in_normalized_time = in_blend_in_normalized_time,
                   .no_blend_out = true,
                   .end = std::move(in_then)});
}

// Skips the middle part. The motion must be loaded with UseType::All, as StLp has no "_ed" clip
// and the end would then finish at once.
void MotionPlayer::PlayStartWithBlend(const std::string& in_motion_id, Callback<> in_finished_event) {
    PlayStart(soft, in_motion_id,
              {this, [this, in_motion_id, in_finished_event] { PlayEnd(in_motion_id, in_finished_event); }});
}

void MotionPlayer::PlayStartLoopWithBlend(const std::string& in_motion_id, Callback<> in_finished_event) {
    PlayStartLoop(soft, in_motion_id, std::move(in_finished_event));
}

void MotionPlayer::PlayStartEnd(float in_blend_in_normalized_time, const std::string& in_motion_id,
                                Callback<> in_finished_event) {
    // The callback passed here is set even if `in_finished_event` is empty, so PlayStartLoop plays
    // the middle part once instead of repeating it.
    PlayStartLoop(in_blend_in_normalized_time, in_motion_id, {this, [this, in_motion_id, in_finished_event] {
                                                                  PlayEnd(in_motion_id, in_finished_event);
                                                              }});
}

void MotionPlayer::PlayStartLoop(float in_blend_in_normalized_time, const std::string& in_motion_id,
                                 Callback<> in_finished_event) {
    PlayStart(in_blend_in_normalized_time, in_motion_id,
              {this, [this, in_motion_id, in_finished_event] {
                   // Whether there is a callback decides the mode: without one the part loops,
                   // with one it plays once and holds its pose, ready for PlayEnd.
                   PlayAnimation(in_motion_id, AinmType::Lp,
                                 {.loop = !in_finished_event,
                                  .no_blend_out = bool(in_finished_event),
                                  .end = in_finished_event});
               }});
}

// The last part of a chain, and the only one that blends out, by the share given to the
// constructor. It can also be called directly to finish a repeating middle part.
void MotionPlayer::PlayEnd(const std::string& in_motion_id, Callback<> in_finished_event) {
    PlayAnimation(
        in_motion_id, AinmType::Ed,
        {.blend_out_normalized_time = _blend_out_normalized_time, .end = std::move(in_finished_event)});
}

}
