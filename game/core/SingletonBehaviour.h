#pragma once

#include "engine/core/RunLocal.h"
#include "engine/scene/SceneObject.h"

// The part of SingletonBehaviour that does not depend on its template parameter.
class SingletonBase : public engine::Behaviour {
protected:
    using Registered = engine::RunLocal<engine::Ref<engine::Behaviour>>;
    void Register(Registered& registered);
};

// The base class of managers that exist only once. `T::instance()` returns the manager, or null before it was
// created and after it was destroyed. Managers that override OnCreate must first call
// SingletonBehaviour::OnCreate.
template <class T> class SingletonBehaviour : public SingletonBase {
public:
    static engine::Ref<T> instance() { return {registered_->Get(), static_cast<T*>(registered_->Get())}; }

protected:
    void OnCreate() override { Register(registered_); }

private:
    inline static Registered registered_;
};
