#include "game/battle/pawn/EnemyAISettings.h"

namespace solvane {

const EnemyAttackActionData& EnemActionSetting::GetAttackActionList(int in_generate_id, int enemy_id) const {
    for (const EnemyAttackActionData& own : attack_action_data)
        if (own.id == enemy_id) return own;
    for (const EnemyAttackActionData& group : group_action_data)
        if (group.id == in_generate_id) return group;
    return default_attack_action;
}

}
