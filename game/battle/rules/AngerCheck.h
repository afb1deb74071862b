#pragma once

#include "engine/core/Curve.h"

namespace solvane::Battle {

// How likely an enemy flies into a rage.
struct AngerCheck {
    MEMBER_ENUM(CheckType, None, BattleStart, HPGaugeLost, HPRatio)
    struct Data {
        CheckType check_type{};
        // Probability by the share of HP that is left.
        Curve probability;
        FIELDS(Data, check_type, probability)
    };
    std::string memo;
    int id = 0;
    float cool_time = 0;
    // The rows of each type stand in the order of their index. HPGaugeLost counts back from the end, so the
    // row for the last HP gauge stands last.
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
