#include "engine/core/Random.h"

#include "engine/core/RunLocal.h"

namespace engine {
namespace {

// The state of the generator SplitMix64. Unlike the standard library's distributions, it gives the same
// numbers on every platform.
RunLocal<uint64_t> state;

}

void Random::Seed(uint64_t seed) { *state = seed; }

uint64_t Random::Bits() {
    uint64_t bits = *state += 0x9e3779b97f4a7c15;
    bits = (bits ^ (bits >> 30)) * 0xbf58476d1ce4e5b9;
    bits = (bits ^ (bits >> 27)) * 0x94d049bb133111eb;
    return bits ^ (bits >> 31);
}

int Random::Below(int end) { return end <= 0 ? 0 : int((Bits() >> 32) * uint64_t(end) >> 32); }

float Random::Range(float lowest, float highest) {
    return lowest + (highest - lowest) * float(double(Bits() >> 40) / double((1 << 24) - 1));
}

}
