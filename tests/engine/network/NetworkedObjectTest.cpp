/*
 * Checks that values which the host writes into Replicated members appear on every client, and how
 * a list looks as a message. Inn has one member for each kind of value, and its Look turns them
 * into one line, so that peers can be compared with a single check. Each peer has its own engine
 * in the same process. Peer::Find switches to the engine it searches, so the tests make the host's
 * engine current again before they use its objects.
 */
#include "tests/engine/network/Peer.h"

using namespace engine;

namespace {

struct Visitor {
    // Holds four characters, and a longer text is cut: "Bertha" becomes "Bert".
    FixedText<4> name;
    int64_t coins = 0;
    bool isTired = false;
    FIELDS(Visitor, name, coins, isTired)
};

class Lantern final : public NetworkedBehaviour {
public:
    Replicated<float> brightness{*this, "brightness"};
};

class Inn final : public NetworkedBehaviour {
public:
    // The name appears in the error message if the value is used while the object isn't spawned.
    Replicated<int> beds{*this, "beds"};
    Replicated<FixedList<Visitor, 3>> guests{*this, "guests"};
    Replicated<FixedMap<PlayerRef, FixedText<8>, 2>> keys{*this, "keys"};
    Replicated<NetworkedRef<Lantern>> lantern{*this, "lantern"};
    Replicated<TickTimer> closing{*this, "closing"};
    Replicated<std::array<int16_t, 3>> prices{*this, "prices"};
    // Belongs to one peer and isn't sent, so it shows which hooks ran there.
    std::string hooks;

    // The networked values as text, to compare them between the peers.
    std::string Look() {
        std::string look = fmt::format("{} beds", *beds);
        for (const Visitor& guest : *guests)
            look += fmt::format(", {} {} {}", guest.name.Text(), guest.coins, guest.isTired);
        for (const auto& [player, key] : *keys)
            look += fmt::format(", {}={}", player.id, key.Text());
        if (Ref<Lantern> light = lantern->Get()) look += fmt::format(", light {}", *light->brightness);
        return look + fmt::format(", price {}", prices->at(2));
    }

protected:
    // Reads a networked value inside the hook, to show that the values have already arrived when
    // it runs.
    void OnSpawned() override { hooks += fmt::format("spawned with {}, ", *beds); }
    void OnDespawned() override { hooks += fmt::format("despawned with {}", *beds); }
};

const AuthoredTemplate inn("Test/Inn", [](SceneObject& root) { root.Add<Inn>(); });
// Here the networked behaviour sits on a child, so the tests also cover objects whose root doesn't
// have it.
const AuthoredTemplate lantern("Test/Lantern",
                               [](SceneObject& root) { root.AddChild("Wick").Add<Lantern>(); });

}

