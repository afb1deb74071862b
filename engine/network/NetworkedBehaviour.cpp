/*
 * Keeps the properties of networked objects in step between peers, and decides who may send a
 * remote call and who receives it. Properties and calls register with their behaviour when they
 * are constructed. NoteChanges writes the current values to `words_` and marks each changed word
 * with the update's number, from which HostLink finds what a client still lacks. Restore goes the
 * other way, from `words_` to the values. References to objects travel as ids and are looked up at
 * each use.
 */
#include "engine/network/NetworkedBehaviour.h"

#include "engine/core/ClassName.h"
#include "engine/network/RemoteCall.h"
#include "engine/network/SessionRunner.h"

#include <cmath>

namespace engine {

SessionRunner& NetworkedObject::runner() const { return *runner_; }

bool NetworkedObject::HasStateAuthority() const { return runner_->IsHost(); }

bool NetworkedObject::HasInputAuthority() const {
    // Without the first test, an object that belongs to nobody would match an empty local player.
    return inputAuthority_ && inputAuthority_ == runner_->LocalPlayer();
}

void NetworkedObject::OnRemove() {
    if (runner_) runner_->Forget(*this);
}

void NetworkedObject::GiveTo(PlayerRef player) {
    if (!HasStateAuthority())
        throw Error("only the host of a session can give {} to a player", object().name);
    // The owner is the first value that EachProperty visits, so clients learn of the change as
    // they do of any property.
    inputAuthority_ = player;
    wasGivenAway_ = true;
}

// NoteChanges and Restore both rely on this order: a word is known only by its position, so
// another order would put values into the wrong properties.
template <class Call> void NetworkedObject::EachProperty(Call call) const {
    call(WordPlace(inputAuthority_));
    for (const auto& behaviour : behaviours_)
        for (const ReplicatedBase* property : behaviour->properties_)
            call(property->value_);
}

bool NetworkedObject::IsWhole() const {
    return std::ranges::all_of(behaviours_, [](const auto& behaviour) { return bool(behaviour); });
}

void NetworkedObject::NoteChanges(uint32_t update) {
    // If a behaviour is gone, its words would be missing and all later ones would move up, so the
    // last complete state is kept.
    if (!IsWhole()) return;
    MessageWriter writer;
    EachProperty([&](const WordPlace& property) { property.write(property.value, writer); });
    words_.resize(writer.words.size());
    // Only added elements get `update` here. The loop alone would miss a new word whose value is
    // 0, as it equals the 0 that the resized `words_` holds. If the words 5, 7 become 5, 9 in
    // update 12, only the second is marked with 12.
    changed_.resize(words_.size(), update);
    for (size_t i = 0; i < words_.size(); ++i)
        if (words_[i] != writer.words[i]) changed_[i] = update;
    words_ = std::move(writer.words);
}

void NetworkedObject::Restore() {
    if (!IsWhole()) return;
    std::span<const uint32_t> words = words_;
    EachProperty([&](const WordPlace& property) {
        // Writing the present value shows how many words the property takes, and whether it
        // differs at all; equal properties are not read again. If a later property throws, the
        // earlier ones keep their new values.
        MessageWriter here;
        property.write(property.value, here);
        if (here.words.size() > words.size())
            throw BadMessage("the message has too few properties for {}", template_);
        std::span<const uint32_t> there = words.first(here.words.size());
        words = words.subspan(there.size());
        if (std::ranges::equal(here.words, there)) return;
        MessageReader reader(there, runner_);
        property.read(property.value, reader);
    });
    if (!words.empty()) throw BadMessage("the message has too many properties for {}", template_);
}

NetworkedObject& NetworkedBehaviour::networkedObject() const {
    if (!networkedObject_) throw Error("{} is not spawned", ClassName(*this));
    return *networkedObject_;
}

ReplicatedBase::ReplicatedBase(NetworkedBehaviour& owner, const char* name, WordPlace value)
    : owner_(owner), name_(name), value_(value) {
    // Members are constructed in the order of their declaration, which thus fixes where each
    // property's words lie.
    owner.properties_.push_back(this);
}

void ReplicatedBase::Refuse() const {
    throw Error("{} of {} was used while its object is not spawned", name_, ClassName(owner_));
}

AnyNetworkedRef::AnyNetworkedRef(const NetworkedObject* object) {
    if (!object || object->Id() == 0) return;
    id_ = object->Id();
    runner_ = &object->runner();
}

AnyNetworkedRef::AnyNetworkedRef(const NetworkedBehaviour* behaviour)
    : AnyNetworkedRef(behaviour && behaviour->IsSpawned() ? &behaviour->networkedObject() : nullptr) {}

void AnyNetworkedRef::Read(MessageReader& from) {
    Deserialize(id_, from);
    // The runner isn't part of the message: it comes from the reader, so that the id leads to this
    // peer's own object.
    runner_ = from.runner();
}

AnyNetworkedRef::operator bool() const { return runner_ && runner_->Find(id_); }

FoundBehaviour AnyNetworkedRef::Find(FoundBehaviour::Tester test) const {
    NetworkedObject* object = runner_ ? runner_->Find(id_) : nullptr;
    if (!object) return {};
    // The object itself is tried first, then its behaviours in order; the first match wins.
    if (void* target = test(object)) return {object, target};
    for (const auto& behaviour : object->behaviours_)
        if (void* target = test(behaviour.Get())) return {behaviour.Get(), target};
    return {};
}

TickTimer TickTimer::In(const SessionRunner& runner, float seconds) {
    TickTimer timer;
    // Rounded up, so that the timer doesn't end early: at 60 ticks per second, for example, 0.51
    // seconds are 30.6 ticks and become 31.
    timer.end_ = runner.Tick() + int(std::ceil(seconds * SessionRunner::ticksPerSecond));
    return timer;
}

bool TickTimer::IsExpired(const SessionRunner& runner) const { return IsRunning() && runner.Tick() >= end_; }

float TickTimer::Remaining(const SessionRunner& runner) const {
    // Calculate in 64 bits, as the end tick comes from another peer and may be any number.
    const int64_t ticks = int64_t(end_) - runner.Tick();
    return IsRunning() ? float(std::max(ticks, int64_t(0))) / SessionRunner::ticksPerSecond : 0;
}

RemoteCallBase::RemoteCallBase(NetworkedBehaviour& owner, const char* name, Senders senders,
                               Receivers receivers)
    : owner_(owner), name_(name), senders_(senders), receivers_(receivers) {
    owner.calls_.push_back(this);
    // Taken after push_back, so a behaviour's first call has the number 1.
    number_ = int(owner.calls_.size());
}

std::string RemoteCallBase::FullName() const { return fmt::format("{}.{}", ClassName(owner_), name_); }

bool RemoteCallBase::MaySend(PlayerRef player) const {
    const PlayerRef host = owner_.runner().Host();
    bool isOwner = player == owner_.networkedObject().InputAuthority();
    switch (senders_) {
    case Senders::Owner:
        return isOwner;
    case Senders::Host:
        return player == host;
    case Senders::Followers:
        return player != host && !isOwner;
    case Senders::Anyone:
        return true;
    }
    return false;
}

bool RemoteCallBase::Reaches(PlayerRef player, PlayerRef sender) const {
    switch (receivers_) {
    case Receivers::Owner:
        return player == owner_.networkedObject().InputAuthority();
    case Receivers::Host:
        return player == owner_.runner().Host();
    case Receivers::Others:
        return player != sender;
    case Receivers::Everyone:
        return true;
    }
    return false;
}

RemoteCallBase::Route RemoteCallBase::Plan() const {
    const PlayerRef here = owner_.runner().LocalPlayer();
    if (!MaySend(here)) {
        log::Warning("this peer may not send {}", FullName());
        return {};
    }
    // For example, Receivers::Others gives {true, false}, Everyone gives {true, true}, and Host
    // gives {false, true} on the host itself.
    bool runsHere = Reaches(here, here);
    // If the call runs here and isn't for everyone, this peer is its only receiver, and nothing has to be
    // sent.
    return {!runsHere || receivers_ == Receivers::Everyone, runsHere};
}

void RemoteCallBase::Send(MessageWriter arguments) const {
    owner_.runner().Send(*this, std::move(arguments.words));
}

// The former caller is kept and put back by the destructor, so that a call run within another one
// doesn't lose the outer caller.
CallerScope::CallerScope(const RemoteCallBase& call, PlayerRef caller)
    : runner_(call.owner().runner()), former_(std::exchange(runner_.caller_, caller)) {}

CallerScope::~CallerScope() { runner_.caller_ = former_; }

}
