#pragma once

#include "game/battle/rules/coop/CoopWaves.h"
#include "game/battle/rules/coop/MultiCoopBattleContext.h"

namespace solvane {

class ChainEvent;
namespace Battle {
class MultiPlayBattleUI;
}

// A battle of several players whose session's game object leads it from wave to wave, and through its end.
// This keeps the waves' enemies, and answers how far they are.
class MultiplayBattleContext final : public BattleContext {
public:
    using Data = Battle::BattleContext::CoopBattleContextData;
    enum class CreateEnemyStatus : uint8_t { None, Create, CreateEnd };

    MultiplayBattleContext(BattleSetup in_setup, Ref<Data> in_data);

    // The battle itself begins when the session says so.
    Task<> Enter() override;
    Task<> CallEnter();
    void Update(float in_delta_time) override;
    bool IsEnd() override { return false; }
    bool IsPartyDead() override { return false; }
    // The room's time is up.
    bool IsGameOver() override;
    int GetBattleEnemyGroupId() const override { return data->battle_enemy_group_id; }
    bool IsLastEnemy() override { return false; }
    bool IsPause() const override { return false; }
    Task<> CreateEnemyGroupAI() override;
    void DebugBattleEnd() override;
    void PlayerDead() override;

    // Stopped when the result comes.
    bool is_enemy_group_ai_update = false;
    CreateEnemyStatus create_enemy_status() const { return status; }

    // The next wave: in the host's game, and in the others, which then report to it. What is left of this
    // wave from before goes.
    Task<> CreateEnemy(uint8_t in_wave_num);
    Task<> ClientCreateWaveEnemy(uint8_t in_wave_num);
    void NextWaveBattleStart();
    void DeleteWaveEnemy(uint8_t in_wave_num);
    void DeleteWaveEnemy();

    int GetSurvivalTarget() const;
    bool IsTarget() const { return GetSurvivalTarget() > 0; }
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
    const Ref<Data> data;
    const Own<Battle::BattleContext::CoopWaves> waves;
    CreateEnemyStatus status{};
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
    void AddFieldLogText(std::string in_text);

    // Once; with the seconds that were left.
    void DisplayResult(BattleResult in_result, float in_end_time);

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
