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
    // The rows after an enemy's first: what it becomes when a gauge is emptied.
    MasterRows<EnemyStatusMasterData> GetNextHpGaugeEnemyStatusMasterList(int in_key) const;
    // Ids without a row are reported and left out.
    MasterRows<ArenaEnemyMasterData>
    GetArenaEnemyMasterDatas(const std::vector<int>& in_arena_enemy_ids) const;
    // The best rank that the time still earns; none when it was too long for all.
    MasterRow<MultiCoopRankMasterData> GetMultiCoopRankMasterData(int in_rank_group_id, int in_time) const;
    MasterRow<MultiCoopRankMasterData> GetLowestMultiCoopRankMasterData(int in_rank_group_id) const;
    // The first icon for a rank that has none.
    std::string GetRankIconAddresableName(int in_rank) const;
    // 0 for a quest without waves.
    uint8_t GetMultiCoopQuestWaveMax(int in_id) const;
    int GetMultiCoopEnemyPoint(int in_multi_coop_quest_id, int in_enemy_id) const;
};

}
