#pragma once

#include "tests/support/Game.h"

namespace solvane {
class PageCursor;
}

// Moves the cursor's frame to a control by pressing directions such as "up". If a direction leads nowhere,
// tries another one. False if the frame doesn't get there.
bool MoveFocusTo(engine::Ref<solvane::PageCursor> cursor, const engine::SceneObject& control,
                 engine::FunctionRef<void(const char* direction)> press);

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
    // Moves the cursor to the control, if the current screen has a cursor for it.
    void LeadCursorTo(const engine::SceneObject& control);

    Game& game_;
};
