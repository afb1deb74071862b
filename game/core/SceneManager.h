#pragma once

#include "engine/assets/Assets.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Loads a scene in addition to the current root scene. The added scene is unloaded together with the root
// scene.
class AdditiveSceneLoader : public Object {
public:
    Task<> LoadScene(std::string inPath);
    Task<> UnloadScene();
    bool IsValid() const { return _sceneHandle.IsValid(); }
    LoadStatus GetStatus() const { return IsValid() ? _sceneHandle.Status() : LoadStatus::None; }

private:
    SceneHandle _sceneHandle;
    std::string _scene_path;
};

// Switches between the root scenes, such as the title and the home screen. One of them is open at a time, in
// addition to the system scene, which always stays open. Requests are carried out in their order.
class SceneManager final : public SingletonBehaviour<SceneManager> {
public:
    MEMBER_ENUM(Scene, NONE = -1, SYSTEM, TITLE, TITLE2, LOGO, MAIN, Home, TeamConflict, UnionConflict, Gacha,
                DOWNLOAD, DMMStartup, MULTI_COOP, DEBUG_Adv, DEBUG_MULTIPLAY, DEBUG_VERIFICATION, MAX)
    struct SceneDesign {
        Scene scene_ = Scene::SYSTEM;
        std::string path_;
        std::string name_;
    };
    struct SceneHistory {
        SceneDesign scene_design_;
        // Empty for a scene that SceneManager didn't load itself.
        SceneHandle scene_handle_;
    };

    // Requests another root scene. Once the title was requested, other requests are ignored until it has
    // opened.
    void SetNextScene(Scene scene);
    // Whether another scene was requested, so that the current one is about to end.
    bool IsLeaving() const { return !next_scenes_.empty(); }
    // A number that changes when the title is requested, and again when the title begins to load. Coroutines
    // compare it before and after a wait, to find out whether the player has left for the title meanwhile.
    int TitleVisit() const { return title_visit_; }
    // Unloads the current scene without loading another. The caller must request the next one.
    Task<> UnloadCurrentScene();

    SceneHistory GetCurentSceneHistory() const;
    bool IsIn(Scene scene) const { return GetCurentSceneHistory().scene_design_.scene_ == scene; }
    SceneHistory GetPreviousSceneHistory() const;
    const std::vector<SceneDesign>& GetSceneDesigns() const { return scene_designs_; }
    const std::list<SceneHistory>& GetSceneHistories() const { return scene_histories_; }
    void AddAdditiveSceneLoaders(Ref<AdditiveSceneLoader> in_scene_loader);
    void DebugSceneHistoryLog() const;
    // Tells the player that the scene can't be shown, with a button that leads to the title.
    void ShowFailure();

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

private:
    static constexpr size_t SCENE_HISTORY_MAX = 16;
    static constexpr int CHANGE_SCENE_MILLISECONDS_DELAY = 10;

    Task<> Begin();
    Task<> ServeNextScene();
    Task<> ChangeScene(Scene scene);
    Task<> CreateScene(Scene scene);
    Task<> DeleteCurrentScene(SceneHandle handle);
    void DeleteCurrentSceneAsync(std::string scene_name);
    Task<> UnloadAdditiveScene();
    Task<> UnloadRest();
    SceneDesign FindDesign(Scene scene) const;

    SceneDesign unload_scene_;
    std::vector<SceneDesign> scene_designs_;
    // `next_scenes_` and `scene_histories_` have the newest entry at the front.
    std::list<Scene> next_scenes_;
    std::list<SceneHistory> scene_histories_;
    std::list<Ref<AdditiveSceneLoader>> additive_sceneLoaders_;
    bool is_change_finish_ = true;
    int title_visit_ = 0;
    // Keeps the buttons locked after a new scene was requested, until that scene has begun.
    std::shared_ptr<const void> button_lock_;
};

// The file name in a scene's key: for "Assets/Scenes/Title2" it is "Title2".
std::string SceneFileName(std::string_view key);

}
