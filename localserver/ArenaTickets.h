#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// What the neighbours share now, with whoever meets them in a field.
std::vector<FriendTicketInfo> NeighboursTickets(GameServer& server, int64_t now);

}
