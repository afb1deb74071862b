#pragma once

#include "engine/ui/Label.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// Shows the remaining time of a battle. To count down, call `TimerUpdate` in every frame.
class TimerUI final : public Behaviour {
public:
    Ref<Label> timer_text;
    // When `time_alert_second` seconds are left, the animation "TimeRoop" begins, and the text changes to
    // `time_alert_color`. `time_alert_effect` may be null.
    Ref<UISimpleAnimationPlayer> time_alert_effect;
    int time_alert_second = -2;
    Color time_alert_color = Color(1);

    void SetTimerText(float in_timer_count);
    void SetTimerCount(float in_timer_count);
    // The action runs once, when the time is up.
    void SetTimerCount(float in_timer_count, Callback<> in_time_up_action);
    // Sets the seconds to add at the next update. Negative values shorten the time.
    void SetAdditionalTimerCount(float in_additional_timer_count) {
        additional_timer_count = in_additional_timer_count;
    }
    float GetAdditionalTimerCount() const { return additional_timer_count; }
    void TimerUpdate();
    // Starts the alert if little time is left. Only needs to be called if the time is counted elsewhere,
    // without `TimerUpdate`.
    void AlertInTime();
    void TimerStop() { is_update = false; }
    void TimerResume() { is_update = true; }
    void ResetTextColor() { timer_text->color = default_text_color; }
    float GetTimerCount() const { return timer_count; }
    bool IsTimeUp() const { return is_time_up; }

protected:
    void OnCreate() override { default_text_color = timer_text->color; }

private:
    float timer_count = 0;
    float additional_timer_count = 0;
    Callback<> time_up_action;
    bool is_update = true;
    bool is_time_up = false;
    bool is_time_alert = false;
    Color default_text_color = Color(1);
};

}
