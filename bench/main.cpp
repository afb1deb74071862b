#include "engine/core/Log.h"

#include <benchmark/benchmark.h>

int main(int count, char** arguments) {
    // Log only errors, as the game's log lines would be mixed with the results.
    engine::log::SetThreshold(engine::LogLevel::Error);
    benchmark::Initialize(&count, arguments);
    if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 1;
    benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
}
