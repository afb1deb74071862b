#pragma once

#include "game/net/api/PlayerRecords.h"

// What a field holds and how its quests go on, as the server tells it.
namespace solvane::ClientAPI {

struct EnemyDataAPI {
    int generateId = 0;
    std::vector<int> enemyIds;
    int isEnd = 0;
    FIELDS(EnemyDataAPI, generateId, enemyIds, isEnd)
};

struct FieldObjectDataAPI {
    int generateId = 0;
    std::vector<ItemData> itemDatas;
    int isEnd = 0;
    FIELDS(FieldObjectDataAPI, generateId, itemDatas, isEnd)
};

// A once-only object, and when it is there again.
struct IoOnceFieldGenerateIdData {
    int generateId = 0;
    int64_t nextAt = 0;
    FIELDS(IoOnceFieldGenerateIdData, generateId, nextAt)
};

// An enemy that appears once, and when it is back.
struct IoRepopEnemyData {
    int fieldId = 0;
    int generateId = 0;
    int enemyId = 0;
    int64_t repopTime = 0;
    FIELDS(IoRepopEnemyData, fieldId, generateId, enemyId, repopTime)
};

// A ticket that another player shares.
struct FriendTicketInfo {
    FriendData friendUserData;
    std::string ticketId;
    std::string createUserInfo;
    std::vector<int> enemyIdList;
    int bossEnemyId = 0;
    int getType = 0;
    bool creator = false;
    int64_t shareCnt = 0;
    int grade = 0;
    FIELDS(FriendTicketInfo, friendUserData, ticketId, createUserInfo, enemyIdList, bossEnemyId, getType,
           creator, shareCnt, grade)
};

// The people in a field who share arena tickets.
struct FieldNpcInfo {
    int fieldId = 0;
    std::vector<FriendTicketInfo> fieldNpcList;
    FIELDS(FieldNpcInfo, fieldId, fieldNpcList)
};

struct SkillUseStatus {
    int styleId = 0;
    int skillUseStatus = 0;
    FIELDS(SkillUseStatus, styleId, skillUseStatus)
};

struct BattleChallengeReward {
    int challengeIndex = 0;
    IoItemResult reward;
    FIELDS(BattleChallengeReward, challengeIndex, reward)
};

// The field as a quest needs it, and the quests that go on: how the replies to quest calls begin.
struct FieldStateReply : ApiResponseStructBase {
    std::vector<EnemyDataAPI> enemyDatas;
    std::vector<FieldObjectDataAPI> fieldObjects;
    std::vector<CurrentQuestDataAPI> currentQuestDatas;
    DERIVED_FIELDS(FieldStateReply, ApiResponseStructBase, enemyDatas, fieldObjects, currentQuestDatas)
};

}
