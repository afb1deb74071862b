/*
 * Answers billing requests: which goods are on sale, whether the player may buy them, the purchase
 * itself, the history, the month of birth and the start of time sales. Goods, prices and periods
 * come from the master data, while `player.purchases` stores the player's side. /billing/check
 * needs the month of birth that /billing/age stores, and /billing/list shows the time sales that
 * /billing/startTimeSale has begun. Refused requests throw a Refusal.
 */
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/ShopRows.h"
#include "game/platform/GameDefine.h"
#include "localserver/GameServer.h"

namespace localserver {
namespace {

using namespace solvane;

// The values are compared with `billing_shop_type` in the master data, so a new kind must not
// shift the existing numbers.
enum GoodsKind { GemPack = 1, DailyPack, TimeSale, Passport };

// What players under age may spend in a month.
constexpr int minorsLimit = 5000;
// In years. It is added to the year of birth to get the month from which the monthly limit no
// longer applies.
constexpr int fullAge = 18;
constexpr int64_t dayMilliseconds = 86400000;

// Reduces a time to the first day of its month in Japan, so that two times can be compared by
// month. The year is kept, so the same month of two years differs.
DateTime MonthOf(int64_t time) {
    DateTime day = JapanTime(time);
    return {day.Year(), day.Month(), 1};
}

// A default `close_date` stands for goods that are sold without an end. Their `open_date` isn't
// looked at either.
const BillingShopItemMasterData& GoodsOf(GameServer& server, int id, int64_t now) {
    auto* goods = server.Find<&BillingShopItemMasterData::billing_shop_item_id>("BillingShopItemMaster", id);
    if (!goods ||
        (goods->close_date != DateTime() && !IsWithin(goods->open_date, goods->close_date, JapanTime(now))))
        throw Refusal{"11002", fmt::format("the goods {} aren't on sale", id)};
    return *goods;
}

// Goes from the goods to their price tier and from there to the price, or returns 0 if one of the
// rows is missing. The sale period isn't checked, so goods that are no longer sold still count in
// SpentThisMonth.
int PriceOf(GameServer& server, int id) {
    auto* goods = server.Find<&BillingShopItemMasterData::billing_shop_item_id>("BillingShopItemMaster", id);
    auto* price = goods ? server.Find<&PriceMasterData::tier_num>("PriceMaster", goods->price_tier) : nullptr;
    return price ? price->display_price : 0;
}

// Counts the whole history, so a purchase limit applies for good and not per day or month.
int TimesBought(const PlayerAccount& player, int id) {
    return int(std::ranges::count(player.purchases.billing, id, &BillingHistoryData::billingShopItemId));
}

const PassportItemMasterData* PassportOf(GameServer& server, int id) {
    return server.Find<&PassportItemMasterData::billing_shop_item_id>("PassportItemMaster", id);
}

// `id` is the id in the shop, but the account stores the passport's own item id, so the row is
// needed to translate it. For goods that aren't passports, the result is false. A passport whose
// `expiry` equals `now` has ended.
bool HasPassport(GameServer& server, const PlayerAccount& player, int id, int64_t now) {
    auto* row = PassportOf(server, id);
    return row && std::ranges::any_of(player.info.passportList, [&](auto& passport) {
               return passport.itemId == row->passport_item_id && passport.expiry > now;
           });
}

// Purchases count with the price that the master data has now, even if it was different at the
// time of purchase.
int SpentThisMonth(GameServer& server, const PlayerAccount& player, int64_t now) {
    int sum = 0;
    for (auto& purchase : player.purchases.billing)
        if (MonthOf(purchase.purchasedDate) == MonthOf(now))
            sum += PriceOf(server, purchase.billingShopItemId);
    return sum;
}

// Passports and daily packs go on for days.
void BeginDays(GameServer& server, PlayerAccount& player, const BillingShopItemMasterData& goods,
               int64_t now) {
    int id = goods.billing_shop_item_id;
    // The days run from the moment of purchase, so 30 days bought at 15:00 end at 15:00. The
    // product must be calculated in 64 bits: 30 days are 2592000000 milliseconds, more than a
    // 32-bit int can hold.
    if (auto* row = PassportOf(server, id))
        player.info.passportList.push_back(
            {int(ItemType::Passport), row->passport_item_id, 1, now + row->effect_days * dayMilliseconds});
    // Daily packs are stored under their id in the shop, unlike passports. Goods without a row in
    // either table start nothing.
    if (auto* row = server.Find<&DailyPackItemMasterData::billing_shop_item_id>("DailyPackItemMaster", id))
        player.info.dailyPackList.push_back(
            {int(ItemType::DailyPack), id, 1, now + row->effect_day * dayMilliseconds});
}

// Registers the billing endpoints on a server. Several handlers keep a reference to the server, so
// it must outlive them.
const AnswerSet billingAnswers([](GameServer& server) {
    server.OnPlayer<RequestBillingList, ResponceBillingList>(
        "/billing/list", [&server](PlayerAccount& player, auto&, ResponceBillingList& reply) {
            DateTime now = JapanTime(reply.timestamp);
            for (auto& goods : server.Rows<BillingShopItemMasterData>("BillingShopItemMaster")) {
                bool always = goods.close_date == DateTime();
                if (!always && !IsWithin(goods.open_date, goods.close_date, now)) continue;
                int id = goods.billing_shop_item_id;
                // 0 stands for goods without an end.
                int64_t end = always ? 0 : FromJapanTime(goods.close_date);
                // Time sales are skipped in this loop, because their end depends on when the
                // player started them. The loop below lists them from the account.
                if (goods.billing_shop_type == Passport)
                    reply.passportShopList.push_back({id, !HasPassport(server, player, id, reply.timestamp)});
                else if (goods.billing_shop_type != TimeSale)
                    reply.billingShopList.push_back({id, TimesBought(player, id), end});
            }
            // Time sales that have ended stay in the account and are just left out of the list.
            for (auto& [id, end] : player.purchases.timeSales)
                if (end > reply.timestamp) reply.timeSaleList.push_back({id, TimesBought(player, id), end});
        });
    server.OnPlayer<RequestBillingCheck, ResponceBillingCheck>(
        "/billing/check",
        [&server](PlayerAccount& player, const RequestBillingCheck& request, ResponceBillingCheck& reply) {
            const std::string& birth = player.purchases.birthMonth;
            if (birth.empty()) throw Refusal{"11004", "the month of birth isn't known"};
            auto& goods = GoodsOf(server, request.billingShopItemId, reply.timestamp);
            reply.monthBilling = SpentThisMonth(server, player, reply.timestamp);
            int price = PriceOf(server, goods.billing_shop_item_id);
            // The text is split into year and month: "200805" gives 1 May 2026. As the day of
            // birth isn't known, players count as of age from the first day of that month.
            DateTime ofAge(std::stoi(birth.substr(0, 4)) + fullAge, std::stoi(birth.substr(4)), 1);
            // Reaching the limit exactly is allowed: after 4200, goods for 800 pass and goods for
            // 801 are refused.
            if (JapanTime(reply.timestamp) < ofAge && reply.monthBilling + price > minorsLimit)
                throw Refusal{"11006", "the player has spent enough this month"};
        });
    server.OnPlayer<RequestBillingPurchase, ResponceBillingPurchase>(
        "/billing/purchase", [&server](PlayerAccount& player, const RequestBillingPurchase& request,
                                       ResponceBillingPurchase& reply) {
            auto& goods = GoodsOf(server, request.billingShopItemId, reply.timestamp);
            int id = goods.billing_shop_item_id;
            auto& known = player.purchases.transactions;
            if (request.transactionId.empty()) throw Refusal{"11014", "the receipt names no purchase"};
            // If the same purchase is reported again, its id is already in the account, and the
            // goods aren't given a second time.
            if (std::ranges::find(known, request.transactionId) != known.end())
                throw Refusal{"11011", "the purchase was already carried out"};
            if (HasPassport(server, player, id, reply.timestamp))
                throw Refusal{"11028", "the player has this passport"};
            // A `limit_num` of 0 or less means that there is no limit.
            if (goods.limit_num > 0 && TimesBought(player, id) >= goods.limit_num)
                throw Refusal{"11001", "the player has bought all of them"};
            // The account changes from here on. New checks that can refuse the purchase belong
            // above this line.
            known.push_back(request.transactionId);
            // Inserted at the front, so that /billing/history returns the newest purchase first.
            player.purchases.billing.insert(
                player.purchases.billing.begin(),
                {id, reply.timestamp, goods.paid_stone_num, goods.free_stone_num});
            player.Give(int(ItemType::Stone), GameDefine::ITEM_PAID_GEM, goods.paid_stone_num);
            player.Give(int(ItemType::Stone), GameDefine::ITEM_FREE_GEM, goods.free_stone_num);
            reply.additionalPaidStone = goods.paid_stone_num;
            reply.additionalFreeStone = goods.free_stone_num;
            for (auto& bonus : server.Rows<BillingShopBonusItemMasterData>("BillingShopBonusItemMaster"))
                if (bonus.billing_shop_item_id == id)
                    reply.itemList.addItemList.push_back(
                        player.Give(bonus.bonus_item_type, bonus.bonus_item_id, bonus.bonus_item_num));
            BeginDays(server, player, goods, reply.timestamp);
        });
    server.OnPlayer<RequestBillingHistory, ResponceBillingHistory>(
        "/billing/history", [](PlayerAccount& player, auto&, ResponceBillingHistory& reply) {
            reply.billingHistoryList = player.purchases.billing;
        });
    server.OnPlayer<RequestBillingAge, ResponceBillingAge>(
        "/billing/age", [](PlayerAccount& player, const RequestBillingAge& request, auto&) {
            const std::string& month = request.birthMonth;
            bool digits =
                month.size() == 6 && std::ranges::all_of(month, [](char c) { return c >= '0' && c <= '9'; });
            // `digits` must be tested first, as substr(4) throws if the text has fewer than four
            // characters. Texts of two digits sort like their numbers, so they can be compared as
            // text.
            if (!digits || month.substr(4) < "01" || month.substr(4) > "12")
                throw Refusal{"11005", "that is no month of birth"};
            player.purchases.birthMonth = month;
        });
    server.OnPlayer<RequestBillingStartTimeSale, ResponceBillingStartTimeSale>(
        "/billing/startTimeSale", [&server](PlayerAccount& player, const RequestBillingStartTimeSale& request,
                                            ResponceBillingStartTimeSale& reply) {
            // The end is stored under the id of the goods, not of the time sale, because
            // /billing/list needs that id. An entry that has ended isn't replaced either, so the
            // sale can't be started a second time.
            auto* sale = server.Find<&TimeSaleMasterData::time_sale_id>("TimeSaleMaster", request.timeSaleId);
            if (!sale) throw Refusal{"99990", fmt::format("there is no time sale {}", request.timeSaleId)};
            // One that has begun runs on.
            player.purchases.timeSales.try_emplace(
                sale->billing_shop_item_id, reply.timestamp + sale->release_time_second * int64_t(1000));
        });
});

}
}
