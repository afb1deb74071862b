/*
 * Checks the present box from opening it to claiming, paging, history and failed requests.
 * PresentBox starts with an empty box, Send fills it on the server, and Open refreshes the game
 * and waits until the first page is shown. The claims then run through the real menu, and the
 * tests compare the list, the game's holdings and the server's account. Faults are injected just
 * before the request they should hit, and each one is used up by one request. The menu is busy
 * during requests, so tests wait for IsBusy to end before they continue.
 */
#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/rewards/PresentMenuScene.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonItemListCell_Small.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/Fade.h"
#include "game/ui/ItemReceiptPopup.h"
#include "game/ui/PopupScrollView.h"
#include "tests/support/Pad.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

constexpr int apple = 1000001;

struct PresentBox : Game {
    PresentBox() : player(NewPlayer(*this)) {
        UseMasterContent({"ItemMaster"});
        // Removes whatever a new player starts with, because the tests rely on exact counts of
        // presents and history entries.
        player.rewards.presents.clear();
        player.rewards.received.clear();
    }
    // Each present holds 7 pieces, so the expected amounts are multiples of 7: three presents
    // bring 21.
    void Send(int count, int item = apple, ItemType type = ItemType::Experience) {
        for (int i = 0; i < count; ++i)
            player.rewards.Send({int(type), item, 7}, localserver::PresentSource::Apology);
    }
    PresentMenuScene& Open() {
        Refresh(*this);
        MenuManager::instance()->Open(MenuScene::Present);
        // The scene exists before its page label has a text, so waiting for the scene alone would
        // be too early.
        REQUIRE(Until(
            [] { return Find<PresentMenuScene>() && Find<PresentMenuScene>()->_page_label->text != ""; }));
        StepFrames(40);
        return *Find<PresentMenuScene>();
    }
    void Leave(PresentMenuScene& menu) {
        fingers.Click(*menu._backButton->_button);
        CHECK(Until([] {
            // The home stays visible, so the screen must not fade.
            CHECK(UIManager::instance()->GetFadeState() == Fade::State::Idle);
            return !Find<PresentMenuScene>();
        }));
    }
    localserver::PlayerAccount& player;
};

}

TEST_CASE("presents can be claimed one by one or all together, and the player gets each present only once") {
    PresentBox game;
    game.Send(3);
    PresentMenuScene& menu = game.Open();
    const int before = SystemUtility::GetItemNum(apple);

    // Declared outside the subcase, so that the gamepad stays connected until the end of the test.
    std::optional<Pad> pad;
    SUBCASE("no gamepad is connected") {}
    SUBCASE("a gamepad is connected") {
        pad.emplace(game);
        game.StepFrames(10);
    }

    // Claims the middle one of three, so the list has to remove the right row and not simply the
    // first.
    game.fingers.Click(*menu._list->CellAt(1)->_button);
    game.fingers.Click(*game.WaitForWindow<ItemReceiptPopup>()._button);
    REQUIRE(game.Until([&] { return menu._list->Items().size() == 2; }));
    game.StepFrames(10);
    game.fingers.Click(*menu._all_gain_button);
    game.fingers.Click(*game.WaitForWindow<ItemReceiptPopup>()._button);
    REQUIRE(game.Until([&] { return menu._list->Items().empty(); }));
    CHECK(menu._list->_empty->IsActive());
    CHECK(SystemUtility::GetItemNum(apple) == before + 21);
    CHECK(game.player.Count(apple) == before + 21);

    game.StepFrames(10);
    game.fingers.Click(*menu._common_tab_bar->GetTabCell(1)->GetButton());
    // The history must list all three presents, both the one claimed singly and the two claimed
    // together.
    CHECK(game.Until([&] { return menu._list->Items().size() == 3; }));
    game.Leave(menu);
}

