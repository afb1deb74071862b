#pragma once

#include "game/platform/SceneHelpers.h"

namespace solvane {

// A window of that template, initialised and hidden. It goes when it has closed.
template <class Window, class InitData>
Task<Ref<Window>> CreatePopup(std::string name, Ref<SceneObject> parent, InitData data) {
    Ref<SceneObject> made = co_await SystemUtility::CreateAssetObject(name, parent);
    Ref<Window> window = made ? made->Get<Window>() : nullptr;
    if (!window) {
        SceneObject::Remove(made.Get());
        throw Error("指定されたプレハブにポップアップが設定されていません:{}", name);
    }
    window->Initialize(data);
    window->AddFinishCloseEvent([made] { SceneObject::Remove(made.Get()); });
    made->SetActive(false);
    co_return window;
}

}
