/*
 * Adds the UI camera to the stack of `demoCamera` on creation, or logs an error if there is none.
 */
#include "game/ui/DemoControls.h"

#include "game/core/UIManager.h"

namespace solvane {

void DemoCameraController::OnCreate() {
    if (!demoCamera) return log::Error("demoCamera == null 参照がありません。設定を見直してください。");
    demoCamera->stack.push_back(UIManager::instance()->uiCamera());
}

}
