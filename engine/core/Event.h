#pragma once

#include "engine/core/Object.h"

namespace engine {

// Something to call later. It equals its copies, and two made from the same object and member function are
// equal. One that was made with an object is skipped once that object is destroyed.
template <class... Args> class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class F>
        requires(std::invocable<F&, Args...> && !std::same_as<std::remove_cvref_t<F>, Callback>)
    Callback(F call) : call_(std::make_shared<std::function<void(Args...)>>(std::move(call))) {}

    template <class T, class F>
        requires std::invocable<F&, Args...>
    Callback(T* object, F call) : Callback(std::move(call)) {
        owner_ = object;
        bound_ = true;
    }

    template <class T, class U>
        requires std::derived_from<T, U>
    Callback(T* object, void (U::*method)(Args...)) : owner_(object), bound_(true) {
        static_assert(sizeof(method) == sizeof(method_));
        std::memcpy(&method_, &method, sizeof(method));
        U* target = object;
        call_ = std::make_shared<std::function<void(Args...)>>(
            [target, method](Args... args) { (target->*method)(std::forward<Args>(args)...); });
    }

    explicit operator bool() const { return call_ && (!bound_ || owner_); }

    // The object it was made with, if any.
    Object* Owner() const { return owner_.Get(); }

    void operator()(Args... args) const {
        if (!*this) return;
        auto call = call_;
        (*call)(std::forward<Args>(args)...);
    }

    bool operator==(const Callback& other) const {
        if (call_ == other.call_) return true;
        return method_ != Method{} && method_ == other.method_ && owner_ && owner_ == other.owner_;
    }

private:
    using Method = std::array<void*, 2>;
    std::shared_ptr<std::function<void(Args...)>> call_;
    Ref<Object> owner_;
    Method method_ = {};
    bool bound_ = false;
};

// A list of listeners. Whoever was listening when Raise began is called, whatever the listeners do to the
// list or to the event's owner meanwhile.
template <class... Args> class Event {
public:
    using Listener = Callback<Args...>;

    void Add(Listener listener) {
        auto listeners = Copy();
        std::erase_if(*listeners, [](const Listener& old) { return !old; });
        listeners->push_back(std::move(listener));
        listeners_ = std::move(listeners);
    }
    template <class T, class F> void Add(T* object, F call) { Add(Listener(object, std::move(call))); }

    // Removes the newest equal listener.
    void Remove(const Listener& listener) {
        auto listeners = Copy();
        auto at = std::find(listeners->rbegin(), listeners->rend(), listener);
        if (at == listeners->rend()) return;
        listeners->erase(std::next(at).base());
        listeners_ = std::move(listeners);
    }
    template <class T, class F> void Remove(T* object, F method) { Remove(Listener(object, method)); }

    void Clear() { listeners_ = nullptr; }
    bool Empty() const { return !listeners_ || listeners_->empty(); }

    void Raise(Args... args) const {
        auto listeners = listeners_;
        if (!listeners) return;
        for (const Listener& listener : *listeners)
            listener(args...);
    }

private:
    std::shared_ptr<std::vector<Listener>> Copy() const {
        return listeners_ ? std::make_shared<std::vector<Listener>>(*listeners_)
                          : std::make_shared<std::vector<Listener>>();
    }
    std::shared_ptr<const std::vector<Listener>> listeners_;
};

}
