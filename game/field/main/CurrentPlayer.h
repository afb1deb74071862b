#pragma once

#include "engine/core/Object.h"

namespace engine {
class SceneObject;
}

// Access to the objects that code of fields and battles needs most often, without including PlayerUI.h. Each
// function returns null while its object doesn't exist.
namespace solvane {

class CameraController;
class WorldSpaceUI;

Ref<CameraController> PlayerCamera();
Ref<WorldSpaceUI> WorldLabels();
Ref<SceneObject> PlayerCharacter();

}
