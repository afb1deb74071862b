#include "game/world/ModelBaseLoader.h"

namespace solvane {

template <class T> static AssetHandle<T> Request(const std::string& key) {
    return key.empty() ? AssetHandle<T>() : LoadAsset<T>(key);
}

// Waits until loading has ended, even if it failed. An empty handle needs no waiting.
template <class T> static Task<> Settled(AssetHandle<T> handle) {
    try {
        if (handle.IsValid()) co_await handle.WhenLoaded();
    } catch (const Cancelled&) {
        throw;
    } catch (const std::exception&) {
    }
}

Task<> ModelBaseLoader::Run() {
    _modelHandler = Request<Template>(_modelAddressable);
    _animatorControllerHandler = Request<AnimatorController>(_animatorControllerAddressable);
    auto both = WhenAll({Settled(_modelHandler), Settled(_animatorControllerHandler)});
    if (!co_await _load.Await(both)) co_return;
    if (!GetValue(_modelHandler)) {
        log::Error("the model {} can't be loaded", _modelAddressable);
        _modelHandler = LoadAsset<Template>(kSafetyBoneAddressable);
        if (!co_await _load.Await(Settled(_modelHandler))) co_return;
    }
    // Never call back within Load, even if the assets were loaded before: the caller may not have stored this
    // loader yet.
    if (co_await _load.Await(NextFrame()) && !IsDestroyed())
        _onCompleted(GetValue(_modelHandler), GetValue(_animatorControllerHandler));
}

void ModelBaseLoader::Release() {
    _load.Clear();
    _modelHandler.Release();
    _animatorControllerHandler.Release();
}

}
