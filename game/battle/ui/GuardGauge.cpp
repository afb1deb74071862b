/*
 * Draws the guard as a front fill that follows the value at once and a back fill that lags behind
 * after a hit. Damage starts the lag, and PlayableUpdate advances it through Drain until the curve
 * ends. `is_charge` marks a broken or recovering guard, and SetRatio ends that state when the
 * ratio reaches 1. The animation methods also notify guard_button, if there is one, so that both
 * show the same state.
 */
#include "game/battle/ui/GuardGauge.h"

#include "game/battle/skill/GuardButton.h"

namespace solvane {

void GuardGauge::OnCreate() {
    AddEndAction(sequences.break_anim, this, [this] { sequences.Play(sequences.break_charge_anim); });
    // If another sequence replaces this one before its end, the action doesn't run and the gauge
    // stays visible.
    AddEndAction(sequences.charge_end_anim, this, [this] { SetEnabled(false); });
    ShowBackFill(current_ratio);
    break_fill_image->object().SetActive(false);
    if (back_fill_particle_rect) back_fill_particle_rect->object().SetActive(false);
}

void GuardGauge::PlayableUpdate(float in_delta_time) {
    sequences.Update(in_delta_time);
    if (is_damage_anim) {
        current_time += in_delta_time;
        Drain();
    }
    if (guard_button) guard_button->PlayableUpdate(in_delta_time);
}

void GuardGauge::SetEnabled(bool in_enabled, bool in_break_enabled) {
    for (const auto& part : {back_ground_image, back_fill_image, fill_image, icon, frame_image})
        if (part) part->object().SetActive(in_enabled);
    break_fill_image->object().SetActive(in_break_enabled);
}

// Filled part

void GuardGauge::ShowFill(float ratio) { fill_image->fillAmount = break_fill_image->fillAmount = ratio; }

void GuardGauge::ShowBackFill(float ratio) {
    back_fill_image->fillAmount = ratio;
    if (back_fill_particle_rect)
        back_fill_particle_rect->anchorMin.x = back_fill_particle_rect->anchorMax.x =
            std::clamp(ratio, 0.0f, 1.0f);
    if (guard_button) guard_button->SetBackGaugeRarito(ratio);
}

void GuardGauge::SetRatio(float in_ratio) {
    ShowFill(in_ratio);
    current_ratio = in_ratio;
    // During a drain, the back fill is left to Drain. The new current_ratio still becomes the
    // drain's target.
    if (!is_damage_anim) ShowBackFill(back_ratio = in_ratio);
    if (in_ratio >= 1 && is_charge) PlayChargeEndAnim();
}

void GuardGauge::Damage(float in_ratio) {
    ShowFill(in_ratio);
    PlayGuardHitAnim();
    // A hit that empties the guard or leaves the ratio unchanged starts no drain.
    if (in_ratio <= 0 || in_ratio == current_ratio) return;
    // A hit from 0.8 to 0.5 sets back_ratio to 0.8 and current_ratio to 0.5. When the curve is at
    // 0.5, the back fill shows 0.65.
    back_ratio = std::exchange(current_ratio, in_ratio);
    current_time = 0;
    is_damage_anim = true;
    Drain();
}

void GuardGauge::Drain() {
    is_damage_anim = current_time <= curve.Length();
    // Past the curve's end the part is exactly 1, so the back fill lands on current_ratio however
    // long the last frame was.
    const float part = is_damage_anim ? std::clamp(curve.At(current_time), 0.0f, 1.0f) : 1;
    ShowBackFill(glm::mix(back_ratio, current_ratio, part));
    if (back_fill_particle_rect) back_fill_particle_rect->object().SetActive(is_damage_anim);
}

// Animations

void GuardGauge::PlayGuardAnim() {
    if (guard_button) guard_button->PlayGuardAnim();
    sequences.Play(sequences.play_guard_anim);
}

void GuardGauge::PlayGuardHitAnim() {
    if (guard_button) guard_button->PlayGuardHitAnim();
    sequences.Play(sequences.hit_anim);
}

void GuardGauge::PlayGuardResetAnim() {
    is_charge = true;
    SetEnabled(true, true);
    if (guard_button) guard_button->PlayGuardResetAnim();
    sequences.Play(sequences.charge_anim);
}

void GuardGauge::ShowBroken() {
    is_charge = true;
    SetEnabled(true, true);
    if (icon) icon->sprite = break_icon_sprite;
}

void GuardGauge::PlayGuardBreakAnim() {
    ShowBroken();
    if (guard_button) guard_button->PlayGuardBreakAnim();
    sequences.Play(sequences.break_anim);
}

void GuardGauge::BreakCharge() {
    ShowBroken();
    if (guard_button) guard_button->BreakCharge();
    sequences.Play(sequences.break_charge_anim);
}

void GuardGauge::PlayChargeEndAnim() {
    is_charge = false;
    if (icon) icon->sprite = default_icon_sprite;
    if (guard_button) guard_button->PlayChargeEndAnim();
    sequences.Play(sequences.charge_end_anim);
}

void GuardGauge::ChangePlayerChara() {
    sequences.Stop();
    SetEnabled(false);
    if (guard_button) guard_button->ChangePlayerChara();
}

}
