#pragma once

#include "engine/animation/Animator.h"

namespace solvane {

// Loads the skeleton and the animator controller of a model.
class ModelBaseLoader final : public Object {
public:
    using Model = std::shared_ptr<const Template>;
    using Controller = std::shared_ptr<const AnimatorController>;
    explicit ModelBaseLoader(Callback<Model, Controller> inOnCompleted)
        : _onCompleted(std::move(inOnCompleted)) {}

    void SetModelAddressable(std::string inKey) { _modelAddressable = std::move(inKey); }
    // Sets the asset key of the animator controller. If the key is empty, the skeleton keeps its own
    // controller.
    void SetAnimatorControllerAddressable(std::string inKey) {
        _animatorControllerAddressable = std::move(inKey);
    }
    // Loads the skeleton and the animator controller, and then calls `inOnCompleted` in a later frame.
    // Another call of Load, or a call of Release, cancels an unfinished load.
    void Load() { Run().Forget(); }
    void Release();

    // Returns the handle's asset, or null if the asset hasn't loaded.
    template <class T> static std::shared_ptr<const T> GetValue(const AssetHandle<T>& inHandle) {
        return inHandle.Status() == LoadStatus::Succeeded ? inHandle.Result() : nullptr;
    }

private:
    // Used if the skeleton is missing.
    static constexpr const char* kSafetyBoneAddressable = "bone_1001";
    Task<> Run();

    Callback<Model, Controller> _onCompleted;
    std::string _modelAddressable;
    std::string _animatorControllerAddressable;
    AssetHandle<Template> _modelHandler;
    AssetHandle<AnimatorController> _animatorControllerHandler;
    LatestRequest _load;
};

}
