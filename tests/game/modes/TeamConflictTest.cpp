/*
 * Plays the team conflict event through its real pages against a local server. SeasonPlayer
 * prepares an unlocked account at noon on 10 December, and its helpers walk from home to the event
 * menu, the battle preparation and the versus page, waiting at each step until the page takes
 * input. The tests compare what the pages show with the client's copy of the season, Season(), and
 * with the server's record, player.teamSeason. Moving the clock and injecting request faults bring
 * about the ends of days and seasons and the refusals.
 */
#include "engine/audio/PlayingSounds.h"
#include "engine/core/Ranges.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/input/PageCursor.h"
#include "game/menus/equipment/CurrentEquipList.h"
#include "game/menus/home/HomeContentMenu.h"
#include "game/menus/rewards/LoginBonusMenuScene.h"
#include "game/modes/auto-battle/TeamConflictBattleResultUI.h"
#include "game/modes/team-conflict/EventTeamConflictMenu.h"
#include "game/modes/team-conflict/EventTeamConflictMenuBattlePrepare.h"
#include "game/modes/team-conflict/EventTeamConflictMenuFinalPrepare.h"
#include "game/modes/team-conflict/EventTeamConflictMenuTop.h"
#include "game/modes/team-conflict/EventTeamConflictOpponentCell.h"
#include "game/modes/team-conflict/EventTeamConflictStaminaAndGem.h"
#include "game/modes/team-conflict/OpponentDraws.h"
#include "game/modes/team-conflict/SeasonGrade.h"
#include "game/modes/team-conflict/TeamConflictRewardPopups.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyEquipTop.h"
#include "game/modes/team-editor/EventTeamConflictMenuPartyFormationTop.h"
#include "game/modes/union/StaminaPurchasePopup.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/InputWindow.h"
#include "game/ui/KeyGuide.h"
#include "game/ui/TipsType.h"
#include "game/ui/Toast.h"
#include "tests/support/HomePlayer.h"
#include "tests/support/Pad.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;

namespace {

struct SeasonPlayer : HomePlayer {
    SeasonPlayer() {
        UseAllMasterContent();
        // An empty table, so that the home screen doesn't advertise gachas.
        SetMasterRows("GachaTopMaster", "gachaTopId\n");
        // The team conflict is unlocked, and the tips about its menu are known. Its tutorial on the home
        // screen (TutorialTeamConflictEnd) is still to come.
        for (const TipsType known : {TipsType::TeamConflictMenu, TipsType::TutorialTeamConflictOpen})
            player.info.tutorialFlagList.push_back(int(known));
        player.info.userData.userName = "さくら";
        ItIs(InDecember(10, 12));
        // The clock is set before the visit is marked. A test that moves the clock to another day
        // before entering home has to mark the visit again.
        MarkHomeVisited();
    }
    // Returns a time in the December whose first day is nearest. Until 1 June, this is last year's December.
    // The server's master tables contain the season of that December.
    static DateTime InDecember(int day, int hour) {
        // The day is counted in Japanese time, like the dates that the tests pass in.
        const DateTime yesterday = JapanTime(localserver::NowMilliseconds()).AddDays(-1);
        // The comparison gives 1 or 0. On 1 June, yesterday is 31 May, so 1 is subtracted and the
        // result lies in last year; on 2 June, yesterday's month is 6 and the year stays. On 1
        // January, yesterday already belongs to the old year, so nothing more is subtracted.
        return {yesterday.Year() - (yesterday.Month() < 6), 12, day, hour};
    }
    // Takes Japanese time and gives the same converted moment to the game's clock and to the
    // stored login time. It can be called while a page is open, which is how the tests let a day
    // or a season end under the player.
    void ItIs(DateTime japan) {
        GoToTime(game, FromJapanTime(japan));
        PlayerData().SetResLoginUtcTime(FromJapanTime(japan));
        Refresh(game);
    }
    // The menu is looked up again at each call, so the accessors still work after a battle has
    // replaced the scene. Menu(), Top(), Prepare() and Versus() need an open menu, because the
    // result of the search is dereferenced unchecked. Season() reads the player data and works
    // without it.
    static EventTeamConflictMenu& Menu() { return *Game::Find<EventTeamConflictMenu>(); }
    static EventTeamConflictMenuTop& Top() { return *Menu()._topMenu; }
    static EventTeamConflictMenuBattlePrepare& Prepare() { return *Menu()._battlePrepare; }
    static EventTeamConflictMenuFinalPrepare& Versus() { return *Prepare()._finalPrepare; }
    static TeamConflictParameter& Season() { return PlayerData().team_conflict_data; }

