/*
 * Gives goods to players and works out from the master tables which goods, sales and limits apply.
 * `GiveGoods` is the centre: it passes styles to `GiveStyle`, which calls it again for amulets and
 * pieces, and it sends whatever exceeds the limit from `SpaceFor` to the player's rewards. An
 * `IoItemResult` travels through these calls and collects what was added, which characters are new
 * and what was sent as a present. The functions change the `PlayerAccount` in place, so call them
 * inside a handler whose changes get saved.
 */
#include "localserver/Goods.h"

#include "engine/core/Ranges.h"
#include "engine/files/Cipher.h"
#include "game/data/GameClock.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/master/ShopRows.h"
#include "game/platform/GameDefine.h"

namespace localserver {

using namespace solvane;

// Draws an id with a probability proportional to its weight. With weights 30, 50 and 20 and a
// `rest` of 45, the first subtraction leaves 15 and the second leaves -35, so the second id wins.
// An id with weight 0 can't win.
int PickWeighted(const std::vector<std::pair<int, int>>& chances) {
    int sum = 0;
    for (auto& [id, weight] : chances)
        sum += weight;
    // Also prevents a division by zero in the remainder below.
    if (sum <= 0) throw Refusal{"99990", "the list to draw from is empty"};
    uint32_t random = 0;
    std::memcpy(&random, RandomBytes(sizeof random).data(), sizeof random);
    int rest = int(random % uint32_t(sum));
    for (auto& [id, weight] : chances)
        if ((rest -= weight) < 0) return id;
    // `rest` starts below `sum`, so the loop has returned by the last id at the latest.
    return chances.back().first;
}

// A style that the player lacks is added; for one already owned, the player gets amulets according
// to its rarity. Pieces come in both cases, and a `pieceId` of 0 means the pieces of the style
// itself.
void GiveStyle(GameServer& server, PlayerAccount& player, int styleId, IoItemResult& result, int pieceId) {
    auto* style = server.Find<&StyleMasterData::style_id>("StyleMaster", styleId);
    if (!style) throw Refusal{"99990", fmt::format("there is no style {}", styleId)};
    // Skips counts below 1, because std::clamp in `GiveGoods` needs an upper bound that isn't
    // negative.
    auto give = [&](ItemType type, int id, int count) {
        if (count > 0) GiveGoods(server, player, {int(type), id, count}, result);
    };
    auto& owned = player.info.styleList;
    if (std::ranges::find(owned, styleId, &UserInfo::StyleData::styleId) == owned.end()) {
        result.addItemList.push_back(player.Give(int(ItemType::Style), styleId, 1));
        // Completes the style right away to report its new characters in `result`. The call after
        // the handler would add them without reporting them.
        std::ranges::copy(server.CompleteStyles(player), std::back_inserter(result.newCharacterIdList));
    } else if (auto* amulets = server.Find<&DuplicationConvertMasterData::style_rarity>(
                   "DuplicationConvertMaster", style->rarity)) {
        give(ItemType::Amulet, GameDefine::ITEM_AMULET, amulets->convert_amulet_num);
    }
    if (auto* pieces = server.Find<&StyleRarityMasterData::rarity>("StyleRarityMaster", style->rarity))
        give(ItemType::Piece, pieceId != 0 ? pieceId : styleId, pieces->pieceNum);
}

// The result is negative if the player holds more than the limit, so callers must clamp it. Goods
// without a master row have no limit.
int SpaceFor(GameServer& server, const PlayerAccount& player, const ItemData& item) {
    // Each piece of equipment takes a place of its own, so the length of the list counts.
    if (item.itemType == int(ItemType::Equip))
        return GameDefine::EQUIP_NUM_LIMIT - int(player.info.equipList.size());
    // Free and paid gems share one limit.
    const UserInfo::StoneData& gems = player.info.stone;
    const int held =
        item.itemType == int(ItemType::Stone) ? gems.freeStone + gems.paidStone : player.Count(item.itemId);
    const auto left = [&](const auto* row) {
        return row ? row->possession_limit - held : std::numeric_limits<int>::max();
    };
    if (item.itemType == int(ItemType::Piece))
        return left(server.Find<&PieceMasterData::piece_id>("PieceMaster", item.itemId));
    return left(server.Find<&ItemMasterData::item_id>("ItemMaster", item.itemId));
}

void GiveGoods(GameServer& server, PlayerAccount& player, const ItemData& goods, IoItemResult& result) {
    if (goods.itemType == int(ItemType::Style)) {
        // Gives copies one at a time, because the first may be new and the others duplicates.
        // Three copies of a new style give the style once and convert two.
        for (int i = 0; i < goods.itemNum; ++i)
            GiveStyle(server, player, goods.itemId, result);
        return;
    }
    // The number that the player can take now. With space for 4 and 10 goods, `held` is 4 and the
    // other 6 become a present. `itemNum` must not be negative.
    const int held = std::clamp(SpaceFor(server, player, goods), 0, goods.itemNum);
    const bool is_single = goods.itemType == int(ItemType::Equip);
    // Equipment gets one entry per piece. Other goods get a single entry with the whole count, or
    // none if nothing fits.
    for (int i = 0; i < (is_single ? held : held > 0); ++i)
        result.addItemList.push_back(player.Give(goods.itemType, goods.itemId, is_single ? 1 : held));
    if (held == goods.itemNum) return;
    const ItemData rest = {goods.itemType, goods.itemId, goods.itemNum - held};
    // The present expires `presentLifetime` after the server's time, which includes `clockOffset`.
    player.rewards.Send(rest, PresentSource::ItemLimit, "", "", server.Now() + presentLifetime);
    result.presentList.push_back(rest);
}

IoItemResult GiveRewards(GameServer& server, PlayerAccount& player, const std::vector<ItemData>& items) {
    IoItemResult result;
    // The space is calculated anew for each item, so two entries for the same item share one
    // limit.
    for (const ItemData& item : items)
        GiveGoods(server, player, item, result);
    return result;
}

std::vector<ItemData> FirstRewards(GameServer& server, int firstRewardId) {
    std::vector<ItemData> items;
    for (auto row :
         server.FindAll<&QuestFirstRewardMasterData::firstRewardId>("QuestFirstRewardMaster", firstRewardId))
        items.push_back({row->itemType, row->itemId, row->itemNum});
    return items;
}

std::vector<ItemData> RollRewards(GameServer& server, int rewardGroupId) {
    // Group 0 means no rewards. Without this check, the empty list would make `PickWeighted`
    // refuse the call, as it does for an unknown group.
    if (rewardGroupId == 0) return {};
    std::vector<std::pair<int, int>> chances;
    for (auto row :
         server.FindAll<&QuestRewardGroupMasterData::rewardGroupId>("QuestRewardGroupMaster", rewardGroupId))
        chances.emplace_back(row->rewardId, row->probability);
    std::vector<ItemData> items;
    // The draw chooses one reward id, and the player gets all rows with that id.
    for (auto row : server.FindAll<&QuestRewardTableMasterData::rewardId>("QuestRewardTableMaster",
                                                                          PickWeighted(chances)))
        items.push_back({row->itemType, row->itemId, row->itemNum});
    return items;
}

// Numbers the day, week or month that contains `time`, so two times are in the same period if
// their numbers are equal. Other reset types give 0 for any time, so they have a single period
// that doesn't end.
int64_t LimitPeriod(int resetType, int64_t time) {
    // Weeks begin on Monday, but day 0 of DayOf is Friday, 2 January 1970: the first day that began in Japan
    // after the Unix epoch.
    constexpr int fromMonday = 4;
    // Moves the reset to midnight, so that the month changes at the reset. If the reset were at
    // 20:00, 4 hours would be added.
    const DateTime date = DateTime::FromUnixMilliseconds(time).AddHours(24 - GameDefine::RESET_TIME.Hour());
    switch (resetType) {
    case 1:
        return DayOf(time);
    case 2:
        // Day 2, a Sunday, gives 6 / 7 = 0, and day 3, a Monday, gives 7 / 7 = 1.
        return (DayOf(time) + fromMonday) / 7;
    case 3:
        // Stays consecutive over the new year: December 2024 is 24300 and January 2025 is 24301.
        return date.Year() * 12 + date.Month();
    }
    return 0;
}

// Clearing any later main quest is enough, which relies on ids that rise with the story. If 105 is
// required, a cleared 110 counts. An id of 0 means no condition.
bool HasReached(const PlayerAccount& player, int mainQuestId) {
    return mainQuestId == 0 || std::ranges::any_of(player.info.questStatusList, [&](auto& quest) {
               return quest.questType == int(QuestTypes::Main) && quest.questId >= mainQuestId &&
                      quest.status == int(QuestStatusType::Clear);
           });
}

// Doesn't check whether the goods of this day were already sent, so the caller must. The goods go
// to the rewards, not directly into the inventory, so `SpaceFor` isn't asked here.
std::vector<ItemData> SendGoodsOfDay(GameServer& server, PlayerAccount& player, int billingShopItemId) {
    std::vector<ItemData> goods;
    for (auto row : server.FindAll<&DailyPackItemMasterData::billing_shop_item_id>("DailyPackItemMaster",
                                                                                   billingShopItemId))
        if (auto* item = server.Find<&ItemMasterData::item_id>("ItemMaster", row->item_id))
            goods.push_back({int(item->item_type), row->item_id, row->item_num});
    auto* passport =
        server.Find<&PassportItemMasterData::billing_shop_item_id>("PassportItemMaster", billingShopItemId);
    // Without a passport this searches for id 0, which must not occur in the table. The three
    // parameters serve as type, id and count.
    for (auto effect : server.FindAll<&PassportEffectMasterData::passport_item_id>(
             "PassportEffectMaster", passport ? passport->passport_item_id : 0))
        goods.push_back({effect->effect_param1, effect->effect_param2, effect->effect_param3});
    for (const ItemData& item : goods)
        player.rewards.Send(item, PresentSource::DailyPack);
    return goods;
}

// A sale is available if its shop item is on sale now, the player hasn't bought it and the
// required quest is cleared. Purchases are recorded by shop item id, but the lists contain time
// sale ids.
std::vector<int> NewTimeSales(GameServer& server, PlayerAccount& player, int64_t now) {
    std::vector<int> sales;
    for (auto& sale : server.Rows<TimeSaleMasterData>("TimeSaleMaster")) {
        auto* goods = server.Find<&BillingShopItemMasterData::billing_shop_item_id>(
            "BillingShopItemMaster", sale.billing_shop_item_id);
        if (goods && IsWithin(goods->open_date, goods->close_date, JapanTime(now)) &&
            !player.purchases.timeSales.contains(sale.billing_shop_item_id) &&
            HasReached(player, sale.release_condition_param))
            sales.push_back(sale.time_sale_id);
    }
    // Saves the full list before the next line shortens it. If sales 1, 2 and 3 are available and
    // `nextTimeSales` contains only 2, all three are saved and 2 is returned.
    player.purchases.comingTimeSales = sales;
    std::erase_if(sales, [&](int sale) { return !engine::Contains(player.purchases.nextTimeSales, sale); });
    return sales;
}

std::vector<InsItemData> SpendGems(PlayerAccount& player, int price) {
    // Must be a copy, because `Take` changes the original. The differences show how the price was
    // split: if free gems fall from 70 to 0 and paid gems from 50 to 20, the cost is 70 free and
    // 30 paid.
    UserInfo::StoneData before = player.info.stone;
    player.Take(int(ItemType::Stone), GameDefine::ITEM_FREE_GEM, price);
    const UserInfo::StoneData& after = player.info.stone;
    std::vector<InsItemData> cost;
    for (auto [id, count] : {std::pair(GameDefine::ITEM_FREE_GEM, before.freeStone - after.freeStone),
                             std::pair(GameDefine::ITEM_PAID_GEM, before.paidStone - after.paidStone)})
        if (count > 0) cost.push_back({.itemType = int(ItemType::Stone), .itemId = id, .itemNum = count});
    return cost;
}

}
