/*
 * Disturbs co-op sessions by stopped games, broken connections, refused requests and delayed
 * replies, and checks that the players get the right message and end up on a usable page. GoTo
 * brings a lobby of two to a chosen point, with player 0 as the host and player 1 as the client,
 * and Cause then makes one of them go missing. Games listed in skippedGames stand still while the
 * others run, so a test has to clear the list before it expects anything from them. A lock from
 * LockCalls holds back the server's replies until it is released. Tests that go through several
 * cases reuse one lobby, so each round has to end with both players back in it.
 */
#include "engine/input/Input.h"
#include "game/battle/control/EnemyController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/BattleSubMenu.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/data/master/ItemRows.h"
#include "game/multiplayer/lobby/CreateTeamMain.h"
#include "game/multiplayer/lobby/MenuTopMain.h"
#include "game/multiplayer/lobby/MultiCoopStyleView.h"
#include "game/multiplayer/lobby/StageSelectMain.h"
#include "game/multiplayer/menus/RoomPopups.h"
#include "game/platform/SceneHelpers.h"
#include "game/title/Title2Scene.h"
#include "game/ui/BackButton.h"
#include "game/ui/SystemUI.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsWindow.h"
#include "game/world/ObjectManager.h"
#include "tests/support/CoopLobby.h"
#include "tests/support/LoggedErrors.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

// The values follow the course of a game, and GoTo stops as soon as it has reached the wanted one.
NAMED_ENUM(Step, Joining, Room, Ready, Start, Loading, Battle, Result)

// Advances both players to `step`.
void GoTo(CoopLobby& lobby, Step step) {
    lobby.ChooseStage(0);
    lobby.OpenRoom(0);
    lobby.ChooseStage(1);
    // The client has chosen a room but hasn't finished joining it, so the trouble falls into the
    // middle of the attempt.
    if (step == Step::Joining) return lobby.ChooseRoom(1);
    lobby.JoinRoom(1);
    if (step == Step::Room) return;
    for (size_t i = 0; i < 2; ++i)
        lobby.Press(i, *lobby.WaitForScreen<CreateTeamMain>(i).preparation_button);
    // The host can start only after both players have reported that they are ready, which takes
    // some frames to arrive.
    const auto can_start = [&] {
        return lobby.WaitForScreen<CreateTeamMain>(0).gamestart_button->interactable;
    };
    REQUIRE(lobby.Until(can_start));
    if (step == Step::Ready) return;
    lobby.Press(0, *lobby.WaitForScreen<CreateTeamMain>(0).gamestart_button);
    // Each step is recognised by what the games show. Start needs only the client's room to have
    // changed its state, Loading needs one of the games to have left the lobby, and Battle needs
    // the clock to run in both rooms. Result passes through Battle first, and the steps before
    // Start have already returned.
    const auto is_there = [&] {
        switch (step) {
        case Step::Joining:
        case Step::Room:
        case Step::Ready:
        case Step::Start:
            return lobby.Room(1).GameState == MultiRoom::NetworkGameState::Game;
        case Step::Loading:
            return !lobby.IsInLobby(0) || !lobby.IsInLobby(1);
        case Step::Battle:
        case Step::Result:
            return lobby.Room(0).current_time_value > 0 && lobby.Room(1).current_time_value > 0;
        }
        return false;
    };
    REQUIRE(lobby.Until(is_there));
    if (step != Step::Result) return;
    // The lobby may have seen battles before, so the wait below looks for an increase and not for
    // a fixed number.
    const size_t reports = lobby.CountEndReports(0);
    lobby.BeatBoss();
    REQUIRE(lobby.Until([&] { return lobby.CountEndReports(0) > reports; }));
}

// How a player goes missing. Silent: the game stops responding. Late: it stops for a few seconds. Lost: the
// connection breaks. Gone: the player leaves the session.
NAMED_ENUM(Trouble, Silent, Late, Lost, Gone)

