#pragma once

#include "engine/async/Task.h"
#include "engine/core/RunLocal.h"
#include "engine/scene/Behaviour.h"

namespace solvane {

// Base of the behaviour at the root of every root scene and menu scene.
class SceneRootBase : public Behaviour {
public:
    struct SystemRootInfo {
        // Completes once the resident system is ready.
        TaskSource<> task;
        bool is_initialize = false;
    };
    static SystemRootInfo& systemroot_info();

    // Completes at once when the resident system is ready, else in the first frame in which it is.
    static Task<> SystemRootInitializeTask();
};

}
