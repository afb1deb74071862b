#pragma once

namespace solvane {

// The bits that stand for a piece's qualities in the filter of every equipment list, in the order in which
// the player is offered them.
struct EquipFilter {
    using Bits = std::vector<std::pair<int, int>>;
    static inline const Bits LIMIT_BREAK_FILTER = {{0, 1}, {1, 2}, {2, 3}, {3, 4}, {4, 5}};
    static inline const Bits RARITY_FILTER = {{1, 6}, {2, 7}, {3, 8}};
    // By the style type that the extra abilities need.
    static inline const Bits TYPE_FILTER = {{1, 10}, {2, 11}, {3, 12}, {0, 9}};
    // By the kind of status effect.
    static inline const Bits EXTRA_ABILITY_TYPE_FILTER = {{1, 13},  {2, 14},  {4, 15},  {6, 16},  {8, 17},
                                                          {10, 18}, {16, 19}, {18, 20}, {20, 21}, {30, 22},
                                                          {31, 23}, {32, 24}, {33, 25}, {34, 26}, {35, 27}};
};

}
