#pragma once

#include "game/ui/CommonWindow.h"

namespace solvane {

// A message or question of the AR mode. The members are keys of the string table "ARMenu".
struct ARQuestion {
    const char* title;
    const char* body;
    const char* close;
    // The caption of the button with which the player agrees. Null for messages without a choice.
    const char* agree = nullptr;

    // Returns whether the player has agreed.
    Task<bool> Ask(CommonWindow::WindowType size = CommonWindow::WindowType::Middle) const;
};

}
