#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// The arena tickets that people in a field offer: those shared by other players, then those of the neighbours
// (simulated players). Which player's ticket comes first depends on `fieldId`.
std::vector<FriendTicketInfo> TicketsInField(GameServer& server, const PlayerAccount& player, int fieldId,
                                             int64_t now);

}
