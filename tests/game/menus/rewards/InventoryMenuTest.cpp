/*
 * Tests the inventory menu, mainly the sale of items, with a player who holds five of one item on
 * a local server. ItemBag sets up the account and opens the menu on a chosen item, and CountedSale
 * goes on to the sale window with its plus button in focus. The sale tests compare the server's
 * account with the expected outcome, and the first one also compares the client's copy. Fixed
 * numbers of frames between steps let animations, requests and the short block of the Confirm key
 * run their course.
 */
#include "engine/input/Input.h"
#include "game/core/MenuScene.h"
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/input/PageCursor.h"
#include "game/menus/rewards/InventoryMenuScene.h"
#include "game/menus/rewards/InventoryPopups.h"
#include "game/menus/shop/GemShopMenuScene.h"
#include "game/menus/styles/StyleMenuScene.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/BackButton.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/CounterWidgets.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

constexpr int gem = 14000001;

struct ItemBag : Game {
    ItemBag() : player(NewPlayer(*this)) {
        UseMasterContent({"ItemMaster"});
        player.Give(int(ItemType::SkillAbilityUpgrade), gem, 5);
    }
    // Refreshes first, so items given to the account before this call show up in the menu. The
    // wait for a cell ensures that the list is filled, and the 60 frames let the menu finish
    // opening.
    InventoryMenuScene& Open(int chosen, ItemType type = ItemType::SkillAbilityUpgrade) {
        Refresh(*this);
        MenuManager::instance()->Open(
            MenuScene::Inventory, {},
            std::make_shared<InventoryMenuSceneInitParameter>(ItemData{int(type), chosen, 0}));
        REQUIRE(Until([] { return Find<InventoryItemIconCell>(); }));
        StepFrames(60);
        return *Find<InventoryMenuScene>();
    }
    // Waits until the menu has opened, and leaves it with the back button.
    template <class Menu> void GoBack() {
        REQUIRE(Until([] {
            return Find<Menu>() && InteractivityOf(Find<Menu>()->object()) == Interactivity::Usable &&
                   CustomButton::InputEnabled();
        }));
        fingers.Click(*Find<Menu>()->_backButton->_button);
    }
    localserver::PlayerAccount& player;
};

// The pop-up for selling an item is open, and the pop-up's plus button has the focus.
struct CountedSale : ItemBag {
    CountedSale() {
        fingers.Click(*Open(gem)._sale_button);
        sale = &WaitForWindow<InventoryItemSalePopup>();
        count = sale->_count_buttons;
        const auto& cursor = sale->object().GetRequired<PageCursor>();
        // Moves up until the plus button has the focus, with at most five presses.
        for (int steps = 0; steps < 5 && cursor.Focused() != &count->_addButton->object(); ++steps)
            PressKey(*this, "<Keyboard>/upArrow");
    }
    // Raises the number of items to sell to the maximum: presses the focused plus button more often than
    // there are items.
    void Count() {
        // With five items, the fifth press reaches the maximum and the focus jumps to the sell
        // button. The other three presses land there, and would sell everything if the Confirm key
        // weren't blocked for a moment.
        for (int times = 0; times < 8; ++times)
            PressKey(*this, "<Keyboard>/enter");
    }
    Ref<InventoryItemSalePopup> sale;
    Ref<CountChangeButtons> count;
};

}

