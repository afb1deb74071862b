#pragma once

#include "engine/scene/Template.h"

namespace solvane::parts {

// Somebody in a costume of the table, who is there at once.
SceneObject& Figure(SceneObject& root, const char* skeleton, int costume_id);

}
