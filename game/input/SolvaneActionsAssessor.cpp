#include "game/input/SolvaneActionsAssessor.h"

#include "engine/input/Input.h"

namespace solvane {

bool SolvaneActionsAssessor::GetIsControllerMode() {
    return Input::HasGamepad() && Input::LastDevice() == "Gamepad";
}

}
