#pragma once

#include "engine/ui/Label.h"

namespace solvane {

// What the player has, and what will be left, which stands out where something is spent, or is too little.
struct HoldingLabels {
    // Of a price that is too high.
    static constexpr Color missing = {240 / 255.0f, 124 / 255.0f, 140 / 255.0f, 1};

    Ref<Label> before, after, caption;

    // Thousands are set apart, unless it is plain.
    void Show(int held, int spent, bool is_plain = false) const;
};

}
