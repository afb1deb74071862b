#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// Draws an id at random. In each pair, the first number is an id and the second its weight. Throws Refusal if
// `chances` is empty.
int PickWeighted(const std::vector<std::pair<int, int>>& chances);

// Gives a style with its character, or amulets if the player has the style already. In both cases also gives
// pieces, which are used to awaken styles: the pieces with the id `pieceId`, or the style's own pieces if
// `pieceId` is 0.
void GiveStyle(GameServer& server, PlayerAccount& player, int styleId, IoItemResult& result, int pieceId = 0);
// Gives styles, equipment (each piece as an instance of its own) or other items. Items beyond the player's
// limit go to the present box.
void GiveGoods(GameServer& server, PlayerAccount& player, const solvane::ItemData& goods,
               IoItemResult& result);
IoItemResult GiveRewards(GameServer& server, PlayerAccount& player,
                         const std::vector<solvane::ItemData>& items);
// How many more of the item the player can hold.
int SpaceFor(GameServer& server, const PlayerAccount& player, const solvane::ItemData& item);

// FirstRewards returns the rewards for a quest's first clear. RollRewards returns one of the group's sets of
// rewards at random, or nothing for group 0.
std::vector<solvane::ItemData> FirstRewards(GameServer& server, int firstRewardId);
std::vector<solvane::ItemData> RollRewards(GameServer& server, int rewardGroupId);
// The number of the day, week or month (`resetType` 1 to 3) that the time is in. Purchase limits are reset
// when this number changes.
int64_t LimitPeriod(int resetType, int64_t time);
// Whether the player has cleared this main quest or a later one; always true for 0.
bool HasReached(const PlayerAccount& player, int mainQuestId);
// Sends today's goods of a daily pack or passport to the present box, and returns them.
std::vector<solvane::ItemData> SendGoodsOfDay(GameServer& server, PlayerAccount& player,
                                              int billingShopItemId);
// Returns the ids of the time sales (limited-time offers) that the client can offer to the player now. A sale
// that this function finds for the first time is returned only after the player has entered a field.
std::vector<int> NewTimeSales(GameServer& server, PlayerAccount& player, int64_t now);

// Spends free gems first. Returns how many of each kind were spent.
std::vector<InsItemData> SpendGems(PlayerAccount& player, int price);

}
