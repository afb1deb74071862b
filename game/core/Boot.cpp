/*
 * Brings up the game in a fixed order: the asset catalogue first, then the scenes in
 * ADD_SCENE_PATH, whose handles stay in scene_handle_ for OnRemove to unload.
 */
#include "game/core/Boot.h"

#include "engine/scene/Scene.h"
#include "game/core/DownloadManager.h"

namespace solvane {
namespace {

const std::vector<std::string> ADD_SCENE_PATH = {"Assets/Scenes/System"};
RunLocal<std::vector<SceneHandle>> scene_handle_;

}

Task<> Boot::Initialize() {
    co_await DownloadManager::InitializeAssetCatalog();
    std::vector<Task<>> opened;
    for (const std::string& path : ADD_SCENE_PATH) {
        scene_handle_->push_back(LoadScene(path));
        opened.push_back(scene_handle_->back().WhenOpened());
    }
    // The loads overlap, and activation waits until all scenes are open.
    co_await WhenAll(opened);
    for (const SceneHandle& handle : *scene_handle_)
        engine::Scene::SetActive(*handle.scene());
}

void Boot::OnRemove() {
    for (SceneHandle& handle : *scene_handle_)
        handle.Unload().Forget();
}

}
