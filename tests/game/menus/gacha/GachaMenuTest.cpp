/*
 * Plays the gacha menu as a player would and compares what the game shows with what the local
 * server has stored. GachaVisit prepares the server's player, opens the menu and waits until it is
 * idle; the tests then press buttons and wait in the same way. Tests about a troubled or unusual
 * way into the menu start from HomePlayer, since GachaVisit demands a menu that opens normally.
 * Changes on the server's side reach an open menu when it loads its data again, which the tests
 * bring about by opening and leaving the exchange page. Two tests check rates and limits without
 * the menu.
 */
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/ShopRows.h"
#include "game/input/PageCursor.h"
#include "game/menus/gacha/GachaBackGround.h"
#include "game/menus/gacha/GachaDetailPage.h"
#include "game/menus/gacha/GachaExchangePage.h"
#include "game/menus/gacha/GachaExchangePopups.h"
#include "game/menus/gacha/GachaHistoryPage.h"
#include "game/menus/gacha/GachaMenuScene.h"
#include "game/menus/gacha/GachaPurchasePopups.h"
#include "game/menus/gacha/GachaResultUI.h"
#include "game/menus/gacha/GachaStyleNamePlate.h"
#include "game/menus/gacha/GachaTopView.h"
#include "game/menus/shop/GemShopMenuScene.h"
#include "game/menus/styles/StyleDetailMenuScene.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"
#include "game/ui/BackButton.h"
#include "game/ui/Badge.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/TipsType.h"
#include "game/ui/TutorialMask.h"
#include "localserver/GachaDraws.h"
#include "tests/support/GachaAnimation.h"
#include "tests/support/HomePlayer.h"
#include "tests/support/Pad.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

// A player with 3300 free gems and 240 points of gacha 4, whose gacha menu is open and idle once
// the constructor returns. `gacha` is the gacha to open at, and `from_home` enters through the
// button on the home screen instead of changing the scene directly.
struct GachaVisit : HomePlayer {
    explicit GachaVisit(int gacha = 4, bool from_home = false) {
        // The account is filled before Refresh, so that the game starts with the same numbers as
        // the server. Later checks count from these values, for example 3300 - 300 gems and 240 +
        // 1 points after a single draw.
        player.info.stone = {.paidStone = 0, .freeStone = 3300};
        player.purchases.gachas[4].tradePoint = 240;
        MarkHomeVisited();
        Refresh(game);
        HomeScene* home = from_home ? &EnterHome() : nullptr;
        if (home) REQUIRE(WaitUntilUsable(*home));
        UseMasterContent({"GachaMaster", "GachaLineupMaster", "GachaTopMaster", "GachaAppealMaster",
                          "PointChangeLineupMaster", "StyleRarityMaster", "DuplicationConvertMaster",
                          "PieceMaster", "CharacterMaster"});
        // Must be set before the scene changes, because the menu takes its first selection from
        // here.
        temp.gacha_menu_paramater.gacha_id = gacha;
        if (home)
            game.fingers.Click(*home->_gachaButton);
        else
            SceneManager::instance()->SetNextScene(SceneManager::Scene::Gacha);
        // The scene exists before its data has arrived. A name in the label shows that a gacha has
        // been loaded and selected.
        const auto is_open = [] {
            const auto* menu = Game::Find<GachaMenuScene>();
            return menu && menu->_name_label->text != "";
        };
        REQUIRE(game.Until(is_open));
        game.StepFrames(60);
        REQUIRE(IsIdle());
    }
    // Needs an open gacha menu, since the result of Find is dereferenced without a check. Tests in
    // which the menu may have closed call Find themselves.
    GachaMenuScene& Menu() { return *Game::Find<GachaMenuScene>(); }
    // Runs the game until the menu is no longer busy, so it waits rather than just asks. It
    // returns false if Until gives up first, which is why callers wrap it in REQUIRE or CHECK.
    bool IsIdle() {
        const bool is_idle = game.Until([&] { return !Menu().IsBusy(); });
        game.StepFrames(10);
        return is_idle;
    }
    // Sets the clock to `minutes_left` minutes before the end of gacha 6.
    void GoTo(int minutes_left) {
        const auto* ending = game.server.Find<&GachaMasterData::gacha_id>("GachaMaster", 6);
        // Times are in milliseconds, 60000 to the minute: 10 minutes left gives a moment 600000 ms
        // before the closing date. With 0 the clock stands exactly at the closing date, and the
        // tests expect the gacha to count as expired then.
        const int64_t now = FromJapanTime(ending->close_date) - minutes_left * 60000;
        SetFixedGameTime(now);
        GoToTime(game, now);
    }
    void OpenExchange() {
        game.fingers.Click(*Menu()._exchange_lineup_button);
        REQUIRE(game.Until([&] { return Menu()._exchange->IsActive(); }));
        game.StepFrames(40);
    }
    // Makes the menu request the open gachas again, and selects gacha 6.
    void ReloadGachas() {
        OpenExchange();
        game.fingers.Click(*Menu()._exchange->_backButton->_button);
        REQUIRE(IsIdle());
        auto& banners = *Menu()._banner_list;
        // MoveTo places the cursor; the handler `chosen` then tells the menu to show that gacha,
        // as a press on the banner would.
        banners.MoveTo(6);
        // If gacha 6 weren't on offer, the cursor would rest on another gacha and the test would
        // go on to draw from that one.
        REQUIRE(banners.Current()->Id() == 6);
        banners.chosen(*banners.Current());
        REQUIRE(IsIdle());
    }
    int Gems() const { return player.info.stone.freeStone + player.info.stone.paidStone; }
};

// Checks that game and server agree on the player's gems, amulets and styles.
void CheckHoldings(const localserver::PlayerAccount& player) {
    CHECK(SystemUtility::GetGemNumPaidAndFree() == player.info.stone.freeStone + player.info.stone.paidStone);
    CHECK(SystemUtility::GetItemNum(GameDefine::ITEM_AMULET) == player.Count(GameDefine::ITEM_AMULET));
    // Equal sizes, together with HasStyle for each style of the server, also rule out styles that
    // the game has but the server lacks.
    CHECK(PlayerData().style.size() == player.info.styleList.size());
    for (const auto& style : player.info.styleList) {
        CHECK(SystemUtility::HasStyle(style.styleId));
        CHECK(SystemUtility::GetItemNum(style.styleId) == player.Count(style.styleId));
    }
}

}

