#pragma once

#include "engine/core/Random.h"

namespace solvane {

// Chooses a row at random; rows with a greater weight are more likely. Returns an empty value if there are no
// rows.
template <class Rows> auto PickWeighted(const Rows& rows) -> std::decay_t<decltype(*rows.begin())> {
    int left = 0;
    for (const auto& row : rows)
        left += row->weight;
    const int drawn = Random::Below(left);
    for (const auto& row : rows)
        if (drawn >= (left -= row->weight)) return row;
    return {};
}

// Whether the player controls this character now. Such a character must not stand in the field as well.
bool IsSteered(int another_character_id);

}
