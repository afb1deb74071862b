#pragma once

#include "game/battle/flow/BattleSetup.h"
#include "game/core/AudioMiddlewareManager.h"

namespace solvane {

// Plays a battle's music, and after the battle the earlier music again.
class BattleMusic {
public:
    void Play(const BattleBGMData& in_data);
    void Restore(const BattleBGMData& in_data);
    // Called before the field starts its own music. Stops battle music that was kept playing after its
    // battle.
    void StopKeptMusic();

private:
    using PlayingInfo = AudioMiddlewareManager::PlayingInfo;
    bool is_playing = false;
    // The music of the newest battle.
    PlayingInfo battle_info;
    // The music of an earlier battle, if it was still playing when the newest battle began.
    std::optional<PlayingInfo> earlier_battle_info;
    // The music from before the battle: either a cue, or the field's own sound source.
    std::optional<PlayingInfo> bgm_info;
    Ref<SoundSource> bgm_object;
};

}
