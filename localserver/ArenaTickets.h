#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// What other players and the neighbours share now, with whoever meets somebody in the field. Players come
// first, and in each field another one.
std::vector<FriendTicketInfo> TicketsInField(GameServer& server, const PlayerAccount& player, int fieldId,
                                             int64_t now);

}
