#include "game/world/ModelBaseLoader.h"

namespace solvane {

template <class T> static AssetHandle<T> Request(const std::string& key) {
    return key.empty() ? AssetHandle<T>() : LoadAsset<T>(key);
}

// Also when nothing was asked for, or when it can't be had.
template <class T> static Task<> Settled(AssetHandle<T> handle) {
    try {
        if (handle.IsValid()) co_await handle.Loaded();
    } catch (const Cancelled&) {
        throw;
    } catch (const std::exception&) {
    }
}

Task<> ModelBaseLoader::Run(int load) {
    _modelHandler = Request<Template>(_modelAddressable);
    _animatorControllerHandler = Request<AnimatorController>(_animatorControllerAddressable);
    co_await WhenAll({Settled(_modelHandler), Settled(_animatorControllerHandler)});
    if (load != _load) co_return;
    if (!GetValue(_modelHandler)) {
        log::Error("{} is missing", _modelAddressable);
        _modelHandler = LoadAsset<Template>(kSafetyBoneAddressable);
        co_await Settled(_modelHandler);
    }
    // Whoever asked has the loader by then.
    co_await NextFrame();
    if (load == _load && !IsDestroyed())
        _onCompleted(GetValue(_modelHandler), GetValue(_animatorControllerHandler));
}

void ModelBaseLoader::Release() {
    ++_load;
    _modelHandler.Release();
    _animatorControllerHandler.Release();
}

}
