#pragma once

#include "game/net/api/PlayerRecords.h"

// Data about quests, the enemies and objects of a field, and the arena tickets that players share.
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

// A used field object or a defeated enemy, and the time at which it appears again.
struct IoOnceFieldGenerateIdData {
    int generateId = 0;
    int64_t nextAt = 0;
    FIELDS(IoOnceFieldGenerateIdData, generateId, nextAt)
};

// A defeated enemy, and the time at which the enemy appears again.
struct IoRepopEnemyData {
    int fieldId = 0;
    int generateId = 0;
    int enemyId = 0;
    int64_t repopTime = 0;
    FIELDS(IoRepopEnemyData, fieldId, generateId, enemyId, repopTime)
};

// An arena ticket that another player shares. With this ticket, the player can fight the listed enemies.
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

// The arena tickets that other players have shared, and that the NPCs in a field offer to the player.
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

// The common part of the replies to quest requests: the field's enemies and objects, and the current quests.
struct FieldStateReply : ApiResponseStructBase {
    std::vector<EnemyDataAPI> enemyDatas;
    std::vector<FieldObjectDataAPI> fieldObjects;
    std::vector<CurrentQuestDataAPI> currentQuestDatas;
    DERIVED_FIELDS(FieldStateReply, ApiResponseStructBase, enemyDatas, fieldObjects, currentQuestDatas)
};

}
