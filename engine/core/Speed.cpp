/*
 * Holds the steps per frame, at least 1, and the repetition flag in one RunLocal, so that every
 * run starts with 1 and false.
 */
#include "engine/core/Speed.h"

#include "engine/core/RunLocal.h"

namespace engine {
namespace {

struct Pace {
    int steps = 1;
    bool isRepeating = false;
};
RunLocal<Pace> pace;

}

int Speed::StepsPerFrame() { return pace->steps; }
void Speed::SetStepsPerFrame(int steps) { pace->steps = std::max(steps, 1); }
bool Speed::IsRepeating() { return pace->isRepeating; }
void Speed::SetRepeating(bool isRepeating) { pace->isRepeating = isRepeating; }

}
