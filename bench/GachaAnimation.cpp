#include "tests/support/GachaAnimation.h"

#include "bench/FrameCost.h"

using namespace engine;

// Measures the slowest frame of the gacha animation for ten styles, without rendering. The goal is 33 ms.
// Work of other threads, such as loading, doesn't count.
static void StepGachaAnimation(benchmark::State& state) {
    Game game;
    GachaAnimation show(game, {1001, 2002, 2001, 1001, 1002, 2002, 3001, 1001, 2002, 4001});
    double worst = 0;
    for (auto _ : state)
        for (int seen = 0; show.Menu(); ++seen) {
            if (show.Shot() != "Gacha_10_1") seen = 0;
            // The player looks at each character for a second.
            if (seen > 60) {
                show.Tap();
                seen = 0;
            }
            const double before = FrameCost::Milliseconds(CLOCK_THREAD_CPUTIME_ID);
            game.StepFrames(1);
            worst = std::max(worst, FrameCost::Milliseconds(CLOCK_THREAD_CPUTIME_ID) - before);
        }
    state.counters["worst ms"] = worst;
    state.SetLabel(worst <= 33 ? "good" : "TOO SLOW");
}
BENCHMARK(StepGachaAnimation)->Iterations(1)->Unit(benchmark::kMillisecond);

// Measures a frame in which the gacha animation shows a drawn character in front of rays and sparks of light.
static void DrawnStyle(benchmark::State& state) {
    Game game({.pictures = true, .size = {1280, 720}});
    for (const auto& title : Scene::FindOpen("Assets/Scenes/Title2")->Roots())
        title->SetActive(false);
    GachaAnimation show(game, {3001});
    if (!show.TapTo("Gacha_10_1")) return state.SkipWithError("the drawn character was not shown");
    game.StepFrames(60);
    FrameCost::LowerQuality(state.range(0));
    FrameCost::Measure(state, [&] { game.StepFrames(1); }, fmt::format("draw-{}", state.range(0)));
}
BENCHMARK(DrawnStyle)->ArgName("step")->Arg(0)->Arg(1)->Arg(2)->Iterations(30)->Unit(benchmark::kMillisecond);
