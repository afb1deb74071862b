/*
 * Routes the back key to one callback at a time, picked from two stacks whose newest entry is at
 * the back. Exec first drops entries that have become empty, then prefers onTop_ and turns to
 * _callbackList only when onTop_ has none left. RemoveAll puts the default callback at the front
 * of _callbackList, and OnCreate calls it, so the list starts out with that entry.
 */
#include "game/core/AndroidBackKeyManager.h"

#include "engine/input/Input.h"
#include "game/ui/CustomButton.h"

namespace solvane {

void AndroidBackKeyManager::OnCreate() {
    SingletonBehaviour::OnCreate();
    RemoveAll();
}

void AndroidBackKeyManager::AddEvent(Callback<> callback, bool lies_on_top) {
    if (!callback) return log::Warning("Callback is null");
    (lies_on_top ? onTop_ : _callbackList).push_back(std::move(callback));
}

void AndroidBackKeyManager::RemoveEvent(const Callback<>& callback) {
    if (!callback) return log::Warning("Callback is null");
    for (auto* list : {&onTop_, &_callbackList}) {
        auto newest = std::find(list->rbegin(), list->rend(), callback);
        // A reverse iterator's base() is one element further on, so the iterator is advanced
        // first; erasing newest.base() would miss the match.
        if (newest != list->rend()) return void(list->erase(std::next(newest).base()));
    }
}

void AndroidBackKeyManager::RemoveEvent(const Object* target) {
    if (!target) return log::Warning("Target is null");
    if (_callbackList.size() > 1)
        std::erase_if(_callbackList, [&](auto& callback) { return callback.Owner() == target; });
}

void AndroidBackKeyManager::RemoveLastEvent() {
    if (_callbackList.size() > 1) _callbackList.pop_back();
}

void AndroidBackKeyManager::RemoveAll() { _callbackList = {{this, &AndroidBackKeyManager::DefaultCallback}}; }

bool AndroidBackKeyManager::PassToPopup(const Callback<>& callback) {
    // With {default, page} the page's own callback is newest and handles the press itself; with
    // {default, page, popup} Exec runs popup.
    if (onTop_.empty() && (_callbackList.empty() || _callbackList.back() == callback)) return false;
    Exec();
    return true;
}

void AndroidBackKeyManager::SetEnabled(bool enabled, Object& holder) {
    // Remove the old entry of `holder`, and the entries of destroyed objects.
    std::erase_if(holders_, [&](auto& other) { return !other || other == &holder; });
    if (!enabled) holders_.emplace_back(&holder);
}

void AndroidBackKeyManager::OnFrame() {
    if (CustomButton::InputEnabled() && Input::WasPressed("<Keyboard>/escape")) Exec();
}

void AndroidBackKeyManager::Exec() {
    // Screens may have been destroyed without removing their callbacks.
    for (auto* list : {&onTop_, &_callbackList})
        std::erase_if(*list, [](auto& callback) { return !callback; });
    // Calls a copy, since the callback may remove itself from the list while it runs.
    if (!onTop_.empty()) return Callback<>(onTop_.back())();
    if (_callbackList.empty()) return;
    bool enabled = std::ranges::none_of(holders_, [](auto& holder) { return bool(holder); });
    Callback<> callback = enabled ? _callbackList.back() : _callbackList.front();
    callback();
}

void AndroidBackKeyManager::DefaultCallback() {
    log::Info("DefaultCallback");
    _defaultCallback();
}

}
