#pragma once

#include "engine/core/Object.h"

namespace engine {

// The part of Callback that does not depend on its arguments.
class CallbackBase {
public:
    explicit operator bool() const { return call_ && (!bound_ || owner_); }
    // The object that the callback was made with, if any.
    Object* Owner() const { return owner_.Get(); }

protected:
    using Method = std::array<void*, 2>;
    CallbackBase() = default;
    CallbackBase(void* call, void (*free)(void*)) : call_(call, free) {}
    void Bind(Object* object, Method method = {});
    bool Equals(const CallbackBase& other) const;

private:
    template <class... Args> friend class Callback;
    friend class Listeners;
    std::shared_ptr<void> call_;
    Ref<Object> owner_;
    Method method_ = {};
    bool bound_ = false;
};

// A function to call later. Callbacks are equal if one is a copy of the other, or if both were made from the
// same object and member function. A callback that was made with an object does nothing once that object is
// destroyed.
template <class... Args> class Callback : public CallbackBase {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class F>
        requires(std::invocable<F&, Args...> && !std::same_as<std::remove_cvref_t<F>, Callback>)
    Callback(F call) : CallbackBase(new HeldAs<F>{{&HeldAs<F>::Use}, std::move(call)}, &Held::Free) {}

    template <class F>
        requires std::invocable<F&, Args...>
    Callback(Object* object, F call)
        : CallbackBase(new HeldAs<F>{{&HeldAs<F>::Use}, std::move(call)}, &Held::Free) {
        Bind(object);
    }

    template <class T, class U>
        requires std::derived_from<T, U>
    Callback(T* object, void (U::*method)(Args...))
        : Callback(static_cast<Object*>(object),
                   static_cast<ObjectMethod>(static_cast<void (T::*)(Args...)>(method))) {}

    void operator()(Args... args) const { Run(*this, std::forward<Args>(args)...); }
    bool operator==(const Callback& other) const { return Equals(other); }

private:
    template <class...> friend class Event;

    // A stored function. One function pointer both runs and frees it, which compiles to far less code than
    // std::function.
    struct Held {
        void (*use)(Held* held, bool run, std::remove_reference_t<Args>*... args);
        static void Free(void* held) {
            auto* self = static_cast<Held*>(held);
            self->use(self, false, static_cast<std::remove_reference_t<Args>*>(nullptr)...);
        }
    };
    template <class F> struct HeldAs : Held {
        F call;
        static void Use(Held* held, bool run, std::remove_reference_t<Args>*... args) {
            auto* self = static_cast<HeldAs*>(held);
            if (run)
                (void)self->call(std::forward<Args>(*args)...);
            else
                delete self;
        }
    };

    using ObjectMethod = void (Object::*)(Args...);
    Callback(Object* object, ObjectMethod method)
        : Callback(object,
                   [object, method](Args... args) { (object->*method)(std::forward<Args>(args)...); }) {
        Method bytes;
        static_assert(sizeof(method) == sizeof(bytes));
        std::memcpy(&bytes, &method, sizeof(method));
        Bind(object, bytes);
    }

    static void Run(const CallbackBase& callback, Args... args) {
        if (!callback) return;
        std::shared_ptr<void> call = callback.call_;
        auto* held = static_cast<Held*>(call.get());
        held->use(held, true, &args...);
    }
};

// The part of Event that does not depend on its arguments.
class Listeners {
public:
    void Clear() { listeners_ = nullptr; }
    bool Empty() const { return !listeners_ || listeners_->empty(); }

protected:
    void AddListener(CallbackBase listener);
    void RemoveListener(const CallbackBase& listener);
    std::shared_ptr<const std::vector<CallbackBase>> listeners_;
};

// A list of listeners. Raise calls all listeners that are in the list when it begins, even if one of them
// changes the list or destroys the event's owner.
template <class... Args> class Event : public Listeners {
public:
    using Listener = Callback<Args...>;

    void Add(Listener listener) { AddListener(std::move(listener)); }
    template <class T, class F> void Add(T* object, F call) { Add(Listener(object, std::move(call))); }

    // Removes the listener that equals this one. If there are several, removes the newest.
    void Remove(const Listener& listener) { RemoveListener(listener); }
    template <class T, class F> void Remove(T* object, F method) { Remove(Listener(object, method)); }

    void Raise(Args... args) const {
        auto listeners = listeners_;
        if (!listeners) return;
        for (const CallbackBase& listener : *listeners)
            Listener::Run(listener, args...);
    }
};

}