    void Click(const Behaviour& control) { game.fingers.Click(control); }
    // A page is already active while it is still busy, and buttons can be disabled globally, so a
    // click is only worth sending once all three conditions hold.
    bool Shows(const MenuPage& page) {
        return game.Until([&] { return page.IsActive() && !page.IsBusy() && CustomButton::InputEnabled(); });
    }
    bool Says(std::string_view text) {
        // The toast is searched for anew in each poll, because it may not exist yet or may still
        // show an earlier message.
        return game.Until([&] { return Game::Find<Toast>() && Game::Find<Toast>()->_label->text == text; });
    }
    // Opens the menu of the team conflict from home.
    void Open() {
        // The condition also acts: each poll presses the button that leads one step further, first
        // the content button of the home screen, then the second entry of the content list. It
        // ends when the menu exists, so it works both from the bare home screen and from an open
        // content list.
        REQUIRE(game.Until([&] {
            const auto* contents = Game::Find<HomeContentMenu>();
            const auto* home = Game::Find<HomeScene>();
            if (Game::Find<EventTeamConflictMenu>()) return true;
            // During a transition the buttons are disabled, and a click would be lost.
            if (!CustomButton::InputEnabled()) return false;
            // The content list is checked before the home screen, because both can be found while
            // the list is open.
            if (contents)
                Click(*contents->_content_list_button_cell_list.at(1)->_content_badge_button);
            else if (home && home->IsIdle())
                Click(*home->_contentButton);
            return false;
        }));
        // The rows of the ranking arrive separately from the menu, and the tests count them and
        // move the cursor over them.
        REQUIRE(game.Until([] { return !Top()._scroller->Items().empty(); }));
        REQUIRE(Shows(Menu()));
        game.StepFrames(40);
    }
    void OpenPrepare() {
        Click(*Top()._perpationButton);
        REQUIRE(Shows(Prepare()));
        game.StepFrames(10);
    }
    // Opens the versus page for one opponent, counted from 0. The preparation page must be
    // showing. The battle itself starts only with the start button of the versus page.
    void Challenge(size_t opponent) {
        Click(*Prepare()._opponentCell.at(opponent)->_button);
        REQUIRE(Shows(Versus()));
        game.StepFrames(40);
    }
    void Leave(MenuPage& page) {
        // Closing can destroy a page or merely deactivate it. The Ref turns false when the object
        // is gone, whereas the plain reference could no longer be used for the check.
        const Ref<MenuPage> left(&page);
        REQUIRE(Shows(page));
        // Wait for the end of the page's animation.
        game.StepFrames(20);
        Click(*page._backButton->_button);
        REQUIRE(game.Until([&] { return !left || !left->IsActive(); }));
        game.StepFrames(30);
    }
};

}

