#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// Returns the arena tickets that the characters in a field offer: first the tickets of other players, then
// those of simulated players. The order depends on the field, so that the fields offer different tickets.
std::vector<FriendTicketInfo> TicketsInField(GameServer& server, const PlayerAccount& player, int fieldId,
                                             int64_t now);

}
