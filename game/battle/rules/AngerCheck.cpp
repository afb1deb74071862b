/*
 * Collects the curves of one check type and evaluates the one that the index selects.
 */
#include "game/battle/rules/AngerCheck.h"

namespace solvane::Battle {

float AngerCheck::GetProbability(CheckType in_Check_type, int in_index, float in_ratio) const {
    std::vector<const Curve*> rows;
    for (const Data& row : data)
        if (row.check_type == in_Check_type) rows.push_back(&row.probability);
    // Of three rows, index 0 now means the last.
    if (in_Check_type == CheckType::HPGaugeLost) std::ranges::reverse(rows);
    // The sign is tested before the cast, which would turn -1 into a huge number.
    return in_index >= 0 && size_t(in_index) < rows.size() ? rows[size_t(in_index)]->At(in_ratio) : 0;
}

}
