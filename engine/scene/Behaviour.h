#pragma once

#include "engine/core/Object.h"

namespace engine {

class Collider;
class SceneObject;
class Transform;

// A component of a scene object. Classes override the functions that they need. A class that overrides
// neither OnFrame nor OnLateFrame takes no time per frame.
class Behaviour : public Object {
public:
    SceneObject& object() const {
        if (IsDestroyed()) ThrowDeadReference(typeid(*this), true);
        return *object_;
    }
    Transform& transform() const;
    std::string DebugName() const override;

    bool Enabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    // Whether the behaviour is enabled, and its object is active in an open scene.
    bool IsActive() const { return active_; }

protected:
    // Called when the object first becomes active in a scene, or at once if the behaviour is added to an
    // active object. If the object comes from a template, its whole tree has been built by then.
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    // Called before the first OnFrame.
    virtual void OnStart() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnDisable() {}
    // Called on both objects when a trigger and another collider touch. `other` is the other object's
    // collider.
    virtual void OnTriggerEnter(Collider& other) {}
    virtual void OnTriggerStay(Collider& other) {}
    virtual void OnTriggerExit(Collider& other) {}
    // Called when the behaviour is removed, if OnCreate was called before.
    virtual void OnRemove() {}

private:
    friend class SceneObject;
    friend class FrameList;
    friend class PhysicsWorld;
    void UpdateActive();
    // Calls OnDisable and OnRemove. Call this before any object of the tree is deleted, because both
    // functions may use other objects.
    void Retire();
    void OnDestroyed() final { Retire(); }

    SceneObject* object_ = nullptr;
    bool enabled_ = true;
    bool active_ = false;
    bool created_ = false;
    bool started_ = false;
    bool hasFrame_ = true;
    bool hasLateFrame_ = true;
};

}
