#pragma once

namespace engine {

// The phases of a run and of each frame, in this order. Leave runs when another run becomes the current one,
// and Return when this run is current again.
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
// phase, lower orders run first, except for Stop, which runs backwards.
class PhaseStep {
public:
    PhaseStep(Phase phase, void (*run)(), int order = 0);
};

void RunPhase(Phase phase);

}
