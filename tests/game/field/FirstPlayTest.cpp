/*
 * Plays the beginning of the game from the first quest to the home screen with simulated players.
 * FirstPlay chooses an action whenever Act is called, and the players derived from it override Act
 * to study the tutorials, press random buttons, meet server errors or turn back halfway. Progress
 * is compared through the text of DescribeProgress, the client's data and the account on the local
 * server. Tests that touch the account during a running game lock the server's calls first. The
 * last test uses a plain Game and sets the account to the end of a quest by hand.
 */
#include "tests/support/FirstPlay.h"
#include "engine/core/Ranges.h"
#include "engine/input/Input.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/main/PlayerUI.h"
#include "game/menus/home/HomeScene.h"
#include "game/menus/party/PartyMemberSelect.h"
#include "game/platform/SceneHelpers.h"
#include "game/quest/PlayStory.h"
#include "game/title/DownloadWindows.h"
#include "game/ui/BackButton.h"
#include "game/ui/TipsType.h"
#include "game/ui/TutorialMask.h"
#include "localserver/QuestProgress.h"
#include "tests/support/Errands.h"
#include "tests/support/FieldWalk.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"
#include "tests/support/StoryFight.h"

#include <random>

using namespace solvane;

TEST_CASE("after the first quest a new player reaches the home screen, and can start the next quest") {
    FirstPlay game;
    // Later checks make no sense without the home screen, so the test stops here if it isn't
    // reached.
    REQUIRE(game.PlayUntil([] { return Game::Find<HomeScene>(); }));
    CHECK(GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialMove));
    CHECK(game.PlayUntil([] { return FirstPlay::DescribeProgress().starts_with("4 1002-2"); }));
}

TEST_CASE(
    "after a restart during a tutorial, the tutorial continues at the same point without double rewards") {
    // The games below share this folder, so a new FirstPlay continues with the player that the one
    // before it has saved.
    KeptFolder folder;
    const auto is_in_game = [] { return FirstPlay::CurrentScene() != SceneManager::Scene::TITLE2; };
    {
        // Creates the account and is closed again at the end of the block. The loop below needs an
        // existing account to change.
        FirstPlay game({.dataFolder = folder.path});
        REQUIRE(game.PlayUntil(is_in_game));
    }
    // Progress texts at which the game has already been closed. The set lives outside the loops,
    // so one point doesn't cause a second restart.
    std::set<std::string> known;
    for (const auto& [quest, step] : {std::pair(1001, 2), {1001, 3}, {1002, 1}, {1002, 4}}) {
        CAPTURE(quest);
        CAPTURE(step);
        // Each round is one restart. The rounds go on until the quest step is over, and only the
        // first of them sets the starting point.
        for (bool begins = true, is_over = false; !is_over; begins = false) {
            FirstPlay game({.dataFolder = folder.path});
            localserver::PlayerAccount& player = game.server.accounts.All().back();
            if (begins) {
                // Later rounds must not repeat this, because they have to continue from what the
                // server saved before the restart.
                player.info.currentQuestList = {{quest, int(QuestTypes::Main), step, 0}};
                localserver::SetQuestStatus(player, quest, QuestTypes::Main, QuestStatusType::InProgress);
                if (quest > 1001)
                    localserver::SetQuestStatus(player, 1001, QuestTypes::Main, QuestStatusType::Clear);
            }
            // Play until the scene, the quest, its step or the number of completed tutorials changes.
            REQUIRE(game.PlayUntil([&] {
                // Lock the server. In the middle of a request, the quest may already have ended while its
                // reward is still missing.
                const auto held = game.server.api.LockCalls();
                // The lock ends when this function returns, so the server can go on working
                // between two calls.
                const auto& quests = player.info.currentQuestList;
                is_over = quests.empty() || quests.front().questId != quest || quests.front().step != step;
                // The insertion succeeds only for a text that is new. That ends the wait, and the
                // game is closed at exactly this point. If the step is over, nothing is inserted.
                return is_in_game() && (is_over || known.insert(FirstPlay::DescribeProgress()).second);
            }));
            // The rewards are complete only after the last step of quest 1002, so the other rounds
            // skip the checks.
            if (!is_over || step != 4 || quest != 1002) continue;
            // A set drops duplicates. If a tutorial had been saved twice, the list would be longer
            // than the set.
            const std::set<int> tutorials(player.info.tutorialFlagList.begin(),
                                          player.info.tutorialFlagList.end());
            CHECK(tutorials.contains(int(TipsType::TutorialHome)));
            CHECK(tutorials.size() == player.info.tutorialFlagList.size());
            // Exact counts, because a reward given twice after a restart would make them larger.
            CHECK(player.info.styleList.size() == 3);
            CHECK(player.info.partyList.at(0).detailList.size() == 2);
            // The gems include the quest's reward.
            CHECK(player.info.stone.freeStone == 3100);
            CHECK(game.PlayUntil([] { return Game::Find<HomeScene>(); }));
            CHECK(game.PlayUntil(
                [] { return GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialEnd); }));
        }
    }
}

