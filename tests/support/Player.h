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

// A new player with the starting data, in the game and on the server, whose account can be furnished before
// the next Refresh.
localserver::PlayerAccount& SignIn(Game& game);
