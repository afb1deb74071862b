#pragma once

#include "game/battle/flow/TimeLimitBattleContext.h"

namespace solvane {

class DailyQuestBattleUI;

// A daily quest's battle against one group of enemies, or against several waves, one after the other.
class TimeLimitEnemyCountBattleContext final : public TimeLimitBattleContext {
public:
    // `in_wave_max` is 0 if there are no waves.
    TimeLimitEnemyCountBattleContext(BattleSetup in_setup, DailyQuestBattleUI& in_ui, float in_time,
                                     int in_wave_max);

    void Update(float in_delta_time) override;
    bool IsEnd() override;
    bool IsLastEnemy() override {
        return wave_now >= wave_max && !IsNextLoading() && TimeLimitBattleContext::IsLastEnemy();
    }
    bool IsLastEnemy(const BattleController& in_dead_enemy) override {
        return wave_now >= wave_max && TimeLimitBattleContext::IsLastEnemy(in_dead_enemy);
    }
    void BattleEnd(BattleResult in_result) override;

protected:
    // Updates the timer and the enemy counter. Both stand still while one side has no living fighter.
    void UpdateUI() override;

private:
    Task<> NextWave();
    bool IsNextLoading() const { return wave_creation && !wave_creation.IsDone(); }

    const Ref<DailyQuestBattleUI> daily_quest_battle_ui;
    const int wave_max;
    int wave_now = 1;
    Task<> wave_creation;
};

class TimeLimitBattleContextComponent final : public TimeLimitStarter {
public:
    // Whether the enemies come one by one, and by how much each is stronger than the one before.
    bool wave_flag = false;
    float magnification = 0.1f;

protected:
    Task<Own<BattleContext>> CreateBattleContext(int in_generate_id) override;
};

}
