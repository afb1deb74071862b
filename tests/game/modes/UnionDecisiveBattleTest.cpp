/*
 * Drives the union event's menus from end to end, with clicks, keys and gamepad buttons, against a
 * local server whose account data the tests read and edit directly. UnionGame starts on the home
 * screen and moves the clock between the dates of a contest, while Preparing goes straight to the
 * page where battles are prepared. A typical test sets the time or the account first, then lets
 * the menu load its data, and at last compares what the menu shows with what the client and the
 * server hold. Changes to the account or the clock therefore have to come before the step that
 * sends the request. The table of failing actions runs each action against several kinds of
 * failure, and the tests at the end check texts and numbers without opening the menu.
 */
#include "engine/http/Http.h"
#include "game/core/LocalizeManager.h"
#include "game/core/MenuScene.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/PageCursor.h"
#include "game/menus/home/ContentEventSelectPopup.h"
#include "game/menus/home/HomeContentMenu.h"
#include "game/menus/shop/GemShopMenuScene.h"
#include "game/menus/shop/ShopMenuScene.h"
#include "game/modes/auto-battle/TeamConflictBattleResultUI.h"
#include "game/modes/team-conflict/EventTeamConflictStaminaAndGem.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyFormationTop.h"
#include "game/modes/team-editor/FormationRow.h"
#include "game/modes/team-editor/TeamEditor.h"
#include "game/modes/union/StaminaPurchasePopup.h"
#include "game/modes/union/UnionDecisiveBattleFinalMenu.h"
#include "game/modes/union/UnionDecisiveBattleMenu.h"
#include "game/modes/union/UnionDecisiveBattleMenuInitParameter.h"
#include "game/modes/union/UnionDecisiveBattlePrepareMenu.h"
#include "game/modes/union/UnionDecisiveBattleResultAnnouncement.h"
#include "game/modes/union/UnionDecisiveBattleResultMenu.h"
#include "game/modes/union/UnionDecisiveBattleSelectTeamMenu.h"
#include "game/modes/union/UnionDecisiveBattleTeamCopyPopup.h"
#include "game/modes/union/UnionDecisiveBattleTopMenu.h"
#include "game/modes/union/UnionDecisiveBattleWindows.h"
#include "game/modes/union/UnionThemes.h"
#include "game/net/api/APIUtility.h"
#include "game/net/api/EquipmentAPI.h"
#include "game/net/api/TeamStruggleAPI.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/BackButton.h"
#include "game/ui/Badge.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/EventBonusBadge.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsWindow.h"
#include "game/ui/Toast.h"
#include "localserver/MasterFiles.h"
#include "tests/support/HomePlayer.h"
#include "tests/support/Pad.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"
#include "tests/support/Replies.h"
#include "tests/support/TeamEditing.h"

using namespace solvane;
using namespace solvane::ClientAPI;

namespace {

// The same number is also the item id of the coins that the event pays out, which is why the
// reward checks below pass it to GetItemNum and Count.
constexpr int unionEvent = 4000003;
// The ids of two unions that compete in contest 2. The player joins `melon`.
constexpr int yakisoba = 3, melon = 4;

// Loads all master tables except the table of gachas, so that the home screen doesn't advertise gachas.
void UseTablesWithoutGachas() {
    UseAllMasterContent();
    // The text holds just the header line, so the table has its column but no rows. It replaces
    // the table loaded by the line before, so the order matters.
    SetMasterRows("GachaTopMaster", "gachaTopId\n");
}

// The dates of one contest as the master data gives them, in Japanese time. From `shown` on a
// player can choose a union, and from `opens` until `closes` battles can be fought. Each date text
// must be readable, because the result of ReadDate is dereferenced without a check.
struct Contest {
    explicit Contest(int group) {
        const auto row = MasterDataAccessor::instance()->GetUnionStruggleThemaPeriodMasterData(group);
        shown = *ReadDate(row->intervalDate);
        opens = *ReadDate(row->openDate);
        closes = *ReadDate(row->closeDate);
    }
    DateTime shown, opens, closes;
};

// Plays the event from the home screen. Several methods stop the test with REQUIRE when a screen
// doesn't come up, so a failure is reported at the step that got stuck and not in a later check.
struct UnionGame : HomePlayer {
    UnionGame() {
        UseTablesWithoutGachas();
        // All gems are free ones, so a test can compare the client's total of paid and free gems
        // with freeStone alone.
        player.info.stone = {.paidStone = 0, .freeStone = 100};
        Refresh(game);
    }
    // Takes Japanese time, like the dates of Contest. The recorded login moves together with the
    // clock, as it would otherwise stay on the earlier day after a jump over several hours.
    void ItIs(DateTime time) {
        GoToTime(game, FromJapanTime(time));
        PlayerData().SetResLoginUtcTime(FromJapanTime(time));
        Refresh(game);
    }
    // Looks the menu up anew on each call, because leaving and entering the event creates another
    // menu. It may be called only while a menu exists, since the pointer isn't checked.
    static UnionDecisiveBattleMenu& Menu() { return *Game::Find<UnionDecisiveBattleMenu>(); }
    // The screen is calm when it accepts input, no fade is running and no request is waiting for
    // its reply. One of these alone isn't enough, as a page can accept input while its data is
    // still loading.
    static bool IsCalm() {
        return CustomButton::InputEnabled() && UIManager::instance()->GetFadeState() == Fade::State::Idle &&
               !ClientAPIManager::instance()->isRequestExist();
    }
    // Waits until the menu can be used.
    void Settle() {
        // The wait is done twice with 60 frames between, because a menu that is calm for a moment
        // can still start a fade or a request in the next frames. The second wait catches those.
        REQUIRE(game.Until([] { return Game::Find<UnionDecisiveBattleMenu>() && IsCalm(); }));
        game.StepFrames(60);
        REQUIRE(game.Until([] { return IsCalm(); }));
    }
    // Goes to the event's menu directly, without the home screen's pop-up. It waits only for a
    // calm menu and closes no windows, so reward windows are still open for the caller to click.
    void Open(UnionDecisiveBattleMenuInitParameter parameter = {}) {
        MenuManager::instance()->Open(MenuScene::EventUnionConflict, {},
                                      std::make_shared<UnionDecisiveBattleMenuInitParameter>(parameter));
        Settle();
    }
    // The 30 frames let the control react, but don't wait for a server reply. After a click that
    // sends a request, callers add Settle or wait for the next window.
    void Click(const Behaviour& control) {
        game.fingers.Click(control);
        game.StepFrames(30);
    }
    // On the home screen, opens the pop-up that lists the events.
    void ShowEvents() {
        // Each pass does at most one click and returns false, so the next pass looks at the screen
        // that the click led to. The checks go from the last screen to the first: the pop-up, then
        // the menu with the list of contents, then the home screen's button. It can thus start
        // from any of the three.
        REQUIRE(game.Until([&] {
            if (!CustomButton::InputEnabled()) return false;
            if (Game::Find<ContentEventSelectPopup>()) return true;
            if (const auto* contents = Game::Find<HomeContentMenu>())
                game.fingers.Click(*contents->_content_list_button_cell_list.at(3)->_content_badge_button);
            else if (const auto* home = Game::Find<HomeScene>(); home && home->IsIdle())
                game.fingers.Click(*home->_contentButton);
            return false;
        }));
    }
    // Finds the event by the text on its banner, not by its position. It returns right after the
    // click, so that the failure tests can act while the request is still on its way. If no banner
    // matches, nothing is clicked and the caller's next wait fails.
    void ChooseEvent() {
        for (const auto& one : game.WaitForWindow<ContentEventSelectPopup>()
                                   .object()
                                   .GetAllInChildren<ContentEventSelectBannerItem>())
            if (one->_nameLabel->text == "連合決戦") game.fingers.Click(*one->_button);
    }
    void Enter() {
        ShowEvents();
        ChooseEvent();
        Settle();
    }
    // Leaves the menu from any of its pages, as a player would.
    bool Leave() {
        // Each pass answers one window or presses the back key once, and the result is true when
        // the screen is calm without the menu. On a timeout it returns false, so the caller has to
        // check the result.
        return game.Until(
            [&] {
                if (!CustomButton::InputEnabled()) return false;
                // An open window is answered before IsCalm is asked. A window that appears while a
                // request is still pending would otherwise block the loop until the timeout.
                if (const auto* window = Game::Find<CommonWindow>()) {
                    // The second button wins if the window has one. After a lost reply that is the
                    // button that sends the request again.
                    game.fingers.Click(window->_button2->IsActive() ? *window->_button2 : *window->_button1);
                    return false;
                }
                if (!IsCalm()) return false;
                if (!Game::Find<UnionDecisiveBattleMenu>()) return true;
                PressKey(game, "<Keyboard>/escape");
                return false;
            },
            30);
    }
    // Needs the page for choosing a union to be open. On a first visit the tips cover this page,
    // so they are paged through until their close button appears. Afterwards the top page is ready
    // to use.
    void Join(int theme) {
        if (const auto* tips = Game::Find<TipsWindow>()) {
            while (Game::Find<TipsWindow>())
                Click(tips->_close_button->IsActive() ? *tips->_close_button : *tips->_next_button);
        }
        const auto& page = *Menu()._selectTeamMenu;
        // The unions are listed in the order of their ids, starting with `yakisoba`. For `melon`
        // the index is 4 - 3 = 1, the second entry.
        Click(*page._teamDatas.at(size_t(theme - yakisoba))->_themeButton);
        Click(*page._OkButton);
        Click(*game.WaitForWindow<UnionDecisiveBattleDetermine>()._screenButton);
        Settle();
    }
    // Chooses an opponent an hour before the contest ends.
    void PrepareLastBattle() {
        ItIs(Contest(2).closes.AddHours(-1));
        MarkHomeVisited();
        EnterHome();
        Enter();
        Join(melon);
        Click(*Menu()._topMenu->_teamStruggleButton);
        // Clicking an opponent opens the final page, so callers can go on with its start button at
        // once.
        Click(*Menu()._prepareMenu->_scroller->CellAt(0)->_button);
    }
    // The announcement has two parts in the same window. Each must reach its looping animation and
    // show its label before a click moves on, so a click that comes too early would be lost or
    // hide a missing part.
    void HearsWhoHasWon() {
        auto& end = game.WaitForWindow<UnionDecisiveBattleResultAnnouncement>();
        for (int i = 0; i < 2; ++i) {
            REQUIRE(game.Until([&] { return end._screenButtonLabel->IsActive(); }));
            CHECK(end._animationPlayer->isPlaying("Loop"));
            Click(*end._screenButton);
        }
        // The event's own music has to come back after the announcement. The check waits for it,
        // as the change doesn't have to happen in the frame of the last click.
        CHECK(
            game.Until([] { return SoundManager::instance()->GetPlayingInfo().cueName == "sv_bgm_kousou"; }));
    }
    // The points come from the reply that the menu loaded last, not from the server's current
    // state. The union must be in that list, because the result of the search isn't compared with
    // the end.
    static int64_t PointsOf(int theme) {
        const auto& points = Menu().Info().themaPointList;
        return std::ranges::find(points, theme, &ThemaPoint::themaId)->point;
    }
};

}

