/*
 * Formats log lines from typed arguments and passes them, with their level, to Write, which
 * filters and distributes them.
 */
#pragma once

namespace engine {

// The order matters: Write drops levels that compare below the threshold, and uses the value as an
// index into its names.
enum class LogLevel { Debug, Info, Warning, Error };

// Lines go to standard error and to every listener that a test or the developer menu adds.
namespace log {

void Write(LogLevel level, std::string_view text);
int ErrorCount();
void SetThreshold(LogLevel lowest);

using Listener = std::function<void(LogLevel, std::string_view)>;
int AddListener(Listener listener);
void RemoveListener(int id);

// The text is formatted before Write checks the threshold, so a dropped line still costs its
// formatting.
template <class... Args> void Debug(fmt::format_string<Args...> text, Args&&... args) {
    Write(LogLevel::Debug, fmt::format(text, std::forward<Args>(args)...));
}
template <class... Args> void Info(fmt::format_string<Args...> text, Args&&... args) {
    Write(LogLevel::Info, fmt::format(text, std::forward<Args>(args)...));
}
template <class... Args> void Warning(fmt::format_string<Args...> text, Args&&... args) {
    Write(LogLevel::Warning, fmt::format(text, std::forward<Args>(args)...));
}
template <class... Args> void Error(fmt::format_string<Args...> text, Args&&... args) {
    Write(LogLevel::Error, fmt::format(text, std::forward<Args>(args)...));
}

}
}