void Cause(CoopLobby& lobby, size_t player, Trouble trouble) {
    constexpr double moment = 5;
    // Selects the game whose MultiManager is used below.
    lobby.At(player);
    // The game isn't skipped here: it keeps running and has to deal with the broken connection
    // itself.
    if (trouble == Trouble::Lost)
        return MultiManager::instance()->OnSessionLost(ShutdownReason::ConnectionLost);
    if (trouble == Trouble::Gone) {
        MultiManager::instance()->EndSession();
        // The game runs for three more frames after it has left the session, and only then stands
        // still like a silent one.
        for (int frames = 3; frames > 0; --frames)
            lobby.Step();
    }
    // This replaces the list instead of adding to it. After Silent and Gone the game stays stopped
    // until the caller clears the list.
    lobby.skippedGames = {player};
    if (trouble != Trouble::Late) return;
    // A condition that never holds turns Until into a plain wait, here of five seconds.
    lobby.Until([] { return false; }, moment);
    lobby.skippedGames.clear();
}

// A lobby that never removes silent clients. This imitates games that are stuck but still connected.
struct StuckLobby {
    StuckLobby() {
        // The variable has to be set before the lobby is built, and it is removed right afterwards
        // so that lobbies of other tests keep the usual limit.
        setenv("GAME_SESSIONS_SILENCESECONDS", "100000", 1);
        lobby.emplace(2);
        unsetenv("GAME_SESSIONS_SILENCESECONDS");
    }
    // Optional, so that the constructor's body can set the variable before it creates the lobby. A
    // plain member would be built too early.
    std::optional<CoopLobby> lobby;
};

}

TEST_CASE("if host or client disappears at any step, the other continues or returns to the lobby") {
    CoopLobby lobby(2);
    // The accounts last for the whole test, so the items are given once for all 14 rounds: seven
    // cases, each with either player missing.
    for (size_t i = 0; i < 2; ++i)
        lobby.Account(i).Give(int(ItemType::QuestConsump), 1000003, 900);
    const auto battles = [&](size_t i) { return lobby.Account(i).coop.history.size(); };
    for (const auto& [step, trouble] : {std::pair(Step::Joining, Trouble::Silent),
                                        {Step::Room, Trouble::Silent},
                                        {Step::Start, Trouble::Late},
                                        {Step::Loading, Trouble::Lost},
                                        {Step::Battle, Trouble::Silent},
                                        {Step::Battle, Trouble::Gone},
                                        {Step::Result, Trouble::Silent}})
        for (const size_t gone : {size_t(0), size_t(1)}) {
            CAPTURE(EnumName(step));
            CAPTURE(EnumName(trouble));
            CAPTURE(gone);
            // `1 - gone` is the player who stays: 1 if the host is missing, 0 if the client is.
            // The count is taken before GoTo, because GoTo wins the battle itself if the step is
            // Result.
            const size_t before = battles(1 - gone);
            GoTo(lobby, step);
            Cause(lobby, gone, trouble);
            // With Trouble::Late, both players stay in the battle until the host wins. So wait for the host's
            // return first.
            if (trouble == Trouble::Late) CHECK(lobby.ReturnToLobby(0));
            CHECK(lobby.ReturnToLobby(1 - gone));
            // A battle that was won still counts.
            if (step == Step::Result) CHECK(battles(1 - gone) == before + 1);
            // The missing player's game runs again, and must return to the lobby, too.
            lobby.skippedGames.clear();
            lobby.At(gone);
            // This player has ended the session on its own, so the test itself sends the game to
            // the co-op scene.
            if (trouble == Trouble::Gone)
                SceneManager::instance()->SetNextScene(SceneManager::Scene::MULTI_COOP);
            CHECK(lobby.ReturnToLobby(gone));
        }
}

