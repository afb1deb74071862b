#pragma once

#include "game/data/MasterTable.h"

namespace solvane {

struct EventSpecialEffectMasterData;
enum class QuestTypes;

// One bonus that an event gives to a style or a piece of equipment.
struct EventSpecialEffectData {
    enum class Target { Style = 101, Equip = 102 };

    MasterRow<EventSpecialEffectMasterData> eventSpecialEffectMasterData;
    // The icon for the kind of bonus; empty if there is none.
    std::string iconPath;

    // All bonuses that a quest gives now, grouped by target.
    static std::vector<std::vector<EventSpecialEffectData>> FindAll(int quest_id, QuestTypes type);
    // The bonuses for styles, or those for equipment, by the id of the style or equipment.
    static std::map<int, std::vector<EventSpecialEffectData>> Find(Target target, int quest_id,
                                                                   QuestTypes type);
};

}
