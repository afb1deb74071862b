/*
 * Works out today's tries from the group's limits and the player's record for the group.
 */
#include "game/menus/daily/DailyQuestTries.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"

namespace solvane {

DailyQuestTries::DailyQuestTries(const DailyQuestGroupMasterData& group) : is_limited(group.IsLimited()) {
    if (!is_limited) return;
    const auto& groups = GameDataAccessor::instance()->system->daily_quest;
    const auto today =
        std::ranges::find(groups, group.dailyQuestGroupId, &DailyQuestParameter::daily_quest_group_id);
    const bool is_known = today != groups.end();
    // Without a record the group counts as untouched: all `maxClearCount` tries remain, and none
    // has been bought.
    remaining = is_known ? today->remaining_num : group.maxClearCount;
    on_sale = std::max(group.clearLimitRecoverNum - (is_known ? today->recover_num : 0), 0);
    // With a maximum of 3, 1 try remaining and 5 on sale, 2 can be bought. std::clamp needs an
    // upper bound that isn't below 0, which the `max` above ensures.
    buyable = std::clamp(group.maxClearCount - remaining, 0, on_sale);
}

}
