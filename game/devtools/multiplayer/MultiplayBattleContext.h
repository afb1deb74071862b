#pragma once

#include "game/battle/rules/coop/CoopWaves.h"
#include "game/battle/rules/coop/MultiCoopBattleContext.h"

namespace solvane {

class ChainEvent;
class MultiplayBattleContextComponent;
namespace Battle {
class MultiPlayBattleUI;
}

// A battle of several players whose session's game object leads it from wave to wave, and to its end. This
// keeps the waves' enemies, and answers how far they are.
class MultiplayBattleContext final : public BattleContext {
public:
    using Data = Battle::BattleContext::CoopBattleContextData;

    MultiplayBattleContext(BattleSetup in_setup, Ref<Data> in_data,
                           MultiplayBattleContextComponent& in_place);

    // The session hears that the place is ready, and begins the battle itself.
    Task<> Enter() override;
    Task<> CallEnter();
    void Update(float in_delta_time) override;
    bool IsEnd() override { return false; }
    bool IsPartyDead() override { return false; }
    int GetBattleEnemyGroupId() const override { return data->battle_enemy_group_id; }
    bool IsLastEnemy() override { return false; }
    // Whoever falls last in an earlier wave is followed by others.
    bool IsLastEnemy(const BattleController& in_dead_enemy) override {
        return data->current_wave_num == data->GetMaxWaveNum() &&
               solvane::BattleContext::IsLastEnemy(in_dead_enemy);
    }
    Task<> CreateEnemyGroupAI() override;
    void DebugBattleEnd() override;
    void PlayerDead() override;

    // The fight has begun; and it goes on until the result comes.
    bool is_entered = false, is_enemy_group_ai_update = false;
    float time_max_limit() const { return data->time_limit; }
    uint8_t current_wave_num() const { return data->current_wave_num; }

    // The next wave: in the host's game, which waits for the others, and in the others.
    Task<> CreateEnemy(uint8_t in_wave_num);
    Task<> ClientCreateWaveEnemy(uint8_t in_wave_num) { return waves->Follow(in_wave_num); }
    void NextWaveBattleStart();
    // The result comes, and no menu stands before it.
    void StopFight();

    int GetSurvivalTarget() const;
    // Nobody is left, and nobody will come.
    bool IsBattleEnd() const;
    bool IsNextCreateEnemyGroup() const;

    void CreateBattleGameOverAnim(Callback<> in_end_action) {
        CreateBattleTimeUpAnim(std::move(in_end_action));
    }

protected:
    // Players begin by hand.
    void SetAutoBattle() override;

private:
    // What is left of it from before.
    void DeleteWaveEnemy(uint8_t in_wave_num);

    const Ref<Data> data;
    const Ref<MultiplayBattleContextComponent> place;
    const Own<Battle::BattleContext::CoopWaves> waves;
};

// Starts it, shows how it stands, and ends it with the rules of its place.
class MultiplayBattleContextComponent final : public MultiCoopBattleContextComponent {
public:
    // None before the first battle.
    const Ref<MultiplayBattleContext>& battle_context() const { return battle_context_; }

    Task<> StartBattle(Callback<BattleResult> in_end_action) override;
    // Of the quest, as the server told it.
    void SetWaveData(std::vector<ClientAPI::MultiCoopWaveData> in_wave_data_list);
    bool IsWavaData() const { return data && !data->wave_data_list.empty(); }

    // These do nothing before the battle has a display.
    void SetTimeLimitText(float in_time);
    void EnemyCountUpdate(int in_count);
    void SetChainCount(int in_count);

    // Once; with the seconds that were left.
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
