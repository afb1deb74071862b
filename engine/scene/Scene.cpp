/*
 * Keeps the list of open scenes and opens, closes and searches them. Open builds a scene while
 * `running_` is false, so its objects stay inactive, and then activates them root by root. Close
 * only queues the scene; EndFrame destroys it, after the removals that SceneObject has collected.
 * The order in EndFrame matters: Sweep must drop the pointers to destroyed behaviours before
 * Reclaim.
 */
#include "engine/scene/Scene.h"

#include "engine/async/Scheduler.h"
#include "engine/core/Phases.h"
#include "engine/core/RunLocal.h"
#include "engine/scene/FrameList.h"

namespace engine {
namespace {

struct OpenScenes {
    std::vector<Own<Scene>> scenes;
    std::vector<Ref<Scene>> closing;
    Ref<Scene> active;
};

RunLocal<OpenScenes> openScenes;

void EndFrame() {
    SceneObject::RunRemovals();
    // A scene that a hook closes during this loop goes into the new, empty list and waits for the
    // next EndFrame.
    for (auto& closing : std::exchange(openScenes->closing, {})) {
        auto& scenes = openScenes->scenes;
        const auto open = std::ranges::find_if(
            scenes, [&](auto& scene) { return closing && scene.Get() == closing.Get(); });
        if (open == scenes.end()) continue;
        // Remove the scene from the list before it is destroyed, as its objects may search the open scenes
        // meanwhile.
        const Own<Scene> last = std::move(*open);
        scenes.erase(open);
    }
    GetFrameList().Sweep();
    Reclaim();
}

const PhaseStep endFrame(Phase::Remove, &EndFrame);
const PhaseStep closeAll(
    Phase::Stop,
    [] {
        // Take scenes from the back until none is left, which also covers a scene that a hook
        // opens meanwhile.
        while (!openScenes->scenes.empty()) {
            Own<Scene> last = std::move(openScenes->scenes.back());
            openScenes->scenes.pop_back();
        }
        Scheduler::CancelAll();
        EndFrame();
    },
    1000);

}

SceneObject& Scene::Add(Own<SceneObject> root) {
    SceneObject& added = *root;
    if (IsDestroyed()) throw Error("{} was added to the scene {}, which is closed", added.name, name);
    added.scene_ = this;
    roots_.push_back(std::move(root));
    // While Open is still building the scene, this activates nothing.
    added.UpdateActive();
    return added;
}

SceneObject* Scene::Find(std::string_view path) const { return SceneObject::FindIn(roots_, path); }

void Scene::OnDestroyed() {
    // Keeps a hook from activating a root again while the scene is being retired.
    running_ = false;
    // Retire all roots while the whole scene still exists, as OnDisable and OnRemove may use
    // objects of another root.
    for (size_t i = 0; i < roots_.size(); ++i)
        roots_[i]->Retire();
    auto roots = std::exchange(roots_, {});
}

const std::vector<Own<Scene>>& Scene::All() { return openScenes->scenes; }

Scene& Scene::Open(std::string name, const std::function<void(Scene&)>& build) {
    auto made = Make<Scene>(std::move(name));
    if (build) build(*made);
    Scene& scene = *made;
    openScenes->scenes.push_back(std::move(made));
    if (!openScenes->active) openScenes->active = &scene;
    scene.running_ = true;
    // The scene is already listed and running, so hooks can find its objects. They may also add
    // roots, so use indexes.
    for (size_t i = 0; i < scene.roots_.size(); ++i)
        scene.roots_[i]->UpdateActive();
    return scene;
}

void Scene::Close(Scene& scene) { openScenes->closing.push_back(&scene); }

Scene* Scene::FindOpen(std::string_view name) {
    for (auto& scene : openScenes->scenes)
        if (scene->name == name) return scene.Get();
    return nullptr;
}

Scene* Scene::Active() {
    // If the active scene is gone, the oldest open scene takes its place.
    if (!openScenes->active && !openScenes->scenes.empty()) openScenes->active = openScenes->scenes.front();
    return openScenes->active.Get();
}

void Scene::SetActive(Scene& scene) { openScenes->active = &scene; }

SceneObject* FindObject(std::string_view path) {
    for (auto& scene : Scene::All())
        if (SceneObject* found = scene->Find(path)) return found;
    return nullptr;
}

std::vector<SceneObject*> FindObjectsWithTag(std::string_view tag) {
    std::vector<SceneObject*> found;
    for (auto& scene : Scene::All())
        for (auto& root : scene->Roots())
            root->Visit([&](const SceneObject& object) {
                // Returning false skips the children, which are inactive too.
                if (!object.IsActive()) return false;
                if (object.tag == tag) found.push_back(const_cast<SceneObject*>(&object));
                return true;
            });
    return found;
}

std::vector<FoundBehaviour> SearchScenes(FoundBehaviour::Tester test, bool inactiveToo) {
    std::vector<FoundBehaviour> found;
    for (auto& scene : Scene::All())
        for (auto& root : scene->Roots()) {
            auto here = root->SearchChildren(test, inactiveToo);
            found.insert(found.end(), here.begin(), here.end());
        }
    return found;
}

}
