/*
 * Rethrows the exception being handled to find its type, so it must be called from within a catch
 * block.
 */
#include "engine/core/CatchAndLog.h"

#include "engine/core/Error.h"
#include "engine/core/Log.h"

namespace engine {

void LogCurrentException(std::string_view who) noexcept {
    try {
        throw;
    } catch (const Cancelled&) {
    } catch (const std::exception& error) {
        log::Error("{}: {}", who, error.what());
    } catch (...) {
        log::Error("{}: unknown exception", who);
    }
}

}
