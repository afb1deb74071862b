#pragma once

#include "engine/core/Error.h"

namespace engine {

// Thrown by a Ref whose object is gone or was never set; it ends the operation that used it.
class DeadReference : public Error {
public:
    using Error::Error;
};

// Outlives its object, so that a Ref can ask after it.
struct Life {
    std::atomic<uint32_t> refs = 1;
    std::atomic<bool> alive = true;
};

// Base of whatever has coroutines or can end itself while it runs. An object ends in two steps: Destroy
// makes every Ref to it false, and its memory goes at the next Reclaim (once a frame, when none of its code
// is running) provided that no coroutine of it is left. Objects live on the main thread.
class Object {
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    bool IsDestroyed() const { return destroyed_; }
    // What log lines call this object.
    virtual std::string DebugName() const;

    Life* ShareLife() const;

protected:
    Object() = default;
    // Runs once, when the object is destroyed and before Refs to it become false.
    virtual void OnDestroyed() {}

private:
    friend class Hold;
    template <class T> friend class Own;
    friend void Reclaim();
    static void Destroy(Object* object);

    mutable Life* life_ = nullptr;
    uint32_t holds_ = 0;
    bool destroyed_ = false;
    bool buried_ = false;
};

// Frees the memory of destroyed objects that nobody holds. Never call it from an object's own code.
void Reclaim();

// Keeps an object's memory, not its life.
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

// The one owner of an object; destroys it when it lets go.
template <class T> class Own {
public:
    Own() = default;
    Own(std::nullptr_t) {}
    explicit Own(T* object) : object_(object), hold_(object) {}
    template <class U>
        requires std::convertible_to<U*, T*>
    Own(Own<U>&& other) noexcept : object_(other.object_), hold_(std::move(other.hold_)) {
        other.object_ = nullptr;
    }
    Own(Own&& other) noexcept
        : object_(std::exchange(other.object_, nullptr)), hold_(std::move(other.hold_)) {}
    Own& operator=(Own other) noexcept {
        std::swap(object_, other.object_);
        std::swap(hold_, other.hold_);
        return *this;
    }
    ~Own() {
        if (Object* object = hold_.Get()) Object::Destroy(object);
    }

    T* Get() const { return object_; }
    T* operator->() const { return object_; }
    T& operator*() const { return *object_; }
    explicit operator bool() const { return object_; }

private:
    template <class U> friend class Own;
    T* object_ = nullptr;
    Hold hold_;
};

template <class T, class... Args> Own<T> Make(Args&&... args) {
    return Own<T>(new T(std::forward<Args>(args)...));
}

[[noreturn]] void ThrowDeadReference(const std::type_info& type, bool wasSet);

// Points to an object that somebody else owns. False once that is destroyed; using it then throws.
// T may be a class that is only declared, or a bare interface of the object.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    template <class U>
        requires std::convertible_to<U*, T*>
    Ref(U* object) : Ref(object, object) {}
    template <class U>
        requires std::convertible_to<U*, T*>
    Ref(const Own<U>& object) : Ref(object.Get()) {}
    Ref(const Object* object, T* target) : life_(object ? object->ShareLife() : nullptr), target_(target) {}

    Ref(const Ref& other) : life_(other.life_), target_(other.target_) { Share(); }
    Ref(Ref&& other) noexcept : life_(std::exchange(other.life_, nullptr)), target_(other.target_) {}
    template <class U>
        requires std::convertible_to<U*, T*>
    Ref(const Ref<U>& other) : life_(other.life_), target_(other.target_) {
        Share();
    }
    Ref& operator=(Ref other) noexcept {
        std::swap(life_, other.life_);
        std::swap(target_, other.target_);
        return *this;
    }
    ~Ref() {
        if (life_ && --life_->refs == 0) delete life_;
    }

    explicit operator bool() const { return life_ && life_->alive; }
    // The object, or null when it is gone.
    T* Get() const { return *this ? target_ : nullptr; }
    T* operator->() const {
        if (!*this) ThrowDeadReference(typeid(T), life_);
        return target_;
    }
    T& operator*() const { return *operator->(); }

    // A destroyed object equals none.
    template <class U> bool operator==(const Ref<U>& other) const { return Get() == other.Get(); }
    bool operator==(const T* object) const { return Get() == object; }
    bool operator==(std::nullptr_t) const { return !*this; }

    // The same object seen as another class; empty when it is none.
    template <class U> Ref<U> As() const {
        U* target = dynamic_cast<U*>(Get());
        Ref<U> result;
        if (!target) return result;
        result.life_ = life_;
        result.target_ = target;
        result.Share();
        return result;
    }

private:
    template <class U> friend class Ref;
    void Share() {
        if (life_) ++life_->refs;
    }

    Life* life_ = nullptr;
    T* target_ = nullptr;
};

template <class T> Ref(T*) -> Ref<T>;
template <class T> Ref(const Own<T>&) -> Ref<T>;

}