namespace {

// Lets the character fight automatically, and follows each tutorial in a battle.
struct Learner : FirstPlay {
    using FirstPlay::FirstPlay;

    static bool IsFighting() {
        const auto battle = BattleManager::instance();
        return battle && battle->IsBattleState();
    }
    // The mask object can exist while it shows nothing, so it counts as a tutorial only while its
    // inner mask is active.
    static const TutorialMask* Tutorial() {
        const auto* mask = Find<TutorialMask>();
        return mask && mask->_mask->IsActive() ? mask : nullptr;
    }
    // Outside battles the ordinary first play goes on. In a battle the player obeys a visible
    // tutorial and otherwise fights.
    void Act() override {
        if (!IsFighting()) return FirstPlay::Act();
        frameSeconds = 1 / 30.0;
        const auto* tutorial = Tutorial();
        // Adds one in the first frame of a tutorial and zero after that: a mask that stays for 50
        // frames counts once. Two tutorials count separately only if a frame without a mask lies
        // between them.
        if (tutorial) tutorials += !is_told;
        is_told = tutorial;
        tutorial ? Obey(*tutorial) : Fight();
    }
    virtual void Fight() { PlayerUI::instance()->GetPlayerController()->is_auto = true; }
    // Tries both gestures that a tutorial may ask for, first a drag and then a click.
    void Obey(const TutorialMask& tutorial) {
        // The hole is given in the mask's own coordinates. With min (100, 40) and size (60, 20)
        // its middle is (130, 50), which the matrix then turns into a point on the screen.
        const Box hole = tutorial._unmask->hole;
        const glm::vec2 place =
            tutorial._unmask->rect().ToScreen() * glm::vec3(hole.min + hole.size / 2.0f, 1);
        fingers.Drag(place, place + glm::vec2(120, 0), 3);
        // The drag may already have finished the tutorial. The addresses are compared so that the
        // click doesn't land on whatever comes next.
        if (Find<TutorialMask>() == &tutorial) fingers.Click(place);
    }

    int tutorials = 0;
    // Whether a tutorial was visible at the previous action in a battle.
    bool is_told = false;
};

// Fights by hand. During a tutorial, this player mostly presses random buttons or connects and disconnects
// the gamepad, and only sometimes does what the tutorial asks.
struct Clumsy : Learner {
    // The same seed gives the same sequence of random numbers, so a failed run can be repeated.
    explicit Clumsy(uint32_t seed) : chance(seed) {}

