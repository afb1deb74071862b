#pragma once

#include "engine/scene/Template.h"

namespace solvane::parts {

// Creates the model of a character. `skeleton` is the name of an AuthoredTemplate, such as "L_bone", and
// `costume_id` is an id in CharacterCostumeMaster.csv.
SceneObject& Figure(SceneObject& root, const char* skeleton, int costume_id);

}
