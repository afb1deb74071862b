/*
 * Replaces the root scene, one request at a time. SetNextScene only queues a request; OnFrame lets
 * ServeNextScene carry out the oldest one through ChangeScene, which closes the old root scene,
 * then additive scenes, menus and pop-ups, and finally opens the new scene in CreateScene.
 * Requests and history entries are added at the front of their lists, so the current scene is the
 * front entry of the history. An entry without a valid handle, such as the scene that was open at
 * startup, is closed by its file name instead.
 */
#include "game/core/SceneManager.h"

#include "engine/core/CatchAndLog.h"
#include "engine/core/Ranges.h"
#include "engine/scene/Scene.h"
#include "game/core/MenuManager.h"
#include "game/core/UIManager.h"
#include "game/ui/SystemUI.h"

namespace solvane {
namespace {

const std::string scene_file_path_ = "Assets/Scenes/";

const char* YesNo(bool value) { return value ? "True" : "False"; }

// Compares file names only, so it doesn't matter which folder a scene's name includes. Returns the
// first match, or null.
engine::Scene* FindByFileName(const std::string& name) {
    for (auto& scene : engine::Scene::All())
        if (SceneFileName(scene->name) == name) return scene.Get();
    return nullptr;
}

}

std::string SceneFileName(std::string_view key) {
    size_t slash = key.rfind('/');
    // "Assets/Scenes/Home" has its last slash at index 13 and gives "Home"; a key without a slash
    // is returned whole.
    return std::string(slash == std::string_view::npos ? key : key.substr(slash + 1));
}

Task<> AdditiveSceneLoader::LoadScene(std::string inPath) {
    // The path is set before the scene has opened, so a second call for the same path returns at
    // once, without waiting for the first. A failed load is tried again.
    if (_scene_path == inPath && GetStatus() != LoadStatus::Failed) co_return;
    // Registered loaders are unloaded together with the root scene, in UnloadAdditiveScene.
    SceneManager::instance()->AddAdditiveSceneLoaders(this);
    // Must come before the new path is stored, as UnloadScene clears the path.
    co_await UnloadScene();
    _scene_path = inPath;
    _sceneHandle = engine::LoadScene(inPath);
    co_await _sceneHandle.WhenOpened();
}

Task<> AdditiveSceneLoader::UnloadScene() {
    if (_sceneHandle.IsValid()) co_await _sceneHandle.Unload();
    _scene_path.clear();
}

void SceneManager::OnCreate() {
    SingletonBehaviour::OnCreate();
    // TITLE and TITLE2 share a scene file. If the game starts with this file, the current scene is TITLE,
    // which comes first in the list.
    scene_designs_ = {{Scene::SYSTEM, "System", "システム"},
                      {Scene::TITLE, "Title2", "タイトル"},
                      {Scene::TITLE2, "Title2", "タイトル2"},
                      {Scene::LOGO, "Logo", "ロゴ"},
                      {Scene::MAIN, "Main", "メイン"},
                      {Scene::Home, "Home", "ホーム"},
                      {Scene::TeamConflict, "MainTeamConflict", "チーム抗争"},
                      {Scene::UnionConflict, "MainUnionConflict", "連合決戦"},
                      {Scene::Gacha, "Gacha", "ガチャ"},
                      {Scene::DOWNLOAD, "Download", "ダウンロード"},
                      {Scene::DMMStartup, "DMMStartup", "DMM起動"},
                      {Scene::MULTI_COOP, "MultiCoop", "マルチプレイ"},
                      {Scene::DEBUG_MULTIPLAY, "Multiplay", "マルチプレイテスト"},
                      {Scene::DEBUG_VERIFICATION, "Verification", "検証"}};
    scene_histories_.clear();
}

void SceneManager::OnStart() { Begin().Forget(); }

Task<> SceneManager::Begin() {
    // With fewer than two scenes open, no root scene is there to adopt, so the title is opened
    // directly, without the queue.
    if (engine::Scene::All().size() < 2) {
        co_await CreateScene(Scene::TITLE2);
        co_return;
    }
    engine::Scene& first = *engine::Scene::All().front();
    std::string name = SceneFileName(first.name);
    // Takes the first row whose path contains the name, so the order of the rows matters: "Main"
    // is also part of "MainTeamConflict", but the row of MAIN comes earlier.
    auto design = std::ranges::find_if(scene_designs_,
                                       [&](auto& row) { return row.path_.find(name) != std::string::npos; });
    // The handle stays empty, as this scene wasn't opened through LoadScene. ChangeScene therefore
    // closes it by name.
    scene_histories_.push_front({design == scene_designs_.end() ? SceneDesign() : *design, {}});
    const SceneDesign& adopted = scene_histories_.front().scene_design_;
    MenuLightController::instance()->SetRootSceneLightEnabled(adopted.scene_);
    log::Info("すでに起動しているシーン:{} を検知しました。\n{} をヒストリへ追加します。", name,
              adopted.path_);
    engine::Scene::SetActive(first);
}

void SceneManager::OnFrame() {
    // A new change starts only after the previous one has finished; until then requests wait in
    // the queue.
    if (!next_scenes_.empty() && is_change_finish_) ServeNextScene().Forget();
    while (scene_histories_.size() > SCENE_HISTORY_MAX)
        scene_histories_.pop_back();
}

void SceneManager::SetNextScene(Scene scene) {
    if (scene == Scene::TITLE) scene = Scene::TITLE2;
    // While a title request is queued or being carried out, requests for other scenes are dropped.
    // A title request itself is always accepted, behind those that already wait.
    if (scene == Scene::TITLE2)
        ++title_visit_;
    else if (Contains(next_scenes_, Scene::TITLE2))
        return;
    // One lock covers the whole queue. ServeNextScene releases it when no request is left.
    if (!button_lock_) button_lock_ = CustomButton::LockInput(this);
    next_scenes_.push_front(scene);
}

Task<> SceneManager::ServeNextScene() {
    is_change_finish_ = false;
    // The request stays in the queue during the change, so that SetNextScene still sees a title
    // request that is being carried out.
    Scene scene = next_scenes_.back();
    try {
        co_await ChangeScene(scene);
    } catch (const Cancelled&) {
        throw;
    } catch (const std::exception&) {
        // Don't rethrow: even if this scene can't be opened, the next request must be carried out.
        LogCurrentException("SceneManager");
    }
    // The oldest request is at the back. Remove this request, and the following requests for the same scene.
    while (!next_scenes_.empty() && next_scenes_.back() == scene)
        next_scenes_.pop_back();
    is_change_finish_ = true;
    // If only the system scene is left, opening the new scene has failed.
    if (next_scenes_.empty() && engine::Scene::All().size() < 2) ShowFailure();
    // Keep the buttons locked during the new scene's first frame, in which it may lock them itself.
    co_await NextFrame();
    // A request that arrived during that frame keeps the lock, and its own change releases it
    // later.
    if (next_scenes_.empty() && is_change_finish_) button_lock_ = nullptr;
}

void SceneManager::ShowFailure() {
    // The scene's camera was removed, so the UI camera must draw the whole picture alone.
    UIManager::instance()->uiCamera()->renderType = Camera::RenderType::Base;
    CommonWindowInitData data("Menu", "SCENE_ERROR_TITLE", "SCENE_ERROR_BODY");
    data._button1Parameter._enable = false;
    data._button2Parameter._key = "TO_TITLE";
    // Draw the pop-up above the fade, as the screen may still be dark.
    data._override_sorting_order = true;
    // Only one button is enabled, so it doesn't matter which index the callback gets. SetNextScene
    // turns TITLE into TITLE2.
    data._selectButtonEvent = {this, [this](int) { SetNextScene(Scene::TITLE); }};
    UIManager::instance()->OpenPopup(std::move(data));
}

Task<> SceneManager::UnloadRest() {
    co_await UnloadAdditiveScene();
    co_await MenuManager::instance()->UnLoadAllScene();
    MenuLightController::instance()->SetMenuSceneLightEnabled(false);
    // Close the tips and pop-ups that are still open, as they belong to the scene that was unloaded.
    UIManager::instance()->SystemUI()->DeleteAllPopup();
    co_await Delay(CHANGE_SCENE_MILLISECONDS_DELAY / 1000.0);
}

// Closes the old scene completely before opening the new one. If opening fails, ServeNextScene
// logs the error and, with an empty queue, offers the way to the title.
Task<> SceneManager::ChangeScene(Scene scene) {
    // Throw before the current scene is unloaded. Otherwise no root scene would be open.
    if (FindDesign(scene).path_.empty()) throw Error("there is no root scene {}", int(scene));
    SceneHistory current = GetCurentSceneHistory();
    log::Info("Valid:{} Path:{}", YesNo(current.scene_handle_.IsValid()), current.scene_design_.path_);
    if (current.scene_handle_.IsValid())
        co_await DeleteCurrentScene(current.scene_handle_);
    else if (unload_scene_.scene_ != current.scene_design_.scene_)
        DeleteCurrentSceneAsync(current.scene_design_.path_);
    co_await UnloadRest();
    // Cover the screen now, as these scenes cover it only after their first frame.
    if (scene == Scene::Home || scene == Scene::MAIN) UIManager::instance()->FadeOut(0);
    co_await CreateScene(scene);
}

Task<> SceneManager::UnloadCurrentScene() {
    SceneHistory current = GetCurentSceneHistory();
    log::Info("Valid:{} Path:{}", YesNo(current.scene_handle_.IsValid()), current.scene_design_.path_);
    if (current.scene_handle_.IsValid())
        co_await DeleteCurrentScene(current.scene_handle_);
    else
        DeleteCurrentSceneAsync(current.scene_design_.path_);
    // Tells the next ChangeScene that this scene was closed already, so that it isn't closed by
    // name a second time. The history entry stays.
    unload_scene_ = current.scene_design_;
    co_await UnloadRest();
}

SceneManager::SceneDesign SceneManager::FindDesign(Scene scene) const {
    auto at = std::ranges::find(scene_designs_, scene, &SceneDesign::scene_);
    // An unknown scene gives a default design, whose empty path ChangeScene rejects.
    return at == scene_designs_.end() ? SceneDesign() : *at;
}

Task<> SceneManager::CreateScene(Scene scene) {
    // SetNextScene counts a title request too, so a single request raises the count by 2: once
    // when queued, once here. Opening the title at startup adds 1.
    if (scene == Scene::TITLE2) ++title_visit_;
    SceneDesign design = FindDesign(scene);
    std::string key = scene_file_path_ + design.path_;
    log::Info("CreateScene: {}", key);
    SceneHandle handle = LoadScene(key);
    co_await handle.WhenOpened();
    MenuLightController::instance()->SetRootSceneLightEnabled(scene);
    engine::Scene::SetActive(*handle.scene());
    // Added only after the scene has opened, so an error while opening leaves the history as it
    // was.
    scene_histories_.push_front({design, handle});
}

Task<> SceneManager::DeleteCurrentScene(SceneHandle handle) {
    if (handle.IsValid()) co_await handle.Unload();
}

// Only starts the closing and doesn't wait for it, unlike DeleteCurrentScene. Does nothing if no
// open scene has this file name.
void SceneManager::DeleteCurrentSceneAsync(std::string scene_name) {
    if (engine::Scene* scene = FindByFileName(scene_name)) engine::Scene::Close(*scene);
}

SceneManager::SceneHistory SceneManager::GetCurentSceneHistory() const {
    return scene_histories_.empty() ? SceneHistory{{Scene::NONE, "", "なし"}, {}} : scene_histories_.front();
}

SceneManager::SceneHistory SceneManager::GetPreviousSceneHistory() const {
    return scene_histories_.size() < 2 ? SceneHistory{{Scene::NONE, "", "なし"}, {}}
                                       : *std::next(scene_histories_.begin());
}

void SceneManager::AddAdditiveSceneLoaders(Ref<AdditiveSceneLoader> in_scene_loader) {
    // A loader registers again on each new load, so duplicates are left out here.
    if (std::ranges::find(additive_sceneLoaders_, in_scene_loader) == additive_sceneLoaders_.end())
        additive_sceneLoaders_.push_front(in_scene_loader);
}

Task<> SceneManager::UnloadAdditiveScene() {
    std::vector<Task<>> unloading;
    // Loaders that were destroyed meanwhile or hold no scene are skipped; the others unload at the
    // same time.
    for (auto& loader : additive_sceneLoaders_)
        if (loader && loader->IsValid()) unloading.push_back(loader->UnloadScene());
    co_await WhenAll(unloading);
    additive_sceneLoaders_.clear();
}

void SceneManager::DebugSceneHistoryLog() const {
    log::Info("===== Scene History Log =====");
    for (const SceneHistory& history : scene_histories_)
        log::Info("{} {} {}", int(history.scene_design_.scene_), history.scene_design_.path_,
                  history.scene_design_.name_);
    log::Info("===== Scene History End =====");
}

}
