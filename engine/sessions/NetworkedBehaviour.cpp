/*
 * Answers whose an object is and who may send its calls, and provides object references and timers
 * that rest on ids and ticks. Properties and calls add themselves to their behaviour while it is
 * constructed; using them has to wait until the runner has spawned the object, because ownership
 * and routing are read from there.
 */
#include "engine/sessions/NetworkedBehaviour.h"

#include "engine/core/ClassName.h"
#include "engine/sessions/RemoteCall.h"
#include "engine/sessions/SessionRunner.h"

#include <cmath>

namespace engine {

SessionRunner& NetworkedObject::runner() const { return *runner_; }

bool NetworkedObject::HasStateAuthority() const { return runner_->IsHost(); }

bool NetworkedObject::HasInputAuthority() const {
    // Without the first test, an object of nobody could match a runner that has no local player.
    return inputAuthority_ && inputAuthority_ == runner_->LocalPlayer();
}

void NetworkedObject::OnRemove() {
    // If Despawn has called Forget before, the id is 0 by now and this call returns early.
    if (runner_) runner_->Forget(*this);
}

NetworkedObject& NetworkedBehaviour::networkedObject() const {
    if (!networkedObject_) throw Error("{} is not spawned", ClassName(*this));
    return *networkedObject_;
}

ReplicatedBase::ReplicatedBase(NetworkedBehaviour& owner, const char* name, WordPlace value)
    : owner_(owner), name_(name), value_(value) {
    owner.properties_.push_back(this);
}

void ReplicatedBase::Refuse() const {
    throw Error("{} of {} was used while that is not spawned", name_, ClassName(owner_));
}

AnyNetworkedRef::AnyNetworkedRef(const NetworkedObject* object) {
    if (!object || object->Id() == 0) return;
    id_ = object->Id();
    runner_ = &object->runner();
}

AnyNetworkedRef::AnyNetworkedRef(const NetworkedBehaviour* behaviour)
    : AnyNetworkedRef(behaviour && behaviour->IsSpawned() ? &behaviour->networkedObject() : nullptr) {}

void AnyNetworkedRef::Read(WordReader& from) {
    ReadWords(id_, from);
    // Only the id is read from the message; the runner is the reader's, so Find searches among
    // this peer's objects.
    runner_ = from.runner();
}

NetworkedObject* AnyNetworkedRef::Find() const { return runner_ ? runner_->Find(id_) : nullptr; }

TickTimer TickTimer::In(const SessionRunner& runner, float seconds) {
    TickTimer timer;
    // Rounded up, so that a timer doesn't end early: at 60 ticks a second, 0.51 seconds are 30.6
    // ticks and become 31.
    timer.end_ = runner.Tick() + int(std::ceil(seconds * SessionRunner::ticksPerSecond));
    return timer;
}

bool TickTimer::IsExpired(const SessionRunner& runner) const { return IsRunning() && runner.Tick() >= end_; }

float TickTimer::Remaining(const SessionRunner& runner) const {
    return IsRunning() ? float(std::max(end_ - runner.Tick(), 0)) / SessionRunner::ticksPerSecond : 0;
}

RemoteCallBase::RemoteCallBase(NetworkedBehaviour& owner, const char* name, Senders senders,
                               Receivers receivers)
    : owner_(owner), name_(name), senders_(senders), receivers_(receivers) {
    owner.calls_.push_back(this);
    // Taken after the push, so call n is at calls_[n - 1].
    number_ = int(owner.calls_.size());
}

bool RemoteCallBase::MaySend(PlayerRef player) const {
    // SessionRunner::Start gives the host this number.
    const PlayerRef host{1};
    bool isOwner = player == owner_.networkedObject().InputAuthority();
    switch (senders_) {
    case Senders::Owner:
        return isOwner;
    case Senders::Host:
        return player == host;
    case Senders::Followers:
        // If the object belongs to player 2, player 3 may send, but 1 and 2 may not.
        return player != host && !isOwner;
    case Senders::Anyone:
        return true;
    }
    return false;
}

RemoteCallBase::Route RemoteCallBase::Plan() const {
    const SessionRunner& runner = owner_.runner();
    if (!MaySend(runner.LocalPlayer())) {
        log::Warning("{} of {} may not be sent from here", name_, ClassName(owner_));
        return {};
    }
    switch (receivers_) {
    case Receivers::Owner:
        // The pair is {isSent, runsHere}. With a single receiver exactly one of them is true: the
        // call runs here if this peer is the receiver, and is sent otherwise.
        return {!owner_.HasInputAuthority(), owner_.HasInputAuthority()};
    case Receivers::Host:
        return {!runner.IsHost(), runner.IsHost()};
    case Receivers::Others:
        return {true, false};
    case Receivers::Everyone:
        return {true, true};
    }
    return {};
}

void RemoteCallBase::Send(const WordWriter&) const {}

}
