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

// Whether some gacha can be drawn at once without gems: for nothing, or for tickets that the player has.
enum class DrawCost { Nothing, Tickets };
bool CanDraw(GameServer& server, PlayerAccount& player, DrawCost cost, int64_t now);

}
