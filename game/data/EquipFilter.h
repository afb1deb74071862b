#pragma once

namespace solvane {

// The values by which equipment lists are filtered. Each pair contains a value and the number of the filter's
// bit that hides this value. The pairs are in the same order as in the filter menu.
struct EquipFilter {
    using Bits = std::vector<std::pair<int, int>>;
    static inline const Bits LIMIT_BREAK_FILTER = {{0, 1}, {1, 2}, {2, 3}, {3, 4}, {4, 5}};
    static inline const Bits RARITY_FILTER = {{1, 6}, {2, 7}, {3, 8}};
    // For each type of character style (outfit and skills): the filter's bit for equipment whose extra
    // abilities need this type. Type 0 means that the abilities work for all types.
    static inline const Bits TYPE_FILTER = {{1, 10}, {2, 11}, {3, 12}, {0, 9}};
    // The filter's bit for each status effect of extra abilities.
    static inline const Bits EXTRA_ABILITY_TYPE_FILTER = {{1, 13},  {2, 14},  {4, 15},  {6, 16},  {8, 17},
                                                          {10, 18}, {16, 19}, {18, 20}, {20, 21}, {30, 22},
                                                          {31, 23}, {32, 24}, {33, 25}, {34, 26}, {35, 27}};
};

}
