#pragma once

namespace solvane {

// The bits that stand for a style's rarity and type in the filter of every style list.
struct StyleFilter {
    using Bits = std::vector<std::pair<int, int>>;
    static inline const Bits RARITY_FILTER = {{1, 1}, {2, 2}, {3, 3}};
    static inline const Bits STYLE_TYPE_FILTER = {{1, 4}, {2, 5}, {3, 6}};
};

}
