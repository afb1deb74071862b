#pragma once

#include "engine/async/Task.h"
#include "engine/core/RunLocal.h"
#include "engine/scene/Behaviour.h"

namespace solvane {

// Base class of SystemRoot, and of classes that run a whole scene, such as HomeScene. Menus use MenuSceneBase
// instead.
class SceneRootBase : public Behaviour {
public:
    struct SystemRootInfo {
        // Completes once SystemRoot has started all managers.
        TaskSource<> task;
        bool is_initialize = false;
    };
    static SystemRootInfo& systemroot_info();

    // Waits until SystemRoot has started all managers.
    static Task<> SystemRootInitializeTask();
};

}