TEST_CASE("the player can use the pages of the gacha menu and return to the home screen") {
    GachaVisit at(0, true);
    GachaMenuScene& menu = at.Menu();
    // The menu opens at the free draw that the home advertises.
    CHECK(menu._banner_list->Current()->GetGachaPurchaseData(GachaPurchaseType::Ten).cost == 0);
    // Leaves the free draw for a gacha that costs gems, because the rest of the test counts on the
    // gems running out.
    menu._banner_list->MoveCursor(1);
    menu._banner_list->chosen(*menu._banner_list->Current());
    // Stays empty for touch. The whole test runs once for each of the two subcases, so every step
    // below has to work with both kinds of input.
    std::optional<Pad> pad;
    SUBCASE("the player uses touch") {}
    SUBCASE("the player uses a gamepad") {
        pad.emplace(at.game);
        at.game.StepFrames(10);
    }
    const auto use = [&](const Behaviour& control) {
        if (pad)
            pad->Use(control.object());
        else
            at.game.fingers.Click(control);
    };
    // Waits until a page is open and ready. On the way it presses the skip button of a draw's
    // animation if there is one, so the same wait serves the details, the history and the result.
    const auto comes = [&](const MenuPage& page) {
        REQUIRE(at.game.Until([&] {
            return GachaAnimation::PressSkipUnlessClosed(at.game) && page.IsActive() && !page.IsBusy();
        }));
        at.game.StepFrames(60);
    };
    // Touch leaves the whole skipping to the helper. With a gamepad, the test waits for the
    // animation's first shot and 40 more frames, then presses the skip button with the pad and
    // waits until the animation is gone.
    const auto skip = [&] {
        if (!pad) {
            CHECK(GachaAnimation::Skip(at.game));
            return;
        }
        REQUIRE(at.game.Until([] { return !GachaAnimation::Shot().empty(); }));
        at.game.StepFrames(40);
        pad->Use(GachaAnimation::Menu()->_skip_button->object());
        REQUIRE(at.game.Until([] { return !GachaAnimation::Menu(); }));
    };
    use(*menu._gacha_detail_button);
    comes(*menu._details);
    // The page lists four sets of rates: by rarity and by style, each for the first nine draws and for the
    // guaranteed tenth. Each set must add up to 100 %.
    std::vector<double> sums;
    // A row with a heading starts a new sum, and the rows after it are added to that sum. The list
    // therefore has to begin with a heading, because back() of an empty vector is undefined.
    // std::stod reads the leading number and ignores what follows, so a percent sign does no harm.
    for (const GachaRate& rate : menu._details->_rate_list->Items())
        rate.heading.empty() ? void(sums.back() += std::stod(rate.rate)) : sums.push_back(0);
    CHECK(sums.size() == 4);
    for (const double sum : sums)
        CHECK(sum == doctest::Approx(100));
    use(*menu._details->_backButton->_button);
    REQUIRE(at.IsIdle());

    use(*menu._ten_gacha_button->_button);
    // In the pop-ups of these tests that ask a question, _button2 agrees and _button1 declines.
    use(*at.game.WaitForWindow<GemGachaPurchasePopup>()._button2);
    skip();
    comes(*menu._result_ui);
    CHECK(menu._result_ui->_gacha_item_list->Items().size() == 10);
    // The gamepad has a button of its own that opens the details of a style in the result. The
    // scene must still be there after 60 frames, and closing it must lead back to the same result.
    if (pad) {
        pad->Press("buttonWest");
        REQUIRE(at.game.Until([] { return Game::Find<StyleDetailMenuScene>(); }));
        at.game.StepFrames(60);
        REQUIRE(Game::Find<StyleDetailMenuScene>());
        pad->Press("buttonEast");
        REQUIRE(at.game.Until([&] { return !menu._result_ui->IsBusy(); }));
        at.game.StepFrames(60);
    }
    // The button repeats the ten draws. The remaining gems aren't enough for that, so the game offers the gem
    // shop.
    use(*menu._result_ui->_draw_again_button);
    use(*at.game.WaitForWindow<GemPurchasePopup>()._button2);
    // Searches anew at each call, because the shop's scene doesn't exist until some frames after
    // the press.
    const auto shop = [] { return Game::Find<GemShopMenuScene>(); };
    REQUIRE(at.game.Until([&] { return shop() && !shop()->IsBusy(); }));
    at.game.StepFrames(60);
    use(*shop()->_backButton->_button);
    REQUIRE(at.game.Until([&] { return !menu._result_ui->IsBusy(); }));
    at.game.StepFrames(10);
    use(*menu._result_ui->_gacha_result_ok_button);
    REQUIRE(at.IsIdle());
    use(*menu._one_gacha_button->_button);
    use(*at.game.WaitForWindow<GemGachaPurchasePopup>()._button2);
    skip();
    comes(*menu._result_ui);
    use(*menu._result_ui->_gacha_result_ok_button);
    REQUIRE(at.IsIdle());
    // Ten draws for 3000 gems and one for 300 use up the 3300. The repetition that the player
    // couldn't afford must have cost nothing.
    CHECK(at.Gems() == 0);
    CheckHoldings(at.player);

    use(*menu._gacha_history_button);
    comes(*menu._history);
    // A draw of ten is one entry, so the two purchases make two entries. The newest comes first:
    // entry 0 holds the one style of the single draw.
    REQUIRE(menu._history->_list->Items().size() == 2);
    CHECK(menu._history->_list->Items().at(0).gachaStyleList.size() == 1);
    use(*menu._history->_backButton->_button);
    REQUIRE(at.IsIdle());
    use(*menu._backButton->_button);
    CHECK(at.game.Until([] { return Game::Find<HomeScene>(); }));
}

