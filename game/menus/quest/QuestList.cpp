/*
 * Builds the rows of one quest list tab by joining the player's saved quests with the master data.
 * GetQuestList picks the saved list that belongs to the tab, and Add turns each entry into a row.
 */
#include "game/menus/quest/QuestList.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

// Adds one row at most: a quest is left out if its step or the quest itself has no master data, or
// if its type is neither Main nor Sub.
static void Add(std::vector<QuestListData>& list, int quest_id, QuestTypes type, int step) {
    const auto master = MasterDataAccessor::instance();
    const auto place = master->GetQuestStepMaster(quest_id, step);
    if (!place) return;
    const auto name = [&](const char* table, const auto& quest) {
        if (quest)
            list.push_back({quest_id, type,
                            LocalizeManager::instance()->GetLocalizedString(table, quest->nameId),
                            place->fieldId});
    };
    if (type == QuestTypes::Main) name("MainStoryQuestName", master->GetMainQuestMaster(quest_id));
    if (type == QuestTypes::Sub) name("SubQuestName", master->GetSubQuestMaster(quest_id));
}

std::vector<QuestListData> GetQuestList(ContractType type) {
    const SystemParameters& system = *GameDataAccessor::instance()->system;
    std::vector<QuestListData> list;
    if (type == ContractType::Now) {
        for (const CurrentQuestParameter& quest : system.current_quest)
            Add(list, quest.questId, QuestTypes(quest.questType), quest.step);
        return list;
    }
    // A saved status equals the number of its tab: 1 is Possible and 2 is Impossible. These quests
    // have no progress yet, so step 1 supplies their field.
    for (const SubQuestParameter& quest : system.subquest_actived_list)
        if (quest.status_type == int(type)) Add(list, quest.sub_quest_id, QuestTypes::Sub, 1);
    return list;
}

}
