/*
 * Tests the life of behaviours in a scene: the order of their callbacks, their removal, errors and
 * waiting coroutines, and also parent transforms and an engine start that fails. A small behaviour
 * writes every callback into one shared string, so the tests can compare the order across several
 * objects. Starts, frames and delayed removals happen inside Engine::Step, which the tests call by
 * hand to decide when each of them is due.
 */
#include "engine/scene/Scene.h"
#include "engine/async/Async.h"
#include "engine/core/Phases.h"
#include "engine/Engine.h"
#include "tests/support/LoggedErrors.h"

using namespace engine;

namespace {

std::string calls;

struct Speaker : Behaviour {
    char letter = '?';
    Ref<Speaker> friend_;
    bool leaves = false;
    bool throws = false;

    void OnCreate() override { Say("create"); }
    void OnStart() override { Say("start"); }
    void OnFrame() override {
        Say("frame");
        if (leaves) SceneObject::RemoveNow(&object());
        if (throws) throw Error("tongue-tied");
    }
    void OnRemove() override { Say("remove"); }
    void Say(std::string what) { calls += fmt::format("{}:{} ", letter, what); }
};

Speaker& AddSpeaker(SceneObject& object, char letter) {
    auto& speaker = object.Add<Speaker>();
    // The letter is set only after Add has returned. A behaviour whose OnCreate ran inside Add
    // would log itself as "?:create".
    speaker.letter = letter;
    return speaker;
}

// Empties the log while returning it, so each check sees only the calls since the previous one.
std::string Calls() { return std::exchange(calls, ""); }

bool startFails = false;
// The step belongs to every engine start in this program. It reads the flag when it runs, so it
// does nothing while startFails is false.
const PhaseStep failToStart(Phase::Start, [] {
    if (startFails) throw Error("no picture");
});

}

TEST_CASE("behaviours start after the object tree is complete, and parents start before children") {
    Engine engine;
    Speaker *parent, *child;
    Scene::Open("test", [&](Scene& scene) {
        auto& root = scene.Add("root");
        parent = &AddSpeaker(root, 'a');
        child = &AddSpeaker(root.AddChild("child"), 'b');
        CHECK(Calls() == "");
    });
    CHECK(Calls() == "a:create b:create ");
    engine.Step();
    CHECK(Calls() == "a:start b:start a:frame b:frame ");
    // An inactive parent silences its child too, although the child's own state is unchanged.
    parent->object().SetActive(false);
    engine.Step();
    CHECK(Calls() == "");
    parent->object().SetActive(true);
    child->SetEnabled(false);
    engine.Step();
    CHECK(Calls() == "a:frame ");
    // Remove waits for the step: the parent still gets its frame before both are removed. The
    // disabled child gets no frame, but does get OnRemove.
    SceneObject::Remove(&parent->object());
    engine.Step();
    CHECK(Calls() == "a:frame a:remove b:remove ");
}

TEST_CASE("an object that removes itself or throws in OnFrame doesn't disturb the others") {
    Engine engine;
    LoggedErrors errors;
    auto& scene = Scene::Open("test");
    auto& first = AddSpeaker(scene.Add("first"), 'a');
    auto& second = AddSpeaker(scene.Add("second"), 'b');
    auto& third = AddSpeaker(scene.Add("third"), 'c');
    third.friend_ = &first;
    first.leaves = true;
    second.throws = true;
    engine.Step();
    CHECK_FALSE(third.friend_);
    CHECK_THROWS_AS(third.friend_->Say("x"), DeadReference);
    CHECK(errors.texts == std::vector<std::string>{"Speaker (second): tongue-tied"});
    Calls();
    engine.Step();
    // Throwing doesn't switch a behaviour off: b is called again after its error.
    CHECK(Calls() == "b:frame c:frame ");
}

TEST_CASE("an object moves with its parent, and stays in place when the object is detached from the parent") {
    Engine engine;
    auto& scene = Scene::Open("test");
    auto& parent = scene.Add("parent");
    auto& child = parent.AddChild("child");
    parent.transform.SetLocalPosition({1, 0, 0});
    parent.transform.SetLocalRotation(glm::angleAxis(glm::radians(90.0f), glm::vec3(0, 1, 0)));
    child.transform.SetLocalPosition({0, 0, 2});
    // The parent's rotation turns the child's (0, 0, 2) into (2, 0, 0), and the parent's position
    // adds (1, 0, 0).
    CHECK(glm::distance(child.transform.Position(), {3, 0, 0}) < 1e-5f);
    child.SetParent(nullptr);
    parent.transform.SetLocalPosition({9, 9, 9});
    CHECK(glm::distance(child.transform.Position(), {3, 0, 0}) < 1e-5f);
    // LookAt takes a point, not a direction: from (3, 0, 0) to (3, 0, -5) is straight along -z.
    child.transform.LookAt({3, 0, -5});
    CHECK(glm::distance(child.transform.Forward(), {0, 0, -1}) < 1e-5f);
    CHECK_THROWS_WITH(parent.SetParent(&parent.AddChild("below")),
                      "parent can't become a child of below, which is below it");
}

TEST_CASE("closing a scene cancels the waiting coroutines of its objects without an error") {
    Engine engine;
    LoggedErrors errors;
    struct Loader : Behaviour {
        void OnStart() override { Load().Forget(); }
        Task<> Load() {
            // The scene is closed during this wait. The test's last step lasts a whole second, so
            // an uncancelled coroutine would resume in it.
            co_await Delay(1);
            object().AddChild("late");
        }
    };
    auto& scene = Scene::Open("test");
    scene.Add("loader").Add<Loader>();
    engine.Step();
    Scene::Close(scene);
    engine.Step();
    CHECK(Scene::All().empty());
    // The cancelled coroutines of a closed scene log no error, neither at once nor later.
    engine.Step(1);
    CHECK(errors.texts.empty());
}

TEST_CASE("the engine can be started again after a failed start") {
    startFails = true;
    CHECK_THROWS_WITH(Engine(), "no picture");
    startFails = false;
    Engine engine;
    engine.Step();
}
