#pragma once

#include "engine/core/Curve.h"

namespace solvane::Battle {

// How likely an enemy is to fly into a rage, at the start of a battle and when it loses HP.
struct AngerCheck {
    MEMBER_ENUM(CheckType, None, BattleStart, HPGaugeLost, HPRatio)
    struct Data {
        CheckType check_type{};
        // The probability that the enemy flies into a rage, for each share of HP that is left (0 to 1).
        Curve probability;
        FIELDS(Data, check_type, probability)
    };
    std::string memo;
    int id = 0;
    float cool_time = 0;
    // Rows of the type HPGaugeLost are in the order in which the enemy loses its HP gauges: the last row
    // applies when only one gauge is left.
    std::vector<Data> data;
    FIELDS(AngerCheck, memo, id, cool_time, data)

    // Returns the probability that the enemy flies into a rage when the share `in_ratio` of its HP is left.
    // `in_index` selects one of the rows in `data` with the type `in_Check_type`. For HPGaugeLost, the index
    // counts backwards from the last of these rows. Returns 0 if the index is too large.
    float GetProbability(CheckType in_Check_type, int in_index, float in_ratio) const;
};

struct AngerCheckData {
    std::vector<std::shared_ptr<AngerCheck>> data;
    FIELDS(AngerCheckData, data)
};

}
