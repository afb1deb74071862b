#pragma once

#include "engine/core/Object.h"

namespace engine {
class SceneObject;
}

// What most of the field and of battles want of the player's display, without all that it is. Each is missing
// while there is none.
namespace solvane {

class CameraController;
class WorldSpaceUI;

Ref<CameraController> PlayerCamera();
Ref<WorldSpaceUI> WorldLabels();
// Whom the player steers.
Ref<SceneObject> PlayerCharacter();

}
