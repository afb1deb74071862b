#pragma once

#include "game/battle/flow/BattleContextComponent.h"
#include "game/battle/flow/GroupBattleContext.h"

namespace solvane {

// Against the clock of the battle's own display. These battles report no challenges, but
// achievements, which daily quests ask for.
class TimeLimitBattleContext : public GroupBattleContext {
public:
    void Update(float in_delta_time) override;
    bool IsGameOver() override;
    void CreateBattleLoseAnim(Callback<> in_end_action) override;
    void BattleEnd(BattleResult in_result) override {
        TellEnd(in_result);
        CheckAchievementCall();
    }

protected:
    TimeLimitBattleContext(BattleSetup in_setup, SceneObject& in_ui, const Ref<TimerUI>& in_timer_ui,
                           const Ref<EnemyCountUI>& in_enemy_count_ui, float in_time);
    // One frame of the clock and of the counter.
    virtual void UpdateUI();

    const Ref<TimerUI> timer_ui;
};

// What the starters of such battles share.
class TimeLimitStarter : public BattleContextComponent {
public:
    // In seconds.
    float time_count = 0;

protected:
    // Its pause menu explains the battle with texts of the table "Battle".
    BattleSetup Setup(int in_generate_id, std::string in_sub_title, std::string in_body) const;
    // Without those whom nobody knows, and who would never come.
    std::vector<int> KnownEnemies(std::vector<int> in_enemy_ids) const;
};

}