TEST_CASE("a tap that stops the scrolling list of presents doesn't claim a present") {
    PresentBox game;
    game.Send(50);
    PresentMenuScene& menu = game.Open();
    const glm::vec2 middle = glm::vec2(GraphicsDevice::Size()) / 2.0f;
    const auto tap_row = [&] {
        int row = 0;
        // Rows outside the visible part have no cell and are passed over. The loop ends at the
        // first row whose button reaches the middle of the screen, so the tap lands well inside
        // the list.
        while (!menu._list->CellAt(row) ||
               Fingers::MiddleOf(menu._list->CellAt(row)->_button->object()).y < middle.y)
            ++row;
        game.fingers.Click(*menu._list->CellAt(row)->_button);
        game.StepFrames(30);
    };
    // The drag leaves the list moving, so the first tap below meets a list in motion and may only
    // stop it.
    game.fingers.Drag(middle + glm::vec2(0, 150), middle - glm::vec2(0, 100));
    tap_row();
    CHECK(!Game::Find<ItemReceiptPopup>());
    tap_row();
    game.fingers.Click(*game.WaitForWindow<ItemReceiptPopup>()._button);
    REQUIRE(game.Until([&] { return menu._list->Items().size() == 49; }));
    game.StepFrames(10);
    const Rect& back = *Rect::Of(menu._backButton->_button->object());
    // Taps 15 units to the right of the button's edge, at half its height. For a button of 100 by
    // 60, that is the local point (115, 30). The back button must react even there.
    game.fingers.Click(back.ToScreen() *
                       glm::vec3(back.ActualSize() * glm::vec2(1, 0.5f) + glm::vec2(15, 0), 1));
    CHECK(game.Until([] { return !Game::Find<PresentMenuScene>(); }));
}

TEST_CASE("a page of presents disappears when the player has claimed all presents on the page") {
    PresentBox game;
    // A page holds 100 presents, so the 101st is alone on the second page.
    game.Send(101);
    PresentMenuScene& menu = game.Open();
    CHECK(menu._page_label->text.ends_with("1/2"));
    game.fingers.Click(*menu._next_button);
    REQUIRE(game.Until([&] { return menu._list->Items().size() == 1; }));
    game.StepFrames(10);
    game.fingers.Click(*menu._list->CellAt(0)->_button);
    game.fingers.Click(*game.WaitForWindow<ItemReceiptPopup>()._button);
    // The menu has to fall back to the first page, because the second no longer exists.
    CHECK(game.Until([&] { return menu._page_label->text.ends_with("1/1"); }));
    game.Leave(menu);
}

TEST_CASE("a gamepad turns the pages of presents, and the cursor starts at each page's first present") {
    PresentBox game;
    // 201 presents make three pages, so the gamepad can turn forward and back without reaching the
    // last one.
    game.Send(201);
    PresentMenuScene& menu = game.Open();
    Pad pad(game);
    game.StepFrames(10);
    for (const auto& [way, page] : {std::pair("dpad/right", "2/3"), {"dpad/left", "1/3"}}) {
        // Moves the cursor far from the start. Without this, a cursor that simply stayed where it
        // was would pass the check.
        menu._list->MoveCursor(60);
        game.StepFrames(10);
        pad.Press(way);
        REQUIRE(game.Until([&] { return menu._page_label->text.ends_with(page); }));
        game.StepFrames(10);
        CHECK(menu._list->CursorIndex() == 0);
        // Rows out of view have no cell, so this shows that the list has also scrolled back to the
        // top.
        CHECK(menu._list->CellAt(0));
    }
    game.Leave(menu);
}

TEST_CASE("the history of presents is empty if the history can't be loaded from the server") {
    PresentBox game;
    game.Send(2);
    PresentMenuScene& menu = game.Open();
    game.server.api.InjectFault({.path = "/present/log", .code = "1002"});
    game.fingers.Click(*menu._common_tab_bar->GetTabCell(1)->GetButton());
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    CHECK(menu._list->Items().empty());
    game.StepFrames(10);
    game.Leave(menu);
}

