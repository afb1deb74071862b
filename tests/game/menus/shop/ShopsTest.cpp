/*
 * Plays through the exchange shop and the gem shop as a customer does: by touch, keyboard or
 * gamepad, with limits, ended offers, age checks and undelivered purchases. Most tests build a
 * Customers game, change the server's account, open a shop, click, let Settle() answer the
 * messages, and then compare the shop's list with the account and the store's pending list.
 * Purchases made through Store::Purchase() skip the shop and stay pending until the game delivers
 * them. Tests that need the home screen use HomePlayer instead.
 */
#include "engine/device/PlatformServices.h"
#include "engine/input/Input.h"
#include "engine/ui/TextInput.h"
#include "game/core/MenuScene.h"
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/PageCursor.h"
#include "game/menus/equipment/upgrade/EquipUpgradeMenuScene.h"
#include "game/menus/home/HomeBadges.h"
#include "game/menus/rewards/InventoryMenuScene.h"
#include "game/menus/shop/GemShopMenuScene.h"
#include "game/menus/shop/Purchases.h"
#include "game/menus/shop/ShopItemDetailPopup.h"
#include "game/menus/shop/ShopMenuScene.h"
#include "game/menus/styles/StyleDetailMenuScene.h"
#include "game/net/api/DailyLoginAPI.h"
#include "game/net/api/FieldAPI.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/CounterWidgets.h"
#include "game/ui/InfoCheckWindow.h"
#include "game/ui/ItemReceiptPopup.h"
#include "localserver/QuestProgress.h"
#include "tests/support/HomePlayer.h"
#include "tests/support/Pad.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

// The first is the item ID of the friend points, the second is the number of paid gems that a
// purchase of solvane.gem_420 brings.
constexpr int points = 7000001, paidGems = 400;

// A running game whose adult player has 1000 friend points and whose master tables are limited to
// those that the shops need. The base class is complete before NewPlayer() gets the game, so the
// account can be created in the initializer.
struct Customers : Game {
    Customers() : player(NewPlayer(*this)) {
        UseMasterContent({"ItemMaster", "PieceMaster", "EquipMaster", "StyleMaster", "ShopTypeMaster",
                          "ShopItemMaster", "DailyShopItemMaster", "BillingShopItemMaster",
                          "BillingShopBonusItemMaster", "PlatformBillingMaster", "PriceMaster",
                          "DailyPackItemMaster", "PassportItemMaster", "PassportEffectMaster",
                          "TimeSaleMaster"});
        player.Give(int(ItemType::FriendPoint), points, 1000);
        player.purchases.birthMonth = "199004";
        // Tells the game the server's time, as the title screen does.
        PlayerData().SetResLoginUtcTime(localserver::NowMilliseconds());
        // Comes last, so that the game receives the points given to the account above.
        Refresh(*this);
    }
    // Waits for a filled list, so it fails for a shop without goods. Tests in which the list may
    // be empty, or in which receipts appear while the shop opens, call the MenuManager directly.
    template <class Menu> Menu& Open(MenuScene menu, MenuSceneInitParameterPtr opening = {}) {
        MenuManager::instance()->Open(menu, {}, std::move(opening));
        REQUIRE(Until([] { return Find<Menu>() && !Find<Menu>()->_list->Items().empty(); }));
        StepFrames(60);
        REQUIRE(Until([] { return !Find<Menu>()->IsBusy(); }));
        return *Find<Menu>();
    }
    // Waits until the menu can be used again. Closes messages meanwhile, and retries failed requests.
    void Settle(const MenuPage& menu) {
        REQUIRE(Until([&] {
            if (const auto* told = Find<CommonWindow>(); told && !told->IsOpening() && !told->IsClosing())
                fingers.Click(told->_button2->IsActive() ? *told->_button2 : *told->_button1);
            if (const auto* receipt = Find<ItemReceiptPopup>();
                receipt && !receipt->IsOpening() && !receipt->IsClosing())
                fingers.Click(*receipt->_button);
            return !menu.IsBusy();
        }));
        StepFrames(10);
    }
    // Refers to the account on the server, not to the game's copy. Changes made after the
    // constructor reach the game only with its next request for the data.
    localserver::PlayerAccount& player;
};

}

