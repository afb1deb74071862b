#pragma once

namespace engine {

// Logs the exception that is being handled, unless it is Cancelled. `who` names the object or task that
// failed.
void LogCurrentException(std::string_view who) noexcept;

// Calls code of a single object or task. An exception there is logged, and the engine continues. `who` is a
// text, or an object whose name is determined only if it is needed.
template <class Who, class F> void CatchAndLog(const Who& who, F&& call) noexcept {
    try {
        call();
    } catch (...) {
        if constexpr (requires { who.DebugName(); })
            LogCurrentException(who.DebugName());
        else
            LogCurrentException(who);
    }
}

}
