#include "tests/support/StoryFight.h"

#include <benchmark/benchmark.h>

static void Play(benchmark::State& state, const StoryFighter& fighter, FightingStyle style, int fights) {
    int won = 0;
    double seconds = 0, lost = 0, points = 0;
    for (auto _ : state)
        for (int seed = 1; seed <= fights; ++seed) {
            const StoryFight fight(fighter, style, uint64_t(seed));
            won += fight.is_won;
            seconds += fight.seconds;
            lost += fight.lost;
            points += fight.points;
        }
    state.counters["won"] = double(won) / fights;
    state.counters["seconds a fight"] = seconds / fights;
    // Of one member's HP.
    state.counters["lost HP"] = lost / fights;
    if (points > 0) state.counters["event points"] = points / fights;
}

// Fights of the story from seed 1, by players as they come there from the quest before. Who only punches is
// to lose visibly, and who guards and uses his skills less; the game by itself wins them all. An upgrade is
// to help, and not to make chapter two harmless.
static void StoryFights(benchmark::State& state) {
    const int quest = int(state.range(0));
    const StoryFighter fighter =
        state.range(2) ? StoryFighter::At(quest).Upgraded() : StoryFighter::At(quest);
    Play(state, fighter, FightingStyle(state.range(1)), int(state.range(3)));
}
BENCHMARK(StoryFights)
    ->ArgNames({"quest", "style", "upgraded", "fights"})
    ->ArgsProduct({{1001, 1002, 1003, 2001, 2002, 2003}, {0, 1, 2}, {0}, {10}})
    ->ArgsProduct({{2001, 2002, 2003}, {0, 1, 2}, {1}, {10}})
    ->Iterations(1)
    ->Unit(benchmark::kSecond);

// The same for a party on a day of its first month, who also plays daily quests (easy, middle and hard), the
// stages of a marathon event, and the arena, where the quest is the ticket's grade.
static void DayFights(benchmark::State& state) {
    const auto type = solvane::QuestTypes(state.range(0));
    const StoryFighter fighter = StoryFighter::OnDay(int(state.range(2)), type, int(state.range(1)));
    Play(state, fighter, FightingStyle(state.range(3)), int(state.range(4)));
}
BENCHMARK(DayFights)
    ->ArgNames({"type", "quest", "day", "style", "fights"})
    ->ArgsProduct({{int(solvane::QuestTypes::Main)},
                   {1001, 1002, 1003, 2001, 2002, 2003},
                   {1, 3, 7, 30},
                   {0, 1, 2},
                   {3}})
    ->ArgsProduct({{int(solvane::QuestTypes::Daily)}, {30001, 30002, 30003}, {1, 3, 7, 30}, {0, 1, 2}, {3}})
    ->ArgsProduct({{int(solvane::QuestTypes::Event)}, {40001, 40002, 40003}, {1, 3, 7, 30}, {0, 1, 2}, {1}})
    ->ArgsProduct({{int(solvane::QuestTypes::Arena)}, {1, 2, 3, 4, 5, 6, 7}, {1, 3, 7, 30}, {0, 1, 2}, {3}})
    ->Iterations(1)
    ->Unit(benchmark::kSecond);
