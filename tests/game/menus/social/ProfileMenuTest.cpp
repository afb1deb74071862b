/*
 * Changes the name, title and favourite style in the profile menu, and checks that the client ends
 * up with what the server has stored. The fixture fills the account, reloads the client and opens
 * the menu in its constructor, so a test begins with the profile card on screen. Name changes are
 * sent while the menu stays usable, so tests poll the server's account instead of expecting the
 * result right after a click. Some tests inject faults into the server to delay, refuse or lose an
 * answer.
 */
#include "engine/device/LocalDevice.h"
#include "game/core/MenuScene.h"
#include "game/menus/social/ProfileMenuFavoriteStyleChange.h"
#include "game/menus/social/ProfileMenuScene.h"
#include "game/menus/social/ProfileMenuTitleChange.h"
#include "game/ui/BackButton.h"
#include "game/ui/FilterPopup.h"
#include "game/ui/InputWindow.h"
#include "game/ui/SortFilterButtons.h"
#include "game/ui/SortPopup.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

struct Profile : Game {
    // The title is a parameter because the menu is already loaded when the constructor ends. A
    // test that set the title afterwards would be too late for the card.
    explicit Profile(int title = 17000001) : player(NewPlayer(*this)) {
        UseMasterContent({"StyleMaster", "HonourMaster", "ChallengeMaster", "ChallengeRewardMaster",
                          "ChallengeConditionsMaster", "PlayerRankMaster"});
        player.info.userData.userName = "ハル";
        // The player owns the first, second and fifth title. Tests use the third and fourth as
        // titles that haven't been earned.
        player.info.titleList = {17000001, 17000002, 17000005};
        player.info.userData.titleId = title;
        player.info.userData.favoriteStyleId = 1001;
        Refresh(*this);
        MenuManager::instance()->Open(MenuScene::Profile);
        REQUIRE(Until(
            [] { return Find<ProfileMenuScene>() && Find<ProfileMenuScene>()->_id_label->text != ""; }));
        StepFrames(40);
        menu = Find<ProfileMenuScene>();
    }
    // Lets a fixed number of frames pass, but doesn't wait for requests. Tests that depend on the
    // server's answer wait for it separately.
    void Press(const CustomButton& button) {
        fingers.Click(button);
        StepFrames(40);
    }
    void Rename(const std::string& name) {
        fingers.Click(*menu->_name_button);
        auto& popup = WaitForWindow<InputWindow>();
        popup._input_field->SetText(name);
        fingers.Click(*popup._button2);
        // Waits until the menu accepts input again, not until the server has answered. A refusal
        // or a lost reply therefore shows its window only after this method has been called.
        REQUIRE(Until([&] { return !menu->IsBusy(); }));
        StepFrames(10);
    }
    // Checks that the card shows the server's profile once all requests are done.
    void CheckCard() {
        // `known` refers to the live account, so each attempt compares with the server's latest
        // values.
        const auto& known = player.info.userData;
        CHECK(Until([&] {
            const auto& shown = PlayerData().user;
            return shown.user_name == known.userName && shown.title_id == known.titleId &&
                   shown.favorite_style_id == known.favoriteStyleId &&
                   (!menu || menu->_name_label->text == known.userName);
        }));
    }

    localserver::PlayerAccount& player;
    // Becomes empty when the menu is destroyed, which tests use to see that it has closed.
    Ref<ProfileMenuScene> menu;
};

}

TEST_CASE("after the player enters a new name, the profile card shows the name that the server has stored") {
    Profile game;
    // The name is typed as "Ren 1" in ordinary characters, but it is stored with full-width
    // letters, digit and space. The card must show the stored form.
    std::string expected = "Ｒｅｎ　１";
    SUBCASE("the server accepts the name") { game.Rename("Ren 1"); }
    SUBCASE("the name is changed twice") {
        game.Rename("Sora");
        game.Rename("Ren 1");
    }
    SUBCASE("the name is changed twice, and the menu is closed immediately") {
        // The delay keeps a name request unfinished while the next name is entered and the menu
        // closes. The last name must still be the one that remains.
        game.server.api.InjectFault({.path = "/profile/update/name", .delay = 1});
        game.Rename("Sora");
        game.Rename("Ren 1");
        game.Press(*game.menu->_backButton->_button);
        CHECK(game.Until([&] { return !game.menu; }));
    }
    SUBCASE("the server refuses the new name") {
        game.server.api.InjectFault({.path = "/profile/update/name", .code = "1002"});
        game.Rename("Ren 1");
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
        // After a refusal, the name set by the fixture must still be there.
        expected = "ハル";
    }
    SUBCASE("the server's reply is lost, and the game sends the new name again") {
        game.server.api.InjectFault({.path = "/profile/update/name", .cut = 0});
        game.Rename("Ren 1");
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    }
    CHECK(game.Until([&] {
        // Holds back the server's calls while the account is read, so the name can't change during
        // the comparison. The lock is released after each attempt, which lets the server go on.
        const auto held = game.server.api.LockCalls();
        return game.player.info.userData.userName == expected;
    }));
    game.CheckCard();
}

