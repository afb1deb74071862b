/*
 * Starts the game's managers in two passes: first it creates their objects one at a time under the
 * system root, then it runs their initialization in a fixed order. Only then does it signal that
 * scenes may go on.
 */
#include "game/core/SystemRoot.h"

#include "game/core/LocalizeManager.h"
#include "game/core/ResidentResourcesManager.h"
#include "game/core/UIManager.h"
#include "game/net/api/APIUtility.h"
#include "game/platform/BrightnessManager.h"
#include "game/platform/PlatformManager.h"
#include "game/platform/PushNotificationManager.h"

namespace solvane {

Task<Ref<SceneObject>> SystemRoot::CreatePrefab(std::string in_path, std::string in_name) {
    log::Info("load asset >>> name:{} path:{}", in_name, in_path);
    AssetHandle<Template> handle = LoadAsset<Template>(in_path);
    auto made = co_await handle.WhenLoaded();
    SceneObject& created = made->Instantiate(object());
    created.name = in_name;
    // Keeps the template's handle together with the object, for DestroyPrefabs.
    prefab_handles_.emplace_back(handle, &created);
    co_return Ref<SceneObject>(&created);
}

// The object is named after the last part of the path: "Platform/PlatformManager" gives
// "PlatformManager", and "GameData" stays whole.
Task<> SystemRoot::Begin() {
    log::Info("===== SystemRoot 初期化開始 =====");
    // Create the managers in this order, as each relies on those before it.
    for (std::string path :
         {"SceneManager", "GameData", "LocalizeManager", "UIManager", "AndroidBackKeyManager", "SoundManager",
          "APIManager", "PushNotificationManager", "Platform/PlatformManager"})
        co_await CreatePrefab("System/" + path, path.substr(path.rfind('/') + 1));
    co_await LocalizeManager::instance()->Initilize();
    // Don't wait for the push notifications, as their service may never answer.
    PushNotificationManager::instance()->Initilize().Forget();
    co_await PlatformManager::instance()->Initialize();
    co_await UIManager::instance()->Initilize();
    BrightnessManager::instance()->Initialize();
    co_await ResidentResourcesManager::instance()->LoadInitializeResources();
    // Reached only after every awaited step has succeeded. If one throws, the flag stays false and
    // SystemRootInitializeTask keeps waiting.
    systemroot_info().is_initialize = true;
    systemroot_info().task.SetResult();
    log::Info("API Server : {}", ClientAPI::APIUtility::GetServerUrl());
    log::Info("===== SystemRoot 初期化完了 =====");
}

void SystemRoot::DestroyPrefabs() {
    // An object may be gone already, so its reference is checked. The handles are released after
    // the objects.
    for (auto& [handle, created] : prefab_handles_)
        if (created) SceneObject::Remove(created.Get());
    prefab_handles_.clear();
}

}
