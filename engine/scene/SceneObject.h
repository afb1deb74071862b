#pragma once

#include "engine/scene/Behaviour.h"
#include "engine/scene/Transform.h"

namespace engine {

class Scene;

// The result of a search for a class or interface: the behaviour that was found, and `target`, the same
// behaviour cast to that class.
struct FoundBehaviour {
    using Tester = void* (*)(Behaviour*);
    template <class T> static void* Test(Behaviour* behaviour) { return dynamic_cast<T*>(behaviour); }

    Behaviour* behaviour = nullptr;
    void* target = nullptr;
};

template <class T> Ref<T> RefTo(const FoundBehaviour& found) {
    return Ref<T>(found.behaviour, static_cast<T*>(found.target));
}
template <class T> std::vector<Ref<T>> RefsTo(const std::vector<FoundBehaviour>& all) {
    std::vector<Ref<T>> refs;
    for (const FoundBehaviour& found : all)
        refs.push_back(RefTo<T>(found));
    return refs;
}

// A node of a scene, which owns its behaviours and its children. While a tree of objects is being built,
// OnCreate and the other hooks don't run. They run once the tree is added to a scene.
class SceneObject final : public Object {
public:
    explicit SceneObject(std::string name = "Object");

    std::string name;
    std::string tag;
    int layer = 0;
    Transform transform;

    std::string DebugName() const override { return name; }

    SceneObject& AddChild(std::string name);
    SceneObject& AddChild(Own<SceneObject> child);
    SceneObject* Parent() const { return parent_; }
    void SetParent(SceneObject* parent, bool keepWorldPlace = true);
    const std::vector<Own<SceneObject>>& Children() const { return children_; }
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    // Searches the children at all levels, by name or by a path such as "Window/Buttons/Close"; null if there
    // is none.
    SceneObject* Find(std::string_view path) const;
    Scene* scene() const;

    bool ActiveSelf() const { return activeSelf_; }
    bool IsActive() const { return active_; }
    void SetActive(bool active);

    template <class T, class... Args> T& Add(Args&&... args) {
        T* added = new T(std::forward<Args>(args)...);
        // To save time, OnFrame and OnLateFrame are called only for classes that override them.
        Attach(
            Own<Behaviour>(added),
            !requires { requires std::same_as<decltype(&T::OnFrame), void (Behaviour::*)()>; },
            !requires { requires std::same_as<decltype(&T::OnLateFrame), void (Behaviour::*)()>; });
        return *added;
    }

    // Returns the first behaviour of a class or interface; empty if there is none.
    template <class T> Ref<T> Get() const { return RefTo<T>(Search(&FoundBehaviour::Test<T>)); }
    // The same as Get, but throws an error that names the object and the class if there is no such behaviour.
    template <class T> T& GetRequired() const {
        return *static_cast<T*>(SearchRequired(&FoundBehaviour::Test<T>, typeid(T)));
    }
    template <class T> T& GetOrAdd() {
        T* found = Get<T>().Get();
        return found ? *found : Add<T>();
    }
    // These functions search this object first, and then its parents or its children at all levels.
    template <class T> Ref<T> GetInParents() const {
        return RefTo<T>(SearchParents(&FoundBehaviour::Test<T>));
    }
    template <class T> Ref<T> GetInChildren(bool inactiveToo = false) const {
        auto all = SearchChildren(&FoundBehaviour::Test<T>, inactiveToo);
        return all.empty() ? nullptr : RefTo<T>(all.front());
    }
    template <class T> std::vector<Ref<T>> GetAllInChildren(bool inactiveToo = false) const {
        return RefsTo<T>(SearchChildren(&FoundBehaviour::Test<T>, inactiveToo));
    }
    std::vector<FoundBehaviour> SearchChildren(FoundBehaviour::Tester test, bool inactiveToo) const;
    const std::vector<Own<Behaviour>>& Behaviours() const { return behaviours_; }

    // Removes an object with all its children, or a single behaviour, at the end of the frame.
    static void Remove(SceneObject* object, double afterSeconds = 0);
    static void Remove(Behaviour* behaviour);
    // Removes an object at once, for callers that can't wait for the end of the frame.
    static void RemoveNow(SceneObject* object);
    // Carries out the removals at the end of the frame.
    static void RunRemovals();

    // Calls `visitor` for this object and its children at all levels, parents first. If `visitor` returns
    // false, the object's children are skipped.
    void Visit(const std::function<bool(const SceneObject&)>& visitor) const;

private:
    friend class Behaviour;
    friend class Transform;
    friend class Scene;
    static SceneObject* FindIn(const std::vector<Own<SceneObject>>& objects, std::string_view path);
    void Attach(Own<Behaviour> behaviour, bool hasFrame, bool hasLateFrame);
    void UpdateActive();
    void Retire();
    void OnDestroyed() override;
    FoundBehaviour Search(FoundBehaviour::Tester test) const;
    void* SearchRequired(FoundBehaviour::Tester test, const std::type_info& type) const;
    FoundBehaviour SearchParents(FoundBehaviour::Tester test) const;
    Own<SceneObject> Detach();

    SceneObject* parent_ = nullptr;
    Scene* scene_ = nullptr;
    std::vector<Own<SceneObject>> children_;
    std::vector<Own<Behaviour>> behaviours_;
    bool activeSelf_ = true;
    bool active_ = false;
};

}
