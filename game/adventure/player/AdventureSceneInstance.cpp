#include "game/adventure/player/AdventureSceneInstance.h"

#include "game/core/SceneManager.h"

namespace solvane {

// Loads the scene in which stories play. SceneManager unloads that scene when the field's scene ends.
static RunLocal<Own<AdditiveSceneLoader>> advanture_scene_instance([] {
    return Make<AdditiveSceneLoader>();
});

Task<> AdventureSceneInstance::LoadScene() {
    co_await UnloadScene();
    co_await (*advanture_scene_instance)->LoadScene("Assets/Scenes/Adventure");
}

Task<> AdventureSceneInstance::UnloadScene() { return (*advanture_scene_instance)->UnloadScene(); }

}
