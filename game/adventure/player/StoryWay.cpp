/*
 * Advances a position along timed legs by dropping finished legs from the front of the queue.
 */
#include "game/adventure/player/StoryWay.h"

namespace solvane {

bool StoryWay::Step(float in_delta_time) {
    time += in_delta_time;
    // Time left over counts for the next leg: with legs of 1 and 2 seconds, a step of 2.5 ends 1.5
    // seconds into the second.
    while (!legs.empty() && time >= legs.front().seconds) {
        time -= legs.front().seconds;
        from = legs.front().goal;
        legs.pop_front();
    }
    return !legs.empty();
}

// Infinity less a finite duration is still infinity, so the loop drops such legs one after
// another.
void StoryWay::Finish() { Step(std::numeric_limits<float>::infinity()); }

float StoryWay::Part() const { return legs.empty() ? 1 : time / legs.front().seconds; }

glm::vec3 StoryWay::Place() const { return legs.empty() ? from : glm::mix(from, legs.front().goal, Part()); }

}
