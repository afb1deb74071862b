#pragma once

#include "engine/animation/Animator.h"

namespace solvane {

// Loads what a model starts from: its skeleton and the controller of its animation.
class ModelBaseLoader final : public Object {
public:
    using Model = std::shared_ptr<const Template>;
    using Controller = std::shared_ptr<const AnimatorController>;
    explicit ModelBaseLoader(Callback<Model, Controller> inOnCompleted)
        : _onCompleted(std::move(inOnCompleted)) {}

    void SetModelAddressable(std::string inKey) { _modelAddressable = std::move(inKey); }
    // Empty for the skeleton's own.
    void SetAnimatorControllerAddressable(std::string inKey) {
        _animatorControllerAddressable = std::move(inKey);
    }
    // Ends with the callback, in a later frame, unless it is called again or released first.
    void Load() { Run().Forget(); }
    void Release();

    // What a handle has loaded; none when that failed or nothing was asked for.
    template <class T> static std::shared_ptr<const T> GetValue(const AssetHandle<T>& inHandle) {
        return inHandle.Status() == LoadStatus::Succeeded ? inHandle.Result() : nullptr;
    }

private:
    // In place of a skeleton that is missing.
    static constexpr const char* kSafetyBoneAddressable = "bone_1001";
    Task<> Run();

    Callback<Model, Controller> _onCompleted;
    std::string _modelAddressable;
    std::string _animatorControllerAddressable;
    AssetHandle<Template> _modelHandler;
    AssetHandle<AnimatorController> _animatorControllerHandler;
    Latest _load;
};

}
