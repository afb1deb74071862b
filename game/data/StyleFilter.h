#pragma once

namespace solvane {

// The values by which style lists are filtered. Each pair contains a value and the number of the filter's bit
// that hides this value.
struct StyleFilter {
    using Bits = std::vector<std::pair<int, int>>;
    static inline const Bits RARITY_FILTER = {{1, 1}, {2, 2}, {3, 3}};
    static inline const Bits STYLE_TYPE_FILTER = {{1, 4}, {2, 5}, {3, 6}};
};

}
