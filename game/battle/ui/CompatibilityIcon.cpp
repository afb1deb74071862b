/*
 * Hides the icon for None; otherwise a look's sprite, if set, takes precedence over its colour and
 * rotation.
 */
#include "game/battle/ui/CompatibilityIcon.h"

#include "game/data/master/CharacterRows.h"

namespace solvane {

void CompatibilityIcon::SetCompatibility(Compatibility in_compatibility) {
    icon->object().SetActive(in_compatibility != Compatibility::None);
    if (in_compatibility == Compatibility::None) return;
    const Look& look = in_compatibility == Compatibility::Advantage ? advantage_data : dis_advantage_data;
    if (look.sprite) {
        icon->sprite = look.sprite;
        return;
    }
    icon->color = look.color;
    // `direction` is the tangent of half the angle, so 1 turns by 90 degrees.
    icon->transform().SetLocalRotation(glm::normalize(glm::quat(1, 0, 0, look.direction)));
}

}
