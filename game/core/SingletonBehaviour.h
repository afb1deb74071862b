#pragma once

#include "engine/core/ClassName.h"
#include "engine/core/Global.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"

// Base of the managers that exist once: `T::instance()` reaches the registered one, which counts as absent
// before it was created and after it was destroyed. Managers that have a creation hook of their own call this
// one first.
template <class T> class SingletonBehaviour : public engine::Behaviour {
public:
    static engine::Ref<T> instance() {
        engine::Behaviour* found = registered_->Get();
        return engine::Ref<T>(found, static_cast<T*>(found));
    }

protected:
    void OnCreate() override {
        if (!*registered_)
            *registered_ = this;
        else
            engine::log::Error("{}: new instance {}, current instance {}", engine::ClassName(*this),
                               object().name, (*registered_)->object().name);
    }

private:
    // All managers share the code of this type.
    inline static engine::Global<engine::Ref<engine::Behaviour>> registered_;
};
