/*
 * Remembers the last moment at which a press counted, and ends the wait once more than
 * `pauseSeconds` have passed since then.
 */
#include "game/input/InputDebounce.h"

#include "engine/core/Ranges.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"

namespace solvane {

InputDebounce::InputDebounce(Patience patience)
    : patience_(patience), startTime_(Time::UnscaledNow()), lastPressTime_(startTime_) {}

bool InputDebounce::IsOver() {
    constexpr double limit = 3;
    const double now = Time::UnscaledNow();
    const std::vector<std::string> pressed = Input::PressedControls();
    std::erase_if(pressedSince_, [&](const auto& control) { return !Contains(pressed, control.first); });
    // try_emplace keeps the earlier time of a control that is still held.
    for (const std::string& control : pressed)
        pressedSince_.try_emplace(control, now);
    // A control held from second 0 counts until second 3, so an unlimited wait ends just after
    // 3.6.
    if (std::ranges::any_of(pressedSince_,
                            [&](const auto& control) { return now - control.second <= limit; }))
        lastPressTime_ = now;
    return now - lastPressTime_ > pauseSeconds ||
           (patience_ == Patience::Limited && now - startTime_ > limit);
}

bool InputDebounce::IsProlonged() const { return Time::UnscaledNow() - startTime_ > pauseSeconds; }

}
