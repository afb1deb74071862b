#pragma once

#include "game/battle/flow/TimeLimitBattleContext.h"

namespace solvane {

class DailyQuestBattleUI;

// A daily quest's battle: one group, or waves of which each comes once the last has gone.
class TimeLimitEnemyCountBattleContext final : public TimeLimitBattleContext {
public:
    // There are no waves when their number is 0.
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
    // The clock stands still while nobody can fight.
    void UpdateUI() override;

private:
    Task<> NextWave();
    bool IsNextLoading() const { return next_wave && !next_wave.IsDone(); }

    const Ref<DailyQuestBattleUI> daily_quest_battle_ui;
    const int wave_max;
    int wave_now = 1;
    Task<> next_wave;
};

class TimeLimitBattleContextComponent final : public TimeLimitStarter {
public:
    // Its enemies come one by one, each that much stronger than the one before.
    bool wave_flag = false;
    float magnification = 0.1f;

protected:
    Task<Own<BattleContext>> CreateBattleContext(int in_generate_id) override;
};

}
