#pragma once

#include "game/battle/flow/BattleSetup.h"
#include "game/core/AudioMiddlewareManager.h"

namespace solvane {

// Plays the music of battles, and then again what was heard before: also what an earlier battle had left.
class BattleMusic {
public:
    void Play(const BattleBGMData& in_data);
    void Restore(const BattleBGMData& in_data);
    // What a battle has left playing makes room for the music of the next field.
    void Leave();

private:
    using PlayingInfo = AudioMiddlewareManager::PlayingInfo;
    bool is_playing = false;
    // Of the last battle.
    PlayingInfo battle_info;
    // Of an earlier one, which none has taken back.
    std::optional<PlayingInfo> left_info;
    // A piece, or the source that the field plays itself.
    std::optional<PlayingInfo> bgm_info;
    Ref<SoundSource> bgm_object;
};

}
