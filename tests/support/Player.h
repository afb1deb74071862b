#pragma once

#include "game/data/GameDataAccessor.h"
#include "game/net/api/SystemAPI.h"
#include "game/net/api/UserInfoAPI.h"
#include "tests/support/Call.h"
#include "tests/support/MasterContent.h"

// The client's copy of the player's data.
solvane::SystemParameters& PlayerData();

// Fetches the player's data from the server.
void Refresh(Game& game, int what = solvane::ClientAPI::GetUserInfoAPI::All);

// Sets the server's clock to a time in milliseconds. Also marks the game's master tables as those of that
// day, so that the game doesn't return to the title to load them.
void GoToTime(Game& game, int64_t time);

// 0 if the player doesn't have the mission.
inline int64_t MissionProgress(const localserver::PlayerAccount& player, int missionId) {
    for (const solvane::ClientAPI::MissionData& mission : player.rewards.missions)
        if (mission.challengeId == missionId) return mission.progress;
    return 0;
}

// Creates a new player in the game and on the server, with the initial party, but without equipment or
// completed tutorials. Tests can add to the account and then call `Refresh`.
localserver::PlayerAccount& NewPlayer(Game& game);
// Creates a new player for `game` on `server`, which belongs to another player's game, so that the two
// players can meet. `game` must already send its requests to `server`.
localserver::PlayerAccount& NewPlayer(Game& game, localserver::GameServer& server);
// Marks all tutorials of the first quests as completed, so that they don't interrupt the game.
void CompleteTutorials(localserver::PlayerAccount& account);
