#pragma once

namespace engine {

// Logs the exception that is being handled, with the name of whoever it was for. Cancelled ones are silent.
void LogThrown(std::string_view who) noexcept;

// The outermost frame of a call from the engine into an object: what it throws ends that call only.
template <class F> void Guarded(std::string_view who, F&& call) noexcept {
    try {
        call();
    } catch (...) {
        LogThrown(who);
    }
}

}
