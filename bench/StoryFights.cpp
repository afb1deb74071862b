#include "tests/support/StoryFight.h"

#include <benchmark/benchmark.h>

namespace {

// The average results of several fights, whose random seeds are 1, 2 and so on.
struct FightResults {
    FightResults(const StoryFighter& fighter, FightingStyle style, int fights) {
        for (int seed = 1; seed <= fights; ++seed) {
            const StoryFight fight(fighter, style, uint64_t(seed));
            won += double(fight.is_won) / fights;
            seconds += fight.seconds / fights;
            lostHp += double(fight.lostHpShare) / fights;
            points += double(fight.points) / fights;
        }
    }

    double won = 0, seconds = 0, lostHp = 0, points = 0;
};

}

// Plays story fights with the random seeds 1, 2 and so on, and with the levels that a player has after the
// previous quest. Goals for chapter two: an attentive player practically never loses. Automatic play wins at
// least nine fights in ten, but loses about one and a half to two times one member's HP. With a party of
// two, which is what the story and the tutorials alone give, it still wins most fights of quest 2001.
// Upgrading the party helps, but doesn't make the fights harmless.
static void StoryFights(benchmark::State& state) {
    StoryFighter fighter = StoryFighter::At(int(state.range(0)));
    if (state.range(2)) fighter = fighter.Upgraded();
    fighter.members = std::min(fighter.members, int(state.range(3)));
    for (auto _ : state) {
        const FightResults results(fighter, FightingStyle(state.range(1)), int(state.range(4)));
        state.counters["won"] = results.won;
        state.counters["seconds a fight"] = results.seconds;
        // The lost HP are given as a multiple of one member's HP.
        state.counters["lost HP"] = results.lostHp;
    }
}
BENCHMARK(StoryFights)
    ->ArgNames({"quest", "style", "upgraded", "most members", "fights"})
    ->ArgsProduct({{1001, 1002, 1003, 2001, 2002, 2003}, {0, 1, 2}, {0}, {3}, {10}})
    ->ArgsProduct({{2001, 2002, 2003}, {0, 1, 2}, {0}, {2}, {10}})
    ->ArgsProduct({{2001, 2002, 2003}, {0, 1, 2}, {1}, {3}, {10}})
    ->Iterations(1)
    ->Unit(benchmark::kSecond);

// Plays the fights that a player meets on the days 1, 3, 7 and 30. The benchmark's label is a table row with
// a cell for each day.
static void MonthFights(benchmark::State& state) {
    const auto type = solvane::QuestTypes(state.range(0));
    std::string cells = "|";
    for (auto _ : state)
        for (const int day : {1, 3, 7, 30}) {
            const FightResults results(StoryFighter::OnDay(day, type, int(state.range(1))),
                                       FightingStyle(state.range(2)), int(state.range(3)));
            // Fights won, seconds per fight, and lost HP as a multiple of one member's HP
            cells += fmt::format(" {:.0f} %, {:.0f} s, {:.1f} HP", results.won * 100, results.seconds,
                                 results.lostHp);
            if (type == solvane::QuestTypes::Event) cells += fmt::format(", {:.0f} points", results.points);
            cells += " |";
        }
    state.SetLabel(cells);
}
BENCHMARK(MonthFights)
    ->ArgNames({"type", "quest", "style", "fights"})
    ->ArgsProduct({{int(solvane::QuestTypes::Main)}, {1001, 1002, 1003, 2001, 2002, 2003}, {0, 1, 2}, {3}})
    ->ArgsProduct({{int(solvane::QuestTypes::Daily)}, {30001, 30002, 30003}, {0, 1, 2}, {3}})
    ->ArgsProduct({{int(solvane::QuestTypes::Event)}, {40001, 40002, 40003}, {0, 1, 2}, {3}})
    // In the arena, the argument "quest" is the grade of the arena ticket, from 1 to 7.
    ->ArgsProduct({{int(solvane::QuestTypes::Arena)}, {1, 2, 3, 4, 5, 6, 7}, {0, 1, 2}, {3}})
    ->Iterations(1)
    ->Unit(benchmark::kSecond);
