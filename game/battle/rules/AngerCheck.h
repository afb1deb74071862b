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

    // Of the entry for this check and gauge; 0 without one.
    float GetProbability(CheckType in_check_type, int in_index, float in_hp_ratio) const {
        for (const Data& entry : data)
            if (entry.check_type == in_check_type && in_index-- == 0)
                return entry.probability.At(in_hp_ratio);
        return 0;
    }
};
ENUM_NAMES(AngerCheck::CheckType, None, BattleStart, HPGaugeLost, HPRatio)

struct AngerCheckData {
    std::vector<std::shared_ptr<AngerCheck>> data;
    FIELDS(AngerCheckData, data)
};

}
