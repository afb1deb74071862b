#pragma once

#include "game/core/MenuManager.h"
#include "game/ui/TipsType.h"

namespace solvane {

// A lesson that leads the player from the home into a menu. It is due when the tutorial step `open` is done,
// and `end` isn't.
struct MenuLesson {
    const char* id;
    TipsType open, end;
    MenuScene menu;

    bool IsDue() const;
    // Returns the first lesson that is due, or null.
    static const MenuLesson* Due();
    static const MenuLesson* About(MenuScene menu);
};

}
