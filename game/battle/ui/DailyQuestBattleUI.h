#pragma once

#include "game/battle/ui/EnemyCountUI.h"
#include "game/battle/ui/TimerUI.h"
#include "game/world/FieldObject.h"

namespace solvane {

// Shows the remaining time and the number of enemies in a quest's battle. Both are hidden until they are set.
// In daily quests it also hides the HUD's buttons for home and the map.
class DailyQuestBattleUI final : public Behaviour {
public:
    static constexpr const char* address = "DailyQuestMenu/DailyQuestBattleUI";
    using Enemies = std::vector<Ref<FieldObject>>;

    // Set by the object's template in content/.
    Ref<TimerUI> timer_ui;
    Ref<EnemyCountUI> enemy_count_ui;

    void SetTimer(float in_time, Callback<> in_time_up_action);
    // Shows how many of the enemies are left. If `in_wave_count` isn't 0, the number includes the enemies of
    // later waves.
    void SetEnemyCount(std::function<Enemies()> in_enemies, int in_wave_count);
    void SetEnemyCount(int in_count);
    // Called in every frame by the battle's context.
    void DailyQuestBattleUIUpdate();

protected:
    void OnCreate() override;

private:
    std::function<int()> enemy_count;
};

}
