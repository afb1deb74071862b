#pragma once

#include "game/data/MasterTable.h"

namespace solvane {

struct EventSpecialEffectMasterData;
enum class QuestTypes;

// One bonus that an event gives to a style or a piece of equipment.
struct EventSpecialEffectData {
    enum class Target { Style = 101, Equip = 102 };

    MasterRow<EventSpecialEffectMasterData> eventSpecialEffectMasterData;
    // Marks the kind of bonus; empty when it has no icon.
    std::string iconPath;

    // All that a quest gives now, those of one target together.
    static std::vector<std::vector<EventSpecialEffectData>> FindAll(int quest_id, QuestTypes type);
    // Those for styles or equipment, by their ids.
    static std::map<int, std::vector<EventSpecialEffectData>> Find(Target target, int quest_id,
                                                                   QuestTypes type);
};

}
