#pragma once

#include "game/core/MenuManager.h"
#include "game/ui/TipsType.h"

namespace solvane {

// A lesson that leads the player from the home into a menu: due from the end of what opens it on.
struct MenuLesson {
    const char* id;
    TipsType open, end;
    MenuScene menu;

    // Those about menus that aren't there yet wait for them.
    bool IsDue() const;
    // The first that is due, if any.
    static const MenuLesson* Due();
    static const MenuLesson* About(MenuScene menu);
};

}