TEST_CASE("a team conflict battle gives the player points and a place in the ranking") {
    SeasonPlayer at;
    Game& game = at.game;
    at.EnterHome();
    at.Open();
    // Without a battle the player has no place yet. The same label shows 6 at the end of this
    // test.
    CHECK(at.Top()._playerRank->text == "-");
    CHECK(at.Top()._scroller->Items().size() == 6);
    // The season ends on 31 December at 22:00. From 10 December at 12:00 that is 21 days and 10
    // hours, and only the full days are shown.
    CHECK(at.Top()._remainingDayTime->text == "21");
    CHECK(at.Top()._warningStatement->text.find("25") != std::string::npos);
    CHECK_FALSE(at.Top()._warningStatement->object().IsActive());

    // The team gets a new name. If the server refuses, the old one stays.
    at.OpenPrepare();
    auto& prepare = at.Prepare();
    // Confirming the unchanged name sends nothing.
    at.Click(*prepare._changeTeamNameButton);
    at.Click(*game.WaitForWindow<InputWindow>()._button2);
    REQUIRE(at.Shows(prepare));
    CHECK(game.server.api.CountRequests("/teamStruggle/changeTeamName") == 0);
    // The refused attempt has to come first, as only then is the old name still there to be kept.
    // The accepted name is typed as "AB" and comes back in full-width letters.
    for (const auto& [is_refused, name] : {std::pair(true, "チーム1"), {false, "ＡＢ"}}) {
        if (is_refused) game.server.api.InjectFault({.path = "/teamStruggle/changeTeamName", .code = "1002"});
        at.Click(*prepare._changeTeamNameButton);
        auto& popup = game.WaitForWindow<InputWindow>();
        popup._input_field->SetText("AB");
        at.Click(*popup._button2);
        if (is_refused) at.Click(*game.WaitForWindow<CommonWindow>()._button1);
        REQUIRE(at.Shows(prepare));
        CHECK(prepare._teamName->text == name);
    }

    // The second team is empty, so it can't fight.
    prepare._teamTabButton->Select(1);
    REQUIRE(at.Shows(prepare));
    at.Click(*prepare._opponentCell.at(0)->_button);
    at.Click(*game.WaitForWindow<CommonWindow>()._button1);
    REQUIRE(at.Shows(prepare));
    // The battle below needs the first team again, as the second can't fight.
    prepare._teamTabButton->Select(0);

    // A player without stamina is asked whether to buy some.
    at.player.teamSeason.stamina = at.Season().staminat = 0;
    at.player.info.stone = {.freeStone = 100};
    Refresh(game);
    at.Challenge(2);
    CHECK(at.Season().enemy_party_data.userName == "みかん");
    CHECK(at.Menu()._staminaAndGem->_haveGem->IsActive());
    CHECK(at.Versus().player.ranking->_ranking->text == at.Top()._playerRank->text);
    at.Click(*at.Versus()._battleStartButton);
    auto& offer = game.WaitForWindow<StaminaPurchasePopup>();
    CHECK(offer._warningLabel->text != "");
    // Raises the amount from 0 to 1. At 20 gems for each stamina, the 100 gems become 80.
    at.Click(*offer._countChangeButtons->_addButton);
    at.Click(*offer._button2);
    REQUIRE(at.Shows(at.Versus()));
    CHECK(at.Season().staminat == 1);
    CHECK(at.Menu()._staminaAndGem->_haveGem->text == "80");
    // If the server refuses to start the battle, the player can try again.
    game.server.api.InjectFault({.path = "/teamStruggle/startBattle", .code = "1002"});
    at.Click(*at.Versus()._battleStartButton);
    at.Click(*game.WaitForWindow<CommonWindow>()._button1);
    REQUIRE(at.Shows(at.Versus()));
    // Only one stamina was bought, so this press can start the battle only if the refused attempt
    // didn't use it up.
    at.Click(*at.Versus()._battleStartButton);
    // The screen fades only after the greetings of both teams.
    const auto is_heard = [] { return Contains(PlayingSounds(), "vo_greeting"); };
    // The greeting must be heard first. Otherwise the silence checked after the fade would also
    // fit a battle that never played one.
    REQUIRE(game.Until(is_heard));
    REQUIRE(game.Until([] { return UIManager::instance()->GetFadeState() != Fade::State::Idle; }));
    CHECK_FALSE(is_heard());
    auto& result = game.WaitForWindow<TeamConflictBattleResultUI>();
    CHECK(at.Season().staminat == 0);
    CHECK_FALSE(OpponentDraws::IsKnown());
    CHECK(at.player.teamSeason.battleCount == 1);
    // The exact number of points isn't fixed by the test, so it is kept here and compared with the
    // menu's label later.
    const int points = at.player.teamSeason.point;
    CHECK(points > 0);

    // After the battle, the menu reopens on the choice of opponents.
    REQUIRE(game.Until([] { return UIManager::instance()->GetFadeState() == Fade::State::Idle; }));
    at.Click(*result.next_button);
    REQUIRE(game.Until([] { return Game::Find<EventTeamConflictMenu>(); }, 60));
    // The page is fetched again through the accessor, because the menu from before the battle no
    // longer exists.
    REQUIRE(at.Shows(at.Prepare()));
    CHECK_FALSE(at.Top().IsActive());
    at.Leave(at.Prepare());
    CHECK(at.Top()._playerRank->text == "6");
    CHECK(at.Top()._currentConflictPoint->text == std::to_string(points));
    CHECK(at.Top()._currentMatchCount->text == "1");
}

