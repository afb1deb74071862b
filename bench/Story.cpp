#include "bench/FrameCost.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureMessageTextController.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/field/events/FieldStory.h"
#include "tests/support/ClipStory.h"
#include "tests/support/FreeField.h"

using namespace engine;
using namespace solvane;

// Measures a frame of a story in the middle of the town. Four characters speak all the time, with gestures
// and moving faces, eyes and heads, and a camera moves around them. The goal is a quarter of a 60 Hz frame,
// 4.2 ms, without rendering.
static void Story(benchmark::State& state) {
    FreeField town(1, {.pictures = state.range(0) > 0, .size = {1280, 720}});
    UseClipStory();
    auto story = Make<FieldStory>();
    const Task<> played = story->Play(chorus_story);
    const auto manager = [] { return AdventureManager::instance(); };
    if (!town.Until([&] { return manager() && manager()->CurrentBlockData(); }))
        return state.SkipWithError("the story did not begin");
    town.StepFrames(120);
    const auto text = AdventureMessageTextController::instance();
    FrameCost::LowerQuality(state.range(1));
    const auto step = [&] {
        if (!text->IsUpdateingMassage()) text->SetText(manager()->CurrentBlockData()->messegeText, 0);
        town.StepFrames(1);
    };
    FrameCost::Measure(state, step, state.range(0) ? fmt::format("story-{}", state.range(1)) : "");
    const auto& cast = manager()->CurrentPresetItemGroup()->charaItemGroup;
    state.counters["speakers"] =
        double(std::ranges::count_if(cast, [](const auto& who) { return who->IsActive(); }));
    town.Run(story->End());
}
BENCHMARK(Story)
    ->ArgNames({"picture", "step"})
    ->Args({0, 0})
    ->Args({1, 0})
    ->Args({1, 1})
    ->Args({1, 2})
    ->Iterations(60)
    ->Unit(benchmark::kMillisecond);
