#include "game/input/InputDebounce.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"

namespace solvane {

InputDebounce::InputDebounce() : begun_(Time::UnscaledNow()), pressed_(begun_) {}

bool InputDebounce::IsOver() {
    constexpr double moment = 0.6, patience = 3;
    const double now = Time::UnscaledNow();
    if (Input::IsAnyPressed()) pressed_ = now;
    return now - pressed_ > moment || now - begun_ > patience;
}

}
