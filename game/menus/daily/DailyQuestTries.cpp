#include "game/menus/daily/DailyQuestTries.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"

namespace solvane {

static DailyQuestParameter* Find(int group_id) {
    auto& groups = GameDataAccessor::instance()->system->daily_quest;
    const auto found = std::ranges::find(groups, group_id, &DailyQuestParameter::daily_quest_group_id);
    return found == groups.end() ? nullptr : &*found;
}

DailyQuestTries::DailyQuestTries(const DailyQuestGroupMasterData& group) : is_limited(group.IsLimited()) {
    if (!is_limited) return;
    const DailyQuestParameter* today = Find(group.dailyQuestGroupId);
    remaining = today ? today->remaining_num : group.maxClearCount;
    on_sale = std::max(group.clearLimitRecoverNum - (today ? today->recover_num : 0), 0);
    buyable = std::clamp(group.maxClearCount - remaining, 0, on_sale);
}

void DailyQuestTries::Set(int group_id, int remaining, int bought) {
    DailyQuestParameter* today = Find(group_id);
    if (!today) today = &GameDataAccessor::instance()->system->daily_quest.emplace_back(group_id);
    today->remaining_num = remaining;
    today->recover_num += bought;
}

}
