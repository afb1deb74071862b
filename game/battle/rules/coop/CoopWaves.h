#pragma once

#include "game/battle/rules/BattleContextData.h"

namespace solvane {
class MultiplayEnemyController;
}

namespace solvane::Battle::BattleContext {

// Makes the waves of a co-op battle. Every game has enemies of its own, made in the same order, so that one
// user id names an enemy in all of them; the host's decide, and the others follow.
class CoopWaves final : public Object {
public:
    explicit CoopWaves(Ref<BattleContextDataBase> in_context_data)
        : data(std::move(in_context_data)), waves(data.As<IMultiCoopWaveData>()) {}

    // For the host: makes the wave, calls on the others to do so, and begins it when all have.
    Task<> Lead(uint8_t in_wave_num);
    // For the others, when they are called.
    Task<> Follow(uint8_t in_wave_num);

private:
    Task<> LeadAll(uint8_t wave_num);
    Task<> FollowOne(uint8_t wave_num);
    Task<> Create(uint8_t wave_num);
    static Task<> Bind(std::vector<Ref<MultiplayEnemyController>> enemies, Ref<ITargetEnemyList> targets);
    // Without all of its enemies nobody can go on: the player is told, and leaves.
    Task<> OrLeave(Task<> step);

    const Ref<BattleContextDataBase> data;
    const Ref<IMultiCoopWaveData> waves;
};

}
