/*
 * Fills a fighter's button in an auto battle and updates it as HP and the special skill's charge
 * change.
 */
#include "game/modes/auto-battle/TeamConflictPartyCharaButton.h"

namespace solvane {

void TeamConflictPartyCharaButton::SetData(const Data& in_data) {
    SetMember(in_data.chara_icon, in_data.element_icon, in_data.max_hp, in_data.current_hp);
    if (sp_skill_obj) sp_skill_obj->SetActive(in_data.is_sp_skill_setting);
    if (!in_data.is_sp_skill_setting) return;
    if (charge_icon) charge_icon->sprite = in_data.skill_off_icon;
    if (skill_on) skill_on->sprite = in_data.skill_icon_on;
}

void TeamConflictPartyCharaButton::SetCurrentHp(int in_hp) {
    hp_bar->SetValue(float(in_hp));
    if (!IsDead() || !dead_color) return;
    // This tint belongs to the disabled state, so it shows only because the next line disables the
    // button.
    button->tints[size_t(Control::State::Disabled)] = *dead_color;
    button->interactable = false;
}

void TeamConflictPartyCharaButton::SetSpSkillRatio(float in_ratio) {
    if (!sp_skill_obj || !charge_icon || !charge_full) return;
    // At 0 the gauge is hidden, at 0.5 it shows alone, and at 1 the bright icon joins it. A dead
    // fighter shows neither.
    const bool is_shown = !IsDead() && in_ratio > 0;
    charge_full->object().SetActive(is_shown);
    charge_full->fillAmount = in_ratio;
    if (skill_on) skill_on->object().SetActive(is_shown && in_ratio >= 1);
}

}
