#pragma once

#include "game/net/api/FieldRecords.h"

namespace solvane {

// Statistics about the player's battles in one type of quest, for the server.
struct BattleReport {
    // In seconds.
    int64_t clear_time = 0;
    int64_t damage = 0;
    std::vector<ClientAPI::SkillUseStatus> skill_use_statuses;
};

BattleReport GetBattleReport(QuestTypes in_type);

}
