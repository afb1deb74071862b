#pragma once

#include "game/battle/flow/BattleContextComponent.h"
#include "game/battle/flow/GroupBattleContext.h"

namespace solvane {

// Base class for battles with a time limit. Each subclass has its own UI, which shows the remaining time.
class TimeLimitBattleContext : public GroupBattleContext {
public:
    void Update(float in_delta_time) override;
    bool IsGameOver() override;
    void CreateBattleLoseAnim(Callback<> in_end_action) override;
    // Leaves out the steps of BattleContext::BattleEnd that are only for quests of the main story.
    void BattleEnd(BattleResult in_result) override {
        NotifyEnd(in_result);
        CheckAchievementCall();
    }

protected:
    TimeLimitBattleContext(BattleSetup in_setup, SceneObject& in_ui, const Ref<TimerUI>& in_timer_ui,
                           const Ref<EnemyCountUI>& in_enemy_count_ui, float in_time);
    // Updates the timer and the enemy counter.
    virtual void UpdateUI();

    const Ref<TimerUI> timer_ui;
};

// Base class for the components that start battles with a TimeLimitBattleContext.
class TimeLimitStarter : public BattleContextComponent {
public:
    // In seconds.
    float time_count = 0;

protected:
    // Returns the battle's settings, with two texts that explain the battle in the pause menu. `in_sub_title`
    // and `in_body` are the keys of these texts in the table "Battle".
    BattleSetup MakeTimeLimitSetup(int in_generate_id, std::string in_sub_title, std::string in_body) const;
    // Returns `in_enemy_ids` without the enemies that are in no master table. Such enemies are never spawned.
    std::vector<int> KnownEnemies(std::vector<int> in_enemy_ids) const;
};

}
