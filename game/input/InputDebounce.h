#pragma once

namespace solvane {

// Waits until the player stops pressing buttons, so that presses meant for something else, such as a fight,
// don't hit a button that has just appeared. The wait is over after a short pause, or after 3 seconds at
// most. Call IsOver in every frame.
class InputDebounce {
public:
    InputDebounce();
    bool IsOver();

private:
    double begun_, pressed_;
};

}
