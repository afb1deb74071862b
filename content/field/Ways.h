#pragma once

#include "content/field/Places.h"

namespace solvane::parts {

// Lead out of a field, when the others are open.
void Ways(SceneObject& root, std::span<const places::Way> ways);

}