TEST_CASE("the shop shows the details of character styles and equipment before the purchase") {
    using Type = ShopMenuScene::ShopType;
    // The goods from the coupon shop are a style and those from the point shop are equipment, and
    // each opens a different window with details.
    for (const auto& [shop, goods] : {std::pair(Type::Coupon, 70020), {Type::Point, 70006}}) {
        CAPTURE(goods);
        Customers game;
        // The windows with the details need more tables than the constructor loads.
        UseAllMasterContent();
        const auto& menu =
            game.Open<ShopMenuScene>(MenuScene::Shop, std::make_shared<ShopMenuSceneInitParameter>(shop));
        menu._list->MoveTo(goods);
        game.fingers.Click(*menu._list->CellAt(menu._list->CursorIndex())->_button);
        const auto& popup = game.WaitForWindow<ShopItemDetailPopup>();
        game.fingers.Click(*popup._status_button);
        // Searches again at each call, because the window doesn't exist yet at first and is gone
        // at the end. The common base type lets both kinds of goods share the steps below.
        const auto shown = [&]() -> MenuSceneBase* {
            if (shop == Type::Coupon) return Game::Find<StyleDetailMenuScene>();
            return Game::Find<EquipUpgradeMenuScene>();
        };
        // The window exists before its back button reacts, and a click that comes too early would
        // be lost.
        REQUIRE(game.Until([&] { return shown() && shown()->_backButton->GetButton()->IsUsable(); }));
        game.StepFrames(60);
        game.fingers.Click(*shown()->_backButton->GetButton());
        REQUIRE(game.Until([&] { return !shown(); }));
        game.StepFrames(60);
        // The pop-up for the purchase is still open: the window with the details was in front of it.
        game.fingers.Click(*popup._button1);
        CHECK(game.Until([&] { return !menu.IsBusy(); }));
    }
}

TEST_CASE("pressing right on the last goods of the shop keeps the gamepad's cursor there") {
    Customers game;
    const auto& menu = game.Open<ShopMenuScene>(
        MenuScene::Shop, std::make_shared<ShopMenuSceneInitParameter>(ShopMenuScene::ShopType::Point));
    Pad pad(game);
    game.StepFrames(10);
    const auto& cursor = menu.object().GetRequired<PageCursor>();
    // The list has two columns. With 7 items, for example, the loop below tries index 6, which is
    // alone in its row, and index 5, which is at the right end of the row above.
    const int count = int(menu._list->Items().size());
    // The last row has a single item.
    REQUIRE(count % 2 == 1);
    // From the last row, and from the end of the row above.
    for (const int last : {count - 1, count - 2}) {
        menu._list->MoveCursor(last);
        game.StepFrames(10);
        pad.Press("dpad/right");
        // The cursor must neither leave the list for another control nor move to another item.
        CHECK(cursor.IsAt(menu._list));
        CHECK(menu._list->CursorIndex() == last);
    }
}

