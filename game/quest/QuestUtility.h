#pragma once

#include "game/data/SystemParameters.h"

namespace solvane {

enum class SkillType : int;

// The player's progress in quests, and what master data says about them.
class QuestUtility {
public:
    // Returns 1 for a quest that is not being played.
    static int GetStep(int questId);
    // Returns the player's progress in this quest. If the player isn't playing this quest, first makes this
    // quest the current quest of its type. Null if `questId` is below 1.
    static CurrentQuestParameter* UpdateValidStatus(int questId, QuestTypes type);
    // Never lowers a status. Null if `questId` is below 1.
    static QuestStatusParameter* UpdateQuestStatus(int questId, QuestTypes type, QuestStatusType status);
    static std::vector<uint8_t> CreateBattleChallengeStatusList(int questId, QuestTypes type);
    // Move a quest to its next step or to `step`. After the last step, a main or sub quest counts as cleared.
    // Return null if the quest is not being played.
    static CurrentQuestParameter* AddStep(int questId, QuestTypes type);
    static CurrentQuestParameter* UpdateStep(int questId, QuestTypes type, int step);

    // The returned ids are 0 if there is no such quest.
    static int GetNextMainQuest(int questId);
    static int GetCurrentMainQuest();
    static int GetLatestMainQuest();
    static int GetLatestClearedMainQuest();
    static QuestStatusParameter* GetQuestState(int questId);
    static QuestTypes GetCurrentQuestType();

    // Offers and closes sub quests for a step of the main story, and saves the game.
    static void UpdateSubQuest(int mainQuestId, int step);
    // Sets the current quests from a server reply. Leaves out the placeholders that the server sends if the
    // player has no current quest.
    static void SetCurrentQuests(const std::vector<ClientAPI::CurrentQuestDataAPI>& quests);
    // Like `SetCurrentQuests`, for players who are in a field. The free mode stays on, even if the server
    // sends a story quest.
    static void UpdateCurrentQuests(const std::vector<ClientAPI::CurrentQuestDataAPI>& quests);
    // Builds the list of sub quests from the quest statuses that the server has sent.
    static void CrateSubquestActivedList();
    // Turns a quest and step of the main story into one number, so that the player's progress can be compared
    // with the first and last step at which a sub quest is offered.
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
    // The rewards for the first clear, and those for every clear.
    static std::pair<std::vector<ItemData>, std::vector<ItemData>> GetQuestRewardData(int questId,
                                                                                      QuestTypes type);
    static int GetQuestBattleTimeLimit(int questId);
    static void ResetBattleChallengeParameter();
    // Adds a battle to the report of its quest: the damage, and the kinds of skills that each style used. All
    // battles of a quest count together.
    static void AddBattleReport(QuestTypes type, int64_t damage,
                                const std::vector<std::pair<int, std::vector<SkillType>>>& skills);
};

}
