#include "engine/render/ScreenTiming.h"
#include "engine/Engine.h"
#include "engine/scene/Scene.h"

#include <random>

using namespace engine;

namespace {

enum class Driver { WaitsForFrame, WaitsForPreviousFrame, DoesNotWait };

// Simulates a screen, and a game loop that renders a frame, presents the frame and sleeps. At each refresh,
// the screen shows the frame that was presented last.
class SimulatedScreen {
public:
    SimulatedScreen(double rate, Driver driver) : rate_(rate), refresh_(1 / rate), driver_(driver) {}

    // Runs the game loop for a minute. Returns each frame's time on the screen, in refreshes.
    std::vector<long> Play(int frameRate) {
        // Systems report a refresh rate of 59.94 Hz as 59.
        const ScreenTiming timing(int(rate_), frameRate);
        std::minstd_rand chance;
        std::uniform_real_distribution<> work(0.001, 0.6 * refresh_), oversleep(0, 0.001);
        std::vector<long> stays;
        for (long first = 0; now_ < 60;) {
            const double begin = now_;
            now_ += work(chance);
            const long next = Present();
            for (int times = 1; timing.ShowsAgain(times, now_ - begin); ++times)
                Present();
            if (const double rest = timing.SleepSeconds(now_ - begin); rest > 0)
                now_ += rest + oversleep(chance);
            stays.push_back(next - std::exchange(first, next));
        }
        return stays;
    }

private:
    // Presents a frame, and waits for the screen as the driver would. Returns the number of the refresh at
    // which the frame appears.
    long Present() {
        if (driver_ == Driver::WaitsForPreviousFrame) now_ = std::max(now_, double(last_) * refresh_);
        last_ = long(now_ / refresh_ + 1e-6) + 1;
        if (driver_ == Driver::WaitsForFrame) now_ = double(last_) * refresh_;
        return last_;
    }

    double rate_, refresh_, now_ = 0;
    Driver driver_;
    long last_ = 0;
};

}

TEST_CASE("each frame stays on the screen for the same number of refreshes") {
    struct Case {
        double screenRate;
        int frameRate;
        long refreshes;
    };
    for (const Case& c : {Case{59.94, 30, 2},
                          {60, 30, 2},
                          {75, 30, 2},
                          {90, 30, 3},
                          {100, 30, 3},
                          {119.88, 30, 4},
                          {144, 30, 5},
                          {59.94, 60, 1},
                          {75, 60, 1},
                          {90, 60, 2},
                          {100, 60, 2},
                          {120, 60, 2},
                          {144, 60, 2}}) {
        CAPTURE(c.screenRate);
        CAPTURE(c.frameRate);
        for (Driver driver : {Driver::WaitsForFrame, Driver::WaitsForPreviousFrame}) {
            CAPTURE(int(driver));
            const std::vector<long> stays = SimulatedScreen(c.screenRate, driver).Play(c.frameRate);
            // Skip the first 60 frames: the game loop needs some time to adapt to the screen's refreshes.
            const auto uneven = std::count_if(stays.begin() + 60, stays.end(),
                                              [&](long refreshes) { return refreshes != c.refreshes; });
            CHECK(uneven == 0);
        }
        // If the driver doesn't wait for vsync, only the sleep in the game loop limits the frame rate.
        const double frames =
            double(SimulatedScreen(c.screenRate, Driver::DoesNotWait).Play(c.frameRate).size());
        CHECK(frames / 60 == doctest::Approx(c.screenRate / double(c.refreshes)).epsilon(0.07));
    }
}

TEST_CASE("the game runs 60 steps per second on any screen, evenly spread over the frames") {
    struct Counter : Behaviour {
        int steps = 0;
        void OnFrame() override { ++steps; }
    };
    struct Case {
        int screenRate, frameRate;
        // The number of steps before a frame.
        int fewest, most;
    };
    for (const Case& c : {Case{60, 30, 2, 2},
                          {75, 30, 1, 2},
                          {90, 30, 2, 2},
                          {100, 30, 1, 2},
                          {120, 30, 2, 2},
                          {144, 30, 2, 3},
                          {60, 60, 1, 1},
                          {90, 60, 1, 2},
                          {100, 60, 1, 2},
                          {120, 60, 1, 1}}) {
        CAPTURE(c.screenRate);
        CAPTURE(c.frameRate);
        Engine engine;
        auto& counter = Scene::Open("test").Add("Counter").Add<Counter>();
        const auto stepsOf = [&](double seconds) {
            const int before = counter.steps;
            engine.StepPicture(seconds);
            return counter.steps - before;
        };
        const double seconds = ScreenTiming(c.screenRate, c.frameRate).FrameSeconds();
        stepsOf(seconds);
        // Frames begin up to 2 ms late.
        std::minstd_rand chance;
        std::uniform_real_distribution<> lateness(0, 0.002);
        double late = 0;
        int steps = 0, fewest = 100, most = 0;
        const int frames = int(20 / seconds);
        for (int frame = 0; frame < frames; ++frame) {
            const double before = std::exchange(late, lateness(chance));
            const int now = stepsOf(seconds + late - before);
            steps += now;
            fewest = std::min(fewest, now);
            most = std::max(most, now);
        }
        CHECK(steps / (frames * seconds) == doctest::Approx(60).epsilon(0.005));
        CHECK(fewest == c.fewest);
        CHECK(most == c.most);
        // After a long frame, the game doesn't run faster to catch up.
        CHECK(stepsOf(0.25) <= 16);
        CHECK(stepsOf(seconds) <= c.most);
    }
}
