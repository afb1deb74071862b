#pragma once

#include "engine/render/Renderer.h"
#include "game/data/master/CharacterRows.h"

namespace engine {
struct AnimatorController;
class Template;
}

namespace solvane {

// Attaches the parts of a model to its skeleton. Belongs on the root object of the skeleton.
class AvaterSetter final : public Behaviour {
public:
    // Chooses the bone of this name as the root bone. If no bone has this name, the object itself is the root
    // bone.
    void SetupRootBone(std::string_view inBoneName);
    // Collects the root bone and all bones below it, so call SetupRootBone first. Only the first call of
    // InitializeBoneDictionary has an effect.
    void InitializeBoneDictionary();
    void Set(ModelType inPartsType, const Template& inParts);
    void Remove(ModelType inPartsType);
    // Sets the animator's controller. Null keeps the current one.
    void SetAnimatorController(const std::shared_ptr<const AnimatorController>& inController);

private:
    static constexpr const char* kGlassesJntName = "jnt_accattach";

    Ref<SceneObject> _rootBone;
    BonesByName _bodyBones;
    bool _isInitialize = false;
    std::map<ModelType, Ref<SceneObject>> _parts;
    Ref<SceneObject> _glassesJnt;
};

}
