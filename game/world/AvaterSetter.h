#pragma once

#include "engine/render/Renderer.h"
#include "game/data/master/CharacterRows.h"

namespace engine {
struct AnimatorController;
class Template;
}

namespace solvane {

// On the root of a skeleton: hangs the parts of a model on its bones.
class AvaterSetter final : public Behaviour {
public:
    // The object itself when it has no such bone.
    void SetupRootBone(std::string_view inBoneName);
    // The bones as they are before the first part comes; later calls do nothing.
    void InitializeBoneDictionary();
    void Set(ModelType inPartsType, const Template& inParts);
    void Remove(ModelType inPartsType);
    // None leaves the animator as it is.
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
