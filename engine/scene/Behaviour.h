#pragma once

#include "engine/core/Object.h"

namespace engine {

class Collider;
class SceneObject;
class Transform;

// What a scene object can do. Behaviours of a class without an OnFrame of its own cost a frame nothing.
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
    // Enabled on an object that is active in a running scene.
    bool IsActive() const { return active_; }

protected:
    // When the object first becomes active in a scene; its whole tree is built by then.
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    // Before its first frame.
    virtual void OnStart() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnDisable() {}
    // Another object's collider and a trigger volume on this object, or the other way round.
    virtual void OnTriggerEnter(Collider& other) {}
    virtual void OnTriggerStay(Collider& other) {}
    virtual void OnTriggerLeave(Collider& other) {}
    // Only if OnCreate ran.
    virtual void OnRemove() {}

private:
    friend class SceneObject;
    friend class FrameList;
    friend class PhysicsWorld;
    void UpdateActive();
    // Runs the last hooks, while the whole tree still stands.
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
