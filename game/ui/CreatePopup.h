#pragma once

#include "game/platform/SceneHelpers.h"

namespace solvane {

// Creates a window from the template `name` below `parent`, initialised and hidden. The window is removed
// when it has closed.
template <class Window, class InitData>
Task<Ref<Window>> CreatePopup(std::string name, Ref<SceneObject> parent, InitData data) {
    // Fails if `parent` isn't set. Without a parent, the window would be invisible, and the caller would wait
    // for the player's answer forever.
    Ref<SceneObject> made = co_await SystemUtility::CreateAssetObject(name, &*parent);
    Ref<Window> window = made ? made->Get<Window>() : nullptr;
    if (!window) {
        SceneObject::Remove(made.Get());
        // If `parent` no longer exists, the player has left the screen. This is no error, so only cancel the
        // caller.
        if (!parent) throw Cancelled();
        throw Error("指定されたプレハブにポップアップが設定されていません:{}", name);
    }
    window->Initialize(data);
    window->AddFinishCloseEvent([made] { SceneObject::Remove(made.Get()); });
    made->SetActive(false);
    co_return window;
}

}