TEST_CASE("the list of player titles opens even if the conditions for earning titles can't be loaded") {
    // None of these missions gives the title that the player has.
    Profile game(17000005);
    // Replaces the rows before the title list is opened for the first time. They offer only the
    // titles 17000001 to 17000003, so 17000005 has no entry.
    SetMasterRows("ChallengeRewardMaster",
                  "challengeRewardId,challengeId,itemId,itemType\n"
                  "1,100101,17000001,17\n2,100102,17000002,17\n3,100103,17000003,17\n");
    auto& titles = *game.menu->_title_change;
    game.server.api.InjectFault({.path = "/challenge/list", .code = "1002"});
    game.fingers.Click(*game.menu->_title_button);
    // Closes the error window about the conditions. The list must open afterwards all the same.
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
    REQUIRE(game.Until([&] { return titles.IsActive(); }));
    game.StepFrames(40);
    // With no entry for the player's title, nothing is selected, which the index -1 stands for.
    CHECK(titles._title_scroll_view->CursorIndex() == -1);
    CHECK(titles._progress_label->text == "達成済み");
    // The third entry is the title 17000003, which the player doesn't own. It can be looked at but
    // not chosen, and no progress is shown because the conditions are missing.
    game.Press(*titles._title_scroll_view->CellAt(2)->_button);
    CHECK_FALSE(titles._progress->IsActive());
    CHECK_FALSE(titles._decision_button->interactable);
}

TEST_CASE("if no player title is selected, a hint asks the player to select a title") {
    // The value 0 matches no title in the list, so the list opens without a selection.
    Profile game(0);
    game.Press(*game.menu->_title_button);
    const auto& titles = *game.menu->_title_change;
    REQUIRE(game.Until([&] { return titles.IsActive(); }));
    CHECK(titles._conditions_text->text == "称号を選ぶと、獲得条件を確認できます。");
    CHECK_FALSE(titles._decision_button->interactable);
}

TEST_CASE("the list of player titles opens at the top") {
    // The player has the title 17000005, which is in the second row. The list must still open at the top.
    Profile game(17000005);
    const auto& titles = *game.menu->_title_change;
    auto& list = *titles._title_scroll_view->_scroller;
    game.Press(*game.menu->_title_button);
    REQUIRE(game.Until([&] { return titles.IsActive(); }));
    game.StepFrames(40);
    list.SetScrollPosition(list.ScrollSize());
    // Makes sure that the list really was scrolled down, since otherwise the check after reopening
    // would prove nothing.
    REQUIRE(list.ScrollPosition() > 0);
    game.Press(*titles._backButton->_button);
    game.Press(*game.menu->_title_button);
    CHECK(list.ScrollPosition() == 0);
    // Indices start at 0, so the fifth title has index 4. It stays selected although the list
    // isn't scrolled to it.
    CHECK(titles._title_scroll_view->CursorIndex() == 4);
}

TEST_CASE("the player's favourite character style changes only if the player confirms the choice") {
    Profile game;
    ProfileMenuScene& menu = *game.menu;
    auto& styles = *menu._favorite_style_change;
    game.Press(*menu._favorite_button);
    const int favorite = PlayerData().user.favorite_style_id;
    CHECK(styles._scroll_view->Current()->sortStyleId == favorite);
    // Picks whichever of the first two entries isn't selected, so that the choice is a real
    // change. This needs at least two styles in the list.
    const int other = styles._scroll_view->CursorIndex() == 0 ? 1 : 0;
    const int wanted = styles._scroll_view->Items().at(size_t(other)).sortStyleId;
    SUBCASE("the player confirms the choice") {
        game.Press(*styles._scroll_view->CellAt(other)->_button);
        game.Press(*styles._change_button);
        CHECK(game.Until([&] {
            const auto held = game.server.api.LockCalls();
            return game.player.info.userData.favoriteStyleId == wanted;
        }));
    }
    SUBCASE("the player cancels the choice") {
        game.Press(*styles._scroll_view->CellAt(other)->_button);
        game.Press(*styles._backButton->_button);
        // Selecting a style must not change anything until the change button is pressed.
        CHECK(PlayerData().user.favorite_style_id == favorite);
    }
    game.Press(*menu._title_button);
    auto& titles = *menu._title_change;
    REQUIRE(game.Until([&] { return titles.IsActive(); }));
    game.StepFrames(40);
    // The list also contains titles that the player hasn't earned: 11 entries, of which the player
    // owns 3.
    CHECK(titles._title_scroll_view->Items().size() == 11);
    // The fourth entry isn't owned, so it can't be chosen. The second one is 17000002, which is
    // owned and becomes the new title.
    game.Press(*titles._title_scroll_view->CellAt(3)->_button);
    CHECK_FALSE(titles._decision_button->interactable);
    game.Press(*titles._title_scroll_view->CellAt(1)->_button);
    game.Press(*titles._decision_button);
    CHECK(game.Until([&] {
        const auto held = game.server.api.LockCalls();
        return game.player.info.userData.titleId == 17000002;
    }));
    game.Press(*menu._id_button);
    CHECK(LocalDevice::Clipboard() == std::to_string(game.player.info.userData.friendCode));
    // Runs after both subcases, so it compares the new title together with either the changed or
    // the unchanged favourite style.
    game.CheckCard();
}

TEST_CASE("the player can sort and filter the character styles while choosing a favourite") {
    Profile game;
    auto& styles = *game.menu->_favorite_style_change;
    game.Press(*game.menu->_favorite_button);
    // Both pop-ups are confirmed without changing a setting. The test shows that each one opens,
    // closes and leaves the style list ready for input.
    game.fingers.Click(*styles._sort_filter_buttons->GetSortButton());
    game.Press(*game.WaitForWindow<SortPopup>()._okButton);
    game.fingers.Click(*styles._sort_filter_buttons->GetFilterButton());
    game.Press(*game.WaitForWindow<FilterPopup>()._okButton);
    CHECK_FALSE(styles.IsBusy());
}