TEST_CASE("after a failed request, a gacha draw or exchange is either completed once or costs nothing") {
    struct Trouble {
        const char* name;
        // The server trouble that the request meets, and how the player reacts.
        localserver::Fault fault;
        void (*then)(GachaVisit& at);
        // How often the draw or exchange takes effect on the server, which the checks at the end
        // multiply with its price.
        int times;
    };
    const auto press = [](GachaVisit& at, bool second) {
        auto& told = at.game.WaitForWindow<CommonWindow>();
        at.game.fingers.Click(second ? *told._button2 : *told._button1);
    };
    // The reactions below are stored as plain function pointers, so their lambdas can't capture
    // anything. They can use `answer` because it is static.
    static const auto answer = press;
    // With `cut`, the server carries out the request and the reply gets lost, so `times` is 1 even
    // if the player gives up. With `code`, the server refuses, so nothing may be charged.
    const Trouble troubles[] = {
        {"nothing happens", {}, [](GachaVisit&) {}, 1},
        {"the reply is lost, and he tries again", {.cut = 0}, [](GachaVisit& at) { answer(at, true); }, 1},
        {"the reply is lost, and he gives up",
         {.cut = 0},
         [](GachaVisit& at) {
             answer(at, false);
             // Giving up leads out of the gacha menu without the result. Refresh then brings the
             // game up to date, so that its holdings can be compared with the server's.
             REQUIRE(at.game.Until([] { return !Game::Find<GachaMenuScene>(); }));
             Refresh(at.game);
         },
         1},
        {"it has ended meanwhile", {.code = "1002"}, [](GachaVisit& at) { answer(at, false); }, 0},
        {"the server is at its end", {.code = "99999"}, [](GachaVisit& at) { answer(at, false); }, 0}};
    // Two actions and five troubles make ten runs, each with a new GachaVisit, so no run inherits
    // gems or points from the one before.
    for (const bool is_draw : {true, false})
        for (const Trouble& each : troubles) {
            CAPTURE(is_draw);
            CAPTURE(each.name);
            GachaVisit at;
            GachaMenuScene& menu = at.Menu();
            auto fault = each.fault;
            fault.path = is_draw ? "/gacha/draw" : "/gacha/trade";
            // The entry without trouble has neither a cut nor a code and injects nothing. A cut of
            // 0 is a real cut, hence the comparison with >= 0.
            if (each.fault.cut >= 0 || !each.fault.code.empty()) at.game.server.api.InjectFault(fault);
            const size_t draws = at.player.purchases.draws.size();
            // Stays empty for a draw, and tests as empty again once the pop-up it refers to is
            // gone. is_done depends on this, because the question and the report of an exchange
            // are the same type of pop-up.
            Ref<GachaExchangeCompletedPopup> exchange;
            if (is_draw) {
                at.game.fingers.Click(*menu._one_gacha_button->_button);
                auto& question = at.game.WaitForWindow<GemGachaPurchasePopup>();
                at.game.fingers.Click(*question._button2);
                // Further presses during the request do nothing.
                at.game.fingers.Click(*menu._one_gacha_button->_button);
            } else {
                at.game.fingers.Click(*menu._exchange_lineup_button);
                REQUIRE(at.game.Until([&] { return menu._exchange->IsActive(); }));
                at.game.StepFrames(40);
                at.game.fingers.Click(*menu._exchange->_list->CellAt(0)->_button);
                // Declines first: this must send no request. The second attempt then agrees.
                at.game.fingers.Click(*at.game.WaitForWindow<GachaExchangeCompletedPopup>()._button1);
                REQUIRE(at.game.Until([&] { return !menu._exchange->IsBusy(); }));
                CHECK(at.game.server.api.CountRequests("/gacha/trade") == 0);
                at.game.fingers.Click(*menu._exchange->_list->CellAt(0)->_button);
                exchange = &at.game.WaitForWindow<GachaExchangeCompletedPopup>();
                at.game.fingers.Click(*exchange->_button2);
                // As with the draw, a further press while the request is under way must not start
                // a second exchange.
                at.game.fingers.Click(*menu._exchange->_list->CellAt(0)->_button);
            }
            each.then(at);
            // An animation is due if the draw took effect and the menu is still open. After a
            // refusal, or after the player has given up, there is none to skip.
            if (is_draw && each.times == 1 && Game::Find<GachaMenuScene>())
                CHECK(GachaAnimation::Skip(at.game));
            // The action can end in several ways: the player has left the menu, the menu is idle
            // again, the result of the draw is shown, or a pop-up reports the exchange. An
            // animation that is still running is skipped first.
            const auto is_done = [&] {
                if (!GachaAnimation::PressSkipUnlessClosed(at.game)) return false;
                const auto* gachas = Game::Find<GachaMenuScene>();
                return !gachas || !gachas->IsBusy() || gachas->_result_ui->IsActive() ||
                       // The pop-up `exchange` asks for confirmation. After it has closed, another pop-up
                       // reports the result.
                       (!exchange && Game::Find<GachaExchangeCompletedPopup>());
            };
            REQUIRE(at.game.Until(is_done));
            at.game.StepFrames(30);
            // A repeated request must not be stored as a second draw, so the list grows by one at
            // most.
            CHECK(at.player.purchases.draws.size() == draws + size_t(is_draw ? each.times : 0));
            CHECK(at.Gems() == 3300 - (is_draw ? 300 * each.times : 0));
            // The first cell of the exchange list is expected to be this offer. Its price is read
            // from the server's row, so a changed price doesn't break the test.
            constexpr int offer = 401;
            const int price = at.game.server
                                  .Find<&PointChangeLineupMasterData::point_change_lineup_id>(
                                      "PointChangeLineupMaster", offer)
                                  ->need_point;
            // A draw earns one point, giving 241, and an exchange takes the offer's price from the
            // 240. After a refusal the 240 must be untouched.
            CHECK(at.player.purchases.gachas[4].tradePoint == 240 + each.times * (is_draw ? 1 : -price));
            CheckHoldings(at.player);
        }
}

