#pragma once

#include "engine/core/FunctionRef.h"

#include <benchmark/benchmark.h>

// Many games that play by themselves, each from a seed of its own. They are spread over all processors: this
// program starts itself as often, and each of them plays its part.
class Seeds {
public:
    // Of the benchmark with that name, which `play` plays from the first seed to the last. It counts what is
    // to be told as a mean, and gives 1 for each game that went wrong.
    static void Play(benchmark::State& state, const std::string& name, int count,
                     engine::FunctionRef<int(int first, int last)> play);
    // The one that SEED names is played here, and tells all that happens.
    static bool IsOnlyOne() { return getenv("SEED"); }
};
