#pragma once

namespace solvane {

// Whoever still strikes, or goes on pressing, doesn't mean what has just come up. Over once he has paused for
// a moment, or when nobody would have more patience. Asked in every frame.
class PressPause {
public:
    PressPause();
    bool IsOver();

private:
    double begun_, pressed_;
};

}
