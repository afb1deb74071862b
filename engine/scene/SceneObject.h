#pragma once

#include "engine/scene/Behaviour.h"
#include "engine/scene/Transform.h"

namespace engine {

class Scene;

// A node of a scene: a name, a place, behaviours and children, all of which it owns. A tree that is being
// built runs nothing; its hooks run once it is added to a scene.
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
    // Below this object, by name or by a path "Window/Buttons/Close"; null when there is none.
    SceneObject* Find(std::string_view path) const;
    Scene* scene() const;

    bool ActiveSelf() const { return activeSelf_; }
    bool IsActive() const { return active_; }
    void SetActive(bool active);

    template <class T, class... Args> T& Add(Args&&... args) {
        auto behaviour = Make<T>(std::forward<Args>(args)...);
        T& added = *behaviour;
        // A class that inherits the empty hook need not be called every frame.
        Attach(
            std::move(behaviour),
            !requires { requires std::same_as<decltype(&T::OnFrame), void (Behaviour::*)()>; },
            !requires { requires std::same_as<decltype(&T::OnLateFrame), void (Behaviour::*)()>; });
        return added;
    }

    // The first behaviour of a class or interface; empty when there is none.
    template <class T> Ref<T> Get() const {
        for (auto& behaviour : behaviours_)
            if (T* found = dynamic_cast<T*>(behaviour.Get()); found && !behaviour->IsDestroyed())
                return Ref<T>(behaviour.Get(), found);
        return nullptr;
    }
    // The same, but an error that names the object and the class when there is none.
    template <class T> T& Need() const {
        if (T* found = Get<T>().Get()) return *found;
        ThrowMissing(typeid(T));
    }
    // For what an object has once.
    template <class T> T& GetOrAdd() {
        T* found = Get<T>().Get();
        return found ? *found : Add<T>();
    }
    // On this object or the nearest one above or below it.
    template <class T> Ref<T> GetInParents() const {
        for (const SceneObject* object = this; object; object = object->parent_)
            if (Ref<T> found = object->Get<T>()) return found;
        return nullptr;
    }
    template <class T> Ref<T> GetInChildren(bool inactiveToo = false) const {
        auto all = GetAllInChildren<T>(inactiveToo);
        return all.empty() ? nullptr : all.front();
    }
    template <class T> std::vector<Ref<T>> GetAllInChildren(bool inactiveToo = false) const {
        std::vector<Ref<T>> found;
        Visit([&](const SceneObject& object) {
            if (!inactiveToo && !object.activeSelf_) return false;
            for (auto& behaviour : object.behaviours_)
                if (T* match = dynamic_cast<T*>(behaviour.Get()))
                    found.push_back(Ref<T>(behaviour.Get(), match));
            return true;
        });
        return found;
    }
    const std::vector<Own<Behaviour>>& Behaviours() const { return behaviours_; }

    // Ends the object with all below it, or one behaviour, when the frame is over.
    static void Remove(SceneObject* object, double afterSeconds = 0);
    static void Remove(Behaviour* behaviour);
    // At once; for whoever must not leave it a frame longer.
    static void RemoveNow(SceneObject* object);
    // The loop's part of it.
    static void RunRemovals();

    // Parents first; a visitor that returns false keeps out of an object's children.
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
    [[noreturn]] void ThrowMissing(const std::type_info& type) const;
    Own<SceneObject> Detach();

    SceneObject* parent_ = nullptr;
    Scene* scene_ = nullptr;
    std::vector<Own<SceneObject>> children_;
    std::vector<Own<Behaviour>> behaviours_;
    bool activeSelf_ = true;
    bool active_ = false;
};

}
