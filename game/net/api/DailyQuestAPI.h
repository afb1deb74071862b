/*
 * Each API class ties a request struct to a reply struct through ClientAPIBase and gives the path
 * of its endpoint to the base constructor. The caller fills in the request with SetRequestParam,
 * and a private Success override then applies the reply to the game data. The two classes whose
 * replies derive from FieldStateReply declare no Success and so add no handling of their own.
 */
#pragma once

#include "game/net/api/ClientAPIBase.h"
#include "game/net/api/FieldRecords.h"

// Requests for ending battles in the field, for giving up quests, and for daily quests.
namespace solvane::ClientAPI {

struct RequestBattleEndData : ApiRequestStructBase {
    int generateId = 0;
    // The macro repeats the struct's name, its base and all its own fields, so a change to the
    // fields has to be made here too.
    DERIVED_FIELDS(RequestBattleEndData, ApiRequestStructBase, generateId)
};
struct ResponseBattleEndData : ApiResponseStructBase {
    IoItemResult reward;
    std::vector<CharacterExp> characterExpList;
    // BattleEndAPI::Success does not read this list; it applies only the reward and the
    // experience.
    std::vector<IoOnceFieldGenerateIdData> onceFieldGenerateIdDataList;
    DERIVED_FIELDS(ResponseBattleEndData, ApiResponseStructBase, reward, characterExpList,
                   onceFieldGenerateIdDataList)
};
class BattleEndAPI final : public ClientAPIBase<RequestBattleEndData, ResponseBattleEndData> {
public:
    BattleEndAPI() : ClientAPIBase("/quest/endBatle") {}
    // Hides the base overload without parameters, which is why that one is called by its qualified
    // name.
    void SetRequestParam(int in_generate_id) { ClientAPIBase::SetRequestParam().generateId = in_generate_id; }

private:
    void Success(const ResponseBattleEndData& reply) override;
};

struct RequestQuestRetire : ApiRequestStructBase {
    int questId = 0, questType = 0;
    DERIVED_FIELDS(RequestQuestRetire, ApiRequestStructBase, questId, questType)
};
// Adds no fields to FieldStateReply, so the macro gets only the two type names.
struct ResponceQuestRetire : FieldStateReply {
    DERIVED_FIELDS(ResponceQuestRetire, FieldStateReply)
};
class QuestRetireAPI final : public ClientAPIBase<RequestQuestRetire, ResponceQuestRetire> {
public:
    QuestRetireAPI() : ClientAPIBase("/quest/retire") {}
    void SetRequestParam(int in_quest_id, int in_quest_type);
};

struct RequestStartDailyQuest : ApiRequestStructBase {
    int questId = 0, partyIndex = 0;
    DERIVED_FIELDS(RequestStartDailyQuest, ApiRequestStructBase, questId, partyIndex)
};
struct ResponceStartDailyQuest : FieldStateReply {
    DERIVED_FIELDS(ResponceStartDailyQuest, FieldStateReply)
};
class StartDailyQuestAPI final : public ClientAPIBase<RequestStartDailyQuest, ResponceStartDailyQuest> {
public:
    StartDailyQuestAPI() : ClientAPIBase("/quest/daily/start") {}
    void SetRequestParam(int in_quest_id, int in_party_index);
};

struct RequestSkipDailyQuest : ApiRequestStructBase {
    // skipCount is also the number of skip tickets that Success takes from the player, since the
    // reply does not repeat it.
    int questId = 0, partyIndex = 0, skipCount = 0;
    DERIVED_FIELDS(RequestSkipDailyQuest, ApiRequestStructBase, questId, partyIndex, skipCount)
};
struct ResponceSkipDailyQuest : ApiResponseStructBase {
    std::vector<CurrentQuestDataAPI> currentQuestDatas;
    std::vector<IoItemResult> skipRewardList;
    // How many more quests the player can play or skip today, in the daily quest group of the skipped quest.
    int skipLimit = 0;
    DERIVED_FIELDS(ResponceSkipDailyQuest, ApiResponseStructBase, currentQuestDatas, skipRewardList,
                   skipLimit)
};
class SkipDailyQuestAPI final : public ClientAPIBase<RequestSkipDailyQuest, ResponceSkipDailyQuest> {
public:
    SkipDailyQuestAPI() : ClientAPIBase("/quest/daily/skip") {}
    void SetRequestParam(int in_quest_id, int in_party_index, int in_skip_count);

private:
    // Reads questId and skipCount back from the request, so the request must not be filled in anew
    // before the reply is handled.
    void Success(const ResponceSkipDailyQuest& reply) override;
};

struct RequestEndDailyQuest : ApiRequestStructBase {
    int isClear = 0;
    // Both values are 64 bits wide, so they can go beyond the limit of an int, about 2.1 billion.
    int64_t clearTime = 0, damage = 0;
    std::vector<SkillUseStatus> skillUseStatusList;
    DERIVED_FIELDS(RequestEndDailyQuest, ApiRequestStructBase, isClear, clearTime, damage, skillUseStatusList)
};
struct ResponceEndDailyQuest : ApiResponseStructBase {
    std::vector<CurrentQuestDataAPI> currentQuestDatas;
    // Two separate rewards; Success adds both of them to the game data.
    IoItemResult firstReward, questReward;
    DERIVED_FIELDS(ResponceEndDailyQuest, ApiResponseStructBase, currentQuestDatas, firstReward, questReward)
};
class EndDailyQuestAPI final : public ClientAPIBase<RequestEndDailyQuest, ResponceEndDailyQuest> {
public:
    EndDailyQuestAPI() : ClientAPIBase("/quest/daily/end") {}
    void SetRequestParam(int in_is_clear, int64_t in_clear_time, int64_t in_damage,
                         std::vector<SkillUseStatus> in_skill_use_status);

private:
    void Success(const ResponceEndDailyQuest& reply) override;
};

struct RequestRecoverTryCount : ApiRequestStructBase {
    // recoverCnt sets the price and is added to the bought tries of the group.
    int groupId = 0, recoverCnt = 0;
    DERIVED_FIELDS(RequestRecoverTryCount, ApiRequestStructBase, groupId, recoverCnt)
};
struct ResponceRecoverTryCount : ApiResponseStructBase {
    // The tries left after the recovery, not the number just bought: it overwrites remaining_num.
    int tryCount = 0;
    DERIVED_FIELDS(ResponceRecoverTryCount, ApiResponseStructBase, tryCount)
};
class DailyQuestRecoverAPI final : public ClientAPIBase<RequestRecoverTryCount, ResponceRecoverTryCount> {
public:
    DailyQuestRecoverAPI() : ClientAPIBase("/quest/daily/recover") {}
    void SetRequestParam(int in_group_id, int in_recover_count);

private:
    void Success(const ResponceRecoverTryCount& reply) override;
};

}
