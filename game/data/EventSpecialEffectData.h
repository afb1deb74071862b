#pragma once

#include "game/data/MasterTable.h"

namespace solvane {

struct EventSpecialEffectMasterData;

// One bonus that an event gives to a style or a piece of equipment.
struct EventSpecialEffectData {
    MasterRow<EventSpecialEffectMasterData> eventSpecialEffectMasterData;
    // Marks the kind of bonus; empty when it has no icon.
    std::string iconPath;
};

}
