/*
 * Counts down and shows the time as minutes and seconds, then hides the object and runs the stored
 * action.
 */
#include "game/battle/ui/TimerUI.h"

#include "engine/core/Time.h"

namespace solvane {

void TimerUI::SetTimerText(float in_timer_count) {
    timer_count = in_timer_count;
    // Fractions are cut off: 125.9 is shown as 02:05, and negative times as 00:00.
    int seconds = int(std::max(timer_count, 0.0f));
    timer_text->text = fmt::format("{:02}:{:02}", seconds / 60, seconds % 60);
}

void TimerUI::SetTimerCount(float in_timer_count) {
    timer_count = in_timer_count;
    is_update = true;
    is_time_up = false;
    object().SetActive(true);
    if (!std::exchange(is_time_alert, false)) return;
    ResetTextColor();
    if (time_alert_effect) time_alert_effect->Stop();
}

void TimerUI::SetTimerCount(float in_timer_count, Callback<> in_time_up_action) {
    SetTimerCount(in_timer_count);
    SetTimerText(in_timer_count);
    time_up_action = std::move(in_time_up_action);
}

void TimerUI::AlertInTime() {
    if (is_time_alert || timer_count > float(time_alert_second)) return;
    is_time_alert = true;
    timer_text->color = time_alert_color;
    if (time_alert_effect) time_alert_effect->Play("TimeRoop");
}

void TimerUI::TimerUpdate() {
    if (!is_update) return;
    float left = timer_count + std::exchange(additional_timer_count, 0.0f);
    SetTimerText(left > 0 ? left - Time::Delta() : 0);
    AlertInTime();
    // `left` is the time before this frame's subtraction, so the end comes one update after the
    // count reaches zero, unless time is added by then.
    if (left > 0) return;
    is_update = false;
    is_time_up = true;
    object().SetActive(false);
    // The action is taken out before it runs, so it can set a new timer with a new action.
    std::exchange(time_up_action, {})();
}

}
