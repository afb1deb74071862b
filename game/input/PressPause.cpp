/*
 * Waits in unscaled time for 0.6 seconds without a press, counted from construction or the latest
 * press, but for 3 seconds at most.
 */
#include "game/input/PressPause.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"

namespace solvane {

PressPause::PressPause() : begun_(Time::UnscaledNow()), pressed_(begun_) {}

bool PressPause::IsOver() {
    constexpr double moment = 0.6, patience = 3;
    const double now = Time::UnscaledNow();
    if (Input::IsAnyPressed()) pressed_ = now;
    return now - pressed_ > moment || now - begun_ > patience;
}

}
