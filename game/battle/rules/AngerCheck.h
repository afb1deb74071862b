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
    // GetProbability's `in_index` counts only the rows of one type. For HPGaugeLost, index 0 is the last of
    // these rows, which belongs to the last HP gauge.
    std::vector<Data> data;
    FIELDS(AngerCheck, memo, id, cool_time, data)

    // 0 if there is no such row.
    float GetProbability(CheckType in_Check_type, int in_index, float in_ratio) const;
};

struct AngerCheckData {
    std::vector<std::shared_ptr<AngerCheck>> data;
    FIELDS(AngerCheckData, data)
};

}
