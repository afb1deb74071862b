#pragma once

namespace engine {

// Logs the exception that is being handled, with the name of whoever it was for. Cancelled ones are silent.
void LogThrown(std::string_view who) noexcept;

// The outermost frame of a call from the engine into an object: what it throws ends that call only. `who` is
// a text, or an object, whose name is then made only when it is needed.
template <class Who, class F> void Guarded(const Who& who, F&& call) noexcept {
    try {
        call();
    } catch (...) {
        if constexpr (requires { who.DebugName(); })
            LogThrown(who.DebugName());
        else
            LogThrown(who);
    }
}

}
