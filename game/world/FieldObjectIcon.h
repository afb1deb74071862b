#pragma once

#include "game/field/scene/LatestPiece.h"
#include "game/world/FieldObject.h"

namespace engine {
class Collider;
}

namespace solvane {

// A world object that shows an icon while the player stands in its trigger volume.
class FieldObjectIcon : public FieldObject {
protected:
    // Both are true for colliders that are not the player's, with which a handler has nothing to do.
    bool IsPlayerTriggerEnter(const Collider& in_collider);
    bool IsPlayerTriggerExit(const Collider& in_collider);

    LatestPiece icon_data;
    bool is_trigger = false;
};

}
