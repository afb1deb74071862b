#pragma once

#include "engine/core/FunctionRef.h"
#include "engine/render/Device.h"
#include "engine/render/PicturePace.h"

#include <benchmark/benchmark.h>
#include <ctime>
#include <epoxy/gl.h>

// What frames take of all processors, and by the clock. Where others use the machine, the fastest tenth tells
// most.
class FrameCost {
public:
    // Runs the benchmark, and saves its last picture if it has any. What leads back to where the next step
    // begins isn't counted.
    static void Measure(benchmark::State& state, engine::FunctionRef<void()> step,
                        const std::string& picture = "", const std::function<void()>& back = {}) {
        std::vector<double> clock, processors;
        for (auto _ : state) {
            const double began = Milliseconds(CLOCK_MONOTONIC),
                         spent = Milliseconds(CLOCK_PROCESS_CPUTIME_ID);
            step();
            if (!picture.empty()) {
                engine::Device::Screen();
                glFinish();
            }
            clock.push_back(Milliseconds(CLOCK_MONOTONIC) - began);
            processors.push_back(Milliseconds(CLOCK_PROCESS_CPUTIME_ID) - spent);
            if (!back) continue;
            state.PauseTiming();
            back();
            state.ResumeTiming();
        }
        state.counters["best ms"] = Best(clock);
        state.counters["CPU ms"] = Best(processors);
        if (!picture.empty()) engine::Device::SavePng(fmt::format("build/{}.png", picture));
    }

    // Gives way as the game does when it is late.
    static void GiveWay(int64_t steps) {
        for (int64_t frame = 0; frame < 20 * steps; ++frame)
            engine::PicturePace::Get().Add(1.5);
    }

    // After Measure: whether a frame's work keeps to that many milliseconds.
    static void Allow(benchmark::State& state, double milliseconds) {
        const bool keeps = state.counters["CPU ms"] <= milliseconds;
        state.SetLabel(fmt::format("{}: at most {} ms", keeps ? "good" : "TOO SLOW", milliseconds));
    }

    static double Milliseconds(clockid_t kind) {
        timespec time = {};
        clock_gettime(kind, &time);
        return double(time.tv_sec) * 1000 + double(time.tv_nsec) * 1e-6;
    }

private:
    static double Best(std::vector<double>& times) {
        std::ranges::sort(times);
        return times.at(times.size() / 10);
    }
};
