/*
 * Switches the guard button between its looks by setting the icon, the two gauge images and the
 * running sequence together. Each Play method does this for one event, and the end actions from
 * OnCreate carry on when a hit or break sequence finishes. The icon's current picture also serves
 * as state, because the end of a hit checks it.
 */
#include "game/battle/skill/GuardButton.h"

namespace solvane::skill {

void GuardButton::OnCreate() {
    AddEndAction(sequences.hit_anim, this, [this] {
        // Show the guard icon again after a hit, unless the guard has broken or ended meanwhile.
        if (skill_icon->sprite.picture == break_hit_sprite.picture) SetButtonSprite(play_guard_sprite);
    });
    // PlayGuardBreakAnim therefore only has to start the first of the two sequences.
    AddEndAction(sequences.break_anim, this, [this] { sequences.Play(sequences.break_charge_anim); });
    break_fill_image->object().SetActive(false);
}

void GuardButton::SetRatio(float in_ratio) {
    SkillButton::SetRatio(in_ratio);
    // The fill is the part still missing: at ratio 0.25 it covers 0.75, and it shrinks to nothing
    // as the guard recovers.
    break_fill_image->fillAmount = 1 - in_ratio;
    // At ratio 0, `charge_icon` is hidden and would reveal `back_guard_image`, so hide that image too.
    if (in_ratio <= 0) back_guard_image->object().SetActive(false);
}

void GuardButton::SetButtonSprite(const Sprite& in_sprite) {
    // An empty sprite hides the icon but also replaces its picture, so that a hit sequence ending
    // later doesn't take the icon for a hit still on display.
    skill_icon->sprite = in_sprite ? in_sprite : default_sprite;
    skill_icon->object().SetActive(bool(in_sprite));
}

void GuardButton::ShowGauges(bool back, bool broken) {
    back_guard_image->object().SetActive(back);
    break_fill_image->object().SetActive(broken);
}

void GuardButton::PlayGuardAnim() {
    SetButtonSprite(play_guard_sprite);
    back_guard_image->object().SetActive(false);
    sequences.Play(sequences.play_guard_anim);
}

void GuardButton::PlayGuardHitAnim() {
    SetButtonSprite(break_hit_sprite);
    back_guard_image->object().SetActive(true);
    sequences.Play(sequences.hit_anim);
}

void GuardButton::PlayGuardResetAnim() {
    SetButtonSprite({});
    break_fill_image->object().SetActive(false);
    sequences.Play(sequences.charge_anim);
}

void GuardButton::PlayGuardBreakAnim() {
    SetButtonSprite(break_sprite);
    ShowGauges(false, true);
    sequences.Play(sequences.break_anim);
}

// Shows the same picture and gauge as PlayGuardBreakAnim, but skips the break sequence.
void GuardButton::BreakCharge() {
    SetButtonSprite(break_sprite);
    ShowGauges(false, true);
    sequences.Play(sequences.break_charge_anim);
}

void GuardButton::PlayChargeEndAnim() {
    SetButtonSprite({});
    break_fill_image->object().SetActive(false);
    sequences.Play(sequences.charge_end_anim);
}

void GuardButton::ChangePlayerChara() {
    SetButtonSprite({});
    sequences.Stop();
}

}
