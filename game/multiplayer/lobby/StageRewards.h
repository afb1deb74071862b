#pragma once

#include "game/data/master/EnemyRows.h"
#include "game/data/MasterTable.h"
#include "game/ui/QuestReward.h"

namespace solvane {

// The reward icons of a co-op stage, or of all stages of an event: for the first clear, and for each rank
// that a clear time can earn.
class MultiPlayQuestListItem final : public Behaviour {
public:
    std::vector<Ref<QuestRewardIcon>> item_icon_list;

    void SetQuestRewardItemCell(int in_first_reward_id, const MasterRows<MultiCoopRankMasterData>& in_ranks,
                                bool in_clear);
    void SetStage(const MultiCoopQuestMasterData& in_quest, bool in_clear);
};

}