// The stages below build on each other: they share one account, and each begins where the previous
// one left the menu, the coins and the clock. A stage can't be moved or removed without looking at
// the later checks.
TEST_CASE("a union event can be played from the choice of a union to the final result") {
    UnionGame at;
    Game& game = at.game;
    const Contest now(2), last(3);
    // Another player on the same server.
    Game elsewhere;
    // The second client is pointed at the first game's server, so both players have accounts there
    // and can add points to the same union. Account 0 is this test's player and account 1 is the
    // other one.
    TrustCertificate(game.server.Certificate());
    ApiSettings::SetHost(game.server.Environment()["GAME_API_HOST"]);
    NewPlayer(elsewhere, game.server);
    // Calls such as MenuManager::instance() have to reach the first game again after the second
    // one was set up. Below, each change of player is likewise done with MakeCurrent before any of
    // that player's requests.
    game.engine.MakeCurrent();
    const auto account = [&](size_t number) -> auto& { return game.server.accounts.All().at(number); };
    // This is a function and not a reference, because the menu is closed and created again many
    // times in this test and a reference would dangle.
    const auto top = [&]() -> const UnionDecisiveBattleTopMenu& { return *at.Menu()._topMenu; };

    // If the player goes back without choosing a union, the menu must close.
    at.ItIs(now.shown.AddHours(2));
    at.MarkHomeVisited();
    at.EnterHome();
    at.Enter();
    CHECK(Game::Find<TipsWindow>());
    CHECK(at.Menu()._selectTeamMenu->IsActive());
    CHECK_FALSE(at.Menu()._top->IsActive());
    CHECK(at.Menu()._preiod->IsActive());
    while (const auto* tips = Game::Find<TipsWindow>())
        at.Click(tips->_close_button->IsActive() ? *tips->_close_button : *tips->_next_button);
    at.Click(*at.Menu()._selectTeamMenu->_teamDatas.at(0)->_themeButton);
    // The key must neither close the page nor lose the player's place: the cursor stays on the
    // union that was clicked just before.
    PressKey(game, "<Keyboard>/backspace");
    game.StepFrames(10);
    CHECK(at.Menu()._selectTeamMenu->IsActive());
    CHECK(at.Menu()._selectTeamMenu->object().GetRequired<PageCursor>().Focused() ==
          &at.Menu()._selectTeamMenu->_teamDatas.at(0)->_themeButton->object());
    at.Click(*at.Menu()._selectTeamMenu->_backButton->_button);
    REQUIRE(game.Until([] { return !Game::Find<UnionDecisiveBattleMenu>(); }));

    // The player joins a union before the battles begin.
    at.Enter();
    at.Join(melon);
    CHECK(at.Menu().Info().themaId == melon);
    CHECK(top()._intervalObject->IsActive());
    // Before the battles open, the button for battles must do nothing, so the preparation page
    // stays closed.
    at.Click(*top()._teamStruggleButton);
    CHECK_FALSE(at.Menu()._prepareMenu->IsActive());
    REQUIRE(at.Leave());

    // Once the event's battles are open, the player can choose an opponent and the difficulty.
    at.ItIs(now.opens.AddHours(1));
    at.Enter();
    CHECK_FALSE(top()._intervalObject->IsActive());
    CHECK(top()._scroller->Items().size() == 4);
    // Returns the object that the menu's cursor is on after a key press. The ten frames give the
    // cursor time to move.
    const auto framed_after = [&](const char* key) {
        PressKey(game, key);
        game.StepFrames(10);
        return at.Menu().object().GetRequired<PageCursor>().Focused();
    };
    CHECK(framed_after("<Keyboard>/downArrow") == &top()._teamStruggleButton->object());
    CHECK(framed_after("<Keyboard>/upArrow")->GetInParents<ItemListBase>());
    // The next tab's page has nothing to select, so the cursor is on the tab itself.
    CHECK(framed_after("<Keyboard>/r") == &top()._tabBer->GetTabCell(1)->GetButton()->object());
    PressKey(game, "<Keyboard>/j");
    at.Click(*top()._teamStruggleButton);
    const auto& preparation = *at.Menu()._prepareMenu;
    // Opponents start at difficulty 2 and this button moves to the next one, so one click gives
    // the strength 3 that is checked below.
    at.Click(*preparation._scroller->CellAt(1)->_sideButton);
    at.Click(*preparation._scroller->CellAt(1)->_button);
    // Clicking the opponent is what fills this client-side data, from which the battle is started
    // later. It must hold the chosen opponent, the difficulty and all five positions of the team.
    const UnionStruggleParameter& chosen = PlayerData().union_struggle_data;
    CHECK(chosen.strength == 3);
    CHECK(chosen.opponentInfo.playerId == at.Menu().Info().opponentList.at(1).playerId);
    CHECK(chosen.playerParty.detailList.size() == 5);
    REQUIRE(preparation._finalMenu->IsActive());

    // Another player and this test's player each win a battle for the same union. Then this test's player
    // returns from the battle.
    const int64_t before = at.PointsOf(melon);
    // Wins a battle by requests alone, without the battle scene. The information is asked for
    // first because it supplies the team and the opponent, and the start has to be sent before the
    // end.
    const auto fights = [&](Game& player) {
        const auto info = Call(player, NewRequest<UnionStruggleGetInfoAPI>(unionEvent));
        REQUIRE(info);
        UnionStruggleParameter battle;
        battle.SetThemeId(melon);
        battle.SetPlayerParty(info->partyDataList.at(0));
        battle.SetOpponentInfo(info->opponentList.at(1));
        battle.SetStrength(3);
        REQUIRE(Call(player, NewRequest<UnionStruggleStartBattleAPI>(battle)));
        REQUIRE(Call(player, NewRequest<UnionStruggleEndBattleAPI>(
                                 melon, 1, 5, std::vector<BattleDamageDealtSp>{}, 90, 60)));
    };
    elsewhere.engine.MakeCurrent();
    // The second player has to load the event and join the union before it can fight for it.
    REQUIRE(Call(elsewhere, NewRequest<UnionStruggleGetInfoAPI>(unionEvent)));
    REQUIRE(Call(elsewhere, NewRequest<UnionStruggleTeamSelectAPI>(melon)));
    fights(elsewhere);
    // The name is changed directly in the server's account, before the first client loads its data
    // again and with it the list of members.
    account(1).info.userData.userName = "<size=9>Mio";
    game.engine.MakeCurrent();
    fights(game);
    // This flag stands for a return from a union battle. The home screen reacts by opening the
    // union menu on its preparation page and clears the flag, so that a later visit to the home
    // screen stays there.
    at.temp.is_union_conflict = true;
    at.EnterHome();
    at.Settle();
    CHECK_FALSE(at.temp.is_union_conflict);
    REQUIRE(game.Until([&] { return at.Menu()._prepareMenu->IsActive(); }));
    at.Settle();
    // The period of the contest belongs to the top page, so it is hidden during preparation and
    // visible again after the way back.
    CHECK_FALSE(at.Menu()._preiod->IsActive());
    at.Click(*at.Menu()._prepareMenu->_backButton->_button);
    REQUIRE(at.Menu()._top->IsActive());
    CHECK(at.Menu()._preiod->IsActive());
    // Both battles were equal and each brought 300 points, so the union gains 2 * 300 = 600, while
    // the player's own score in the next line is just 300.
    CHECK(at.PointsOf(melon) == before + 600);
    CHECK(top()._fameScore->text == "300");
    // The opponent at index 1 is the one that was beaten above.
    CHECK(top()._scroller->Items().at(1).isDestroy);
    CHECK(at.Menu().Info().teamMemberList.size() == 4);
    // The other player's name contains a text tag, which must be shown as plain text.
    at.Click(*top()._tabBer->GetTabCell(2)->GetButton());
    // The tabs share one scroller, so the same list that held the opponents now holds the members
    // of the union.
    const auto& members = top()._scroller->Items();
    const auto other =
        std::ranges::find(members, "<size=9>Mio", &UnionDecisiveBattleOpponentCellData::userName);
    REQUIRE(other != members.end());
    const auto cell = top()._scroller->CellAt(int(other - members.begin()));
    // The tag has 8 characters and the name 3, which makes 11 visible ones. If the tag were
    // applied as formatting, the label would show only 3.
    CHECK(static_cast<UnionDecisiveBattleOpponentCell&>(*cell)._userName->CharacterCount() == 11);
    REQUIRE(at.Leave());
    const auto& contents = game.WaitForWindow<HomeContentMenu>();
    game.StepFrames(10);
    // After the event is left, the cursor is back on the entry that led to it, so a player without
    // a pointer can go on from there.
    CHECK(contents.object().GetRequired<PageCursor>().Focused() ==
          &contents._content_list_button_cell_list.at(3)->_content_badge_button->object());

    // On the next day, the player is rewarded for the battle.
    at.ItIs(now.opens.AddHours(25));
    // The coins have to be counted before the menu opens, because opening it is what brings the
    // reward for the day before.
    const int coins = SystemUtility::GetItemNum(unionEvent);
    at.Open();
    auto& day = game.WaitForWindow<UnionDecisiveBattleReceiveReward>();
    CHECK(day._scoreIncrease->text != "(+0)");
    CHECK(SystemUtility::GetItemNum(unionEvent) == coins + 200);
    // The server's account must have gained the same 200 coins as the client. A difference would
    // mean that the client only displays the reward.
    CHECK(account(0).Count(unionEvent) == coins + 200);
    at.Click(*day._screenButton);
    at.Settle();
    REQUIRE(at.Leave());

    // The contest ends, and the union with the most points wins.
    at.ItIs(now.closes.AddSeconds(10));
    // The other player belongs to `melon`, so this score decides the contest for that union, which
    // the list of results must name further below. It is set before the menu loads the result.
    account(1).unionSeason.scores[2] = 1'000'000;
    at.Open();
    // The windows come in a fixed order: the reward for the last day, the announcement of the
    // winner, then the reward for the contest.
    at.Click(*game.WaitForWindow<UnionDecisiveBattleReceiveReward>()._screenButton);
    at.HearsWhoHasWon();
    at.Click(*game.WaitForWindow<UnionDecisiveBattleResultReward>()._screenButton);
    at.Settle();
    constexpr int title = 17000006;
    // Exactly one entry is expected, so a title that is missing and a title that is added twice
    // both fail.
    CHECK(std::ranges::count(PlayerData().title, title) == 1);
    CHECK(top()._intervalObject->IsActive());
    REQUIRE(at.Leave());
    at.Open();
    // The result is announced once. A second visit after the same contest must go straight to the
    // top page.
    CHECK_FALSE(Game::Find<UnionDecisiveBattleResultAnnouncement>());
    REQUIRE(at.Leave());

    // Before the last contest, the player chooses a union again.
    at.ItIs(last.shown.AddHours(1));
    at.Enter();
    at.Click(*at.Menu()._selectTeamMenu->_teamDatas.at(1)->_themeButton);
    at.Click(*at.Menu()._selectTeamMenu->_OkButton);
    at.Click(*game.WaitForWindow<UnionDecisiveBattleDetermine>()._screenButton);
    at.Settle();
    at.Click(*top()._resultButton);
    const auto& contests = at.Menu()._resultMenu->_scroll->Items();
    // The contests are listed in order from index 0, so contest 2 is at index 1. Contest 3 at
    // index 2 hasn't been decided yet and has no winner.
    REQUIRE(contests.size() == 3);
    REQUIRE(contests[1].Winner());
    CHECK(contests[1].Winner()->themeId == melon);
    // This marks the winner as the union that the player had joined in that contest, which is a
    // different thing from having won.
    CHECK(contests[1].Winner()->isSelected);
    CHECK_FALSE(contests[2].Winner());
    at.Click(*at.Menu()._resultMenu->_tipsButton->_button);
    game.WaitForWindow<TipsWindow>();
    REQUIRE(at.Leave());
    at.ItIs(last.closes.AddSeconds(10));
    at.Open();
    // The player fought no battle in this contest, so the announcement is expected without a daily
    // reward window before it.
    at.HearsWhoHasWon();
    at.Settle();
    CHECK(top()._intervalObject->IsActive());
    CHECK(at.Leave());
}

