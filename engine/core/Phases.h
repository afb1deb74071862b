#pragma once

namespace engine {

// The phases of an EngineRun.
enum class Phase {
    Start,
    // This EngineRun pauses, because another EngineRun becomes the current one.
    Leave,
    // This EngineRun continues after the pause that began with Leave.
    Return,
    // Each step of the game runs the phases from Input to Remove, in this order.
    Input,
    Physics,
    Frame,
    Continue,
    Animate,
    LateFrame,
    Remove,
    // Draws the screen, after one or several steps.
    Picture,
    // The end of the EngineRun.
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
