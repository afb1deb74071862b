#pragma once

#include "game/battle/rules/BattleContextController.h"

namespace solvane::Battle::BattleContext {

// The rules of a battle, put together from the RuleComponents of the object that starts it.
class BattleContext2 : public IEventBattleEnd {
public:
    BattleContext2(Ref<BattleContextDataBase> in_data, BattleContextController::Components in_context_comps);

    // Called before `Enter`, for each retry too.
    Task<> Init();
    Task<> Enter() override;
    void Update(float in_delta_time) override;
    Task<> TaskExit() { return context_comp_controller->Exit(); }
    void Exit() override { TaskExit().Forget(); }
    // Returns BattleResult::None until the battle has a result, and always if `i_battle_end_event` is null.
    BattleResult GetBattleResult() const {
        return i_battle_end_event ? i_battle_end_event->result : BattleResult::None;
    }
    void BattleEnd(BattleResult is_battle_end) override;
    // True as soon as a rule reports the victory, even if the result isn't stored yet.
    bool IsWon() const { return context_comp_controller->Result() == BattleResult::Clear; }
    // Tells the IBattleRetryComponents to restore the battle.
    void Retry();

    bool IsLastEnemy() override { return !LivesBesides(nullptr); }
    bool IsLastEnemy(const BattleController& in_dead_enemy) override { return !LivesBesides(&in_dead_enemy); }
    bool IsLastHitStop(EnemyType is_enemy_type) override;
    void PlayLastHit(LastHit in_last_hit, Callback<bool> in_end_acion) override;
    int GetBattleEnemyGroupId() const override { return data->battle_enemy_group_id; }
    Task<bool> Pause(Callback<> in_close_action) override;
    bool IsPause() const override { return i_pause_data && i_pause_data->is_pause; }

    void DebugBattleEnd() override { DebugBattleEnd(true); }
    void DebugBattleEnd(bool is_clear);
    void PlayerDead() override;

private:
    bool LivesBesides(const BattleController* in_dead_enemy) const;

    const Ref<BattleContextDataBase> data;
    const Ref<IPauseData> i_pause_data;
    const Ref<IBattleEndEvent> i_battle_end_event;
    const Ref<ITargetEnemyList> i_target_enemy_list;
    // Shows the death of a boss or of the last enemy in slow motion. Null if the battle has no such scene.
    Ref<ILastHitComponent> last_hit_comp;
    Own<BattleContextController> context_comp_controller;
};

// Creates and starts a battle. The battle's rules and data are other components of the same object.
class BattleContextComponent2 : public Behaviour {
public:
    // Returns null if the object has no IBattleContextDataComponent.
    Own<BattleContext2> CreateBattleContext();
    Own<BattleContext2> CreateBattleContext(Ref<BattleContextDataBase> in_context_data);
    virtual bool StartBattle(Own<BattleContext2> in_context);
};

}
