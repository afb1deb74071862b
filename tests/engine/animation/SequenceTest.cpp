#include "engine/animation/Sequence.h"
#include "engine/Engine.h"
#include "engine/scene/Scene.h"

using namespace engine;

namespace {

// Writes down what the sequence does to its target.
struct Diary final : SequenceClip {
    std::string name;
    std::vector<std::string>* lines = nullptr;

    void Write(const std::string& what, const Ref<Object>& target) {
        lines->push_back(fmt::format("{} {} {}", name, what, target ? target->DebugName() : "nothing"));
    }
    void OnSequenceStart(const Ref<Object>& target) override { Write("waits for", target); }
    void OnBegin(const Ref<Object>& target) override { Write("begins", target); }
    void OnStep(const Ref<Object>& target, float time) override {
        Write(fmt::format("{:.2f}", time), target);
    }
    void OnEnd(const Ref<Object>& target) override { Write("ends", target); }
};

// "a" runs from 0 to 1 second and "b" from 0.5 to 1.5.
struct Show {
    Show() {
        for (auto [name, start] : {std::pair("a", 0.0f), {"b", 0.5f}}) {
            Diary& clip = player.AddClip<Diary>(name, start, 1);
            clip.name = name;
            clip.lines = &lines;
        }
        player.manual = true;
        player.Bind("a", &player.object());
        player.stopped.Add(&player, [this](bool at_end) { lines.push_back(at_end ? "over" : "stopped"); });
    }
    std::vector<std::string> Take() { return std::exchange(lines, {}); }

    Engine engine;
    std::vector<std::string> lines;
    SequencePlayer& player = Scene::Open("test").Add("actor").Add<SequencePlayer>();
};

using Lines = std::vector<std::string>;

}

TEST_CASE("a sequence plays every clip from its start to its end, however long a step is") {
    Show show;
    CHECK(show.player.Duration() == 1.5f);
    show.player.Play();
    CHECK(show.Take() == Lines{"a waits for actor", "b waits for nothing", "a begins actor", "a 0.00 actor"});
    show.player.Evaluate(0.75f);
    CHECK(show.Take() == Lines{"a 0.75 actor", "b begins nothing", "b 0.25 nothing"});
    show.player.Evaluate(2);
    CHECK(show.Take() == Lines{"a 1.00 actor", "a ends actor", "b 1.00 nothing", "b ends nothing", "over"});
    show.player.Evaluate(1);
    CHECK(show.Take().empty());
}

TEST_CASE("a sequence that is stopped ends what runs, tells so once, and can begin anew") {
    Show show;
    show.player.Play();
    show.Take();
    show.player.Stop();
    show.player.Stop();
    CHECK(show.Take() == Lines{"a ends actor", "stopped"});
    show.player.Play();
    show.player.Play();
    CHECK(std::ranges::count(show.Take(), "stopped") == 1);
    CHECK(show.player.IsPlaying());
}

TEST_CASE("a loop goes on without a word, and an object that is switched off stops what plays by itself") {
    Show show;
    show.player.loop = true;
    show.player.Play();
    show.player.Evaluate(1.5f);
    show.Take();
    show.player.Evaluate(0.25f);
    CHECK(show.Take() == Lines{"a begins actor", "a 0.25 actor"});
    show.player.manual = false;
    show.engine.Step(0.5);
    CHECK(show.Take() == Lines{"a 0.75 actor", "b begins nothing", "b 0.25 nothing"});
    show.player.object().SetActive(false);
    CHECK(show.Take() == Lines{"a ends actor", "b ends nothing", "stopped"});
}
