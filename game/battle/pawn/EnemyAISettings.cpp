/*
 * Looks up the AI settings for an enemy or an enemy group, and falls back to defaults where there
 * is no entry.
 */
#include "game/battle/pawn/EnemyAISettings.h"

#include "engine/core/Ranges.h"

namespace solvane {

// The enemy's own entry beats that of its group: enemy 7 in group 3 gets the entry that lists 7,
// even if group 3 has one too. The result refers into these settings, so it must not outlive them.
const EnemyAttackActionData& EnemActionSetting::GetAttackActionList(int in_generate_id, int enemy_id) const {
    for (const EnemyAttackActionData& own : attack_action_data)
        if (own.id == enemy_id || Contains(own.alike, enemy_id)) return own;
    for (const EnemyAttackActionData& group : group_action_data)
        if (group.id == in_generate_id) return group;
    return default_attack_action;
}

std::optional<EnemyGroupAISettingData> EnemyGroupAISetting::GetSettingData(int generate_id,
                                                                           bool is_default_data) const {
    const auto own = std::ranges::find_if(data, [generate_id](const EnemyGroupAISettingData& group) {
        return group.generate_id == generate_id || Contains(group.alike, generate_id);
    });
    if (own == data.end() && !is_default_data) return {};
    EnemyGroupAISettingData setting = own != data.end() ? *own : default_data;
    // The entry may have been found through `alike` or be the default, so the copy takes the
    // requested id.
    setting.generate_id = generate_id;
    return setting;
}

const EnemyGroupAIData& EnemyGroupAIListData::GetEnemyGroupAIData(int in_generate_id) const {
    const auto own = std::ranges::find(data, in_generate_id, &EnemyGroupAIData::generate_id);
    return own == data.end() ? default_Data : *own;
}

}
