#pragma once

#include "localserver/GameServer.h"

// What the answers on quests, fields and battles share.
namespace localserver {

using solvane::QuestStatusType;
using solvane::QuestTypes;

// Gives the player the tries and the arena points of a new day, once.
void BeginDay(GameServer& server, PlayerAccount& player, int64_t now);

bool IsCleared(const PlayerAccount& player, int questId);
// Never lowers it.
void SetQuestStatus(PlayerAccount& player, int questId, QuestTypes type, QuestStatusType status);

// Who had come to the end of the story goes on with what was written since.
void ContinueStory(GameServer& server, PlayerAccount& player);

// Takes the place of the quest of that type that the player was in.
void BeginQuest(PlayerAccount& player, int questId, QuestTypes type);
void EndQuest(PlayerAccount& player, QuestTypes type);
// Throws Refusal when the player is in none of that type.
CurrentQuestData& CurrentQuest(PlayerAccount& player, QuestTypes type);
// Goes on to the next step; false after the last, with which the quest ends.
bool NextStep(GameServer& server, PlayerAccount& player, QuestTypes type, ApiResponseStructBase& reply);
std::vector<CurrentQuestDataAPI> QuestsOf(const PlayerAccount& player);

// What waits in a field, with what the player's quests put there.
void ShowField(GameServer& server, const PlayerAccount& player, int fieldId, FieldStateReply& reply);
// The field where a quest goes on; nothing once it is over.
void ShowQuest(GameServer& server, const PlayerAccount& player, int questId, FieldStateReply& reply);
// The enemies at a place of a field, and the rewards that they leave; the same ones all day.
struct FieldEnemies {
    std::vector<int> enemies;
    int rewardGroupId = 0;
    int fieldId = 0;
};
FieldEnemies EnemiesAt(GameServer& server, int generateId, int64_t now);
// Takes an enemy group or a thing out of its field for a while. False for what brings nothing more.
bool TakeAway(GameServer& server, PlayerAccount& player, int generateId, int64_t now);
// What is away, and when it is back.
std::vector<IoOnceFieldGenerateIdData> AwayFrom(const PlayerAccount& player, int64_t now);

int PlayerRank(GameServer& server, const PlayerAccount& player);
int CharacterLevel(GameServer& server, int64_t exp);
// The characters of the chosen party.
std::vector<UserInfo::CharacterData*> PartyCharacters(GameServer& server, PlayerAccount& player);
// They learn from a battle.
std::vector<CharacterExp> Train(GameServer& server, PlayerAccount& player, ApiResponseStructBase& reply,
                                int exp);

}
