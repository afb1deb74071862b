#pragma once

#include "engine/async/Task.h"
#include "engine/core/RunLocal.h"
#include "engine/scene/Behaviour.h"

namespace solvane {

// Base class of SystemRoot, and of the main behaviour of most root scenes. Menus derive from MenuSceneBase.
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
