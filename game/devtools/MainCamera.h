#pragma once

#include "engine/render/Camera.h"

namespace solvane {

// Through which the player sees the scene; null when there is none.
Camera* MainCamera();

}
