#include "engine/render/ScreenTiming.h"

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
            if (const double rest = timing.Rest(now_ - begin); rest > 0) now_ += rest + oversleep(chance);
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
