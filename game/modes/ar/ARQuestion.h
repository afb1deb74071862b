#pragma once

#include "game/ui/CommonWindow.h"

namespace solvane {

// Something that the AR mode tells or asks. All are entries of its texts.
struct ARQuestion {
    const char* title;
    const char* body;
    const char* close;
    // Without it there is nothing to choose.
    const char* agree = nullptr;

    // Whether the player agrees.
    Task<bool> Ask(CommonWindow::WindowType size = CommonWindow::WindowType::Middle) const;
};

}
