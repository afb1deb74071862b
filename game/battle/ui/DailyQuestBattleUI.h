#pragma once

#include "game/battle/ui/EnemyCountUI.h"
#include "game/battle/ui/TimerUI.h"
#include "game/world/FieldObject.h"

namespace solvane {

// The time and the enemies of a quest's battle, both hidden until somebody sets them. In a daily quest there
// is no way home and no map.
class DailyQuestBattleUI final : public Behaviour {
public:
    static constexpr const char* address = "DailyQuestMenu/DailyQuestBattleUI";
    using Enemies = std::vector<Ref<FieldObject>>;

    // Set by the template.
    Ref<TimerUI> timer_ui;
    Ref<EnemyCountUI> enemy_count_ui;

    void SetTimer(float in_time, Callback<> in_time_up_action);
    // Counts who of them is left; in a row of waves, those who have still to come.
    void SetEnemyCount(std::function<Enemies()> in_enemies, int in_wave_count);
    void SetEnemyCount(int in_count);
    // Once a frame, by the battle's rules.
    void DailyQuestBattleUIUpdate();

protected:
    void OnCreate() override;

private:
    std::function<int()> enemy_count;
};

}
