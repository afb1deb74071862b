#pragma once

#include "engine/core/EngineRun.h"

namespace engine {

struct EngineOptions {
    bool window = false;
    // Whether to render frames in headless mode (without a window) too, so that screenshots can be taken.
    bool pictures = false;
    glm::ivec2 size = {1280, 720};
    std::string title;
    // Whether the game always gives the same result, as tests and replays need. If set, the results of other
    // threads arrive in the next frame, in the order of the requests.
    bool deterministic = true;
    uint64_t seed = 1;
    // The folder for the game's files. If the path is empty, a new temporary folder is used.
    std::filesystem::path dataFolder;
};

// One run of the game, which owns all global state of the engine. Several runs can exist and be stepped in
// turn. Static functions of the engine act on the current run: the one that was created or stepped last.
class Engine {
public:
    explicit Engine(EngineOptions options = {});
    ~Engine();

    static const EngineOptions& Options();
    // Makes the engine's static functions act on this Engine. The Step functions call this by themselves.
    void MakeCurrent() { run_.MakeCurrent(); }

    // Runs one frame: input, physics, OnFrame, continuations, animation, OnLateFrame, removals, drawing.
    // Everything but the drawing is repeated if Speed asks for several steps per frame.
    void Step(double seconds = 1.0 / 60);
    // Advances the game by `seconds`, in steps of about 1/60 s, and then draws the screen once. On a slow
    // machine, the steps are twice as long. If they still take too long, the game advances by less.
    void StepPicture(double seconds);
    // Calls StepPicture with the real time since the last call, and waits until it is time to draw again.
    void StepInTime();
    // Runs frames until the condition holds, or returns false after `longestSeconds`. Only this thread's CPU
    // time and its waits for replies count towards that limit, so that a busy machine causes no timeout.
    bool StepUntil(const std::function<bool()>& condition, double longestSeconds = 10);

private:
    EngineRun run_;
    std::chrono::steady_clock::time_point lastStep_ = std::chrono::steady_clock::now();
    // The average computing time of a step in the last call of StepPicture, in seconds.
    double stepCost_ = 0;
    // How many steps StepPicture has run too few since it last corrected their number; negative if too many.
    double missingSteps_ = 0;
};

}
