#include "game/battle/flow/BattleMusic.h"

#include "engine/scene/Scene.h"
#include "game/core/SoundManager.h"

namespace solvane {

static Ref<SoundSource> FieldMusic() {
    SceneObject* object = FindObject("MapBGM");
    return object ? object->Get<SoundSource>() : nullptr;
}

void BattleMusic::Play(const BattleBGMData& in_data) {
    const auto sound = SoundManager::instance();
    if (!std::exchange(is_playing, true)) {
        const auto& playing = sound->GetPlayingInfo();
        if (!playing.address.empty() && !playing.cueName.empty())
            bgm_info = playing;
        else if ((bgm_object = FieldMusic()))
            bgm_object->player.Stop();
    }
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
    bgm_info.reset();
    bgm_object = nullptr;
}

}
