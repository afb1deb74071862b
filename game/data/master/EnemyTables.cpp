/*
 * Looks up enemies, arena drops and co-op quests in table objects that live at file level and are
 * shared by the methods. The co-op tables form a chain: a quest has a rank group for its clear
 * times and lottery rows for its waves, and each lottery row names an enemy group whose rows list
 * the enemies. Nothing is drawn at random here; the methods only return the candidates. The HP
 * gauge list and the wave count depend on the order of rows in their tables, so reordering those
 * rows changes the results.
 */
#include "game/data/master/EnemyTables.h"

#include "game/data/GameClock.h"
#include "game/data/master/EnemyRows.h"

namespace solvane {
namespace {

MasterTable<EnemyStatusMasterData> enemy_status("EnemyStatusMaster");
MasterTable<EnemyDataMasterData> enemy_data("EnemyDataMaster");
MasterTable<ArenaTicketGradeMasterData> arena_ticket_grade("ArenaTicketGradeMaster");
MasterTable<ArenaEnemyMasterData> arena_enemy("ArenaEnemyMaster");
MasterTable<MultiCoopQuestMasterData> multi_coop_quest_master("MultiCoopQuestMaster");
MasterTable<MultiCoopQuestGroupMasterData> multi_coop_quest_group_master("MultiCoopQuestGroupMaster");
MasterTable<MultiCoopRankMasterData> multi_coop_rank_master("MultiCoopRankMaster");
MasterTable<MultiCoopRankIconMasterData> multi_coop_rank_icon_master("MultiCoopRankIconMaster");
MasterTable<MultiCoopEnemyGroupMasterData> multi_coop_enemy_group_master("MultiCoopEnemyGroupMaster");
MasterTable<MultiCoopEnemyLotteryMasterData> multi_coop_enemy_lottery_master("MultiCoopEnemyLotteryMaster");
MasterTable<MultiCoopEnemyPointMasterData> multi_coop_enemy_point_master("MultiCoopEnemyPointMaster");
MasterTable<MultiCoopEventClearTimePointMasterData>
    multi_coop_event_clear_time_point("MultiCoopEventClearTimePointMaster");

}

// An enemy can have several status rows under one id, one for each HP gauge. This gives the first,
// and GetNextHpGaugeEnemyStatusMasterList gives the rest.
MasterRow<EnemyStatusMasterData> EnemyTables::GetEnemyStatusMaster(int in_key) const {
    return enemy_status.First<&EnemyStatusMasterData::enemy_id>(in_key);
}

MasterRow<EnemyDataMasterData> EnemyTables::GetEnemyData(int in_key) const {
    return enemy_data.First<&EnemyDataMasterData::enemy_id>(in_key);
}

MasterRow<ArenaTicketGradeMasterData> EnemyTables::GetArenaTicketGradeMasterData(int in_grade) const {
    return arena_ticket_grade.First<&ArenaTicketGradeMasterData::grade>(in_grade);
}

MasterRow<ArenaEnemyMasterData> EnemyTables::GetArenaEnemyMasterData(int in_arena_enemy_id) const {
    return arena_enemy.First<&ArenaEnemyMasterData::arenaEnemyId>(in_arena_enemy_id);
}

MasterRow<MultiCoopQuestMasterData> EnemyTables::GetMultiCoopQuestMasterData(int in_id) const {
    return multi_coop_quest_master.First<&MultiCoopQuestMasterData::multiCoopQuestId>(in_id);
}

MasterRows<MultiCoopQuestMasterData> EnemyTables::GetMultiCoopQuestMasterDataGroup(int in_group_id) const {
    return multi_coop_quest_master.All<&MultiCoopQuestMasterData::multiCoopQuestGroupId>(in_group_id);
}

// Searches by `mcqgId`, the id of the row itself. GetMultiCoopQuestMasterDataGroup expects
// `multiCoopQuestGroupId` instead, so the two ids aren't interchangeable.
MasterRow<MultiCoopQuestGroupMasterData> EnemyTables::GetMultiCoopQuestGroupMasterData(int in_id) const {
    return multi_coop_quest_group_master.First<&MultiCoopQuestGroupMasterData::mcqgId>(in_id);
}

MasterRows<MultiCoopRankMasterData> EnemyTables::GetMultiCoopRankMasterDatas(int in_id) const {
    return multi_coop_rank_master.All<&MultiCoopRankMasterData::rankGroupId>(in_id);
}

// `in_id` is an enemy group id, such as the one in a lottery row. The list has one row for each
// member of the group.
MasterRows<MultiCoopEnemyGroupMasterData> EnemyTables::GetMultiCoopEnemyGroupMasterData(int in_id) const {
    return multi_coop_enemy_group_master.All<&MultiCoopEnemyGroupMasterData::enemyGroupId>(in_id);
}

// Returns the enemy groups that can appear in one wave, with their weights. The choice between
// them is left to the caller.
MasterRows<MultiCoopEnemyLotteryMasterData>
EnemyTables::GetMultiCoopEnemyLotteryMasterData(int in_id, int in_wave) const {
    return multi_coop_enemy_lottery_master
        .All<&MultiCoopEnemyLotteryMasterData::multiCoopQuestId, &MultiCoopEnemyLotteryMasterData::waveNum>(
            in_id, in_wave);
}

MasterRows<MultiCoopEnemyLotteryMasterData> EnemyTables::GetMultiCoopEnemyLotteryMasterData(int in_id) const {
    return multi_coop_enemy_lottery_master.All<&MultiCoopEnemyLotteryMasterData::multiCoopQuestId>(in_id);
}

// Skips the first row, which belongs to the gauge that the enemy starts with, and keeps the others
// in table order. Three rows give the second and third; one row or none gives an empty list.
MasterRows<EnemyStatusMasterData> EnemyTables::GetNextHpGaugeEnemyStatusMasterList(int in_key) const {
    auto rows = enemy_status.All<&EnemyStatusMasterData::enemy_id>(in_key);
    MasterRows<EnemyStatusMasterData> next;
    for (size_t gauge = 1; gauge < rows.size(); ++gauge)
        next.push_back(rows[gauge]);
    return next;
}

// Takes one row for each id, in the order of the ids, and repeats a row if its id is repeated. An
// id without a row is logged and left out, so the result can be shorter than the input and its
// positions may not line up with it.
MasterRows<ArenaEnemyMasterData>
EnemyTables::GetArenaEnemyMasterDatas(const std::vector<int>& in_arena_enemy_ids) const {
    MasterRows<ArenaEnemyMasterData> rows;
    for (int id : in_arena_enemy_ids) {
        if (auto row = GetArenaEnemyMasterData(id))
            rows.push_back(row);
        else
            log::Warning("ArenaEnemyMasterData not found : arena_enemy_id = {0}", id);
    }
    return rows;
}

// Finds the tightest time limit that still covers `in_time`. With limits 60, 120 and 180, a time
// of 90 fails the first, takes 120 and rejects 180 as longer; a time of exactly 120 also gets 120.
// A time of 181 gives null. If two rows have the same limit, the later one wins because of the
// `<=`.
MasterRow<MultiCoopRankMasterData> EnemyTables::GetMultiCoopRankMasterData(int in_rank_group_id,
                                                                           int in_time) const {
    MasterRow<MultiCoopRankMasterData> best;
    for (auto row : GetMultiCoopRankMasterDatas(in_rank_group_id))
        if (row->clearTime >= in_time && (!best || row->clearTime <= best->clearTime)) best = row;
    return best;
}

// Treats the longest clear time as the lowest rank and doesn't look at the `rank` column. Among
// equal times the first row stays, and an empty group gives null.
MasterRow<MultiCoopRankMasterData> EnemyTables::GetLowestMultiCoopRankMasterData(int in_rank_group_id) const {
    MasterRow<MultiCoopRankMasterData> longest;
    for (auto row : GetMultiCoopRankMasterDatas(in_rank_group_id))
        if (!longest || row->clearTime > longest->clearTime) longest = row;
    return longest;
}

std::string EnemyTables::GetRankIconAddresableName(int in_rank) const {
    auto row = multi_coop_rank_icon_master.First<&MultiCoopRankIconMasterData::rank>(in_rank);
    // An unknown rank gets the icon of the table's first row, so that row also serves as the
    // default. The name is empty only if there is no row at all.
    if (!row) row = multi_coop_rank_icon_master.At(0);
    return row ? row->iconAddresableName : "";
}

// Reads the wave number of the last lottery row instead of searching for the highest, so a quest's
// rows must be in rising order of wave. Rows for waves 1, 1, 2 and 3 give 3, and a quest without
// rows gives 0.
uint8_t EnemyTables::GetMultiCoopQuestWaveMax(int in_id) const {
    auto rows = GetMultiCoopEnemyLotteryMasterData(in_id);
    return rows.empty() ? 0 : rows.back()->waveNum;
}

// Points depend on the quest as well as the enemy, so the same enemy can be worth different
// amounts in two quests. A pair that isn't in the table is worth 0.
int EnemyTables::GetMultiCoopEnemyPoint(int in_multi_coop_quest_id, int in_enemy_id) const {
    using Row = MultiCoopEnemyPointMasterData;
    auto row = multi_coop_enemy_point_master.First<&Row::multiCoopQuestId, &Row::enemyId>(
        in_multi_coop_quest_id, in_enemy_id);
    return row ? row->point : 0;
}

}
