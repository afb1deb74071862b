#pragma once

#include "game/core/MenuManager.h"
#include "game/ui/TipsType.h"

namespace solvane {

// A tutorial that leads the player from the home screen into a menu. It is due when the tutorial step `open`
// is done, and `end` isn't.
struct MenuTutorial {
    const char* id;
    TipsType open, end;
    MenuScene menu;

    bool IsDue() const;
    // Returns the first tutorial that is due, or null.
    static const MenuTutorial* Due();
    static const MenuTutorial* About(MenuScene menu);
};

}
