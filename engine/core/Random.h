#pragma once

namespace engine {

// The game's only random number generator: the same seed gives the same game on every machine.
class Random {
public:
    static void Seed(uint64_t seed);
    // Returns a number from 0 up to but not including `end`; 0 if `end` is 0 or less.
    static int Below(int end);
    // From `begin` up to but not including `end`.
    static int Range(int begin, int end) { return begin + Below(end - begin); }
    // Both ends are included.
    static float Range(float lowest, float highest);
    static uint64_t Bits();
};

}