TEST_CASE("with a gamepad, the union menus keep the cursor and scroll position of earlier visits") {
    UnionGame at;
    Game& game = at.game;
    // A day after the contest has opened, one of the unions already leads.
    at.ItIs(Contest(2).opens.AddHours(25));
    at.MarkHomeVisited();
    at.EnterHome();
    at.Enter();
    Pad pad(game);
    at.Join(melon);
    const UnionDecisiveBattleMenu& menu = at.Menu();
    const UnionDecisiveBattleTopMenu& top = *menu._topMenu;
    const auto focused = [](const MenuPage& page) {
        return page.object().GetRequired<PageCursor>().Focused();
    };
    // Waits until the menu is calm again. Where something short has to be observed, the test calls
    // pad.Press directly instead.
    const auto press = [&](const char* button) {
        pad.Press(button);
        game.StepFrames(30);
        at.Settle();
    };
    CHECK(focused(menu) == &top._teamStruggleButton->object());
    // The short text of the period ends with this word, while the detailed one must leave it out.
    CHECK(menu._preiod->text.ends_with("開催"));
    CHECK(menu._detailPreiod->text.find("開催") == std::string::npos);

    // On the first visit to the preparation, the cursor is on the button for the team's members. On the next
    // visit it is on the control that had it last.
    const UnionDecisiveBattlePrepareMenu& preparation = *menu._prepareMenu;
    press("buttonSouth");
    CHECK(focused(preparation) == &preparation._selectMemberButton->object());
    // One step down leads from the button for members to the button for abilities. Leaving the
    // page there and returning shows that the page itself remembers the position.
    press("dpad/down");
    press("buttonEast");
    press("buttonSouth");
    CHECK(focused(preparation) == &preparation._selectAbilityButton->object());
    press("buttonEast");

    const UnionDecisiveBattleResultMenu& results = *menu._resultMenu;
    const auto position = [&] { return results._scroll->_scroller->ScrollPosition(); };
    press("buttonNorth");
    CHECK(position() == 0);
    press("rightStick/down");
    const float left_at = position();
    // The list must really have moved. With a position of 0 the comparison after the second visit
    // would pass even if nothing were remembered.
    CHECK(left_at > 0);
    // The helper `press` would wait for a calm menu, and by then the animations checked below
    // could be over. So the test stops at the first frame in which the top page is active.
    pad.Press("buttonEast");
    REQUIRE(game.Until([&] { return top.IsActive(); }));
    CHECK(top._sdCharaAnimation->isPlaying("SuperiorityIn"));
    CHECK(std::ranges::any_of(top._unionThemeTeamDataList,
                              [](const auto& team) { return team._teamSuperiority->isPlaying("In"); }));
    at.Settle();
    press("buttonNorth");
    // An exact comparison is intended, since the earlier position has to be restored and not just
    // approximated.
    CHECK(position() == left_at);
    press("buttonEast");

    pad.Press("rightStickPress");
    CHECK(GemShopComesOver(game));
}

