/*
 * Provides what world objects share: loading their model and finding the floor below them.
 */
#include "game/world/FieldObject.h"

#include "engine/physics/Physics.h"
#include "game/platform/GameDefine.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

Task<> FieldObject::InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) {
    co_await Delay(0);
}

Task<> FieldObject::CreateModel() {
    const std::string key = field_object_parameter->addressable_name;
    if (key.empty()) co_return;
    const auto model = co_await SystemUtility::CreateAssetObject(key, &object());
    if (!model) throw Error("{} has no model {}", DebugName(), key);
}

glm::vec3 FieldObject::AdjustFloor(glm::vec3 in_position, float in_search_floor_length,
                                   float in_step_adjust) {
    const glm::vec3 from = in_position + glm::vec3(0, in_step_adjust, 0);
    // The length counts from the raised start: with a step of 0.5 and a length of 2, the ray ends
    // 1.5 below the position.
    const auto hit = Physics::RayCast(
        from, {0, -1, 0}, {.length = in_search_floor_length, .layers = Layers::Mask({GameDefine::BG_LAYER})});
    // A hit on an object with "Wall" in its name doesn't count as floor.
    if (hit && hit->collider->object().name.find("Wall") == std::string::npos)
        in_position.y = from.y - hit->distance;
    return in_position;
}

}
