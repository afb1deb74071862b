#include "game/battle/ui/GuardGauge.h"

namespace solvane {

void GuardGauge::PlayableUpdate(float in_delta_time) {
    // Of the whole gauge, in a second.
    constexpr float drain = 0.5f;
    back_ratio = std::max(current_ratio, back_ratio - drain * in_delta_time);
    back_fill_image->fillAmount = back_ratio;
}

void GuardGauge::SetEnabled(bool in_enabled, bool in_break_enabled) {
    for (const auto& part : {back_ground_image, back_fill_image, fill_image})
        part->object().SetActive(in_enabled);
    if (break_fill_image) break_fill_image->object().SetActive(in_break_enabled);
}

void GuardGauge::SetRatio(float in_ratio) {
    fill_image->fillAmount = current_ratio = in_ratio;
    if (break_fill_image) break_fill_image->fillAmount = in_ratio;
    if (in_ratio < 1 || !std::exchange(is_charge, false)) return;
    SetEnabled(false);
    Play("ChargeEnd");
}

void GuardGauge::Damage(float in_ratio) {
    SetRatio(in_ratio);
    Play("Hit");
}

void GuardGauge::ChangePlayerChara() {
    is_charge = false;
    SetEnabled(false);
}

void GuardGauge::Play(std::string_view state) {
    if (animation) animation->Play(state);
}

void GuardGauge::Charge(std::string_view state) {
    is_charge = true;
    SetEnabled(true, true);
    Play(state);
}

}
