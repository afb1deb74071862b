#pragma once

#include "game/battle/rules/coop/CoopWaves.h"
#include "game/battle/rules/coop/MultiCoopBattleContext.h"

namespace solvane {

class ChainEvent;
class MultiplayBattleContextComponent;
namespace Battle {
class MultiPlayBattleUI;
}

// A battle of the old co-op mode. MultiplayGame starts the waves; this class holds their enemies, and says
// whether a wave is over.
class MultiplayBattleContext final : public BattleContext {
public:
    using Data = Battle::BattleContext::CoopBattleContextData;

    MultiplayBattleContext(BattleSetup in_setup, Ref<Data> in_data,
                           MultiplayBattleContextComponent& in_place);

    // Only tells the session that the battle is loaded. The session then calls CallEnter, which begins the
    // battle.
    Task<> Enter() override;
    Task<> CallEnter();
    void Update(float in_delta_time) override;
    bool IsEnd() override { return false; }
    bool IsPartyDead() override { return false; }
    int GetBattleEnemyGroupId() const override { return data->battle_enemy_group_id; }
    bool IsLastEnemy() override { return false; }
    // The last enemy of an earlier wave doesn't count, as the next wave follows.
    bool IsLastEnemy(const BattleController& in_dead_enemy) override {
        return data->current_wave_num == data->GetMaxWaveNum() &&
               solvane::BattleContext::IsLastEnemy(in_dead_enemy);
    }
    Task<> CreateEnemyGroupAI() override;
    void DebugBattleEnd() override;
    void PlayerDead() override;

    // Whether the battle has begun, and whether the enemies' group AI runs. The AI stops before the result is
    // shown.
    bool is_entered = false, is_enemy_group_ai_update = false;
    float time_max_limit() const { return data->time_limit; }
    uint8_t current_wave_num() const { return data->current_wave_num; }

    // Creates the enemies of the next wave. The host calls CreateEnemy, which also waits for the clients, and
    // the clients call ClientCreateWaveEnemy.
    Task<> CreateEnemy(uint8_t in_wave_num);
    Task<> ClientCreateWaveEnemy(uint8_t in_wave_num) { return waves->Follow(in_wave_num); }
    void NextWaveBattleStart();
    // Stops the AI and closes the pause menu, before the result is shown.
    void StopFight();

    int GetSurvivalTarget() const;
    // Whether all enemies of the final wave are dead.
    bool IsBattleEnd() const;
    bool IsNextCreateEnemyGroup() const;

    void CreateBattleGameOverAnim(Callback<> in_end_action) {
        CreateBattleTimeUpAnim(std::move(in_end_action));
    }

protected:
    // Sets auto-battle for the start of the battle: always off, because players begin with manual control.
    void SetAutoBattle() override;

private:
    // Removes the wave's remaining enemies. A new host calls this function before it starts the wave again.
    void DeleteWaveEnemy(uint8_t in_wave_num);

    const Ref<Data> data;
    const Ref<MultiplayBattleContextComponent> place;
    const Own<Battle::BattleContext::CoopWaves> waves;
};

// Starts the battle, updates the HUD, and ends the battle. The rules of the battle are further components of
// the same object.
class MultiplayBattleContextComponent final : public MultiCoopBattleContextComponent {
public:
    // Null before the first battle.
    const Ref<MultiplayBattleContext>& battle_context() const { return battle_context_; }

    Task<> StartBattle(Callback<BattleResult> in_end_action) override;
    // Sets the quest's waves, as the game server has sent them.
    void SetWaveData(std::vector<ClientAPI::MultiCoopWaveData> in_wave_data_list);
    bool IsWavaData() const { return data && !data->wave_data_list.empty(); }

    // These functions update the HUD. Before the HUD is loaded, they do nothing.
    void SetTimeLimitText(float in_time);
    void EnemyCountUpdate(int in_count);
    void SetChainCount(int in_count);

    // Shows the result; further calls do nothing. `in_end_time` is the number of seconds that were left.
    void DisplayResult(BattleResult in_result, float in_end_time);
    bool HasResult() const { return data && data->result != BattleResult::None; }

protected:
    Task<Own<BattleContext>> CreateBattleContext(int in_generate_id) override;
    void OnRemove() override;

private:
    using Controller = MultiCoopBattleContext::Controller;
    Task<> End(BattleResult result, float end_time);

    Own<MultiCoopBattleContext::Data> data;
    Own<Controller> rules;
    Ref<MultiplayBattleContext> battle_context_;
    Ref<Battle::MultiPlayBattleUI> battle_ui;
    Ref<ChainEvent> chain_event;
};

}
