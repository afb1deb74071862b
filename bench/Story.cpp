#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureMessageTextController.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/field/events/FieldStory.h"
#include "tests/support/ClipStory.h"
#include "tests/support/FreeField.h"

#include <benchmark/benchmark.h>

using namespace engine;
using namespace solvane;

// Four in the middle of the town who speak all the time, with faces, eyes and heads that move, gestures, and
// a camera on its way around them. Nothing is drawn. The aim is a quarter of a frame: 4.2 ms.
static void StepStory(benchmark::State& state) {
    FreeField town;
    UseClipStory();
    auto story = Make<FieldStory>();
    const Task<> played = story->Play(chorus_story);
    const auto manager = [] { return AdventureManager::instance(); };
    if (!town.Until([&] { return manager() && manager()->CurrentBlockData(); }))
        return state.SkipWithError("the story did not begin");
    town.Frames(120);
    const auto text = AdventureMessageTextController::instance();
    for (auto _ : state) {
        if (!text->IsUpdateingMassage()) text->SetText(manager()->CurrentBlockData()->messegeText, 0);
        town.Frames(1);
    }
    const auto& cast = manager()->CurrentPresetItemGroup()->charaItemGroup;
    state.counters["speakers"] =
        double(std::ranges::count_if(cast, [](const auto& who) { return who->IsActive(); }));
    town.Run(story->End());
}
BENCHMARK(StepStory)->Iterations(1200)->Unit(benchmark::kMillisecond);
