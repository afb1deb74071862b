#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// Returns the arena tickets (each lists the enemies of a battle) that the characters in a field can offer:
// first the tickets of other players, then those of simulated players.
std::vector<FriendTicketInfo> TicketsInField(GameServer& server, const PlayerAccount& player, int fieldId,
                                             int64_t now);

}
