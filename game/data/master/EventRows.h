#pragma once

#include "engine/core/DateTime.h"

namespace solvane {

NAMED_ENUM(EventQuestType, Marathon = 1, UnionStruggle, MulitiCoop, BattleEvent)

// A period in which an event takes place.
struct EventQuestScheduleMasterData {
    int eventQuestScheduleId = 0, eventQuestId = 0;
    EventQuestType eventQuestType{};
    int challengeGroupId = 0;
    std::string openDate, closeDate, publicCloseDate;
    FIELDS(EventQuestScheduleMasterData, eventQuestScheduleId, eventQuestId, eventQuestType, challengeGroupId,
           openDate, closeDate, publicCloseDate)
};

// A battle event. In the names of many classes and tables, such an event is called a marathon.
struct BattleEventMasterData {
    int battleEventId = 0, itemId = 0, staminaGroupId = 0;
    std::string bgAddressable, topBossAddressable, catchphrase;
    int tipsGroupId = 0;
    std::string name;
    FIELDS(BattleEventMasterData, battleEventId, itemId, staminaGroupId, bgAddressable, topBossAddressable,
           catchphrase, tipsGroupId, name)
};

struct BattleEventQuestMasterData {
    int battleEventId = 0, battleQuestId = 0;
    std::string name, iconAddressable, bossAddressable;
    int startConditionQuestId = 0, startConditionEvaluation = 0;
    std::string explanation;
    int playerExp = 0, characterExp = 0, eventEnemyPointGroupId = 0, questStartFieldId = 0;
    int evaluationGroupId = 0, difficulty = 0, combatPower = 0, skipConsumeItemType = 0;
    int skipConsumeItemId = 0, maxSkip = 0, skipEvaluation = 0, consumeStamina = 0, timeLimit = 0;
    int bossLimit = 0;
    FIELDS(BattleEventQuestMasterData, battleEventId, battleQuestId, name, iconAddressable, bossAddressable,
           startConditionQuestId, startConditionEvaluation, explanation, playerExp, characterExp,
           eventEnemyPointGroupId, questStartFieldId, evaluationGroupId, difficulty, combatPower,
           skipConsumeItemType, skipConsumeItemId, maxSkip, skipEvaluation, consumeStamina, timeLimit,
           bossLimit)
};

// Points and extra seconds for a defeated enemy in a battle event.
struct EventEnemyPointMasterData {
    int eventEnemyPointGroupId = 0, index = 0, enemyId = 0, point = 0, additionalTime = 0;
    int enemyType = 0;
    FIELDS(EventEnemyPointMasterData, eventEnemyPointGroupId, index, enemyId, point, additionalTime,
           enemyType)
};

// Extra seconds in a battle event when the number of defeated enemies reaches `enemyCount`.
struct MarathonEventAdditionalTimeMasterData {
    int marathonEventAreaId = 0, enemyCount = 0, additionalTime = 0;
    FIELDS(MarathonEventAdditionalTimeMasterData, marathonEventAreaId, enemyCount, additionalTime)
};

// A rank ("evaluation") in a battle event, with its rewards. `point` is the rank's upper limit: players with
// `point` or more points get the next higher rank, if there is one.
struct MarathonEventEvaluationMasterData {
    int evaluationGroupId = 0, evaluationTypeId = 0, point = 0, evaluationRewardGroupId = 0;
    int rareDropProbability = 0, rareDropRewardGroupId = 0, dropProbability = 0;
    int dropRewardGroupId = 0, skipRareDropProbability = 0, skipRareDropRewardGroupId = 0;
    int skipDropProbability = 0, skipDropRewardGroupId = 0;
    FIELDS(MarathonEventEvaluationMasterData, evaluationGroupId, evaluationTypeId, point,
           evaluationRewardGroupId, rareDropProbability, rareDropRewardGroupId, dropProbability,
           dropRewardGroupId, skipRareDropProbability, skipRareDropRewardGroupId, skipDropProbability,
           skipDropRewardGroupId)
};

// How the stamina for an event's battles recovers, and how many gems a refill costs. The player's stamina is
// the number of items with the id `staminaItemId` that the player has.
struct EventStaminaMasterData {
    int staminaGroupId = 0, staminaItemType = 0, staminaItemId = 0, recoverTime = 0;
    int recoverNum = 0, consumeStoneNum = 0, stoneRecoverNum = 0, staminaMax = 0;
    FIELDS(EventStaminaMasterData, staminaGroupId, staminaItemType, staminaItemId, recoverTime, recoverNum,
           consumeStoneNum, stoneRecoverNum, staminaMax)
};

// A bonus that a character style or a piece of equipment gives in an event.
struct EventSpecialEffectMasterData {
    int eventSpecialEffectId = 0, eventQuestId = 0, type = 0, targetId = 0, effectValue = 0;
    int effectValue1 = 0, effectValue2 = 0, effectValue3 = 0, effectValue4 = 0, effectValue5 = 0;
    int statusEffectId = 0;
    std::string openDate;

    // Returns the amount of the bonus. `inAwaking` is the awakening level of the character style, or the
    // extra-ability level of the piece of equipment.
    int GetValue(int inAwaking) const {
        const int values[] = {effectValue,  effectValue1, effectValue2,
                              effectValue3, effectValue4, effectValue5};
        return values[std::clamp(inAwaking, 0, 5)];
    }
    FIELDS(EventSpecialEffectMasterData, eventSpecialEffectId, eventQuestId, type, targetId, effectValue,
           effectValue1, effectValue2, effectValue3, effectValue4, effectValue5, statusEffectId, openDate)
};

}
