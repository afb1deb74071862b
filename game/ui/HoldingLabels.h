#pragma once

#include "engine/ui/Label.h"

namespace solvane {

// Labels for how many of an item the player has, and how many will be left after a payment. The second number
// is coloured if it differs from the first, or if the player has too few.
struct HoldingLabels {
    // The colour of `after` if the player can't pay the price.
    static constexpr Color missing = {240 / 255.0f, 124 / 255.0f, 140 / 255.0f, 1};

    Ref<Label> before, after, caption;

    // Unless `is_plain` is set, the numbers have separators for thousands.
    void Show(int held, int spent, bool is_plain = false) const;
};

}
