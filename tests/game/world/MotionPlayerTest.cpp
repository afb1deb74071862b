#include "game/world/MotionPlayer.h"
#include "game/world/Cycler.h"
#include "tests/support/GameState.h"

using namespace solvane;

namespace {

// A MotionPlayer for a simple object, and a log of the callbacks.
struct Stage : GameState {
    Own<MotionPlayer> player;
    Ref<Animator> animator = &Scene::Open("Stage").Add("Somebody").Add<Animator>();
    std::string log;

    Stage() { player = Make<MotionPlayer>(animator, 0.1f); }
    void Load(const std::vector<MotionPlayer::MotionInfo>& motions) {
        bool is_loaded = false;
        player->Load(motions, [&] { is_loaded = true; });
        engine.StepUntil([&] { return is_loaded; });
    }
    void Play(double seconds) {
        for (double end = Time::Now() + seconds; Time::Now() < end;) {
            player->Update(1.0f / 60);
            engine.Step();
        }
    }
    Callback<> Tell(const char* what) {
        return [this, what] { log += what; };
    }
};

constexpr const char *talk = "character/motion/HomeTalk01", *idle = "character/motion/HomeIdle";

}

TEST_CASE("a motion plays its start, its loop and its end in this order") {
    using enum MotionPlayer::UseType;
    Stage stage;
    LoggedErrors errors;
    // `talk` is listed twice: with a start and a loop (StLp), and with a start, a loop and an end (All).
    // MotionPlayer must load all three parts.
    stage.Load({{StLp, talk}, {All, talk}, {StLp, idle}, {StLp, ""}});

    // The start lasts 0.45 s, the loop 2.4 s and the end 0.5 s, so the motion ends after 3.35 s.
    stage.player->PlayStartEnd(0.1f, talk, stage.Tell("end "));
    stage.Play(3.1);
    CHECK(stage.log == "");
    CHECK(stage.player->IsPlaying());
    stage.Play(0.6);
    CHECK(stage.log == "end ");
    CHECK_FALSE(stage.player->IsPlaying());

    // The callback of a replaced motion isn't called. A loop that was started without a callback is repeated
    // until Stop.
    stage.player->PlayStartWithBlend(talk, stage.Tell("never "));
    stage.player->PlayStartLoop(0.1f, idle);
    stage.Play(12);
    CHECK(stage.player->IsPlaying());
    stage.player->Stop();
    CHECK_FALSE(stage.player->IsPlaying());
    // If the requested motion or its end part wasn't loaded, the callback is called at once.
    stage.player->PlayEnd(idle, stage.Tell("missing "));
    stage.player->PlayNormal("nothing", stage.Tell("unknown"));
    CHECK(stage.log == "end missing unknown");
    CHECK(errors.texts.empty());
}

TEST_CASE("after a pause, a repeating timer continues with the remaining time") {
    int count = 0;
    Cycler cycler(1, [&] { ++count; });
    cycler.Update(5);
    CHECK(count == 0);
    cycler.Start();
    for (int step = 0; step < 3; ++step)
        cycler.Update(0.6f);
    CHECK(count == 1);
    cycler.Stop();
    cycler.Update(9);
    cycler.Continue();
    cycler.Update(0.3f);
    CHECK(count == 1);
    cycler.Update(0.2f);
    CHECK(count == 2);
    cycler.SetStart(2, nullptr);
    cycler.Update(3);
    CHECK(count == 2);
}
