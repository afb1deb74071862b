#pragma once

#include "game/ui/TutorialMaskOrganizer.h"

namespace solvane::parts {

// A tutorial step that waits until the player presses the button. `text` is a key of the table "Tutorial".
TutorialMaskOrganizer::TutorialStepData PressStep(const Ref<CustomButton>& button, const char* text,
                                                  bool arrow_is_above = false);

}
