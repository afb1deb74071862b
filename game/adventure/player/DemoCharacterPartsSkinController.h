#pragma once

#include "game/adventure/player/AdventureCharacterPartsSkinController.h"

namespace solvane {

// Does the same as its base class, for characters in cut scenes of the field.
class DemoCharacterPartsSkinController final : public AdventureCharacterPartsSkinController {};

}
