/*
 * Fills in the requests for battles and daily quests and applies their replies to the shared game
 * data. Replies name what was gained but not what was spent, so the Success methods take the cost
 * from the request that was sent. The request must therefore stay unchanged until its reply has
 * been handled. Skipping and recovering both store the tries that are left through SetTries.
 */
#include "game/net/api/DailyQuestAPI.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"

namespace solvane::ClientAPI {

// Stores how many times the player can still play a group of daily quests today. `bought` is how many of
// these tries the player has just bought.
static void SetTries(int groupId, int remaining, int bought) {
    auto& groups = GameDataAccessor::instance()->system->daily_quest;
    auto today = std::ranges::find(groups, groupId, &DailyQuestParameter::daily_quest_group_id);
    // A group without an entry gets a new one, and insert returns its position, so the lines below
    // work for both cases.
    if (today == groups.end()) today = groups.insert(groups.end(), {.daily_quest_group_id = groupId});
    today->remaining_num = remaining;
    // The remaining tries are replaced but the bought ones add up: an entry with recover_num 1
    // that gets remaining 5 and bought 2 ends with 5 and 3.
    today->recover_num += bought;
}

void BattleEndAPI::Success(const ResponseBattleEndData& reply) {
    log::Info("BattleEndAPI:Success");
    SystemUtility::AddReward(reply.reward);
    SystemUtility::SetCharacterExp(reply.characterExpList);
}

void QuestRetireAPI::SetRequestParam(int in_quest_id, int in_quest_type) {
    // The base class must be named here, because this method hides the overload without parameters
    // that returns the request to fill in.
    RequestQuestRetire& request = ClientAPIBase::SetRequestParam();
    request.questId = in_quest_id;
    request.questType = in_quest_type;
}

void StartDailyQuestAPI::SetRequestParam(int in_quest_id, int in_party_index) {
    RequestStartDailyQuest& request = ClientAPIBase::SetRequestParam();
    request.questId = in_quest_id;
    request.partyIndex = in_party_index;
}

void SkipDailyQuestAPI::SetRequestParam(int in_quest_id, int in_party_index, int in_skip_count) {
    RequestSkipDailyQuest& request = ClientAPIBase::SetRequestParam();
    request.questId = in_quest_id;
    request.partyIndex = in_party_index;
    request.skipCount = in_skip_count;
}

void SkipDailyQuestAPI::Success(const ResponceSkipDailyQuest& reply) {
    SystemUtility::ConsumeItem(GameDefine::ITEM_DAILY_QUEST_SKIP_TICKET, requestParam().skipCount);
    for (const IoItemResult& reward : reply.skipRewardList)
        SystemUtility::AddReward(reward);
    // The reply gives no group, so it is looked up from the quest. If the quest is unknown, the
    // stored tries stay as they are. A skip buys no tries, hence the 0.
    if (auto quest = MasterDataAccessor::instance()->GetDailyQuestMaster(requestParam().questId))
        SetTries(quest->dailyQuestGroupId, reply.skipLimit, 0);
}

void EndDailyQuestAPI::SetRequestParam(int in_is_clear, int64_t in_clear_time, int64_t in_damage,
                                       std::vector<SkillUseStatus> in_skill_use_status) {
    RequestEndDailyQuest& request = ClientAPIBase::SetRequestParam();
    request.isClear = in_is_clear;
    request.clearTime = in_clear_time;
    request.damage = in_damage;
    request.skillUseStatusList = std::move(in_skill_use_status);
}

void EndDailyQuestAPI::Success(const ResponceEndDailyQuest& reply) {
    SystemUtility::AddReward(reply.firstReward);
    SystemUtility::AddReward(reply.questReward);
}

void DailyQuestRecoverAPI::SetRequestParam(int in_group_id, int in_recover_count) {
    RequestRecoverTryCount& request = ClientAPIBase::SetRequestParam();
    request.groupId = in_group_id;
    request.recoverCnt = in_recover_count;
}

void DailyQuestRecoverAPI::Success(const ResponceRecoverTryCount& reply) {
    // Each recovery has the same price, so a recoverCnt of 3 costs three times
    // DAILY_QUEST_CHARENGE_PRICE.
    SystemUtility::ConsumeStone(requestParam().recoverCnt * GameDefine::DAILY_QUEST_CHARENGE_PRICE);
    SetTries(requestParam().groupId, reply.tryCount, requestParam().recoverCnt);
}

}
