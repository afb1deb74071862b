#pragma once

#include "engine/scene/Template.h"

namespace solvane::parts {

// Creates a character in a costume from CharacterCostumeMaster.csv, without waiting for assets.
SceneObject& Figure(SceneObject& root, const char* skeleton, int costume_id);

}
