/*
 * Shows the remaining time as a number and a gauge, and hides them through the group's alpha,
 * which SetTime raises again.
 */
#include "game/battle/ui/RevivalTimerUI.h"

namespace solvane {

void RevivalTimerUI::SetTitle(std::string in_title) {
    if (title) title->text = std::move(in_title);
}

void RevivalTimerUI::SetTime(float in_seconds) {
    // Rounds up, so 2.1 seconds read as 3, and 0 appears only when the time is over.
    timer_text->text = std::to_string(int(std::ceil(std::max(0.0f, in_seconds))));
    gauge->fillAmount = max_time > 0 ? std::clamp(in_seconds / max_time, 0.0f, 1.0f) : 0;
    canvas_group->alpha = 1;
}

void RevivalTimerUI::Hide(bool is_anim) {
    timer_text->text = "0";
    gauge->fillAmount = 0;
    const Callback<> vanish = {this, [this] { canvas_group->alpha = 0; }};
    if (is_anim && anim)
        anim->Play("RevivalTime", vanish);
    else
        vanish();
}

}
