/*
 * Swaps the named material of each listed mesh for the one that fits the background's time of day.
 * Without a background, the meshes keep their materials.
 */
#include "game/adventure/player/ChangeMaterial.h"

#include "game/adventure/player/BacckGroundAnimationParameter.h"

namespace solvane {

void ChangeMaterial::OnStart() {
    auto background = BacckGroundAnimationParameter::instance();
    if (!background) return;
    for (const Ref<MeshRenderer>& mesh : meshs) {
        std::erase_if(mesh->materials, [&](auto& old) { return old && old->name == change_material_name; });
        // The order of `materialArray` must match TimeParameterType: Night is 2 and takes the
        // third material.
        mesh->materials.push_back(materialArray.at(size_t(background->timeParameter)));
    }
}

}
