#pragma once

#include "engine/render/Mesh.h"

// What people hold in more than one story, and what comes from the sea. Forms lie around the hand, and show
// their faces to who stands before.
namespace solvane::parts {

// From a grandmother, and a little crumpled.
MeshData Letter();
// Marks what the crew of the black ship means to fetch. It stands on its pole.
MeshData BlackFlag(float pole);
// Swims at the height 0, and sails to the north.
MeshData BlackShip();

}
