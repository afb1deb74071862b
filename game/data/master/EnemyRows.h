#pragma once

#include "engine/core/DateTime.h"

namespace solvane {

struct EnemyStatusMasterData {
    int enemy_id = 0;
    std::string name;
    int costume_id = 0, style_type = 0, size = 0, enemy_skill_set_id = 0, hp = 0, atk = 0;
    int def = 0, critical = 0, critical_damage = 0, guarding_power = 0, rev_skill = 0;
    int move_agi = 0, piercing_def = 0, piercing_guarding = 0, resist_injured = 0;
    int resist_swoon = 0, rst_critical = 0, rst_skill = 0, route_id = 0;
    int guard_elevation_angle = 0, recovery_after_guard_break = 0, recovery_after_guard = 0;
    int maximum_guard_gauge = 0, guard_gauge_cost = 0, max_hp_gauge = 0, anger_check_id = 0;
    int hate = 10;
    FIELDS(EnemyStatusMasterData, enemy_id, name, costume_id, style_type, size, enemy_skill_set_id, hp, atk,
           def, critical, critical_damage, guarding_power, rev_skill, move_agi, piercing_def,
           piercing_guarding, resist_injured, resist_swoon, rst_critical, rst_skill, route_id,
           guard_elevation_angle, recovery_after_guard_break, recovery_after_guard, maximum_guard_gauge,
           guard_gauge_cost, max_hp_gauge, anger_check_id, hate)
};

// The model, voice, icon and route of an enemy.
struct EnemyDataMasterData {
    int enemy_id = 0;
    std::string bone_addressable_name;
    int costume_id = 0;
    std::string al_addressable_name;
    int route_id = 0;
    std::string battle_voice_acb;
    int facial_data_id = 0;
    std::string icon_addressable_name, weapon_addressable_name, attach_bone_name;
    int goad_skill_id = 900001;

    int another_character_id() const { return character_id; }

private:
    int character_id = 0;

public:
    FIELDS(EnemyDataMasterData, enemy_id, bone_addressable_name, character_id, costume_id,
           al_addressable_name, route_id, battle_voice_acb, facial_data_id, icon_addressable_name,
           weapon_addressable_name, attach_bone_name, goad_skill_id)
};

struct ArenaTicketGradeMasterData {
    int grade = 0, characterExp = 0, rewardGroupId = 0, consumeSharePlayReputationPoint = 0;
    int consumeRetryPoint = 0, consumeStone = 0;
    FIELDS(ArenaTicketGradeMasterData, grade, characterExp, rewardGroupId, consumeSharePlayReputationPoint,
           consumeRetryPoint, consumeStone)
};

// An item that an arena enemy drops as a reward.
struct ArenaEnemyMasterData {
    int arenaEnemyId = 0, itemType = 0, itemId = 0, itemNum = 0;
    FIELDS(ArenaEnemyMasterData, arenaEnemyId, itemType, itemId, itemNum)
};

struct MultiCoopQuestMasterData {
    int multiCoopQuestId = 0, multiCoopQuestGroupId = 0;
    std::string name;
    int firstRewardId = 0, startConditionQuestId = 0, timeLimit = 0;
    std::string explanation;
    int recommendedPower = 0, questStartFieldId = 0, rankGroupId = 0, consumeStamina = 0;
    FIELDS(MultiCoopQuestMasterData, multiCoopQuestId, multiCoopQuestGroupId, name, firstRewardId,
           startConditionQuestId, timeLimit, explanation, recommendedPower, questStartFieldId, rankGroupId,
           consumeStamina)
};

// A group of co-op quests, which is an entry of the co-op menu.
struct MultiCoopQuestGroupMasterData {
    int mcqgId = 0, multiCoopQuestGroupId = 0, itemId = 0;
    std::string appealId, imageId, backgroundId;
    int coopType = 0, staminaGroupId = 0;
    FIELDS(MultiCoopQuestGroupMasterData, mcqgId, multiCoopQuestGroupId, itemId, appealId, imageId,
           backgroundId, coopType, staminaGroupId)
};

// A rank that players can get for clearing a co-op quest quickly enough. A quest refers to a group of ranks.
struct MultiCoopRankMasterData {
    int rankGroupId = 0, rank = 0, clearTime = 0, rewardGroupId = 0;
    FIELDS(MultiCoopRankMasterData, rankGroupId, rank, clearTime, rewardGroupId)
};

struct MultiCoopRankIconMasterData {
    int rank = 0;
    std::string iconAddresableName;
    FIELDS(MultiCoopRankIconMasterData, rank, iconAddresableName)
};

// A member of a co-op enemy group.
struct MultiCoopEnemyGroupMasterData {
    int mcegId = 0, enemyGroupId = 0, enemyId = 0;
    int isBoss = 0;
    FIELDS(MultiCoopEnemyGroupMasterData, mcegId, enemyGroupId, enemyId, isBoss)
};

// An enemy group that can appear in a wave of a co-op quest, with its weight in the random choice.
struct MultiCoopEnemyLotteryMasterData {
    int mcelId = 0, multiCoopQuestId = 0;
    uint8_t waveNum = 0;
    int enemyGroupId = 0, weight = 0;
    FIELDS(MultiCoopEnemyLotteryMasterData, mcelId, multiCoopQuestId, waveNum, enemyGroupId, weight)
};

// Event points for defeating an enemy in a co-op quest.
struct MultiCoopEnemyPointMasterData {
    int multiCoopQuestId = 0, enemyId = 0, point = 0;
    FIELDS(MultiCoopEnemyPointMasterData, multiCoopQuestId, enemyId, point)
};

// The bonus points that players get for clearing an event's co-op quest within `clearTime`.
struct MultiCoopEventClearTimePointMasterData {
    int multiCoopQuestId = 0, clearTime = 0, addPoint = 0;
    FIELDS(MultiCoopEventClearTimePointMasterData, multiCoopQuestId, clearTime, addPoint)
};

}
