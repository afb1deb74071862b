#pragma once

#include "engine/core/FunctionRef.h"

#include <benchmark/benchmark.h>

// Runs many automatic games, each with a random seed of its own. To use all processors, this program starts
// itself once for each of them, and each process plays a part of the games.
class Seeds {
public:
    // Runs the benchmark `name` with `count` games. `play` plays the games from the first seed to the last,
    // sets the counters to their mean values, and returns how many games went wrong.
    static void Play(benchmark::State& state, const std::string& name, int count,
                     engine::FunctionRef<int(int first, int last)> play);
    // Whether the environment variable SEED is set. Then only the game with this seed is played, in this
    // process, and its events are printed.
    static bool IsOnlyOne() { return getenv("SEED"); }
};
