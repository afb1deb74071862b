/*
 * Plays the friend menu through simulated clicks and key presses, and compares what it shows with
 * the accounts on a local test server. The fixture holds two session tokens. Opening the menu as a
 * player closes the old menu, switches the token and reloads, so one client plays both sides of a
 * friendship in turn. Tests prepare accounts directly on the server, or change them while the menu
 * still shows an outdated list. Before a list or button is checked, the test waits until the menu
 * is no longer busy.
 */
#include "engine/ui/TextInput.h"
#include "game/core/MenuScene.h"
#include "game/input/PageCursor.h"
#include "game/menus/social/FriendMenuScene.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/StyleIcon.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

// Reads the count that the client holds, not the one in the server's account, so a test can
// compare the two.
int Points() { return SystemUtility::GetItemNum(GameDefine::ITEM_FRIEND_POINT); }

// Two players who use the same device in turn, and have no friends yet.
struct Neighbours : Game {
    Neighbours() : haru(Join()), ren(Join()) {
        UseMasterContent({"ItemMaster", "StyleMaster", "HonourMaster"});
    }
    std::string Join() {
        auto& account = NewPlayer(*this);
        // Replaces the whole friends record, so its other fields start at their defaults.
        account.friends = {.metNeighbours = true};
        return account.sessionToken;
    }
    localserver::PlayerAccount& Account(const std::string& player) {
        return server.accounts.GetBySession(player);
    }

    // Opens the friend menu at `tab`, as `player`.
    FriendMenuScene& Open(const std::string& player, FriendTab tab) {
        // An open menu must be gone before the next one is opened. Otherwise the wait below would
        // find the old menu, whose notice is already filled in, and the test would go on with the
        // wrong player's lists.
        if (auto menu = Find<FriendMenuScene>()) {
            fingers.Click(*menu->_backButton->_button);
            REQUIRE(Until([] { return !Find<FriendMenuScene>(); }));
        }
        // The token has to change before Refresh, so that the reload is made for the new player.
        PlayerData().web.session_token = player;
        Refresh(*this);
        MenuManager::instance()->Open(MenuScene::Friend);
        // The menu object exists before its contents do. A notice text that is no longer empty
        // shows that the data has arrived.
        REQUIRE(Until(
            [] { return Find<FriendMenuScene>() && Find<FriendMenuScene>()->_notice_label->text != ""; }));
        StepFrames(40);
        menu = Find<FriendMenuScene>();
        // The menu is expected to start on the List tab, so that one needs no click. The enum
        // value is used as the cell index, so FriendTab must keep the order of the tab bar.
        if (tab != FriendTab::List) fingers.Click(*menu->_tab_bar->GetTabCell(int(tab))->GetButton());
        Settle();
        return *menu;
    }
    // Works on the menu that Open stored last, so Open has to come first. The menu also counts as
    // busy while it waits for an answer in a window, so a window must be answered before this is
    // called.
    void Settle() {
        REQUIRE(Until([this] { return !menu->IsBusy(); }));
        StepFrames(10);
    }
    // The list must have at least one entry. The cast isn't checked, so it relies on the list
    // using FriendUserInfoCell.
    FriendUserInfoCell& Row() { return static_cast<FriendUserInfoCell&>(*menu->_list->CellAt(0)); }
    void Press(const CustomButton& button) {
        fingers.Click(button);
        Settle();
    }
    // The answer is a pointer to a member, because the window that holds the button doesn't exist
    // until `button` has been clicked.
    void Choose(const CustomButton& button, Ref<CustomButton> CommonWindow::* answer) {
        fingers.Click(button);
        fingers.Click(*(WaitForWindow<CommonWindow>().*answer));
        Settle();
    }
    // Writes the friendship into both accounts, since each side keeps its own list. Call it before
    // Open, so that the menu loads the result.
    void Befriend() {
        Account(haru).friends.friends = {Account(ren).info.userData.friendCode};
        Account(ren).friends.friends = {Account(haru).info.userData.friendCode};
    }

    std::string haru, ren;
    Ref<FriendMenuScene> menu;
};

}

