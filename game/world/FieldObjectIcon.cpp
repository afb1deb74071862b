/*
 * Tracks in `is_trigger` whether the player, recognised by tag, is inside the trigger volume, and
 * returns false for the player so that handlers go on only then.
 */
#include "game/world/FieldObjectIcon.h"

#include "engine/physics/Physics.h"
#include "game/platform/GameDefine.h"

namespace solvane {

static bool IsPlayer(const Collider& collider) { return collider.object().tag == GameDefine::PLAYER_TAG; }

bool FieldObjectIcon::IsPlayerTriggerEnter(const Collider& in_collider) {
    if (!IsPlayer(in_collider)) return true;
    is_trigger = true;
    return false;
}

bool FieldObjectIcon::IsPlayerTriggerExit(const Collider& in_collider) {
    if (!IsPlayer(in_collider)) return true;
    is_trigger = false;
    return false;
}

}
