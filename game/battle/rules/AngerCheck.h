#pragma once

#include "engine/core/Curve.h"

namespace solvane::Battle {

// How likely an enemy is to fly into a rage, at the start of a battle and when it loses HP.
struct AngerCheck {
    MEMBER_ENUM(CheckType, None, BattleStart, HPGaugeLost, HPRatio)
    struct Data {
        CheckType check_type{};
        // The probability depends on the share of HP that is left, from 0 to 1.
        Curve probability;
        FIELDS(Data, check_type, probability)
    };
    std::string memo;
    int id = 0;
    float cool_time = 0;
    // For HPGaugeLost there is one row for each HP gauge, in the order in which the enemy uses the gauges.
    // The last row applies when only one gauge is left.
    std::vector<Data> data;
    FIELDS(AngerCheck, memo, id, cool_time, data)

    // Returns the probability in the row for this type and index, or 0 if there is no such row. `in_index`
    // counts only the rows of this type. For HPGaugeLost it counts these rows from the end: 0 is the last
    // row.
    float GetProbability(CheckType in_Check_type, int in_index, float in_ratio) const;
};

struct AngerCheckData {
    std::vector<std::shared_ptr<AngerCheck>> data;
    FIELDS(AngerCheckData, data)
};

}
