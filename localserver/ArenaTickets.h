#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// Returns the arena tickets for a field: first those of other players, then those of simulated players. The
// field's characters offer only the first tickets, so each field's list begins with a different player.
std::vector<FriendTicketInfo> TicketsInField(GameServer& server, const PlayerAccount& player, int fieldId,
                                             int64_t now);

}