TEST_CASE(
    "if the session is lost while a battle is loading, the players return to the lobby without errors") {
    CoopLobby lobby(2);
    for (size_t i = 0; i < 2; ++i)
        lobby.Account(i).Give(int(ItemType::QuestConsump), 1000003, 900);
    // After this many frames of loading, the client waits for the host's characters, and keeps waiting if the
    // host doesn't respond.
    constexpr int frames_until_waiting = 240;
    // Breaks the connection at several moments of loading, as different parts of the battle are
    // unfinished at each of them.
    for (const int frames : {1, 24, 44, 52, frames_until_waiting}) {
        CAPTURE(frames);
        GoTo(lobby, Step::Loading);
        if (frames == frames_until_waiting) lobby.skippedGames = {0};
        for (int i = 0; i < frames; ++i)
            lobby.Step();
        // Created only now, so that the check at the end of the round concerns the loss and not
        // the way to it.
        const LoggedErrors errors;
        Cause(lobby, 1, Trouble::Lost);
        // In the last round the host was standing still. It has to run again before it can return.
        lobby.skippedGames.clear();
        for (const size_t player : {size_t(1), size_t(0)})
            CHECK(lobby.ReturnToLobby(player));
        CHECK(errors.texts == std::vector<std::string>());
    }
}

TEST_CASE("a connected player whose game is stuck delays the others by a minute at most") {
    // The session doesn't drop the silent player here, so the other one can get away only because
    // the game itself stops waiting.
    StuckLobby stuck;
    CoopLobby& lobby = *stuck.lobby;
    for (const Step step : {Step::Start, Step::Loading})
        for (const size_t gone : {size_t(0), size_t(1)}) {
            CAPTURE(EnumName(step));
            CAPTURE(gone);
            GoTo(lobby, step);
            lobby.skippedGames = {gone};
            CHECK(lobby.ReturnToLobby(1 - gone));
            // The stuck game goes on from where it stopped and has to find its way back, although
            // the other player has already left.
            lobby.skippedGames.clear();
            CHECK(lobby.ReturnToLobby(gone));
        }
}

TEST_CASE("while the server prepares a battle, the client's room shows that all members are ready") {
    CoopLobby lobby(2);
    GoTo(lobby, Step::Ready);
    // Holds back the server's replies, so that the battle stays in preparation until the lock is
    // released.
    auto held = lobby.Server().api.LockCalls();
    lobby.Press(0, *lobby.WaitForScreen<CreateTeamMain>(0).gamestart_button);
    REQUIRE(lobby.Until([&] { return lobby.Room(1).GameState == MultiRoom::NetworkGameState::Game; }));
    // Half a second for the client's page to take over the new state.
    lobby.Until([] { return false; }, 0.5);
    lobby.At(1);
    CHECK(UIManager::instance()->SystemUI()->GetConnectUIDispEnable());
    for (size_t member = 0; member < 2; ++member)
        CHECK(Game::Find<CreateTeamMain>()->teams[member]->preparation_ok->IsActive());
    held.unlock();
    // Once the server answers, the client goes on to the battle, and the sign for a running
    // connection must not be left on the screen.
    CHECK(lobby.Until([&] { return !lobby.IsInLobby(1); }));
    CHECK_FALSE(UIManager::instance()->SystemUI()->GetConnectUIDispEnable());
}

