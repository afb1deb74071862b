#pragma once

#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Runs a callback when the back key is pressed: the newest one, or the default if there is no other.
// Callbacks added with `lies_on_top` come before all others. The key does nothing while the game's buttons
// are disabled.
class AndroidBackKeyManager final : public SingletonBehaviour<AndroidBackKeyManager> {
public:
    void AddEvent(Callback<> callback, bool lies_on_top = false);
    // Removes the newest callback that equals `callback`, or all callbacks of `target` except those that were
    // added with `lies_on_top`.
    void RemoveEvent(const Callback<>& callback);
    void RemoveEvent(const Object* target);
    void RemoveLastEvent();
    // Removes all callbacks except the default and those that were added with `lies_on_top`.
    void RemoveAll();
    // Runs the callback that a press of the back key would run now, unless that is `callback`. Returns
    // whether a callback ran.
    bool PressOver(const Callback<>& callback);
    // Disables or enables all callbacks except the default and those that were added with `lies_on_top`.
    // While any `holder` has disabled them, a press runs the default callback instead.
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
    // The objects that have disabled the callbacks, see SetEnabled.
    std::vector<Ref<Object>> holders_;
};

}
