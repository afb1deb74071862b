/*
 * Holds input for the window for one second of unscaled time, so that slow motion doesn't lengthen
 * the wait.
 */
#include "game/battle/ui/LetRead.h"

#include "engine/async/Async.h"
#include "game/ui/CustomButton.h"

namespace solvane {

Task<> LetRead(Ref<Object> in_window) {
    constexpr double moment = 1;
    const auto hold = CustomButton::HoldInput(in_window);
    const double end = Time::UnscaledNow() + moment;
    co_await Until([end] { return Time::UnscaledNow() > end; });
}

}
