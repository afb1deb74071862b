#pragma once

#include "engine/network/FixedValues.h"
#include "engine/network/NetworkedBehaviour.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// The part of Replicated that doesn't depend on the type of the value.
class ReplicatedBase {
public:
    ReplicatedBase(const ReplicatedBase&) = delete;

protected:
    ReplicatedBase(NetworkedBehaviour& owner, const char* name, WordPlace value);
    ~ReplicatedBase() = default;
    void Check() const {
        if (!owner_.IsSpawned()) Refuse();
    }

private:
    friend class NetworkedObject;
    [[noreturn]] void Refuse() const;
    NetworkedBehaviour& owner_;
    const char* name_;
    WordPlace value_;
};

// A property of a networked behaviour, which the host sends to the clients. If a client changes the property,
// the host's next update overwrites the change. Using the property before its object is spawned throws an
// error with the property's name.
//
//     Replicated<int> wave_count{*this, "wave_count"};
//     Replicated<FixedList<FixedText<64>, 3>> ready{*this, "ready"};
//
//     wave_count = wave_count + 1;
//     ready->push_back(user_id);
template <class T> class Replicated final : public ReplicatedBase {
public:
    Replicated(NetworkedBehaviour& owner, const char* name) : ReplicatedBase(owner, name, held_) {}

    T& operator*() {
        Check();
        return held_;
    }
    const T& operator*() const {
        Check();
        return held_;
    }
    T* operator->() { return &**this; }
    const T* operator->() const { return &**this; }
    operator const T&() const { return **this; }
    Replicated& operator=(T value) {
        **this = std::move(value);
        return *this;
    }

private:
    T held_{};
};

// The part of NetworkedRef that does not depend on what it points to.
class AnyNetworkedRef {
public:
    // Whether the object exists on this peer.
    explicit operator bool() const;
    // The object's id, which is the same on every peer, and stays when the object is gone. 0 if no object was
    // assigned.
    int Id() const { return id_; }
    friend bool operator==(const AnyNetworkedRef& a, const AnyNetworkedRef& b) { return a.id_ == b.id_; }

    void Write(MessageWriter& to) const { Serialize(id_, to); }
    void Read(MessageReader& from);

protected:
    AnyNetworkedRef() = default;
    explicit AnyNetworkedRef(const NetworkedObject* object);
    explicit AnyNetworkedRef(const NetworkedBehaviour* behaviour);
    // Tests the object and then its behaviours, and returns the first that passes.
    FoundBehaviour Find(FoundBehaviour::Tester test) const;

private:
    int id_ = 0;
    Ref<SessionRunner> runner_;
};

// A reference to a networked object or one of its behaviours, which can be sent to other peers. Empty on
// peers where the object doesn't exist.
template <class T = NetworkedObject> class NetworkedRef final : public AnyNetworkedRef {
public:
    NetworkedRef() = default;
    NetworkedRef(std::nullptr_t) {}
    NetworkedRef(const T* target) : AnyNetworkedRef(target) {}
    NetworkedRef(const Ref<T>& target) : AnyNetworkedRef(target.Get()) {}

    Ref<T> Get() const { return RefTo<T>(Find(&FoundBehaviour::Test<T>)); }
    // These throw if the reference is empty.
    T* operator->() const { return Get().operator->(); }
    T& operator*() const { return *Get(); }
};

// A timer that ends at a tick of the session, so that it can be replicated.
class TickTimer {
public:
    TickTimer() = default;
    static TickTimer In(const SessionRunner& runner, float seconds);

    bool IsRunning() const { return end_ != 0; }
    // Whether the timer was started and its time is over.
    bool IsExpired(const SessionRunner& runner) const;
    // The remaining seconds; 0 if the timer isn't running.
    float Remaining(const SessionRunner& runner) const;

    FIELDS(TickTimer, end_)

private:
    int end_ = 0;
};

}