TEST_CASE("if a gacha expires while the gacha menu is open, the gacha's points become medals") {
    GachaVisit at;
    GachaMenuScene& menu = at.Menu();
    // The points are given before the menu loads its data again. The clock is then set to ten
    // minutes before the end, so that gacha 6 is still on offer and can be selected.
    at.player.purchases.gachas[6].tradePoint = 240;
    at.GoTo(10);
    at.ReloadGachas();
    // The expected medals and gems at the end. The subcase with a completed draw changes them to
    // 241 and 3000.
    int points = 240, gems = 3300;
    SUBCASE("the gacha expires before the player confirms a draw") {
        at.game.fingers.Click(*menu._one_gacha_button->_button);
        const auto& question = at.game.WaitForWindow<GemGachaPurchasePopup>();
        // The clock moves while the question is open, so the menu still offers a gacha that the
        // server now regards as closed.
        at.GoTo(0);
        at.game.fingers.Click(*question._button2);
    }
    SUBCASE("the gacha expires before the player confirms a second draw") {
        at.game.fingers.Click(*menu._one_gacha_button->_button);
        at.game.fingers.Click(*at.game.WaitForWindow<GemGachaPurchasePopup>()._button2);
        CHECK(GachaAnimation::Skip(at.game));
        // The result must be ready before the press on its button, which ignores presses at first.
        REQUIRE(at.game.Until([&] { return menu._result_ui->IsActive() && !menu._result_ui->IsBusy(); }));
        at.game.StepFrames(60);
        at.game.fingers.Click(*menu._result_ui->_draw_again_button);
        const auto& question = at.game.WaitForWindow<GemGachaPurchasePopup>();
        at.GoTo(0);
        at.game.fingers.Click(*question._button2);
        points += 1;
        gems -= 300;
    }
    SUBCASE("the gacha expires before the player confirms an exchange of points") {
        at.OpenExchange();
        at.game.fingers.Click(*menu._exchange->_list->CellAt(0)->_button);
        const auto& question = at.game.WaitForWindow<GachaExchangeCompletedPopup>();
        at.GoTo(0);
        at.game.fingers.Click(*question._button2);
    }
    SUBCASE("the gacha expires before the player opens the gacha's details") {
        at.GoTo(0);
        at.game.fingers.Click(*menu._gacha_detail_button);
    }
    // All four subcases meet here. The message about the end comes first, then the pop-up about
    // the medals, and by then the menu has to show another gacha.
    const auto& told = at.game.WaitForWindow<CommonWindow>();
    CHECK(told._bodyLabel->text == "このガチャは終了しました。");
    at.game.fingers.Click(*told._button1);
    const auto& medals = at.game.WaitForWindow<GachaExchangePointCompletedPopup>();
    CHECK(menu._banner_list->Current()->Id() != 6);
    at.game.fingers.Click(*medals._button1);
    REQUIRE(at.IsIdle());
    CHECK(at.Gems() == gems);
    // One point becomes one medal, and the game must know the new number without another Refresh.
    CHECK(at.player.Count(GameDefine::ITEM_MEDAL) == points);
    CHECK(SystemUtility::GetItemNum(GameDefine::ITEM_MEDAL) == points);
}

TEST_CASE("after a gacha has expired, the gacha menu reports that the gacha's points have become medals") {
    // Medals above the limit are sent as presents.
    for (const auto& [held, before, after] : {std::tuple(0, "0", "240"), {99900, "99,900", "99,999"}}) {
        // A GachaVisit won't do here, because it waits for an idle menu, while this menu opens
        // with a pop-up.
        HomePlayer at;
        at.player.purchases.gachas[6].tradePoint = 240;
        at.player.Give(int(ItemType::Medal), GameDefine::ITEM_MEDAL, held);
        Refresh(at.game);
        at.MarkHomeVisited();
        const HomeScene& home = at.EnterHome();
        REQUIRE(at.WaitUntilUsable(home));
        UseMasterContent({"GachaMaster", "GachaTopMaster"});
        at.game.fingers.Click(*home._gachaButton);
        const auto& medals = at.game.WaitForWindow<GachaExchangePointCompletedPopup>();
        CHECK(medals._titleLabel->text == "ポイントをメダルに変換しました");
        CHECK(medals._medal_line.before->text == before);
        CHECK(medals._medal_line.after->text == after);
        at.game.fingers.Click(*medals._button1);
        CHECK(at.game.Until([] { return !Game::Find<GachaMenuScene>()->IsBusy(); }));
    }
}

TEST_CASE("when gacha points become medals, even a very large number of medals is shown in full") {
    constexpr int most = std::numeric_limits<int>::max();
    HomePlayer at;
    at.MarkHomeVisited();
    UseMasterContent({"GachaMaster", "GachaTopMaster"});
    // Puts the conversion straight into the data that the menu reads, so the player needs no such
    // number of points on the server. The number is the largest int, 2147483647, and adding
    // anything to it would overflow.
    at.temp.conversion_medal_info_list = {{6, most, most}};
    SceneManager::instance()->SetNextScene(SceneManager::Scene::Gacha);
    CHECK(at.game.WaitForWindow<GachaExchangePointCompletedPopup>()._medal_line.after->text ==
          "2,147,483,647");
}

TEST_CASE("a list in the gacha menu is scrolled to the top whenever the player opens the list") {
    GachaVisit at;
    const GachaMenuScene& menu = at.Menu();
    at.game.fingers.Click(*menu._gacha_detail_button);
    REQUIRE(at.game.Until([&] { return menu._details->IsActive(); }));
    at.game.StepFrames(40);
    // The first round leaves the list of tab 1 at its end and changes to tab 0. The second round
    // then finds out whether the old position has survived.
    for (int i = 0; i < 2; ++i) {
        for (const int tab : {1, 0}) {
            at.game.fingers.Click(*menu._details->_common_tab_bar->GetTabCell(tab)->GetButton());
            at.game.StepFrames(5);
            if (tab == 0) continue;
            RecyclingList& rates = *menu._details->_rate_list->_scroller;
            CHECK(rates.ScrollPosition() == 0);
            rates.SetScrollPosition(rates.ScrollSize());
            at.game.StepFrames(2);
            // Proves that the list is long enough to scroll. Otherwise the position would be 0 in
            // any case and the test would show nothing.
            REQUIRE(rates.ScrollPosition() > 0);
        }
    }
    at.game.fingers.Click(*menu._details->_backButton->_button);
    REQUIRE(at.IsIdle());
    // The same idea for the exchange: the first visit leaves the cursor at 1, and the second must
    // start at 0 again.
    for (int i = 0; i < 2; ++i) {
        at.OpenExchange();
        CHECK(menu._exchange->_list->CursorIndex() == 0);
        menu._exchange->_list->MoveCursor(1);
        CHECK(menu._exchange->_list->CursorIndex() == 1);
        at.game.fingers.Click(*menu._exchange->_backButton->_button);
        REQUIRE(at.IsIdle());
    }
}

