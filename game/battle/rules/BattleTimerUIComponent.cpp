/*
 * Runs the timer widget of a battle. Init takes the time limit from the shared data and passes it
 * to Begin, and PlayableUpdate then refreshes the widget. The co-op class replaces both steps,
 * because its time comes from the room instead of the widget's own count.
 */
#include "game/battle/rules/BattleTimerUIComponent.h"

#include "game/battle/rules/BattleWidgets.h"
#include "game/battle/ui/TimerUI.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiRoom.h"

namespace solvane::Battle::BattleContext {

Task<> BattleTimerUIComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    const auto timer = in_context_data.As<ITimerUI>();
    const auto limit = in_context_data.As<IBCGameOverTimeData>();
    if (!ParticipateIf(timer && limit)) co_return;
    // A widget that is already in the shared data is used again, and a new one is stored there.
    if (!timer->timer_ui)
        timer->timer_ui =
            co_await FindBattleWidget<TimerUI>(in_context_data, timer->timer_ui_addressable_name);
    ui = timer->timer_ui;
    if (ParticipateIf(bool(ui))) Begin(limit->time_limit);
}

void BattleTimerUIComponent::Begin(float in_time_limit) {
    ui->SetTimerCount(in_time_limit);
    ui->TimerUpdate();
}

void BattleTimerUIComponent::PlayableUpdate(float) { ui->TimerUpdate(); }

void BattleTimerUIComponent::OnRemove() {
    if (ui) SceneObject::Remove(&ui->object());
}

void MultiCoopBattleTimerUIComponent::Begin(float in_time_limit) { ui->SetTimerText(in_time_limit); }

void MultiCoopBattleTimerUIComponent::PlayableUpdate(float) {
    const auto room = MultiManager::instance()->GetRoom();
    // Without a room the last text stays.
    if (!room) return;
    ui->SetTimerText(room->current_time_value);
    // Don't show the warning at 0, which may also mean that the host hasn't set the time yet.
    if (room->current_time_value > 0) ui->AlertInTime();
}

}