TEST_CASE("if the reply to a claim is lost, the player sees which presents have arrived, and no failure") {
    PresentBox game;
    game.Send(3);
    // This amount exceeds the item limit, so the third present can't be claimed. It is set before
    // Open so that the menu's list has it too.
    game.player.rewards.presents.at(2).item.itemNum = 99999999;
    PresentMenuScene& menu = game.Open();
    const int before = SystemUtility::GetItemNum(apple);
    // The server hands out the presents, but its reply is lost. The menu has to find out from the
    // history what has arrived.
    game.server.api.InjectFault({.path = "/present/get", .cut = 0});
    // How many presents the player should end up with. The subcases set it, and the checks at the
    // end multiply it by 7.
    int arrived = 1;
    SUBCASE("the player claims one present") {
        game.fingers.Click(*menu._list->CellAt(0)->_button);
        // While the request runs, neither the other present nor the back button can be used.
        game.fingers.Click(*menu._list->CellAt(1)->_button);
        game.fingers.Click(*menu._backButton->_button);
    }
    SUBCASE("the player claims all presents, and one of them exceeds the item limit") {
        game.fingers.Click(*menu._all_gain_button);
        // Of the three presents, the two within the limit arrive.
        arrived = 2;
    }
    SUBCASE("the reply with the history is lost, too, and the player retries") {
        game.server.api.InjectFault({.path = "/present/log", .cut = 0});
        game.fingers.Click(*menu._list->CellAt(0)->_button);
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    }
    SUBCASE("the server refuses to send history and list, and the player claims the present again") {
        for (const char* path : {"/present/log", "/present/list"})
            game.server.api.InjectFault({.path = path, .code = "1002"});
        game.fingers.Click(*menu._list->CellAt(0)->_button);
        // Two messages have to be closed, as both requests were refused.
        for (int i = 0; i < 2; ++i) {
            game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
            game.StepFrames(30);
        }
        REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
        // Neither history nor list could be loaded, so the menu still shows all three presents,
        // although the server has already handed one out.
        REQUIRE(menu._list->Items().size() == 3);
        // This claims a present that was already received. The player must get the receipt for it,
        // but not the items a second time.
        game.fingers.Click(*menu._list->CellAt(0)->_button);
    }
    auto& receipt = game.WaitForWindow<ItemReceiptPopup>();
    const auto& row = dynamic_cast<CommonItemListCell_Small&>(*receipt._scrollView->GetCellView(0));
    // Presents of the same item are added up in one row: ×7 for one present, ×14 for two.
    CHECK(row.num->text == fmt::format("×{}", 7 * arrived));
    // The receipt alone must be shown, with no message about a failure beside it.
    CHECK_FALSE(Game::Find<CommonWindow>());
    game.fingers.Click(*receipt._button);
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    CHECK(int(menu._list->Items().size()) == 3 - arrived);
    CHECK(SystemUtility::GetItemNum(apple) == before + 7 * arrived);
    CHECK(game.player.Count(apple) == before + 7 * arrived);
    game.StepFrames(10);
    game.Leave(menu);
}

TEST_CASE("if a claim never reaches the server, the player is told so, and can claim the present again") {
    PresentBox game;
    game.Send(1);
    PresentMenuScene& menu = game.Open();
    const int before = SystemUtility::GetItemNum(apple);
    // Unlike the faults above, this one also sets a body, and the claim has no effect on the
    // server. The history then has nothing to report, so the menu must say that the claim failed.
    game.server.api.InjectFault({.path = "/present/get", .cut = 0, .body = "{}"});
    game.fingers.Click(*menu._list->CellAt(0)->_button);
    auto& told = game.WaitForWindow<CommonWindow>();
    CHECK(told._bodyLabel->text.starts_with("プレゼントを受け取れませんでした。"));
    game.fingers.Click(*told._button2);
    game.StepFrames(30);
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    // The present must still be in the list, and the fault is used up, so this claim goes through.
    game.fingers.Click(*menu._list->CellAt(0)->_button);
    game.fingers.Click(*game.WaitForWindow<ItemReceiptPopup>()._button);
    REQUIRE(game.Until([&] { return menu._list->Items().empty(); }));
    CHECK(SystemUtility::GetItemNum(apple) == before + 7);
    CHECK(game.player.Count(apple) == before + 7);
}

