#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// The neighbours are simulated players, so that players have friends even if they are alone on this server.
extern const std::vector<FriendUserData> neighbours;
// Makes one of the neighbours the player's friend, and lets another one send a friend request. Does nothing
// if the player has met the neighbours before.
void MeetNeighbours(PlayerFriends& known);

// Returns null for neighbours (simulated players, who have no account), and if no player has this friend
// code.
PlayerAccount* AccountOf(GameServer& server, int64_t code);
// Returns the public data of a player or neighbour. Throws Refusal if the friend code is unknown.
FriendUserData Summary(GameServer& server, int64_t code, int64_t now);

}
