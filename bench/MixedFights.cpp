/*
 * Times the frames of one fixed battle, and separately plays many seeded fights to find faults.
 * The second benchmark leaves the split of the seeds to Seeds::Play and only supplies a function
 * that plays a range. That function may run in a child process, so its results travel through
 * printed lines and counters.
 */
#include "bench/Seeds.h"
#include "engine/core/Text.h"
#include "tests/support/Fights.h"

#include <benchmark/benchmark.h>

using namespace engine;
using namespace solvane;

// Measures a frame of a battle in which all fighters act automatically, without rendering. The goal is a
// quarter of a 60 Hz frame: 4.2 ms.
static void StepBattle(benchmark::State& state) {
    Arena arena;
    static constexpr int styles[] = {1001, 1002, 2001, 3001}, enemies[] = {501, 502, 503};
    // The fighters have so many HP that none dies during the measurement.
    arena.member_status.hp = 100'000'000;
    // The members stand 1.5 apart: four of them get x = -2, -0.5, 1 and 2.5.
    for (int i = 0; i < state.range(0); ++i)
        arena.AddMember(styles[i % 4], {float(i) * 1.5f - 2, 0, -3}, true);
    std::vector<int> group;
    for (int i = 0; i < state.range(1); ++i)
        group.push_back(enemies[i % 3]);
    for (const auto& enemy : arena.AddEnemies(group, {0, 0, 3})) {
        enemy->GetBattleParameter()->status.hp = arena.member_status.hp;
        enemy->GetBattleParameter()->Reset();
    }
    arena.Start();
    arena.Fight(3);
    for (auto _ : state)
        arena.Step();
}
BENCHMARK(StepBattle)->Args({4, 12})->Iterations(3600)->Unit(benchmark::kMillisecond);

static void MixedFights(benchmark::State& state) {
    const auto play = [&](int first, int last) {
        int faulty = 0;
        double seconds = 0;
        for (int seed = first; seed <= last; ++seed) {
            const AutomaticFight fight{uint64_t(seed)};
            if (Seeds::IsOnlyOne())
                for (const std::string& line : fight.record)
                    fmt::print("{}\n", line);
            // The prefix `seed ` matters: of the lines that a child process prints, ReadPart
            // passes on only those that begin with it.
            for (const std::string& fault : fight.faults)
                fmt::print("seed {}: {}\n", seed, fault);
            for (const std::string& error : fight.errors)
                fmt::print("seed {}: {}\n", seed, error);
            // A fight with several faults and errors counts once, because the result is a number
            // of fights, not of messages.
            faulty += !fight.faults.empty() || !fight.errors.empty();
            seconds += fight.seconds;
        }
        // This must be a mean and not a sum, because Gather weights the counters of each process
        // by its share of the games.
        state.counters["seconds a fight"] = seconds / (last - first + 1);
        return faulty;
    };
    Seeds::Play(state, "MixedFights", int(state.range(0)), play);
}
BENCHMARK(MixedFights)->Arg(1000)->Iterations(1)->UseRealTime()->Unit(benchmark::kSecond);
