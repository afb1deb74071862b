/*
 * Takes this object's overlay cameras out of the base camera's stack when the object is removed.
 */
#include "game/adventure/player/AdvCameraOverlaySetting.h"

#include "game/core/UIManager.h"

namespace solvane {

void AdvCameraOverlaySetting::OnRemove() {
    const auto ui = UIManager::instance();
    // Without a base camera or a UI manager there is nothing to undo.
    const Ref<Camera> base = !base_ui_camera ? base_camera : ui ? ui->uiCamera() : nullptr;
    if (base)
        std::erase_if(base->stack, [this](const Ref<Camera>& camera) {
            return std::ranges::find(overlay_camera_list, camera) != overlay_camera_list.end();
        });
}

}
