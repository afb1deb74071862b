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

// All of a frame but its picture.
static void Advance(double seconds) {
    // Each may change how many there are.
    for (int step = 0; step < Speed::StepsAPicture(); ++step) {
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

void Engine::StepInTime() {
    auto sinceLast = [this] { return std::chrono::duration<double>(Clock::now() - lastStep_).count(); };
    // After a long pause the game goes on where it was.
    const double seconds = std::min(sinceLast(), 0.25);
    lastStep_ = Clock::now();
    MakeCurrent();
    // Much in the game takes its frames, however long they are. So a late picture has several, unless it is
    // they that are slow.
    const long frames = std::max(1L, std::lround(seconds * 30));
    for (long frame = 0; frame < frames && (frame == 0 || sinceLast() < seconds / 2); ++frame)
        Advance(seconds / double(frames));
    RunPhase(Phase::Picture);
    PicturePace::Get().Add(sinceLast() * Device::FrameRate());
    double rest = 1.0 / Device::FrameRate() - sinceLast();
    if (rest > 0) std::this_thread::sleep_for(std::chrono::duration<double>(rest));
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
