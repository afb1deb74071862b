#pragma once

#include "engine/core/FunctionRef.h"
#include "engine/render/DynamicResolution.h"
#include "engine/render/GraphicsDevice.h"

#include <benchmark/benchmark.h>
#include <ctime>
#include <epoxy/gl.h>

// Measures the CPU time of all threads and the elapsed time of each frame. Reports the 10th percentile of
// both, because other programs slow down some of the frames.
class FrameCost {
public:
    // Runs the benchmark, and saves the last frame if `picture` names a file. `back` runs after each step to
    // prepare the next step, and isn't measured.
    static void Measure(benchmark::State& state, engine::FunctionRef<void()> step,
                        const std::string& picture = "", const std::function<void()>& back = {}) {
        std::vector<double> clock, processors;
        for (auto _ : state) {
            const double began = Milliseconds(CLOCK_MONOTONIC),
                         spent = Milliseconds(CLOCK_PROCESS_CPUTIME_ID);
            step();
            if (!picture.empty()) {
                engine::GraphicsDevice::Screen();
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
        if (!picture.empty()) engine::GraphicsDevice::SavePng(fmt::format("build/{}.png", picture));
    }

    // Lowers the rendering quality by `steps`, as the game does when frames take too long.
    static void LowerQuality(int64_t steps) {
        for (int64_t frame = 0; frame < 20 * steps; ++frame)
            engine::DynamicResolution::Get().Add(1.5);
    }

    // Shows in the results whether the CPU time of a frame stays within a limit. Call this after Measure.
    static void CompareWithLimit(benchmark::State& state, double milliseconds) {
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
