#pragma once

namespace solvane {

// The values by which the player can filter equipment lists, in the order of the filter menu. Each pair is
// {value, bit}: if the bit with this number is set in the player's filter, equipment with this value is
// hidden.
struct EquipFilter {
    using Bits = std::vector<std::pair<int, int>>;
    static inline const Bits LIMIT_BREAK_FILTER = {{0, 1}, {1, 2}, {2, 3}, {3, 4}, {4, 5}};
    static inline const Bits RARITY_FILTER = {{1, 6}, {2, 7}, {3, 8}};
    // The first number of each pair is the StyleType of the characters for whom the equipment's extra
    // abilities work, or 0 for all characters.
    static inline const Bits TYPE_FILTER = {{1, 10}, {2, 11}, {3, 12}, {0, 9}};
    // The first number of each pair is a status effect that an extra ability of the equipment causes.
    // Equipment is hidden only if all of its extra abilities are hidden.
    static inline const Bits EXTRA_ABILITY_TYPE_FILTER = {{1, 13},  {2, 14},  {4, 15},  {6, 16},  {8, 17},
                                                          {10, 18}, {16, 19}, {18, 20}, {20, 21}, {30, 22},
                                                          {31, 23}, {32, 24}, {33, 25}, {34, 26}, {35, 27}};
};

}
