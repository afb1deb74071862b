/*
 * Checks that the notice window shows the page of the tab chosen last, even if replies arrive
 * late, and that it recovers from a lost connection. The test server delays or cuts the replies
 * for one path, so a click on a tab or on the closing button can overtake a reply. The text of the
 * page then tells which request won.
 */
#include "engine/ui/Build.h"
#include "game/data/GameDataAccessor.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CustomToggle.h"
#include "game/ui/InfoCheckWindow.h"
#include "game/ui/WebViewPopup.h"
#include "tests/support/Game.h"

using namespace solvane;

TEST_CASE("the notice window ignores pages that load after the tab has changed or the window has closed") {
    Game game;
    LoggedErrors errors;
    auto& screen = ui::Screen(engine::Scene::Open("Notices"), "Screen", 5);
    auto& window = AuthoredTemplate::Find("System/InfoCheckPopup")
                       ->Instantiate(screen.object())
                       .GetRequired<InfoCheckWindow>();
    const auto asked = [&] { return game.server.api.CountRequests("/site/info/update"); };
    const auto shows = [&](std::string_view text) {
        return game.Until([&] { return window._webView->page->text.find(text) != std::string::npos; });
    };
    // Both slow requests belong to tab 0: one is sent when the window opens, the other when the
    // tab is chosen again.
    game.server.api.InjectFault({.path = "/site/info/update", .times = 2, .delay = 0.3});
    window.Initialize(true);
    window.Open();
    game.WaitForWindow<InfoCheckWindow>();
    REQUIRE(game.Until([&] { return asked() == 1; }));
    game.fingers.Click(*window._tab_bar->GetTabCell(1)->_badge_button);
    CHECK(shows("現在確認している不具合"));
    // The condition is never true, so this only lets 0.5 pass, which is longer than the delay of
    // 0.3. The late page of tab 0 must not replace that of tab 1.
    game.Until([] { return false; }, 0.5);
    CHECK(shows("現在確認している不具合"));

    game.fingers.Click(*window._tab_bar->GetTabCell(0)->_badge_button);
    REQUIRE(game.Until([&] { return asked() == 2; }));
    game.fingers.Click(*window._toggle);
    game.fingers.Click(*window._button);
    REQUIRE(game.Until([&] { return !window.IsActive(); }));
    game.Until([] { return false; }, 0.5);
    CHECK_FALSE(window._webView->IsOpen());
    CHECK(GameDataAccessor::instance()->system->is_view_info);
    CHECK(errors.texts.empty());
}

TEST_CASE("the notice window loads its page automatically when the connection returns") {
    Game game;
    auto& screen = ui::Screen(engine::Scene::Open("Notices"), "Screen", 5);
    auto& window = AuthoredTemplate::Find("System/InfoCheckPopup")
                       ->Instantiate(screen.object())
                       .GetRequired<InfoCheckWindow>();
    // Only the first request is cut off, so the next attempt, which the window makes without a
    // click, succeeds.
    game.server.api.InjectFault({.path = "/site/info/update", .times = 1, .cut = 0});
    window.Initialize(true);
    window.Open();
    REQUIRE(game.Until([&] { return window._error_log->object().IsActive(); }, 10));
    CHECK(game.Until([&] { return window._webView->page->text.find("桜町祭り") != std::string::npos; }, 10));
    CHECK_FALSE(window._error_log->object().IsActive());
}
