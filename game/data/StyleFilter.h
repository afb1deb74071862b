#pragma once

namespace solvane {

// The values by which the player can filter lists of character styles. Each pair contains a value and the
// number of a bit in the player's filter. If this bit is set, styles with this value are hidden.
struct StyleFilter {
    using Bits = std::vector<std::pair<int, int>>;
    static inline const Bits RARITY_FILTER = {{1, 1}, {2, 2}, {3, 3}};
    static inline const Bits STYLE_TYPE_FILTER = {{1, 4}, {2, 5}, {3, 6}};
};

}
