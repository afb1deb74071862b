/*
 * Checks the order in which a battle controller starts, updates, asks and ends its rules, and how
 * co-op battle data handle repeated reports and lookups. Rules are added to a scene object,
 * `Begin` gathers them into a controller and initialises it, and `Run` steps the engine while an
 * asynchronous call is in progress. The rules write their calls into one shared string, so the
 * order of its words is the order of events. `Heard` empties that string, so a check sees just
 * what happened since the last call.
 */
#include "engine/Engine.h"
#include "game/battle/rules/BattleContextController.h"

using namespace solvane::Battle::BattleContext;
using solvane::BattleContextDataBase;
using solvane::BattleResult;
using RuleType = BattleComponentType;
using RuleGroup = solvane::Battle::BattleContext::Priority;

namespace {

// A rule that records the calls that it receives.
class NotedRule final : public RuleComponent {
public:
    NotedRule(std::string name, RuleType type, RuleGroup priority, std::string& heard)
        : RuleComponent(type, priority), name_(std::move(name)), heard_(heard) {}

    // How many frames each asynchronous call takes.
    int frames = 0;
    BattleResult verdict{};
    std::optional<RuleGroup> priority_after_enter;

    Task<> Init(Ref<BattleContextDataBase>) override { return Take("init"); }
    Task<> Enter() override {
        co_await Take("enter");
        priority = priority_after_enter.value_or(priority);
    }
    void PlayableUpdate(float) override { heard_ += name_ + " "; }
    Task<> Exit() override { return Take("exit"); }
    BattleResult Result() override {
        // The question is noted before the verdict is returned, so the log also shows rules that
        // were asked but had nothing to decide.
        heard_ += name_ + "? ";
        return verdict;
    }

private:
    // `step` is taken by value because the coroutine still needs its own copies after it was
    // suspended. With `frames` = 3, "slow-init " is written at once and "slow " three frames
    // later; with 0, both are written without a pause.
    Task<> Take(std::string step) {
        heard_ += name_ + "-" + step + " ";
        for (int i = 0; i < frames; ++i)
            co_await NextFrame();
        heard_ += name_ + " ";
    }

    const std::string name_;
    std::string& heard_;
};

struct Rules {
    // Members are constructed in this order, so the engine exists before `place` opens a scene.
    Engine engine;
    std::string heard;
    SceneObject& place = Scene::Open("Field").Add("Place");
    Own<FieldBattleContextData> data = Make<FieldBattleContextData>();
    Own<BattleContextController> controller;

    NotedRule& Add(std::string name, RuleType type, RuleGroup priority = RuleGroup::Low) {
        return place.Add<NotedRule>(std::move(name), type, priority, heard);
    }
    void Begin() {
        // The controller is built from the components that `place` has now, so rules must be added
        // before this call.
        controller = Make<BattleContextController>(BattleContextController::ComponentsOf(place));
        Run(controller->Init(data));
    }
    void Run(Task<> step) {
        // The limit of 20 frames keeps a step that doesn't finish from hanging the test. `Result`
        // then passes on an exception from the step, which the test of a failing rule relies on.
        for (int i = 0; i < 20 && !step.IsDone(); ++i)
            engine.Step();
        step.Result();
    }
    std::string Heard() { return std::exchange(heard, ""); }
};

}

TEST_CASE("groups of battle rules start one after the other") {
    Rules rules;
    rules.Add("low", RuleType::Start | RuleType::Playable);
    rules.Add("slow", RuleType::Start | RuleType::End, RuleGroup::High).frames = 3;
    auto& shows = rules.Add("shows", RuleType::Start | RuleType::End, RuleGroup::Middle);
    shows.priority_after_enter = RuleGroup::High;
    rules.Add("quick", RuleType::Playable, RuleGroup::High);
    rules.Begin();
    // `slow` and `quick` share a group and start together, so `quick` is done first. `shows` has
    // to wait until `slow` is done as well.
    CHECK(rules.Heard() == "slow-init quick-init quick slow shows-init shows low-init low ");
    rules.Run(rules.controller->Enter());
    CHECK(rules.Heard() == "slow-enter slow shows-enter shows low-enter low ");
    rules.controller->PlayableUpdate(0);
    // `low` is updated before `quick` although its priority is lower: updates don't go from high
    // to low.
    CHECK(rules.Heard() == "low quick ");
    rules.Run(rules.controller->Exit());
    // After entering, `shows` moved to the High group, so it now exits alongside `slow`. In the
    // Middle group, it would have waited for "slow ".
    CHECK(rules.Heard() == "slow-exit shows-exit shows slow ");
}

