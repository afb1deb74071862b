#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// If a new round of events has begun since the last call for this player, resets the player's progress in the
// events. The player keeps all rewards.
void BeginRound(GameServer& server, PlayerAccount& player);

}
