#include "game/battle/flow/BattleMusic.h"

#include "game/core/SoundManager.h"

namespace solvane {

void BattleMusic::Play(const BattleBGMData& in_data) {
    const auto sound = SoundManager::instance();
    const PlayingInfo& playing = sound->GetPlayingInfo();
    // True if the previous battle's music was kept: neither Restore nor StopKeptMusic was called after that
    // battle.
    const bool was_kept_playing = std::exchange(is_playing, true);
    if (was_kept_playing && playing == battle_info) earlier_battle_info = playing;
    const bool is_earlier_music_loading =
        !was_kept_playing && playing == battle_info && playing != PlayingInfo();
    // Store the current music, which Restore plays again after the battle. If Restore is still loading music
    // after the previous battle, `playing` is that battle's music. Keep the stored music then.
    if (!is_earlier_music_loading) {
        const bool is_piece = !playing.address.empty() && !playing.cueName.empty();
        bgm_info = is_piece ? std::optional(playing) : std::nullopt;
        bgm_object = is_piece ? nullptr : SoundManager::FieldMusic();
    }
    if (bgm_object) bgm_object->player.Stop();
    battle_info = {in_data.cue_name, in_data.bgm_addressables_name};
    sound->PlayStreamCRI(in_data.cue_name, in_data.bgm_addressables_name, true, true, in_data.fade_in_time);
}

void BattleMusic::Restore(const BattleBGMData& in_data) {
    if (!std::exchange(is_playing, false)) return;
    const auto sound = SoundManager::instance();
    if (bgm_info)
        sound->PlayStreamCRI(bgm_info->cueName, bgm_info->address, true, true, in_data.fade_out_time);
    else
        sound->StopCRI(true, in_data.fade_out_time);
    if (bgm_object) bgm_object->player.Start();
}

void BattleMusic::StopKeptMusic() {
    const auto sound = SoundManager::instance();
    const PlayingInfo& playing = sound->GetPlayingInfo();
    const bool is_kept = std::exchange(is_playing, false) && playing == battle_info;
    if (is_kept || playing == earlier_battle_info) sound->StopCRI(true, 1);
    earlier_battle_info.reset();
}

}
