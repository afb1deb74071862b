#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// Players who are always there, so that nobody plays alone.
extern const std::vector<FriendUserData> neighbours;
// One of them is every player's friend from the start.
void MeetNeighbours(PlayerFriends& known);

// Null for neighbours, and for nobody.
PlayerAccount* AccountOf(GameServer& server, int64_t code);
// As others see the player; throws Refusal for nobody.
FriendUserData Summary(GameServer& server, int64_t code, int64_t now);

}
