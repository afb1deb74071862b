#pragma once

#include "localserver/GameServer.h"

namespace solvane {
struct GachaMasterData;
}

namespace localserver {

// Returns the ids of the gacha's styles, each with its weight in the draw. In draws with a guaranteed rarity
// (`sure`), the weights are different.
std::vector<std::pair<int, int>> Chances(GameServer& server, int gachaId, bool sure);
// Draws `count` styles. If the gacha guarantees a rarity, the tenth style has that rarity.
std::vector<int> DrawStyles(GameServer& server, const solvane::GachaMasterData& gacha, int count);

enum class DrawCost { Nothing, Tickets };
// Whether the player can draw now from at least one gacha at this cost: for free (`Nothing`), or for tickets
// that the player has (`Tickets`).
bool CanDraw(GameServer& server, PlayerAccount& player, DrawCost cost, int64_t now);

}
