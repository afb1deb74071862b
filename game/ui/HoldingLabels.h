#pragma once

#include "engine/ui/Label.h"

namespace solvane {

// Labels for how many of an item the player has, and how many will be left after a payment. The second number
// is red if the player has too few. Otherwise it is blue if it differs from the first number.
struct HoldingLabels {
    // The colour of `after` if the player can't pay the price.
    static constexpr Color missing = {240 / 255.0f, 124 / 255.0f, 140 / 255.0f, 1};

    Ref<Label> before, after, caption;

    // Unless `is_plain` is set, the numbers have separators for thousands.
    void Show(int held, int spent, bool is_plain = false) const;
};

}
