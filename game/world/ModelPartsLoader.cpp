#include "game/world/ModelPartsLoader.h"

namespace solvane {

void ModelPartsLoader::Load(const std::string& inAddressable) {
    if (inAddressable != _modelAddressable) Cancel();
    _isLoading = true;
    if (inAddressable.empty() || _handler.IsDone()) return Complete();
    // If this part is already loading, Wait will call Complete.
    if (_handler.IsValid()) return;
    _modelAddressable = inAddressable;
    _handler = LoadAsset<Template>(inAddressable);
    Wait().Forget();
}

Task<> ModelPartsLoader::Wait() {
    // A new part completes in the next frame at the earliest, even if its asset is in memory already.
    if (!co_await _load.Await(NextFrame())) co_return;
    if (!co_await _load.Await(Until([handler = _handler] { return handler.IsDone(); }))) co_return;
    if (!IsDestroyed()) Complete();
}

void ModelPartsLoader::Complete() {
    _isLoading = false;
    _onCompleted(_modelPartsType, ModelBaseLoader::GetValue(_handler));
}

void ModelPartsLoader::Cancel() {
    _load.Clear();
    _handler.Release();
    _modelAddressable.clear();
    _isLoading = false;
}

}
