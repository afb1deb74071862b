#pragma once

#include "engine/ui/Canvas.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

// Creates a window from the template `name`, initialised and hidden. The window is removed when it has
// closed. `parent` may be empty only if the template has a canvas of its own.
template <class Window, class InitData>
Task<Ref<Window>> CreatePopup(std::string name, Ref<SceneObject> parent, InitData data) {
    const bool isBelow = bool(parent);
    Ref<SceneObject> made = co_await SystemUtility::CreateAssetObject(name, parent);
    Ref<Window> window = made ? made->Get<Window>() : nullptr;
    if (!window) {
        SceneObject::Remove(made.Get());
        // If `parent` no longer exists, the player has left the screen. This is no error, so only cancel the
        // caller.
        if (isBelow && !parent) throw Cancelled();
        throw Error("指定されたプレハブにポップアップが設定されていません:{}", name);
    }
    // Without a canvas, the window would be invisible, and the caller would wait for an answer forever.
    if (!isBelow && !made->GetInParents<Canvas>()) {
        SceneObject::Remove(made.Get());
        throw Error("the pop-up {} has neither a parent nor a canvas", name);
    }
    window->Initialize(data);
    window->AddFinishCloseEvent([made] { SceneObject::Remove(made.Get()); });
    made->SetActive(false);
    co_return window;
}

}
