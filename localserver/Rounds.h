#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// Resets a player's progress in the events when a new round of them has begun. The player keeps all rewards.
void BeginRound(GameServer& server, PlayerAccount& player);

}
