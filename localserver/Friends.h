#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// Simulated players without accounts, whom every player on this server meets.
extern const std::vector<FriendUserData> neighbours;
// Removes players whose accounts have been deleted from a player's lists. For a new player, also makes one
// simulated player a friend who sends a greeting, and lets another one send a friend request.
void UpdateFriends(GameServer& server, PlayerFriends& known);

// Returns null if the friend code is unknown, if the account was deleted, or if the code belongs to a
// simulated player, who has no account.
PlayerAccount* AccountOf(GameServer& server, int64_t code);
// Returns the public data of the player or simulated player with this friend code. Throws Refusal if the
// friend code is unknown.
FriendUserData Summary(GameServer& server, int64_t code, int64_t now);

}