    // Returns a number from 0 to count - 1; count must be above zero. The remainder is taken
    // before the conversion to int, so the result can't be negative.
    int Below(int count) { return int(chance() % uint32_t(count)); }
    void Fight() override { hands.Play(); }
    void Act() override {
        // The hands may still hold a movement key when a battle ends. The keys are released so
        // that the player doesn't keep walking in the next scene.
        if (!IsFighting())
            for (const char* key : {"w", "a", "s", "d"})
                Input::Set(fmt::format("<Keyboard>/{}", key), 0);
        // Below(3) gives 0, 1 or 2, so the player fumbles in about two of three actions and obeys
        // in the third. Without a tutorial no number is drawn.
        Tutorial() && Below(3) ? Fumble() : Learner::Act();
    }
    void Fumble() {
        static constexpr const char* keys[] = {"w", "s", "enter", "leftShift", "e", "r",    "q",
                                               "c", "t", "m",     "1",         "z", "space"};
        static constexpr const char* buttons[] = {"buttonSouth",  "buttonEast",    "buttonWest",
                                                  "buttonNorth",  "leftStick/up",  "dpad/right",
                                                  "leftShoulder", "rightShoulder", "start"};
        // Of eight equally likely values, 0 plugs the gamepad in or out, 1 clicks somewhere on the
        // screen, 2 to 4 press a gamepad button and 5 to 7 press a key. Without a gamepad, 2 to 4
        // press a key as well.
        const int kind = Below(8);
        if (kind == 0)
            Input::ConnectGamepad(!Input::HasGamepad());
        else if (kind == 1)
            fingers.Click({Below(1280), Below(720)});
        else if (kind < 5 && Input::HasGamepad())
            TitlePlayer::Press(fmt::format("<Gamepad>/{}", buttons[Below(int(std::size(buttons)))]));
        else
            TitlePlayer::Press(fmt::format("<Keyboard>/{}", keys[Below(int(std::size(keys)))]));
    }

    std::mt19937 chance;
    Hands hands{FightingStyle::Punches};
};

}

TEST_CASE("random input by a new player never blocks the tutorial") {
    // Three fixed seeds give three different but repeatable players. The seed is captured so that
    // a failure names the one to try again.
    for (const uint32_t seed : {1, 2, 3}) {
        CAPTURE(seed);
        Clumsy game(seed);
        CHECK(game.PlayUntil(
            [] { return GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialEnd); }, 6000));
    }
}

TEST_CASE("the first battles teach a new player every control") {
    Learner game;
    CHECK(game.PlayUntil([] { return FirstPlay::DescribeProgress().starts_with("4 1002-1"); }));
    // The counter isn't reset between the two checks, so the next part of the quest adds four more
    // tutorials to these.
    CHECK(game.tutorials == 4);
    CHECK(game.PlayUntil([] { return FirstPlay::DescribeProgress().starts_with("4 1002-3"); }));
    CHECK(game.tutorials == 8);
}

namespace {

// A player whose requests to the server often fail. If an error message offers a return to the title, the
// player accepts.
struct Unlucky : FirstPlay {
    // The fault describes how a request fails. Its path is filled in later, once for each group of
    // requests.
    explicit Unlucky(localserver::Fault in_fault) : fault(std::move(in_fault)) {}

    void Act() override {
        // At each new scene, quest step or tutorial, make the next request to each of these paths fail.
        if (CurrentScene() != SceneManager::Scene::TITLE2 && points.insert(DescribeProgress()).second) {
            // Removes faults that no request has used, so they don't pile up from one point to the
            // next.
            server.api.ClearFaults();
            for (const char* path : {"/quest/", "/user/tutorial/", "/gacha/", "/party/"}) {
                fault.path = path;
                server.api.InjectFault(fault);
            }
        }
        // A way out of an error message comes first, because the ordinary actions can't continue
        // behind it.
        if (const CustomButton* out = ErrandPlayer::WayOut()) return fingers.Click(*out);
        FirstPlay::Act();
    }

    localserver::Fault fault;
    // Points at which requests have already failed. After a return to the title the same point
    // isn't new, so the second attempt gets through and the player can't be stuck in endless
    // errors.
    std::set<std::string> points;
};

// Both parts are needed: the client must know that the tutorial has ended, and the home screen
// must really be there.
bool IsFirstPlayOver() {
    return GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialEnd) && Game::Find<HomeScene>();
}

}

TEST_CASE("a server error in the tutorial doesn't cost the player any progress") {
    // Three faults: the request fails on the way, its answer is lost after the server has handled it, or the
    // server refuses the request.
    for (const localserver::Fault& fault : {localserver::Fault{.status = 503}, {.cut = 0}, {.code = "903"}}) {
        CAPTURE(fault.status);
        CAPTURE(fault.code);
        Unlucky game(fault);
        const bool is_over = game.PlayUntil(&IsFirstPlayOver, 3000);
        // Captured before the requirement, so that a failure also tells on which screen the player
        // got stuck.
        CAPTURE(ErrandPlayer::DescribeScreen());
        REQUIRE(is_over);
        // The repeated session requests show that the faults really interrupted the player.
        // Without this check the test could pass with no error at all.
        CHECK(game.server.api.CountRequests("/account/session") > 5);
        const SystemParameters& player = PlayerData();
        CHECK(Contains(player.tutorial, int(TipsType::TutorialHome)));
        CHECK(player.quest_status.size() == 3);
        CHECK(player.style.size() == 3);
        // A style of 0 would mean that the second place in the party is still empty.
        CHECK(player.party.at(0).party_style_parameters.at(1).style_id != 0);
        // The exact sum covers both mistakes: a lost reward would make it smaller, and a reward
        // given twice would make it larger.
        CHECK(player.free_stone == 3200);
    }
}

