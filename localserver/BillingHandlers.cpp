/*
 * Handles the way from the list of goods to their delivery, with purchase limits, a spending limit
 * for minors and a check of the store's receipt. CheckPurchase applies the rules that can stop a
 * purchase before payment and doesn't change the account. DeliverGoods runs after payment, so it
 * looks at the receipt and at repeated reports instead of sale periods and limits. /billing/age
 * must have stored a month of birth before CheckPurchase can succeed, and the goods of a time sale
 * are on sale only after /billing/startTimeSale.
 */
#include "engine/core/Error.h"
#include "engine/device/PlatformServices.h"
#include "engine/files/Cipher.h"
#include "engine/files/Json.h"
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/ShopRows.h"
#include "game/platform/GameDefine.h"
#include "localserver/Goods.h"

namespace localserver {
namespace {

using namespace solvane;

// These numbers appear as `billing_shop_type` in the master data, so their order matters.
enum GoodsKind { GemPack = 1, DailyPack, TimeSale, Passport };

// The most yen that players under 18 can spend in a month.
constexpr int minorsLimit = 5000;
// Changing this age also changes until when CheckPurchase applies `minorsLimit`.
constexpr int fullAge = 18;

// Months are those of Japan: 20:00 UTC on 31 January already belongs to February.
DateTime MonthOf(int64_t time) {
    DateTime day = JapanTime(time);
    return {day.Year(), day.Month(), 1};
}

// Only looks for the row. IsOnSale checks the period separately, because DeliverGoods must also
// find goods whose sale ended after the player paid.
const BillingShopItemMasterData& GoodsOf(GameServer& server, int id) {
    auto* goods = server.Find<&BillingShopItemMasterData::billing_shop_item_id>("BillingShopItemMaster", id);
    if (!goods) throw Refusal{"11002", fmt::format("there are no goods {}", id)};
    return *goods;
}

// A time sale exists only for a player who has started it, and it is over at the stored end. The
// period of the goods applies to time sales as well. Goods with a default `close_date` have no
// end, and their `open_date` isn't checked.
bool IsOnSale(const PlayerAccount& player, const BillingShopItemMasterData& goods, int64_t now) {
    const auto& sales = player.purchases.timeSales;
    const auto sale = sales.find(goods.billing_shop_item_id);
    if (goods.billing_shop_type == TimeSale && (sale == sales.end() || sale->second <= now)) return false;
    return goods.close_date == DateTime() || IsWithin(goods.open_date, goods.close_date, JapanTime(now));
}

// Returns 0 if the goods or their price tier have no row, so such purchases add nothing to the
// month's spending.
int PriceOf(GameServer& server, int id) {
    auto* goods = server.Find<&BillingShopItemMasterData::billing_shop_item_id>("BillingShopItemMaster", id);
    auto* price = goods ? server.Find<&PriceMasterData::tier_num>("PriceMaster", goods->price_tier) : nullptr;
    return price ? price->display_price : 0;
}

// Counts the purchases since the goods' limit was last reset.
int TimesBought(const PlayerAccount& player, const BillingShopItemMasterData& goods, int64_t now) {
    // A purchase counts if LimitPeriod gives the same value for its time as for `now`. Purchases
    // from before `open_date` don't count, so goods that are offered again with a new opening date
    // start from zero.
    const int64_t period = LimitPeriod(goods.reset_type, now), opened = FromJapanTime(goods.open_date);
    return int(std::ranges::count_if(player.purchases.billing, [&](const BillingHistoryData& purchase) {
        return purchase.billingShopItemId == goods.billing_shop_item_id && purchase.purchasedDate >= opened &&
               LimitPeriod(goods.reset_type, purchase.purchasedDate) == period;
    }));
}

// Null means that the goods aren't a passport. HasPassport and BeginDays rely on this to tell
// passports from other goods.
const PassportItemMasterData* PassportOf(GameServer& server, int id) {
    return server.Find<&PassportItemMasterData::billing_shop_item_id>("PassportItemMaster", id);
}

// Compares the passport's item id, not the shop's id, and ignores passports that have ended. A
// player can therefore buy the same passport again once `expiry` is reached.
bool HasPassport(GameServer& server, const PlayerAccount& player, int id, int64_t now) {
    auto* row = PassportOf(server, id);
    return row && std::ranges::any_of(player.info.passportList, [&](auto& passport) {
               return passport.itemId == row->passport_item_id && passport.expiry > now;
           });
}

// Calculated from the history on each call, so there is no counter that must be reset when a month
// begins. The prices are the present ones of the master data.
int SpentThisMonth(GameServer& server, const PlayerAccount& player, int64_t now) {
    int sum = 0;
    for (auto& purchase : player.purchases.billing)
        if (MonthOf(purchase.purchasedDate) == MonthOf(now))
            sum += PriceOf(server, purchase.billingShopItemId);
    return sum;
}

// Starts the daily deliveries of a passport or daily pack that was bought. Returns today's goods.
std::vector<solvane::ItemData> BeginDays(GameServer& server, PlayerAccount& player, int id, int64_t now) {
    // Counts calendar days, and the day of purchase is the first. 30 days bought on day 100 end
    // when day 130 begins, whatever the hour of purchase, so they cover the days 100 to 129.
    const auto end = [now](int days) { return BeginOfDay(DayOf(now) + days); };
    if (auto* row = PassportOf(server, id))
        player.info.passportList.push_back(
            {int(ItemType::Passport), row->passport_item_id, 1, end(row->effect_days)});
    if (auto* row = server.Find<&DailyPackItemMasterData::billing_shop_item_id>("DailyPackItemMaster", id))
        player.info.dailyPackList.push_back({int(ItemType::DailyPack), id, 1, end(row->effect_day)});
    return SendGoodsOfDay(server, player, id);
}

// The fields of the store's receipt that the server checks.
struct PurchaseData {
    std::string orderId, productId;
    FIELDS(PurchaseData, orderId, productId)
};

// Connects the request with the store's receipt: the signature must fit the text, the text must
// name this purchase, and its product must be the requested goods. Each mismatch has its own error
// code. The account isn't touched.
void CheckReceipt(GameServer& server, const RequestBillingPurchase& request) {
    // The signature applies to the exact text of the receipt, so it is compared before the text is
    // parsed.
    if (!SameSecret(engine::Store::Signature(request.purchaseData), request.signature))
        throw Refusal{"11008", "the purchase has no valid signature of the store"};
    PurchaseData paid;
    try {
        // A parse error is turned into a Refusal, so that the client receives a reply with a code
        // for this case.
        paid = FromJson<PurchaseData>(request.purchaseData);
    } catch (const Error&) {
        throw Refusal{"11013", "the receipt can't be read"};
    }
    // DeliverGoods recognises repeated reports by `transactionId`. If it could differ from the
    // signed `orderId`, one receipt could be used again under another id.
    if (request.transactionId.empty() || paid.orderId != request.transactionId)
        throw Refusal{"11014", "the receipt belongs to another purchase"};
    // The receipt has the store's product id, which this table translates into the id in the shop.
    // Without the comparison, the receipt for a small pack could be used to get a large one.
    auto* product =
        server.Find<&PlatformBillingMasterData::product_id>("PlatformBillingMaster", paid.productId);
    if (!product || product->billing_shop_item_id != request.billingShopItemId)
        throw Refusal{"11012", "the receipt is for other goods"};
}

void ListGoods(GameServer& server, PlayerAccount& player, const RequestBillingList&,
               ResponceBillingList& reply) {
    const int64_t now = reply.timestamp;
    for (auto& goods : server.Rows<BillingShopItemMasterData>("BillingShopItemMaster")) {
        // For time sales, this also ensures that the account has an entry, which
        // `timeSales.at(id)` below needs.
        if (!IsOnSale(player, goods, now)) continue;
        int id = goods.billing_shop_item_id;
        // 0 stands for goods without an end. Time sales send the end that is stored for the player
        // instead.
        int64_t end = goods.close_date == DateTime() ? 0 : FromJapanTime(goods.close_date);
        int count = TimesBought(player, goods, now);
        if (goods.billing_shop_type == Passport)
            reply.passportShopList.push_back({id, !HasPassport(server, player, id, now)});
        else if (goods.billing_shop_type == TimeSale)
            reply.timeSaleList.push_back({id, count, player.purchases.timeSales.at(id)});
        else
            reply.billingShopList.push_back({id, count, end});
    }
}

// The first rule that is broken decides which error code the client gets. If none is, the reply
// contains what the player has spent this month.
void CheckPurchase(GameServer& server, PlayerAccount& player, const RequestBillingCheck& request,
                   ResponceBillingCheck& reply) {
    const std::string& birth = player.purchases.birthMonth;
    if (birth.empty()) throw Refusal{"11004", "the month of birth isn't known"};
    auto& goods = GoodsOf(server, request.billingShopItemId);
    if (!IsOnSale(player, goods, reply.timestamp)) throw Refusal{"11002", "the goods aren't on sale"};
    // The limit applies only if `limit_num` is positive.
    if (goods.limit_num > 0 && TimesBought(player, goods, reply.timestamp) >= goods.limit_num)
        throw Refusal{"11001", "the player has reached the purchase limit of the goods"};
    if (HasPassport(server, player, goods.billing_shop_item_id, reply.timestamp))
        throw Refusal{"11028", "the player already has this passport"};
    // The limit in the row of the paid gem applies to paid and free gems together. With a limit of
    // 1000, a player who has 900 can't buy 60 paid and 50 free gems, as 900 is more than 1000 - 60
    // - 50 = 890. Without the row, there is no limit.
    auto* gem = server.Find<&ItemMasterData::item_id>("ItemMaster", GameDefine::ITEM_PAID_GEM);
    if (gem && player.info.stone.paidStone + player.info.stone.freeStone >
                   gem->possession_limit - goods.paid_stone_num - goods.free_stone_num)
        throw Refusal{"11033", "the player can't hold so many gems"};
    reply.monthBilling = SpentThisMonth(server, player, reply.timestamp);
    int price = PriceOf(server, goods.billing_shop_item_id);
    // `birth` consists of four digits for the year and two for the month, as /billing/age ensures.
    // "201011" gives 1 November 2028, the first day on which the spending limit no longer applies.
    DateTime ofAge(std::stoi(birth.substr(0, 4)) + fullAge, std::stoi(birth.substr(4)), 1);
    // The price of the new goods is included: after 3000 yen, goods for 2000 are still allowed, as
    // the sum doesn't exceed 5000.
    if (JapanTime(reply.timestamp) < ofAge && reply.monthBilling + price > minorsLimit)
        throw Refusal{"11006", "the player has reached this month's spending limit"};
}

void DeliverGoods(GameServer& server, PlayerAccount& player, const RequestBillingPurchase& request,
                  ResponceBillingPurchase& reply) {
    // Don't check whether the product is still on sale: the player has already paid.
    auto& goods = GoodsOf(server, request.billingShopItemId);
    int id = goods.billing_shop_item_id;
    // Must come before the search for repeated reports, which is only meaningful once the
    // transaction id is known to be that of the receipt.
    CheckReceipt(server, request);
    // Check all accounts: another one on the same phone could report the purchase again.
    const auto has_received = [&](const PlayerAccount& other) {
        return std::ranges::count(other.purchases.transactions, request.transactionId) > 0;
    };
    if (std::ranges::any_of(server.accounts.All(), has_received))
        throw Refusal{"11011", "the purchase was already carried out"};
    if (HasPassport(server, player, id, reply.timestamp))
        throw Refusal{"11028", "the player already has this passport"};
    // The checks above come before the first change, so a purchase that they refuse isn't recorded
    // as carried out and can be reported again.
    player.purchases.transactions.push_back(request.transactionId);
    // The newest purchase comes first, and /billing/history returns the list in this order.
    player.purchases.billing.insert(player.purchases.billing.begin(),
                                    {id, reply.timestamp, goods.paid_stone_num, goods.free_stone_num});
    player.Give(int(ItemType::Stone), GameDefine::ITEM_PAID_GEM, goods.paid_stone_num);
    player.Give(int(ItemType::Stone), GameDefine::ITEM_FREE_GEM, goods.free_stone_num);
    reply.additionalPaidStone = goods.paid_stone_num;
    reply.additionalFreeStone = goods.free_stone_num;
    for (auto& bonus : server.Rows<BillingShopBonusItemMasterData>("BillingShopBonusItemMaster"))
        if (bonus.billing_shop_item_id == id)
            reply.itemList.addItemList.push_back(
                player.Give(bonus.bonus_item_type, bonus.bonus_item_id, bonus.bonus_item_num));
    // Passports and daily packs deliver their first goods right away. For other goods, BeginDays
    // adds no entry to the account.
    reply.itemList.presentList = BeginDays(server, player, id, reply.timestamp);
}

// Registers the billing endpoints. For the named functions, the types of request and reply come
// from their parameters, so ListGoods must keep its request parameter although it doesn't use it.
const RequestHandlers billingHandlers([](GameServer& server) {
    server.AddPlayerHandler("/billing/list", &ListGoods);
    server.AddPlayerHandler("/billing/check", &CheckPurchase);
    server.AddPlayerHandler("/billing/purchase", &DeliverGoods);
    server.AddPlayerHandler<RequestBillingHistory, ResponceBillingHistory>(
        "/billing/history", [](PlayerAccount& player, auto&, auto& reply) {
            reply.billingHistoryList = player.purchases.billing;
        });
    server.AddPlayerHandler<RequestBillingAge, ResponceBillingAge>(
        "/billing/age", [](PlayerAccount& player, auto& request, auto&) {
            const std::string& month = request.birthMonth;
            bool digits =
                month.size() == 6 && std::ranges::all_of(month, [](char c) { return c >= '0' && c <= '9'; });
            // The order matters: substr(4) throws for texts with fewer than four characters, and
            // `digits` rules these out. As both sides have two digits, comparing them as text
            // gives the same result as comparing numbers.
            if (!digits || month.substr(4) < "01" || month.substr(4) > "12")
                throw Refusal{"11005", "the month of birth is invalid"};
            player.purchases.birthMonth = month;
        });
    server.AddPlayerHandler<RequestBillingStartTimeSale, ResponceBillingStartTimeSale>(
        "/billing/startTimeSale", [&server](PlayerAccount& player, auto& request, auto& reply) {
            // The account stores the end under the id of the goods, which is where IsOnSale and
            // ListGoods look for it.
            auto* sale = server.Find<&TimeSaleMasterData::time_sale_id>("TimeSaleMaster", request.timeSaleId);
            if (!sale) throw Refusal{"99990", fmt::format("there is no time sale {}", request.timeSaleId)};
            // If the player has already started this time sale, its end doesn't change.
            player.purchases.timeSales.try_emplace(
                sale->billing_shop_item_id, reply.timestamp + sale->release_time_second * int64_t(1000));
            // Called after the sale has been stored, so the account that NewTimeSales receives
            // already contains it.
            reply.timeSaleIdList = NewTimeSales(server, player, reply.timestamp);
        });
});

}
}
