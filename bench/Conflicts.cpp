/*
 * Runs team battles for two purposes: the first benchmark measures the cost of a frame, the second
 * plays many bouts and reports how often each result occurs. The first sets up one battle and
 * keeps it going with huge HP. The second hands ranges of seeds to a function that plays a bout
 * for each seed, sums up the results and returns the number of bouts with faults.
 */
#include "bench/FrameCost.h"
#include "bench/Seeds.h"
#include "engine/core/Random.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/modes/auto-battle/TeamConflictBattleMainUI.h"
#include "tests/support/ConflictBout.h"
#include "tests/support/MasterContent.h"

using namespace engine;
using namespace solvane;

// Measures a frame of a battle of five fighters against five, at normal and triple speed, without rendering.
// The goal is a quarter of a 60 Hz frame: 4.2 ms. All fighters have so many HP that none dies during the
// measurement.
static void WatchConflict(benchmark::State& state) {
    Game game;
    UseAllMasterContent();
    NewPlayer(game);
    ChooseOpponent(game, SceneManager::Scene::TeamConflict);
    SceneManager::instance()->SetNextScene(SceneManager::Scene::TeamConflict);
    // The fighters are changed below, so the battle has to be running first.
    game.Until([] { return BattleManager::instance() && BattleManager::instance()->IsBattleState(); });
    for (ObjectGroup side : {ObjectGroup::Player, ObjectGroup::Enemy})
        for (const auto& fighter : BattleManager::instance()->GetGroupControllerList(side)) {
            fighter->GetBattleParameter()->status.hp = 100'000'000;
            fighter->GetBattleParameter()->Reset();
        }
    auto& hud = *game.Find<TeamConflictBattleMainUI>();
    // The argument is a number of taps on the speed button: none leaves normal speed, and two lead
    // to triple speed.
    for (int faster = 0; faster < state.range(0); ++faster)
        hud.ChangeBattleSpeed();
    // Lets the battle get going, so that its first 180 frames don't count.
    game.StepFrames(180);
    FrameCost::Measure(state, [&] { game.engine.Step(); });
}
BENCHMARK(WatchConflict)->ArgName("faster")->Arg(0)->Arg(2)->Iterations(600)->Unit(benchmark::kMillisecond);

// Measures the balance of battles between random teams. Equal teams should win equally often, and a team of
// twice the power nearly always.
static void ConflictBouts(benchmark::State& state) {
    enum Kind { Mixed, Equal, Stronger };
    const Kind kind = Kind(state.range(0));
    const auto play = [&](int first, int last) {
        std::map<BattleResult, int> results;
        int faulty = 0, timeUps = 0;
        double seconds = 0;
        ConflictPlayer game;
        for (int seed = first; seed <= last; ++seed) {
            // Seeding anew for each bout makes its random numbers independent of the bouts before
            // it.
            Random::Seed(uint64_t(seed));
            ConflictTeams teams = kind == Mixed ? ConflictTeams::Mixed() : ConflictTeams::Equal();
            // The stronger team starts from equal teams, so strength is the intended difference.
            if (kind == Stronger) teams.Strengthen();
            const ConflictBout bout(game, uint64_t(seed), teams, 3);
            ++results[bout.result];
            seconds += bout.seconds;
            timeUps += bout.seconds > 179;
            faulty += !bout.faults.empty();
            for (const std::string& fault : bout.faults)
                fmt::print("seed {}: {}\n", seed, fault);
            // The full record is printed only when a single seed is played, as it would flood the
            // output otherwise.
            if (Seeds::IsOnlyOne())
                for (const std::string& line : bout.record)
                    fmt::print("{}\n", line);
        }
        // Both ends of the range are played, hence the + 1. The type is double so that 250 wins in
        // 500 bouts give 0.5 and not 0.
        const double bouts = last - first + 1;
        state.counters["won"] = results[BattleResult::Clear] / bouts;
        state.counters["lost"] = results[BattleResult::GameOver] / bouts;
        state.counters["drawn"] = results[BattleResult::Escape] / bouts;
        state.counters["time up"] = timeUps / bouts;
        state.counters["seconds a bout"] = seconds / bouts;
        return faulty;
    };
    // The environment variable BOUTS replaces the number of bouts for all three kinds.
    const int bouts = getenv("BOUTS") ? std::atoi(getenv("BOUTS")) : int(state.range(1));
    Seeds::Play(state, fmt::format("ConflictBouts/kind:{}", state.range(0)), bouts, play);
}
// One iteration already plays all the bouts.
BENCHMARK(ConflictBouts)
    ->ArgNames({"kind", "bouts"})
    ->Args({0, 500})
    ->Args({1, 500})
    ->Args({2, 100})
    ->Iterations(1)
    ->UseRealTime()
    ->Unit(benchmark::kSecond);
