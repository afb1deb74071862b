#pragma once

#include "game/field/scene/WorldSpaceUI.h"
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
    // Takes an icon that has just been made, in the place of an older one.
    void SetIconUI(WorldSpaceUI::ObjectDataRef in_data);
    // Removes the icon and is true when the player has left meanwhile.
    bool IsCheckIconUI() { return IsCheckIconUI(icon_data); }
    bool IsCheckIconUI(WorldSpaceUI::ObjectDataRef& in_data);
    void DeleteIconUI() { DeleteIconUI(icon_data); }
    void DeleteIconUI(WorldSpaceUI::ObjectDataRef& in_data);

    WorldSpaceUI::ObjectDataRef icon_data;
    bool is_trigger = false;
};

}
