#pragma once

#include "game/data/MasterTable.h"

namespace solvane {

struct DailyQuestGroupMasterData;
struct DailyQuestMasterData;
struct MainStoryGroupMasterData;
struct MainStoryQuestMasterData;
struct QuestEventObjectData;
struct QuestFirstRewardMasterData;
struct QuestRestrictionMasterData;
struct QuestRewardGroupMasterData;
struct QuestRewardTableMasterData;
struct QuestStepMasterData;
struct SubQuestMasterData;

// Queries on the story campaign, sub quests and daily quests; a part of MasterDataAccessor.
class QuestTables {
public:
    MasterRow<MainStoryQuestMasterData> GetMainQuestMaster(int in_quest_id) const;
    TableRows<MainStoryQuestMasterData> GetMainQuestMaster() const;
    MasterRow<MainStoryQuestMasterData> GetNewGameMainQuestMaster() const;
    MasterRow<MainStoryQuestMasterData> GetReleaseMainQuestMasterData(int in_quest_id) const;
    MasterRows<MainStoryQuestMasterData> GetMainQuestDatas(int in_group_id, int in_episode_id) const;
    MasterRows<MainStoryQuestMasterData>
    GetMainStoryQuestMasterDatasFromMainEpisodeId(int in_group_id, int in_episode_id) const;
    MasterRow<MainStoryGroupMasterData> GetMainStoryGroupMaster(int in_group_id) const;
    TableRows<MainStoryGroupMasterData> GetMainStoryGroupMaster() const;
    MasterRow<QuestStepMasterData> GetQuestStepMaster(int in_quest_id, int in_step) const;
    MasterRow<QuestEventObjectData> GetQuestEventMaster(int in_quest_id, int in_step) const;
    MasterRows<QuestEventObjectData> GetQuestEventData(int in_quest_id) const;
    MasterRow<SubQuestMasterData> GetSubQuestMaster(int in_quest_id) const;
    TableRows<SubQuestMasterData> GetSubQuestMaster() const;
    MasterRows<QuestRestrictionMasterData> GetQuestRestrictionMasterData(int in_restriction_id) const;
    MasterRows<QuestFirstRewardMasterData> GetQuestFirstRewardMasterData(int in_first_reward_id) const;
    MasterRows<QuestRewardGroupMasterData> GetQuestRewardGroupMasterData(int in_reward_group_id) const;
    MasterRows<QuestRewardTableMasterData> GetQuestRewardTableMasterData(int in_reward_id) const;
    // The rare items among all rewards that a reward group can give.
    MasterRows<QuestRewardTableMasterData> GetRareRewards(int in_reward_group_id) const;
    MasterRow<DailyQuestGroupMasterData> GetDailyQuestGroupMaster(int in_group_id) const;
    MasterRow<DailyQuestMasterData> GetDailyQuestMaster(int in_daily_quest_id) const;
    MasterRows<DailyQuestMasterData> GetDailyQuestMasters() const;
    // Despite its name, returns the ids of quests: the first quest of each episode in the group.
    std::vector<int> GetMainEpisodeIds(int in_group_id) const;
    std::vector<int> GetMainQuestIds(int in_group_id, int in_episode_id) const;
    // The groups that are open at `now`, a time in Japan.
    MasterRows<DailyQuestGroupMasterData> GetOpenDailyQuestGroupMaster(DateTime now) const;
    // Sorted from the easiest to the hardest.
    MasterRows<DailyQuestMasterData> GetDailyQuestMasters(int in_group_id) const;
    bool IsDailyCampaign(int64_t time_stamp) const;
};

}
