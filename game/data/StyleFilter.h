#pragma once

namespace solvane {

// The filter of every style list. Each pair is a value and the bit that hides it.
struct StyleFilter {
    using Bits = std::vector<std::pair<int, int>>;
    static inline const Bits RARITY_FILTER = {{1, 1}, {2, 2}, {3, 3}};
    static inline const Bits STYLE_TYPE_FILTER = {{1, 4}, {2, 5}, {3, 6}};
};

}