TEST_CASE("a character style's details can be viewed even by a player who can't afford the style") {
    GachaVisit at;
    const GachaMenuScene& menu = at.Menu();
    at.player.purchases.gachas[6].tradePoint = 10;
    // 20 hours before the end. The cell is expected to say that one day remains, so a part of a
    // day counts as a whole one.
    at.GoTo(20 * 60);
    at.ReloadGachas();
    at.OpenExchange();
    // A cast to a reference throws std::bad_cast if the cell has another type, so the test fails
    // here and not at a later access.
    const auto& cell = dynamic_cast<GachaExchangeScrollViewCell&>(*menu._exchange->_list->CellAt(0));
    CHECK_FALSE(cell._button->interactable);
    CHECK(cell._remain_date_text->text == "残り1日");
    // The style's icon has a button of its own, which must work although the cell's exchange
    // button is disabled.
    at.game.fingers.Click(*cell._style_icon->Button());
    CHECK(at.game.Until([] { return Game::Find<StyleDetailMenuScene>(); }));
}

TEST_CASE("the player can't exchange points for a character style more often than the limit allows") {
    GachaVisit at;
    const GachaMenuScene& menu = at.Menu();
    at.player.purchases.gachas[4].tradePoint = 640;
    // The menu notices the new points when it loads its data again, on the way back from the exchange.
    at.OpenExchange();
    at.game.fingers.Click(*menu._exchange->_backButton->_button);
    REQUIRE(at.IsIdle());
    at.OpenExchange();
    // Finds a style's cell by its place among the items, so the test doesn't depend on the order
    // of the offers. It searches again at each call, because the list is renewed after an
    // exchange.
    const auto cell = [&](int style) {
        const auto& items = menu._exchange->_list->Items();
        const auto place = std::ranges::find(items, style, &GachaExchangeScrollItemData::style_id);
        REQUIRE(place != items.end());
        return dynamic_cast<GachaExchangeScrollViewCell*>(
            menu._exchange->_list->CellAt(int(place - items.begin())));
    };
    at.game.fingers.Click(*cell(4001)->_button);
    at.game.fingers.Click(*at.game.WaitForWindow<GachaExchangeCompletedPopup>()._button2);
    // Tells the report from the question, which is the same type of pop-up: the report has no
    // second button. It must also have finished opening before a key is pressed.
    const auto tells = [] {
        const auto* news = Game::Find<GachaExchangeCompletedPopup>();
        return news && !news->_button2->IsActive() && !news->IsOpening();
    };
    REQUIRE(at.game.Until(tells));
    CHECK_FALSE(Game::Find<GachaExchangeCompletedPopup>()->_exchange_unlimited_label->IsActive());
    // With a gamepad, both Cancel and Confirm close the pop-up.
    Input::ConnectGamepad(true);
    at.game.StepFrames(2);
    PressKey(at.game, "<Gamepad>/buttonEast");
    REQUIRE(at.game.Until([&] { return !menu._exchange->IsBusy(); }));
    CHECK(cell(4001)->_exchange_limit_text->text == "あと0回交換できます");
    CHECK_FALSE(cell(4001)->_button->interactable);
    // The remaining points still pay for another style, so the exchange as a whole hasn't been
    // switched off.
    CHECK(cell(1002)->_button->interactable);
}

TEST_CASE("the info button on a gacha's name plate does nothing if the plate shows no character") {
    GachaVisit visit;
    REQUIRE(visit.game.Until([] { return Game::Find<GachaStyleNamePlate>(); }));
    auto& plate = *Game::Find<GachaStyleNamePlate>();
    CHECK(plate._info_button->IsActiveAndInteractable());
    // With 0 the plate has no character, while its button stays on the screen and can still be
    // pressed.
    plate.Initialize(0);
    visit.game.fingers.Click(*plate._info_button);
    // Gives a details scene time to appear. Without the wait, the check would pass before the
    // scene could open.
    visit.game.StepFrames(60);
    CHECK(!Game::Find<StyleDetailMenuScene>());
}

TEST_CASE("after a draw from a step-up gacha, the gacha menu shows the gacha's next step") {
    GachaVisit at(7);
    GachaMenuScene& menu = at.Menu();
    // Asks whether the menu offers the gacha with this id. It reads the list at each call, so the
    // same lambda serves before and after the draw.
    const auto has = [&](int id) {
        return std::ranges::count(menu._banner_list->Items(), id, &GachaInfo::Id) > 0;
    };
    CHECK((has(7) && !has(8) && !has(2)));
    // Selecting a gacha removes its "new" badge.
    for (const GachaInfo& gacha : menu._banner_list->Items())
        menu._banner_list->chosen(gacha);
    CHECK_FALSE(GameDataAccessor::instance()->badge->info->gacha.Any());
    // The loop has left the last gacha selected, so gacha 7 has to be selected again before the
    // draw.
    menu._banner_list->MoveTo(7);
    menu._banner_list->chosen(*menu._banner_list->Current());
    // Given on the server after the menu has loaded. Gacha 2 is missing from the list before and
    // must be there after the menu has loaded its data again.
    at.player.Give(int(ItemType::GachaTicket), 13000001, 1);
    at.game.fingers.Click(*menu._ten_gacha_button->_button);
    at.game.fingers.Click(*at.game.WaitForWindow<GemGachaPurchasePopup>()._button2);
    REQUIRE(at.game.Until(
        [&] { return GachaAnimation::PressSkipUnlessClosed(at.game) && menu._result_ui->IsActive(); }));
    at.game.StepFrames(60);
    // The step is used up by the draw, so the result must not offer the same draw once more.
    CHECK_FALSE(menu._result_ui->_draw_again_button->interactable);
    Refresh(at.game);
    at.game.fingers.Click(*menu._result_ui->_gacha_result_ok_button);
    REQUIRE(at.IsIdle());
    CHECK((!has(7) && has(8) && has(2)));
    // The selection has to move on to the next step, although the gacha that was selected is no
    // longer in the list.
    CHECK(menu._banner_list->Current()->Id() == 8);
}

