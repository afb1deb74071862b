#pragma once

#include "engine/core/CatchAndLog.h"
#include "engine/core/Event.h"
#include "engine/network/FixedValues.h"
#include "engine/network/NetworkedBehaviour.h"

namespace engine {

// The players who may send a call: the object's owner, the host, all players except the owner and the host
// (Followers), or all players (Anyone).
enum class Senders : uint8_t { Owner, Host, Followers, Anyone };
enum class Receivers : uint8_t { Owner, Host, Others, Everyone };

// The part of RemoteCall that doesn't depend on the types of the arguments.
class RemoteCallBase {
public:
    RemoteCallBase(const RemoteCallBase&) = delete;

    const NetworkedBehaviour& owner() const { return owner_; }
    // The call's name with its class in front, for the log.
    std::string FullName() const;
    // The call's number in messages, counted from 1 in the order of declaration.
    int Number() const { return number_; }
    bool MaySend(PlayerRef player) const;
    bool IsSentByHostOnly() const { return senders_ == Senders::Host; }
    bool Reaches(PlayerRef player, PlayerRef sender) const;
    // Reads the arguments, and throws BadMessage if they are invalid. Runs the call only if `runs` is set.
    virtual void Receive(MessageReader& arguments, bool runs) const = 0;

protected:
    RemoteCallBase(NetworkedBehaviour& owner, const char* name, Senders senders, Receivers receivers);
    ~RemoteCallBase() = default;

    struct Route {
        bool isSent = false;
        bool runsHere = false;
    };
    // Decides where the call has to run. If this peer may not send the call, it runs nowhere, and a warning
    // is logged.
    Route Plan() const;
    void Send(MessageWriter arguments) const;

private:
    NetworkedBehaviour& owner_;
    const char* name_;
    Senders senders_;
    Receivers receivers_;
    int number_;
};

// Sets SessionRunner::Caller while a call runs.
class CallerScope {
public:
    CallerScope(const RemoteCallBase& call, PlayerRef caller);
    ~CallerScope();

private:
    SessionRunner& runner_;
    PlayerRef former_;
};

// A function call that runs on other peers. If the receivers include the calling peer, the function also runs
// on that peer, before the call returns.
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
            MessageWriter words(true);
            (Serialize(args, words), ...);
            Send(std::move(words));
        }
        if (!route.runsHere) return;
        CallerScope scope(*this, {});
        body_(std::move(args)...);
    }

private:
    void Receive(MessageReader& from, bool runs) const override {
        std::tuple<Args...> arguments;
        std::apply([&](auto&... each) { (Deserialize(each, from), ...); }, arguments);
        if (!from.AtEnd()) throw BadMessage("the message is longer than the arguments of the call");
        if (runs) CatchAndLog(owner(), [&] { std::apply(body_, std::move(arguments)); });
    }

    Callback<Args...> body_;
};

}