TEST_CASE("the first battle rule that returns a result decides the battle") {
    Rules rules;
    // This rule and the next would declare a win, but neither is asked: a check combined with
    // another type doesn't take part.
    rules.Add("both", RuleType::ClearCheck | RuleType::GameOverCheck).verdict = BattleResult::Clear;
    rules.Add("stepped", RuleType::Playable | RuleType::ClearCheck).verdict = BattleResult::Clear;
    auto& lost = rules.Add("lost", RuleType::GameOverCheck);
    auto& won = rules.Add("won", RuleType::ClearCheck);
    rules.Begin();
    rules.Heard();
    CHECK(rules.controller->Result() == BattleResult::None);
    CHECK(rules.Heard() == "lost? won? ");
    // `lost` can only declare a defeat, so its Clear is ignored.
    lost.verdict = BattleResult::Clear;
    CHECK(rules.controller->Result() == BattleResult::None);
    won.verdict = BattleResult::Clear;
    CHECK(rules.controller->Result() == BattleResult::Clear);
    lost.verdict = BattleResult::GameOver;
    // `won` still reports Clear here, so a defeat outranks a win.
    CHECK(rules.controller->Result() == BattleResult::GameOver);
    rules.Heard();
    // A result that is already in the data is returned without asking the rules.
    rules.data->result = BattleResult::Retry;
    CHECK(rules.controller->Result() == BattleResult::Retry);
    CHECK(rules.Heard() == "");
}

TEST_CASE("if a battle rule fails to start, later groups of battle rules aren't started") {
    Rules rules;
    rules.Add("later", RuleType::Start);
    // It overrides no step, so the base class's `Enter` throws. Its High priority puts it before
    // `later`, whose "later-enter" must then be missing from the log.
    struct Broken : RuleComponent {
        Broken() : RuleComponent(RuleType::Start, RuleGroup::High) {}
    };
    rules.place.Add<Broken>();
    rules.Begin();
    rules.Heard();
    CHECK_THROWS_WITH(rules.Run(rules.controller->Enter()),
                      doctest::Contains("doesn't implement this step of a battle"));
    CHECK(rules.Heard() == "");
}

TEST_CASE("if an enemy's defeat in a co-op battle is reported twice, the defeat is counted once") {
    EMultiCoopBattleContextData data;
    CHECK(data.GetLogText() == "");
    for (const char* line : {"a", "b"})
        data.AddLogText(line);
    // Three reads together give each line once, so reading text also removes it.
    CHECK(data.GetLogText() + data.GetLogText() + data.GetLogText() == "ab");

    CHECK(data.AddEnemyDeadId("enemy_user_1_1", 5));
    CHECK_FALSE(data.AddEnemyDeadId("enemy_user_1_1", 5));
    CHECK(data.AddEnemyDeadId("enemy_user_1_2", 5));
    // Reports without a user id all count, even if they have the same enemy id: several enemies can share it.
    CHECK(data.AddEnemyDeadId("", 5));
    CHECK(data.AddEnemyDeadId("", 5));
    CHECK(data.dead_enemy_id_list.size() == 4);

    CHECK(data.GetNextCreateEnemyGroupTime(3) == 0);
    data.reinforcement_enemy_time_data_list = {{0, 60}, {3, 20}};
    CHECK(data.GetNextCreateEnemyGroupTime(3) == 20);
    // 2 has no entry of its own, so the time comes from the entry for 0.
    CHECK(data.GetNextCreateEnemyGroupTime(2) == 60);

    data.wave_data_list.resize(2);
    // The numbers run against the order of the list, so a lookup by index would return the wrong
    // wave.
    data.wave_data_list[0].waveNum = 2;
    data.wave_data_list[1].waveNum = 1;
    CHECK(data.GetMaxWaveNum() == 2);
    CHECK(data.GetMultiCoopWaveData(1) == &data.wave_data_list[1]);
    CHECK(data.GetMultiCoopWaveData(3) == nullptr);
}
