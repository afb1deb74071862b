#pragma once

#include "engine/core/DateTime.h"

namespace solvane {

NAMED_ENUM(QuestEventType, Normal, Search, Tracking, Battle)

// A group of main story quests. The quest menu lists the groups in the order of the table.
struct MainStoryGroupMasterData {
    int mainStoryGroupId = 0;
    std::string nameId, startDate, endDate;
    int chapterId = 0;
    FIELDS(MainStoryGroupMasterData, mainStoryGroupId, nameId, startDate, endDate, chapterId)
};

// A main story quest. The table is in the order of the story.
struct MainStoryQuestMasterData {
    int mainStoryQuestId = 0, mainStoryGroupId = 0, mainEpisodeId = 0;
    std::string episodeName, nameId;
    int firstRewardId = 0, rewardGroupId = 0, maxStep = 0, questRestrictionId = 0;
    // The quest that the player must clear before this one; 0 for the first quest of a new game.
    int startConditionQuestId = 0;
    std::string explanation;
    int recommendedPower = 0, questStartFieldId = 0, isLastStory = 0, battleChallengeGropupId = 0;
    bool isBoss = false;
    int needLevel = 0, time = 0;
    FIELDS(MainStoryQuestMasterData, mainStoryQuestId, mainStoryGroupId, mainEpisodeId, episodeName, nameId,
           firstRewardId, rewardGroupId, maxStep, questRestrictionId, startConditionQuestId, explanation,
           recommendedPower, questStartFieldId, isLastStory, battleChallengeGropupId, isBoss, needLevel, time)
};

// A step of a quest (main, sub or daily).
struct QuestStepMasterData {
    int questId = 0, step = 0, fieldId = 0;
    QuestEventType eventType{};
    int questEventId = 0, startId = 0;
    std::string addressableName, explanation;
    int returnFieldId = 0, returnStartPointIndex = 0, MarkerPosX = 0, MarkerPosZ = 0;
    FIELDS(QuestStepMasterData, questId, step, fieldId, eventType, questEventId, startId, addressableName,
           explanation, returnFieldId, returnStartPointIndex, MarkerPosX, MarkerPosZ)
};

// The settings of the object in the field that starts an event of a quest step.
struct QuestEventObjectData {
    int questId = 0, step = 0, nextFieldId = 0, nextStartIndex = 0;
    // The event that the object starts: 0 a story, 1 a timeline, 2 a battle, 3 the end of the tutorial, 4 the
    // gacha tutorial, 5 the tutorial `tutorialType`, 6 a message in the field without a story scene.
    int eventType = 0;
    // The tutorial that the event shows: 0 none, 1 about moving, 2 about quest notices, 3 about the home
    // screen.
    int tutorialType = 0;
    int eventId = 0, questEventId = 0, questEventIndex = 0;
    std::string timelineAddressableName;
    int startFadeOut = 0;
    int startFadeIn = 0;
    std::string iconAddresableName, modelAddresableName, textTableName, textKey;
    FIELDS(QuestEventObjectData, questId, step, nextFieldId, nextStartIndex, eventType, tutorialType, eventId,
           questEventId, questEventIndex, timelineAddressableName, startFadeOut, startFadeIn,
           iconAddresableName, modelAddresableName, textTableName, textKey)
};

struct SubQuestMasterData {
    int subQuestId = 0;
    std::string nameId;
    int firstRewardId = 0, rewardGroupId = 0, maxStep = 0, maxOrderCount = 0;
    int questRestrictionId = 0, limitedQuestIdMin = 0, limitedStepIdMin = 0;
    int limitedQuestIdMax = 0, limitedStepIdMax = 0;
    std::string explanation;
    int recommendedPower = 0;
    FIELDS(SubQuestMasterData, subQuestId, nameId, firstRewardId, rewardGroupId, maxStep, maxOrderCount,
           questRestrictionId, limitedQuestIdMin, limitedStepIdMin, limitedQuestIdMax, limitedStepIdMax,
           explanation, recommendedPower)
};

// A restriction on quests. The game reads these rows, but doesn't enforce them. Quests name a set of
// restrictions by `questRestrictionId`.
struct QuestRestrictionMasterData {
    int questRestrictionId = 0, index = 0, restrictionType = 0, characterId = 0;
    FIELDS(QuestRestrictionMasterData, questRestrictionId, index, restrictionType, characterId)
};

// An item in a set of rewards for clearing a quest for the first time.
struct QuestFirstRewardMasterData {
    int firstRewardId = 0, index = 0, itemType = 0, itemId = 0, itemNum = 0;
    FIELDS(QuestFirstRewardMasterData, firstRewardId, index, itemType, itemId, itemNum)
};

// A reward table in a reward group, with its probability.
struct QuestRewardGroupMasterData {
    int rewardGroupId = 0, index = 0, probability = 0, rewardId = 0;
    FIELDS(QuestRewardGroupMasterData, rewardGroupId, index, probability, rewardId)
};

struct QuestRewardTableMasterData {
    int rewardId = 0, index = 0, itemType = 0, itemId = 0, itemNum = 0, rare = 0;
    FIELDS(QuestRewardTableMasterData, rewardId, index, itemType, itemId, itemNum, rare)
};

// A daily quest group (one entry of the daily quest menu).
struct DailyQuestGroupMasterData {
    int dailyQuestGroupId = 0;
    std::string nameId;
    // The only weekday on which the group is open, from 1 (Monday) to 7 (Sunday); 0 if it is open every day.
    int dayOfWeek = 0;
    // How often the player can clear quests of the group each day without buying more tries. Below 1, there
    // is no limit.
    int maxClearCount = 0;
    std::string startDate, endDate, explanation;
    int recommendedPower = 0;
    std::string bgSpriteName, iconSpriteName;
    bool showCloseDate = false;
    int sortOrder = 0, clearLimitRecoverNum = 0;

