#pragma once

#include "engine/assets/Assets.h"
#include "game/core/SingletonBehaviour.h"
#include "game/data/AutoBlinkData.h"

namespace solvane {

// Data that stays in memory for the whole run.
class ResidentResourcesManager final : public SingletonBehaviour<ResidentResourcesManager> {
public:
    std::string auto_blink_data_ref;
    // Null unless LoadInitializeResources has loaded it.
    std::shared_ptr<const AutoBlinkData> auto_blink_data;

    Task<> LoadInitializeResources();
    void ReleaseInitializeResources() { auto_blink_data = nullptr; }

protected:
    void OnRemove() override { ReleaseInitializeResources(); }

private:
    // Returns null if the asset could not be loaded.
    template <class T> static Task<std::shared_ptr<const T>> Load(std::string reference) {
        AssetHandle<T> handle = LoadAsset<T>(std::move(reference));
        co_await Until([&] { return handle.IsDone(); });
        co_return handle.Status() == LoadStatus::Succeeded ? handle.Result() : nullptr;
    }
};

}
