#pragma once

namespace engine {

// An error whose text says what failed and why. If no other code handles it, the engine logs it.
class Error : public std::runtime_error {
public:
    explicit Error(const std::string& text) : std::runtime_error(text) {}

    template <class... Args> explicit Error(fmt::format_string<Args...> text, Args&&... args)
        requires(sizeof...(Args) > 0)
        : std::runtime_error(fmt::format(text, std::forward<Args>(args)...)) {}
};

// Thrown to end an operation that was cancelled. It isn't logged.
class Cancelled : public Error {
public:
    Cancelled() : Error("cancelled") {}
};

}
