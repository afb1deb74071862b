#pragma once

#include "game/core/SingletonBehaviour.h"

namespace solvane {

// What the back key does: a press runs the newest callback only, or the default one when there is no other.
// While the game's buttons are off, so is the key.
class AndroidBackKeyManager final : public SingletonBehaviour<AndroidBackKeyManager> {
public:
    void AddEvent(Callback<> callback);
    // The newest that equals it, or all that are bound to an object.
    void RemoveEvent(const Callback<>& callback);
    void RemoveEvent(const Object* target);
    void RemoveLastEvent();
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

    std::vector<Callback<>> _callbackList;
    Callback<> _defaultCallback;
    // Who keeps it off.
    std::vector<Ref<Object>> holders_;
};

}
