#include "engine/network/SessionLink.h"

#include "engine/core/ClassName.h"
#include "engine/network/RemoteCall.h"
#include "engine/network/SessionRunner.h"

namespace engine {

// The maximum size of a call's arguments, in 32-bit words. Longer calls are rejected.
constexpr int longestCall = 4096;

void SentCall::Write(MessageWriter& to) const {
    for (int number : {object, behaviour, this->number, sender.id, int(arguments.size())})
        Serialize(number, to);
    to.words.insert(to.words.end(), arguments.begin(), arguments.end());
}

void SentCall::Read(MessageReader& from) {
    for (int* number : {&object, &behaviour, &this->number, &sender.id})
        Deserialize(*number, from);
    auto words = from.TakeWords(from.TakeCount(longestCall));
    arguments.assign(words.begin(), words.end());
}

bool SendingPace::IsDue(bool hasNews) {
    // Allow sending a millisecond early, because sums of frame times may fall just short of the interval.
    const double now = Time::UnscaledNow(), before = now - 1.0 / timesASecond + 1e-3;
    if (last_ > before && (!hasNews || lastNews_ > before)) return false;
    last_ = now;
    if (hasNews) lastNews_ = now;
    return true;
}

SessionLink::SessionLink(SessionRunner& runner, std::unique_ptr<Transport> transport)
    : transport_(std::move(transport)), runner_(runner) {}
SessionLink::~SessionLink() = default;

MessageWriter SessionLink::Begin(Kind kind) {
    MessageWriter writer;
    Serialize(kind, writer);
    return writer;
}

void SessionLink::Receive() {
    if (!transport_) return;
    for (const Transport::Event& event : transport_->Receive()) {
        HandleEvent(event);
        // A listener may have ended the session.
        if (!transport_) return;
    }
    DropLostPeers();
}

void SessionLink::HandleEvent(const Transport::Event& event) {
    switch (event.kind) {
    case Transport::Event::Connected:
        return Joined(event.peer);
    case Transport::Event::Disconnected: {
        // The other peer may have sent any number as its reason.
        bool isKnown = NamesOfEnum(ShutdownReason()).NameOf(event.reason);
        return Left(event.peer, isKnown ? ShutdownReason(event.reason) : ShutdownReason::ConnectionLost);
    }
    case Transport::Event::Message:
        break;
    }
    try {
        MessageReader message(event.words, &runner_);
        HandleMessage(event.peer, message);
    } catch (const std::exception& error) {
        log::Warning("peer {} of the session {} is cut off, as it sent a bad message: {}", event.peer,
                     runner_.info_.name, error.what());
        if (!transport_) return;
        transport_->Disconnect(event.peer, int(ShutdownReason::Incompatible));
        Left(event.peer, ShutdownReason::Incompatible);
    }
}

void SessionLink::Run(const SentCall& call) {
    NetworkedObject* object = runner_.Find(call.object);
    // The object may have been removed while the call was on its way.
    if (!object) return;
    if (call.behaviour < 0 || size_t(call.behaviour) >= object->behaviours_.size())
        throw BadMessage("{} has no behaviour {}", object->template_, call.behaviour);
    Ref<NetworkedBehaviour> behaviour = object->behaviours_[size_t(call.behaviour)];
    if (!behaviour) return;
    if (call.number < 1 || size_t(call.number) > behaviour->calls_.size())
        throw BadMessage("{} has no call {}", ClassName(*behaviour), call.number);
    const RemoteCallBase& remote = *behaviour->calls_[size_t(call.number - 1)];
    CallerScope scope(remote, call.sender);
    if (!remote.MaySend(call.sender)) {
        // If the object's owner has changed, the sender may have been allowed to send the call before the
        // change. So only log a warning, and don't disconnect the sender.
        if (object->wasGivenAway_)
            return log::Warning("{} was refused: player {} may not send it", remote.FullName(),
                                call.sender.id);
        return runner_.ReportCheating(fmt::format("only other players may send {}", remote.FullName()));
    }
    bool runsHere = remote.Reaches(runner_.LocalPlayer(), call.sender);
    auto receive = [&](bool runs) {
        MessageReader arguments(call.arguments, &runner_, true);
        remote.Receive(arguments, runs);
    };
    // First check that the arguments can be read, because invalid calls aren't passed on. Pass the call on
    // before running it, because the call may remove its own object.
    receive(false);
    PassOn(call, remote);
    if (runsHere) receive(true);
}

Task<> SessionLink::Close(ShutdownReason reason) {
    Send();
    return transport_ ? Transport::Close(std::move(transport_), int(reason)) : Task<>();
}

}