TEST_CASE(
    "if the server refuses the host's battle, the client is told before the host closes the error message") {
    CoopLobby lobby(2);
    // The two requests fail at different times. Without a key, the battle ends before either game
    // loads it; a refusal of the start hits the host when the client is already loading.
    for (const char* path : {"/coop/createCoopKey", "/coop/start"}) {
        CAPTURE(path);
        GoTo(lobby, Step::Ready);
        // Comparing with a std::string compares the characters. Two plain pointers would compare
        // addresses.
        const bool is_client_first = path == std::string("/coop/start");
        if (!is_client_first) lobby.Server().api.InjectFault({.path = path, .code = "1002"});
        lobby.At(0).fingers.Click(*lobby.WaitForScreen<CreateTeamMain>(0).gamestart_button);
        if (is_client_first) {
            // Let the client's request succeed, so that its game loads the battle.
            REQUIRE(lobby.Until([&] { return !lobby.Room(1).CoopKey.empty(); }));
            // The host stands still until the client is loading. Its own request then runs into
            // the fault that is set up below.
            lobby.skippedGames = {0};
            REQUIRE(lobby.Until([&] { return !lobby.IsInLobby(1); }));
            lobby.Server().api.InjectFault({.path = path, .code = "1002"});
            lobby.skippedGames.clear();
        }
        const auto& refusal = lobby.WaitForWindow<CommonWindow>(0);
        CHECK(lobby.WaitForWindow<CommonWindow>(1)._bodyLabel->text.starts_with("ルームが解散しました。"));
        lobby.Answer(1);
        CHECK(lobby.ReturnToLobby(1));
        lobby.At(0);
        // The host's message is still open although the client has already read its own and
        // returned, so the client didn't depend on the host's answer.
        CHECK_FALSE(refusal.IsClosing());
        lobby.Answer(0);
        lobby.WaitForScreen<StageInfoMain>(0);
        // One refusal must not leave a second message behind.
        CHECK_FALSE(Game::Find<CommonWindow>());
    }
}

TEST_CASE("after three seconds, the loading screen says that the game waits for other players") {
    CoopLobby lobby(2);
    // Also selects the player's game, because each game has its own loading screen.
    const auto is_told = [&](size_t player) {
        lobby.At(player);
        return UIManager::instance()->SystemUI()->_loadUICtrl->waiting->IsActive();
    };
    GoTo(lobby, Step::Loading);
    // The host's game stops for some seconds, so the client has to wait for the host's character.
    lobby.skippedGames = {0};
    // The text has to stay hidden for three seconds and then show within the next five, so it may
    // appear between 3 and 8 seconds after the host has stopped.
    CHECK_FALSE(lobby.Until([&] { return is_told(1); }, 3));
    CHECK(lobby.Until([&] { return is_told(1); }, 5));
    lobby.skippedGames.clear();
    CHECK(lobby.Until([&] { return !is_told(1); }, 5));
    // Collects the answer over the whole wait. The text could show for a few frames and be gone
    // again by the time the battle starts.
    bool is_host_told = false;
    REQUIRE(lobby.Until([&] {
        is_host_told |= is_told(0);
        return lobby.Room(0).current_time_value > 0;
    }));
    CHECK_FALSE(is_host_told);
    CHECK_FALSE(is_told(1));
}

TEST_CASE("if the host stops responding at the start of a battle, the client returns to the list of rooms") {
    StuckLobby stuck;
    CoopLobby& lobby = *stuck.lobby;
    GoTo(lobby, Step::Ready);
    // The host is stopped while its request is unanswered. The client already believes that the
    // battle begins, but the host will never continue it.
    auto held = lobby.Server().api.LockCalls();
    lobby.At(0).fingers.Click(*lobby.WaitForScreen<CreateTeamMain>(0).gamestart_button);
    REQUIRE(lobby.Until([&] { return lobby.Room(1).GameState == MultiRoom::NetworkGameState::Game; }));
    lobby.skippedGames = {0};
    held.unlock();
    const auto is_told = [&] { return (lobby.At(1), Game::Find<CommonWindow>()); };
    // As the session keeps the silent host, the message has to come from the client's own time
    // limit, within 60 seconds.
    REQUIRE(lobby.Until(is_told, 60));
    CHECK(lobby.WaitForWindow<CommonWindow>(1)._bodyLabel->text == "ルームが解散しました。");
    lobby.Answer(1);
    lobby.WaitForScreen<StageInfoMain>(1);
    CHECK_FALSE(is_told());
}

