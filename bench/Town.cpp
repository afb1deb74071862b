#include "game/field/free/BackgroundNpcObject.h"
#include "tests/support/FreeField.h"

#include <benchmark/benchmark.h>

using namespace engine;
using namespace solvane;

// Measures a frame of the whole town while the player stands in a street, with the pedestrians, the
// characters of a quest and their markers. Nothing is drawn. The goal is a quarter of a 60 Hz frame: 4.2 ms.
static void StepTown(benchmark::State& state) {
    FreeField town;
    // Wait until all pedestrians have started to walk.
    town.StepFrames(1200);
    for (auto _ : state)
        town.StepFrames(1);
    const auto people = FindAll<BackgroundNpcObject>();
    state.counters["people"] =
        double(std::ranges::count_if(people, [](const auto& npc) { return npc->CheckUsed(); }));
}
BENCHMARK(StepTown)->Iterations(1200)->Unit(benchmark::kMillisecond);
