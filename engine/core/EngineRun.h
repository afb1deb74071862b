#pragma once

#include "engine/core/RunLocal.h"

namespace engine {

// The state of one run of the engine. Several runs may exist at once: one is current, and the others wait.
class EngineRun {
public:
    // All RunLocal variables begin with their initial values, and this becomes the current run.
    EngineRun();
    // Only the current run may be destroyed. The newest of the remaining runs becomes current.
    ~EngineRun();
    EngineRun(const EngineRun&) = delete;

    // Call this only between two frames.
    void MakeCurrent();
    // Runs are numbered from 1; 0 means that there is none.
    static int CurrentNumber();
    static bool Exists(int number);

private:
    void Leave();

    int number_;
    // Keeps this run's globals while another run is current.
    RunLocalValues values_;
};

}
