#pragma once

#include "engine/render/Mesh.h"
#include "engine/scene/Scene.h"

// Objects and light that several stories or quests use.
namespace solvane::parts {

// A slightly crumpled letter from the gang leader's grandmother. The origin is at the hand. The text is on
// the side towards -z: if the letter has the same direction as its holder, the text faces the holder.
MeshData Letter();
// A flag with which the crew of the black ship marks what it wants to take. `pole` is the height of the pole
// in metres.
MeshData BlackFlag(float pole);
// The waterline is at the height 0. The bow points to +z.
MeshData BlackShip();

// Adds evening light for the whole field. The light is on as long as the returned object is active.
SceneObject& EveningLight(SceneObject& parent);

}
