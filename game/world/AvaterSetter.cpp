/*
 * Mounts separately instantiated parts on one shared skeleton and remembers one object for each
 * part type. SetupRootBone has to come before Set, which hangs parts on `_rootBone` and takes the
 * bones from a dictionary that is filled once.
 */
#include "game/world/AvaterSetter.h"

#include "engine/animation/Animator.h"

namespace solvane {

void AvaterSetter::SetupRootBone(std::string_view inBoneName) {
    SceneObject* found = object().Find(inBoneName);
    _rootBone = found ? found : &object();
}

void AvaterSetter::InitializeBoneDictionary() {
    if (std::exchange(_isInitialize, true)) return;
    _bodyBones = BonesFrom(*_rootBone);
    auto joint = _bodyBones.find(kGlassesJntName);
    _glassesJnt = joint == _bodyBones.end() ? _rootBone : joint->second;
}

void AvaterSetter::Set(ModelType inPartsType, const Template& inParts) {
    InitializeBoneDictionary();
    Remove(inPartsType);
    const bool isGlasses = inPartsType == ModelType::Glasses;
    SceneObject& parts = inParts.Instantiate(isGlasses ? *_glassesJnt : *_rootBone);
    _parts[inPartsType] = &parts;
    if (isGlasses) {
        // Glasses aren't skinned to the skeleton here. The identity transform puts them exactly on
        // their joint, whatever transform the template had.
        parts.transform.SetLocalPosition({0, 0, 0});
        parts.transform.SetLocalRotation({1, 0, 0, 0});
        parts.transform.SetLocalScale({1, 1, 1});
        return;
    }
    for (auto& mesh : parts.GetAllInChildren<SkinnedMeshRenderer>()) {
        // Without this check, a mesh already bound to the shared root would have that root, and so
        // the model's skeleton, removed below.
        if (mesh->rootBone == _rootBone) continue;
        mesh->UseBones(_bodyBones);
        // Remove the part's own copy of the skeleton.
        SceneObject::Remove(mesh->rootBone.Get());
        mesh->rootBone = _rootBone;
    }
}

void AvaterSetter::Remove(ModelType inPartsType) {
    Ref<SceneObject>& parts = _parts[inPartsType];
    if (!parts) return;
    parts->SetActive(false);
    SceneObject::Remove(parts.Get());
    parts = nullptr;
}

void AvaterSetter::SetAnimatorController(const std::shared_ptr<const AnimatorController>& inController) {
    Ref<Animator> animator = object().Get<Animator>();
    if (!inController || !animator) return;
    animator->SetController(inController);
    animator->LoadClips().Forget();
}

}
