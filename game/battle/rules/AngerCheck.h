#pragma once

#include "engine/core/Curve.h"

namespace solvane::Battle {

// How likely an enemy flies into a rage.
struct AngerCheck {
    MEMBER_ENUM(CheckType, None, BattleStart, HPGaugeLost, HPRatio)
    struct Data {
        CheckType check_type{};
        // Over the part of its HP that is left.
        Curve probability;
        FIELDS(Data, check_type, probability)
    };
    std::string memo;
    int id = 0;
    float cool_time = 0;
    // Of one check, in the order of its index. Lost gauges count down, so the last gauge's row stands last.
    std::vector<Data> data;
    FIELDS(AngerCheck, memo, id, cool_time, data)

    // 0 without a row.
    float GetProbability(CheckType in_Check_type, int in_index, float in_ratio) const;
};

struct AngerCheckData {
    std::vector<std::shared_ptr<AngerCheck>> data;
    FIELDS(AngerCheckData, data)
};

}