namespace {

// The ways in which a request can go wrong. In the first two the connection breaks, in Refused the
// server answers with an error code, and in Late a normal reply arrives after a delay.
NAMED_ENUM(Fate, Unheard, Unanswered, Refused, Late)

localserver::Fault FaultOf(Fate fate, const char* path) {
    localserver::Fault fault{.path = path};
    if (fate == Fate::Refused) fault.code = "1002";
    if (fate == Fate::Late) fault.delay = 0.5;
    if (fate == Fate::Unheard) fault.body = "{}";
    // Neither of the two delivers a usable reply. They differ only in the fixed body that Unheard
    // sets in addition.
    if (fate == Fate::Unheard || fate == Fate::Unanswered) fault.cut = 0;
    return fault;
}

// An action of the player that sends a request. The tests make this request fail, or delay the reply.
struct FailingAction {
    const char *name, *path;
    // `prepare` leads to the screen of the action, and `send` does the action, which sends the request.
    std::function<void(UnionGame&)> prepare, send;
};

// Puts the account back to the state before a union was chosen, but with the tips marked as seen,
// so that no tips window covers the page. It marks a union and leaves the confirming click to the
// action itself.
void OpensWithoutUnion(UnionGame& at) {
    at.player.unionSeason.themaId = 0;
    at.player.unionSeason.tutorialView = true;
    at.Open();
    at.Click(*at.Menu()._selectTeamMenu->_teamDatas.at(1)->_themeButton);
}

void WaitsForBattles(UnionGame& at) {
    at.ItIs(Contest(2).opens.AddSeconds(-30));
    at.Open();
}

// The battles begin, and the menu loads its data again.
void SeesBattlesBegin(UnionGame& at) {
    // Moves the clock and the login like ItIs, but without its Refresh, so that the next thing to
    // happen is the menu's own request. The two frames are enough for the menu to notice the new
    // time.
    const int64_t now = FromJapanTime(Contest(2).opens.AddHours(1));
    GoToTime(at.game, now);
    PlayerData().SetResLoginUtcTime(now);
    at.game.StepFrames(2);
}

// A stamina of 3 leaves room for a purchase. One point is added in the pop-up, and the
// confirmation that sends the request is left to the action.
void AsksForStamina(UnionGame& at) {
    at.player.unionSeason.stamina = 3;
    at.Open();
    at.Click(*at.Menu()._staminaAndGem->_staminaButton);
    at.Click(*at.game.WaitForWindow<StaminaPurchasePopup>()._countChangeButtons->_addButton);
}

// The same path appears in several rows because it is requested at different moments: when the
// menu opens, after a union was joined and when the battles begin. A std::function accepts
// pointers to methods of UnionGame as well as functions and lambdas, so the rows can mix them.
const FailingAction failing_actions[] = {
    {"opens the menu", "/event/unionStruggle/getInfo", &UnionGame::ShowEvents, &UnionGame::ChooseEvent},
    {"sees the badge of the shop", "/shop/list", &UnionGame::ShowEvents, &UnionGame::ChooseEvent},
    {"sees the badge of the missions", "/mission/list", &UnionGame::ShowEvents, &UnionGame::ChooseEvent},
    {"has broken off a battle", "/event/unionStruggle/endBattle",
     [](UnionGame& at) {
         // An opponent left in the account means that a battle was started but not ended. Entering
         // the event then makes the client end it first, and this is the request that fails here.
         at.player.unionSeason.opponentId = 1;
         at.ShowEvents();
     },
     &UnionGame::ChooseEvent},
    {"joins a union", "/event/unionStruggle/teamSelect", &OpensWithoutUnion,
     [](UnionGame& at) { at.Click(*at.Menu()._selectTeamMenu->_OkButton); }},
    {"has joined a union", "/event/unionStruggle/getInfo", &OpensWithoutUnion,
     [](UnionGame& at) { at.Click(*at.Menu()._selectTeamMenu->_OkButton); }},
    {"sees the battles begin", "/event/unionStruggle/getInfo", &WaitsForBattles, &SeesBattlesBegin},
    {"buys stamina", "/event/unionStruggle/recoverStamina", &AsksForStamina,
     [](UnionGame& at) { at.Click(*at.game.WaitForWindow<StaminaPurchasePopup>()._button2); }},
};

}

TEST_CASE("with a gamepad, the cursor is on the preparation button after the preparation menu closes") {
    UnionGame at;
    at.MarkHomeVisited();
    at.EnterHome();
    at.Enter();
    at.Join(melon);
    REQUIRE(at.Leave());
    at.temp.is_union_conflict = true;
    // The gamepad is there before the home screen opens the preparation page, so the page comes up
    // with a cursor from the start.
    Pad pad(at.game);
    at.EnterHome();
    REQUIRE(at.game.Until([] {
        const auto* page = Game::Find<UnionDecisiveBattlePrepareMenu>();
        return page && InteractivityOf(page->object()) == Interactivity::Usable;
    }));
    at.Settle();
    // The first button goes one page deeper, the second returns to the preparation and the third
    // closes it. The top page wasn't visited before, so its cursor has no earlier position to fall
    // back on.
    for (const char* button : {"buttonSouth", "buttonEast", "buttonEast"}) {
        pad.Press(button);
        at.Settle();
    }
    CHECK(at.Menu().object().GetRequired<PageCursor>().Focused() ==
          &at.Menu()._topMenu->_teamStruggleButton->object());
}