// Opens the question before the end of the offer and answers it afterwards, so the refusal comes
// from the purchase itself and not from a list that no longer shows the goods.
TEST_CASE("if an offer ends before the player confirms the purchase, the shop refuses the purchase") {
    Customers game;
    constexpr int goods = 70022, lanterns = 4000001, sale = 21;
    const auto* row = game.server.Find<&ShopItemMasterData::shopItemID>("ShopItemMaster", goods);
    // The master row holds a date in Japan time, while the clocks of the test use milliseconds.
    const int64_t end = FromJapanTime(row->closeDate);
    const auto go_to = [&](int64_t time) {
        SetFixedGameTime(time);
        GoToTime(game, time);
    };
    // One minute before the end, both offers are still on sale and appear in the lists.
    go_to(end - 60000);
    game.player.Give(int(ItemType::Event), lanterns, 3000);
    // The sale gets the same end as the goods in the exchange shop, so one jump in time ends both.
    game.player.purchases.timeSales = {{sale, end}};
    Refresh(game);
    // Takes a reference that becomes empty with the window, because the window may be destroyed
    // during the wait.
    const auto press_too_late = [&](Ref<CommonWindow> question) {
        go_to(end + 1000);
        game.fingers.Click(*question->_button2);
        // The refusal appears in a CommonWindow, too. The question must be gone, or its own text
        // would be compared.
        REQUIRE(game.Until([&] { return !question || !question->IsActive(); }));
        CHECK(game.WaitForWindow<CommonWindow>()._bodyLabel->text == "受付は終了しました。");
    };
    SUBCASE("the offer is in the exchange shop") {
        auto& menu = game.Open<ShopMenuScene>(
            MenuScene::Shop, std::make_shared<ShopMenuSceneInitParameter>(ShopMenuScene::ShopType::Event));
        menu._list->MoveTo(goods);
        game.StepFrames(5);
        game.fingers.Click(*menu._list->CellAt(menu._list->CursorIndex())->_button);
        press_too_late(&game.WaitForWindow<ShopExchangePopup>());
        game.Settle(menu);
        CHECK(std::ranges::count(menu._list->Items(), goods,
                                 [](auto& each) { return each.data.shopItemId; }) == 0);
        // The refused exchange must not have cost any of the 3000 lanterns.
        CHECK(SystemUtility::GetItemNum(lanterns) == 3000);
    }
    SUBCASE("the offer is a limited-time sale in the gem shop") {
        auto& menu = game.Open<GemShopMenuScene>(MenuScene::GemShop);
        game.fingers.Click(*menu._tab_bar->GetTabCell(int(GemShopMenuScene::Tab::TimeSales))->GetButton());
        game.Settle(menu);
        // The account has one sale, so a longer list would mean that the wrong tab is shown.
        REQUIRE(menu._list->Items().size() == 1);
        game.fingers.Click(*menu._list->CellAt(0)->_button);
        press_too_late(&game.WaitForWindow<CommonWindow>());
        game.Settle(menu);
        CHECK(menu._list->Items().empty());
        CHECK(game.player.purchases.billing.empty());
        // An empty list shows that the refusal came before the store took any money.
        CHECK(Store::Pending().empty());
    }
}

TEST_CASE("after a purchase, the player can open the item in the inventory and return to the shop") {
    Customers game;
    constexpr int pack = 5, gachaTicket = 13000001;
    auto& menu = game.Open<GemShopMenuScene>(MenuScene::GemShop);
    const auto& goods = menu._list->Items();
    // The position of the pack depends on the other goods, so it is searched by its ID.
    const auto place =
        std::ranges::find(goods, pack, [](const auto& each) { return each.row->billing_shop_item_id; });
    REQUIRE(place != goods.end());
    menu._list->MoveCursor(int(place - goods.begin()));
    game.StepFrames(5);
    game.fingers.Click(*menu._list->CellAt(int(place - goods.begin()))->_button);
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    // The use button closes the receipt and leads to the inventory, with the cursor on the item
    // just received.
    game.fingers.Click(*game.WaitForWindow<ItemReceiptPopup>()._useButton);
    REQUIRE(game.Until([] { return Game::Find<InventoryMenuScene>(); }));
    game.StepFrames(60);
    const auto& inventory = *Game::Find<InventoryMenuScene>();
    CHECK(inventory._list->Current()->possession.item_id == gachaTicket);
    CHECK(inventory._use_button->interactable);
    // The gem shop is already open below the inventory, so the inventory's gem button leads back there.
    game.fingers.Click(*inventory._money_and_gem_info->GetButton());
    REQUIRE(game.Until([] { return !Game::Find<InventoryMenuScene>(); }));
    // The reference to the shop is still valid, because the shop stayed open below the inventory.
    game.Settle(menu);
    CHECK(menu._canvasList.at(0)->Enabled());
    // The purchased pack is sold only once and has left the list, so the cursor is on the first item.
    CHECK(menu._list->CursorIndex() == 0);
}

