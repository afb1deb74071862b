#pragma once

#include "engine/ui/Graphic.h"

namespace solvane {

// Fills the screen behind menus with the town's roofs under a dusk sky. Unless `isBright` is set, text in the
// colour `theme.faint` can be read anywhere on it.
class DuskBackdrop final : public Graphic {
public:
    // A brighter sky, for pages that show characters in front of it.
    bool isBright = false;

    // Covers the whole screen, even if this object's own area is smaller or larger.
    void Draw(DrawList& list, glm::vec2 area) override;
};

}
