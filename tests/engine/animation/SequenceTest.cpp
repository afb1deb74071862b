/*
 * Checks which calls a SequencePlayer makes to its clips, in which order and with which times.
 * Show sets up a player with two overlapping Diary clips that write into one shared list, so the
 * order between clips is checked as well. The tests move the player on with Play, Evaluate, SkipTo
 * or engine steps, and fetch the calls made since the last check with Take. One test uses a clip
 * type of its own and compares the end results of long and short updates.
 */
#include "engine/animation/Sequence.h"
#include "engine/Engine.h"
#include "engine/scene/Scene.h"

using namespace engine;

namespace {

// A clip that records each call, with the object to which the clip is bound.
struct Diary final : SequenceClip {
    std::string name;
    std::vector<std::string>* lines = nullptr;

    // Adds a line such as "a begins actor"; a clip without a bound object shows "nothing". `lines`
    // must be set before the player makes its first call.
    void Write(const std::string& what, const Ref<Object>& target) {
        lines->push_back(fmt::format("{} {} {}", name, what, target ? target->DebugName() : "nothing"));
    }
    void OnSequenceStart(const Ref<Object>& target) override { Write("waits for", target); }
    void OnBegin(const Ref<Object>& target) override { Write("begins", target); }
    // `time` counts from the clip's own start: at 0.75 s of the sequence, clip "b" gets 0.25.
    void OnStep(const Ref<Object>& target, float time) override {
        Write(fmt::format("{:.2f}", time), target);
    }
    void OnEnd(const Ref<Object>& target) override { Write("ends", target); }
};

// A sequence in which clip "a" runs from 0 to 1 second, and clip "b" from 0.5 to 1.5 seconds.
struct Show {
    Show() {
        for (auto [name, start] : {std::pair("a", 0.0f), {"b", 0.5f}}) {
            Diary& clip = player.AddClip<Diary>(name, start, 1);
            clip.name = name;
            clip.lines = &lines;
        }
        player.manual = true;
        // Only "a" is bound, so that the tests also cover a clip without a target.
        player.Bind("a", &player.object());
        // The list shows how the sequence ended: "over" if it reached its end, "stopped" if it was
        // broken off.
        player.stopped.Add(&player, [this](bool at_end) { lines.push_back(at_end ? "over" : "stopped"); });
    }
    // Hands over the lines and empties the list, so each check sees only the calls since the last
    // one.
    std::vector<std::string> Take() { return std::exchange(lines, {}); }

    // The engine is declared first because the initialiser of `player` opens a scene, which needs
    // a running engine.
    Engine engine;
    std::vector<std::string> lines;
    SequencePlayer& player = Scene::Open("test").Add("actor").Add<SequencePlayer>();
};

using Lines = std::vector<std::string>;

}

TEST_CASE("a sequence plays every clip from start to end, however much time passes between two updates") {
    Show show;
    CHECK(show.player.Duration() == 1.5f);
    // Play tells every clip that the sequence starts, even "b", which begins later. Clips that
    // start at 0 also begin and get their first step at once.
    show.player.Play();
    CHECK(show.Take() == Lines{"a waits for actor", "b waits for nothing", "a begins actor", "a 0.00 actor"});
    show.player.Evaluate(0.75f);
    CHECK(show.Take() == Lines{"b begins nothing", "a 0.75 actor", "b 0.25 nothing"});
    // This jumps from 0.75 s to 2.75 s. Each clip still gets a last step at its full length before
    // it ends, so none misses its final state.
    show.player.Evaluate(2);
    CHECK(show.Take() == Lines{"a 1.00 actor", "a ends actor", "b 1.00 nothing", "b ends nothing", "over"});
    show.player.Evaluate(1);
    CHECK(show.Take().empty());
}

TEST_CASE("stopping a sequence also stops the clips in the sequence") {
    Show show;
    show.player.Play();
    show.Take();
    // Clip "b" hasn't begun yet, so it gets no end. The second Stop has nothing left to stop and
    // adds no line.
    show.player.Stop();
    show.player.Stop();
    CHECK(show.Take() == Lines{"a ends actor", "stopped"});
    show.player.Play();
    // Playing again while the sequence runs breaks off the first run and starts anew, which gives
    // the single "stopped".
    show.player.Play();
    CHECK(std::ranges::count(show.Take(), "stopped") == 1);
    CHECK(show.player.IsPlaying());
}

