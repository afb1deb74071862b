#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// Events come round. What a player did in an earlier round of them counts no more; what he has earned there
// is his.
void BeginRound(GameServer& server, PlayerAccount& player);

}
