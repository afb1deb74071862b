#pragma once

#include "engine/core/Fields.h"
#include "game/battle/pawn/StatusEffectType.h"

namespace solvane {

// How a kind of status effect shows itself.
struct StatusEffectDirectData {
    StatusEffectType type{};
    std::string field_icon_addressable_name, stand_icon_addressable_name;
    FIELDS(StatusEffectDirectData, type, field_icon_addressable_name, stand_icon_addressable_name)
};

struct StatusEffectData {
    std::vector<StatusEffectDirectData> data;
    FIELDS(StatusEffectData, data)
};

}