// Runs all 8 actions with each of the 4 failures, 32 rounds in one session. A round must therefore
// leave nothing behind that disturbs the next one.
TEST_CASE("the player can leave the union menu after any failed request") {
    UnionGame at;
    Game& game = at.game;
    at.ItIs(Contest(2).opens.AddHours(1));
    at.MarkHomeVisited();
    at.EnterHome();
    at.Enter();
    at.Join(melon);
    REQUIRE(at.Leave());
    const localserver::PlayerAccount kept = at.player;
    for (const FailingAction& action : failing_actions) {
        for (const Fate fate : {Fate::Unheard, Fate::Unanswered, Fate::Refused, Fate::Late}) {
            CAPTURE(action.name);
            CAPTURE(EnumName(fate));
            // Undoes what the previous round changed in the account, such as bought stamina, spent
            // gems or a missing union. The clock isn't reset, but the actions that move it end an
            // hour after the opening, which is also where this test starts.
            at.player.info = kept.info;
            at.player.unionSeason = kept.unionSeason;
            Refresh(game);
            action.prepare(at);
            // The fault is set after the preparation, because some preparations open the menu and
            // send a request to the same path. That request would otherwise fail in place of the
            // tested one.
            game.server.api.InjectFault(FaultOf(fate, action.path));
            action.send(at);
            // The server's answer is delayed. Meanwhile, an impatient player presses the back key.
            if (fate == Fate::Late)
                for (int i = 0; i < 5 && Game::Find<UnionDecisiveBattleMenu>(); ++i)
                    PressKey(game, "<Keyboard>/escape");
            REQUIRE(at.Leave());
            // The player had to get out while the fault was still set. It is removed now, as
            // opening the menu below needs proper replies.
            game.server.api.ClearFaults();
            // Whether or not the purchase went through on the server, the client must show the
            // gems that the account really has. There are no paid gems here, so the free ones are
            // the total.
            CHECK(SystemUtility::GetGemNumPaidAndFree() == at.player.info.stone.freeStone);
            // Opening the menu again loads the server's state. Even when a reply was lost after
            // the server had acted, the client must agree with it on the stamina and the union.
            at.Open();
            const auto& known = PlayerData().union_struggle_data;
            CHECK(known.stamina == at.player.unionSeason.stamina);
            CHECK(at.Menu().Info().themaId == at.player.unionSeason.themaId);
            REQUIRE(at.Leave());
        }
    }
}

TEST_CASE("if the connection fails at the start of a union battle, a retry starts the battle") {
    UnionGame at;
    Game& game = at.game;
    at.MarkHomeVisited();
    at.EnterHome();
    at.Enter();
    at.Join(melon);
    at.Click(*at.Menu()._topMenu->_teamStruggleButton);
    // The current scene tells whether the battle has really begun, whereas the menu might just
    // have closed.
    const auto is_fighting = [] {
        return SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_ ==
               SceneManager::Scene::UnionConflict;
    };
    for (const Fate fate : {Fate::Refused, Fate::Unheard, Fate::Late, Fate::Unanswered}) {
        CAPTURE(EnumName(fate));
        // Each round fights the same first opponent, so the list of beaten opponents is emptied to
        // make that opponent available again.
        at.player.unionSeason.beaten.clear();
        const int before = at.player.unionSeason.stamina;
        at.Click(*at.Menu()._prepareMenu->_scroller->CellAt(0)->_button);
        const auto& final_page = *at.Menu()._prepareMenu->_finalMenu;
        REQUIRE(game.Until([&] { return final_page._vs->IsActive(); }));
        // Holds nothing at first, and only the Late round takes the server's lock. It is declared
        // outside the branch so that the lock lasts over the clicks below, and it is released even
        // if a REQUIRE ends the test early.
        std::unique_lock<std::mutex> held;
        if (fate == Fate::Late)
            held = game.server.api.LockCalls();
        else
            game.server.api.InjectFault(FaultOf(fate, "/event/unionStruggle/startBattle"));
        at.Click(*final_page._startButton);
        // A refusal offers no retry. The player confirms the message, is still on the final page
        // and can go back from there, so no battle follows in this round.
        if (fate == Fate::Refused) {
            at.Click(*game.WaitForWindow<CommonWindow>()._button1);
            at.Settle();
            at.Click(*final_page._backButton->_button);
            CHECK_FALSE(final_page.IsActive());
            continue;
        }
        if (fate == Fate::Late) {
            // The server hasn't answered the request to start the battle yet. Meanwhile, the back key and
            // another click on the start button must do nothing.
            PressKey(game, "<Keyboard>/escape");
            at.Click(*final_page._startButton);
            held.unlock();
        } else {
            // The second button sends the request again after the lost reply.
            at.Click(*game.WaitForWindow<CommonWindow>()._button2);
        }
        REQUIRE(game.Until(is_fighting));
        at.Click(*game.WaitForWindow<TeamConflictBattleResultUI>().next_button);
        REQUIRE(game.Until([&] {
            const auto* page = Game::Find<UnionDecisiveBattlePrepareMenu>();
            return page && InteractivityOf(page->object()) == Interactivity::Usable;
        }));
        at.Settle();
        CHECK_FALSE(at.Menu().Info().inBattle);
        // The battle costs one point of stamina even though the request was sent twice in the
        // rounds with a retry. With 15 points before, both the server and the client must hold 14,
        // not 13.
        CHECK(at.player.unionSeason.stamina == before - 1);
        CHECK(PlayerData().union_struggle_data.stamina == before - 1);
    }
    REQUIRE(at.Leave());
    CHECK(game.Until([] { return SoundManager::instance()->GetPlayingInfo().cueName == "sv_bgm_home"; }));
}

TEST_CASE(
    "if a union contest ends during battle preparation, the player chooses a union for the next contest") {
    UnionGame at;
    Game& game = at.game;
    at.PrepareLastBattle();
    // The last battle was prepared an hour before the end, so 24 hours pass on the final page. The
    // contest is over and a new day has begun, which is why a daily reward is due as well.
    at.ItIs(Contest(2).closes.AddHours(23));
    at.Click(*at.Menu()._prepareMenu->_finalMenu->_startButton);
    auto& news = game.WaitForWindow<CommonWindow>();
    CHECK(news._bodyLabel->text.starts_with("この決戦は終了しました。"));
    at.Click(*news._button1);
    at.Settle();
    // Confirming the message closes the final page, but the preparation page stays open. The
    // results come up when the player goes back to the top page.
    CHECK_FALSE(at.Menu()._prepareMenu->_finalMenu->IsActive());
    at.Click(*at.Menu()._prepareMenu->_backButton->_button);
    at.Click(*game.WaitForWindow<UnionDecisiveBattleReceiveReward>()._screenButton);
    at.HearsWhoHasWon();
    at.Click(*game.WaitForWindow<UnionDecisiveBattleResultReward>()._screenButton);
    CHECK(game.Until([&] { return at.Menu()._selectTeamMenu->IsActive(); }));
    CHECK(at.Leave());
}

