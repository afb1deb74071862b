#pragma once

#include "game/battle/flow/BattleSetup.h"
#include "game/core/AudioMiddlewareManager.h"

namespace solvane {

// Plays a battle's music, and then again what was heard before it.
class BattleMusic {
public:
    // Another try finds the battle's own music and goes on remembering the field's.
    void Play(const BattleBGMData& in_data);
    void Restore(const BattleBGMData& in_data);

private:
    bool is_playing = false;
    // A piece, or the source that the field plays itself.
    std::optional<AudioMiddlewareManager::PlayingInfo> bgm_info;
    Ref<SoundSource> bgm_object;
};

}
