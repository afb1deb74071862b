#include "engine/Engine.h"

#include "engine/async/Async.h"
#include "engine/async/Scheduler.h"
#include "engine/core/Global.h"
#include "engine/core/Phases.h"
#include "engine/core/Random.h"
#include "engine/core/Speed.h"
#include "engine/render/Device.h"
#include "engine/render/PicturePace.h"
#include "engine/render/ScreenTiming.h"

#include <thread>

namespace engine {
namespace {

using Clock = std::chrono::steady_clock;

// Many waits in the game last whole steps, so a step of another length changes how a fight goes.
constexpr int stepsPerSecond = 60;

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

// All of a frame but its picture.
static void Advance(double seconds) {
    // Each may change how many there are.
    for (int step = 0; step < Speed::StepsPerFrame(); ++step) {
        Speed::SetRepeating(step > 0);
        Time::Advance(seconds);
        for (Phase phase = Phase::Input; phase != Phase::Picture; phase = Phase(int(phase) + 1))
            RunPhase(phase);
    }
}

static void ShowNext(double seconds) {
    Advance(seconds);
    RunPhase(Phase::Picture);
}

void Engine::Step(double seconds) {
    MakeCurrent();
    // A reply that is on its way comes after as many frames as a player would see meanwhile.
    if (options->inStep)
        Scheduler::WaitForReply(std::chrono::milliseconds(int(std::min(seconds, 0.1) * 1000)));
    ShowNext(seconds);
}

void Engine::StepPicture(double seconds) {
    MakeCurrent();
    const auto begin = Clock::now();
    // In step, the same happens however slow the machine is.
    auto sinceBegin = [begin] {
        return options->inStep ? 0 : std::chrono::duration<double>(Clock::now() - begin).count();
    };
    // Half of the time is for drawing.
    const bool isSlow = stepCost_ > 0.5 / stepsPerSecond;
    const long steps = std::max(1L, std::lround(seconds * stepsPerSecond / (isSlow ? 2 : 1)));
    long step = 0;
    do
        Advance(seconds / double(steps));
    while (++step < steps && sinceBegin() < seconds / 2);
    stepCost_ = sinceBegin() / double(step);
    RunPhase(Phase::Picture);
}

void Engine::StepInTime() {
    auto sinceLast = [this] { return std::chrono::duration<double>(Clock::now() - lastStep_).count(); };
    // After a long pause the game goes on where it was.
    const double seconds = std::min(sinceLast(), 0.25);
    lastStep_ = Clock::now();
    StepPicture(seconds);

    // More pictures than steps would show the same twice.
    const ScreenTiming timing(Device::ScreenRate(), std::min(Device::FrameRate(), stepsPerSecond));
    for (int times = 1; timing.ShowsAgain(times, sinceLast()) && Device::ShowAgain(); ++times) {
    }
    if (Device::Draws()) PicturePace::Get().Add(sinceLast() / timing.PictureSeconds());
    std::this_thread::sleep_for(std::chrono::duration<double>(timing.Rest(sinceLast())));
}

// By this thread, whatever else the machine does.
static double WorkedSeconds() {
    timespec worked = {};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &worked);
    return double(worked.tv_sec) + double(worked.tv_nsec) / 1e9;
}

bool Engine::StepUntil(const std::function<bool()>& condition, double longestSeconds) {
    const double begin = WorkedSeconds();
    Clock::duration waited{};
    MakeCurrent();
    while (!condition()) {
        if (WorkedSeconds() - begin + std::chrono::duration<double>(waited).count() > longestSeconds)
            return false;
        constexpr std::chrono::milliseconds pause(1);
        const auto before = Clock::now();
        Scheduler::WaitForReply(pause);
        waited += std::min<Clock::duration>(Clock::now() - before, pause);
        // The condition may have stepped another run.
        MakeCurrent();
        ShowNext(1.0 / 60);
    }
    return true;
}

}
