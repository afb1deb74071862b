#pragma once

#include "localserver/GameServer.h"

namespace solvane {
struct GachaMasterData;
}

namespace localserver {

// Styles with their weights. A draw that is sure to bring a rarity has weights of its own.
std::vector<std::pair<int, int>> Chances(GameServer& server, int gachaId, bool sure);
// The last of ten is sure where the gacha promises something.
std::vector<int> DrawStyles(GameServer& server, const solvane::GachaMasterData& gacha, int count);

}
