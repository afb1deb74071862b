#pragma once

#include "tests/support/Game.h"

namespace solvane {
class PageCursor;
}

// Moves the cursor's frame to a control by pressing directions such as "up". If a direction leads nowhere,
// tries another one. False if the frame doesn't get there.
bool MoveFocusTo(engine::Ref<solvane::PageCursor> cursor, const engine::SceneObject& control,
                 engine::FunctionRef<void(const char* direction)> press);

// Replaces the fingers of a game by a gamepad: from then on, using a control means pressing the button whose
// picture is on it, or moving the cursor there and pressing the south button.
class Pad {
public:
    explicit Pad(Game& game);

    // Presses and releases a button of the gamepad, such as "buttonSouth" or "dpad/up".
    void Press(const std::string& button);
    void Use(const engine::SceneObject& control);

private:
    // The gamepad button whose picture is on the control, or an empty string.
    static std::string PictureOn(const engine::SceneObject& control);
    // Moves the cursor to the control, if the current screen has a cursor for it.
    void LeadCursorTo(const engine::SceneObject& control);

    Game& game_;
};
