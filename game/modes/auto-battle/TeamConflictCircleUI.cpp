#include "game/modes/auto-battle/TeamConflictCircleUI.h"

#include "engine/physics/Physics.h"
#include "game/platform/GameDefine.h"

namespace solvane {

// Returns the height of the ground below `position`, or that of `position` itself if no ground is found.
// Walls don't count as ground.
static float GroundBelow(glm::vec3 position) {
    constexpr float above = 2;
    const auto hit = Physics::RayCast(
        position + glm::vec3(0, above, 0), {0, -1, 0},
        {.length = 5, .layers = Layers::Mask({GameDefine::DEFAULT_LAYER, GameDefine::BG_LAYER})});
    const bool is_ground = hit && hit->collider->object().name.find("Wall") == std::string::npos;
    return is_ground ? position.y + above - hit->distance : position.y;
}

void TeamConflictCircleUI::Initialize(ObjectGroup in_owner_group, glm::vec3 in_position) {
    const auto data = std::ranges::find(color_datas, in_owner_group, &ColorData::group);
    if (data != color_datas.end())
        for (const auto& image : images)
            image->OwnMaterial().SetColor("_Color", data->color);
    height = GroundBelow(in_position) + 0.04f;
}

void TeamConflictCircleUI::SetPos(glm::vec3 in_position) {
    transform().SetPosition({in_position.x, height, in_position.z});
}

}
