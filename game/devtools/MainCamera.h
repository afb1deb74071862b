#pragma once

#include "engine/render/Camera.h"

namespace solvane {

// Returns the camera through which the player sees the scene, or null.
Camera* MainCamera();

}
