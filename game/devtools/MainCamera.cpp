/*
 * Picks the first base camera that draws straight to the screen, passing over the UI camera and
 * cameras with their own target.
 */
#include "game/devtools/MainCamera.h"

#include "game/core/UIManager.h"

namespace solvane {

Camera* MainCamera() {
    const auto ui = UIManager::instance()->uiCamera();
    const auto& all = Camera::All();
    const auto main = std::ranges::find_if(all, [&](Camera* camera) {
        return camera != ui.Get() && camera->renderType == Camera::RenderType::Base && !camera->target;
    });
    return main == all.end() ? nullptr : *main;
}

}
