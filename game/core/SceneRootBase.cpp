/*
 * Keeps the start-up state that other code waits on, checking the flag again on every frame.
 */
#include "game/core/SceneRootBase.h"

namespace solvane {

static RunLocal<SceneRootBase::SystemRootInfo> systemroot_info_;

SceneRootBase::SystemRootInfo& SceneRootBase::systemroot_info() { return *systemroot_info_; }

Task<> SceneRootBase::SystemRootInitializeTask() {
    while (!systemroot_info().is_initialize)
        co_await NextFrame();
}

}
