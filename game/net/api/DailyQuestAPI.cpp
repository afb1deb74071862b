#include "game/net/api/DailyQuestAPI.h"

#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"

namespace solvane::ClientAPI {

void BattleEndAPI::Success(const ResponseBattleEndData&) { log::Info("BattleEndAPI:Success"); }

void QuestRetireAPI::SetRequestParam(int in_quest_id, int in_quest_type) {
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

void EndDailyQuestAPI::SetRequestParam(int in_is_clear, int64_t in_clear_time, int64_t in_damage,
                                       std::vector<SkillUseStatus> in_skill_use_status) {
    RequestEndDailyQuest& request = ClientAPIBase::SetRequestParam();
    request.isClear = in_is_clear;
    request.clearTime = in_clear_time;
    request.damage = in_damage;
    request.skillUseStatusList = std::move(in_skill_use_status);
}

void DailyQuestRecoverAPI::SetRequestParam(int in_group_id, int in_recover_count) {
    RequestRecoverTryCount& request = ClientAPIBase::SetRequestParam();
    request.groupId = in_group_id;
    request.recoverCnt = in_recover_count;
}

void DailyQuestRecoverAPI::Success(const ResponceRecoverTryCount&) {
    SystemUtility::ConsumeStone(requestParam().recoverCnt * GameDefine::DAILY_QUEST_CHARENGE_PRICE);
}

}
