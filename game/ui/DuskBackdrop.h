#pragma once

#include "engine/ui/Graphic.h"

namespace solvane {

// Fills the screen behind menus with the town's roofs under a dusk sky. Unless it is bright, words
// in `theme.faint` can be read anywhere on it.
class DuskBackdrop final : public Graphic {
public:
    // A brighter sky, for pages where people stand before it.
    bool isBright = false;

    // Draws on the whole screen, also where its own area ends before or beyond the screen's edges.
    void Draw(DrawList& list, glm::vec2 area) override;
};

}
