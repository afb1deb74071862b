#pragma once

#include "engine/async/Task.h"
#include "engine/network/Serialization.h"
#include "engine/network/SessionInfo.h"
#include "engine/network/Transport.h"

namespace engine {

class NetworkedObject;
class RemoteCallBase;
class SessionRunner;

// A remote call as it is sent to other peers.
struct SentCall {
    int object = 0, behaviour = 0, number = 0;
    PlayerRef sender;
    std::vector<uint32_t> arguments;

    void Write(MessageWriter& to) const;
    void Read(MessageReader& from);
};

// Limits how often a peer sends its input or the changed properties. Changes are sent at once, but at most
// `timesASecond` times per second.
class SendingPace {
public:
    static constexpr int timesASecond = 20;
    // Whether to send a message now. Messages are also sent without changes, to show that this peer is still
    // connected.
    bool IsDue(bool hasNews);

private:
    double last_ = -1, lastNews_ = -1;
};

// Exchanges messages with the other peers of a session. Messages are sent at the end of each frame: first the
// new objects, then the changed properties if they are due, then the remote calls.
class SessionLink : public Object {
public:
    void Receive();
    virtual void Send() = 0;
    virtual void Send(const SentCall& call, const RemoteCallBase& remote) = 0;
    // Sends the waiting messages, and disconnects. Completes when the other peers have confirmed the end, or
    // when they haven't answered in time.
    virtual Task<> Close(ShutdownReason reason);

protected:
    enum class Kind : uint32_t {
        Hello,
        Report,
        Welcome,
        Info,
        Joined,
        Spawn,
        Properties,
        Call,
        Despawn,
        Left
    };
    using Message = std::vector<uint32_t>;

    SessionLink(SessionRunner& runner, std::unique_ptr<Transport> transport);
    ~SessionLink() override;
    static MessageWriter Begin(Kind kind);
    template <class T> static Message Write(Kind kind, const T& value) {
        MessageWriter writer = Begin(kind);
        Serialize(value, writer);
        return std::move(writer.words);
    }
    template <class T> T Read(MessageReader& from) const {
        T value;
        Deserialize(value, from);
        return value;
    }

    virtual void HandleMessage(int peer, MessageReader& message) = 0;
    virtual void Joined(int peer) = 0;
    virtual void Left(int peer, ShutdownReason reason) = 0;
    // Disconnects peers that have been silent for too long.
    virtual void DropLostPeers() = 0;
    // Passes a call on, and runs it if this peer is among its receivers. Refuses the call if its sender isn't
    // allowed to send it.
    void Run(const SentCall& call);
    virtual void PassOn(const SentCall& call, const RemoteCallBase& remote) {}

    std::unique_ptr<Transport> transport_;
    SessionRunner& runner_;

private:
    void HandleEvent(const Transport::Event& event);
};

}
