#include "engine/async/Task.h"
#include "engine/Engine.h"
#include "engine/scene/Scene.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

struct Idle final : Behaviour {
    int frames = 0;
    void OnFrame() override { ++frames; }
};

struct PlainIdle {
    virtual ~PlainIdle() = default;
    virtual void Frame() { ++frames; }
    int frames = 0;
};

}

// Measures a frame with idle behaviours. Compare the time with that of a frame without behaviours (argument
// 0), and with PlainVirtualCalls.
static void IdleBehaviours(benchmark::State& state) {
    Engine engine;
    Scene::Open("bench", [&](Scene& scene) {
        for (int i = 0; i < state.range(0); ++i)
            scene.Add("idle").Add<Idle>();
    });
    engine.Step();
    for (auto _ : state)
        engine.Step();
}
BENCHMARK(IdleBehaviours)->Arg(0)->Arg(10000)->Unit(benchmark::kMicrosecond);

static void PlainVirtualCalls(benchmark::State& state) {
    std::vector<std::unique_ptr<PlainIdle>> all;
    for (int i = 0; i < 10000; ++i)
        all.push_back(std::make_unique<PlainIdle>());
    for (auto _ : state)
        for (auto& one : all)
            one->Frame();
}
BENCHMARK(PlainVirtualCalls)->Unit(benchmark::kMicrosecond);

static Task<> EveryFrame() {
    for (;;)
        co_await NextFrame();
}

// Measures a frame in which 1,000 coroutines wait for the next frame.
static void WaitingTasks(benchmark::State& state) {
    Engine engine;
    for (int i = 0; i < 1000; ++i)
        EveryFrame().Forget();
    engine.Step();
    for (auto _ : state)
        engine.Step();
}
BENCHMARK(WaitingTasks)->Unit(benchmark::kMicrosecond);
