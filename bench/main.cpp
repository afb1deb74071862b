#include "engine/core/Log.h"

#include <benchmark/benchmark.h>

int main(int count, char** arguments) {
    // What the game tells of its doings would stand among the figures.
    engine::log::SetThreshold(engine::LogLevel::Error);
    benchmark::Initialize(&count, arguments);
    if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 1;
    benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
}
