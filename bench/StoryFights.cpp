#include "tests/support/StoryFight.h"

#include <benchmark/benchmark.h>

// Fights of the story from seed 1, by players as they come there from the quest before. Who only punches is
// to lose visibly, and who guards and uses his skills less; the game by itself wins them all. An upgrade is
// to help, and not to make chapter two harmless.
static void StoryFights(benchmark::State& state) {
    const int quest = int(state.range(0)), fights = int(state.range(3));
    const auto style = FightingStyle(state.range(1));
    const StoryFighter fighter =
        state.range(2) ? StoryFighter::At(quest).Upgraded() : StoryFighter::At(quest);
    int won = 0;
    double seconds = 0, lost = 0;
    for (auto _ : state)
        for (int seed = 1; seed <= fights; ++seed) {
            const StoryFight fight(fighter, style, uint64_t(seed));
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
    ->ArgNames({"quest", "style", "upgraded", "fights"})
    ->ArgsProduct({{1001, 1002, 1003, 2001, 2002, 2003}, {0, 1, 2}, {0}, {10}})
    ->ArgsProduct({{2001, 2002, 2003}, {0, 1, 2}, {1}, {10}})
    ->Iterations(1)
    ->Unit(benchmark::kSecond);
