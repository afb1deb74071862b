/*
 * Takes pictures of the gacha menu, its pages and its popups. OpenedGachas prepares a player with
 * gems, tickets and trade points, loads the scene and returns when the menu is filled. The
 * exhibits that use it then work on the live menu, where a real exchange and a real draw change
 * the account. The last three exhibits need no scene: they put a single popup in the gallery with
 * made-up values and leave it open.
 */
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/gacha/GachaBackGround.h"
#include "game/menus/gacha/GachaDetailPage.h"
#include "game/menus/gacha/GachaExchangePage.h"
#include "game/menus/gacha/GachaExchangePopups.h"
#include "game/menus/gacha/GachaHistoryPage.h"
#include "game/menus/gacha/GachaMenuScene.h"
#include "game/menus/gacha/GachaPurchasePopups.h"
#include "game/menus/gacha/GachaResultUI.h"
#include "game/menus/gacha/GachaTopView.h"
#include "game/platform/GameDefine.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonTabBar.h"
#include "tests/support/GachaAnimation.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

// Keeps the gacha scene loaded for as long as it exists, so references to the menu must not
// outlive it.
struct OpenedGachas {
    OpenedGachas(Gallery& gallery, int gacha, int paid_gems = 4000) : game(gallery.game) {
        UseMasterContent({"GachaMaster", "GachaLineupMaster", "GachaTopMaster", "GachaAppealMaster",
                          "PointChangeLineupMaster", "StyleMaster", "CharacterMaster",
                          "AnotherCharacterMaster", "StyleRarityMaster", "DuplicationConvertMaster",
                          "ItemMaster", "PieceMaster", "CharacterCostumeMaster", "CostumeModelMaster"});
        auto& player = NewPlayer(game);
        player.info.stone = {.paidStone = paid_gems, .freeStone = 3000};
        player.Give(int(ItemType::GachaTicket), 13000001, 12);
        // Trade points belong to a single gacha. Number 4 is the one that the exhibit of the pages
        // opens, and it spends them there.
        player.purchases.gachas[4].tradePoint = 240;
        // A tutorial accepts only the input that it asks for and would block the taps below.
        CompleteTutorials(player);
        PlayerData().SetResLoginUtcTime(localserver::NowMilliseconds());
        GameDataAccessor::instance()->badge->info.emplace();
        Refresh(game);
        // The scene gets the gacha to show from here, so set this before loading it.
        GameDataAccessor::instance()->temp->gacha_menu_paramater = {.gacha_id = gacha};
        scene.emplace(gallery, "Assets/Scenes/Gacha");
        REQUIRE(game.Until([] {
            // The order matters: Menu() dereferences the result of Find, so it may only run once
            // the scene exists. The name label gets its text late, which shows that the menu is
            // filled.
            return Game::Find<GachaMenuScene>() && !Menu().IsBusy() && !Menu()._name_label->text.empty();
        }));
        // The result is not checked, so a background whose particles don't start doesn't fail the
        // exhibit.
        game.Until([] { return Menu()._gacha_back_ground->_view->_particle->IsActive(); }, 20);
        game.StepFrames(60);
    }
    static GachaMenuScene& Menu() { return *Game::Find<GachaMenuScene>(); }
    Game& game;
    // Optional, because the scene may only load after the constructor's body has prepared the
    // player.
    std::optional<ShownScene> scene;
};

}

static const Exhibit gachas("gachas", [](Gallery& gallery) {
    // `visit` is set in the test that presses every button. Skip this menu there, as some buttons lead to
    // other scenes. The gacha menu's own test presses them.
    if (gallery.visit) return;
    OpenedGachas gachas(gallery, 1);
    gallery.Take("all");
    GachaMenuScene& menu = gachas.Menu();
    for (const auto& [id, name] : {std::pair(2, "tickets"), {4, "featured"}, {5, "strong"}, {7, "steps"}}) {
        menu._banner_list->MoveTo(id);
        // Moving the list is not enough here. Report the current banner as chosen, so that the
        // menu switches to its gacha.
        menu._banner_list->chosen(*menu._banner_list->Current());
        gallery.game.Until([&] { return menu._gacha_back_ground->_view->_particle->IsActive(); }, 20);
        gallery.game.StepFrames(60);
        gallery.Take(name);
    }
});

