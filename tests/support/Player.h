#pragma once

#include "game/data/GameDataAccessor.h"
#include "game/net/api/SystemAPI.h"
#include "game/net/api/UserInfoAPI.h"
#include "tests/support/Call.h"
#include "tests/support/MasterContent.h"

// The player as the game has him.
solvane::SystemParameters& PlayerData();

// Fetches what the server knows of the player.
void Refresh(Game& game, int what = solvane::ClientAPI::GetUserInfoAPI::All);

// Lets the server's clock show that time. The game has that day's tables, without a way back to the title.
void GoToTime(Game& game, int64_t time);

// How far the player has come with a mission.
inline int64_t MissionProgress(const localserver::PlayerAccount& player, int missionId) {
    for (const solvane::ClientAPI::MissionData& mission : player.rewards.missions)
        if (mission.challengeId == missionId) return mission.progress;
    return 0;
}

// A new player in the game and on the server, with all that he starts with in his party, who has had no
// lesson yet and owns no equipment. His account can be furnished before the next Refresh.
localserver::PlayerAccount& NewPlayer(Game& game);
// On the server of somebody else's game, where the two can meet.
localserver::PlayerAccount& NewPlayer(Game& game, localserver::GameServer& server);
// He has had all lessons of his first play, so that quests go on without them.
void KnowLessons(localserver::PlayerAccount& account);
