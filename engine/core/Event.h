#pragma once

#include "engine/core/Object.h"

namespace engine {

namespace detail {

// A stored call. One small class for each function: std::function compiles to three times as much.
class HeldCall {
public:
    virtual ~HeldCall();
};

template <class... Args> class HeldCallWith : public HeldCall {
public:
    virtual void Run(Args... args) = 0;
};

template <class F, class... Args> class HeldCallOf final : public HeldCallWith<Args...> {
public:
    explicit HeldCallOf(F&& call) : call_(std::move(call)) {}
    void Run(Args... args) override { (void)call_(std::forward<Args>(args)...); }

private:
    F call_;
};

}

// The part of Callback that does not depend on its arguments.
class CallbackBase {
public:
    explicit operator bool() const { return call_ && (!bound_ || owner_); }
    // The object it was made with, if any.
    Object* Owner() const { return owner_.Get(); }

protected:
    using Method = std::array<void*, 2>;
    CallbackBase() = default;
    explicit CallbackBase(detail::HeldCall* call) : call_(call) {}
    void Bind(Object* owner, Method method = {});
    bool Equals(const CallbackBase& other) const;

private:
    template <class... Args> friend class Callback;
    friend class Listeners;
    std::shared_ptr<detail::HeldCall> call_;
    Ref<Object> owner_;
    Method method_ = {};
    bool bound_ = false;
};

// Something to call later. It equals its copies, and two made from the same object and member function are
// equal. One that was made with an object is skipped once that object is destroyed.
template <class... Args> class Callback : public CallbackBase {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class F>
        requires(std::invocable<F&, Args...> && !std::same_as<std::remove_cvref_t<F>, Callback>)
    Callback(F call) : CallbackBase(new detail::HeldCallOf<F, Args...>(std::move(call))) {}

    template <class T, class F>
        requires std::invocable<F&, Args...>
    Callback(T* object, F call) : Callback(std::move(call)) {
        Bind(object);
    }

    template <class T, class U>
        requires std::derived_from<T, U>
    Callback(T* object, void (U::*method)(Args...))
        : Callback([target = static_cast<U*>(object), method](Args... args) {
              (target->*method)(std::forward<Args>(args)...);
          }) {
        Method bytes;
        static_assert(sizeof(method) == sizeof(bytes));
        std::memcpy(&bytes, &method, sizeof(method));
        Bind(object, bytes);
    }

    void operator()(Args... args) const { Run(*this, std::forward<Args>(args)...); }
    bool operator==(const Callback& other) const { return Equals(other); }

private:
    template <class...> friend class Event;
    static void Run(const CallbackBase& callback, Args... args) {
        if (!callback) return;
        auto call = callback.call_;
        static_cast<detail::HeldCallWith<Args...>&>(*call).Run(std::forward<Args>(args)...);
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

// A list of listeners. Whoever was listening when Raise began is called, whatever the listeners do to the
// list or to the event's owner meanwhile.
template <class... Args> class Event : public Listeners {
public:
    using Listener = Callback<Args...>;

    void Add(Listener listener) { AddListener(std::move(listener)); }
    template <class T, class F> void Add(T* object, F call) { Add(Listener(object, std::move(call))); }

    // Removes the newest equal listener.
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
