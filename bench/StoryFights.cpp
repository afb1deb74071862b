#include "tests/support/StoryFight.h"

#include <benchmark/benchmark.h>

// Fights of the story from seed 1, by players as they come there from the quest before. Who only punches is
// to lose visibly, and who guards and uses his skills less; the game by itself wins them all.
static void StoryFights(benchmark::State& state) {
    const int quest = int(state.range(0)), fights = int(state.range(2));
    const auto style = FightingStyle(state.range(1));
    int won = 0;
    double seconds = 0, lost = 0;
    for (auto _ : state)
        for (int seed = 1; seed <= fights; ++seed) {
            const StoryFight fight(StoryFighter::At(quest), style, uint64_t(seed));
            won += fight.is_won;
            seconds += fight.seconds;
            lost += fight.lost;
        }
    state.counters["won"] = double(won) / fights;
    state.counters["seconds a fight"] = seconds / fights;
    // Of one member's HP.
    state.counters["lost HP"] = lost / fights;
}
BENCHMARK(StoryFights)
    ->ArgNames({"quest", "style", "fights"})
    ->ArgsProduct({{1001, 1002, 1003, 2001, 2002, 2003}, {0, 1, 2}, {10}})
    ->Iterations(1)
    ->Unit(benchmark::kSecond);
