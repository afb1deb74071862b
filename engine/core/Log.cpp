/*
 * Writes each line that reaches the threshold to standard error and then calls the listeners on
 * the writing thread. One mutex guards the listeners and their ids; the error count and the
 * threshold are atomics outside it.
 */
#include "engine/core/Log.h"

namespace engine::log {
namespace {

struct Sink {
    std::mutex mutex;
    std::map<int, Listener> listeners;
    int nextId = 1;
};

Sink& LogSink() {
    static Sink sink;
    return sink;
}

std::atomic<int> errors = 0;
std::atomic<LogLevel> threshold = LogLevel::Info;

}

void Write(LogLevel level, std::string_view text) {
    if (level == LogLevel::Error) ++errors;
    if (level < threshold) return;
    static constexpr std::array names = {"debug", "info", "warning", "error"};
    std::string line = fmt::format("{}: {}\n", names[size_t(level)], text);
    std::fwrite(line.data(), 1, line.size(), stderr);

    Sink& sink = LogSink();
    std::map<int, Listener> listeners;
    {
        std::lock_guard lock(sink.mutex);
        // Calling the listeners from a copy, without the lock, lets a listener add or remove
        // listeners without a deadlock. One that is removed meanwhile may still get this line.
        listeners = sink.listeners;
    }
    for (auto& [id, listener] : listeners)
        listener(level, text);
}

int ErrorCount() { return errors; }

void SetThreshold(LogLevel lowest) { threshold = lowest; }

int AddListener(Listener listener) {
    Sink& sink = LogSink();
    std::lock_guard lock(sink.mutex);
    sink.listeners.emplace(sink.nextId, std::move(listener));
    return sink.nextId++;
}

void RemoveListener(int id) {
    Sink& sink = LogSink();
    std::lock_guard lock(sink.mutex);
    sink.listeners.erase(id);
}

}
