#include "game/world/ModelPartsLoader.h"

namespace solvane {

void ModelPartsLoader::Load(const std::string& inAddressable) {
    if (inAddressable != _modelAddressable) Cancel();
    _isLoading = true;
    if (inAddressable.empty() || _handler.IsDone()) return Complete();
    // It is on its way already.
    if (_handler.IsValid()) return;
    _modelAddressable = inAddressable;
    _handler = LoadAsset<Template>(inAddressable);
    Wait(++_load).Forget();
}

Task<> ModelPartsLoader::Wait(int load) {
    do
        co_await NextFrame();
    while (load == _load && !_handler.IsDone());
    if (load == _load && !IsDestroyed()) Complete();
}

void ModelPartsLoader::Complete() {
    _isLoading = false;
    _onCompleted(_modelPartsType, ModelBaseLoader::GetValue(_handler));
}

void ModelPartsLoader::Cancel() {
    ++_load;
    _handler.Release();
    _modelAddressable.clear();
    _isLoading = false;
}

}
