/*
 * Looks up main, sub and daily quests, with their steps, events, restrictions and rewards, in
 * tables that live in this file. The class adds no state of its own: each method filters one table
 * by id or date, or builds on another method. Ids link the tables, so a quest row's
 * `rewardGroupId` leads to group rows, whose `rewardId` leads to the items. Of the two date
 * queries, one expects a time already in Japan and the other converts a time stamp itself.
 */
#include "game/data/master/QuestTables.h"

#include "game/data/GameClock.h"
#include "game/data/master/QuestRows.h"

namespace solvane {
namespace {

// The unnamed namespace keeps these objects local to this file, so other code reaches them through
// the methods below. QuestTables.h only forward-declares the row types; a caller that reads their
// fields must include QuestRows.h.
MasterTable<MainStoryGroupMasterData> main_story_group_master("MainStoryGroupMaster");
MasterTable<MainStoryQuestMasterData> main_story_quest_master("MainStoryQuestMaster");
MasterTable<QuestStepMasterData> quest_step("QuestStepMaster");
MasterTable<QuestEventObjectData> quest_event_object("QuestEventObjectMaster");
MasterTable<SubQuestMasterData> sub_quest("SubQuestMaster");
MasterTable<QuestRestrictionMasterData> quest_restriction_master("QuestRestrictionMaster");
MasterTable<QuestFirstRewardMasterData> quest_first_reward_master("QuestFirstRewardMaster");
MasterTable<QuestRewardGroupMasterData> quest_reward_group_master("QuestRewardGroupMaster");
MasterTable<QuestRewardTableMasterData> quest_reward_table_master("QuestRewardTableMaster");
MasterTable<DailyQuestGroupMasterData> daily_quest_group("DailyQuestGroupMaster");
MasterTable<DailyQuestMasterData> daily_quest("DailyQuestMaster");
MasterTable<DailyQuestCampaignMasterData> daily_quest_campaig("DailyQuestCampaignMaster");

}

MasterRow<MainStoryQuestMasterData> QuestTables::GetMainQuestMaster(int in_quest_id) const {
    return main_story_quest_master.First<&MainStoryQuestMasterData::mainStoryQuestId>(in_quest_id);
}

TableRows<MainStoryQuestMasterData> QuestTables::GetMainQuestMaster() const {
    return main_story_quest_master.data();
}

// A `startConditionQuestId` of 0 means that no quest comes before. If several rows have 0, the
// first one wins.
MasterRow<MainStoryQuestMasterData> QuestTables::GetNewGameMainQuestMaster() const {
    return main_story_quest_master.First<&MainStoryQuestMasterData::startConditionQuestId>(0);
}

// Searches backwards along the unlock chain: if quest 102 has `startConditionQuestId` 101, passing
// 101 returns quest 102. Passing 0 gives the same row as GetNewGameMainQuestMaster.
MasterRow<MainStoryQuestMasterData> QuestTables::GetReleaseMainQuestMasterData(int in_quest_id) const {
    return main_story_quest_master.First<&MainStoryQuestMasterData::startConditionQuestId>(in_quest_id);
}

MasterRows<MainStoryQuestMasterData> QuestTables::GetMainQuestDatas(int in_group_id,
                                                                    int in_episode_id) const {
    return main_story_quest_master
        .All<&MainStoryQuestMasterData::mainStoryGroupId, &MainStoryQuestMasterData::mainEpisodeId>(
            in_group_id, in_episode_id);
}

// Needs the group as well as the episode, since it only forwards to GetMainQuestDatas.
MasterRows<MainStoryQuestMasterData>
QuestTables::GetMainStoryQuestMasterDatasFromMainEpisodeId(int in_group_id, int in_episode_id) const {
    return GetMainQuestDatas(in_group_id, in_episode_id);
}

MasterRow<MainStoryGroupMasterData> QuestTables::GetMainStoryGroupMaster(int in_group_id) const {
    return main_story_group_master.First<&MainStoryGroupMasterData::mainStoryGroupId>(in_group_id);
}

TableRows<MainStoryGroupMasterData> QuestTables::GetMainStoryGroupMaster() const {
    return main_story_group_master.data();
}

MasterRow<QuestStepMasterData> QuestTables::GetQuestStepMaster(int in_quest_id, int in_step) const {
    return quest_step.First<&QuestStepMasterData::questId, &QuestStepMasterData::step>(in_quest_id, in_step);
}

// Gives one object even if several share the quest and step. GetQuestEventData returns those of
// all steps, so its callers must look at `step` themselves.
MasterRow<QuestEventObjectData> QuestTables::GetQuestEventMaster(int in_quest_id, int in_step) const {
    return quest_event_object.First<&QuestEventObjectData::questId, &QuestEventObjectData::step>(in_quest_id,
                                                                                                 in_step);
}

MasterRows<QuestEventObjectData> QuestTables::GetQuestEventData(int in_quest_id) const {
    return quest_event_object.All<&QuestEventObjectData::questId>(in_quest_id);
}

MasterRow<SubQuestMasterData> QuestTables::GetSubQuestMaster(int in_quest_id) const {
    return sub_quest.First<&SubQuestMasterData::subQuestId>(in_quest_id);
}

TableRows<SubQuestMasterData> QuestTables::GetSubQuestMaster() const { return sub_quest.data(); }

MasterRows<QuestRestrictionMasterData>
QuestTables::GetQuestRestrictionMasterData(int in_restriction_id) const {
    return quest_restriction_master.All<&QuestRestrictionMasterData::questRestrictionId>(in_restriction_id);
}

MasterRows<QuestFirstRewardMasterData>
QuestTables::GetQuestFirstRewardMasterData(int in_first_reward_id) const {
    return quest_first_reward_master.All<&QuestFirstRewardMasterData::firstRewardId>(in_first_reward_id);
}

// The first stage of a reward lookup: these rows hold a `rewardId` and its probability, not items.
MasterRows<QuestRewardGroupMasterData>
QuestTables::GetQuestRewardGroupMasterData(int in_reward_group_id) const {
    return quest_reward_group_master.All<&QuestRewardGroupMasterData::rewardGroupId>(in_reward_group_id);
}

MasterRows<QuestRewardTableMasterData> QuestTables::GetQuestRewardTableMasterData(int in_reward_id) const {
    return quest_reward_table_master.All<&QuestRewardTableMasterData::rewardId>(in_reward_id);
}

// Joins both reward stages and ignores the probabilities. If a group names rewards 10 and 11,
// whose rows have `rare` 0, 1 and 2, the rows with 1 and 2 are returned. A `rewardId` named twice
// in the group adds its rare rows twice.
MasterRows<QuestRewardTableMasterData> QuestTables::GetRareRewards(int in_reward_group_id) const {
    MasterRows<QuestRewardTableMasterData> rare;
    for (auto group : GetQuestRewardGroupMasterData(in_reward_group_id))
        for (auto row : GetQuestRewardTableMasterData(group->rewardId))
            if (row->rare != 0) rare.push_back(row);
    return rare;
}

MasterRow<DailyQuestGroupMasterData> QuestTables::GetDailyQuestGroupMaster(int in_group_id) const {
    return daily_quest_group.First<&DailyQuestGroupMasterData::dailyQuestGroupId>(in_group_id);
}

MasterRow<DailyQuestMasterData> QuestTables::GetDailyQuestMaster(int in_daily_quest_id) const {
    return daily_quest.First<&DailyQuestMasterData::dailyQuestId>(in_daily_quest_id);
}

MasterRows<DailyQuestMasterData> QuestTables::GetDailyQuestMasters() const { return daily_quest.AllRows(); }

std::vector<int> QuestTables::GetMainEpisodeIds(int in_group_id) const {
    std::set<int> seen;
    std::vector<int> quests;
    // `insert(...).second` is true only when the episode is new. Quests 1, 2 and 3 in episodes 1,
    // 1 and 2 therefore give {1, 3}.
    for (auto row : main_story_quest_master.All<&MainStoryQuestMasterData::mainStoryGroupId>(in_group_id))
        if (seen.insert(row->mainEpisodeId).second) quests.push_back(row->mainStoryQuestId);
    return quests;
}

std::vector<int> QuestTables::GetMainQuestIds(int in_group_id, int in_episode_id) const {
    std::vector<int> quests;
    // Keeps the first occurrence of each id and the order of the rows: 5, 6, 5 becomes 5, 6.
    for (auto row : GetMainQuestDatas(in_group_id, in_episode_id))
        if (std::ranges::find(quests, row->mainStoryQuestId) == quests.end())
            quests.push_back(row->mainStoryQuestId);
    return quests;
}

MasterRows<DailyQuestGroupMasterData> QuestTables::GetOpenDailyQuestGroupMaster(DateTime now) const {
    // IsOpen takes both the weekday and the date text from `now`, so a time from another zone
    // could open the wrong day's groups.
    return daily_quest_group.AllWhere([now](const auto& row) { return row.IsOpen(now); });
}

MasterRows<DailyQuestMasterData> QuestTables::GetDailyQuestMasters(int in_group_id) const {
    auto rows = daily_quest.All<&DailyQuestMasterData::dailyQuestGroupId>(in_group_id);
    // The order rests on `difficultyType` alone, so its numbers must rise with the difficulty.
    rows.SortBy<&DailyQuestMasterData::difficultyType>();
    return rows;
}

bool QuestTables::IsDailyCampaign(int64_t time_stamp) const {
    // The time stamp is converted once, when the lambda is created, because the campaign dates are
    // in Japanese time. One open campaign is enough, and the result is false if none is open.
    return bool(daily_quest_campaig.FirstWhere(
        [now = JapanTime(time_stamp)](const auto& row) { return row.IsOpen(now); }));
}

}
