#pragma once

namespace solvane {

class SolvaneActionsAssessor {
public:
    // Whether a gamepad drives the game; on phones also only when the player's option allows it.
    static bool GetIsControllerMode();
};

}
