#pragma once

#include "game/ui/TutorialMaskOrganizer.h"

namespace solvane::parts {

// Waits until the player has pressed that button, and says why, by a key of the table "Tutorial".
TutorialMaskOrganizer::TutorialStepData PressStep(const Ref<CustomButton>& button, const char* text,
                                                  bool arrow_is_above = false);

}
