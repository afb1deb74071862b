/*
 * Keeps an event's listeners in a shared list that is replaced, not changed, when one is added or
 * removed, so a Raise in progress goes on with the list it holds.
 */
#include "engine/core/Event.h"

namespace engine {

void CallbackBase::Bind(Object* owner, Method method) {
    owner_ = owner;
    method_ = method;
    bound_ = true;
}

bool CallbackBase::Equals(const CallbackBase& other) const {
    if (call_ == other.call_) return true;
    // Callbacks without a member function have an empty method_, so they are equal only as copies.
    return method_ != Method{} && method_ == other.method_ && owner_ && owner_ == other.owner_;
}

void Listeners::AddListener(CallbackBase listener) {
    auto listeners = std::make_shared<std::vector<CallbackBase>>();
    // Adding also drops listeners whose owner has been destroyed.
    if (listeners_)
        std::ranges::copy_if(*listeners_, std::back_inserter(*listeners),
                             [](const CallbackBase& old) { return bool(old); });
    listeners->push_back(std::move(listener));
    listeners_ = std::move(listeners);
}

void Listeners::RemoveListener(const CallbackBase& listener) {
    if (!listeners_) return;
    auto listeners = std::make_shared<std::vector<CallbackBase>>(*listeners_);
    auto at = std::find_if(listeners->rbegin(), listeners->rend(),
                           [&](const CallbackBase& old) { return old.Equals(listener); });
    if (at == listeners->rend()) return;
    // A reverse iterator's base is one element further on, hence the step with next.
    listeners->erase(std::next(at).base());
    listeners_ = std::move(listeners);
}

}
