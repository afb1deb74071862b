#pragma once

#include "engine/core/Event.h"
#include "engine/core/Guarded.h"
#include "engine/sessions/FixedValues.h"
#include "engine/sessions/NetworkedBehaviour.h"

namespace engine {

// Who may send a call: the player that the object belongs to, the host, or who is neither.
enum class Senders : uint8_t { Owner, Host, Followers, Anyone };
enum class Receivers : uint8_t { Owner, Host, Others, Everyone };

// The part of RemoteCall that does not depend on its arguments.
class RemoteCallBase {
public:
    RemoteCallBase(const RemoteCallBase&) = delete;

protected:
    RemoteCallBase(NetworkedBehaviour& owner, const char* name, Senders senders, Receivers receivers);
    ~RemoteCallBase() = default;

    struct Route {
        bool isSent = false;
        bool runsHere = false;
    };
    // Nowhere, with a line in the log, when this peer may not send it.
    Route Plan() const;
    void Send(WordWriter arguments) const;
    // Reads the arguments in any case, and runs the call if it is meant for this peer.
    virtual void Receive(WordReader& arguments, bool runsHere) const = 0;

    // While a call runs, its runner tells who sent it.
    class Turn {
    public:
        Turn(SessionRunner& runner, PlayerRef caller);
        ~Turn();

    private:
        SessionRunner& runner_;
        PlayerRef former_;
    };
    Turn OwnTurn() const { return Turn(owner_.runner(), {}); }
    const NetworkedBehaviour& owner() const { return owner_; }

private:
    friend class HostLink;
    friend class SessionLink;
    friend class SessionRunner;
    bool MaySend(PlayerRef player) const;
    bool Reaches(PlayerRef player, PlayerRef sender) const;

    NetworkedBehaviour& owner_;
    const char* name_;
    Senders senders_;
    Receivers receivers_;
    // From 1, in the order of declaration; so it is called on the wire.
    int number_;
};

// A call that runs on other peers, and at once here if the caller is among the receivers.
//
//     RemoteCall<int, float> RpcBattleEnd{*this, "RpcBattleEnd", Senders::Host, Receivers::Everyone,
//                                         &Room::BattleEnded};
//
//     RpcBattleEnd(1, time);
template <class... Args> class RemoteCall final : public RemoteCallBase {
public:
    template <class T, class U>
    RemoteCall(T& owner, const char* name, Senders senders, Receivers receivers, void (U::*body)(Args...))
        : RemoteCallBase(owner, name, senders, receivers), body_(&owner, body) {}

    void operator()(std::type_identity_t<Args>... args) const {
        Route route = Plan();
        if (route.isSent) {
            WordWriter words(true);
            (WriteWords(args, words), ...);
            Send(std::move(words));
        }
        if (!route.runsHere) return;
        Turn turn = OwnTurn();
        body_(std::move(args)...);
    }

private:
    void Receive(WordReader& from, bool runsHere) const override {
        std::tuple<Args...> arguments;
        std::apply([&](auto&... each) { (ReadWords(each, from), ...); }, arguments);
        if (!from.AtEnd()) throw BadMessage("it is longer than its arguments");
        if (runsHere) Guarded(owner(), [&] { std::apply(body_, std::move(arguments)); });
    }

    Callback<Args...> body_;
};

}
