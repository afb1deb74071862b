#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// Returns arena tickets (each lists the enemies of a battle) for the characters of a field to offer: first
// the tickets of other players, then those of simulated players. Few characters offer tickets. So each
// field's list begins with a different player, and different fields offer different tickets.
std::vector<FriendTicketInfo> TicketsInField(GameServer& server, const PlayerAccount& player, int fieldId,
                                             int64_t now);

}
