/*
 * Writes one warning to the battle log shortly before each further wave. PlayableUpdate compares
 * the remaining battle time with the time of the next wave, and a flag holds back repeats until
 * the start of that wave clears it.
 */
#include "game/battle/rules/coop/ReinforcementBattleFieldLogComponent.h"

#include "game/core/LocalizeManager.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "game/multiplayer/core/NetworkUtility.h"

namespace solvane::Battle::BattleContext {

Task<> ReinforcementBattleFieldLogComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    waves = in_context_data.As<IMultiCoopWaveData>();
    log = in_context_data.As<IBattleLogData>();
    is_wave_announced = false;
    ParticipateIf(waves && log);
    co_return;
}

Task<> ReinforcementBattleFieldLogComponent::Enter() {
    MultiRoom::OfBattle().AddNextWaveStartAction({this, [this](float) { is_wave_announced = false; }});
    co_return;
}

void ReinforcementBattleFieldLogComponent::PlayableUpdate(float) {
    const float left = NetworkUtility::GetCurrentBattleTime();
    // Times count down. With the next wave at 60 and a notification time of 5, 66 seconds left
    // gives 6 and is too early, while 65 gives 5 and warns. After the last wave nothing is
    // announced.
    if (is_wave_announced || left <= 0 || waves->current_wave_num >= waves->GetMaxWaveNum() ||
        left - waves->next_create_enemy_group_time > log_notification_time)
        return;
    is_wave_announced = true;
    log->AddLogText(Text());
}

std::string ReinforcementBattleFieldLogComponent::Text() const {
    if (localize_table_name.empty() || localize_table_key.empty()) return no_localize_text;
    std::string text =
        LocalizeManager::instance()->GetLocalizedString(localize_table_name, localize_table_key);
    return text.empty() ? no_localize_text : text;
}

}