TEST_CASE("when a union contest's battles begin, the player can fight without opening the menu again") {
    UnionGame at;
    Game& game = at.game;
    const DateTime opens = Contest(2).opens;
    at.ItIs(opens.AddSeconds(-30));
    at.MarkHomeVisited();
    at.EnterHome();
    at.Enter();
    at.Join(melon);
    const UnionDecisiveBattleTopMenu& top = *at.Menu()._topMenu;
    // Both signs must agree: the button reacts, and the notice that covers the time between
    // battles is gone.
    const auto can_fight = [&] {
        return top._teamStruggleButton->IsUsable() && !top._intervalObject->IsActive();
    };
    CHECK_FALSE(can_fight());
    // If the server refuses the request for the opponents, the menu repeats the request after a minute.
    game.server.api.InjectFault({.path = "/event/unionStruggle/getInfo", .code = "1002"});
    // Reaching the opening time makes the open menu ask for the opponents by itself, and this
    // request meets the fault.
    at.ItIs(opens);
    at.Click(*game.WaitForWindow<CommonWindow>()._button1);
    at.Settle();
    // The clock of the contest has hardly moved during these frames, so the menu must not have
    // asked again yet.
    game.StepFrames(600);
    CHECK_FALSE(can_fight());
    // 90 seconds after the opening, the waiting time of one minute has passed, so the second
    // request is due and succeeds.
    at.ItIs(opens.AddSeconds(90));
    CHECK(game.Until(can_fight));
    at.Settle();
    CHECK(top._scroller->Items().size() == 4);
    at.Click(*top._teamStruggleButton);
    CHECK(at.Menu()._prepareMenu->IsActive());
}

TEST_CASE("if a new day begins while the union menu is open, the player's stamina is restored") {
    UnionGame at;
    Game& game = at.game;
    // Counts from the opening of the contest in whole days plus seconds. For example, (1, -300) is
    // five minutes before the contest is 24 hours old and (1, 300) is five minutes after. The
    // event's day changes between the two.
    const auto is = [&](int day, int seconds) {
        at.ItIs(Contest(2).opens.AddHours(24 * day).AddSeconds(seconds));
    };
    is(1, -300);
    at.MarkHomeVisited();
    at.EnterHome();
    at.Enter();
    at.Join(melon);
    at.Click(*at.Menu()._topMenu->_teamStruggleButton);
    at.Click(*at.Menu()._prepareMenu->_scroller->CellAt(0)->_button);
    const auto& final_page = *at.Menu()._prepareMenu->_finalMenu;
    // The server and the client must both be set to 0. The client decides from its own number
    // whether to offer a purchase, and the server decides from the account whether a battle can
    // start.
    const auto is_tired = [&] {
        at.player.unionSeason.stamina = 0;
        PlayerData().union_struggle_data.SetStamina(0);
    };
    is_tired();
    at.Click(*final_page._startButton);
    const auto& question = game.WaitForWindow<StaminaPurchasePopup>();
    at.Click(*question._countChangeButtons->_addButton);
    // The day changes while the purchase pop-up is open, so the purchase is confirmed for a day
    // that is already over.
    is(1, 300);
    at.Click(*question._button2);
    at.Click(*game.WaitForWindow<UnionDecisiveBattleReceiveReward>()._screenButton);
    at.Settle();
    // The new day has filled the stamina up to 15, so the purchase must not take place. The 100
    // gems in the next line are untouched.
    CHECK(at.player.unionSeason.stamina == 15);
    CHECK(at.player.info.stone.freeStone == 100);

    // Now the day changes before the start button is clicked. No purchase is offered: the stamina
    // is filled to 15, the daily reward is shown, and the battle then goes on and takes one point,
    // which leaves 14.
    is_tired();
    is(2, 300);
    at.Click(*final_page._startButton);
    at.Click(*game.WaitForWindow<UnionDecisiveBattleReceiveReward>()._screenButton);
    game.WaitForWindow<TeamConflictBattleResultUI>();
    CHECK(at.player.unionSeason.stamina == 14);
}

TEST_CASE("if a union contest ends during a battle, the contest's result is shown after the battle") {
    UnionGame at;
    Game& game = at.game;
    at.PrepareLastBattle();
    at.Click(*at.Menu()._prepareMenu->_finalMenu->_startButton);
    auto& result = game.WaitForWindow<TeamConflictBattleResultUI>();
    // The offset is in milliseconds and adds two hours. The battle began an hour before the end of
    // the contest, so it ends an hour after it.
    game.server.api.clockOffset += 2 * 60 * 60 * 1000;
    at.Click(*result.next_button);
    at.Click(*game.WaitForWindow<UnionDecisiveBattleReceiveReward>()._screenButton);
    at.HearsWhoHasWon();
    at.Click(*game.WaitForWindow<UnionDecisiveBattleResultReward>()._screenButton);
    // There is nothing left to prepare, so the player arrives on the top page and not on the
    // preparation page as after other battles.
    CHECK_FALSE(at.Menu()._prepareMenu->IsActive());
    CHECK(at.Menu()._top->IsActive());
    CHECK(at.Leave());
}

namespace {

// The page on which the player prepares battles of the union event, with three members in the first team.
struct Preparing : Game {
    // The base Game is complete before `player` is initialized, so TeamPlayer can already work
    // with it and return the account.
    Preparing() : player(TeamPlayer(*this)) {
        MenuManager::instance()->Open(MenuScene::EventUnionConflict, {},
                                      std::make_shared<UnionDecisiveBattleMenuInitParameter>());
        // Clicks the button whenever the top page is usable and looks for the preparation page in
        // each pass. Being found isn't enough, as a page can exist before it accepts input.
        REQUIRE(Until([&] {
            const auto* top = Find<UnionDecisiveBattleTopMenu>();
            if (top && InteractivityOf(top->object()) == Interactivity::Usable &&
                CustomButton::InputEnabled())
                fingers.Click(*top->_teamStruggleButton);
            page = Find<UnionDecisiveBattlePrepareMenu>();
            return page && InteractivityOf(page->object()) == Interactivity::Usable;
        }));
        StepFrames(30);
    }
    void Click(const Behaviour& control) {
        fingers.Click(control);
        StepFrames(30);
    }
    // Returns a TeamData by value, so changing it has no effect on the page. Tests that edit the
    // team use GetCurrentTeamData directly.
    TeamData Team() { return page->GetCurrentTeamData(); }

    localserver::PlayerAccount& player;
    // Set by the constructor and owned by the scene, so it must not be used after the menu has
    // been closed.
    UnionDecisiveBattlePrepareMenu* page = nullptr;
};

// Puts a team into one line of text, so that two teams can be compared at once and a difference is
// readable in the test's output. Formation 7 with style 3001, equipment 1 and 0 and ability 5 in
// its first position and nobody in the second gives "7 3001:1,0:5 -". The order of the positions
// counts.
std::string Describe(const TeamData& team) {
    std::string all = std::to_string(team.formationId);
    for (const PartyStyleParameter& member : team.members)
        all += TeamData::IsMember(member.style_id)
                   ? fmt::format(" {}:{}:{}", member.style_id, fmt::join(member.equip_instance_ids, ","),
                                 fmt::join(member.ability_ids, ","))
                   : " -";
    return all;
}

}