TEST_CASE("a player can accept or refuse another player's friend request") {
    Neighbours game;
    // Haru looks up Ren by friend code, presses the single result and answers the window that
    // follows.
    const auto ask = [&] {
        FriendMenuScene& menu = game.Open(game.haru, FriendTab::Search);
        menu._code_field->SetText(std::to_string(game.Account(game.ren).info.userData.friendCode));
        game.Press(*menu._search_button);
        game.Choose(*game.Row()._button, &CommonWindow::_button1);
    };
    ask();
    game.Open(game.ren, FriendTab::AwaitApproval);
    game.Press(*game.Row()._refuse_button);
    CHECK(game.menu->_list->Items().empty());
    // A refused request must not prevent a new one, so Haru asks again and Ren accepts this time.
    ask();
    game.Open(game.ren, FriendTab::AwaitApproval);
    game.Press(*game.Row()._button);
    CHECK(game.menu->_list->Items().empty());

    game.Open(game.haru, FriendTab::List);
    game.Press(*game.Row()._button);
    CHECK_FALSE(game.Row()._button->interactable);
    // Sending a greeting earns 10 points. Ren has sent none yet, so Haru gets nothing for
    // receiving one.
    CHECK(Points() == 10);
    game.Open(game.ren, FriendTab::List);
    game.Press(*game.menu->_all_button);
    CHECK_FALSE(game.menu->_all_button->interactable);
    // Ren gets 10 points for the greeting received from Haru and 10 for the one sent back.
    CHECK(Points() == 20);

    // The friendship ends only if the player confirms. The first answer cancels.
    for (const auto answer : {&CommonWindow::_button1, &CommonWindow::_button2}) {
        // In the second round, this also proves that cancelling in the first round kept the friend
        // in the list.
        CHECK(game.menu->_list->Items().size() == 1);
        game.fingers.Click(*game.Row()._style_icon->Button());
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
        // The card and the question after it are both a CommonWindow. These frames give the card
        // time to close, so that the next wait doesn't find it again.
        game.StepFrames(20);
        game.fingers.Click(*(game.WaitForWindow<CommonWindow>().*answer));
        game.Settle();
    }
    CHECK(game.menu->_list->Items().empty());
    CHECK(game.Open(game.haru, FriendTab::List)._list->Items().empty());
    ask();
    // Ending the friendship has also put Haru on Ren's block list. The new request therefore never
    // reaches Ren, and the Block tab has a row that can be pressed to lift the block.
    CHECK(game.Open(game.ren, FriendTab::AwaitApproval)._list->Items().empty());
    game.Open(game.ren, FriendTab::Block);
    game.Press(*game.Row()._button);
    CHECK(game.menu->_list->Items().empty());
}

TEST_CASE("greeting the same friend earns points at most once a day") {
    Neighbours game;
    game.Befriend();
    FriendMenuScene& menu = game.Open(game.haru, FriendTab::List);
    SUBCASE("the player presses the greeting button twice") {
        // There is no wait between the two clicks, so the second one doesn't depend on the first
        // greeting being finished.
        game.fingers.Click(*game.Row()._button);
        game.fingers.Click(*game.Row()._button);
    }
    SUBCASE("the server's reply is lost, and the player sends the greeting again") {
        game.server.api.InjectFault({.path = "/friend/greeting/send", .cut = 0});
        game.fingers.Click(*game.Row()._button);
        // The second button sends the greeting again. If the server had already counted the first
        // one, the repeat must not add another 10 points.
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    }
    SUBCASE("the server refuses the greeting, and the player gets no points") {
        game.server.api.InjectFault({.path = "/friend/greeting/send", .code = "10009"});
        game.fingers.Click(*game.Row()._button);
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
    }
    game.fingers.Click(*menu._backButton->_button);
    game.Settle();
    // These checks fit all three cases: the client agrees with the server, the total is 0 or 10,
    // and the button stays usable only if no points were earned.
    CHECK(Points() == game.Account(game.haru).Count(GameDefine::ITEM_FRIEND_POINT));
    CHECK(Points() <= 10);
    CHECK(game.Row()._button->interactable == (Points() == 0));
}

TEST_CASE("text tags in a friend's name and comment are shown as plain text") {
    Neighbours game;
    game.Befriend();
    auto& user = game.Account(game.ren).info.userData;
    user.userName = "<size=9>Ren";
    user.comment = "<b>Hello</b>";
    game.Open(game.haru, FriendTab::List);
    game.fingers.Click(*game.Row()._style_icon->Button());
    const auto& card = game.WaitForWindow<CommonWindow>();
    // The tag `<size=9>` has 8 characters and the name 3, which makes 11. If the tag were
    // interpreted, only 3 would be left. Likewise, the comment has 3 + 5 + 4 = 12 characters
    // instead of 5.
    CHECK(card._titleLabel->CharacterCount() == 11);
    CHECK(card._bodyLabel->CharacterCount() == 12);
}

