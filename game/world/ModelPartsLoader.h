#pragma once

#include "game/data/master/CharacterRows.h"
#include "game/world/ModelBaseLoader.h"

namespace solvane {

// Loads the part in one slot of a model, and keeps it loaded.
class ModelPartsLoader final : public Object {
public:
    using Completed = Callback<ModelType, std::shared_ptr<const Template>>;
    ModelPartsLoader(ModelType inPartsType, Completed inOnCompleted)
        : _modelPartsType(inPartsType), _onCompleted(std::move(inOnCompleted)) {}

    // A load is expected or running.
    bool isLoading() const { return _isLoading; }
    // For those who load several and want to know when the last has come.
    void PrepareLoad() { _isLoading = true; }
    // Ends with the callback: at once for the part that it holds already, and with none for an empty key.
    void Load(const std::string& inAddressable);
    void Cancel();

private:
    Task<> Wait();
    void Complete();

    const ModelType _modelPartsType;
    const Completed _onCompleted;
    std::string _modelAddressable;
    AssetHandle<Template> _handler;
    bool _isLoading = true;
    Latest _load;
};

}
