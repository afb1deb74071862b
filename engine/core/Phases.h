#pragma once

namespace engine {

// The phases of a run and of each frame, in this order. `Leave` runs when another run of the engine becomes
// the current one, and `Return` when this run becomes current again.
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
