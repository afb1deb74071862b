#include "game/adventure/player/AdventureCharacterPartsSkinController.h"

#include "engine/render/Renderer.h"

namespace solvane {

void AdventureCharacterPartsSkinController::StraightenTwists(SceneObject& model) {
    for (const auto& [name, joint] : BonesFrom(model))
        if (name.find("_twist_") != name.npos) joint->transform.SetLocalRotation({1, 0, 0, 0});
}

void AdventureCharacterPartsSkinController::GetBone() const {
    StraightenTwists(object());
    SceneObject* root = object().Find("jnt_root");
    if (!root) throw Error("{} has no bones", DebugName());
    const BonesByName bones = BonesFrom(*root);
    for (const auto& part : {mdl_hair, mdl_face, mdl_top, mdl_bottom, mdl_accessories1, mdl_accessories2}) {
        if (!part) continue;
        for (const auto& mesh : part->GetAllInChildren<SkinnedMeshRenderer>(true)) {
            // Replace the part's joints by the skeleton's joints of the same names. The part keeps joints
            // that the skeleton doesn't have.
            mesh->UseBones(bones);
            mesh->rootBone = root;
        }
    }
}

}
