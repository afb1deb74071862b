#include "engine/Engine.h"

#include "engine/async/Async.h"
#include "engine/async/Scheduler.h"
#include "engine/core/Global.h"
#include "engine/core/Phases.h"
#include "engine/core/Random.h"
#include "engine/core/Speed.h"
#include "engine/render/Device.h"
#include "engine/render/PicturePace.h"

#include <thread>

namespace engine {
namespace {

using Clock = std::chrono::steady_clock;

Global<EngineOptions> options;

void EndRun() {
    RunPhase(Phase::Stop);
    ResetGlobals();
    Reclaim();
}

}

Engine::Engine(EngineOptions wanted) {
    *options = std::move(wanted);
    Random::Seed(options->seed);
    KeepWorkersInStep(options->inStep);
    try {
        RunPhase(Phase::Start);
    } catch (...) {
        EndRun();
        throw;
    }
}

Engine::~Engine() {
    MakeCurrent();
    EndRun();
}

const EngineOptions& Engine::Options() { return *options; }

void Engine::Step(double seconds) {
    MakeCurrent();
    // Each may change how many there are.
    for (int step = 0; step < Speed::StepsAPicture(); ++step) {
        Speed::SetRepeating(step > 0);
        Time::Advance(seconds);
        for (Phase phase = Phase::Input; phase != Phase::Picture; phase = Phase(int(phase) + 1))
            RunPhase(phase);
    }
    RunPhase(Phase::Picture);
}

void Engine::StepInTime() {
    auto sinceLast = [this] { return std::chrono::duration<double>(Clock::now() - lastStep_).count(); };
    // After a long pause the game goes on where it was.
    double seconds = std::min(sinceLast(), 0.1);
    lastStep_ = Clock::now();
    Step(seconds);
    PicturePace::Get().Add(sinceLast() * Device::FrameRate());
    double rest = 1.0 / Device::FrameRate() - sinceLast();
    if (rest > 0) std::this_thread::sleep_for(std::chrono::duration<double>(rest));
}

bool Engine::StepUntil(const std::function<bool()>& condition, double longestSeconds) {
    auto end = Clock::now() + std::chrono::duration<double>(longestSeconds);
    MakeCurrent();
    while (!condition()) {
        if (Clock::now() > end) return false;
        Scheduler::WaitForPost(std::chrono::milliseconds(1));
        Step();
    }
    return true;
}

}