static const Exhibit pages("gacha-pages", [](Gallery& gallery) {
    if (gallery.visit) return;
    OpenedGachas gachas(gallery, 4);
    Game& game = gallery.game;
    GachaMenuScene& menu = gachas.Menu();
    const auto open = [&](const Ref<CustomButton>& button, MenuPage& page, const char* name) {
        game.fingers.Click(*button);
        REQUIRE(game.Until([&] { return page.IsActive(); }));
        game.StepFrames(60);
        gallery.Take(name);
    };
    // Also waits for the menu itself, because the next step taps one of its buttons.
    const auto close = [&](const MenuPage& page) {
        game.fingers.Click(*page._backButton->_button);
        REQUIRE(game.Until([&] { return !page.IsActive() && !menu.IsBusy(); }));
        game.StepFrames(10);
    };
    open(menu._gacha_detail_button, *menu._details, "details");
    menu._details->_common_tab_bar->Select(1);
    game.StepFrames(10);
    gallery.Take("rates");
    close(*menu._details);
    open(menu._exchange_lineup_button, *menu._exchange, "exchange");
    // The first row of the exchange, paid with the 240 trade points from OpenedGachas.
    game.fingers.Click(*menu._exchange->_list->CellAt(0)->_button);
    auto& exchange = game.WaitForWindow<GachaExchangeCompletedPopup>();
    gallery.Take("exchange-question");
    game.fingers.Click(*exchange._button1);
    // The exchange runs on after the tap. Wait for it before tapping the page's back button.
    REQUIRE(game.Until([&] { return !menu._exchange->IsBusy(); }));
    close(*menu._exchange);
    game.fingers.Click(*menu._ten_gacha_button->_button);
    auto& question = game.WaitForWindow<GemGachaPurchasePopup>();
    gallery.Take("question");
    game.fingers.Click(*question._button2);
    // The condition also acts: on each check it presses the skip button while the animation is
    // open. The result page is only looked at once that call returns true.
    REQUIRE(game.Until(
        [&] { return GachaAnimation::PressSkipUnlessClosed(game) && menu._result_ui->IsActive(); }));
    game.StepFrames(60);
    gallery.Take("result");
    game.fingers.Click(*menu._result_ui->_gacha_result_ok_button);
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    game.StepFrames(10);
    open(menu._gacha_history_button, *menu._history, "history");
    // The history has a first row because of the ten draws above, so this part must stay after
    // them.
    game.fingers.Click(*menu._history->_list->CellAt(0)->_button);
    REQUIRE(game.Until([&] { return menu._history->_details->IsActive(); }));
    game.StepFrames(60);
    gallery.Take("use");
});

static const Exhibit fewGems("gacha-few-gems", [](Gallery& gallery) {
    UseMasterContent({"GachaMaster", "ItemMaster"});
    LoadTexts(gallery, {"Menu", "GachaMenu", "GachaName", "ItemName"});
    auto& gems = gallery.AddWindow<GemPurchasePopup>(GemPurchasePopup::address);
    gems.Initialize({.is_use_paid_gem = true});
    gems.Open();
});

static const Exhibit ticketDraw("gacha-tickets", [](Gallery& gallery) {
    UseMasterContent({"GachaMaster", "ItemMaster"});
    LoadTexts(gallery, {"Menu", "GachaMenu", "GachaName", "ItemName"});
    auto& tickets = gallery.AddWindow<TiketGachaPurchasePopup>(TiketGachaPurchasePopup::address);
    // Ten draws for 10 tickets. The id is the same ticket that OpenedGachas gives to its player.
    tickets.Initialize(GachaPurchaseData{
        .gacha_id = 2, .gacha_count = 10, .cost = 10, .is_use_ticket = true, .ticket_item_id = 13000001});
    tickets.Open();
});

static const Exhibit medals("gacha-medals", [](Gallery& gallery) {
    UseMasterContent({"GachaMaster"});
    LoadTexts(gallery, {"Menu", "GachaMenu"});
    auto& news =
        gallery.AddWindow<GachaExchangePointCompletedPopup>(GachaExchangePointCompletedPopup::address);
    // The player had 70 medals and gets 30 by conversion, which makes 100.
    news.Initialize({.gacha_id = 6, .conversion_medal_num = 30, .medals_before = 70});
    news.Open();
});
