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

// Whether the player controls this character now. Don't also place such a character in the field as an NPC:
// the character would appear twice.
bool IsSteered(int another_character_id);

}
