#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// Returns arena tickets (each lists the enemies of a battle) for the characters of a field to offer: first
// the tickets of other players, then those of simulated players. The order of the other players' tickets
// depends on the field: a field has few such characters, and otherwise all fields would offer the same
// tickets.
std::vector<FriendTicketInfo> TicketsInField(GameServer& server, const PlayerAccount& player, int fieldId,
                                             int64_t now);

}
