#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// One of some ids, by the weight that stands with it. Throws Refusal when there are none.
int DrawOne(const std::vector<std::pair<int, int>>& chances);

// A style with its character; for one that the player has already, amulets. Pieces come with both, its own
// unless others are named.
void GiveStyle(GameServer& server, PlayerAccount& player, int styleId, IoItemResult& result, int pieceId = 0);
// Whatever a player may get: styles, each piece of equipment by itself, and other items. What he can't hold
// goes to his presents.
void GiveGoods(GameServer& server, PlayerAccount& player, const solvane::ItemData& goods,
               IoItemResult& result);
IoItemResult Reward(GameServer& server, PlayerAccount& player, const std::vector<solvane::ItemData>& items);
// How many more of it he may hold.
int RoomFor(GameServer& server, const PlayerAccount& player, const solvane::ItemData& item);

// What a quest's first clear brings; and one of a group's sets of rewards, by chance, or nothing for group 0.
std::vector<solvane::ItemData> FirstRewards(GameServer& server, int firstRewardId);
std::vector<solvane::ItemData> DrawRewards(GameServer& server, int rewardGroupId);
// Limits of purchases begin anew each day, week or month (1 to 3); this tells such times apart.
int64_t LimitPeriod(int resetType, int64_t time);
// The player has come so far in the main story; 0 is its beginning.
bool HasReached(const PlayerAccount& player, int mainQuestId);
// Puts among the presents what a daily pack or a passport brings each day, and returns it.
std::vector<solvane::ItemData> SendGoodsOfDay(GameServer& server, PlayerAccount& player,
                                              int billingShopItemId);
// Those that wait for the player to look at them. As they open their shop by themselves, they come only with
// his next visit home.
std::vector<int> NewTimeSales(GameServer& server, PlayerAccount& player, int64_t now);

// Free gems first; returns how many of each kind it took.
std::vector<InsItemData> SpendGems(PlayerAccount& player, int price);

}
