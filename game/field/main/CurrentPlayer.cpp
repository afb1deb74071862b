/*
 * Reads each object from the HUD anew on every call and caches nothing, so a HUD that is created
 * or replaced later is found by the next call.
 */
#include "game/field/main/CurrentPlayer.h"

#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

Ref<CameraController> PlayerCamera() {
    const auto hud = PlayerUI::instance();
    return hud ? hud->camera_controller : nullptr;
}

Ref<WorldSpaceUI> WorldLabels() {
    const auto hud = PlayerUI::instance();
    return hud ? hud->world_space_ui : nullptr;
}

Ref<SceneObject> PlayerCharacter() {
    const auto hud = PlayerUI::instance();
    return hud ? hud->GetPlayerTransform() : nullptr;
}

}
