#pragma once

#include "engine/core/Global.h"

namespace engine {

// Everything that one run of the engine keeps. One of them is current while there are any; the others wait.
class EngineRun {
public:
    // Begins with fresh values, as the current one.
    EngineRun();
    // Ends the current one; an older one takes its place.
    ~EngineRun();
    EngineRun(const EngineRun&) = delete;

    // Only between two frames.
    void MakeCurrent();
    // Runs are numbered from 1; 0 is none.
    static int Current();
    static bool Exists(int number);

private:
    void Leave();

    int number_;
    // While another run is current.
    GlobalValues values_;
};

}
