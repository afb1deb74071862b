/*
 * Tests the co-op history against a local server: the list of battles, the members of a battle and
 * the profile pop-up of another player. HistoryGame creates two accounts that share a battle,
 * opens the history and goes on to the battle's member list, where the tests that use it begin.
 * They press the buttons for friendship and compare the server's lists, read through Has, with
 * what the buttons show. The test of the time texts needs no account and calls the formatting
 * functions directly.
 */
#include "game/multiplayer/menus/QuestHistory.h"
#include "engine/ui/Build.h"
#include "game/input/PageCursor.h"
#include "game/multiplayer/menus/MultiplayFriendUserInfoPopup.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonWindow.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

// The player has played a co-op battle with another player.
struct HistoryGame : Game {
    HistoryGame() {
        UseMasterContent({"MultiCoopQuestMaster", "PlayerRankMaster", "StyleMaster"});
        const auto& other = NewPlayer(*this);
        // The id and the code are copied right away, so nothing depends on this reference once
        // NewPlayer is called again.
        otherId = other.userId;
        code = other.info.userData.friendCode;
        player = &NewPlayer(*this);
        // Both entries of the history refer to this team by its id, "team".
        player->coop.teams = {{"team", 60001, {{player->userId, 0}, {"", 0}, {otherId, 0}}, {}}};
        // The second quest is no longer in the master tables.
        player->coop.history = {{60001, 1, true, 65, SystemUtility::GetUnixTime(), "team"},
                                {1, 1, true, 65, SystemUtility::GetUnixTime(), "team"}};
        SceneObject& screen = ui::Screen(Scene::Open("test", nullptr), "Screen", 900).object();
        page = &AuthoredTemplate::Find(MultiPlayUIQuestHistoryPopUp::address)
                    ->Instantiate(screen)
                    .GetRequired<MultiPlayUIQuestHistoryPopUp>();
        // Opening goes on in the background while WaitFor steps the frames.
        page->Open(601).Forget();
        WaitFor(*page);
        // The battle with the unknown quest gets no cell, so cell 0 is the one of quest 60001.
        fingers.Click(*page->_scrollView->CellAt(0)->_button);
        WaitFor(*page->_members);
    }
    void WaitFor(const MenuPage& shown) {
        REQUIRE(Until(
            [&] { return shown.IsActive() && InteractivityOf(shown.object()) == Interactivity::Usable; }));
        StepFrames(5);
    }
    // The member list stays busy while the profile pop-up is open, so waiting for the list alone
    // would not end after a press that opens the pop-up.
    void Press(const Ref<CustomButton>& button) {
        fingers.Click(*button);
        REQUIRE(Until([&] { return !page->_members->IsBusy() || Find<MultiplayFriendUserInfoPopup>(); }));
        StepFrames(5);
    }
    // Takes a pointer to a member, so that the same function can look into the applied, friends or
    // blocked list. The lock is held until the count is done, as the server may be working on the
    // same lists.
    bool Has(const std::vector<int64_t> localserver::PlayerFriends::* list) {
        const auto held = server.api.LockCalls();
        return std::ranges::count(player->friends.*list, code) > 0;
    }
    // The other player's entry. It is the second one, as the empty place between the two players isn't shown.
    const MultiplayMemberHistoryItem& Other() const { return *page->_members->member_history_items.at(1); }

    localserver::PlayerAccount* player = nullptr;
    MultiPlayUIQuestHistoryPopUp* page = nullptr;
    std::string otherId;
    // The other player's friend code, under which the server's friend lists keep that player.
    int64_t code = 0;
};

}

TEST_CASE("friend requests can be sent and withdrawn in the history of co-op battles") {
    HistoryGame game;
    using Friends = localserver::PlayerFriends;
    const auto& members = game.page->_members->member_history_items;
    // The first entry is the player, who can't send a request to themselves. The third is inactive
    // because the battle had just two players.
    CHECK_FALSE(members.at(0)->follow_button->IsActive());
    CHECK_FALSE(members.at(2)->IsActive());
    REQUIRE(game.Other().follow_button->IsActive());

    // The first attempt is refused. It must leave no request on the server, and the button must
    // work again once the message is closed.
    game.server.api.InjectFault({.path = "/friend/apply", .code = "10005"});
    game.fingers.Click(*game.Other().follow_button);
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
    REQUIRE(game.Until([&] { return !game.page->_members->IsBusy(); }));
    CHECK_FALSE(game.Has(&Friends::applied));
    game.StepFrames(40);

    // The text is remembered and not spelled out, so the test checks just that it changes with the
    // request and returns when the request is withdrawn.
    const std::string label = game.Other().button_label->text;
    game.Press(game.Other().follow_button);
    CHECK(game.Has(&Friends::applied));
    CHECK(game.Other().button_label->text != label);
    game.Press(game.Other().follow_button);
    CHECK_FALSE(game.Has(&Friends::applied));
    CHECK(game.Other().button_label->text == label);
}