TEST_CASE("if a co-op room closes while a player reads tips, the player returns to the list of rooms") {
    CoopLobby lobby(2);
    GoTo(lobby, Step::Room);
    lobby.Press(1, *lobby.WaitForScreen<CreateTeamMain>(1)._tipsButton->_button);
    lobby.WaitForWindow<TipsWindow>(1);
    // By going back, the host closes the room while the client still has the tips open.
    lobby.Press(0, *lobby.WaitForScreen<CreateTeamMain>(0)._backButton->GetButton());
    lobby.Answer(1);
    lobby.WaitForScreen<StageInfoMain>(1);
    CHECK(lobby.Until([&] { return (lobby.At(1), !Game::Find<TipsWindow>()); }, 1));
    // The key has to reach the page itself. If a leftover window took it, the player wouldn't get
    // to the list of stages.
    PressKey(lobby.At(1), "<Keyboard>/escape");
    lobby.WaitForScreen<StageSelectMain>(1);
}

TEST_CASE("a battle doesn't start for a player who is missing in the server's list of members") {
    CoopLobby lobby(1);
    lobby.Press(0, *lobby.WaitForScreen<MenuTopMain>(0).solo_play_button);
    lobby.Press(0, *lobby.WaitForScreen<StageSelectMain>(0).stage_list->CellAt(0)->_button);
    auto& server = lobby.Server().api;
    // The reply has code 0 and the server's own versions but contains no members. Doubled braces
    // are how fmt writes single ones.
    server.InjectFault({.path = "/coop/getCoopParty",
                        .body = fmt::format(R"({{"code": "0", "masterVersion": {}, "resourceVersion": {}}})",
                                            server.masterVersion, server.resourceVersion)});
    lobby.Press(0, *lobby.WaitForScreen<CreateTeamMain>(0).gamestart_button);
    CHECK(lobby.WaitForWindow<CommonWindow>(0)._bodyLabel->text == "ルームが解散しました。");
    lobby.Answer(0);
    lobby.WaitForScreen<StageSelectMain>(0);
}

TEST_CASE("a failed request for rooms shows only one error message") {
    CoopLobby lobby(1);
    lobby.ChooseStage(0);
    lobby.Server().api.InjectFault({.path = "/coop/getPhotonAuthkey", .cut = 0});
    lobby.Press(0, *lobby.WaitForScreen<StageInfoMain>(0).reload_button);
    lobby.Answer(0);
    // A window that is closing doesn't count, since the message just answered may still be on its
    // way out.
    const auto is_told = [] {
        return Game::Find<CommonWindow>() && !Game::Find<CommonWindow>()->IsClosing();
    };
    // Ends at a second message or when the player leaves the lobby, whichever comes first. Only
    // the second is right.
    CHECK(lobby.Until([&] { return is_told() || !lobby.IsInLobby(0); }));
    CHECK_FALSE(is_told());
}

TEST_CASE("pressing the button for a new room while the list of rooms loads opens one room afterwards") {
    CoopLobby lobby(1);
    const auto& page = lobby.ChooseStage(0);
    // Starts loading the list. The list arrives once the returned lock is released.
    const auto load = [&] {
        // The lock is taken before the press, so the reply can't arrive early. Returning it hands
        // it to the caller, and the list stays pending until the caller releases it.
        auto held = lobby.Server().api.LockCalls();
        lobby.Press(0, *page.reload_button);
        CHECK(page.IsBusy());
        return held;
    };
    auto held = load();
    // Two presses during loading must be remembered as one. The window opens after the release,
    // and once it is closed it doesn't open again.
    for (int presses = 0; presses < 2; ++presses)
        lobby.Press(0, *page.create_team_button);
    CHECK_FALSE(Game::Find<MultiplayConditionSetting>());
    held.unlock();
    lobby.Press(0, *lobby.WaitForWindow<MultiplayConditionSetting>(0)._button1);
    lobby.WaitForScreen<StageInfoMain>(0);
    CHECK_FALSE(Game::Find<MultiplayConditionSetting>());
    // The newest press counts: the player goes back, or changes the decision to go back.
    held = load();
    lobby.Press(0, *page.create_team_button);
    lobby.Press(0, *page._backButton->_button);
    held.unlock();
    lobby.WaitForScreen<StageSelectMain>(0);
    CHECK_FALSE(Game::Find<MultiplayConditionSetting>());
    lobby.ChooseStage(0);
    // `held` has been released by now. It has to be, because load takes the new lock before the
    // assignment drops the old one.
    held = load();
    lobby.Press(0, *page._backButton->_button);
    lobby.Press(0, *page.create_team_button);
    held.unlock();
    lobby.Press(0, *lobby.WaitForWindow<MultiplayConditionSetting>(0)._button1);
    lobby.WaitForScreen<StageInfoMain>(0);
    // Without a press, no room is opened.
    load().unlock();
    lobby.WaitForScreen<StageInfoMain>(0);
    CHECK_FALSE(Game::Find<MultiplayConditionSetting>());
}

