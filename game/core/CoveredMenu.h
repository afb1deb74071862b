#pragma once

#include "game/core/MenuManager.h"

namespace solvane {

class MenuSceneBase;

// Hides a menu while another menu covers it, or shows it again. While the menu is hidden, its scene's objects
// without a canvas, such as 3D models, are inactive.
void SetMenuShown(MenuSceneBase& menu, bool is_shown);

// Opens the menu `other` over `menu`, and waits until the player has left `other`. `uncovered` runs just
// before `menu` is visible again, so that `menu` can update what it shows.
Task<> ShowMenuOver(Ref<MenuSceneBase> menu, MenuScene other, MenuSceneInitParameterPtr parameter = nullptr,
                    Callback<> uncovered = {}, bool is_fade = true);

}
