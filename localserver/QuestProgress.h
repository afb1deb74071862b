#pragma once

#include "localserver/GameServer.h"

// Functions that the handlers of quests, fields and battles share.
namespace localserver {

using solvane::QuestStatusType;
using solvane::QuestTypes;

// Updates the daily quests that the player can start. If a new day has begun, also resets the number of tries
// for daily quests, and refills the arena points.
void BeginDay(GameServer& server, PlayerAccount& player, int64_t now);

bool IsCleared(const PlayerAccount& player, int questId);
// Sets a quest's status, but never lowers it.
void SetQuestStatus(PlayerAccount& player, int questId, QuestTypes type, QuestStatusType status);

// Opens quests that were added to the story after the player had reached its end.
void ContinueStory(GameServer& server, PlayerAccount& player);

// Starts the quest, which replaces the player's current quest of the same type.
void BeginQuest(PlayerAccount& player, int questId, QuestTypes type);
void EndQuest(PlayerAccount& player, QuestTypes type);
// Throws Refusal when the player is in no quest of that type.
CurrentQuestData& CurrentQuest(PlayerAccount& player, QuestTypes type);
// Advances to the next step. After the last step, ends the quest and returns false.
bool NextStep(GameServer& server, PlayerAccount& player, QuestTypes type, ApiResponseStructBase& reply);
std::vector<CurrentQuestDataAPI> QuestsOf(const PlayerAccount& player);

// Adds the enemies and objects of a field to the reply, also those that belong to the player's quests.
void ShowField(GameServer& server, const PlayerAccount& player, int fieldId, FieldStateReply& reply);
// Like ShowField, but for the field of the quest's current step. Adds nothing once the quest is over.
void ShowQuest(GameServer& server, const PlayerAccount& player, int questId, FieldStateReply& reply);
// The enemies at a spawn point, and the rewards for defeating them. Both stay the same all day.
struct FieldEnemies {
    std::vector<int> enemies;
    int rewardGroupId = 0;
    int fieldId = 0;
};
FieldEnemies EnemiesAt(GameServer& server, int generateId, int64_t now);
// Marks the enemies at a spawn point as defeated, or the object there as collected. Returns false if they are
// marked already, as the player must not get the rewards twice.
bool MarkRemoved(GameServer& server, PlayerAccount& player, int generateId, int64_t now);
// Returns the defeated enemies and collected objects that haven't reappeared yet, with the time at which each
// reappears.
std::vector<IoOnceFieldGenerateIdData> RemovedObjects(const PlayerAccount& player, int64_t now);

int PlayerRank(GameServer& server, const PlayerAccount& player);
int CharacterLevel(GameServer& server, int64_t exp);
// The characters of the chosen party.
std::vector<UserInfo::CharacterData*> PartyCharacters(GameServer& server, PlayerAccount& player);
// Gives the party's characters experience for a battle.
std::vector<CharacterExp> Train(GameServer& server, PlayerAccount& player, ApiResponseStructBase& reply,
                                int exp);

}