TEST_CASE("if the player missed the home tutorial, the home screen doesn't stay locked") {
    FirstPlay game;
    // The account must exist before it can be changed below.
    REQUIRE(game.PlayUntil([] { return FirstPlay::CurrentScene() == SceneManager::Scene::MAIN; }));
    {
        // The server may be handling a request from the running game, so its calls are locked
        // while the account changes. The lock ends with the block, before the player needs the
        // server again.
        const auto held = game.server.api.LockCalls();
        localserver::PlayerAccount& player = game.server.accounts.All().back();
        for (const int quest : {1001, 1002})
            localserver::SetQuestStatus(player, quest, QuestTypes::Main, QuestStatusType::Clear);
        player.info.currentQuestList = {{1003, int(QuestTypes::Main), 3, 0}};
        // The home tutorial is missing from this list, although the player is already in quest
        // 1003.
        player.info.tutorialFlagList = {int(TipsType::TutorialGachaDraw), int(TipsType::TutorialGachaEnd)};
    }
    // The running client still has its old data. Going through the title makes it load the changed
    // account.
    SystemUtility::ToTitle();
    CHECK(game.PlayUntil(&IsFirstPlayOver));
}

namespace {

// A player whose second party member is refused by the server. The player then leaves the party menu by the
// back button.
struct Loner : FirstPlay {
    using FirstPlay::FirstPlay;

    void Act() override {
        const auto* members = Find<PartyMemberSelect>();
        // True after the first request to change a member, once its error message is closed. A
        // second request makes this false again, and the player returns to the ordinary behaviour.
        const bool is_refused = members && !Popup() && server.api.CountRequests("/party/changeMember") == 1;
        // The counter grows only while the first condition holds. After 100 such frames the player
        // gives up on the back button and plays on normally.
        if (!is_refused || ++taps_ > 100) return FirstPlay::Act();
        // The state flips at each call, so two frames make one tap and the 100 frames make at most
        // 50.
        Input::SetPointer(
            {0, Fingers::MiddleOf(members->_backButton->_button->object()), is_down_ = !is_down_});
    }

private:
    int taps_ = 0;
    bool is_down_ = false;
};

}

TEST_CASE(
    "the party tutorial is repeated if the player closes the party menu before adding a second member") {
    Loner game;
    game.server.api.InjectFault({.path = "/party/changeMember", .code = "1002"});
    const auto knows_party = [] {
        return GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialParty);
    };
    // One action, then one frame, up to 8000 times. The loop ends in the same way on success and
    // when the frames run out, so the requirement after it tells the two apart.
    for (int frame = 0; frame < 8000 && !knows_party(); ++frame) {
        game.Act();
        game.engine.Step(game.frameSeconds);
    }
    REQUIRE(knows_party());
    // The tutorial may count as finished only if the second place is filled, even though the first
    // attempt was refused.
    CHECK(PlayerData().party.at(0).party_style_parameters.at(1).style_id != 0);
    CHECK(game.PlayUntil(&IsFirstPlayOver));
}

