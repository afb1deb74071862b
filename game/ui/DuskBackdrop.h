#pragma once

#include "engine/ui/Graphic.h"

namespace solvane {

// Fills the screen behind menus with the town's roofs under a dusk sky. It stays dark enough for
// `theme.faint` words anywhere on it.
class DuskBackdrop final : public Graphic {
public:
    // Draws on the whole screen, also where its own area ends before or beyond the screen's edges.
    void Draw(DrawList& list, glm::vec2 area) override;
};

}
