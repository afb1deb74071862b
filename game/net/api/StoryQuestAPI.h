#pragma once

#include "game/net/api/ClientAPIBase.h"
#include "game/net/api/FieldRecords.h"

namespace solvane {
struct BattleChallengeParameter;
}

// Requests that start main story quests and sub quests, and report finished steps of these quests.
namespace solvane::ClientAPI {

struct RequestStartMainStoryQuest : ApiRequestStructBase {
    int questId = 0;
    DERIVED_FIELDS(RequestStartMainStoryQuest, ApiRequestStructBase, questId)
};
struct ResponceStartMainStoryQuest : FieldStateReply {
    DERIVED_FIELDS(ResponceStartMainStoryQuest, FieldStateReply)
};
// Starts a main story quest. Also resets the results of earlier battles in the game data.
class StartMainStoryQuestAPI final
    : public ClientAPIBase<RequestStartMainStoryQuest, ResponceStartMainStoryQuest> {
public:
    StartMainStoryQuestAPI() : ClientAPIBase("/quest/main/start") {}
    void SetRequestParam(int in_quest_id) { ClientAPIBase::SetRequestParam().questId = in_quest_id; }

private:
    void Success(const ResponceStartMainStoryQuest& reply) override;
};

struct RequestUpdateMainStoryQuest : ApiRequestStructBase {
    int64_t clearTime = 0, damage = 0;
    std::vector<SkillUseStatus> skillUseStatusList;
    // The results of the battle that decide which of the quest's battle challenges are met.
    int deadMember = 3;
    bool coopSkill = false;
    int totalHp = 0;
    bool finishSpSkill = false;
    int finishCharacterId = 0;
    bool guard = true;
    DERIVED_FIELDS(RequestUpdateMainStoryQuest, ApiRequestStructBase, clearTime, damage, skillUseStatusList,
                   deadMember, coopSkill, totalHp, finishSpSkill, finishCharacterId, guard)
};
struct ResponceUpdateMainStoryQuest : FieldStateReply {
    IoItemResult firstReward, questReward;
    std::vector<CharacterExp> characterExpList;
    // A `BattleChallengeStatus` for each of the quest's challenges.
    std::vector<uint8_t> battleChallengeList;
    std::vector<BattleChallengeReward> battleChallengeRewardList;
    DERIVED_FIELDS(ResponceUpdateMainStoryQuest, FieldStateReply, firstReward, questReward, characterExpList,
                   battleChallengeList, battleChallengeRewardList)
};
class UpdateMainStoryQuestAPI final
    : public ClientAPIBase<RequestUpdateMainStoryQuest, ResponceUpdateMainStoryQuest> {
public:
    UpdateMainStoryQuestAPI() : ClientAPIBase("/quest/main/update") {}
    void SetRequestParam(int64_t in_clear_time, int64_t in_damage,
                         std::vector<SkillUseStatus> in_skill_use_status,
                         const BattleChallengeParameter& in_battle_challenge);

private:
    void Success(const ResponceUpdateMainStoryQuest& reply) override;
};

struct RequestStartSubQuest : ApiRequestStructBase {
    int questId = 0;
    DERIVED_FIELDS(RequestStartSubQuest, ApiRequestStructBase, questId)
};
struct ResponceStartSubQuest : FieldStateReply {
    DERIVED_FIELDS(ResponceStartSubQuest, FieldStateReply)
};
class StartSubQuestAPI final : public ClientAPIBase<RequestStartSubQuest, ResponceStartSubQuest> {
public:
    StartSubQuestAPI() : ClientAPIBase("/quest/sub/start") {}
    void SetRequestParam(int in_quest_id) { ClientAPIBase::SetRequestParam().questId = in_quest_id; }
};

struct RequestUpdateSubQuest : ApiRequestStructBase {
    int64_t clearTime = 0, damage = 0;
    std::vector<SkillUseStatus> skillUseStatusList;
    DERIVED_FIELDS(RequestUpdateSubQuest, ApiRequestStructBase, clearTime, damage, skillUseStatusList)
};
struct ResponceUpdateSubQuest : FieldStateReply {
    IoItemResult firstReward, questReward;
    std::vector<CharacterExp> characterExpList;
    DERIVED_FIELDS(ResponceUpdateSubQuest, FieldStateReply, firstReward, questReward, characterExpList)
};
class UpdateSubQuestAPI final : public ClientAPIBase<RequestUpdateSubQuest, ResponceUpdateSubQuest> {
public:
    UpdateSubQuestAPI() : ClientAPIBase("/quest/sub/update") {}
    void SetRequestParam(int64_t in_clear_time, int64_t in_damage,
                         std::vector<SkillUseStatus> in_skill_use_status);

private:
    void Success(const ResponceUpdateSubQuest& reply) override;
};

struct RequestSetQuestParam : ApiRequestStructBase {
    int questType = 0, questParam = 0;
    DERIVED_FIELDS(RequestSetQuestParam, ApiRequestStructBase, questType, questParam)
};
struct ResponceSetQuestParam : ApiResponseStructBase {
    std::vector<CurrentQuestDataAPI> currentQuestDatas;
    DERIVED_FIELDS(ResponceSetQuestParam, ApiResponseStructBase, currentQuestDatas)
};
class SetQuestParamAPI final : public ClientAPIBase<RequestSetQuestParam, ResponceSetQuestParam> {
public:
    SetQuestParamAPI() : ClientAPIBase("/quest/setQuestParam") {}
    void SetRequestParam(int in_quest_type, int in_quest_param);
};

}