TEST_CASE("every way to open the home screen completes the home tutorial") {
    Game game;
    localserver::PlayerAccount& player = NewPlayer(game);
    PlayerData().version.SetDownloadedVersion(game.server.api.resourceVersion);
    UseFieldContent();
    UseMasterContent({"FieldMaster", "QuestStepMaster", "QuestEventObjectMaster", "MainStoryQuestMaster"});
    // Holds the control for three frames and releases it for three, so the game sees a complete
    // press.
    const auto press = [&](const char* control) {
        for (bool pressed : {true, false}) {
            Input::Set(control, pressed);
            game.StepFrames(3);
        }
    };
    // This check also acts: it confirms the download on the way, so it has to be called repeatedly
    // until the home screen exists.
    const auto is_home = [&] {
        // On the way home, the game asks to download its remaining files.
        const auto* download = Game::Find<UpdateDownloadPopup>();
        // A click during the window's animation is avoided, so the button is pressed only while
        // the window stands still.
        if (download && !download->IsOpening() && !download->IsClosing())
            game.fingers.Click(*download->okButton);
        return Game::Find<HomeScene>();
    };
    struct Way {
        const char* name;
        std::function<void()> take;
        // Whether this way home works only if the player has completed all tutorials.
        bool needs_all_tutorials = false;
    };
    const Way ways[] = {{"its button", [&] { game.fingers.Click(*PlayerUI::instance()->buttons->home); }},
                        {"its key", [&] { press("<Keyboard>/2"); }},
                        {"the back key",
                         [&] {
                             // The back key first asks whether to leave, so this way has one
                             // window more than the others. The second button agrees.
                             press("<Keyboard>/escape");
                             game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
                         },
                         true},
                        {"the gamepad", [&] { press("<Gamepad>/select"); }}};
    for (const auto& [name, take, needs_all_tutorials] : ways) {
        CAPTURE(name);
        // The ways share one account, so each round puts the quest back to its last step and
        // clears the tutorials that the previous round completed.
        player.info.currentQuestList = {{1002, int(QuestTypes::Main), 4, 0}};
        player.info.tutorialFlagList.clear();
        if (needs_all_tutorials) player.info.tutorialFlagList = {int(TipsType::TutorialEnd)};
        // The account was changed on the server, and the client has to load it before the story
        // starts.
        Refresh(game);
        // Connected for the gamepad's own round and disconnected for the others.
        Input::ConnectGamepad(std::string(name) == "the gamepad");
        REQUIRE(game.Run(PlayStory(1002)));
        // The connection breaks once, and the player tries again.
        game.server.api.InjectFault({.path = "/user/tutorial/finish", .cut = 0});
        // Clicks through the explanations until the mask shows an arrow and no button of its own.
        // From then on the tutorial waits for the player to go home.
        const auto is_asked = [&] {
            const auto* mask = Game::Find<TutorialMask>();
            if (mask && mask->_button->IsActive()) game.fingers.Click({640, 300});
            return mask && mask->_arrow->IsActive() && !mask->_button->IsActive();
        };
        REQUIRE(game.Until(is_asked));
        // The keyboard can't move the player during the tutorial either.
        const glm::vec3 place = PlayersPlace();
        Input::Set("<Keyboard>/w", 1);
        // Half a minute isn't needed: a walking player would be clearly more than 0.1 units away
        // after 30 frames.
        game.StepFrames(30);
        Input::Set("<Keyboard>/w", 0);
        CHECK(glm::distance(PlayersPlace(), place) < 0.1f);
        take();
        // The answer to the request was lost, so a window asks the player, and its second button
        // sends the request again.
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
        REQUIRE(game.Until(is_home));
        // The server had already handled the first request when its answer was lost. The repeated
        // one must not save the tutorial a second time.
        CHECK(std::ranges::count(player.info.tutorialFlagList, int(TipsType::TutorialHome)) == 1);
        CHECK(GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialEnd));
        CHECK(player.info.currentQuestList.empty());
    }

    // The game was closed on the way home: the server has saved the tutorial's end, but not the quest's.
    player.info.currentQuestList = {{1002, int(QuestTypes::Main), 4, 0}};
    // The home tutorial is saved while the quest is still open, so the client has to finish the
    // quest without showing the tutorial again.
    player.info.tutorialFlagList = {int(TipsType::TutorialHome)};
    Refresh(game);
    REQUIRE(game.Run(PlayStory(1002)));
    // The home screen of the last round is still open. Without this wait the next check would find
    // it and pass too early.
    REQUIRE(game.Until([] { return !Game::Find<HomeScene>(); }));
    REQUIRE(game.Until(is_home));
    CHECK(GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialEnd));
    CHECK(player.info.currentQuestList.empty());
}
