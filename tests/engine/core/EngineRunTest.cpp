/*
 * Lets a Diarist write down what it sees in an engine, and compares the pages of engines that take
 * turns with those of engines that run alone. Equal pages mean that the clock, the random numbers,
 * the scenes and the background results of one run don't leak into the other.
 */
#include "engine/core/Random.h"

using namespace engine;

namespace {

// Records frame numbers, times, random numbers and results of worker threads. Two runs side by side must
// record the same as each run alone.
struct Diarist : Behaviour {
    std::vector<std::string> pages;

    Task<> Sleep() {
        for (;;) {
            co_await Delay(0.1);
            // The random number is drawn here and not in the worker thread, so the sequence
            // doesn't depend on how the threads are scheduled.
            int answer = co_await RunInBackground([seed = Random::Below(1000)] { return 2 * seed; });
            pages.push_back(fmt::format("woke at {:.3f} with {}", Time::UnscaledNow(), answer));
        }
    }

protected:
    void OnStart() override { Sleep().Forget(); }
    void OnFrame() override {
        pages.push_back(fmt::format("{}: {} {:.3f} {}", Scene::All().front()->name, Time::Frame(),
                                    Time::Now(), Random::Below(1000)));
    }
};

struct Writer {
    uint64_t seed;
    double seconds;
    // The order of the members matters: the engine needs `seed`, and Scene::Open needs the engine.
    Engine engine{{.seed = seed}};
    Ref<Diarist> diarist = &Scene::Open(fmt::format("Home {}", seed)).Add("Diarist").Add<Diarist>();

    std::vector<std::string> Write(int frames) {
        for (int i = 0; i < frames; ++i)
            engine.Step(seconds);
        return diarist->pages;
    }
};

}

TEST_CASE("two engines that run at the same time don't affect each other") {
    auto first = Writer(1, 0.01).Write(50), second = Writer(2, 0.03).Write(50);
    // OnFrame writes at most one page per frame, so more than 52 pages prove that Sleep wrote some
    // too.
    CHECK(first.size() > 52);
    for (bool endsFirst : {false, true}) {
        auto a = std::make_unique<Writer>(1, 0.01), b = std::make_unique<Writer>(2, 0.03);
        for (int i = 0; i < 25; ++i) {
            a->Write(1);
            b->Write(1);
        }
        Ref<Diarist> gone = (endsFirst ? a : b)->diarist;
        (endsFirst ? a : b) = nullptr;
        CHECK_FALSE(gone);
        // The remaining run is the current one, so FindAll searches that.
        CHECK(FindAll<Diarist>().size() == 1);
        // 25 shared frames and 25 further ones must give the same pages as 50 frames alone.
        CHECK((endsFirst ? b : a)->Write(25) == (endsFirst ? second : first));
    }
}

TEST_CASE("after a long delay the next frame's time step is still short") {
    Engine engine;
    std::this_thread::sleep_for(std::chrono::milliseconds(200));
    engine.StepInTime();
    CHECK(Time::Delta() < 0.05f);
}
