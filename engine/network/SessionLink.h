#pragma once

#include "engine/async/Task.h"
#include "engine/network/Serialization.h"
#include "engine/network/SessionInfo.h"
#include "engine/network/Transport.h"

namespace engine {

class NetworkedObject;
class RemoteCallBase;
class SessionRunner;

// A remote call on its way.
struct SentCall {
    int object = 0, behaviour = 0, number = 0;
    PlayerRef sender;
    std::vector<uint32_t> arguments;

    void Write(MessageWriter& to) const;
    void Read(MessageReader& from);
};

// Limits how often messages are sent that replace each other: news goes out at once, but no more than
// `timesASecond` times per second.
class SendingPace {
public:
    static constexpr int timesASecond = 20;
    // Whether to send a message now. Without news, it only shows that this peer is still connected.
    bool IsDue(bool hasNews);

private:
    double last_ = -1, lastNews_ = -1;
};

// Connects a runner with the other peers of its session. Messages are sent at the end of each frame: first
// the new objects, then the changed properties if they are due, then the calls.
class SessionLink : public Object {
public:
    void Receive();
    virtual void Send() = 0;
    virtual void Send(const SentCall& call, const RemoteCallBase& remote) = 0;
    // Sends what is left to send, and disconnects. Completes when the other peers have confirmed that, or
    // don't answer.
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

    virtual void HandleMessage(int peer, Kind kind, MessageReader& message) = 0;
    virtual void Joined(int peer) = 0;
    virtual void Left(int peer, ShutdownReason reason) = 0;
    // Disconnects peers that have been silent for too long.
    virtual void CheckSilence() = 0;
    // Passes a call on, and runs it if this peer is among its receivers. Refuses it when its sender may not
    // send it.
    void Run(const SentCall& call);
    virtual void PassOn(const SentCall& call, const RemoteCallBase& remote) {}

    std::unique_ptr<Transport> transport_;
    SessionRunner& runner_;

private:
    void HandleEvent(const Transport::Event& event);
};

}
