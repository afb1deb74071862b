#pragma once

#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Runs a callback when the back key is pressed: the newest one, or the default if there is no other.
// Callbacks added with `lies_on_top` come before all others. The key does nothing while the game's buttons
// are disabled.
class AndroidBackKeyManager final : public SingletonBehaviour<AndroidBackKeyManager> {
public:
    void AddEvent(Callback<> callback, bool lies_on_top = false);
    // Removes the newest callback that equals `callback`, or all callbacks of `target` except those on top.
    void RemoveEvent(const Callback<>& callback);
    void RemoveEvent(const Object* target);
    void RemoveLastEvent();
    // Removes all callbacks except the default and those on top.
    void RemoveAll();
    // Runs the callback that a press would run now, unless that is `callback` itself. Returns whether it did.
    bool PressOver(const Callback<>& callback);
    // While any holder has disabled the key, a press runs the default callback instead of the newest.
    void SetEnabled(bool enabled, Object& holder);
    void SetDefaultCallback(Callback<> callback) { _defaultCallback = std::move(callback); }

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void Exec();
    void DefaultCallback();

    std::vector<Callback<>> _callbackList, onTop_;
    Callback<> _defaultCallback;
    // The objects that have disabled the key.
    std::vector<Ref<Object>> holders_;
};

}