TEST_CASE("after returning to the title during a search for rooms, the player can search again") {
    CoopLobby lobby(1);
    lobby.ChooseStage(0);
    auto& server = lobby.Server().api;
    // Choosing the stage has already sent this request, so the wait below looks for one more.
    const size_t asked = server.CountRequests("/coop/getPhotonAuthkey");
    server.InjectFault({.path = "/coop/getPhotonAuthkey", .delay = 1});
    lobby.Press(0, *lobby.WaitForScreen<StageInfoMain>(0).reload_button);
    // The return to the title has to happen while the reply is still outstanding.
    REQUIRE(lobby.Until([&] { return server.CountRequests("/coop/getPhotonAuthkey") > asked; }));
    SystemUtility::ToTitle();
    REQUIRE(lobby.Until([] { return Game::Find<Title2Scene>(); }));
    // Keeps the title from going on by itself while the old request runs out.
    Game::Find<Title2Scene>()->SetEnabled(false);
    REQUIRE(lobby.Until([] { return !ClientAPI::ClientAPIManager::instance()->isRequestExist(); }));
    // Some more frames let the late reply take effect before its traces are looked for.
    for (int frames = 30; frames > 0; --frames)
        lobby.Step();
    CHECK_FALSE(UIManager::instance()->SystemUI()->GetConnectUIDispEnable());
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MULTI_COOP);
    lobby.ChooseStage(0);
}

TEST_CASE("a player who enters a battle late sees only the remaining enemies") {
    StuckLobby stuck;
    CoopLobby& lobby = *stuck.lobby;
    // Collects the IDs of the living enemies in one game as a set, so that two games can be
    // compared whatever order they keep them in. It also leaves that game selected.
    const auto enemies = [&](size_t i) {
        std::set<std::string> names;
        lobby.At(i);
        // This game may still be loading.
        if (!ObjectManager::instance()) return names;
        for (const auto& enemy :
             ObjectManager::instance()->GetObjectControllerGroup<BattleController>(ObjectGroup::Enemy))
            if (!enemy->GetBattleParameter()->IsDead()) names.insert(enemy->GetBattleParameter()->user_id);
        return names;
    };
    GoTo(lobby, Step::Loading);
    lobby.skippedGames = {1};
    REQUIRE(lobby.Until([&] { return lobby.Room(0).current_time_value > 0; }, 60));
    const size_t first = enemies(0).size();
    // Works on the host's enemies, because the call of `enemies(0)` just above has selected that
    // game.
    for (const auto& enemy :
         ObjectManager::instance()->GetObjectControllerGroup<EnemyController>(ObjectGroup::Enemy))
        if (enemy->GetEnemyType() != EnemyController::EnemyType::Boss) {
            // One blow defeats a single enemy. The boss is left out, since beating it would end
            // the battle.
            enemy->ReceiveCurrentHPCalculation(1000000, 0);
            break;
        }
    CHECK(lobby.Until([&] { return enemies(0).size() == first - 1; }));
    // Waits for a new enemy to appear. The client then has to leave out the defeated one and
    // include the new one.
    REQUIRE(lobby.Until([&] { return enemies(0).size() > first - 1; }, 60));
    lobby.skippedGames.clear();
    // Compares IDs and not numbers: with one enemy defeated and one added, the count is the same
    // as at the start.
    CHECK(lobby.Until([&] { return enemies(1) == enemies(0); }, 30));
    // Enemies that take part in the fight have HP bars.
    const auto take_part = [&] {
        lobby.At(1);
        return std::ranges::all_of(
            ObjectManager::instance()->GetObjectControllerGroup<BattleController>(ObjectGroup::Enemy),
            [](const auto& enemy) { return enemy->IsBattle() || enemy->GetBattleParameter()->IsDead(); });
    };
    CHECK(lobby.Until(take_part, 5));
}

