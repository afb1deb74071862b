#include "engine/Engine.h"

#include "engine/async/Async.h"
#include "engine/async/Scheduler.h"
#include "engine/core/Error.h"
#include "engine/core/Global.h"
#include "engine/core/Phases.h"
#include "engine/core/Random.h"
#include "engine/render/Device.h"

#include <thread>

namespace engine {
namespace {

using Clock = std::chrono::steady_clock;

EngineOptions options;
bool running = false;

void EndRun() {
    RunPhase(Phase::Stop);
    ResetGlobals();
    Reclaim();
    running = false;
}

}

Engine::Engine(EngineOptions wanted) {
    if (running) throw Error("the engine is running already");
    ResetGlobals();
    options = std::move(wanted);
    running = true;
    Random::Seed(options.seed);
    KeepWorkersInStep(options.inStep);
    try {
        RunPhase(Phase::Start);
    } catch (...) {
        EndRun();
        throw;
    }
}

Engine::~Engine() { EndRun(); }

const EngineOptions& Engine::Options() { return options; }

void Engine::Step(double seconds) {
    Time::Advance(seconds);
    for (Phase phase = Phase::Input; phase != Phase::Stop; phase = Phase(int(phase) + 1))
        RunPhase(phase);
}

void Engine::StepInTime() {
    auto sinceLast = [this] { return std::chrono::duration<double>(Clock::now() - lastStep_).count(); };
    // After a long pause the game goes on where it was.
    double seconds = std::min(sinceLast(), 0.1);
    lastStep_ = Clock::now();
    Step(seconds);
    double rest = 1.0 / Device::FrameRate() - sinceLast();
    if (rest > 0) std::this_thread::sleep_for(std::chrono::duration<double>(rest));
}

bool Engine::StepUntil(const std::function<bool()>& condition, double longestSeconds) {
    auto end = Clock::now() + std::chrono::duration<double>(longestSeconds);
    while (!condition()) {
        if (Clock::now() > end) return false;
        Scheduler::WaitForPost(std::chrono::milliseconds(1));
        Step();
    }
    return true;
}

}
