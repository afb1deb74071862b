#pragma once

#include "game/battle/rules/BattleContextData.h"

namespace solvane {
class MultiplayEnemyController;
}

namespace solvane::Battle::BattleContext {

// Creates the waves of a co-op battle. Every client creates the same enemies in the same order, so that each
// enemy has the same id on all clients. The host controls the enemies.
class CoopWaves final : public Object {
public:
    static constexpr uint8_t first_wave = 1;
    // Which enemies of a wave must be defeated.
    enum class Targets { None, Bosses, All };

    CoopWaves(Ref<BattleContextDataBase> in_context_data, Targets in_targets)
        : data(std::move(in_context_data)), waves(data.As<IMultiCoopWaveData>()), targets(in_targets) {}

    // For the host: creates the wave, tells the other clients to do the same, and starts the wave when all
    // are ready or the time limit for waiting is over.
    Task<> Lead(uint8_t in_wave_num);
    // For clients other than the host, which get a message from the host for each wave. `FollowFirst` waits
    // for the message about the first wave, and creates this wave. `Follow` handles the message about any
    // wave. A repeated message doesn't create the wave again.
    Task<> FollowFirst();
    Task<> Follow(uint8_t in_wave_num);
    // Creates the wave on this client.
    Task<> Create(uint8_t in_wave_num);

    // Begins the fight against a new wave: adds the wave's enemies to the group AI `in_group`, and lets these
    // enemies attack. `in_enemy_group_id` is the id that all enemies of the wave share.
    static void StartFight(EnemyGroupAI& in_group, int in_enemy_group_id);
    // Fades in the enemies of the newest wave.
    Task<> ChangeEnemyAlpha() const;

private:
    Task<> LeadAll(uint8_t wave_num);
    Task<> AwaitFirstCall();
    Task<> FollowOne(uint8_t wave_num);
    Task<> Bind(std::vector<Ref<MultiplayEnemyController>> enemies);
    static void SetHpToZero(MultiplayEnemyController& enemy);
    bool IsTarget(const EnemyController& enemy) const;
    int FirstNumber(const ClientAPI::MultiCoopWaveData& wave) const;
    // Waits until the other clients have made `condition` true. Returns false if that takes too long.
    Task<bool> Await(std::function<bool()> condition) const;
    // Runs `step`, which creates enemies. If `step` fails, an error window leads the player out of the
    // battle, because enemies would be missing.
    Task<> RunOrLeave(Task<> step);

    const Ref<BattleContextDataBase> data;
    const Ref<IMultiCoopWaveData> waves;
    const Targets targets;
    // The newest wave that has been created completely.
    uint8_t ready_wave = 0;
};

}