TEST_CASE("if the server refuses the result of a co-op battle, all players return to the title") {
    CoopLobby lobby(2);
    GoTo(lobby, Step::Battle);
    // The fault applies twice, once for the report of each player.
    lobby.Server().api.InjectFault({.path = "/coop/end", .times = 2, .code = "903"});
    lobby.BeatBoss();
    for (size_t i = 0; i < 2; ++i) {
        lobby.Answer(i);
        CHECK(lobby.Until([&] { return (lobby.At(i), Game::Find<Title2Scene>()); }));
    }
}

TEST_CASE("with a gamepad, the player can close a battle's error message while the pause menu is open") {
    CoopLobby lobby(1);
    Input::ConnectGamepad(true);
    lobby.WaitForScreen<MenuTopMain>(0);
    // Open a pop-up once, so that its window is loaded. The error message at the end of the battle uses the
    // same window, and then appears without delay.
    const Task<Choice> told = UIManager::instance()->Ask({});
    lobby.Answer(0);
    lobby.Press(0, *lobby.WaitForScreen<MenuTopMain>(0).solo_play_button);
    lobby.Press(0, *lobby.WaitForScreen<StageSelectMain>(0).stage_list->CellAt(0)->_button);
    lobby.Press(0, *lobby.WaitForScreen<CreateTeamMain>(0).gamestart_button);
    REQUIRE(lobby.Until([&] { return !lobby.IsInLobby(0) && lobby.Room(0).current_time_value > 0; }));
    lobby.Until([] { return false; }, 1);
    PressKey(lobby.At(0), "<Gamepad>/dpad/right");
    lobby.WaitForWindow<BattleSubMenu>(0);
    // Set up only once the pause menu is open, so that the error message comes on top of it.
    lobby.Server().api.InjectFault({.path = "/coop/end", .code = "100"});
    lobby.BeatBoss();
    lobby.WaitForWindow<CommonWindow>(0);
    lobby.Until([] { return false; }, 1);
    // The button has to act on the message and not on the pause menu behind it. Arriving at the
    // title shows that it did.
    PressKey(lobby.At(0), "<Gamepad>/buttonSouth");
    CHECK(lobby.Until([] { return Game::Find<Title2Scene>(); }));
}

TEST_CASE("a client that views the battle's result is told that the host has closed the room") {
    CoopLobby lobby(2);
    GoTo(lobby, Step::Result);
    Cause(lobby, 0, Trouble::Gone);
    // The client is still looking at the result when the host leaves. The message may wait until
    // the result has been closed.
    lobby.CloseResult(1);
    REQUIRE(lobby.Until([&] { return lobby.IsInLobby(1); }));
    CHECK(lobby.WaitForWindow<CommonWindow>(1)._bodyLabel->text == "ルームが解散しました。");
    // The message appears over the first page of the lobby.
    REQUIRE(Game::Find<MenuTopMain>());
    // Checked before the message is answered, since the page has to be there behind it.
    CHECK(Game::Find<MenuTopMain>()->multi_play_button->IsActive());
    lobby.Answer(1);
    lobby.WaitForScreen<MenuTopMain>(1);
}
