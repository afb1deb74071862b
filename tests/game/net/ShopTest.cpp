/*
 * These tests play a player's requests for shop lists, item purchases, paid products and login
 * bonuses against a local server, and compare each reply with the state that the game and the
 * server's account hold afterwards. The paid purchases share two small request builders, so that a
 * test can vary the goods, the transaction and the receipt separately. Order matters within a
 * test: purchase limits, monthly spending and used transactions carry over from one step to the
 * next. Where time matters, a test moves the server's clock offset by whole days.
 */
#include "engine/device/PlatformServices.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/ShopRows.h"
#include "game/net/api/DailyLoginAPI.h"
#include "game/net/api/ShopAPI.h"
#include "tests/support/Player.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;

namespace {

// Builds a purchase whose receipt matches its transaction unless `paid` gives another order id.
// The signature is made from the finished receipt, so it fits even a mismatched one, and a refusal
// must then come from the receipt's contents.
PreparedRequest<BillingPurchaseAPI> Purchase(int goods, const std::string& transaction, const char* product,
                                             const char* paid = nullptr) {
    auto api = NewRequest<BillingPurchaseAPI>();
    const std::string data =
        fmt::format(R"({{"orderId":"{}","productId":"{}"}})", paid ? paid : transaction, product);
    api->SetRequestParamData(goods, data, Store::Signature(data), "", transaction, "JPY", "160", 2, 0);
    return api;
}

// Asks whether the goods may be bought, without buying them. The currency and the other fixed
// values match those in Purchase.
PreparedRequest<BillingCheckAPI> Check(int goods) {
    auto api = NewRequest<BillingCheckAPI>();
    api->SetRequestParamData("JPY", 2, goods, 0);
    return api;
}

// The result points into `list`, so it is valid only as long as the list is. It is null if no
// regular shop has the id; the daily shop isn't searched.
const ShopData* Goods(const ResponseShopListData& list, int shopItemId) {
    for (auto& shop : list.shopInfoList)
        for (auto& data : shop.shopList)
            if (data.shopItemId == shopItemId) return &data;
    return nullptr;
}

}

TEST_CASE("in shops a player can pay with items, and can buy each product only up to a limit") {
    Game game;
    UseMasterContent({"ItemMaster"});
    auto& player = NewPlayer(game);
    player.Give(int(ItemType::FriendPoint), 7000001, 1500);
    int money = GameDataAccessor::instance()->system->currency;
    // One unit costs 100 points and gives 1000 of the currency: 4 units leave 1500 - 400 = 1100
    // points and add 4000. The reply's consumed item therefore holds the remaining amount, not the
    // price.
    auto bought = Call(game, NewRequest<ShopPurchaseDataAPI>(70001, 4));
    REQUIRE(bought);
    REQUIRE(bought->purchasedItemList.addItemList.size() == 1);
    CHECK(bought->purchasedItemList.addItemList[0].itemNum == 4000);
    CHECK(bought->consumedItemList[0].itemNum == 1100);
    CHECK(bought->remainCount == 6);
    CHECK(GameDataAccessor::instance()->system->currency == money + 4000);

    // Only 6 units remain, so 7 are too many, although 700 points could be paid from the 1100.
    // Neither this request nor the negative count may change the points.
    CHECK_FALSE(CallWithRawReply(game, NewRequest<ShopPurchaseDataAPI>(70001, 7), ""));
    CHECK_FALSE(CallWithRawReply(game, NewRequest<ShopPurchaseDataAPI>(70001, -1), ""));
    CHECK(player.Count(7000001) == 1100);
    auto list = Call(game, NewRequest<ShopListDataAPI>());
    REQUIRE(list);
    CHECK(Goods(*list, 70001)->remainCount == 6);
    CHECK(Goods(*list, 70016)->remainCount < 0);
    CHECK_FALSE(Goods(*list, 70037));
    // The server draws the daily shop's goods at random, so take an id from the list.
    REQUIRE(list->daillyShopList.size() == 4);
    const int offered = list->daillyShopList[0].dailyItemSpecialId;
    auto daily = Call(game, NewRequest<ShopDailyDataAPI>(offered, 1));
    REQUIRE(daily);
    CHECK(daily->remainCount == 0);
    // Picks an id that differs from the offered one: 71002 if 71001 is offered, otherwise 71001.
    CHECK_FALSE(
        CallWithRawReply(game, NewRequest<ShopDailyDataAPI>(offered == 71001 ? 71002 : 71001, 1), ""));
    std::set<int> seen;
    // Every day, the server draws the daily shop's first product from three products. Within 40 days, all
    // three must appear. A new server starts on day 20 of the six-week cycle of events, so these 40 days are
    // in a single cycle.
    for (int day = -18; day < 22; ++day) {
        game.server.api.clockOffset = day * int64_t(86400000);
        list = Call(game, NewRequest<ShopListDataAPI>());
        REQUIRE(list);
        seen.insert(list->daillyShopList[0].dailyItemSpecialId);
    }
    CHECK(seen == std::set{71001, 71002, 71003});
    game.server.api.clockOffset = 0;

    // Bought food takes effect at once.
    UseMasterContent({"FieldBuffItemMaster"});
    auto field = Call(game, NewRequest<FieldShopListAPI>(6));
    REQUIRE(field);
    REQUIRE(field->shopList.size() == 5);
    CHECK(field->shopList[0].shopItemId == 70030);
    CHECK(field->shopList[0].itemId == 19000001);
    // The effect of new food replaces an older effect of the same kind.
    for (int food : {70030, 70039}) {
        REQUIRE(Call(game, NewRequest<ShopPurchaseDataAPI>(food, 1)));
        Refresh(game);
        REQUIRE(GameDataAccessor::instance()->game->field_buff_item_data_list.size() == 1);
        CHECK(GameDataAccessor::instance()->game->field_buff_item_data_list[0].effect_type == 40);
    }
}

