#include "bench/FrameCost.h"
#include "engine/animation/Animator.h"
#include "engine/core/Text.h"
#include "game/world/IKLookAtComponent.h"
#include "tests/support/Playground.h"

#include <benchmark/benchmark.h>

using namespace engine;
using namespace solvane;

// Measures a frame with walking characters, whose faces move and whose eyes follow a target. The goal for 200
// characters is half of a 60 Hz frame: 8.3 ms.
static void StepCharacters(benchmark::State& state) {
    Playground field;
    SceneObject& target = Scene::FindOpen("Field")->Add("Target");
    target.transform.SetPosition({0, 1.5f, 3});
    static constexpr int styles[] = {1001, 1002, 2001, 2002, 3001, 4001};
    for (int i = 0; i < state.range(0); ++i) {
        PawnObject& pawn = field.AddCharacter(styles[i % 6], {i % 20 - 10, 0, i / 20 - 5});
        pawn.GetIkLookAt()->SetTarget(&target);
        pawn.GetAnimator()->SetFloat(NameHash("Speed"), 0.5f);
        pawn.ChangeLimLight(1);
    }
    field.PlayFor(1);
    FrameCost::Measure(state, [&] { field.Play(); });
    FrameCost::CompareWithLimit(state, 8.3);
}
BENCHMARK(StepCharacters)->Arg(200)->Iterations(300)->Unit(benchmark::kMillisecond);