TEST_CASE("if the player leaves the menu of presents while a page loads, the menu closes after loading") {
    PresentBox game;
    game.Send(101);
    PresentMenuScene& menu = game.Open();
    // The delay keeps the menu busy long enough for the taps that follow.
    game.server.api.InjectFault({.path = "/present/list", .delay = 1});
    game.fingers.Click(*menu._next_button);
    // This tap falls into the loading time and must be ignored. The check for 101 presents at the
    // end would notice a claim.
    game.fingers.Click(*menu._all_gain_button);
    SUBCASE("the player leaves with the back button") { game.fingers.Click(*menu._backButton->_button); }
    SUBCASE("the player leaves with the back key") { PressKey(game, "<Keyboard>/backspace"); }
    // The request to leave is remembered while the page loads, so the player needn't press again.
    CHECK(game.Until([] { return !Game::Find<PresentMenuScene>(); }));
    CHECK(game.player.rewards.presents.size() == 101);
}

TEST_CASE("the Claim All button leaves out presents that have expired or exceed the item limit") {
    PresentBox game;
    game.Send(3);
    game.player.rewards.presents.at(1).item.itemNum = 99999999;
    PresentMenuScene& menu = game.Open();
    // Expires only after Open, so the menu still lists the present, and the server is the one to
    // turn it down.
    game.player.rewards.presents.at(0).expiry = localserver::NowMilliseconds();
    const int before = SystemUtility::GetItemNum(apple);
    game.fingers.Click(*menu._all_gain_button);
    // The order matters: the message about the limit comes first, then the one about expiry, and
    // the receipt last.
    for (const char* body : {"GAIN_LIMIT", "GAIN_EXPIRED"}) {
        auto& told = game.WaitForWindow<CommonWindow>();
        CHECK(told._titleLabel->text == "受取結果");
        CHECK(told._bodyLabel->text == LocalizeManager::instance()->GetLocalizedString("PresentMenu", body));
        game.fingers.Click(*told._button1);
        game.StepFrames(30);
    }
    game.fingers.Click(*game.WaitForWindow<ItemReceiptPopup>()._button);
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    // The present over the limit stays in the list. The expired one is gone, and the third was
    // claimed, so 3 - 1 - 1 = 1 remains.
    CHECK(menu._list->Items().size() == 1);
    CHECK(SystemUtility::GetItemNum(apple) == before + 7);
    CHECK(game.player.Count(apple) == before + 7);
}

TEST_CASE("a present that exceeds the item limit has a different colour in the list, and can't be claimed") {
    PresentBox game;
    game.Send(3);
    game.player.rewards.presents.at(1).item.itemNum = 99999999;
    PresentMenuScene& menu = game.Open();
    const auto& rows = menu._list->Items();
    // Looks up the cell on each call, because the list may show a row in a different cell after it
    // changes.
    const auto button = [&](int row) { return menu._list->CellAt(row)->_button; };
    const auto color = [&](int row) { return button(row)->object().GetRequired<Image>().color; };
    const auto receive = [&](int row) {
        game.fingers.Click(*button(row));
        game.fingers.Click(*game.WaitForWindow<ItemReceiptPopup>()._button);
        REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
        game.StepFrames(10);
    };
    const Color usual = color(0);
    CHECK(color(1) != usual);
    // The other presents move up, and each keeps its own colour.
    receive(0);
    CHECK(color(0) != usual);
    CHECK(color(1) == usual);
    // Claims the last ordinary present, so that only the one over the limit is left for the
    // subcases.
    receive(1);
    SUBCASE("the player tries to claim only this present") {
        game.fingers.Click(*button(0));
        // No receipt is expected here, so the test only waits until the menu is idle.
        REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    }
    SUBCASE("the player tries to claim all presents") {
        game.fingers.Click(*menu._all_gain_button);
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
        REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    }
    // In both subcases the present must still be in the list after the attempt.
    CHECK(rows.size() == 1);
}