TEST_CASE("every item that serves as a currency is accepted in at least one shop") {
    Game game;
    NewPlayer(game);
    const auto* list = Call(game, NewRequest<ShopListDataAPI>());
    REQUIRE(list);
    // Holds the ids of the items that the listed goods cost. The price item is looked up in the
    // master data by each product's id, and the daily shop's goods aren't counted.
    std::set<int> buying;
    for (const auto& shop : list->shopInfoList)
        for (const ShopData& goods : shop.shopList)
            buying.insert(
                game.server.Find<&ShopItemMasterData::shopItemID>("ShopItemMaster", goods.shopItemId)
                    ->needItemID);
    for (const auto& item : game.server.Rows<ItemMasterData>("ItemMaster")) {
        using enum ItemType;
        // Items of other types are skipped, because they needn't be accepted as payment anywhere.
        constexpr ItemType exchanged[] = {
            Event,    FriendPoint,       Amulet,    Medal, CharacterExchangeTicket,
            Currency, TeamConflictPoint, ArenaPoint};
        CAPTURE(item.item_id);
        if (std::ranges::count(exchanged, ItemType(item.item_type)) > 0) CHECK(buying.contains(item.item_id));
    }
}

TEST_CASE("each payment gives the player gems only once, and minors can't spend more than a monthly limit") {
    Game game;
    UseMasterContent({"ItemMaster"});
    auto& player = NewPlayer(game);
    std::string error;
    // Until the player has given an age, the check fails with 11004.
    CHECK_FALSE(Call(game, Check(3), &error));
    CHECK(error == "11004");
    auto age = NewRequest<BillingAgeAPI>();
    age->SetRequestParamData("201401");
    REQUIRE(Call(game, age));
    REQUIRE(Call(game, Check(3)));

    // The store's receipt is for another payment, or for other goods, so the server refuses the purchase.
    for (const auto& [goods, paid, code] : {std::tuple(3, "second", "11014"), {4, "first", "11012"}}) {
        ClientAPIManager::instance()->Send(Purchase(goods, "first", "solvane.gem_2000", paid), {}, {}, false);
        // The error opens a popup, which has to be closed before the next request is sent.
        game.fingers.Click(*WaitForPopup(game)->GetButton1());
        CHECK(ClientAPIManager::instance()->errorResponce().code == code);
        game.StepFrames(60);
    }
    auto bought = Call(game, Purchase(3, "first", "solvane.gem_2000"));
    REQUIRE(bought);
    CHECK(bought->additionalPaidStone == 1800);
    CHECK(GameDataAccessor::instance()->system->paid_stone == 1800);
    CHECK_FALSE(Call(game, Purchase(3, "first", "solvane.gem_2000"), &error));
    CHECK(error == "11011");
    // The same check passed before the purchase. The 3900 spent this month now stops the minor,
    // while after the change of age below the same spending is accepted.
    CHECK_FALSE(Call(game, Check(3), &error));
    CHECK(error == "11006");
    age->SetRequestParamData("199001");
    REQUIRE(Call(game, age));
    auto checked = Call(game, Check(3));
    REQUIRE(checked);
    CHECK(checked->monthBilling == 3900);
    // Adds 9997999 free gems. With the 1800 paid ones that makes at least 9999799, so another 1800
    // would go past 9999999.
    player.info.stone.freeStone += 9999999 - 2000;
    CHECK_FALSE(Call(game, Check(3), &error));
    CHECK(error == "11033");
    // Without this reset, the high gem count could affect the purchases that follow.
    player.info.stone.freeStone = 0;

    REQUIRE(Call(game, Purchase(31, "passport", "solvane.passport")));
    // The transaction is new, so this refusal comes from the pass that the player already has.
    CHECK_FALSE(Call(game, Purchase(31, "another", "solvane.passport"), &error));
    CHECK(error == "11028");
    auto sale = NewRequest<BillingStartTimeSaleAPI>();
    sale->SetRequestParamData(1);
    REQUIRE(Call(game, sale));
    // The server's own reply leaves this list empty, so storing a filled list needs the prepared
    // reply below.
    CHECK(PlayerData().user.time_sale_list_.empty());
    // The game must store the reply's list of time sales that can start next.
    CallWithReply(game, sale, {{.timeSaleIdList = {2, 3}}});
    CHECK(PlayerData().user.time_sale_list_ == std::vector{2, 3});
    auto list = Call(game, NewRequest<BillingListAPI>());
    REQUIRE(list);
    CHECK_FALSE(list->passportShopList.at(0).enabled);
    CHECK(list->timeSaleList.at(0).billingShopItemId == 21);
    // Refused attempts count neither here nor in the history, which holds just the gems and the
    // pass.
    CHECK(std::ranges::find(list->billingShopList, 3, &BillingShopData::billingShopItemId)->count == 1);
    auto history = Call(game, NewRequest<BillingHistoryAPI>());
    REQUIRE(history);
    CHECK(history->billingHistoryList.size() == 2);
    CHECK(player.info.stone.paidStone == 1800);

    // A new account on the same phone doesn't get the gems of this purchase again.
    auto& next = NewPlayer(game);
    CHECK_FALSE(Call(game, Purchase(3, "first", "solvane.gem_2000"), &error));
    // This is the same code as for a repeat within one account, so a used transaction is known
    // across accounts.
    CHECK(error == "11011");
    CHECK(next.info.stone.paidStone == 0);
}