TEST_CASE("the player can choose one of three difficulty levels for each union opponent") {
    Preparing game;
    const auto& opponent = *game.page->_scroller->CellAt(2);
    // The button goes round the three levels: from 2 at the start to 3, then 1, 2 and 3 again. The
    // test ends on 3 because this value is expected in the battle data below.
    for (const int difficulty : {3, 1, 2, 3}) {
        game.Click(*opponent._sideButton);
        CHECK(game.page->_scroller->Items().at(2)._difficulty == difficulty);
    }
    CHECK(game.page->_scroller->Items().at(1)._difficulty == 2);

    // An opponent that was marked as weak keeps the mark when beaten.
    game.page->_scroller->Change([](auto& each) { each._info.destroy = true; });
    const auto is_weak = [&](int number) {
        const auto* cell = game.page->_scroller->CellAt(number);
        return cell->object()
            .GetRequired<UnionDecisiveBattlePrepareOpponentCell>()
            ._weakAnimation->IsActive();
    };
    // All opponents are now marked as beaten, but just the first had the weak mark before. The
    // mark must neither vanish from it nor spread to the second.
    CHECK(is_weak(0));
    CHECK_FALSE(is_weak(1));

    // Empties the team and keeps its members for later. Without members, clicking an opponent must
    // bring up a message and not the final page.
    const auto members = std::exchange(game.page->GetCurrentTeamData().detailList, {});
    game.Click(*opponent._button);
    CHECK_FALSE(game.page->_finalMenu->IsActive());
    game.Click(*game.WaitForWindow<CommonWindow>()._button1);
    game.page->GetCurrentTeamData().detailList = members;
    // Joins the levels of all opponents into one text, so "2222" means four opponents with the
    // middle level.
    const auto strengths = [&] {
        std::string all;
        for (const auto& each : game.page->_scroller->Items())
            all += std::to_string(each._difficulty);
        return all;
    };
    // Give the opponents style 4001, which the event favours. They must show no bonus, as only the player's
    // team gets the bonus.
    game.page->_scroller->Change(
        [](auto& each) { each._info.partyInsData.detailList.at(0).styleInfo.styleId = 4001; });
    game.Click(*opponent._button);
    const auto& final_page = *game.page->_finalMenu;
    CHECK(final_page.IsActive());
    CHECK(PlayerData().union_struggle_data.strength == 3);
    CHECK(final_page._enemyInfo->object().GetAllInChildren<EventBonusBadge>().empty());
    // Empty positions are shown, too.
    CHECK(final_page._playerInfo->object().GetAllInChildren<FormationIcon>().size() == 5);

    // On return, all opponents have the middle difficulty again.
    game.Click(*final_page._backButton->_button);
    REQUIRE(game.Until([&] { return !game.page->IsBusy(); }));
    CHECK(strengths() == "2222");
    // Sets one level to 3 once more. This time the player returns from the page for formations,
    // which must reset the levels in the same way as the final page does.
    game.Click(*opponent._sideButton);
    game.Click(*game.page->_selectFormationButton);
    game.Click(*game.page->_selectMenu->_formationTopMenu->_backButton->_button);
    REQUIRE(game.Until([&] { return !game.page->IsBusy(); }));
    CHECK(strengths() == "2222");
}

TEST_CASE("the lists of the union menu open at their top, and the gamepad's stick scrolls them") {
    Preparing game;
    game.Click(*game.page->_backButton->_button);
    REQUIRE(game.Until([] {
        const auto* page = Game::Find<UnionDecisiveBattleTopMenu>();
        return page && InteractivityOf(page->object()) == Interactivity::Usable;
    }));
    auto& top = *Game::Find<UnionDecisiveBattleTopMenu>();
    Pad pad(game);
    ResponseUnionStruggleGetInfo info = game.page->_menu->Info();
    REQUIRE(!info.opponentList.empty());
    // Both lists are stretched to 20 entries so that they are longer than the visible area and can
    // scroll. The data goes straight to UpdateData, without a request.
    info.opponentList.resize(20, info.opponentList.front());
    info.teamMemberList.resize(20, MemberInfo{});
    info.bonusRankingList.clear();
    top.UpdateData(info);
    game.StepFrames(5);
    const auto position = [&] { return top._scroller->_scroller->ScrollPosition(); };
    pad.Press("rightStick/down");
    CHECK(position() > 0);
    pad.Press("rightStick/up");
    CHECK(position() == 0);
    // The opponents' list is left far down. The tabs share one scroller, so two tabs further the
    // members' list must not inherit the cursor or the position.
    top._scroller->MoveCursor(15);
    pad.Press("rightShoulder");
    CHECK_FALSE(top._situationPanel->IsActive());
    pad.Press("rightShoulder");
    CHECK(top._scroller->CursorIndex() == 0);
    CHECK(position() == 0);

    info.opponentList.clear();
    top.UpdateData(info);
    game.StepFrames(5);
    const int tab = top._tabBer->GetIndex();
    pad.Press("leftShoulder");
    CHECK(top._tabBer->GetIndex() == tab);
    // Even with an empty list, the gamepad has to be able to reach the shop button and use it.
    pad.Use(top._shopButton->object());
    CHECK(game.Until([] { return Game::Find<ShopMenuScene>(); }));
}

TEST_CASE("if a daily reward of the union event is a player title, a separate window announces the title") {
    Game game;
    TeamPlayer(game);
    const auto info = Call(game, NewRequest<UnionStruggleGetInfoAPI>(unionEvent));
    REQUIRE(info);
    // A genuine reply is taken as the base and only the reward is replaced. This makes the
    // injected body complete, so the menu treats it like any other reply.
    ResponseUnionStruggleGetInfo reply = *info;
    reply.oneDayRewardThemaId = melon;
    reply.oneDayReward.addItemList = {{.itemType = int(ItemType::Title), .itemId = 17000006, .itemNum = 1}};
    FillCommonFields(game, reply);
    game.server.api.InjectFault({.path = "/event/unionStruggle/getInfo", .body = ToJson(reply)});
    MenuManager::instance()->Open(MenuScene::EventUnionConflict, {},
                                  std::make_shared<UnionDecisiveBattleMenuInitParameter>());
    // The daily reward is shown first, and the window for the title follows when it is closed.
    game.fingers.Click(*game.WaitForWindow<UnionDecisiveBattleReceiveReward>()._screenButton);
    game.fingers.Click(*game.WaitForWindow<UnionDecisiveBattleResultReward>()._screenButton);
    CHECK(game.Until([] { return !Game::Find<UnionDecisiveBattleResultReward>(); }));
}

TEST_CASE("discarded equipment is removed from the union team") {
    Preparing game;
    // Makes sure that the first member wears the item that is removed below, as the check for an
    // empty slot would otherwise prove nothing.
    REQUIRE(game.Team().members.at(0).equip_instance_ids.at(0) == 1);
    game.Click(*game.page->_backButton->_button);
    const auto& menu = *Game::Find<UnionDecisiveBattleMenu>();
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    const auto marks = [&] {
        return std::ranges::count_if(menu._topMenu->_unionThemeTeamDataList,
                                     [](const auto& team) { return team._teamSuperiority->IsActive(); });
    };
    const auto leading = marks();
    // At least one union has to be marked, or the comparison at the end would hold with no marks
    // at all.
    REQUIRE(leading > 0);
    game.Click(*menu._staminaAndGem->_gemButton);
    REQUIRE(game.Until([] { return Game::Find<GemShopMenuScene>(); }));
    game.StepFrames(60);
    // The equipment is discarded while the gem shop covers the union menu. Closing the shop must
    // make the menu take the change over into its team.
    REQUIRE(Call(game, NewRequest<EquipmentRemoveAllAPI>(std::vector<int64_t>{1})));
    game.Click(*Game::Find<GemShopMenuScene>()->_backButton->_button);
    REQUIRE(game.Until([&] { return !Game::Find<GemShopMenuScene>() && !menu.IsBusy(); }));
    // A slot with the number 0 is empty.
    CHECK(game.Team().members.at(0).equip_instance_ids.at(0) == 0);
    // Closing the gem shop must not remove the marks of the leading unions.
    CHECK(marks() == leading);
}

TEST_CASE("a gamepad button changes the selected opponent's difficulty") {
    Preparing game;
    Pad pad(game);
    auto& cursor = game.page->object().GetRequired<PageCursor>();
    cursor.MoveTo(game.page->_scroller);
    game.StepFrames(2);
    pad.Press("buttonNorth");
    CHECK(game.page->_scroller->Items().at(0)._difficulty == 3);
    // With the cursor away from the opponents, the same button must change nothing. The level
    // stays at 3, whereas one more step would have made it 1.
    cursor.MoveTo(game.page->_selectMemberButton);
    pad.Press("buttonNorth");
    CHECK(game.page->_scroller->Items().at(0)._difficulty == 3);
}

