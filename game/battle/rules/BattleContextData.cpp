/*
 * Searches and edits the lists in the data that a battle's rules share, such as targets, waves and
 * reported deaths. Lookups that find nothing return null, 0 or an empty string instead of failing.
 * For event co-op battles, the waves and the time limit are filled in each time the data is
 * requested.
 */
#include "game/battle/rules/BattleContextData.h"

#include "engine/core/Ranges.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/multiplayer/core/MultiRoom.h"

namespace solvane::Battle::BattleContext {

void ITargetEnemyList::RemoveTarget(const Ref<EnemyController>& in_remove_enemy) {
    auto found = std::ranges::find(target_list, in_remove_enemy);
    if (found != target_list.end()) target_list.erase(found);
}

// The pointer leads into `wave_data_list` and becomes invalid when that list is replaced or
// reallocated.
const ClientAPI::MultiCoopWaveData* IMultiCoopWaveData::GetMultiCoopWaveData(int in_wave_num) const {
    auto wave = std::ranges::find(wave_data_list, in_wave_num, &ClientAPI::MultiCoopWaveData::waveNum);
    return wave != wave_data_list.end() ? &*wave : nullptr;
}

int IMultiCoopWaveData::GetMaxWaveNum() const {
    int highest = 0;
    for (const auto& wave : wave_data_list)
        highest = std::max(highest, int(wave.waveNum));
    return highest;
}

float IMultiCoopWaveData::GetNextCreateEnemyGroupTime(int in_wave_num) const {
    // With entries of 30 seconds for wave 0 and 45 for wave 2, wave 2 gives 45 and wave 3 falls
    // back to 30.
    for (int wave : {in_wave_num, 0}) {
        auto entry =
            std::ranges::find(reinforcement_enemy_time_data_list, wave, &ReinforcementEnemyTimeData::wave);
        if (entry != reinforcement_enemy_time_data_list.end()) return float(entry->time);
    }
    return 0;
}

std::string IBattleLogData::GetLogText() {
    if (log.empty()) return "";
    std::string oldest = std::move(log.front());
    log.pop_front();
    return oldest;
}

bool IEnemyDeadCountData::AddEnemyDeadId(std::string in_enemy_ser_id, int in_id) {
    Data dead = {std::move(in_enemy_ser_id), in_id};
    // Both the string and the number must match: after ("a", 1), a second ("a", 1) is refused, but
    // ("a", 2) is added.
    if (!dead.enemy_user_id.empty() && Contains(dead_enemy_id_list, dead)) return false;
    dead_enemy_id_list.push_back(std::move(dead));
    return true;
}

Ref<BattleContextDataBase> EMultiCoopBattleContextDataComponent::GetBattleContextData() {
    data->wave_data_list = MultiRoom::OfBattle().wave_list;
    data->time_limit = float(MasterDataAccessor::instance()
                                 ->GetMultiCoopQuestMasterData(GameDataAccessor::instance()->game->quest_id)
                                 ->timeLimit);
    return data;
}

}
