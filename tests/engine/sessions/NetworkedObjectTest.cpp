/*
 * Tests that a host without other players can spawn a networked object and use its remote calls
 * and replicated values at once, and that the values can't be read after the object is despawned.
 */
#include "engine/sessions/RemoteCall.h"
#include "engine/sessions/Replicated.h"
#include "engine/sessions/SessionRunner.h"

using namespace engine;

namespace {

struct Visitor {
    FixedText<4> name;
    int64_t coins = 0;
    bool isTired = false;
    FIELDS(Visitor, name, coins, isTired)
};

class Inn final : public NetworkedBehaviour {
public:
    Replicated<int> beds{*this, "beds"};
    Replicated<FixedList<Visitor, 3>> guests{*this, "guests"};
    RemoteCall<Visitor> RpcArrive{*this, "RpcArrive", Senders::Anyone, Receivers::Host, &Inn::Arrived};
    RemoteCall<> RpcWake{*this, "RpcWake", Senders::Followers, Receivers::Everyone, &Inn::Woken};
    int ticks = 0, wakings = 0;

protected:
    void OnSpawned() override { beds = 2; }
    void OnTick() override { ++ticks; }

private:
    void Arrived(Visitor visitor) {
        // The list could hold three visitors, so it is the two beds that turn Carl away.
        if (guests->size() < beds) guests->push_back(visitor);
    }
    void Woken() { ++wakings; }
};

const AuthoredTemplate inn("Test/Inn", [](SceneObject& root) { root.Add<Inn>(); });

}

TEST_CASE("a host alone plays with its objects at once") {
    Engine engine;
    auto& runner = Scene::Open("Test").Add("Runner").Add<SessionRunner>();
    REQUIRE(runner.Start({.mode = SessionMode::Host, .session = "a"}).Result().IsOk());
    Inn& inn = runner.Spawn<Inn>("Test/Inn");
    for (const char* name : {"Anna", "Bertha", "Carl"})
        inn.RpcArrive({name, 5});
    CHECK(inn.guests->size() == 2);
    // FixedText<4> cuts "Bertha" after four characters.
    CHECK(inn.guests->begin()[1].name == "Bert");
    inn.RpcWake();
    // RpcWake accepts only followers as senders, so the host's own call doesn't reach Woken.
    CHECK(inn.wakings == 0);
    engine.Step();
    engine.Step();
    CHECK(inn.ticks == 2);

    runner.Despawn(inn.networkedObject());
    CHECK_THROWS_WITH(*inn.beds, "beds of Inn was used while that is not spawned");
}
