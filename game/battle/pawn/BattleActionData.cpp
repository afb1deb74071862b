/*
 * Searches the weapon settings for an action and reads the first match's visibility flag.
 */
#include "game/battle/pawn/BattleActionData.h"

namespace solvane {

bool BattleActionData::GetWeaponVisible(ActionStateEventId in_action_state_id) const {
    const auto entry = std::ranges::find(weapon_visible_data, in_action_state_id, &WeaponVisibleData::action);
    return entry != weapon_visible_data.end() && entry->visible;
}

}
