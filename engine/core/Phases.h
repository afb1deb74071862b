#pragma once

namespace engine {

// The steps of a run and of one frame, in this order. A run that gives way to another one does Leave, and
// Return when it is its turn again.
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

// A service hooks itself into the loop with one static of this beside its code. Within a phase the lower
// order runs first; Stop runs backwards.
class PhaseStep {
public:
    PhaseStep(Phase phase, void (*run)(), int order = 0);
};

void RunPhase(Phase phase);

}
