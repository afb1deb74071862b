#pragma once

#include "game/battle/flow/TimeLimitBattleContext.h"
#include "game/battle/spawn/ObjectGenerator.h"

namespace solvane {

class DailyQuestBattleUI;

// Against all enemies of an arena ticket, of whom only so many stand in the field at once.
class ArenaBattleContext final : public TimeLimitBattleContext {
public:
    struct Opponents {
        // Where they come from.
        ObjectGenerator::Slot slot;
        size_t pop_num_max = 0;
        // Who still has to come.
        std::deque<int> enemy_ids;
        EnemyDeadAction enemy_dead_action;
        // How many haven't been defeated.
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
    // In the field at once.
    size_t pop_num_max = 0;

protected:
    Task<Own<BattleContext>> CreateBattleContext(int in_generate_id) override;

private:
    void EnemyDeadAction(MasterRow<EnemyDataMasterData>, Ref<EnemyController>) { --kill_num; }

    // Who hasn't been defeated.
    int kill_num = 0;
};

}
