/*
 * Pairs the rows of an event's special effects with the paths of their icons. `FindAll` returns
 * them in groups, and `Find` picks the groups for one kind of target and sorts them by target id.
 */
#include "game/data/EventSpecialEffectData.h"

#include "engine/assets/AssetRef.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EventRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/StatusEffectData.h"
#include "game/platform/IconAddresses.h"

namespace solvane {

std::vector<std::vector<EventSpecialEffectData>> EventSpecialEffectData::FindAll(int quest_id,
                                                                                 QuestTypes type) {
    // Loaded once before the loops, as each row's icon path is looked up with it.
    const auto icons = AssetRef<StatusEffectData>("battle/StatusEffectData").Get();
    std::vector<std::vector<EventSpecialEffectData>> effects;
    for (const auto& rows : MasterDataAccessor::instance()->GetEventSpecialEffectMasterDatasList(
             quest_id, GameDataAccessor::instance()->system->GetNowTime())) {
        // Adds one group for each list of rows, in the same order.
        auto& of_target = effects.emplace_back();
        for (const auto& row : rows)
            of_target.push_back(
                {row, SystemUtility::GetEventBounusIconPath(
                          icons.get(), StatusEffectType(row->statusEffectId), quest_id, type)});
    }
    return effects;
}

std::map<int, std::vector<EventSpecialEffectData>> EventSpecialEffectData::Find(Target target, int quest_id,
                                                                                QuestTypes type) {
    std::map<int, std::vector<EventSpecialEffectData>> effects;
    // The first row speaks for its whole group, so a group must have at least one row, and its
    // rows must share type and target. If two groups have the same target id, the later one
    // replaces the earlier.
    for (auto& of_target : FindAll(quest_id, type))
        if (const auto& row = *of_target.front().eventSpecialEffectMasterData; row.type == int(target))
            effects[row.targetId] = std::move(of_target);
    return effects;
}

}
