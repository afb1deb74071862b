#pragma once

#include "engine/core/EngineRun.h"

namespace engine {

struct EngineOptions {
    bool window = false;
    // Without a window: whether the game draws, so that pictures of the screen can be taken.
    bool pictures = false;
    glm::ivec2 size = {1280, 720};
    std::string title;
    // For tests and replays, which must always give the same result: work on other threads is delivered in
    // the next frame, in the order of the requests.
    bool deterministic = true;
    uint64_t seed = 1;
    // Where the game keeps its files; a fresh temporary folder when empty.
    std::filesystem::path dataFolder;
};

// One run of the game, which owns all global state of the engine. Several runs can exist and be stepped in
// turn. Static functions of the engine act on the current run: the one that was created or stepped last.
class Engine {
public:
    explicit Engine(EngineOptions options = {});
    ~Engine();

    static const EngineOptions& Options();
    // For callers that access this run's state without stepping it.
    void MakeCurrent() { run_.MakeCurrent(); }

    // Runs one frame: input, physics, OnFrame, continuations, animation, OnLateFrame, removals, drawing.
    // Everything but the drawing is repeated if Speed asks for several steps per frame.
    void Step(double seconds = 1.0 / 60);
    // Advances the game by `seconds` and draws one picture. The steps last about 1/60 s each, or twice as
    // long on a slow machine.
    void StepPicture(double seconds);
    // StepPicture with the real time since the last call. Afterwards waits until the next picture is due.
    void StepInTime();
    // Runs frames until the condition holds, or returns false after `longestSeconds`. Only this thread's CPU
    // time and its waits for replies count towards that limit, so that a busy machine causes no timeout.
    bool StepUntil(const std::function<bool()>& condition, double longestSeconds = 10);

private:
    EngineRun run_;
    std::chrono::steady_clock::time_point lastStep_ = std::chrono::steady_clock::now();
    // How long each step for the last picture took to compute, in seconds.
    double stepCost_ = 0;
};

}
