#pragma once

#include "game/battle/ui/EnemyCountUI.h"
#include "game/battle/ui/TimerUI.h"
#include "game/ui/Digits.h"

namespace solvane {

// The additional HUD elements in battles of event quests: time, enemies and points.
class EventQuestBattleUI final : public Behaviour {
public:
    Ref<EnemyCountUI> enemy_count_ui;
    Ref<TimerUI> timer_ui;
    Ref<RecoveryTimerUI> recovery_timer_ui;
    Ref<EventPointUI> event_point_ui;

protected:
    void OnCreate() override {
        event_point_ui->SetEventPoint(0);
        recovery_timer_ui->object().SetActive(false);
    }
};

}
