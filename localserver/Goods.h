#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// One of some ids, by the weight that stands with it. Throws Refusal when there are none.
int DrawOne(const std::vector<std::pair<int, int>>& chances);

// A style with its character; for one that the player has already, amulets. Pieces come with both.
void GiveStyle(GameServer& server, PlayerAccount& player, int styleId, IoItemResult& result);
// Whatever a shop may sell: styles, each piece of equipment by itself, and other items.
void GiveGoods(GameServer& server, PlayerAccount& player, const solvane::ItemData& goods,
               IoItemResult& result);

// What a quest's first clear brings; and one of a group's sets of rewards, by chance, or nothing for group 0.
std::vector<solvane::ItemData> FirstRewards(GameServer& server, int firstRewardId);
std::vector<solvane::ItemData> DrawRewards(GameServer& server, int rewardGroupId);
// Free gems first; returns how many of each kind it took.
std::vector<InsItemData> SpendGems(PlayerAccount& player, int price);

}