TEST_CASE("after the battle preparation is closed, the ranking is shown from the top again") {
    SeasonPlayer at;
    Game& game = at.game;
    at.EnterHome();
    at.Open();
    Pad pad(game);
    const auto& ranking = *at.Top()._scroller;
    // Five presses move the cursor from row 0 to row 5, far enough that the list has to scroll.
    // Without this, the checks for a return to the top would prove nothing.
    for (int i = 0; i < 5; ++i)
        pad.Press("dpad/down");
    CHECK(ranking.CursorIndex() == 5);
    CHECK(ranking._scroller->ScrollPosition() > 0);
    // This key opens the battle preparation even though the cursor stands on the ranking.
    pad.Press("buttonSouth");
    REQUIRE(at.Shows(at.Prepare()));
    at.Leave(at.Prepare());
    REQUIRE(at.Shows(at.Menu()));
    CHECK(ranking.CursorIndex() == 0);
    CHECK(ranking._scroller->ScrollPosition() == 0);

    // The page's keys must work again after the return, not just its cursor.
    pad.Press("rightStickPress");
    CHECK(GemShopComesOver(game));
}

// Asks for the focus as well as the position, so a cursor resting on the right control of an
// unfocused page doesn't count. The page's own object must carry a PageCursor.
static bool IsCursorAt(const Behaviour& page, const Ref<Control>& control) {
    const auto& cursor = page.object().GetRequired<PageCursor>();
    return cursor.Focused() && cursor.IsAt(control);
}

TEST_CASE("while a season's results are being counted, the cursor begins on the button for the next battle") {
    SeasonPlayer at;
    // This is one hour after the end of the season. The ranking is hidden while the results are
    // counted, so the cursor can't begin there.
    at.ItIs(at.InDecember(31, 23));
    // The constructor marked the visit on 10 December, so it is marked again for this day.
    at.MarkHomeVisited();
    at.EnterHome();
    at.Open();
    Pad pad(at.game);
    at.game.StepFrames(10);
    CHECK(IsCursorAt(at.Menu(), at.Top()._perpationButton));
}

TEST_CASE("the cursor begins on the ranking, on the list of rewards and on the weakest opponent") {
    SeasonPlayer at;
    Game& game = at.game;
    at.EnterHome();
    at.Open();
    Pad pad(game);
    game.StepFrames(10);
    CHECK(IsCursorAt(at.Menu(), at.Top()._scroller));
    pad.Press("dpad/down");
    CHECK(at.Top()._scroller->CursorIndex() == 1);

    pad.Press("buttonWest");
    auto& rewards = game.WaitForWindow<EventTeamConflictRewardListPopup>();
    CHECK(IsCursorAt(rewards, rewards._rewardList));
    pad.Press("dpad/down");
    CHECK(rewards._rewardList->CursorIndex() == 1);
    // The button keeps the picture of its key, as the key still presses the button.
    CHECK(rewards._button1->object().GetInChildren<KeyGuideImage>()->IsActive());
    pad.Press("buttonSouth");
    REQUIRE(at.Shows(at.Menu()));
    CHECK_FALSE(Game::Find<EventTeamConflictRewardListPopup>());

    // The key that closed the rewards a moment ago now opens the preparation, because it acts on
    // the page in front.
    pad.Press("buttonSouth");
    REQUIRE(at.Shows(at.Prepare()));
    game.StepFrames(10);
    CHECK(IsCursorAt(at.Prepare(), at.Prepare()._opponentCell.back()->_button));
    const auto power = [&](size_t cell) {
        std::string digits = at.Prepare()._opponentCell.at(cell)->_powerNum->text;
        // std::stoi stops at the first character that isn't a digit, so "12,345" would be read as
        // 12 if the comma stayed.
        std::erase(digits, ',');
        return std::stoi(digits);
    };
    // Cell 2 is the last one, where the cursor began, so both other opponents must be stronger.
    CHECK(power(2) < power(1));
    CHECK(power(2) < power(0));
}

TEST_CASE("the January season of the team conflict follows the December season") {
    SeasonPlayer at;
    REQUIRE(Call(at.game, NewRequest<TeamStruggleLoginAPI>()));
    CHECK(at.Season().seasonId == 12);
    // Five days after 31 December is 5 January, when the next season is running. Its id is 1, so
    // the ids follow the months and start over rather than counting on to 13.
    at.ItIs(at.InDecember(31, 22).AddDays(5));
    REQUIRE(Call(at.game, NewRequest<TeamStruggleLoginAPI>()));
    CHECK(at.Season().seasonId == 1);
}

