#pragma once

#include "game/battle/rules/coop/CoopWaves.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Creates further waves during the battle, when the host announces them. Their enemies fade in.
class ReinforcementMCCreateEnemyComponent final : public RuleComponent {
public:
    ReinforcementMCCreateEnemyComponent()
        : RuleComponent(BattleComponentType::Playable | BattleComponentType::Start | BattleComponentType::End,
                        Priority::High) {}

    // Set by the object's template in content/: seconds from each wave to the next, and the default for waves
    // without an entry.
    std::vector<ReinforcementEnemyTimeData> add_enemy_time;
    int default_add_enemy_time = 30;

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    Task<> Enter() override;
    void PlayableUpdate(float in_delta_time) override;
    Task<> Exit() override;

private:
    void NextWaveBattleStart(float in_wave_start_time);
    bool IsNextCreateEnemyGroup() const;
    Task<> CreateWave(uint8_t in_wave_num);
    // Creates each wave that the host announces from now on, and those that it has announced already.
    void FollowWaves();
    // For a client that is late: creates the waves that the others are fighting already.
    Task<> CatchUp();
    // Creates a wave that the host has announced. Waits until this client has created the earlier waves,
    // because each wave sets `battle_enemy_group_id`.
    Task<> Follow(uint8_t wave);
    // Begins the fight against the newest wave on this client.
    void StartFight();

    Ref<BattleContextDataBase> data;
    Ref<IMultiCoopWaveData> waves;
    Own<CoopWaves> maker;
    // Whether this client is creating a wave.
    bool is_creating = false;
    // Whether FollowWaves has been called.
    bool is_following = false;
    // Counts the waves that the host has begun.
    int begun_waves = 0;
};

}
