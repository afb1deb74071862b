#pragma once

#include "game/core/MenuManager.h"

namespace solvane {

class MenuSceneBase;

// Hides a menu while another one covers it, or shows it again. The other objects of its scene are inactive
// meanwhile.
void SetMenuShown(MenuSceneBase& menu, bool is_shown);

// Opens another menu over this one, and waits until the player has left it. `uncovered` runs just before this
// menu is seen again, so that it can show what has changed.
Task<> ShowMenuOver(Ref<MenuSceneBase> menu, MenuScene other, MenuSceneInitParameterPtr parameter = nullptr,
                    Callback<> uncovered = {}, bool is_fade = true);

}