TEST_CASE("a shop can still be left by keyboard or gamepad after a second shop above the first has closed") {
    for (const auto& [confirm, cancel] : {std::pair("<Keyboard>/enter", "<Keyboard>/backspace"),
                                          {"<Gamepad>/buttonSouth", "<Gamepad>/buttonEast"}}) {
        CAPTURE(confirm);
        Customers game;
        // The second character tells the devices apart: G in "<Gamepad>", K in "<Keyboard>". The
        // gamepad is connected only for its own round.
        Input::ConnectGamepad(confirm[1] == 'G');
        using Opening = ShopMenuSceneInitParameter;
        game.Open<ShopMenuScene>(MenuScene::Shop, std::make_shared<Opening>(ShopMenuScene::ShopType::Dia));
        // The inventory's button for friend points leads to the shop.
        const auto& inventory = game.Open<InventoryMenuScene>(
            MenuScene::Inventory, std::make_shared<InventoryMenuSceneInitParameter>(
                                      ItemData{int(ItemType::FriendPoint), points, 0}));
        // Puts the cursor on the use button, so that the confirm key acts on the friend points
        // rather than on another control.
        inventory.object().GetRequired<PageCursor>().MoveTo(inventory._use_button);
        // Has to count the covered shop as well, because the second shop opens while the first
        // still exists.
        const auto shops = [] { return FindAll<ShopMenuScene>(true).size(); };
        const auto press = [&](const char* control) {
            PressKey(game, control);
            game.StepFrames(60);
        };
        // Repeats the key, since a press during an animation may have no effect. The second shop
        // ends the loop.
        REQUIRE(game.Until([&] {
            press(confirm);
            return shops() == 2;
        }));
        // The cancel key has to work its way down from the second shop to the first. If one of the
        // windows stops reacting to it, the count never reaches 0 and the check fails.
        CHECK(game.Until([&] {
            press(cancel);
            return shops() == 0;
        }));
    }
}

TEST_CASE("if several purchases are delivered together, the player can use the first item that they choose") {
    Customers game;
    constexpr int gachaTicket = 13000001;
    // Both packs contain an item that can be used at once.
    for (const char* pack : {"solvane.starter_pack", "solvane.time_sale_1"})
        REQUIRE(game.Run(Store::Purchase(pack)));
    MenuManager::instance()->Open(MenuScene::GemShop);
    // The first receipt is destroyed when it closes. The wait below needs a reference that notices
    // this, so that the next receipt found is the second one.
    const Ref<ItemReceiptPopup> first = &game.WaitForWindow<ItemReceiptPopup>();
    game.fingers.Click(*first->_useButton);
    REQUIRE(game.Until([&] { return !first; }));
    const auto& second = game.WaitForWindow<ItemReceiptPopup>();
    // The inventory can open for one item only. After the first choice, the second receipt
    // therefore offers no use button.
    CHECK_FALSE(second._useButton->IsActive());
    game.fingers.Click(*second._button);
    // The inventory appears only after the last receipt has been closed, and shows the item chosen
    // on the first.
    REQUIRE(game.Until([] { return Game::Find<InventoryMenuScene>(); }));
    game.StepFrames(60);
    CHECK(Game::Find<InventoryMenuScene>()->_list->Current()->possession.item_id == gachaTicket);
}

// The server's list names a pass that the game has no row for. The daily pack, which is shown in
// the same tab, must not take over its state.
TEST_CASE("a pass without a master row doesn't mark another product as sold out") {
    Customers game;
    constexpr int dailyPack = 11, unknownPass = 99;
    using namespace ClientAPI;
    game.server.api.AddHandler<RequestBillingList, ResponceBillingList>(
        "/billing/list", [](const auto&, auto& reply, auto&) {
            reply.billingShopList = {{dailyPack}};
            reply.passportShopList = {{unknownPass, false}};
        });
    // Opened directly, because the short reply may leave the first tab without goods, and Open()
    // would wait for them in vain.
    MenuManager::instance()->Open(MenuScene::GemShop);
    REQUIRE(game.Until([] { return Game::Find<GemShopMenuScene>(); }));
    game.StepFrames(60);
    auto& menu = *Game::Find<GemShopMenuScene>();
    game.fingers.Click(*menu._tab_bar->GetTabCell(int(GemShopMenuScene::Tab::Passes))->GetButton());
    game.Settle(menu);
    // The unknown pass is left out, so the daily pack is the only entry.
    REQUIRE(menu._list->Items().size() == 1);
    CHECK_FALSE(menu._list->Items()[0].isSoldOut);
}

