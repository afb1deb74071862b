#pragma once

#include "engine/core/Error.h"

namespace engine {

// Thrown when a Ref is used whose object is destroyed or was never set. This ends the operation that needed
// the object.
class DeadReference : public Error {
public:
    using Error::Error;
};

// The state that an object shares with all Refs to it. This state outlives the object, so that Refs can see
// that the object is gone.
struct Life {
    std::atomic<uint32_t> refs = 1;
    std::atomic<bool> alive = true;
};

// Base of all classes that have coroutines or can be destroyed while their code runs. An object ends in two
// steps: Destroy makes every Ref to it false. Later, Reclaim frees the object's memory as soon as none of its
// coroutines is left. Reclaim runs once a frame, when no code of objects is running. Objects live on the main
// thread.
class Object {
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    bool IsDestroyed() const { return destroyed_; }
    // The object's name in log lines.
    virtual std::string DebugName() const;

    Life* ShareLife() const;

protected:
    Object() = default;
    // Runs once, when the object is destroyed and before Refs to it become false.
    virtual void OnDestroyed() {}

private:
    friend class Hold;
    friend class AnyOwn;
    friend void Reclaim();
    static void Destroy(Object* object);

    mutable Life* life_ = nullptr;
    uint32_t holds_ = 0;
    bool destroyed_ = false;
    bool buried_ = false;
};

// Frees the memory of destroyed objects that no Hold keeps. Never call this function from an object's own
// code.
void Reclaim();

// Keeps the memory of an object allocated, even after the object was destroyed.
class Hold {
public:
    Hold() = default;
    explicit Hold(Object* object) : object_(object) {
        if (object_) ++object_->holds_;
    }
    Hold(Hold&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
    Hold& operator=(Hold&& other) noexcept {
        std::swap(object_, other.object_);
        return *this;
    }
    ~Hold() { Release(); }

    void Release();
    Object* Get() const { return object_; }

private:
    Object* object_ = nullptr;
};

// The part of Own<T> that doesn't depend on the type T.
class AnyOwn {
public:
    AnyOwn() = default;
    explicit AnyOwn(Object* object) : hold_(object) {}
    AnyOwn(AnyOwn&&) = default;
    AnyOwn& operator=(AnyOwn&& other) noexcept {
        AnyOwn taken = std::move(other);
        std::swap(hold_, taken.hold_);
        return *this;
    }
    ~AnyOwn() {
        if (Object* object = hold_.Get()) Object::Destroy(object);
    }

    explicit operator bool() const { return hold_.Get(); }

protected:
    Hold hold_;
};

// The only owner of an object. Destroying an Own also destroys its object.
template <class T> class Own : public AnyOwn {
public:
    Own() = default;
    Own(std::nullptr_t) {}
    explicit Own(T* object) : AnyOwn(object) {}
    template <class U>
        requires std::convertible_to<U*, T*>
    Own(Own<U>&& other) noexcept : AnyOwn(std::move(other)) {}

    T* Get() const { return static_cast<T*>(hold_.Get()); }
    T* operator->() const { return static_cast<T*>(hold_.Get()); }
    T& operator*() const { return *static_cast<T*>(hold_.Get()); }
};

template <class T, class... Args> Own<T> Make(Args&&... args) {
    return Own<T>(new T(std::forward<Args>(args)...));
}

[[noreturn]] void ThrowDeadReference(const std::type_info& type, bool wasSet);

// The part of Ref<T> that doesn't depend on the type T.
class AnyRef {
public:
    AnyRef() = default;
    AnyRef(const Object* object, const void* target)
        : life_(object ? object->ShareLife() : nullptr), target_(const_cast<void*>(target)) {}
    // Refers to the same object as `other`. `target` is the address of that object, cast to a base or derived
    // class.
    AnyRef(const AnyRef& other, const void* target) : life_(other.life_), target_(const_cast<void*>(target)) {
        if (life_) ++life_->refs;
    }
    AnyRef(const AnyRef& other) : AnyRef(other, other.target_) {}
    AnyRef(AnyRef&& other) noexcept : life_(std::exchange(other.life_, nullptr)), target_(other.target_) {}
    AnyRef& operator=(AnyRef other) noexcept {
        std::swap(life_, other.life_);
        std::swap(target_, other.target_);
        return *this;
    }
    ~AnyRef() {
        if (life_ && --life_->refs == 0) delete life_;
    }

    explicit operator bool() const { return life_ && life_->alive; }
    // Whether both point to the same object. A Ref to a destroyed object equals an empty Ref.
    friend bool operator==(const AnyRef& a, const AnyRef& b) { return a ? a.life_ == b.life_ : !b; }

protected:
    // Null when the object is gone.
    void* Target() const { return *this ? target_ : nullptr; }
    void* Need(const std::type_info& type) const {
        if (!*this) ThrowDeadReference(type, life_);
        return target_;
    }

private:
    Life* life_ = nullptr;
    void* target_ = nullptr;
};

// A weak pointer to an object. Once the object is destroyed, the Ref is false, and using it throws an error.
// T may be an incomplete type, or an interface that the object implements.
template <class T> class Ref : public AnyRef {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    template <class U>
        requires std::convertible_to<U*, T*>
    Ref(U* object) : AnyRef(object, static_cast<T*>(object)) {}
    template <class U>
        requires std::convertible_to<U*, T*>
    Ref(const Own<U>& object) : Ref(object.Get()) {}
    template <class U>
        requires std::convertible_to<U*, T*>
    Ref(const Ref<U>& other) : AnyRef(other, static_cast<T*>(other.Get())) {}
    Ref(const Object* object, T* target) : AnyRef(object, target) {}

    // The object, or null when it is gone.
    T* Get() const { return static_cast<T*>(Target()); }
    T* operator->() const { return static_cast<T*>(Need(typeid(T))); }
    T& operator*() const { return *static_cast<T*>(Need(typeid(T))); }

    bool operator==(const T* object) const { return Target() == object; }
    bool operator==(std::nullptr_t) const { return !*this; }

    // Returns this Ref converted to the class U; empty if the object isn't a U.
    template <class U> Ref<U> As() const {
        U* target = dynamic_cast<U*>(Get());
        return target ? Ref<U>(*this, target) : nullptr;
    }

private:
    template <class U> friend class Ref;
    Ref(const AnyRef& other, T* target) : AnyRef(other, target) {}
};

template <class T> Ref(T*) -> Ref<T>;
template <class T> Ref(const Own<T>&) -> Ref<T>;

}
