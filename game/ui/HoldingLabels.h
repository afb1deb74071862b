#pragma once

#include "engine/ui/Label.h"

namespace solvane {

// What the player has, and what will be left, which stands out where something is spent, or is too little.
struct HoldingLabels {
    Ref<Label> before, after, caption;

    void Show(int held, int spent) const;
};

}
