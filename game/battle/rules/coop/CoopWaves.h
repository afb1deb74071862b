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
    static constexpr uint8_t first_wave = 1;
    // Whom to defeat among them.
    enum class Targets { None, Bosses, All };

    CoopWaves(Ref<BattleContextDataBase> in_context_data, Targets in_targets)
        : data(std::move(in_context_data)), waves(data.As<IMultiCoopWaveData>()), targets(in_targets) {}

    // For the host: makes the wave, calls on the others to do so, and begins it when all have.
    Task<> Lead(uint8_t in_wave_num);
    // For the others: when they are called to the first wave, and when they are called to any. A call that
    // comes twice counts once.
    Task<> FollowFirst();
    Task<> Follow(uint8_t in_wave_num);
    // In this game only.
    Task<> Create(uint8_t in_wave_num);

    // The enemies of a wave join the others and the fight.
    static void Join(EnemyGroupAI& in_group, int in_enemy_group_id);
    // Those of the newest wave come into sight little by little.
    Task<> ChangeEnemyAlpha() const;

private:
    Task<> LeadAll(uint8_t wave_num);
    Task<> AwaitFirstCall();
    Task<> FollowOne(uint8_t wave_num);
    Task<> Bind(std::vector<Ref<MultiplayEnemyController>> enemies);
    static void Fell(MultiplayEnemyController& enemy);
    bool IsTarget(const EnemyController& enemy) const;
    int FirstNumber(const ClientAPI::MultiCoopWaveData& wave) const;
    // For the others; false when it took too long.
    Task<bool> Await(std::function<bool()> condition) const;
    // Without all of its enemies nobody can go on: the player is told, and leaves.
    Task<> OrLeave(Task<> step);

    const Ref<BattleContextDataBase> data;
    const Ref<IMultiCoopWaveData> waves;
    const Targets targets;
    // The newest that is there.
    uint8_t ready_wave = 0;
};

}