TEST_CASE("an interrupted team battle is reported as lost exactly once") {
    SeasonPlayer at;
    Game& game = at.game;
    REQUIRE(Call(game, NewRequest<TeamStruggleLoginAPI>()));
    // The request is sent directly, without the pages, so the server has a running battle that no
    // scene will ever finish.
    REQUIRE(Call(game, NewRequest<TeamStruggleStartBattleAPI>(0, "910000001")));
    // The server has started the battle, but the game never loaded the battle's scene. `is_team_conflict`
    // makes the home screen open the event's menu, which must report the battle as lost.
    at.temp.is_team_conflict = true;
    at.EnterHome();
    REQUIRE(game.Until([] { return Game::Find<EventTeamConflictMenu>(); }));
    REQUIRE(at.Shows(at.Prepare()));
    CHECK(at.player.teamSeason.battleCount == 1);
    // A lost battle still earns 10 points.
    CHECK(at.Season().point == 10);
    at.Leave(at.Prepare());
    at.Leave(at.Menu());
    // The menu is opened a second time to see whether the loss is reported again. A second report
    // that counted would raise the battle count to 2.
    at.Open();
    CHECK(at.player.teamSeason.battleCount == 1);
}

TEST_CASE("if the server refuses to send the season's data, the player returns to the home screen") {
    SeasonPlayer at;
    Game& game = at.game;
    // Opening the menu needs both requests, so each is refused in turn.
    for (const char* path : {"/teamStruggle/login", "/teamStruggle/getRanking"}) {
        CAPTURE(path);
        const HomeScene& home = at.EnterHome();
        game.server.api.InjectFault({.path = path, .code = "1002"});
        // Open() can't be used here, because it insists on a usable menu. This condition presses
        // the same two buttons but waits for the error message instead.
        const auto is_told = [&] {
            if (const auto* contents = Game::Find<HomeContentMenu>();
                contents && CustomButton::InputEnabled())
                at.Click(*contents->_content_list_button_cell_list.at(1)->_content_badge_button);
            else if (home.IsIdle() && CustomButton::InputEnabled())
                at.Click(*home._contentButton);
            return Game::Find<CommonWindow>();
        };
        REQUIRE(game.Until(is_told));
        at.Click(*game.WaitForWindow<CommonWindow>()._button1);
        // The menu must be gone and the buttons enabled again; a failure that left the input
        // locked would strand the player.
        REQUIRE(
            game.Until([] { return !Game::Find<EventTeamConflictMenu>() && CustomButton::InputEnabled(); }));
        game.StepFrames(30);
        CHECK(SoundManager::instance()->GetPlayingInfo().cueName == "sv_bgm_home");
        // The content list is still open after the failure. Closing it also lets the next round
        // start from the bare home screen.
        at.Click(*Game::Find<HomeContentMenu>()->_back_button->GetButton());
        CHECK(game.Until([] { return !Game::Find<HomeContentMenu>(); }));
    }
}

