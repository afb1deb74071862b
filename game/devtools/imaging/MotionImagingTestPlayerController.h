#pragma once

#include "game/battle/control/PlayerController.h"

namespace solvane {

// Steers whoever is filmed. He runs as quickly as the developer wants while Q is held, and no broken guard
// spoils the take.
class MotionImagingTestPlayerController final : public PlayerController {
public:
    void GuardBreak(const std::optional<skill::GuardBreakData>&, bool) override {}

protected:
    void Move() override;
};

}
