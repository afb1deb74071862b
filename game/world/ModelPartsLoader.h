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

    // Whether a part is loading, or PrepareLoad has announced a load. Also true for a new loader.
    bool isLoading() const { return _isLoading; }
    // Call this for all loaders before the first Load. Otherwise the model would seem complete if its first
    // part is available at once.
    void PrepareLoad() { _isLoading = true; }
    // Loads a part and passes it to `_onCompleted`, at once if the part is loaded already. For an empty key,
    // passes null.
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
    LatestRequest _load;
};

}
