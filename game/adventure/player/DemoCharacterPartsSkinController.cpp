/*
 * Connects the separately modelled parts of a character to one skeleton, so that they all move
 * with the same bones. Parts that aren't set are skipped, but a missing skeleton throws an error.
 */
#include "game/adventure/player/DemoCharacterPartsSkinController.h"

#include "engine/render/Renderer.h"

namespace solvane {

void DemoCharacterPartsSkinController::GetBone() const {
    SceneObject* skeleton = object().Find("jnt_root");
    if (!skeleton) throw Error("{} has no bones", DebugName());
    // Collected once, as all parts share these bones.
    const BonesByName bones = BonesFrom(*skeleton);
    for (const auto& part : {mdl_hair, mdl_face, mdl_top, mdl_bottom, mdl_accessories1, mdl_accessories2}) {
        if (!part) continue;
        for (const auto& mesh : part->GetAllInChildren<SkinnedMeshRenderer>(true)) {
            mesh->rootBone = skeleton;
            mesh->UseBones(bones);
        }
    }
}

}
