#pragma once

#include "game/data/MasterTable.h"

namespace solvane {

struct ArenaEnemyMasterData;
struct ArenaTicketGradeMasterData;
struct EnemyDataMasterData;
struct EnemyStatusMasterData;
struct MultiCoopEnemyGroupMasterData;
struct MultiCoopEnemyLotteryMasterData;
struct MultiCoopQuestGroupMasterData;
struct MultiCoopQuestMasterData;
struct MultiCoopRankMasterData;

// Queries on enemies, the arena and co-op quests; a part of MasterDataAccessor.
class EnemyTables {
public:
    MasterRow<EnemyStatusMasterData> GetEnemyStatusMaster(int in_key) const;
    MasterRow<EnemyDataMasterData> GetEnemyData(int in_key) const;
    MasterRow<ArenaTicketGradeMasterData> GetArenaTicketGradeMasterData(int in_grade) const;
    MasterRow<ArenaEnemyMasterData> GetArenaEnemyMasterData(int in_arena_enemy_id) const;
    MasterRow<MultiCoopQuestMasterData> GetMultiCoopQuestMasterData(int in_id) const;
    MasterRows<MultiCoopQuestMasterData> GetMultiCoopQuestMasterDataGroup(int in_group_id) const;
    MasterRow<MultiCoopQuestGroupMasterData> GetMultiCoopQuestGroupMasterData(int in_id) const;
    MasterRows<MultiCoopRankMasterData> GetMultiCoopRankMasterDatas(int in_id) const;
    MasterRows<MultiCoopEnemyGroupMasterData> GetMultiCoopEnemyGroupMasterData(int in_id) const;
    MasterRows<MultiCoopEnemyLotteryMasterData> GetMultiCoopEnemyLotteryMasterData(int in_id,
                                                                                   int in_wave) const;
    MasterRows<MultiCoopEnemyLotteryMasterData> GetMultiCoopEnemyLotteryMasterData(int in_id) const;
    // The enemy's stats for the second and later HP gauges: all rows of the enemy except the first.
    MasterRows<EnemyStatusMasterData> GetNextHpGaugeEnemyStatusMasterList(int in_key) const;
    // Ids without a row are logged and skipped.
    MasterRows<ArenaEnemyMasterData>
    GetArenaEnemyMasterDatas(const std::vector<int>& in_arena_enemy_ids) const;
    // The best rank for clearing a quest in the time `in_time`; null if this is too long for every rank.
    MasterRow<MultiCoopRankMasterData> GetMultiCoopRankMasterData(int in_rank_group_id, int in_time) const;
    MasterRow<MultiCoopRankMasterData> GetLowestMultiCoopRankMasterData(int in_rank_group_id) const;
    // Returns the first icon in the table if there is none for the rank.
    std::string GetRankIconAddresableName(int in_rank) const;
    // 0 for a quest without waves.
    uint8_t GetMultiCoopQuestWaveMax(int in_id) const;
    int GetMultiCoopEnemyPoint(int in_multi_coop_quest_id, int in_enemy_id) const;
};

}