TEST_CASE("the player loses items and receives money only if the sale succeeds") {
    ItemBag game;
    InventoryMenuScene& menu = game.Open(gem);
    REQUIRE(menu._list->Current()->possession.item_id == gem);
    // Both values are read before the sale, since the final checks compute the expected money from
    // them.
    const int price = menu._list->Current()->sale_price, money = game.player.info.currency;
    REQUIRE(price > 0);
    game.fingers.Click(*menu._sale_button);
    auto& sale = game.WaitForWindow<InventoryItemSalePopup>();
    // The number to sell starts at zero, so the sell button must be disabled.
    CHECK_FALSE(sale._button2->interactable);
    CHECK(sale._money.before->text == std::to_string(money));
    int sold = 0;
    // Sets the number, confirms, and at once clicks the use button of the menu behind the window,
    // which must not disturb the sale. It also records the number as sold, so a case in which the
    // sale fails has to reset that.
    const auto sell = [&](int count) {
        sale._count_buttons->SetValue(count);
        game.fingers.Click(*sale._button2);
        game.fingers.Click(*menu._use_button);
        sold = count;
    };
    SUBCASE("the player sells some of the items") {
        sell(2);
        game.fingers.Click(*game.WaitForWindow<InventoryItemSaleResultPopup>()._button1);
    }
    SUBCASE("the player sells all of the items") {
        sell(5);
        game.fingers.Click(*game.WaitForWindow<InventoryItemSaleResultPopup>()._button1);
    }
    SUBCASE("the player cancels the sale") { game.fingers.Click(*sale._button1); }
    SUBCASE("the server's reply is lost, and a retry doesn't sell the items twice") {
        // The server carries out the sale but its reply is cut off. The retry must be recognised
        // as the same sale: the player ends up with 3 items, not 1.
        game.server.api.InjectFault({.path = "/item/sale", .cut = 0});
        sell(2);
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
        game.fingers.Click(*game.WaitForWindow<InventoryItemSaleResultPopup>()._button1);
    }
    SUBCASE("the server refuses the sale") {
        game.server.api.InjectFault({.path = "/item/sale", .code = "1002"});
        sell(2);
        // The sale was refused, so the final checks must expect all five items and the old amount
        // of money.
        sold = 0;
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    }
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    // The checks from here on run after each subcase, and sold is 0, 2 or 5 by then. The server's
    // count and the client's count must agree.
    CHECK(game.player.Count(gem) == 5 - sold);
    CHECK(SystemUtility::GetItemNum(gem) == 5 - sold);
    CHECK(game.player.info.currency == money + sold * price);
    CHECK(PlayerData().currency == game.player.info.currency);
    // The list's key holds the item type in the upper 32 bits and the item id in the lower ones.
    // MoveTo fails for an item that is no longer listed, which is expected only when all five were
    // sold.
    CHECK(menu._list->MoveTo(int64_t(ItemType::SkillAbilityUpgrade) << 32 | gem) == (sold < 5));
    game.StepFrames(10);
    game.fingers.Click(*menu._backButton->_button);
    CHECK(game.Until([] { return !Game::Find<InventoryMenuScene>(); }));
}

TEST_CASE("repeatedly pressing Confirm on the sale window's plus button doesn't sell the items") {
    CountedSale game;
    game.Count();
    CHECK(game.count->GetValue() == 5);
    CHECK(game.sale->object().GetRequired<PageCursor>().Focused() == &game.sale->_button2->object());
    // The block on the Confirm key ends within these 60 frames. The items must still be there
    // afterwards, and the next press then sells them.
    game.StepFrames(60);
    CHECK(game.player.Count(gem) == 5);
    PressKey(game, "<Keyboard>/enter");
    CHECK(game.Until([&] {
        // Keeps the server from handling a call while the account is read. The lock is released at
        // the end of each try, so the sale can go on in between.
        const auto held = game.server.api.LockCalls();
        return game.player.Count(gem) == 0;
    }));
}

