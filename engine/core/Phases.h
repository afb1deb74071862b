#pragma once

namespace engine {

// The phases of an EngineRun and of each frame, in this order. `Leave` comes before another EngineRun becomes
// current, and `Return` after the former EngineRun has become current again.
enum class Phase {
    Start,
    Leave,
    Return,
    Input,
    Physics,
    Frame,
    Continue,
    Animate,
    LateFrame,
    Remove,
    Picture,
    Stop
};

// Adds a function to a phase of the loop. A service defines a static PhaseStep beside its code. Within a
// phase, steps with a lower `order` run first. In the phase Stop, they run last.
class PhaseStep {
public:
    PhaseStep(Phase phase, void (*run)(), int order = 0);
};

void RunPhase(Phase phase);

}
