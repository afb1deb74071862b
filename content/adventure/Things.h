#pragma once

#include "engine/render/Mesh.h"

// What people hold in more than one story. Forms lie around the hand, and show their faces to who stands
// before.
namespace solvane::parts {

// From a grandmother, and a little crumpled.
MeshData Letter();

}