    // `now` is the time in Japan. `endDate` is the last second in which the group is open.
    bool IsOpen(DateTime now) const {
        const int today = now.DayOfWeek() == 0 ? 7 : now.DayOfWeek();
        const std::string text = now.Format();
        return (dayOfWeek == 0 || dayOfWeek == today) && startDate <= text && text <= endDate;
    }
    bool IsLimited() const { return maxClearCount > 0; }
    FIELDS(DailyQuestGroupMasterData, dailyQuestGroupId, nameId, dayOfWeek, maxClearCount, startDate, endDate,
           explanation, recommendedPower, bgSpriteName, iconSpriteName, showCloseDate, sortOrder,
           clearLimitRecoverNum)
};

// A daily quest. The quests of a group differ in their difficulty.
struct DailyQuestMasterData {
    int dailyQuestId = 0, dailyQuestGroupId = 0;
    std::string nameId;
    int firstRewardId = 0, rewardGroupId = 0, questRestrictionId = 0, startConditionQuestId = 0;
    std::string explanation;
    int recommendedPower = 0, difficultyType = 0, questStartFieldId = 0;
    FIELDS(DailyQuestMasterData, dailyQuestId, dailyQuestGroupId, nameId, firstRewardId, rewardGroupId,
           questRestrictionId, startConditionQuestId, explanation, recommendedPower, difficultyType,
           questStartFieldId)
};

// A period in which daily quests give more rewards.
struct DailyQuestCampaignMasterData {
    // The rewards during a campaign, in percent of the normal rewards.
    static constexpr int RATE = 200;

    int campaignId = 0;
    std::string openDate, closeDate;

    // `now` is the time in Japan. The close date is included.
    bool IsOpen(DateTime now) const {
        const std::string text = now.Format();
        return openDate <= text && text <= closeDate;
    }
    FIELDS(DailyQuestCampaignMasterData, campaignId, openDate, closeDate)
};

}
