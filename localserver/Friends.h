#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// Simulated players, so that players have friends even if they are alone on this server.
extern const std::vector<FriendUserData> neighbours;
// Makes one neighbour the player's friend and lets another send a friend request. Does nothing if the player
// has met the neighbours before.
void MeetNeighbours(PlayerFriends& known);

// Null for neighbours, and if no player has this friend code.
PlayerAccount* AccountOf(GameServer& server, int64_t code);
// What others see of a player or neighbour. Throws Refusal if nobody has this friend code.
FriendUserData Summary(GameServer& server, int64_t code, int64_t now);

}
