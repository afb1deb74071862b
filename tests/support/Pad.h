#pragma once

#include "tests/support/Game.h"

namespace solvane {
class PageCursor;
}

// Towards that control, as somebody goes who looks at the screen; where a direction ("up") leads nowhere, he
// tries another one. False when he can't get there.
bool LeadFrame(engine::Ref<solvane::PageCursor> cursor, const engine::SceneObject& control,
               engine::FunctionRef<void(const char* direction)> press);

// Takes the place of the fingers: from then on the screen is used with a gamepad alone, by somebody who sees
// cursors, and the pictures of the gamepad's buttons.
class Pad {
public:
    explicit Pad(Game& game);

    // "buttonSouth", or "dpad/up".
    void Press(const std::string& button);
    void Use(const engine::SceneObject& control);

private:
    // Empty without one.
    static std::string PictureOn(const engine::SceneObject& control);
    // Where it can go there.
    void LeadCursorTo(const engine::SceneObject& control);

    Game& game_;
};