TEST_CASE("when the number of items to sell reaches the maximum, the Confirm key is briefly blocked") {
    CountedSale game;
    // The expected number in the window and the expected items left after one more press of
    // Confirm. The starting values describe a key that is still blocked: nothing changes.
    int count = 5, left = 5;
    SUBCASE("the Confirm key works again when the player presses the up key") {
        game.Count();
        PressKey(game, "<Keyboard>/upArrow");
        // The up key leaves the sell button, and Confirm now lowers the number from 5 to 4 instead
        // of selling.
        count = 4;
    }
    SUBCASE("the Confirm key works again when the player lowers the number of items with an arrow key") {
        game.Count();
        PressKey(game, "<Keyboard>/leftArrow");
        // The left key lowers the number to 4 and the focus stays on the sell button, so Confirm
        // sells 4 of the 5 items.
        left = 1;
    }
    SUBCASE("the Confirm key works again when the player lowers the number of items with the minus button") {
        game.Count();
        game.fingers.Click(*game.count->_subButton);
        // The click lowers the number to 4 and puts the focus on the minus button, so Confirm
        // lowers it again to 3.
        count = 3;
    }
    SUBCASE("the Confirm key stays blocked when the player presses an arrow key that has no effect") {
        game.Count();
        PressKey(game, "<Keyboard>/downArrow");
    }
    SUBCASE("the Confirm key stays blocked when the player tries to sell more items than the player has") {
        game.Count();
        PressKey(game, "<Keyboard>/rightArrow");
        PressKey(game, "<Keyboard>/r");
    }
    SUBCASE("the Confirm key stays blocked if the player is already holding an arrow key") {
        // The key goes down long before the maximum is reached. Holding it on isn't a new press,
        // so it must not lift the block.
        Input::Set("<Keyboard>/upArrow", 1);
        game.StepFrames(60);
        game.Count();
        game.StepFrames(10);
    }
    PressKey(game, "<Keyboard>/enter");
    // The number is compared only where no sale is expected, as a sale closes the window.
    if (left == 5) CHECK(game.count->GetValue() == count);
    game.StepFrames(60);
    CHECK(game.player.Count(gem) == left);
}

TEST_CASE("closing a menu that was opened from the inventory returns the player to the inventory") {
    ItemBag game;
    InventoryMenuScene& menu = game.Open(gem);
    game.fingers.Click(*menu._money_and_gem_info->GetButton());
    game.GoBack<GemShopMenuScene>();
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    game.StepFrames(60);

    game.fingers.Click(*menu._use_button);
    REQUIRE(game.Until([] { return Game::Find<StyleMenuScene>(); }));
    // Uses up the item while the other menu is open. On the return, the inventory must read the
    // holdings again and drop the item.
    game.player.Take(int(ItemType::SkillAbilityUpgrade), gem, 5);
    Refresh(game);
    game.GoBack<StyleMenuScene>();
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    CHECK_FALSE(menu._list->MoveTo(int64_t(ItemType::SkillAbilityUpgrade) << 32 | gem));
}

TEST_CASE("an item whose event ends while the inventory is open can't be used, and disappears") {
    ItemBag game;
    constexpr int coin = 4000001;
    UseMasterContent({"BattleEventMaster"});
    SetMasterRows("EventQuestScheduleMaster",
                  "eventQuestScheduleId,eventQuestId,eventQuestType,openDate,closeDate,publicCloseDate\n"
                  "1,1,BattleEvent,2026-05-01 12:00:00,2026-05-10 12:00:00,2026-05-12 12:00:00\n");
    // At 11 o'clock the event is past its closeDate but still an hour before its publicCloseDate,
    // so the item is listed. The later change to 13 o'clock passes that limit while the menu is
    // open.
    SetFixedGameTime(FromJapanTime({2026, 5, 12, 11}));
    game.player.Give(int(ItemType::Event), coin, 3);
    InventoryMenuScene& menu = game.Open(coin, ItemType::Event);
    REQUIRE(menu._list->Current()->possession.item_id == coin);
    SetFixedGameTime(FromJapanTime({2026, 5, 12, 13}));
    game.fingers.Click(*menu._use_button);
    auto& told = game.WaitForWindow<CommonWindow>();
    // The message tells the player that this event has ended.
    CHECK(told._bodyLabel->text == "このイベントは終了しました。");
    game.fingers.Click(*told._button1);
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    // The five items from ItemBag are the one entry left, and the selection moves to them.
    CHECK(menu._list->Items().size() == 1);
    CHECK(menu._list->Current()->possession.item_id == gem);
}