TEST_CASE("a team from the team conflict can be copied to the union event, unless the server refuses") {
    Preparing game;
    // The second team is made different in its formation, the order of its members, one style and
    // one piece of equipment. A copy that leaves out any of these shows up in the comparison.
    auto& copied = game.player.teamSeason.teams.at(1);
    copied.formationId = 23000002;
    copied.detailList = game.player.teamSeason.teams.at(0).detailList;
    std::swap(copied.detailList.at(0), copied.detailList.at(2));
    copied.detailList.at(1).styleId = 3001;
    copied.detailList.at(1).slot5EquipInsId = 4;
    // The account was edited on the server, and this request brings the teams to the client, where
    // the copy pop-up finds them.
    REQUIRE(Call(game, NewRequest<TeamStruggleLoginAPI>()));
    const TeamData wanted = PlayerData().team_conflict_data.player_all_party_data.at(1);
    const std::string before = Describe(game.Team());
    const auto copy = [&] {
        auto& popup = game.WaitForWindow<UnionDecisiveBattleTeamCopyPopup>();
        game.Click(*popup._scroller->CellAt(1)->_button);
        game.Click(*popup._button2);
    };
    // The button is made visible by hand, so the test doesn't depend on the conditions under which
    // the page shows it.
    game.page->_copyButton->object().SetActive(true);
    game.StepFrames(2);
    // The first attempt is refused, so the team on the page must stay as it was. The second
    // attempt then shows that a refusal doesn't block later copies.
    game.server.api.InjectFault({.path = "/event/unionStruggle/changeTeamMember", .code = "1002"});
    game.Click(*game.page->_copyButton);
    copy();
    game.Click(*game.WaitForWindow<CommonWindow>()._button1);
    REQUIRE(game.Until([&] { return !game.page->IsBusy(); }));
    CHECK(Describe(game.Team()) == before);

    game.Click(*game.page->_copyButton);
    copy();
    REQUIRE(game.Until([&] { return !game.page->IsBusy(); }));
    // The page and the server's account are compared separately, so a copy that is only displayed
    // or only stored fails.
    CHECK(Describe(game.Team()) == Describe(wanted));
    CHECK(Describe(game.player.unionSeason.teams.at(0)) == Describe(wanted));
}

TEST_CASE("a stamina purchase is limited by the maximum stamina, a daily limit and the player's gems") {
    Preparing game;
    struct Row {
        // `most` is the highest stamina that can be selected, and `limit` names the message that
        // appears when the player confirms without adding a point.
        int stamina, remaining, free, paid, most;
        const char* limit;
    };
    // A point costs 20 gems, and free and paid gems count together. The first row has 130 gems for
    // 6 points but only 5 left for the day, so 3 + 5 = 8. In the second row 40 gems buy 2 points,
    // which gives 5. In the third the maximum of 15 stops the purchase. The last three rows allow
    // no purchase: the stamina is full, the daily limit is used up, or 10 gems are too few.
    for (const Row& row :
         {Row{3, 5, 30, 100, 8, "NOT_RECOVERY"}, Row{3, 10, 30, 10, 5, "NOT_RECOVERY"},
          Row{12, 10, 0, 900, 15, "NOT_RECOVERY"}, Row{15, 5, 900, 0, 15, "NOT_RECOVERY"},
          Row{3, 0, 900, 0, 3, "NO_RECOVERY_LEFT"}, Row{3, 5, 10, 0, 3, "OUT_OF_DIAMONDS"}}) {
        CAPTURE(row.limit);
        CAPTURE(row.stamina);
        game.player.info.stone = {.paidStone = row.paid, .freeStone = row.free};
        Refresh(game);
        const auto bought = StaminaPurchasePopup::AskPoints(game.page->_popups, {.title = "",
                                                                                 .body = "",
                                                                                 .stamina = row.stamina,
                                                                                 .maximum = 15,
                                                                                 .price = 20,
                                                                                 .remaining = row.remaining});
        auto& popup = game.WaitForWindow<StaminaPurchasePopup>();
        game.Click(*popup._button2);
        // Confirming without an added point shows a message and leaves the pop-up open, so the
        // caller hasn't got an answer yet.
        CHECK_FALSE(bought.IsDone());
        CHECK(game.Until([&] {
            const auto* toast = Game::Find<Toast>();
            return toast && toast->_label->text == LocalizeManager::instance()->GetLocalizedString(
                                                       "TeamStruggleSystem", row.limit);
        }));
        game.Click(*popup._countChangeButtons->_maxButton);
        CHECK(popup._countChangeButtons->GetValue() == row.most);
        // If nothing can be bought, the first button closes the pop-up, and the result below is 0
        // points.
        game.Click(row.most > row.stamina ? *popup._button2 : *popup._button1);
        REQUIRE(game.Until([&] { return bought.IsDone(); }));
        CHECK(bought.Result() == row.most - row.stamina);
    }
}

TEST_CASE("each union's share of the points is a whole percentage, and is visible in the ring chart") {
    struct Row {
        std::vector<int64_t> points;
        const char* shares;
    };
    // Without any points the shares are equal. 1 of 1000 is 0.1% and becomes 0%. 5 of 200 is 2.5%
    // and 195 of 200 is 97.5%, which become 2% and 98%, so the two still add up to 100. The last
    // row has sums that don't fit into 32 bits.
    for (const auto& [points, shares] :
         {Row{{0, 0, 0}, "33% 33% 33%"}, Row{{1, 999}, "0% 100%"}, Row{{5, 195}, "2% 98%"},
          Row{{3'000'000'000'000, 1'000'000'000'000}, "75% 25%"}}) {
        std::vector<std::string> texts;
        // The sum starts from a 64-bit zero, because std::accumulate adds in the type of its start
        // value and a plain 0 would be too small for the last row.
        for (const int64_t own : points)
            texts.push_back(UnionShareText(own, std::accumulate(points.begin(), points.end(), int64_t(0)),
                                           points.size()));
        CHECK(fmt::format("{}", fmt::join(texts, " ")) == shares);
        const auto pieces = UnionPieces(points, 5);
        CHECK(std::accumulate(pieces.begin(), pieces.end(), 0.f) == doctest::Approx(1));
        // A union with a share of 0% still gets a visible piece of the ring. The other pieces
        // shrink for it, as the sum above has to stay 1.
        CHECK(std::ranges::min(pieces) > 0.04f);
    }
}

TEST_CASE("a contest's dates include the year only if the contest starts and ends in different years") {
    Game game;
    // The text of a period is built from this table, so it has to be loaded before the first call.
    game.Run(LocalizeManager::instance()->LoadStringTableAsync("UnionStruggleThemeSystem"));
    // tzset makes the C library take over the changed variable. With the device in Japan, the
    // server's times appear unchanged.
    setenv("TZ", "Asia/Tokyo", 1);
    tzset();
    CHECK(UnionPeriodText("2026-01-05 09:05:00", "2026-01-07 23:00:00") ==
          "1/5 (月) 09:05 ～ 1/7 (水) 23:00");
    CHECK(UnionPeriodText("2026-12-30 05:00:00", "2027-01-02 05:00:00") ==
          "2026/12/30 (水) 05:00 ～ 2027/1/2 (土) 05:00");
    // The server's times are Japanese time (UTC+9), and are shown in the device's time zone.
    setenv("TZ", "UTC", 1);
    tzset();
    // Nine hours are subtracted: 05:00 on January 5 becomes 20:00 on January 4, so the date and
    // the weekday change too, while 23:00 becomes 14:00 on the same day.
    CHECK(UnionPeriodText("2026-01-05 05:00:00", "2026-01-07 23:00:00") ==
          "1/4 (日) 20:00 ～ 1/7 (水) 14:00");
}
