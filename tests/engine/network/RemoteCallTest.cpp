/*
 * Tests which peers may send a remote call, which peers run it, and what the host does with a
 * forbidden one. Each Bell offers all 16 combinations of senders and receivers, and writes down
 * who rang it and how loudly. The first test makes every call from every peer and compares the
 * records with rules worked out in the test. The second changes a permitted call on its way to the
 * host, since a client wouldn't send the forbidden one itself.
 */
#include "engine/network/Transport.h"
#include "tests/engine/network/Peer.h"

using namespace engine;

namespace {

// A networked object with a remote call for each combination of senders and receivers.
class Bell final : public NetworkedBehaviour {
public:
    struct Call {
        Senders senders;
        Receivers receivers;
        // Held by pointer, so the call object stays at its address while the vector grows and
        // moves its elements.
        std::unique_ptr<RemoteCall<float>> remote = nullptr;
    };
    std::vector<Call> calls;
    std::string heard;

    Bell() {
        // The order matters: all calls have the same name, so their position tells them apart, and
        // it must be equal on all peers. The call for sender s and receiver r has the index 4 * s
        // + r, and the last one is for Anyone and Everyone.
        for (Senders senders : {Senders::Owner, Senders::Host, Senders::Followers, Senders::Anyone})
            for (Receivers receivers :
                 {Receivers::Owner, Receivers::Host, Receivers::Others, Receivers::Everyone})
                calls.push_back(
                    {senders, receivers,
                     std::make_unique<RemoteCall<float>>(*this, "Rpc", senders, receivers, &Bell::Ring)});
    }

private:
    void Ring(float loudness) { heard += fmt::format("{}:{} ", runner().Caller().id, loudness); }
};

const AuthoredTemplate bell("Test/Bell", [](SceneObject& root) { root.Add<Bell>(); });

}

TEST_CASE("a remote call runs on its receivers only if the sender is allowed to make it") {
    Peer host(Hosting()), owner(Joining()), third(Joining("third"));
    EngineGroup all(host.engine, owner.engine, third.engine);
    all.StepFrames(4);
    host.engine.MakeCurrent();
    // The second peer owns the bell, so the host, the owner and a follower are peers 0, 1 and 2.
    host.runner->Spawn("Test/Bell", owner.runner->LocalPlayer());
    all.StepFrames(2);
    std::array peers = {&host, &owner, &third};
    for (int caller = 0; caller < 3; ++caller)
        for (size_t i = 0; i < 16; ++i) {
            // Find also makes the caller's engine current, so the call below comes from that peer.
            const Bell::Call& call = peers[size_t(caller)]->Find<Bell>()->calls[i];
            // Compares the numeric values of Senders: Host is 1, Owner is 0 and Followers is 2.
            // Reordering that enum would break this line.
            bool maySend = call.senders == Senders::Anyone || int(call.senders) == (caller == 0   ? 1
                                                                                    : caller == 1 ? 0
                                                                                                  : 2);
            (*call.remote)(1.23456f);
            all.StepFrames(2);
            for (int receiver = 0; receiver < 3; ++receiver) {
                bool isMeant = call.receivers == Receivers::Everyone ||
                               (call.receivers == Receivers::Others && receiver != caller) ||
                               (call.receivers == Receivers::Host && receiver == 0) ||
                               (call.receivers == Receivers::Owner && receiver == 1);
                CAPTURE(caller);
                CAPTURE(i);
                CAPTURE(receiver);
                // Arguments are rounded for the network, but not for a call on the caller's own peer.
                std::string expected =
                    fmt::format("{}:{} ", caller + 1, receiver == caller ? 1.23456f : 1.235f);
                // Takes the record and clears it for the next call. A call that isn't permitted
                // must not run on the caller's own peer either.
                CHECK(std::exchange(peers[size_t(receiver)]->Find<Bell>()->heard, {}) ==
                      (maySend && isMeant ? expected : ""));
            }
        }
}

TEST_CASE(
    "a client is disconnected for a forbidden remote call, unless the called object just changed owners") {
    for (bool wasHis : {false, true}) {
        CAPTURE(wasHis);
        LoggedErrors warnings(LogLevel::Warning);
        Peer host(Hosting()), guest(Joining()), third(Joining("third"));
        EngineGroup all(host.engine, guest.engine, third.engine);
        all.StepFrames(4);
        host.engine.MakeCurrent();
        Bell& bell = host.runner->Spawn<Bell>("Test/Bell");
        // After a change of owners, a client may still act on old knowledge, so the host ignores a
        // forbidden call instead of disconnecting the sender.
        if (wasHis) bell.networkedObject().GiveTo(third.runner->LocalPlayer());
        all.StepFrames(2);
        // Change the guest's call on its way, so that it names the function that only the host may call.
        host.engine.MakeCurrent();
        Transport::SetFilter([](Transport::Event event) {
            // Calls are numbered from 1 in the order of Bell's constructor: 16 is the last one,
            // for Anyone, and 8 is the one from Host to Everyone, at index 7.
            constexpr uint32_t call = 7, place = 3, forHost = 8, forAnyone = 16;
            // The length is checked first, because shorter messages also pass through the filter.
            if (event.words.size() > place && event.words[0] == call && event.words[place] == forAnyone)
                event.words[place] = forHost;
            return std::vector{event};
        });
        (*guest.Find<Bell>()->calls.back().remote)(1);
        all.StepFrames(4);
        CHECK(host.Find<Bell>()->heard == "");
        // The call is dropped in both cases, but the guest keeps its place only if the bell has
        // just been given away.
        CHECK(host.runner->Players().size() == (wasHis ? 3 : 2));
        CHECK(third.runner->IsRunning());
        CHECK(warnings.texts.size() > 0);
    }
}
