#pragma once

#include "game/data/SystemParameters.h"

namespace solvane {

enum class SkillType : int;

// How far the player has come with the quests, and what master data says about them.
class QuestUtility {
public:
    // 1 for a quest that is not being played.
    static int GetStep(int questId);
    // The current quest of that id and type; a new one takes the place of the one of its type. Null for no
    // quest.
    static CurrentQuestParameter* UpdateValidStatus(int questId, QuestTypes type);
    // Never lowers a status. Null for no quest.
    static QuestStatusParameter* UpdateQuestStatus(int questId, QuestTypes type, QuestStatusType status);
    static std::vector<uint8_t> CreateBattleChallengeStatusList(int questId, QuestTypes type);
    // Null when the quest is not being played. Past its last step a quest is cleared.
    static CurrentQuestParameter* AddStep(int questId, QuestTypes type);
    static CurrentQuestParameter* UpdateStep(int questId, QuestTypes type, int step);

    // 0 for none.
    static int GetNextMainQuest(int questId);
    static int GetCurrentMainQuest();
    static int GetLatestMainQuest();
    static int GetLatestClearedMainQuest();
    static QuestStatusParameter* GetQuestState(int questId);
    static QuestTypes GetCurrentQuestType();

    // Offers and closes sub quests at a point of the main story, and saves.
    static void UpdateSubQuest(int mainQuestId, int step);
    // As the server tells them; it also names places without a quest.
    static void SetCurrentQuests(const std::vector<ClientAPI::CurrentQuestDataAPI>& quests);
    // The same for who is in a field. Who walks there freely still does, though the server knows of a story.
    static void UpdateCurrentQuests(const std::vector<ClientAPI::CurrentQuestDataAPI>& quests);
    // From the statuses that the server has sent.
    static void CrateSubquestActivedList();
    // A point of the main story as one number.
    static int64_t CreateSubQuestLimitId(int64_t questId, int step) { return questId * 100 + step; }

    static bool IsExistQuest(int questId);
    static QuestTypes GetQuestType(int questId);
    static std::string GetQuestTableName(int questId);
    static std::string GetQuestNameId(int questId);
    static std::string GetQuestExplanation(int questId);
    struct RewardIds {
        int first = 0, group = 0, daily = 0;
    };
    static RewardIds GetQuestRewardId(int questId);
    // Of the first clear, and of every one.
    static std::pair<std::vector<ItemData>, std::vector<ItemData>> GetQuestRewardData(int questId,
                                                                                      QuestTypes type);
    static int GetQuestBattleTimeLimit(int questId);
    static void ResetBattleChallengeParameter();
    // What a battle tells of itself: its damage, and the kinds of skills that each style used in it. All
    // battles of a quest count together.
    static void AddBattleReport(QuestTypes type, int64_t damage,
                                const std::vector<std::pair<int, std::vector<SkillType>>>& skills);
};

}
