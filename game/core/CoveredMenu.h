#pragma once

#include "game/core/MenuManager.h"

namespace solvane {

class MenuSceneBase;

// What another menu covers is hidden, and whoever stands there rests.
void SetMenuShown(MenuSceneBase& menu, bool is_shown);

// Another menu over this one until the player has left it. `uncovered` hears of it just before he sees this
// one again, so that it can show what has changed.
Task<> VisitOver(Ref<MenuSceneBase> menu, MenuScene other, MenuSceneInitParameterRef parameter = nullptr,
                 Callback<> uncovered = {}, bool is_fade = true);

}
