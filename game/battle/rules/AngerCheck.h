#pragma once

#include "engine/core/Curve.h"

namespace solvane::Battle {

// How likely an enemy flies into a rage.
struct AngerCheck {
    enum class CheckType { None, BattleStart, HPGaugeLost, HPRatio };
    struct Data {
        CheckType check_type{};
        // Over the part of its HP that is left.
        Curve probability;
        FIELDS(Data, check_type, probability)
    };
    std::string memo;
    int id = 0;
    float cool_time = 0;
    std::vector<Data> data;
    FIELDS(AngerCheck, memo, id, cool_time, data)
};

struct AngerCheckData {
    std::vector<std::shared_ptr<AngerCheck>> data;
    FIELDS(AngerCheckData, data)
};

}