TEST_CASE("the first purchase asks for the birth month, and children can't exceed their spending limit") {
    Customers game;
    // Removes the month that the constructor entered, so that the purchase has to ask for it.
    game.player.purchases.birthMonth.clear();
    auto& menu = game.Open<GemShopMenuScene>(MenuScene::GemShop);
    game.fingers.Click(*menu._list->CellAt(3)->_button);
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    auto& age = game.WaitForWindow<GemShopAgePopup>();
    // The rejected inputs are a month 13, a text without a month, and a month in the future.
    for (const auto& [typed, is_month] :
         {std::pair("201513", false), {"2015", false}, {"299901", false}, {"201504", true}}) {
        age._field->SetText("");
        // Raises the event as if the player had typed the text. The field itself stays empty,
        // which is why the text is set again before the click below.
        age._field->changed.Raise(typed);
        CAPTURE(typed);
        CHECK(age._button2->interactable == is_month);
    }
    age._field->SetText("201504");
    game.fingers.Click(*age._button2);
    game.Settle(menu);
    // The month is kept although the purchase was refused for exceeding the limit.
    CHECK(game.player.purchases.birthMonth == "201504");
    CHECK(game.player.purchases.billing.empty());
    // Nothing is pending, so the limit was applied before the store charged.
    CHECK(Store::Pending().empty());
}

TEST_CASE("a player who spends much money in a month gets only one warning") {
    Customers game;
    // The first is the ID of a product, the second is an index in the shop's list.
    constexpr int largest = 4, third = 2;
    // The account starts with a large purchase made just now, so the next one brings the player
    // over the threshold for the warning.
    game.player.purchases.billing = {{largest, localserver::NowMilliseconds(), 0, 0}};
    auto& menu = game.Open<GemShopMenuScene>(MenuScene::GemShop);
    // The first purchase shows two windows, the confirmation and the warning. The second purchase
    // shows only the confirmation.
    for (const int questions : {2, 1}) {
        game.fingers.Click(*menu._list->CellAt(third)->_button);
        for (int i = 0; i < questions; ++i) {
            // Nothing may be bought before the last window is answered. The account holds 3 - 2 =
            // 1 purchase during the first round and 3 - 1 = 2 during the second.
            CHECK(game.player.purchases.billing.size() == size_t(3 - questions));
            const Ref<CommonWindow> question = &game.WaitForWindow<CommonWindow>();
            game.fingers.Click(*question->_button2);
            // Both windows have the same type, so the first must be gone before the next one is
            // awaited.
            CHECK(game.Until([&] { return !question || !question->IsActive(); }));
        }
        game.Settle(menu);
        // Each round adds one purchase: 4 - 2 = 2 after the first, 4 - 1 = 3 after the second.
        CHECK(game.player.purchases.billing.size() == size_t(4 - questions));
    }
}

TEST_CASE("daily and monthly purchase limits are reset when a new day or month begins") {
    Customers game;
    // Both goods are used up: 70001 has a daily limit of 10 and 70003 a monthly limit of 10.
    game.player.purchases.shopItems = {{70001, 10}, {70003, 10}};
    game.player.purchases.shopTime = localserver::NowMilliseconds();
    // The daily pack expires so far in the future that the jumps in time below don't end it.
    game.player.info.dailyPackList = {{int(ItemType::DailyPack), 11, 1, int64_t(1) << 60}};
    // Opens the shop anew for each question, so that the remaining count is requested again at the
    // current time.
    const auto left = [&](int goods) {
        const auto& menu = game.Open<ShopMenuScene>(
            MenuScene::Shop, std::make_shared<ShopMenuSceneInitParameter>(ShopMenuScene::ShopType::Point));
        const auto found =
            std::ranges::find(menu._list->Items(), goods, [](auto& each) { return each.data.shopItemId; });
        // Copied before the shop closes, because the list and its items disappear with the shop.
        const int count = found->data.remainCount;
        game.fingers.Click(*menu._backButton->_button);
        CHECK(game.Until([] { return !Game::Find<ShopMenuScene>(); }));
        return count;
    };
    CHECK(left(70001) == 0);
    constexpr int64_t day = 24 * 60 * 60 * 1000;
    // One day later, the daily limit is full again.
    game.server.api.clockOffset = day;
    CHECK(left(70001) == 10);
    // No month has more than 31 days, so 32 days always lead into another month, whatever the date
    // of the test run.
    GoToTime(game, localserver::NowMilliseconds() + 32 * day);
    CHECK(left(70003) == 10);
    // The first login on the new day brings the present of the daily pack.
    game.player.rewards.presents.clear();
    REQUIRE(Call(game, NewRequest<ClientAPI::LoginBonusAPI>()));
    CHECK(std::ranges::any_of(game.player.rewards.presents, [](auto& present) {
        return present.presentTitleId == int(localserver::PresentSource::DailyPack);
    }));
}