TEST_CASE("on another player's profile, the player can begin and end a friendship") {
    HistoryGame game;
    using Friends = localserver::PlayerFriends;
    // The other player's request is already waiting. Pressing the request button therefore makes
    // the two friends at once.
    game.player->friends.waiting.push_back(game.code);
    game.fingers.Click(*game.Other()._button);
    auto& info = game.WaitForWindow<MultiplayFriendUserInfoPopup>();
    // Clicks twice in a row, to show that a double press does no more than a single one.
    const auto press = [&](const Ref<CustomButton>& button) {
        game.fingers.Click(*button);
        game.fingers.Click(*button);
        REQUIRE(game.Until([&] { return InteractivityOf(info.object()) == Interactivity::Usable; }));
        game.StepFrames(3);
    };
    // Blocking isn't possible while the request is waiting. Further down it is used after the
    // friendship has ended.
    CHECK_FALSE(info._block_button->interactable);
    press(info._request_button);
    CHECK(game.Has(&Friends::friends));
    // The button is disabled now, so that one press too many doesn't end the new friendship.
    press(info._request_button);
    CHECK(game.Has(&Friends::friends));
    game.fingers.Click(*info._close_button);
    REQUIRE(game.Until([&] { return !game.page->_members->IsBusy(); }));
    // The list behind the pop-up must know about the new friendship too.
    CHECK_FALSE(game.Other().follow_button->interactable);
    game.StepFrames(20);

    game.fingers.Click(*game.Other()._button);
    auto& again = game.WaitForWindow<MultiplayFriendUserInfoPopup>();
    // The first key press after a touch shows the cursor, which must be on the pop-up's close button.
    PressKey(game, "<Keyboard>/upArrow");
    CHECK(again.object().GetRequired<PageCursor>().Focused() == &again._close_button->object());
    game.fingers.Click(*again._request_button);
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    REQUIRE(game.Until([&] { return !game.Has(&Friends::friends); }));
    // The server drops the friendship before the pop-up shows it. The block button is pressed only
    // after the pop-up has caught up.
    REQUIRE(game.Until([&] { return again.Status() == CoopMemberFriendStatus::UNRELATED; }));
    game.StepFrames(3);
    game.fingers.Click(*again._block_button);
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    REQUIRE(game.Until([&] { return again.Status() == CoopMemberFriendStatus::BLOCK; }));
    CHECK(game.Has(&Friends::blocked));
    CHECK_FALSE(again._request_button->interactable);
}

TEST_CASE("the co-op history shows how long a battle took and how long ago it was") {
    Game game;
    // The expected texts come from this string table, so it must be loaded first.
    game.Run(LocalizeManager::instance()->LoadStringTableAsync("Multiplay"));
    using Item = MultiplayQuestHistoryItem;
    // Minutes aren't turned into hours: 6000 seconds are 100 minutes and 0 seconds, hence
    // "100:00". For a battle that wasn't won, the time is ignored and a fixed text is shown.
    CHECK(Item::GetClearTimeText(true, 59) == "00:59");
    CHECK(Item::GetClearTimeText(true, 6000) == "100:00");
    CHECK(Item::GetClearTimeText(false, 59) == "時間切れ");
    const int64_t now = SystemUtility::GetUnixTime();
    // Times are in milliseconds, and the text gives just the largest unit, rounded down: 25 hours
    // become 1 day, and 90 minutes become 1 hour. A time 5 seconds in the future counts as 0
    // seconds ago.
    CHECK(Item::GetBeforeTimeText(now - 25 * 3600000ll) == "1日前");
    CHECK(Item::GetBeforeTimeText(now - 90 * 60000ll) == "1時間前");
    CHECK(Item::GetBeforeTimeText(now + 5000) == "0秒前");
}

TEST_CASE("going back from a battle's member list to the co-op history reloads the history") {
    for (const bool is_refused : {false, true}) {
        CAPTURE(is_refused);
        HistoryGame game;
        constexpr auto plays = "/coop/questHistory";
        {
            // The block ends the lock before the click below makes the game ask the server again.
            const auto held = game.server.api.LockCalls();
            game.player->coop.history.push_back({60001, 1, true, 65, SystemUtility::GetUnixTime(), "team"});
        }
        if (is_refused) game.server.api.InjectFault({.path = plays, .code = "1002"});
        game.fingers.Click(*game.page->_members->_backButton->_button);
        if (is_refused) game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
        REQUIRE(game.Until([&] { return !game.page->IsBusy(); }));
        // One request is from opening the history and one from going back. A refused request
        // counts as well.
        CHECK(game.server.api.CountRequests(plays) == 2);
        // The reloaded list has the added battle as its second item. After a refusal, the list
        // from before stays, with 1 item.
        CHECK(game.page->_scrollView->Items().size() == (is_refused ? 1 : 2));
    }
}