TEST_CASE("the gacha gives character styles at the published rates, also in guaranteed draws") {
    Game game;
    NewPlayer(game);
    for (const int id : {1, 4, 9}) {
        CAPTURE(id);
        // These are the rates that the details page gets from the server. The draws below call the
        // server's own function directly, so 100000 styles for each gacha need neither requests
        // nor gems.
        const auto rates = Call(game, NewRequest<ClientAPI::GachaDetailAPI>(id));
        REQUIRE(rates);
        const auto& gacha = *game.server.Find<&GachaMasterData::gacha_id>("GachaMaster", id);
        constexpr int rounds = 10000;
        std::map<int, int> normal, fixed;
        for (int i = 0; i < rounds; ++i) {
            const auto styles = localserver::DrawStyles(game.server, gacha, 10);
            // Index 9 is the guaranteed tenth draw and is counted apart. 10000 rounds thus give
            // 90000 normal and 10000 guaranteed draws.
            for (size_t place = 0; place < 10; ++place)
                ++(place == 9 ? fixed : normal)[styles.at(place)];
        }
        const auto compare = [](std::map<int, int>& drawn, const std::vector<StyleRateData>& told,
                                int draws) {
            for (const StyleRateData& rate : told) {
                CAPTURE(rate.styleId);
                // A gachaRate of 3000 is a chance of 0.03. Of 90000 draws, 2700 are expected, and
                // the limit below allows about 282 more or fewer. The 1 added there matters for
                // tiny rates, where the square root is close to 0.
                const double chance = rate.gachaRate / 100000, expected = chance * draws;
                // Correct draws exceed this limit less than once in a million tests.
                CHECK(std::abs(drawn[rate.styleId] - expected) <=
                      5.5 * std::sqrt(expected * (1 - chance)) + 1);
                drawn.erase(rate.styleId);
            }
            // Styles with a published rate have been erased by now, so whatever is left was drawn
            // without being published.
            CHECK(drawn.empty());
        };
        compare(normal, rates->normalStyleRateList, rounds * 9);
        compare(fixed, rates->fixStyleRateList, rounds);
    }
}

TEST_CASE("a limited gacha allows ten draws at once only if at least ten draws are left") {
    Game game;
    // Gacha 1 has no limit, which its case below pairs with a remain_count of -1. Gacha 2 allows
    // 15 draws in all.
    SetMasterRows("GachaMaster", "gachaid,gachatype,lotterynumtype,limitnum\n1,1,3,0\n2,1,3,15\n");
    struct Case {
        int gacha, left;
        bool one, ten;
    };
    // Ten draws left are just enough for a draw of ten, and with nine the single draw alone
    // remains. The first entry names Case so that the others can be written as plain braces.
    for (const auto& [gacha, left, one, ten] : {Case{1, -1, true, true},
                                                {2, 15, true, true},
                                                {2, 10, true, true},
                                                {2, 9, true, false},
                                                {2, 0, false, false}}) {
        CAPTURE(left);
        const GachaInfo info = {.gacha_master_data = MasterDataAccessor::instance()->GetGachaMaster(gacha),
                                .remain_count = left};
        CHECK(info.Allows(GachaPurchaseType::One) == one);
        CHECK(info.Allows(GachaPurchaseType::Ten) == ten);
    }
}

TEST_CASE("after a gacha draw, the menu doesn't flash up before the draw's result appears") {
    GachaVisit at(1);
    const GachaMenuScene& menu = at.Menu();
    const auto has_picture = [&] { return menu._gacha_back_ground->_view->_particle->IsActive(); };
    // The background must be there before the draw. Otherwise, frames in which it is still loading
    // would be counted as glances.
    REQUIRE(at.game.Until(has_picture));
    at.game.fingers.Click(*menu._one_gacha_button->_button);
    at.game.fingers.Click(*at.game.WaitForWindow<GemGachaPurchasePopup>()._button2);
    int glances = 0;
    // Counts while it waits. A glance is a moment in which the menu is drawn, the screen isn't
    // faded out, and neither the result nor the background is there. One such moment in the whole
    // wait makes the test fail.
    const auto is_back = [&] {
        const bool is_dark = UIManager::instance()->GetFadeState() == Fade::State::Fade;
        const bool is_seen = menu._canvasList.front()->Enabled();
        const bool has_result = menu._result_ui->IsActive();
        glances += !is_dark && is_seen && !has_result && !has_picture();
        return GachaAnimation::PressSkipUnlessClosed(at.game) && has_result && !menu._result_ui->IsBusy();
    };
    REQUIRE(at.game.Until(is_back));
    CHECK(glances == 0);
}