TEST_CASE("the app store charges the price that the game's shop shows") {
    Customers game;
    const auto master = MasterDataAccessor::instance();
    // Buys every product of the shop's table once, so a new row with a different price in the
    // store is noticed.
    for (const auto& goods : game.server.Rows<BillingShopItemMasterData>("BillingShopItemMaster")) {
        CAPTURE(goods.billing_shop_item_id);
        const std::string product =
            master->GetPlatformBillingMasterData(goods.billing_shop_item_id, PLATFORM_TYPE)->product_id;
        REQUIRE(game.Run(Store::Purchase(product)));
        // Nothing is delivered here, so the pending list grows with each product, and the newest
        // purchase is at its end.
        const StorePurchase paid = Store::Pending().back();
        CHECK(paid.currency == "JPY");
        CHECK(paid.price == master->GetPriceMasterData(goods.price_tier)->display_price);
    }
}

TEST_CASE("when the player buys gems, the game tells the server the currency of the app store") {
    // The variable belongs to the whole process, so it is removed at the end. Other tests expect
    // prices in JPY.
    setenv("GAME_STORE_CURRENCY", "USD", 1);
    Customers game;
    // The handler appends to this text, so a currency that was sent twice would show up as
    // "USDUSD".
    std::string asked;
    using namespace ClientAPI;
    game.server.api.AddHandler<RequestBillingCheck, ResponceBillingCheck>(
        "/billing/check", [&](const auto& request, auto&, auto&) { asked += request.currensyCode; });
    auto& menu = game.Open<GemShopMenuScene>(MenuScene::GemShop);
    for (const bool is_open : {false, true}) {
        // In the first round the connection to the store can't be started. Then no currency may
        // reach the server and nothing may be bought. The second round shows that the shop
        // recovers without being opened again.
        ServiceStubs::Set("store.start", is_open ? Outcome::Succeed : Outcome::Fail);
        game.fingers.Click(*menu._list->CellAt(1)->_button);
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
        game.Settle(menu);
        CHECK(asked == (is_open ? "USD" : ""));
        CHECK(game.player.purchases.billing.size() == size_t(is_open));
    }
    unsetenv("GAME_STORE_CURRENCY");
}

TEST_CASE("an already paid product is delivered even if the shop no longer sells the product") {
    HomePlayer at;
    UseMasterContent({"PlatformBillingMaster"});
    // The table has a header but no rows, so the shop sells nothing. The product can still be
    // identified through the PlatformBillingMaster.
    SetMasterRows("BillingShopItemMaster", "billingshopitemid\n");
    REQUIRE(at.game.Run(Store::Purchase("solvane.gem_420")));
    at.MarkHomeVisited();
    at.temp.home_info_view = false;
    PlayerData().is_view_info = true;
    const HomeScene& home = at.EnterHome();
    // The receipt already appears on the home screen, so the player gets the gems without opening
    // the shop.
    at.game.fingers.Click(*at.game.WaitForWindow<ItemReceiptPopup>()._button);
    CHECK(at.WaitUntilUsable(home));
    CHECK(SystemUtility::GetItemNum(GameDefine::ITEM_PAID_GEM) == paidGems);
    CHECK(Store::Pending().empty());
}

TEST_CASE("an already paid product is delivered even if the player presses a button while the shop opens") {
    Customers game;
    REQUIRE(game.Run(Store::Purchase("solvane.gem_420")));
    MenuManager::instance()->Open(MenuScene::GemShop);
    CHECK(game.Until(
        [&] {
            // Clicks at each poll as soon as the shop exists, so that some clicks fall into the
            // time in which it opens. The delivery must not be lost through them.
            if (const auto* shop = Game::Find<GemShopMenuScene>())
                game.fingers.Click(*shop->_funds_settlement_button);
            return bool(Game::Find<ItemReceiptPopup>());
        },
        10));
}

