/*
 * Moves a light along a field's edge beside the player and brightens it as the player comes
 * closer.
 */
#include "game/field/scene/FieldEdge.h"

#include "engine/render/Renderer.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

void FieldEdge::OnFrame() {
    constexpr float thickness = 0.8f, seen_from = 3.5f;
    const auto hud = PlayerUI::instance();
    const SceneObject* player = hud ? hud->GetPlayerTransform() : nullptr;
    float strength = 0;
    if (player) {
        const glm::vec3 place =
            glm::inverse(transform().Matrix()) * glm::vec4(player->transform.Position(), 1);
        // `place.z` is the distance from the edge in local space. Up to 0.8 the strength is 1, at
        // 2.55 it is 0.5, and from 4.3 on it is 0.
        strength = std::clamp(1 - (std::abs(place.z) - thickness) / seen_from, 0.0f, 1.0f);
        light->transform().SetLocalPosition({std::clamp(place.x, -reach, reach), 0, 0});
    }
    light->SetEnabled(strength > 0);
    light->OwnMaterial().SetFloat("_Alpha", strength);
}

}
