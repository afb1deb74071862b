#pragma once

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

// One run: everything the engine keeps begins with it and ends with it. One at a time, any number in a
// process.
class Engine {
public:
    explicit Engine(EngineOptions options = {});
    ~Engine();

    static const EngineOptions& Options();

    // One frame: input, physics, OnFrame, continuations, animation, OnLateFrame, removals, picture.
    void Step(double seconds = 1.0 / 60);
    // One frame as time goes by: it lasts as long as the last one took, and then waits until the next is due.
    void StepInTime();
    // Steps until the condition holds; false when it did not within that many real seconds. Sleeps only while
    // nothing but the network could bring news.
    bool StepUntil(const std::function<bool()>& condition, double longestSeconds = 10);

private:
    std::chrono::steady_clock::time_point lastStep_ = std::chrono::steady_clock::now();
};

}
