#include "engine/Engine.h"

#include "engine/async/Async.h"
#include "engine/async/Scheduler.h"
#include "engine/core/Phases.h"
#include "engine/core/Random.h"
#include "engine/core/RunLocal.h"
#include "engine/core/Speed.h"
#include "engine/render/DynamicResolution.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/ScreenTiming.h"

#include <thread>

namespace engine {
namespace {

using Clock = std::chrono::steady_clock;

// Delays in the game can end only at a step, so another step length would change the course of battles.
constexpr int stepsPerSecond = 60;

RunLocal<EngineOptions> options;

void EndRun() {
    RunPhase(Phase::Stop);
    ResetRunLocals();
    Reclaim();
}

}

Engine::Engine(EngineOptions wanted) {
    *options = std::move(wanted);
    Random::Seed(options->seed);
    SetWorkersDeterministic(options->deterministic);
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

// Runs all phases of a frame except for drawing, once for each step that Speed asks for.
static void Advance(double seconds) {
    // A step may change the number of steps, so read that number again each time.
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
    // Deterministic runs don't pause between frames. Without this wait, hundreds of frames would pass before
    // a server's reply arrives.
    if (options->deterministic)
        Scheduler::WaitForReply(std::chrono::milliseconds(int(std::min(seconds, 0.1) * 1000)));
    ShowNext(seconds);
}

void Engine::StepPicture(double seconds) {
    MakeCurrent();
    const auto begin = Clock::now();
    // In a deterministic run, the result must not depend on the machine's speed, so the elapsed time counts
    // as 0.
    auto sinceBegin = [begin] {
        return options->deterministic ? 0 : std::chrono::duration<double>(Clock::now() - begin).count();
    };
    // Leave half of the time for drawing: if the steps need more than the other half, run only half as many
    // steps, each twice as long.
    const bool isSlow = stepCost_ > 0.5 / stepsPerSecond;
    const double exact = seconds * stepsPerSecond / (isSlow ? 2 : 1);
    long steps = std::max(1L, std::lround(exact));
    // At 37.5 pictures per second, as on a 75 Hz screen, 1.6 steps would always become 2. So correct the
    // number when the rounding errors add up to a whole step. Smaller errors also come from uneven frame
    // times.
    missingSteps_ += exact - double(steps);
    const long missing = long(missingSteps_);
    missingSteps_ -= double(missing);
    steps = std::max(1L, steps + missing);
    long step = 0;
    do
        Advance(seconds / double(steps));
    while (++step < steps && sinceBegin() < seconds / 2);
    stepCost_ = sinceBegin() / double(step);
    RunPhase(Phase::Picture);
}

void Engine::StepInTime() {
    auto sinceLast = [this] { return std::chrono::duration<double>(Clock::now() - lastStep_).count(); };
    // After a long pause, the game continues from where it stopped instead of catching up.
    const double seconds = std::min(sinceLast(), 0.25);
    lastStep_ = Clock::now();
    StepPicture(seconds);

    // Don't render more frames than simulation steps: two frames of the same step would look the same.
    const ScreenTiming timing(GraphicsDevice::ScreenRate(),
                              std::min(GraphicsDevice::FrameRate(), stepsPerSecond));
    // Show the same frame again until the next frame is due.
    for (int times = 1; timing.ShowsAgain(times, sinceLast()) && GraphicsDevice::ShowAgain(); ++times) {
    }
    if (GraphicsDevice::Draws()) DynamicResolution::Get().Add(sinceLast() / timing.FrameSeconds());
    std::this_thread::sleep_for(std::chrono::duration<double>(timing.SleepSeconds(sinceLast())));
}

// The CPU time of this thread in seconds, which doesn't depend on what else the machine does.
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
        // Make this Engine current again, because `condition` may have stepped another Engine.
        MakeCurrent();
        ShowNext(1.0 / 60);
    }
    return true;
}

}
