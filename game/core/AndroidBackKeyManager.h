#pragma once

#include "game/core/SingletonBehaviour.h"

namespace solvane {

// What the back key does: a press runs the newest callback only, or the default one when there is no other.
// While the game's buttons are off, so is the key. What lies on top comes first, however new the others are.
class AndroidBackKeyManager final : public SingletonBehaviour<AndroidBackKeyManager> {
public:
    void AddEvent(Callback<> callback, bool lies_on_top = false);
    // The newest that equals it, or all that are bound to an object.
    void RemoveEvent(const Callback<>& callback);
    void RemoveEvent(const Object* target);
    void RemoveLastEvent();
    // All but what lies on top.
    void RemoveAll();
    // What a press does, when that has come since the callback; false when nothing has.
    bool PressOver(const Callback<>& callback);
    // While anyone keeps it off, a press runs the default callback.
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
    // Who keeps it off.
    std::vector<Ref<Object>> holders_;
};

}
