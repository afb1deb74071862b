/*
 * Lists and sells the goods of the ordinary shops, the field shops and the daily shop. The
 * handlers first renew the purchase limits, because the counters in `player.purchases` may belong
 * to an earlier day, week or month. Both kinds of purchase then go through `Sell`, which checks
 * the sale dates and the limit, takes the price, hands out the goods and raises the counter. The
 * time of the reply serves as the current time throughout.
 */
#include "game/data/GameClock.h"
#include "game/data/master/FieldRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/ShopRows.h"
#include "game/net/api/ShopAPI.h"
#include "localserver/Goods.h"

namespace localserver {
namespace {

using namespace solvane;

// A row without a closing date is on sale at any time, and its opening date isn't looked at.
template <class Row> bool IsOnSale(const Row& row, int64_t now) {
    return row.closeDate == DateTime() || IsWithin(row.openDate, row.closeDate, JapanTime(now));
}

// Resets purchase limits when their day, week or month is over.
void RenewLimits(GameServer& server, Purchases& purchases, int64_t now) {
    // The time of this call is stored at once, so that the next call compares with it.
    const int64_t last = std::exchange(purchases.shopTime, now);
    constexpr int eachDay = 1;
    // Leaving early on the same day relies on weeks and months ending only where a day ends,
    // because the loop below is skipped as well.
    if (LimitPeriod(eachDay, last) == LimitPeriod(eachDay, now)) return;
    // Daily goods lose their counters and the draw itself, and `GoodsOfDay` draws again when it
    // finds the list empty. Other goods follow the `resetType` of their own row. An erased counter
    // reads as 0 at the next lookup.
    purchases.dailyShopItems.clear();
    purchases.dailyGoods.clear();
    for (auto& row : server.Rows<ShopItemMasterData>("ShopItemMaster"))
        if (LimitPeriod(row.resetType, last) != LimitPeriod(row.resetType, now))
            purchases.shopItems.erase(row.shopItemID);
}

// Returns what the daily shop offers the player today. For each place in the shop, one of several goods is
// drawn.
const std::vector<int>& GoodsOfDay(GameServer& server, PlayerAccount& player, int64_t now) {
    // This has to come before the list is read, or yesterday's draw would be returned.
    RenewLimits(server, player.purchases, now);
    auto& goods = player.purchases.dailyGoods;
    if (!goods.empty()) return goods;
    // Groups the candidates by place, each with its id and its weight. Three rows with the
    // `registerNum` 1, 1 and 2 give two goods: one picked from the first two rows, and the third.
    std::map<int, std::vector<std::pair<int, int>>> chances;
    for (auto& row : server.Rows<DailyShopItemMasterData>("DailyShopItemMaster"))
        if (IsOnSale(row, now) && HasReached(player, row.openConditionID))
            chances[row.registerNum].emplace_back(row.dailyShopItemId, row.lotteryRate);
    // The draw is kept in the account, so the offer stays the same until the day ends. If no row
    // qualifies, the list stays empty and the next call tries again.
    for (auto& [place, rows] : chances)
        goods.push_back(PickWeighted(rows));
    return goods;
}

// How many of the goods the player can still buy; -1 for any number.
template <class Row> int GoodsLeft(const Row& row, int bought) {
    // With a limit of 5, 3 bought leave 2. If the table's limit is lowered to 2 after that, the
    // result is 0 and not -1, which would mean that there is no limit.
    return row.limitNum > 0 ? std::max(0, row.limitNum - bought) : -1;
}

// Fills the fields that ordinary and daily goods have in common. Without a closing date both dates
// in the reply keep their defaults.
template <class Row, class Data> void DescribeGoods(const Row& row, int bought, Data& data) {
    data.itemId = row.itemID;
    data.remainCount = GoodsLeft(row, bought);
    if (row.closeDate == DateTime()) return;
    data.openDate = FromJapanTime(row.openDate);
    data.closeDate = FromJapanTime(row.closeDate);
}

// Food from field shops isn't stored: its effect begins at once, and lasts for a while.
void Eat(GameServer& server, PlayerAccount& player, const ItemData& goods, int64_t now) {
    auto* food = server.Find<&FieldBuffItemMasterData::itemId>("FieldBuffItemMaster", goods.itemId);
    if (!food) throw Refusal{"99990", fmt::format("there is no food {}", goods.itemId)};
    auto& buffs = player.info.buffItemList;
    // New food replaces food with the same kind of effect.
    std::erase_if(buffs, [&](auto& buff) {
        // A buff whose item is no longer in the table has no known effect, so it stays.
        auto* other = server.Find<&FieldBuffItemMasterData::itemId>("FieldBuffItemMaster", buff.itemId);
        return other && other->effectType1 == food->effectType1;
    });
    // The multiplication is done in 64 bits, so a long effect can't overflow an int. An
    // `effectLimit` of 1800 ends the effect 1,800,000 after `now`.
    buffs.push_back({goods.itemType, goods.itemId, 1, now + food->effectLimit * int64_t(1000)});
}

// Callers pass a null `row` for goods that they don't want to sell. `bought` refers to the counter
// in the player's account, so raising it here is what makes the limit work. All checks on the
// goods and the count come before the price is taken.
template <class Row, class Reply>
void Sell(GameServer& server, PlayerAccount& player, const Row* row, int count, int& bought, Reply& reply) {
    if (!row || !IsOnSale(*row, reply.timestamp) || !HasReached(player, row->openConditionID))
        throw Refusal{"11002", "the goods aren't on sale"};
    // Here -1 means that there is no limit, which is why the check below compares `count` only if
    // `left` isn't negative.
    int left = GoodsLeft(*row, bought);
    // The most that can be bought at once: more than players need, but so few that the price can't overflow.
    constexpr int most = 999;
    if (count < 1 || count > most || (left >= 0 && count > left))
        throw Refusal{"11001", "the requested number of goods is not available"};
    player.Take(row->needItemType, row->needItemID, row->needItemNum * count);
    ItemData goods{row->itemType, row->itemID, row->itemNum * count};
    if (row->itemType == int(ItemType::FieldShopItem)) {
        Eat(server, player, goods, reply.timestamp);
        // Food doesn't pass through `GiveGoods`, so it is added to the reply here.
        reply.purchasedItemList.addItemList.push_back(
            {.itemType = goods.itemType, .itemId = goods.itemId, .itemNum = goods.itemNum});
    } else {
        GiveGoods(server, player, goods, reply.purchasedItemList);
    }
    // Stones are counted under two ids, so a price in stones reports both balances. Other prices
    // report the one item that was paid.
    for (int id :
         row->needItemType == int(ItemType::Stone) ? std::vector{1, 2} : std::vector{row->needItemID})
        reply.consumedItemList.push_back({row->needItemType, id, player.Count(id)});
    // The counter goes up before the remainder is calculated, so the client sees what is left
    // after this purchase.
    bought += count;
    reply.remainCount = GoodsLeft(*row, bought);
}

void ListShops(GameServer& server, PlayerAccount& player, const RequestShopListData&,
               ResponseShopListData& reply) {
    // Without this, `remainCount` could still include purchases from a period that is over.
    RenewLimits(server, player.purchases, reply.timestamp);
    for (auto& shop : server.Rows<ShopTypeMasterData>("ShopTypeMaster")) {
        if (!IsOnSale(shop, reply.timestamp)) continue;
        ShopInfo& info = reply.shopInfoList.emplace_back();
        info.type = shop.shopType;
        info.id = shop.shopTypeID;
        for (auto& row : server.Rows<ShopItemMasterData>("ShopItemMaster")) {
            if (row.shopTypeID != shop.shopTypeID || !IsOnSale(row, reply.timestamp)) continue;
            ShopData& data = info.shopList.emplace_back();
            data.shopItemId = row.shopItemID;
            data.displayOrder = row.displayOrder;
            // Goods that were never bought have no counter yet; the lookup creates one with 0.
            DescribeGoods(row, player.purchases.shopItems[row.shopItemID], data);
        }
    }
    const auto& goods = GoodsOfDay(server, player, reply.timestamp);
    // The loop runs over the table and not over the drawn ids, because the reply needs each row's
    // place, item and dates. The goods therefore appear in the order of the table.
    for (auto& row : server.Rows<DailyShopItemMasterData>("DailyShopItemMaster")) {
        if (std::ranges::count(goods, row.dailyShopItemId) == 0) continue;
        DailyShopData& data = reply.daillyShopList.emplace_back();
        data.dailyItemSpecialId = row.dailyShopItemId;
        data.frameNum = row.registerNum;
        DescribeGoods(row, player.purchases.dailyShopItems[row.dailyShopItemId], data);
    }
}

// The handlers keep a reference to the server, so it must outlive them.
const RequestHandlers shopHandlers([](GameServer& server) {
    server.AddPlayerHandler("/shop/list", &ListShops);
    server.AddPlayerHandler<RequestFieldShopListData, ResponseFieldShopListData>(
        "/shop/field/list", [&server](PlayerAccount& player, auto& request, auto& reply) {
            RenewLimits(server, player.purchases, reply.timestamp);
            for (auto& row : server.Rows<ShopItemMasterData>("ShopItemMaster")) {
                if (row.shopTypeID != request.shopTypeId || !IsOnSale(row, reply.timestamp)) continue;
                Shop::ShopData& data = reply.shopList.emplace_back();
                data.shopItemId = row.shopItemID;
                DescribeGoods(row, player.purchases.shopItems[row.shopItemID], data);
            }
        });
    server.AddPlayerHandler<RequestPurchaseData, ResponsePurchaseData>(
        "/shop/purchase", [&server](PlayerAccount& player, auto& request, auto& reply) {
            RenewLimits(server, player.purchases, reply.timestamp);
            auto* row = server.Find<&ShopItemMasterData::shopItemID>("ShopItemMaster", request.shopItemId);
            // Check the shop as well: a shop may close while its goods are still on sale.
            auto* shop =
                server.Find<&ShopTypeMasterData::shopTypeID>("ShopTypeMaster", row ? row->shopTypeID : 0);
            // An unknown item, an unknown shop and a closed shop all become a null row, which
            // `Sell` refuses with the code 11002.
            Sell(server, player, shop && IsOnSale(*shop, reply.timestamp) ? row : nullptr, request.count,
                 player.purchases.shopItems[request.shopItemId], reply);
        });
    server.AddPlayerHandler<RequestDailyData, ResponseDailyData>(
        "/shop/daily", [&server](PlayerAccount& player, auto& request, auto& reply) {
            const int id = request.dailyShopItemId;
            // Goods that are on sale but weren't drawn for this player today are refused.
            // `GoodsOfDay` also renews the limits, so it has to run before the counter is looked
            // up for `Sell`.
            const bool is_there = std::ranges::count(GoodsOfDay(server, player, reply.timestamp), id) > 0;
            const auto* row =
                server.Find<&DailyShopItemMasterData::dailyShopItemId>("DailyShopItemMaster", id);
            Sell(server, player, is_there ? row : nullptr, request.count, player.purchases.dailyShopItems[id],
                 reply);
        });
});

}
}
