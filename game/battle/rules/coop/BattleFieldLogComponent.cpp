/*
 * Moves log lines from the battle's data to the display, if both exist.
 */
#include "game/battle/rules/coop/BattleFieldLogComponent.h"

#include "game/field/scene/FieldLog.h"

namespace solvane::Battle::BattleContext {

Task<> BattleFieldLogComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    battle_ui = in_context_data.As<IBattleUIData>();
    log_data = in_context_data.As<IBattleLogData>();
    ParticipateIf(battle_ui && log_data);
    co_return;
}

Task<> BattleFieldLogComponent::Enter() {
    log_ui = battle_ui->ui_obj ? battle_ui->ui_obj->GetInChildren<FieldLog>() : nullptr;
    // Clears the Playable flag too if there is no FieldLog, so PlayableUpdate can use log_ui
    // unchecked. The next Init decides again.
    ParticipateIf(bool(log_ui));
    co_return;
}

void BattleFieldLogComponent::PlayableUpdate(float) {
    if (std::string line = log_data->GetLogText(); !line.empty()) log_ui->AddLog(std::move(line));
}

}
