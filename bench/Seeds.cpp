/*
 * Plays a range of seeds in this process, or divides the range among child processes and merges
 * their counters. Play decides by the environment: SEED selects one game, PART_OF_SEEDS gives a
 * child its range, and without either it calls Gather. Each child runs the same benchmark and so
 * reaches Play again, and ReadPart parses what it prints.
 */
#include "bench/Seeds.h"

#include <fstream>
#include <thread>

using benchmark::State;

static constexpr const char *faulty = "went wrong", *part_of_seeds = "PART_OF_SEEDS";

// The filter ends in `(/|$)`, so that it matches the benchmark with its arguments, but not another
// whose name merely begins the same way. The returned pointer closes the pipe with pclose, which
// also waits for the child to end.
static std::unique_ptr<FILE, int (*)(FILE*)> StartPart(const std::string& name, int first, int last) {
    const std::string program = std::filesystem::read_symlink("/proc/self/exe");
    const std::string command =
        fmt::format("{}='{} {}' '{}' --benchmark_format=json --benchmark_filter='^{}(/|$)'", part_of_seeds,
                    first, last, program, name);
    return {popen(command.c_str(), "r"), &pclose};
}

// Reads the output of a process that has played a part of the games. The last lines are the counters, such as
// `"won": 5.0e-01,`.
static std::map<std::string, double> ReadPart(FILE* part) {
    std::map<std::string, double> counters;
    bool are_counters = false;
    char line[1000];
    while (fgets(line, sizeof line, part)) {
        const std::string_view text = line;
        // In `"won": 5.0e-01,` these enclose `won`. The number starts at `to + 3`, after the
        // quote, colon and space, and atof stops at the comma.
        const size_t from = text.find('"') + 1, to = text.find("\": ");
        if (text.starts_with("seed "))
            fmt::print("{}", text);
        else if (are_counters && to != text.npos)
            counters[std::string(text.substr(from, to - from))] = std::atof(line + to + 3);
        // This is set after the line has been handled, so `time_unit` itself doesn't become a
        // counter.
        are_counters |= text.find("\"time_unit\"") != text.npos;
    }
    return counters;
}

static void Gather(State& state, const std::string& name, int count) {
    // hardware_concurrency may return 0, so there is at least one part. With no more parts than
    // games, none is empty. `count` must be at least 1.
    const int parts = std::clamp(int(std::thread::hardware_concurrency()), 1, count);
    std::vector<std::unique_ptr<FILE, int (*)(FILE*)>> running;
    // All parts start before the first is read, so that they run at the same time. With 1000 games
    // and 3 parts, the seeds are 1 to 333, 334 to 666 and 667 to 1000.
    for (int i = 0; i < parts; ++i)
        running.push_back(StartPart(name, count * i / parts + 1, count * (i + 1) / parts));
    for (int i = 0; i < parts; ++i) {
        const auto counters = ReadPart(running[size_t(i)].get());
        if (counters.empty()) return state.SkipWithError("a child process ended without results");
        // Parts can differ in size, so each mean is weighted: in the example by 0.333, 0.333 and
        // 0.334.
        const double share = double(count * (i + 1) / parts - count * i / parts) / count;
        for (const auto& [counter, value] : counters)
            state.counters[counter] += value * share;
    }
}

void Seeds::Play(State& state, const std::string& name, int count,
                 engine::FunctionRef<int(int first, int last)> play) {
    int first = 1, last = count;
    const char* part = getenv(part_of_seeds);
    if (IsOnlyOne())
        first = last = std::atoi(getenv("SEED"));
    else if (part)
        std::istringstream(part) >> first >> last;
    for (auto _ : state)
        if (part || IsOnlyOne())
            state.counters[faulty] = double(play(first, last)) / (last - first + 1);
        else
            Gather(state, name, count);
    // A child leaves the verdict to its parent, which turns the merged share back into a number:
    // 0.003 of 1000 games is 3. Rounding absorbs the small errors of the weighted sum.
    const double wrong = state.counters[faulty];
    if (!part && wrong > 0)
        state.SkipWithError(
            fmt::format("{} games went wrong", std::lround(wrong * (last - first + 1))).c_str());
}