TEST_CASE("networked values written by the host reach all clients, also those that join later") {
    LoggedErrors errors(LogLevel::Warning);
    Peer host(Hosting()), guest(Joining());
    EngineGroup both(host.engine, guest.engine);
    both.StepFrames(4);
    REQUIRE(guest.started.Result().IsOk());

    host.engine.MakeCurrent();
    Inn& inn = host.runner->Spawn<Inn>("Test/Inn");
    inn.beds = 2;
    // The guest gets the input authority over the lantern, while the host keeps writing its
    // values.
    Lantern& light = host.runner->Spawn("Test/Lantern", guest.runner->LocalPlayer())
                         .object()
                         .GetInChildren<Lantern>()
                         .operator*();
    inn.lantern = light.networkedObject().object().GetInChildren<Lantern>();
    light.brightness = 0.25f;
    // Five billion doesn't fit into 32 bits, so the number arrives intact only if both of its
    // halves are sent.
    for (const char* name : {"Anna", "Bertha", "Carl"})
        inn.guests->push_back({name, 5'000'000'000, true});
    CHECK_THROWS_WITH(inn.guests->push_back({}), "a list is full: its capacity is 3");
    inn.keys->Set({2}, "attic");
    both.StepFrames(1);
    Inn* copy = guest.Find<Inn>();
    REQUIRE(copy);
    // The host set the beds after Spawn but in the same frame, so the client's hook sees 2 and not
    // 0.
    CHECK(copy->hooks == "spawned with 2, ");
    CHECK(copy->Look() == "2 beds, Anna 5000000000 true, Bert 5000000000 true, Carl 5000000000 true, "
                          "2=attic, light 0.25, price 0");
    CHECK(guest.Find<Lantern>()->HasInputAuthority());
    CHECK_FALSE(light.HasInputAuthority());

    host.engine.MakeCurrent();
    // Removes the first of three entries, so the list no longer starts in the first slot of its
    // array.
    inn.guests->erase(inn.guests->begin());
    inn.prices->at(2) = -7;
    inn.closing = TickTimer::In(*host.runner, 1);
    // The host's value overwrites a value that a client has written.
    *copy->beds = 99;
    Peer late(Joining("late"));
    EngineGroup all(host.engine, guest.engine, late.engine);
    all.StepFrames(4);
    std::string seen = "2 beds, Bert 5000000000 true, Carl 5000000000 true, 2=attic, light 0.25, price -7";
    CHECK(guest.Find<Inn>()->Look() == seen);
    CHECK(late.Find<Inn>()->Look() == seen);
    // The timer was set to one second a few frames ago, so the tolerance is wide.
    CHECK(late.Find<Inn>()->closing->Remaining(*late.runner) == doctest::Approx(1).epsilon(0.1));
    all.StepFrames(60);
    CHECK(late.Find<Inn>()->closing->IsExpired(*late.runner));

    host.engine.MakeCurrent();
    host.runner->Despawn(light.networkedObject());
    all.StepFrames(1);
    CHECK_FALSE(late.Find<Lantern>());
    CHECK_FALSE(*late.Find<Inn>()->lantern);
    // A Ref notices that its object is gone, whereas a plain pointer would dangle after the
    // despawn.
    Ref<Inn> gone = late.Find<Inn>();
    host.engine.MakeCurrent();
    host.runner->Despawn(inn.networkedObject());
    CHECK_THROWS_WITH(*inn.beds, "beds of Inn was used while its object is not spawned");
    all.StepFrames(1);
    CHECK_FALSE(gone);
    CHECK(errors.texts.empty());
}

TEST_CASE("a list is sent over the network as an array of linked entries") {
    FixedList<int, 3> list;
    list.push_back(7);
    list.push_back(8);
    MessageWriter writer;
    Serialize(list, writer);
    // First come the count 2, the first slot 1 and the last slot 2, counted from 1. Then each of
    // the three slots has its value, the previous slot and the next slot, with 0 for none: 7 is
    // followed by slot 2, and 8 is preceded by slot 1. The unused slot is all zeros.
    CHECK(writer.words == std::vector<uint32_t>{2, 1, 2, 7, 0, 2, 8, 1, 0, 0, 0, 0});
    auto read = [](std::vector<uint32_t> words) {
        FixedList<int, 3> list;
        MessageReader reader(words);
        Deserialize(list, reader);
        return std::vector(list.begin(), list.end());
    };
    // The links decide the order, not the slots: reading starts at slot 3 with 9, whose link leads
    // to slot 1 with 7.
    CHECK(read({2, 3, 1, 7, 3, 0, 0, 0, 0, 9, 0, 1}) == std::vector{9, 7});
    // Invalid lists: one with too many elements, a circular link, a link out of range, and a message that is
    // cut off.
    for (std::vector<uint32_t> broken : {std::vector<uint32_t>{4, 1, 1, 7, 0, 0, 0, 0, 0, 0, 0, 0},
                                         {1, 1, 1, 7, 0, 1, 0, 0, 0, 0, 0, 0},
                                         {2, 1, 1, 7, 0, 9, 0, 0, 0, 0, 0, 0},
                                         {1, 1, 1, 7, 0}})
        CHECK_THROWS_AS(read(broken), BadMessage);
}
