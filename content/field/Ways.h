#pragma once

#include "content/field/Places.h"

namespace solvane::parts {

// Lead out of the field with that number in FieldMaster.csv, when the others are open.
void Ways(SceneObject& root, int field);
// Lets the player choose on the map where to go.
void WayToMap(SceneObject& root, Spot spot);
// Takes the player to a start of a field, when that is open, from wherever that sign stands.
void BusStop(SceneObject& root, Spot sign, int field, int start);

}
