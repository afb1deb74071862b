#pragma once

#include "engine/core/Random.h"

namespace solvane {

// One of some rows, more often those with a greater weight; none when there are none.
template <class Rows> auto DrawByWeight(const Rows& rows) -> std::decay_t<decltype(*rows.begin())> {
    int left = 0;
    for (const auto& row : rows)
        left += row->weight;
    const int drawn = Random::Below(left);
    for (const auto& row : rows)
        if (drawn >= (left -= row->weight)) return row;
    return {};
}

// Whether the player steers that person now, who meets himself nowhere.
bool IsSteered(int another_character_id);

}
