#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// Resets a player's progress in the events when a new round of them has begun. What the player has earned
// stays.
void BeginRound(GameServer& server, PlayerAccount& player);

}