TEST_CASE("presses meant for a gacha draw's animation don't press the buttons of the draw's result") {
    // Filled in later, when the animation has its button. `tap` captures it by reference, so the
    // table of cases can be built before the position is known.
    glm::vec2 skip_button = {0, 0};
    const auto tap = [&](bool pressed) { Input::SetPointer({0, skip_button, pressed}); };
    const auto press_key = [](const char* key) { return [key](bool pressed) { Input::Set(key, pressed); }; };
    struct Case {
        const char* name;
        std::function<void(bool)> press;
        bool is_second_draw = false;
    };
    // Where the animation has its skip button, the result has the button of the gem shop. Enter leads through
    // the animation without skipping it, and would then draw again.
    for (const Case& each : {Case{"tap", tap},
                             {"tap after drawing again", tap, true},
                             {"Enter", press_key("<Keyboard>/enter")},
                             {"gamepad", press_key("<Gamepad>/buttonSouth")}}) {
        CAPTURE(each.name);
        GachaVisit at;
        Input::ConnectGamepad(true, true);
        const GachaResultUI& result = *at.Menu()._result_ui;
        const auto draw = [&](const CustomButton& button) {
            at.game.fingers.Click(button);
            at.game.fingers.Click(*at.game.WaitForWindow<GemGachaPurchasePopup>()._button2);
        };
        draw(*at.Menu()._one_gacha_button->_button);
        // The result has been open and usable once in this case. When it opens for the second
        // time, it must ignore early presses just as it did the first time.
        if (each.is_second_draw) {
            CHECK(GachaAnimation::Skip(at.game));
            REQUIRE(at.game.Until([&] { return result.IsActive(); }));
            at.game.StepFrames(60);
            draw(*result._draw_again_button);
        }
        REQUIRE(at.game.Until([] { return !GachaAnimation::Shot().empty(); }));
        skip_button = Fingers::MiddleOf(GachaAnimation::Menu()->_skip_button->object());
        // Six frames down and six up, so that the game sees both the press and the release.
        const auto press_once = [&] {
            for (const bool pressed : {true, false}) {
                each.press(pressed);
                at.game.StepFrames(6);
            }
        };
        // Goes on pressing until the result has replaced the animation, so the presses run over
        // from one to the other without a gap.
        REQUIRE(at.game.Until([&] {
            press_once();
            return !GachaAnimation::Menu() && result.IsActive();
        }));
        // 20 presses of 12 frames make 240 frames. The buttons must stay locked as long as the
        // presses keep coming, and not just for a fixed time.
        for (int press = 0; press < 20; ++press)
            press_once();
        CHECK(result.IsActive());
        CHECK_FALSE(result.IsBusy());
        // The buttons look disabled as long as they ignore presses.
        CHECK_FALSE(result._gacha_result_ok_button->IsUsable());
        // After a pause, the same press works at once.
        at.game.StepFrames(40);
        press_once();
        // Being busy shows that the press has reached a button of the result. The lock must
        // therefore end by itself once the player pauses.
        CHECK(result.IsBusy());
    }
}

TEST_CASE("after a loading error, the player can still leave the gacha menu") {
    HomePlayer at;
    at.MarkHomeVisited();
    UseMasterContent({"GachaMaster", "GachaTopMaster"});
    // Each run of the test enters one of the two subcases, so the path is set before it is used.
    const char* path = nullptr;
    SUBCASE("the list of available gachas fails to load") { path = "/gacha/list"; }
    SUBCASE("the list of expired gachas fails to load") { path = "/gacha/expired"; }
    at.game.server.api.InjectFault({.path = path, .code = "99999"});
    SceneManager::instance()->SetNextScene(SceneManager::Scene::Gacha);
    at.game.fingers.Click(*at.game.WaitForWindow<CommonWindow>()._button1);
    // Without the list of gachas, the message itself leads home. Without the list of expired ones,
    // the menu stays usable, and the player leaves it with the back button. The string_view makes
    // this a comparison of text and not of addresses.
    if (std::string_view(path) == "/gacha/expired") {
        const auto can_draw = [] {
            const auto* menu = Game::Find<GachaMenuScene>();
            return menu && !menu->IsBusy() && menu->_ten_gacha_button->_button->IsActiveAndInteractable();
        };
        REQUIRE(at.game.Until(can_draw));
        at.game.StepFrames(40);
        at.game.fingers.Click(*Game::Find<GachaMenuScene>()->_backButton->_button);
    }
    CHECK(at.game.Until([] { return Game::Find<HomeScene>(); }));
}

TEST_CASE(
    "the tutorial's gacha draw is shown even if the server refuses the request to finish the tutorial") {
    HomePlayer at;
    // An account without these flags still has the tutorial ahead of it. Refresh passes this on to
    // the game before the menu opens.
    at.player.info.tutorialFlagList.clear();
    Refresh(at.game);
    UseMasterContent({"GachaMaster", "GachaLineupMaster", "GachaTopMaster", "StyleRarityMaster"});
    at.game.server.api.InjectFault({.path = "/user/tutorial/finish", .code = "11033"});
    at.temp.gacha_menu_paramater.gacha_id = 3;
    SceneManager::instance()->SetNextScene(SceneManager::Scene::Gacha);
    // Pressed in each round of the wait below, so the back key must not stop the tutorial or lead
    // past the draw.
    const auto press_back = [&] {
        for (const bool pressed : {true, false}) {
            Input::Set("<Keyboard>/escape", pressed);
            at.game.StepFrames(2);
        }
    };
    // Read the explanations, draw, and skip the animation.
    bool has_seen = false;
    // Acts for the player in each round. A pop-up comes first, then an explanation that waits for
    // a press, and the draw button is pressed when the mask is shown without such an explanation.
    // The animation is noted before the skip, because the skip may close it.
    const auto has_come_home = [&] {
        has_seen |= GachaAnimation::Menu() != nullptr;
        if (!GachaAnimation::PressSkipUnlessClosed(at.game)) return false;
        press_back();
        const auto* mask = Game::Find<TutorialMask>();
        const auto* window = Game::Find<CommonWindow>();
        // A window is left alone while it opens or closes, and the round ends without a click.
        if (window && !window->IsOpening() && !window->IsClosing())
            at.game.fingers.Click(*window->_button2);
        else if (mask && mask->_button->IsActive())
            at.game.fingers.Click(*mask->_button);
        else if (mask && mask->_mask->IsActive())
            at.game.fingers.Click(*Game::Find<GachaMenuScene>()->_one_gacha_button->_button);
        return Game::Find<HomeScene>() != nullptr;
    };
    CHECK(at.game.Until(has_come_home));
    // Reaching the home screen isn't enough, because the player could have got there without
    // seeing the draw.
    CHECK(has_seen);
    // The game must regard the tutorial as finished even though the server has refused the
    // request.
    CHECK(GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialGachaEnd));
}

