#pragma once

#include "game/adventure/player/AdventureCharacterPartsSkinController.h"

namespace solvane {

// The same for somebody in a scene of the field.
class DemoCharacterPartsSkinController final : public AdventureCharacterPartsSkinController {};

}
