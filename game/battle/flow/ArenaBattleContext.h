#pragma once

#include "game/battle/flow/TimeLimitBattleContext.h"
#include "game/battle/spawn/ObjectGenerator.h"

namespace solvane {

class DailyQuestBattleUI;

// A battle against a list of arena opponents, only some of which are in the field at the same time.
class ArenaBattleContext final : public TimeLimitBattleContext {
public:
    struct Opponents {
        // Where the opponents are spawned. All opponents belong to the enemy group `slot.generate_id`.
        ObjectGenerator::Slot slot;
        size_t pop_num_max = 0;
        // Opponents that haven't been spawned yet.
        std::deque<int> enemy_ids;
        EnemyDeadAction enemy_dead_action;
        // Returns how many opponents are undefeated.
        std::function<int()> now_enemy_count;
    };
    ArenaBattleContext(BattleSetup in_setup, DailyQuestBattleUI& in_ui, float in_time,
                       Opponents in_opponents);

    void Update(float in_delta_time) override;
    bool IsEnd() override { return opponents.now_enemy_count() == 0 && TimeLimitBattleContext::IsEnd(); }
    bool IsLastEnemy() override { return !IsMoreToCome() && TimeLimitBattleContext::IsLastEnemy(); }
    bool IsLastEnemy(const BattleController& in_dead_enemy) override {
        return !IsMoreToCome() && TimeLimitBattleContext::IsLastEnemy(in_dead_enemy);
    }
    void BattleEnd(BattleResult in_result) override;

private:
    Task<> CreateEnemy();
    bool IsComing() const { return creation && !creation.IsDone(); }
    bool IsMoreToCome() const { return IsComing() || !opponents.enemy_ids.empty(); }

    Opponents opponents;
    Task<> creation;
};

class ArenaBattleContextComponent final : public TimeLimitStarter {
public:
    // How many opponents may be in the field at the same time.
    size_t pop_num_max = 0;

protected:
    Task<Own<BattleContext>> CreateBattleContext(int in_generate_id) override;

private:
    void EnemyDeadAction(MasterRow<EnemyDataMasterData>, Ref<EnemyController>) { --kill_num; }

    // Despite its name, how many opponents are undefeated.
    int kill_num = 0;
};

}
