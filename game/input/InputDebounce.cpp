#include "game/input/InputDebounce.h"

#include "engine/core/Ranges.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"

namespace solvane {

InputDebounce::InputDebounce(Patience patience)
    : patience_(patience), begun_(Time::UnscaledNow()), pressed_(begun_) {}

bool InputDebounce::IsOver() {
    constexpr double limit = 3;
    const double now = Time::UnscaledNow();
    const std::vector<std::string> pressed = Input::Pressed();
    std::erase_if(held_, [&](const auto& control) { return !Contains(pressed, control.first); });
    for (const std::string& control : pressed)
        held_.try_emplace(control, now);
    if (std::ranges::any_of(held_, [&](const auto& control) { return now - control.second <= limit; }))
        pressed_ = now;
    return now - pressed_ > moment || (patience_ == Patience::Limited && now - begun_ > limit);
}

bool InputDebounce::IsProlonged() const { return Time::UnscaledNow() - begun_ > moment; }

}