TEST_CASE("a pass gives the player items once a day, even if the pass was bought after the day's login") {
    constexpr int64_t day = 24 * 60 * 60 * 1000;
    for (const auto& [goods, product, count] :
         {std::tuple(11, "solvane.daily_pack", 2), {31, "solvane.passport", 1}}) {
        for (const bool is_bought_first : {false, true}) {
            CAPTURE(goods);
            CAPTURE(is_bought_first);
            // Each combination needs a new game, since the transaction "first" can be used only
            // once and the clock must start anew.
            Game game;
            auto& player = NewPlayer(game);
            const auto buy = [&] { REQUIRE(Call(game, Purchase(goods, "first", product))); };
            if (is_bought_first) buy();
            REQUIRE(Call(game, NewRequest<LoginBonusAPI>()));
            if (!is_bought_first) buy();
            for (int days = 1; days <= 31; ++days) {
                const auto came =
                    std::ranges::count(player.rewards.presents, int(localserver::PresentSource::DailyPack),
                                       &List::PresentData::presentTitleId);
                // The pass pays for 30 days, counting the day of purchase. With 2 items a day, day
                // 1 gives 2, day 30 gives 60, and day 31 still shows 60. On day 1 this also proves
                // that a purchase after the login delivers at once.
                CHECK(came == count * std::min(days, 30));
                game.server.api.clockOffset += day;
                REQUIRE(Call(game, NewRequest<LoginBonusAPI>()));
            }
        }
    }
}

TEST_CASE("malformed shop replies don't change the player's money") {
    Game game;
    NewPlayer(game);
    auto money = [] { return std::to_string(PlayerData().currency); };
    std::string before = money();
    // Keep only a few products: CheckMalformedReplies damages every value in turn, which would take long.
    ResponseShopListData list = *Call(game, NewRequest<ShopListDataAPI>());
    list.shopInfoList.resize(1);
    list.shopInfoList[0].shopList.resize(2);
    list.daillyShopList.resize(1);
    CheckMalformedReplies(
        game, ToJson(list), [] { return NewRequest<ShopListDataAPI>(); }, money,
        [&] { CHECK(money() == before); });
}
