#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// Simulated players without accounts, whom every player on this server meets.
extern const std::vector<FriendUserData> neighbours;
// Makes one simulated player the player's friend, and lets another simulated player send a friend request.
// Repeated calls for the same player do nothing.
void MeetNeighbours(PlayerFriends& known);

// Returns null if the friend code is unknown or belongs to a simulated player, who has no account.
PlayerAccount* AccountOf(GameServer& server, int64_t code);
// Returns the public data of the player or simulated player with this friend code. Throws Refusal if the
// friend code is unknown.
FriendUserData Summary(GameServer& server, int64_t code, int64_t now);

}
