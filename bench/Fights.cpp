#include "tests/support/Arena.h"
#include "tests/support/MixedFight.h"

#include <benchmark/benchmark.h>

using namespace solvane;

// `FIRST_SEED` and `FIGHTS` choose others.
static int Setting(const char* name, int usual) {
    const char* value = std::getenv(name);
    return value ? std::atoi(value) : usual;
}

// Every fight comes to its end, and leaves nothing.
static void EndlessFights(benchmark::State& state) {
    const int first = Setting("FIRST_SEED", 1), count = Setting("FIGHTS", 1000);
    int troubles = 0;
    for (auto _ : state)
        for (int seed = first; seed < first + count; ++seed)
            if (const std::string trouble = FightOut(uint64_t(seed)); !trouble.empty()) {
                ++troubles;
                fmt::print(stderr, "fight {}: {}\n", seed, trouble);
            }
    if (troubles > 0) state.SkipWithError(fmt::format("{} fights went wrong", troubles).c_str());
}
BENCHMARK(EndlessFights)->Iterations(1)->Unit(benchmark::kSecond);

// Four against twelve, with all that they think and do: their part of a frame.
static void StepFight(benchmark::State& state) {
    Arena arena(1);
    arena.member_status.hp = 99999999;
    for (int index = 0; index < 4; ++index)
        arena.AddMember(std::array{1001, 1002, 2001, 3001}[size_t(index)], {index - 2, 0, 0}, true);
    arena.AddEnemies({501, 502, 503, 501, 502, 503, 501, 502, 503, 501, 502, 503}, {0, 0, 5});
    arena.Start();
    arena.Fight(3);
    for (auto _ : state)
        arena.Fight(1.0 / 60);
}
BENCHMARK(StepFight)->Iterations(1200)->Unit(benchmark::kMillisecond);
