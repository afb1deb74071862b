/*
 * Starts quests and enters the field in a running game, and judges the result from outside:
 * requests are counted, windows looked for and fade states read. A start is a task that spans many
 * frames, so a test either runs it to its end or holds it and acts while it waits. Starts that are
 * expected to go wrong are held, so that `HasFailed` can be read afterwards.
 */
#include "game/quest/PlayStory.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/SystemUI.h"
#include "tests/support/HomePlayer.h"
#include "tests/support/Player.h"
#include "tests/support/TitlePlayer.h"

using namespace solvane;

TEST_CASE("a failed request for the player's quests is retried before the player sees an error") {
    Game game;
    NewPlayer(game);
    UseMasterContent({"DailyQuestMaster", "DailyQuestGroupMaster"});
    Refresh(game);
    const int before = game.server.api.CountRequests("/user/getInfo");
    // Preparing the player may request the same path, so requests are counted from `before` on.
    const auto asked = [&] { return game.server.api.CountRequests("/user/getInfo") - before; };
    SUBCASE("a retry succeeds") {
        // Two requests fail and the third succeeds, which makes 3.
        game.server.api.InjectFault({.path = "/user/getInfo", .times = 2, .code = "1002"});
        CHECK(game.Run(BeginDailyQuest(30001)));
        CHECK(asked() == 3);
        CHECK_FALSE(Game::Find<CommonWindow>());
    }
    SUBCASE("all retries fail") {
        // The first request and three retries meet the 4 faults, and then the error appears.
        game.server.api.InjectFault({.path = "/user/getInfo", .times = 4, .code = "1002"});
        const auto begun = BeginDailyQuest(30001);
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
        CHECK(game.Until([&] { return begun.IsDone(); }));
        CHECK(begun.HasFailed());
        CHECK(asked() == 4);
    }
}

TEST_CASE("when the player enters the field, the screen stays dark until the loading screen appears") {
    for (const bool is_quest : {true, false}) {
        CAPTURE(is_quest);
        Game game;
        NewPlayer(game);
        UseMasterContent({"DailyQuestMaster", "DailyQuestGroupMaster"});
        Refresh(game);
        const auto ui = UIManager::instance();
        if (is_quest) {
            CHECK(game.Run(BeginDailyQuest(30001)));
            CHECK(ui->GetFadeState() == Fade::State::Fade);
        } else {
            SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
        }
        bool is_seen = false;
        CHECK(game.Until([&] {
            const bool is_loading = ui->SystemUI()->_loadUICtrl->IsShown();
            // What matters is the gap between the field's scene being open and the loading screen
            // being shown; `is_seen` stays true once a frame in it wasn't dark.
            if (Scene::FindOpen("Assets/Scenes/Main") && !is_loading)
                is_seen = is_seen || ui->GetFadeState() != Fade::State::Fade;
            return is_loading;
        }));
        CHECK_FALSE(is_seen);
    }
}

TEST_CASE("a quest doesn't start if the player returns to the title while the screen fades out") {
    HomePlayer at;
    at.MarkHomeVisited();
    REQUIRE(at.WaitUntilUsable(at.EnterHome()));
    const auto begun = PlayStory(1002);
    const auto fade = [] { return UIManager::instance()->GetFadeState(); };
    REQUIRE(at.game.Until([&] { return fade() == Fade::State::FadeOut; }));
    SystemUtility::ToTitle();
    REQUIRE(at.game.Until(&TitlePlayer::IsAtTitle));
    // The extra 120 frames would let an abandoned start show itself if it went on. The checks then
    // want the title still in place, the fade at rest and the buttons usable.
    at.game.StepFrames(120);
    CHECK(begun.HasFailed());
    CHECK(TitlePlayer::IsAtTitle());
    CHECK(fade() == Fade::State::Idle);
    CHECK(CustomButton::InputEnabled());
}
