#pragma once

#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Runs the newest callback when the back key is pressed, or the default callback if there is no other.
// Callbacks added with `lies_on_top` count as newer than all others. The key does nothing while the game's
// buttons are disabled.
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
    // Passes a press of a page's back button to the pop-up that is open over the page. Returns false if no
    // pop-up is open; the page must then handle the press itself. `callback` is the page's own callback.
    bool PassToPopup(const Callback<>& callback);
    // Disables or enables all callbacks except the default and those that were added with `lies_on_top`. The
    // callbacks stay disabled until every `holder` that disabled them has enabled them again or was
    // destroyed.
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
