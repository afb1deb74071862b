#pragma once

#include "game/battle/control/PlayerController.h"

namespace solvane {

// Controls the filmed character. While Q is held, its speed is multiplied by `DebugParameter::move_speed`.
// Its guard never breaks, as that would spoil the take.
class MotionImagingTestPlayerController final : public PlayerController {
public:
    void GuardBreak(const std::optional<skill::GuardBreakData>&, bool) override {}

protected:
    void Move() override;
};

}
