#pragma once

#include "tests/support/Game.h"

namespace solvane {
class PageCursor;
}

// Moves the cursor to a control by pressing directions such as "up". False if the cursor can't reach the
// control. Stops and returns true if a press opens another screen.
bool MoveFocusTo(engine::Ref<solvane::PageCursor> cursor, const engine::SceneObject& control,
                 engine::FunctionRef<void(const char* direction)> press);

// The texts of the key guide at the bottom of the screen, each followed by a space.
std::string KeyGuideTexts();

// Makes `Game::fingers` use a gamepad. A click on a control then presses the gamepad button whose picture is
// on the control, or moves the cursor to the control and presses the south button.
class Pad {
public:
    explicit Pad(Game& game);

    // Presses and releases a button of the gamepad, such as "buttonSouth" or "dpad/up".
    void Press(const std::string& button);
    void Use(const engine::SceneObject& control);

private:
    // The gamepad button whose picture is on the control, or an empty string.
    static std::string PictureOn(const engine::SceneObject& control);
    // Moves the open menu's cursor to the control. Does nothing if the control isn't part of that menu.
    void LeadCursorTo(const engine::SceneObject& control);

    Game& game_;
};
