#include "game/input/InputDebounce.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"

namespace solvane {

InputDebounce::InputDebounce(Patience patience)
    : patience_(patience), pressed_(Time::UnscaledNow()), begun_(pressed_) {}

bool InputDebounce::IsOver() {
    constexpr double moment = 0.6, limit = 3;
    const double now = Time::UnscaledNow();
    if (Input::IsAnyPressed()) pressed_ = now;
    if (patience_ == Patience::Unlimited && Input::WasAnyPressed()) begun_ = now;
    return now - pressed_ > moment || now - begun_ > limit;
}

}
