#include "game/core/CoveredMenu.h"

#include "engine/core/CatchAndLog.h"
#include "game/core/MenuSceneBase.h"

namespace solvane {

void SetMenuShown(MenuSceneBase& menu, bool is_shown) {
    menu.SetCanvasEnabled(is_shown);
    for (const auto& root : menu.object().scene()->Roots())
        if (!root->Get<Canvas>()) root->SetActive(is_shown);
}

Task<> ShowMenuOver(Ref<MenuSceneBase> menu, MenuScene other, MenuSceneInitParameterPtr parameter,
                    Callback<> uncovered, bool is_fade) {
    const auto show = [menu, uncovered](bool is_shown) {
        SetMenuShown(*menu, is_shown);
        // If the update fails, the other menu must still close.
        if (is_shown) CatchAndLog(*menu, uncovered);
    };
    co_await MenuManager::instance()->ShowMenuModal(other, std::move(parameter), {menu.Get(), show}, is_fade);
}

}
