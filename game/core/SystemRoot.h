#pragma once

#include "engine/assets/Assets.h"
#include "game/core/SceneRootBase.h"

namespace solvane {

// Creates the managers that live for the whole run, and starts their services. Root scenes and menus wait
// until this is done.
class SystemRoot final : public SceneRootBase {
public:
    // Creates an object from a template, as a child of the system root.
    Task<Ref<SceneObject>> CreatePrefab(std::string in_path, std::string in_name);
    void DestroyPrefabs();

protected:
    void OnStart() override { Begin().Forget(); }
    void OnRemove() override { DestroyPrefabs(); }

private:
    Task<> Begin();
    std::vector<std::pair<AssetHandle<Template>, Ref<SceneObject>>> prefab_handles_;
};

}
