#pragma once

#include "engine/core/EngineRun.h"

namespace engine {

struct EngineOptions {
    bool window = false;
    // Without a window: whether pictures can be taken.
    bool pictures = false;
    glm::ivec2 size = {1280, 720};
    std::string title;
    // Tests and replays: loads and workers deliver on the next frame in the order of asking, and chance
    // starts from `seed`.
    bool inStep = true;
    uint64_t seed = 1;
    // Where the game keeps its files; a fresh temporary folder when empty.
    std::filesystem::path dataFolder;
};

// One run: everything the engine keeps begins with it and ends with it. There may be several, stepped in
// turn: what is called meets the current one, which is the newest or whichever was stepped last.
class Engine {
public:
    explicit Engine(EngineOptions options = {});
    ~Engine();

    static const EngineOptions& Options();
    // For whoever looks at this run without stepping it.
    void MakeCurrent() { run_.MakeCurrent(); }

    // One frame: input, physics, OnFrame, continuations, animation, OnLateFrame, removals, picture. All but
    // the last come several times where Speed says so.
    void Step(double seconds = 1.0 / 60);
    // One picture, `seconds` after the last one. The game gets there in steps of about 1/60 s, or longer ones
    // while steps are slow.
    void StepPicture(double seconds);
    // StepPicture with the real time since the last call. Then waits until the next picture is due.
    void StepInTime();
    // Steps until the condition holds; false when it did not within that many seconds, as an idle machine
    // would take. Sleeps only while a reply is on its way.
    bool StepUntil(const std::function<bool()>& condition, double longestSeconds = 10);

private:
    EngineRun run_;
    std::chrono::steady_clock::time_point lastStep_ = std::chrono::steady_clock::now();
    // Seconds of real time that each step of the last picture took.
    double stepCost_ = 0;
};

}
