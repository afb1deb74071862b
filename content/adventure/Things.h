#pragma once

#include "engine/render/Mesh.h"
#include "engine/scene/Scene.h"

// What more than one story or quest shows: what people hold, what comes from the sea, and the evening. Forms
// lie around the hand, and show their faces to who stands before.
namespace solvane::parts {

// From a grandmother, and a little crumpled.
MeshData Letter();
// Marks what the crew of the black ship means to fetch. It stands on its pole.
MeshData BlackFlag(float pole);
// Swims at the height 0, and sails to the south.
MeshData BlackShip();

// Lies over the whole field for as long as this is there.
SceneObject& EveningLight(SceneObject& parent);

}
