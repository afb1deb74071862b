#pragma once

#include "engine/core/Object.h"

namespace engine {
class SceneObject;
}

// Gives most code of field and battles what it needs of PlayerUI, without including all of that. Each
// function returns none while there is no such object.
namespace solvane {

class CameraController;
class WorldSpaceUI;

Ref<CameraController> PlayerCamera();
Ref<WorldSpaceUI> WorldLabels();
// The character that the player controls.
Ref<SceneObject> PlayerCharacter();

}