TEST_CASE(
    "if the season or the day has ended, the team conflict menu tells the player at the next button press") {
    SeasonPlayer at;
    Game& game = at.game;
    at.ItIs(at.InDecember(31, 21));
    at.MarkHomeVisited();
    // The login comes before the changes to the season's record, so that the points and battles
    // are set on the season that is now running.
    REQUIRE(Call(game, NewRequest<TeamStruggleLoginAPI>()));
    at.player.teamSeason.point = 2500;
    at.player.teamSeason.battleCount = 30;
    at.EnterHome();
    at.Open();
    at.OpenPrepare();
    at.Challenge(0);

    // The season ends before the player starts the battle.
    at.ItIs(at.InDecember(31, 22));
    at.Click(*at.Versus()._battleStartButton);
    at.Click(*game.WaitForWindow<CommonWindow>()._button1);
    REQUIRE(at.Shows(at.Versus()));
    // The battle that was turned down has cost no stamina.
    CHECK(at.Season().staminat == 5);
    at.Leave(at.Versus());
    // While new opponents are due, the back button loads them and doesn't close the page. Here the opponents
    // were already loaded when the page `Versus` closed, so the back button must close the page.
    at.Leave(at.Prepare());
    // During the count, a notice takes the place of the ranking.
    CHECK(at.Top()._totallingObject->ActiveSelf());
    CHECK_FALSE(at.Top()._scroller->object().ActiveSelf());
    at.Click(*at.Top()._perpationButton);
    CHECK(at.Says("シーズンが終了しました。集計が終わるまでお待ちください。"));
    REQUIRE(at.Shows(at.Menu()));

    // Seven hours after 22:00 it is 5:00 on 1 January. A new day begins at 4:00, so the day has
    // changed as well as the season.
    at.ItIs(at.InDecember(31, 22).AddHours(7));
    // The reward button first sends a login request, because a new day may have begun. If the request fails,
    // the rewards don't open, and the menu stays usable.
    game.server.api.InjectFault({.path = "/user/login", .code = "1002"});
    at.Click(*at.Top()._rewardButton);
    at.Click(*game.WaitForWindow<CommonWindow>()._button1);
    REQUIRE(at.Shows(at.Menu()));
    CHECK_FALSE(Game::Find<EventTeamConflictRewardListPopup>());

    // On a new day, the reward button only opens a message. Closing the message leads to the home screen,
    // which shows the login bonus.
    at.Click(*at.Top()._rewardButton);
    const auto& news = game.WaitForWindow<CommonWindow>();
    const auto is_heard = [] { return Contains(PlayingSounds(), "se_sys_menu_choose_01"); };
    // The sound of the previous click has to end first; otherwise the check after the next click
    // could hear the old one.
    REQUIRE(game.Until([&] { return !is_heard(); }));
    at.Click(*news._button1);
    CHECK(is_heard());
    REQUIRE(game.Until([] { return Game::Find<LoginBonusMenuScene>(); }));
    CHECK_FALSE(Game::Find<EventTeamConflictMenu>());
    CHECK_FALSE(Game::Find<EventTeamConflictRewardListPopup>());
}

TEST_CASE("if a new day has begun, pressing an equipment slot returns the player to the home screen") {
    SeasonPlayer at;
    at.EnterHome();
    at.Open();
    at.OpenPrepare();
    at.Click(*at.Prepare()._equipButton);
    // The page is held by a Ref, because the last check asks whether it was destroyed together
    // with the menu.
    const Ref<EventTeamConflictMenuPartyEquipTop> page = at.Prepare()._menu->_equipTopMenu;
    REQUIRE(at.Shows(*page));
    at.game.StepFrames(40);
    REQUIRE(page->_currentEquipList->IsActive());
    // It is now one hour past 4:00, when the new day begins.
    at.ItIs(at.InDecember(11, 5));
    at.Click(*page->_currentEquipList->_cells.at(0)->_button);
    at.Click(*at.game.WaitForWindow<CommonWindow>()._button1);
    REQUIRE(at.game.Until([] { return Game::Find<LoginBonusMenuScene>(); }));
    CHECK_FALSE(page);
}

TEST_CASE("a stamina purchase is cancelled if the day or the season ends before the player confirms") {
    for (const bool is_over : {false, true}) {
        CAPTURE(is_over);
        SeasonPlayer at;
        Game& game = at.game;
        // A day ends at 4:00 and the season at 22:00 on 31 December.
        const DateTime end = is_over ? at.InDecember(31, 22) : at.InDecember(11, 4);
        // The popup is opened five minutes before the end and confirmed five minutes after it:
        // 3:55 and 4:05 for the day, 21:55 and 22:05 for the season.
        at.ItIs(end.AddSeconds(-300));
        at.MarkHomeVisited();
        REQUIRE(Call(game, NewRequest<TeamStruggleLoginAPI>()));
        // With only 2 stamina there is room to raise the amount, so the purchase would succeed if
        // time hadn't run out.
        at.player.teamSeason.stamina = 2;
        at.player.info.stone = {.freeStone = 100};
        Refresh(game);
        at.EnterHome();
        at.Open();
        const auto& button = *at.Menu()._staminaAndGem->_staminaButton;
        at.Click(button);
        const auto& question = game.WaitForWindow<StaminaPurchasePopup>();
        at.Click(*question._countChangeButtons->_addButton);
        at.ItIs(end.AddSeconds(300));
        at.Click(*question._button2);
        constexpr auto counting = "シーズンが終了しました。集計が終わるまでお待ちください。";
        if (is_over) {
            CHECK(at.Says(counting));
            REQUIRE(at.Shows(at.Menu()));
            // The first toast must disappear, or the next check would find the old message and
            // pass without a new one.
            REQUIRE(game.Until([] { return !Game::Find<Toast>(); }));
            // After the season's end, the button shows the message at once instead of opening the
            // popup.
            at.Click(button);
            CHECK(at.Says(counting));
            CHECK_FALSE(Game::Find<StaminaPurchasePopup>());
        } else {
            at.Click(*game.WaitForWindow<CommonWindow>()._button1);
            CHECK(game.Until([] { return Game::Find<LoginBonusMenuScene>(); }));
        }
        // Neither case may cost gems. A completed purchase would have left 80.
        CHECK(at.player.info.stone.freeStone == 100);
    }
}