TEST_CASE("repeatedly pressing Confirm on a friend's card doesn't end the friendship") {
    Neighbours game;
    game.Befriend();
    game.Open(game.haru, FriendTab::List);
    PressKey(game, "<Keyboard>/u");
    const auto& card = game.WaitForWindow<CommonWindow>();
    game.StepFrames(10);
    // The cursor must start on the first button, because the second one leads towards ending the
    // friendship.
    CHECK(card.object().GetRequired<PageCursor>().Focused() == &card._button1->object());
    PressKey(game, "<Keyboard>/enter");
    game.Settle();
    CHECK(game.menu->_list->Items().size() == 1);
}

TEST_CASE("a list in the friend menu is scrolled to the top whenever the player opens the list") {
    Neighbours game;
    std::vector<int64_t> many;
    for (int i = 0; i < 12; ++i)
        many.push_back(game.Account(game.Join()).info.userData.friendCode);
    auto& known = game.Account(game.haru).friends;
    // Both tabs get the same 12 players, so that each list is long enough to scroll.
    known.friends = known.applied = many;
    const FriendMenuScene& menu = game.Open(game.haru, FriendTab::List);
    auto& list = *menu._list->_scroller;
    list.SetScrollPosition(list.ScrollSize());
    REQUIRE(list.ScrollPosition() > 0);
    game.Press(*menu._tab_bar->GetTabCell(int(FriendTab::Request))->GetButton());
    // Without this check, a list too short to scroll would pass the next one for the wrong reason.
    CHECK(list.ScrollSize() > 0);
    CHECK(list.ScrollPosition() == 0);
}

TEST_CASE("a player who is gone doesn't keep the others from being accepted or greeted all at once") {
    Neighbours game;
    const std::string mio = game.Join();
    const int64_t codes[] = {game.Account(game.ren).info.userData.friendCode,
                             game.Account(mio).info.userData.friendCode};
    auto& known = game.Account(game.haru).friends;
    SUBCASE("one of two friend requests was withdrawn") {
        known.waiting = {codes[0], codes[1]};
        game.Open(game.haru, FriendTab::AwaitApproval);
        // Changes only the server's account. The open menu still shows both requests, so accepting
        // all of them includes the one that is gone.
        known.waiting = {codes[1]};
        game.Press(*game.menu->_all_button);
        CHECK(known.friends == std::vector{codes[1]});
    }
    SUBCASE("one of two friends has ended the friendship") {
        known.friends = known.greetings = {codes[0], codes[1]};
        game.Open(game.haru, FriendTab::List);
        known.friends = known.greetings = {codes[1]};
        game.Press(*game.menu->_all_button);
        // One greeting was received, and one was sent.
        CHECK(Points() == 20);
        // The greeting to Mio must arrive although Ren can no longer be greeted.
        CHECK(game.Account(mio).friends.greetings.size() == 1);
    }
    CHECK_FALSE(Game::Find<CommonWindow>());
}

TEST_CASE("players who have deleted their accounts disappear from friends, search and recommendations") {
    Neighbours game;
    // Mio is never befriended, so search and recommendations are tested with someone who isn't in
    // Haru's friend list.
    const std::string mio = game.Join();
    game.Befriend();
    auto &ren = game.Account(game.ren), &stranger = game.Account(mio);
    const auto found = [&](FriendTab tab, const localserver::PlayerAccount& player) {
        const int64_t code = player.info.userData.friendCode;
        FriendMenuScene& menu = game.Open(game.haru, tab);
        if (tab == FriendTab::Search) {
            menu._code_field->SetText(std::to_string(code));
            game.fingers.Click(*menu._search_button);
            // A search without a result can end in a window, which keeps the menu busy until it is
            // answered. Waiting for the menu alone would then fail.
            REQUIRE(game.Until([&] { return !menu.IsBusy() || Game::Find<CommonWindow>(); }));
            if (menu.IsBusy()) game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
            game.Settle();
        }
        return std::ranges::any_of(menu._list->Items(),
                                   [&](auto& item) { return item.infoData.friendCode == code; });
    };
    for (const bool is_deleted : {false, true}) {
        CAPTURE(is_deleted);
        // Until the scheduled date, the deletion can still be cancelled.
        const int64_t date = localserver::NowMilliseconds() + (is_deleted ? 0 : 3600000);
        ren.accountDeleteDate = stranger.accountDeleteDate = date;
        CHECK(found(FriendTab::List, ren) != is_deleted);
        CHECK(found(FriendTab::Search, stranger) != is_deleted);
        CHECK(found(FriendTab::Recommend, stranger) != is_deleted);
    }
}
