#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// The arena tickets that people in a field offer: first the tickets of other players, then those of the
// neighbours (simulated players). Each field begins the list with a different player.
std::vector<FriendTicketInfo> TicketsInField(GameServer& server, const PlayerAccount& player, int fieldId,
                                             int64_t now);

}