TEST_CASE("a looping sequence repeats until the sequence's object is deactivated") {
    Show show;
    show.player.loop = true;
    show.player.Play();
    show.player.Evaluate(1.5f);
    show.Take();
    // The new round begins "a" again but doesn't repeat "waits for", which belongs to Play.
    show.player.Evaluate(0.25f);
    CHECK(show.Take() == Lines{"a begins actor", "a 0.25 actor"});
    // From here on the engine's steps move the player: 0.25 + 0.5 = 0.75 s.
    show.player.manual = false;
    show.engine.Step(0.5);
    CHECK(show.Take() == Lines{"b begins nothing", "a 0.75 actor", "b 0.25 nothing"});
    show.player.object().SetActive(false);
    CHECK(show.Take() == Lines{"a ends actor", "b ends nothing", "stopped"});
}

TEST_CASE("a sequence has the same result after one long update as after many short updates") {
    // A clip that writes its `name` into the shared text `place` when the clip begins and, if `lasts` is set,
    // in every step.
    struct Mark final : SequenceClip {
        char name = 0;
        bool lasts = false;
        std::string* place = nullptr;
        void OnBegin(const Ref<Object>&) override { *place = name; }
        void OnStep(const Ref<Object>&, float) override {
            if (lasts) *place = name;
        }
        // This adds to the text while the other calls replace it, so the result also shows which
        // ends came after the last write.
        void OnEnd(const Ref<Object>&) override { *place += '.'; }
    };
    Engine engine;
    auto& player = Scene::Open("test").Add("actor").Add<SequencePlayer>();
    player.manual = true;
    std::string place;
    const auto add = [&](char name, float start, float seconds, bool lasts) {
        Mark& clip = player.AddClip<Mark>(std::string(1, name), start, seconds);
        clip.name = name;
        clip.lasts = lasts;
        clip.place = &place;
    };
    // The clips are added out of the order of their starts, and "c" ends at the moment when "d"
    // begins. The result must depend on the times alone.
    add('c', 3, 1, false);
    add('a', 0, 6, false);
    add('b', 1, 1, true);
    add('d', 4, 1, false);
    const auto show = [&](float time, int steps) {
        place = "";
        // If an earlier run is still going, Play ends it first. What that writes is lost when "a"
        // begins at 0 and replaces the text.
        player.Play();
        for (int step = 0; step < steps; ++step)
            player.Evaluate(time / float(steps));
        return place;
    };
    // Each time lies half a second from the nearest start or end of a clip.
    for (const float time : {0.5f, 1.5f, 2.5f, 3.5f, 4.5f, 5.5f}) {
        CAPTURE(time);
        const std::string often = show(time, 64);
        CHECK(show(time, 1) == often);
    }
    // A step of 6 / 64 = 0.09375 has no rounding error, so 64 steps reach the end exactly.
    const std::string end = show(6, 64);
    show(1.5f, 1);
    // Finish must run everything after 1.5 s, including "c" and "d", which haven't begun yet.
    player.Finish();
    CHECK(place == end);
    CHECK_FALSE(player.IsPlaying());
}

TEST_CASE("if a sequence skips ahead, the clips in the skipped time still run") {
    Show show;
    show.player.manual = false;
    show.player.Play();
    show.engine.Step(0.25);
    show.player.Pause(true);
    // A paused sequence stands still but still counts as playing.
    show.engine.Step(1);
    CHECK(show.player.Elapsed() == 0.25f);
    CHECK(show.player.IsPlaying());
    show.player.Pause(false);
    show.Take();
    show.player.SkipTo(1.25f);
    CHECK(show.Take() == Lines{"b begins nothing", "a 1.00 actor", "a ends actor", "b 0.75 nothing"});
    // The step would lead to 2.25 s, but the elapsed time stops at the duration of 1.5.
    show.engine.Step(1);
    CHECK(show.player.Elapsed() == show.player.Duration());
}
