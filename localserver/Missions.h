#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// The achievement that a mission counts; the `conditionsType` in ChallengeConditionsMaster.
enum class MissionCondition {
    Login = 1,
    StoryQuest,
    Quest,
    DailyBattle,
    EnemiesBeaten,
    GachaDraws,
    CharacterLevel,
    Awakening,
    Talk,
    EventQuest,
    Coop,
    UnionWin,
    ArenaWin,
    DailyMissions,
    ArPicture,
    Gallery,
    // Completed once the player has the title of a union contest.
    UnionTitle
};

// Resets the player's progress in all missions that open at the time `since` or later. Called when all events
// start again, which happens every six weeks.
void RenewMissions(GameServer& server, PlayerAccount& player, int64_t since);

// Adds `count` to the progress of the player's missions with this condition, and lists the completed missions
// in the reply. Some missions count only a certain quest, field or level: `which` is the quest's id, the
// enemies' field or the level reached.
void Achieve(GameServer& server, PlayerAccount& player, ApiResponseStructBase& reply,
             MissionCondition condition, int count = 1, int which = 0);

}