TEST_CASE(
    "the previous season's rewards are paid only once, even if the season menu fails to open at first") {
    SeasonPlayer at;
    Game& game = at.game;
    REQUIRE(Call(game, NewRequest<TeamStruggleLoginAPI>()));
    // The points belong to the previous season, that of November.
    --at.player.teamSeason.seasonId;
    at.player.teamSeason.point = 2600;
    at.player.teamSeason.battleCount = 30;
    at.EnterHome();
    // Let the first request for the ranking fail, so that the menu closes at once. When the menu opens again,
    // the last season's result must still appear, although the server reports the result only once.
    game.server.api.InjectFault({.path = "/teamStruggle/getRanking", .code = "1002"});
    // Presses on towards the menu like Open(), but also closes the error message that the injected
    // fault causes, and ends when the rewards appear.
    const auto opens = [&] {
        const auto* contents = Game::Find<HomeContentMenu>();
        const auto* home = Game::Find<HomeScene>();
        const auto* told = Game::Find<CommonWindow>();
        // The message is handled before the buttons beneath it. It is closed only while the
        // rewards popup is absent, so that the polling can't dismiss what it is waiting for.
        if (told && !Game::Find<EarnRewardsPopup>() && CustomButton::InputEnabled())
            at.Click(*told->_button1);
        else if (contents && CustomButton::InputEnabled())
            at.Click(*contents->_content_list_button_cell_list.at(1)->_content_badge_button);
        else if (home && home->IsIdle() && CustomButton::InputEnabled())
            at.Click(*home->_contentButton);
        return Game::Find<EarnRewardsPopup>();
    };
    REQUIRE(game.Until(opens));
    auto& popup = game.WaitForWindow<EarnRewardsPopup>();
    CHECK(popup._playerGrade->text == "シルバー級");
    CHECK(popup._bodyLabel->text.find("シルバー") != std::string::npos);
    CHECK_FALSE(popup._previousSeasonWarningLabel->IsActive());
    constexpr int conflictPoints = 24000001;
    // The server's count and the client's count must agree. Both are read while the popup is still
    // open, so the payment can't depend on pressing its button.
    CHECK(at.player.Count(conflictPoints) == 400);
    CHECK(SystemUtility::GetItemNum(conflictPoints) == 400);
    at.Click(*popup._button1);
    REQUIRE(at.Shows(at.Menu()));
    // The new season doesn't begin at zero: the 2600 points of the old season become 2500.
    CHECK(at.Season().point == 2500);
    at.Leave(at.Menu());
    at.Open();
    CHECK_FALSE(Game::Find<EarnRewardsPopup>());
}

TEST_CASE("if a season ends during a battle, the player sees the season's result after the battle") {
    SeasonPlayer at;
    Game& game = at.game;
    REQUIRE(Call(game, NewRequest<TeamStruggleLoginAPI>()));
    at.player.teamSeason.point = 2600;
    at.player.teamSeason.battleCount = 30;
    // On 5 January the December season is over and its results have been counted, so the menu
    // opens on the running January season.
    at.ItIs(at.InDecember(31, 22).AddDays(5));
    at.MarkHomeVisited();
    // Stands in for the return from a battle: the home screen opens the event's menu by itself,
    // without a click.
    at.temp.is_team_conflict = true;
    at.EnterHome();
    at.Click(*game.WaitForWindow<EarnRewardsPopup>()._button1);
    REQUIRE(at.Shows(at.Menu()));
    CHECK(at.Season().seasonId == 1);
    CHECK_FALSE(at.Top()._totallingObject->ActiveSelf());
    // After a battle the menu normally reopens on the preparation page. When the season has
    // changed, it stays on the ranking.
    CHECK_FALSE(at.Prepare().IsActive());
}

