#pragma once

#include "game/battle/ui/EnemyCountUI.h"
#include "game/battle/ui/TimerUI.h"
#include "game/field/scene/FieldLog.h"

namespace solvane::Battle {

// The additional HUD elements in co-op battles: a timer, the number of enemies, and a log.
class MultiPlayBattleUI final : public Behaviour {
public:
    Ref<EnemyCountUI> enemy_count_ui;
    Ref<TimerUI> timer_ui;
    Ref<FieldLog> field_log;
    // Set by the object's template in content/. `waiting` is shown while other players haven't arrived yet.
    Ref<CanvasGroup> counters;
    Ref<SceneObject> waiting;
    float log_next_time = 0.3f, pushout_speed_scale = 0.4f;
    float log_time_scale = 4, log_view_time = 6;

    void BattleStart() {
        waiting->SetActive(false);
        counters->alpha = 1;
    }

protected:
    void OnCreate() override {
        waiting->SetActive(false);
        counters->alpha = 0;
        field_log->TimeSetting(log_next_time, pushout_speed_scale);
        field_log->LogTimeSetting(log_time_scale, log_view_time);
    }
    void OnFrame() override { field_log->FieldLogUpdate(); }
};

}
