#pragma once

#include "game/net/api/CommonRecords.h"

namespace solvane {

struct QuestListData {
    int quest_id = 0;
    QuestTypes quest_type{};
    std::string quest_name;
    // The field where the quest continues, or where the player can accept it.
    int destination_field_id = 0;
};

// The tabs of the quest list: accepted quests, side quests that can be accepted, and expired side quests.
enum class ContractType { Now, Possible, Impossible, Max };

// Returns the quests for one tab of the quest list. Load the text tables with the quests' names first.
std::vector<QuestListData> GetQuestList(ContractType type);

}