TEST_CASE("on return from the gacha menu to the field, the field has the player's current party") {
    GachaVisit at;
    UseFieldContent();
    // Decides where the back button leads, so it has to be set before the press.
    at.temp.gacha_menu_paramater.next_scene = SceneManager::Scene::MAIN;
    GameParameters& field = *GameDataAccessor::instance()->game;
    field.valid = true;
    // Emptied so that members found after the return must have been filled in on the way back.
    field.party.clear();
    at.game.fingers.Click(*at.Menu()._backButton->_button);
    CHECK(at.game.Until([&] { return !field.party.empty(); }));
}

TEST_CASE("after quick changes between gachas, the price of the selected gacha is shown") {
    GachaVisit at;
    GachaMenuScene& menu = at.Menu();
    at.player.Give(int(ItemType::GachaTicket), 13000001, 1);
    Refresh(at.game);
    // The menu notices the new ticket when it loads its data again, on the way back from the exchange.
    at.OpenExchange();
    at.game.fingers.Click(*menu._exchange->_backButton->_button);
    REQUIRE(at.IsIdle());
    // The picture beside the price shows what the draw costs. It is read from the button at each
    // call, because it changes with the gacha.
    const auto price = [&] { return menu._one_gacha_button->_cost_image->sprite.picture; };
    const auto gem = price();
    const auto look_at = [&](int gacha) {
        menu._banner_list->MoveTo(gacha);
        menu._banner_list->chosen(*menu._banner_list->Current());
    };
    // With the ticket, gacha 2 is paid for by ticket instead of gems, so its picture must differ
    // from the first one.
    look_at(2);
    at.game.StepFrames(20);
    CHECK(price() != gem);
    // Change the gacha faster than the pictures load.
    look_at(1);
    // No frame passes between these calls, so several pictures are wanted at once. That of gacha 2
    // may arrive last but must not replace the one of gacha 1.
    look_at(2);
    look_at(1);
    at.game.StepFrames(20);
    CHECK(price() == gem);
    CHECK_FALSE(menu._use_item_info->_gacha_ticket->IsActive());
}

TEST_CASE("pressing Confirm on a gacha's banner moves the cursor to the gacha's draw button") {
    GachaVisit at;
    GachaMenuScene& menu = at.Menu();
    // Returns what the cursor rests on at the moment. The checks look at its parents, since the
    // focused object may be a part within a banner or button.
    const auto frame = [&] { return menu.object().GetRequired<PageCursor>().Focused(); };
    PressKey(at.game, "<Keyboard>/downArrow");
    CHECK(frame()->GetInParents<ItemListBase>() == menu._banner_list);
    PressKey(at.game, "<Keyboard>/enter");
    at.game.StepFrames(3);
    CHECK(frame()->GetInParents<GachaButton>());
    CHECK(at.IsIdle());
}

TEST_CASE("if no gacha is available, the player sees a message and returns to the home screen") {
    HomePlayer at;
    at.MarkHomeVisited();
    // Stays null unless the player starts on the home screen, and it later decides how the gacha
    // menu is entered.
    HomeScene* home = nullptr;
    SUBCASE("the player comes from another scene") {}
    SUBCASE("the player comes from the home screen") {
        home = &at.EnterHome();
        REQUIRE(at.WaitUntilUsable(*home));
    }
    // Takes a real reply and empties just the list of gachas, so the other fields stay as the game
    // expects them. The call has to come before the fault is injected, or it would receive the
    // altered reply itself.
    auto none = Call(at.game, NewRequest<ClientAPI::GachaListAPI>());
    REQUIRE(none);
    auto reply = *none;
    reply.gachaList.clear();
    at.game.server.api.InjectFault({.path = "/gacha/list", .body = ToJson(reply)});
    if (home)
        at.game.fingers.Click(*home->_gachaButton);
    else
        SceneManager::instance()->SetNextScene(SceneManager::Scene::Gacha);
    const auto& told = at.game.WaitForWindow<CommonWindow>();
    CHECK(told._bodyLabel->text == "現在まわせるガチャはありません");
    at.game.fingers.Click(*told._button1);
    // Both conditions are needed, because the home screen can exist while the gacha menu is still
    // being closed.
    CHECK(at.game.Until([] { return Game::Find<HomeScene>() && !Game::Find<GachaMenuScene>(); }));
}

TEST_CASE("a gacha's once-a-day price is available again from 4:00 in Japan") {
    GachaVisit at;
    GachaMenuScene& menu = at.Menu();
    const CustomButton& draw = *menu._once_a_day_gacha_button->_button;
    const DateTime day = JapanNow().Date();
    // Hours count from midnight of the current day in Japan and may pass 24: 27.9 is 3:54 on the
    // next day, and 28 is 4:00.
    const auto is_offered_at = [&](double hour) {
        GoToTime(at.game, FromJapanTime(day.AddHours(hour)));
        // The menu requests the gachas again.
        at.OpenExchange();
        at.game.fingers.Click(*menu._exchange->_backButton->_button);
        REQUIRE(at.IsIdle());
        return draw.interactable;
    };
    // Exactly the price of one such draw, which takes paid gems. The 3300 free gems must not be
    // used for it, so the paid ones have to end at 0.
    at.player.info.stone.paidStone = 50;
    Refresh(at.game);
    REQUIRE(is_offered_at(23));
    at.game.fingers.Click(draw);
    at.game.fingers.Click(*at.game.WaitForWindow<GemGachaPurchasePopup>()._button2);
    CHECK(GachaAnimation::Skip(at.game));
    REQUIRE(at.game.Until([&] { return menu._result_ui->IsActive() && !menu._result_ui->IsBusy(); }));
    at.game.StepFrames(60);
    at.game.fingers.Click(*menu._result_ui->_gacha_result_ok_button);
    REQUIRE(at.IsIdle());
    CHECK(at.player.info.stone.paidStone == 0);
    // It is already the next calendar day, but not yet 4:00, so the draw still counts as used.
    CHECK_FALSE(is_offered_at(27.9));
    // No paid gems are left by now, so the button shows whether the offer is open and not whether
    // the player can afford it.
    CHECK(is_offered_at(28));
}
