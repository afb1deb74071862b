#pragma once

#include "game/net/api/CommonRecords.h"

namespace solvane {

struct QuestListData {
    int quest_id = 0;
    QuestTypes quest_type{};
    std::string quest_name;
    // Where it goes on, or where the player can take it on.
    int destination_field_id = 0;
};

// The tabs of the quest list: quests that the player has taken on, and side quests that he can take on now or
// could once.
enum class ContractType { Now, Possible, Impossible, Max };

// Its texts must have been loaded.
std::vector<QuestListData> GetQuestList(ContractType type);

}
