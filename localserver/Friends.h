#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// Simulated players without accounts. They are friends for players who are alone on this server.
extern const std::vector<FriendUserData> neighbours;
// Makes one of the neighbours the player's friend, and lets another one send a friend request. Does nothing
// if the player has met the neighbours before.
void MeetNeighbours(PlayerFriends& known);

// Returns null if the friend code belongs to a neighbour or to nobody.
PlayerAccount* AccountOf(GameServer& server, int64_t code);
// Returns the public data of a player or neighbour. Throws Refusal if the friend code is unknown.
FriendUserData Summary(GameServer& server, int64_t code, int64_t now);

}
