#pragma once

#include "engine/async/Task.h"

namespace solvane {

// Between two tries of a request that the title repeats by itself: each wait is longer than the last, and
// after a few there is an end, so that a server in trouble is not stormed.
class Patience {
public:
    // False, at once, when that thing has been tried often enough.
    static Task<bool> Wait(std::string what);
    // It has worked, or the player begins anew.
    static void Forget(const std::string& what);
};

}
