#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

// A set of object trees that are created and removed together. Several scenes can be open at a time.
class Scene final : public Object {
public:
    explicit Scene(std::string name) : name(std::move(name)) {}

    const std::string name;
    std::string DebugName() const override { return name; }

    SceneObject& Add(std::string name) { return Add(Make<SceneObject>(std::move(name))); }
    SceneObject& Add(Own<SceneObject> root);
    const std::vector<Own<SceneObject>>& Roots() const { return roots_; }

    // Searches the roots and all their children, including inactive objects.
    SceneObject* Find(std::string_view path) const;

    // All open scenes, oldest first.
    static const std::vector<Own<Scene>>& All();
    // Opens a scene; `build` adds its objects. OnCreate and the other hooks run only afterwards.
    static Scene& Open(std::string name, const std::function<void(Scene&)>& build = nullptr);
    // Closes a scene at the end of the frame.
    static void Close(Scene& scene);
    static Scene* FindOpen(std::string_view name);
    // The scene to which objects without a parent are added.
    static Scene* Active();
    static void SetActive(Scene& scene);

private:
    friend class SceneObject;
    void OnDestroyed() override;
    std::vector<Own<SceneObject>> roots_;
    bool running_ = false;
};

// These search all open scenes.
SceneObject* FindObject(std::string_view path);
std::vector<SceneObject*> FindObjectsWithTag(std::string_view tag);
std::vector<FoundBehaviour> SearchScenes(FoundBehaviour::Tester test, bool inactiveToo);
template <class T> std::vector<Ref<T>> FindAll(bool inactiveToo = false) {
    return RefsTo<T>(SearchScenes(&FoundBehaviour::Test<T>, inactiveToo));
}

}
