/*
 * Hides or shows a menu together with its scene, and lets the modal menu opened over it trigger
 * both through a callback.
 */
#include "game/core/CoveredMenu.h"

#include "game/core/MenuSceneBase.h"

namespace solvane {

void SetMenuShown(MenuSceneBase& menu, bool is_shown) {
    menu.SetCanvasEnabled(is_shown);
    // Roots with a canvas stay active; for the menu's own canvas, SetCanvasEnabled does the work.
    for (const auto& root : menu.object().scene()->Roots())
        if (!root->Get<Canvas>()) root->SetActive(is_shown);
}

Task<> ShowMenuOver(Ref<MenuSceneBase> menu, MenuScene other, MenuSceneInitParameterPtr parameter,
                    Callback<> uncovered, bool is_fade) {
    const auto show = [menu, uncovered](bool is_shown) {
        SetMenuShown(*menu, is_shown);
        if (is_shown) uncovered();
    };
    co_await MenuManager::instance()->ShowMenuModal(other, std::move(parameter), {menu.Get(), show}, is_fade);
}

}
