/*
 * Walks through the point shop and the gem shop as a customer would: choosing tabs, opening items,
 * answering popups and buying. Both exhibits get their player from Customer, add what they need to
 * the account, call Refresh and open the menu. After that they work through button presses alone,
 * apart from the birth month that the gem shop exhibit sets in the account. Most steps wait for a
 * certain window, or until the menu isn't busy, because a press that comes too early would miss
 * its target.
 */
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/shop/GemShopMenuScene.h"
#include "game/menus/shop/ShopItemDetailPopup.h"
#include "game/menus/shop/ShopMenuScene.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/ItemReceiptPopup.h"
#include "localserver/QuestProgress.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

// Prepares a new player with points, tickets, money and stones to spend, and loads the content of
// both shops. It doesn't call Refresh, so that a caller can still change the account; the caller
// has to do that before opening a menu.
static localserver::PlayerAccount& Customer(Game& game) {
    UseMasterContent({"ItemMaster", "PieceMaster", "EquipMaster", "StyleMaster", "AnotherCharacterMaster",
                      "CharacterMaster", "ShopTypeMaster", "ShopItemMaster", "DailyShopItemMaster",
                      "BillingShopItemMaster", "BillingShopBonusItemMaster", "PlatformBillingMaster",
                      "PriceMaster", "DailyPackItemMaster", "PassportItemMaster", "PassportEffectMaster",
                      "TimeSaleMaster", "MainStoryQuestMaster"});
    localserver::PlayerAccount& player = NewPlayer(game);
    // Only the first row names its type. The others are converted to it, so they must keep the
    // order of type, id and count.
    for (const auto& [type, id, count] : {std::tuple(ItemType::FriendPoint, 7000001, 1280),
                                          {ItemType::TeamConflictPoint, 24000001, 450},
                                          {ItemType::ArenaPoint, 25000001, 3200},
                                          {ItemType::Event, 4000001, 260},
                                          {ItemType::CharacterExchangeTicket, 10000001, 2},
                                          {ItemType::Currency, 12000001, 45000},
                                          {ItemType::Stone, 2, 700}})
        player.Give(int(type), id, count);
    player.purchases.shopItems = {{70002, 5}};
    player.purchases.shopTime = localserver::NowMilliseconds();
    // Normally the title screen sets this time at the login, but the gallery starts without the title screen.
    PlayerData().SetResLoginUtcTime(localserver::NowMilliseconds());
    return player;
}

static const Exhibit shop("shop", [](Gallery& gallery) {
    Game& game = gallery.game;
    Customer(game);
    Refresh(game);
    // The shop opens at the points, so the first picture needs no press on a tab.
    MenuManager::instance()->Open(
        MenuScene::Shop, {}, std::make_shared<ShopMenuSceneInitParameter>(ShopMenuScene::ShopType::Point));
    game.Until([] { return Game::Find<ShopItemCell>(); });
    game.StepFrames(60);
    auto& menu = *Game::Find<ShopMenuScene>();
    gallery.Take("points");
    game.fingers.Click(*menu._tab_bar->GetTabCell(0)->GetButton());
    game.StepFrames(30);
    gallery.Take("daily");
    game.fingers.Click(*menu._tab_bar->GetTabCell(1)->GetButton());
    game.StepFrames(30);
    // Items open different popups: the first one on this tab opens ShopExchangePopup, and the
    // third opens ShopItemDetailPopup. Each wait names the one that belongs to its item.
    game.fingers.Click(*menu._list->CellAt(0)->_button);
    game.WaitForWindow<ShopExchangePopup>();
    gallery.Take("exchange");
    game.fingers.Click(*Game::Find<ShopExchangePopup>()->_button1);
    // The menu is busy after the popup is answered, so wait before pressing the next item.
    game.Until([&] { return !menu.IsBusy(); });
    game.fingers.Click(*menu._list->CellAt(2)->_button);
    game.WaitForWindow<ShopItemDetailPopup>();
    gallery.Take("details");
    game.fingers.Click(*Game::Find<ShopItemDetailPopup>()->_button1);
    game.Until([&] { return !menu.IsBusy(); });
    game.fingers.Click(*menu._tab_bar->GetTabCell(4)->GetButton());
    game.StepFrames(60);
    gallery.Take("tickets");
    game.fingers.Click(*menu._tab_bar->GetTabCell(5)->GetButton());
    game.StepFrames(60);
    gallery.Take("events");
    // Returns from the events to the tickets, where the first item opens the details of a style.
    game.fingers.Click(*menu._tab_bar->GetTabCell(4)->GetButton());
    game.StepFrames(60);
    game.fingers.Click(*menu._list->CellAt(0)->_button);
    game.WaitForWindow<ShopItemDetailPopup>();
    gallery.Take("style");
});

static const Exhibit gemShop("gem-shop", [](Gallery& gallery) {
    Game& game = gallery.game;
    localserver::PlayerAccount& player = Customer(game);
    player.purchases.billing = {{3, localserver::NowMilliseconds(), 1800, 200},
                                {11, localserver::NowMilliseconds(), 400, 0}};
    // The pack ends in 29 days. That is 2505600000 milliseconds, more than a 32-bit int can hold,
    // so the factor is an int64_t.
    player.info.dailyPackList = {
        {int(ItemType::DailyPack), 11, 1, localserver::NowMilliseconds() + 29 * int64_t(86400000)}};
    // 82800000 milliseconds are 23 hours, so the sale is still open while the pictures are taken.
    player.purchases.timeSales = {{21, localserver::NowMilliseconds() + 82800000}};
    Refresh(game);
    MenuManager::instance()->Open(MenuScene::GemShop);
    game.Until([] { return Game::Find<GemShopCell>(); });
    game.StepFrames(60);
    auto& menu = *Game::Find<GemShopMenuScene>();
    gallery.Take("gems");
    for (const auto& [tab, name] : {std::pair(1, "passes"), {2, "sales"}, {3, "history"}}) {
        game.fingers.Click(*menu._tab_bar->GetTabCell(tab)->GetButton());
        // Gives the menu a few frames to become busy. Otherwise the wait below could end before
        // the new tab starts to load.
        game.StepFrames(5);
        game.Until([&] { return !menu.IsBusy(); });
        game.StepFrames(30);
        gallery.Take(name);
    }
    game.fingers.Click(*menu._tab_bar->GetTabCell(0)->GetButton());
    game.StepFrames(30);
    game.fingers.Click(*menu._list->CellAt(1)->_button);
    game.WaitForWindow<CommonWindow>();
    gallery.Take("question");
    // The account has no birth month yet, so agreeing to buy leads to the question about the age
    // instead of the receipt.
    game.fingers.Click(*Game::Find<CommonWindow>()->_button2);
    game.WaitForWindow<GemShopAgePopup>();
    gallery.Take("age");
    game.fingers.Click(*Game::Find<GemShopAgePopup>()->_button1);
    game.Until([&] { return !menu.IsBusy(); });
    // Puts the birth month straight into the account after the age popup has been answered. The
    // next purchase then goes from the question to the receipt without asking for the age again.
    player.purchases.birthMonth = "199004";
    game.fingers.Click(*menu._tab_bar->GetTabCell(1)->GetButton());
    game.StepFrames(30);
    game.fingers.Click(*menu._list->CellAt(1)->_button);
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    game.WaitForWindow<ItemReceiptPopup>();
    gallery.Take("pass-bought");
});