TEST_CASE("the home screen announces a new limited-time sale in the gem shop") {
    // The curious player goes to the sale from the question. The other one says no and opens the
    // shop later with its button.
    for (const bool is_curious : {true, false}) {
        CAPTURE(is_curious);
        HomePlayer at;
        UseMasterContent({"BillingShopItemMaster", "BillingShopBonusItemMaster", "PlatformBillingMaster",
                          "PriceMaster", "TimeSaleMaster"});
        localserver::SetQuestStatus(at.player, 1003, QuestTypes::Main, QuestStatusType::Clear);
        // The store has sold the gems, but the game ended before the server heard of it.
        REQUIRE(at.game.Run(Store::Purchase("solvane.gem_420")));
        at.MarkHomeVisited();
        // A new time sale is offered only after the next move to a field.
        CHECK(PlayerData().user.time_sale_list_.empty());
        REQUIRE(Call(at.game, NewRequest<ClientAPI::FieldMoveAPI>(2, std::vector<int>())));
        at.temp.home_info_view = false;
        PlayerData().is_view_info = true;
        HomeScene& home = at.EnterHome();
        // The receipt for the pending gems comes first, and only then the question about the sale.
        at.game.fingers.Click(*at.game.WaitForWindow<ItemReceiptPopup>()._button);
        CHECK(at.player.Count(GameDefine::ITEM_PAID_GEM) == paidGems);
        CHECK(SystemUtility::GetItemNum(GameDefine::ITEM_PAID_GEM) == paidGems);
        auto& question = at.game.WaitForWindow<CommonWindow>();
        at.game.fingers.Click(is_curious ? *question._button2 : *question._button1);
        if (!is_curious) {
            // The limited-time sale stays available, so the home screen marks the shop's button each time the
            // player comes back.
            const auto is_marked = [&] { return home._badges->gemShop->_badges[0]->IsActive(); };
            REQUIRE(at.WaitUntilUsable(home));
            CHECK(at.game.Until(is_marked));
            // Leaves the idle state of the home screen for the news window and returns, to see
            // whether the mark comes back.
            home.StateMachineSendEvent(HomeScene::StateEvent::Info);
            at.game.fingers.Click(*at.game.WaitForWindow<InfoCheckWindow>()._button);
            REQUIRE(at.WaitUntilUsable(home));
            CHECK(at.game.Until(is_marked));
            at.game.fingers.Click(*home._diaShopButton);
        }
        REQUIRE(at.game.Until([] { return Game::Find<GemShopMenuScene>(); }));
        auto& shop = *Game::Find<GemShopMenuScene>();
        REQUIRE(at.game.Until([&] { return !shop._list->Items().empty() && !shop.IsBusy(); }));
        at.game.StepFrames(60);
        // Both ways into the shop lead to the tab with the limited-time sales.
        CHECK(shop._tab_bar->GetIndex() == int(GemShopMenuScene::Tab::TimeSales));
        at.game.fingers.Click(*shop._backButton->_button);
        CHECK(at.WaitUntilUsable(home));
        // Opening the shop has started the sale on the server.
        CHECK(at.player.purchases.timeSales.contains(21));
        // When the shop opens, the game asks the server to start each time sale in this list. The server
        // refuses sale 2. The player must see a message, and the shop must still open.
        PlayerData().user.time_sale_list_ = {2, 1};
        using namespace ClientAPI;
        at.game.server.api.AddHandler<RequestBillingStartTimeSale, ResponceBillingStartTimeSale>(
            "/billing/startTimeSale", [](const auto& request, auto& reply, auto&) {
                if (request.timeSaleId == 2) throw localserver::Refusal{"1002", ""};
                // The reply to the request for sale 1 names sale 2 again. The game's list must
                // become empty all the same, which the last check waits for.
                reply.timeSaleIdList = {2};
            });
        at.game.fingers.Click(*home._diaShopButton);
        // Closes the message about the refused sale, after which the shop continues to open.
        at.game.fingers.Click(*at.game.WaitForWindow<CommonWindow>()._button2);
        REQUIRE(at.game.Until([] { return Game::Find<GemShopMenuScene>(); }));
        CHECK(at.game.Until([] { return PlayerData().user.time_sale_list_.empty(); }));
    }
}
