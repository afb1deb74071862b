#pragma once

#include "content/field/Places.h"

namespace solvane::parts {

// Adds the exits of a field, by its id in FieldMaster.csv. Exits to fields that aren't open yet are left out.
void Exits(SceneObject& root, int field);
// Adds an exit that opens the map, where the player chooses a field.
void ExitToMap(SceneObject& root, Spot spot);
// Adds a bus stop at `sign`. It takes the player to the starting point `start` of the field `field`, if that
// field is open.
void BusStop(SceneObject& root, Spot sign, int field, int start);

}