TEST_CASE("a team battle starts without delay if its characters have no voice lines") {
    SeasonPlayer at;
    // Only the header is left, so no character has a voice line. This has to follow the
    // constructor, which fills the master tables.
    SetMasterRows("SystemVoiceMaster", "systemVoiceId\n");
    at.EnterHome();
    at.Open();
    at.OpenPrepare();
    at.Challenge(0);
    at.Click(*at.Versus()._battleStartButton);
    const double pressed = Time::Now();
    REQUIRE(at.game.Until([] { return UIManager::instance()->GetFadeState() != Fade::State::Idle; }));
    // The fade alone isn't enough as proof, because it could also come after a long wait for a
    // voice that never plays. It must begin within three seconds of the press.
    CHECK(Time::Now() < pressed + 3);
}

TEST_CASE("the list of opponents is renewed every ten minutes, and the player can renew it once a minute") {
    SeasonPlayer at;
    Game& game = at.game;
    at.EnterHome();
    at.Open();
    at.OpenPrepare();
    auto& prepare = at.Prepare();
    // Opening the pages may already have drawn opponents, so the draws are counted from here.
    const int first = at.player.teamSeason.draws;
    const auto draws = [&] { return at.player.teamSeason.draws - first; };
    // Suits presses that leave the player on the preparation page, since it requires that page to
    // be showing afterwards.
    const auto press = [&](const Ref<CustomButton>& button) {
        at.Click(*button);
        REQUIRE(at.Shows(prepare));
        game.StepFrames(2);
    };
    // The player can replace automatically chosen opponents immediately, but must then wait before replacing
    // them again.
    CHECK_FALSE(prepare._opponentResetTimeImage->ActiveSelf());
    press(prepare._opponentResetButton);
    CHECK(draws() == 1);
    // Less than a minute is left to wait, so the minutes are shown as 00.
    CHECK(prepare._opponentResetTimeNumLabel->text.starts_with("00:"));
    CHECK(prepare._opponentResetTimeImage->ActiveSelf());
    press(prepare._opponentResetButton);
    // The press during the wait must not draw again; it only shows the message.
    CHECK(draws() == 1);
    CHECK(at.Says("時間をおいて更新してください"));

    // After ten minutes, the next press on any button only replaces the opponents.
    at.ItIs(at.InDecember(10, 12).AddMinutes(11));
    press(prepare._changeTeamNameButton);
    CHECK(draws() == 2);
    CHECK_FALSE(Game::Find<InputWindow>());
    // The opponents are fresh now, so the same button opens its window again.
    at.Click(*prepare._changeTeamNameButton);
    at.Click(*game.WaitForWindow<InputWindow>()._button1);
    REQUIRE(at.Shows(prepare));
    // The last draw was at 12:11, so at 12:30 new opponents are due and the back button draws them
    // instead of closing the page.
    at.ItIs(at.InDecember(10, 12).AddMinutes(30));
    press(prepare._backButton->_button);
    CHECK(draws() == 3);

    // The opponents are replaced every ten minutes. If another page is open at that time, the opponents are
    // replaced when that page closes. `minutes` is the time since 12:00, and the clock now shows 12:30.
    int minutes = 30;
    const std::pair<Ref<CustomButton>, Ref<MenuPage>> pages[] = {
        {prepare._formationButton, prepare._menu->_formationTopMenu},
        {prepare._opponentCell.at(0)->_button, &at.Versus()}};
    for (const auto& [button, page] : pages) {
        at.Click(*button);
        REQUIRE(at.Shows(*page));
        game.StepFrames(40);
        // The clock moves to 12:41 in the first round and to 12:52 in the second, each time 11
        // minutes after the previous draw and so past the ten-minute limit.
        at.ItIs(at.InDecember(10, 12).AddMinutes(minutes += 11));
        // Counted just before the page closes, so that the one new draw must come from closing it.
        const int before = draws();
        at.Leave(*page);
        REQUIRE(at.Shows(prepare));
        CHECK(draws() == before + 1);
    }
    // The opponents were replaced a moment ago, so this time the back button closes the page at
    // once.
    at.Leave(prepare);
    CHECK(at.Top().IsActive());
}
