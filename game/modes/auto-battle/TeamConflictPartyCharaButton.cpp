#include "game/modes/auto-battle/TeamConflictPartyCharaButton.h"

namespace solvane {

void TeamConflictPartyCharaButton::SetData(const Data& in_data) {
    chara_icon->sprite = in_data.chara_icon;
    hp_bar->Initialize(float(in_data.max_hp), in_data.element_icon);
    hp_bar->SetValue(float(in_data.current_hp));
    if (auto_recovery_hp_bar) {
        auto_recovery_hp_bar->SetMaxValue(float(in_data.max_hp));
        auto_recovery_hp_bar->SetValue(float(in_data.max_hp));
    }
    if (sp_skill_obj) sp_skill_obj->SetActive(in_data.is_sp_skill_setting);
    if (!in_data.is_sp_skill_setting) return;
    if (charge_icon) charge_icon->sprite = in_data.skill_off_icon;
    if (skill_on) skill_on->sprite = in_data.skill_icon_on;
}

void TeamConflictPartyCharaButton::SetMaxHP(int in_max_hp) {
    for (const auto& bar : {hp_bar, auto_recovery_hp_bar})
        if (bar) bar->SetMaxValue(float(in_max_hp));
}

void TeamConflictPartyCharaButton::SetCurrentHp(int in_hp) {
    hp_bar->SetValue(float(in_hp));
    if (!IsDead() || !dead_color) return;
    button->tints[size_t(Control::State::Disabled)] = *dead_color;
    button->interactable = false;
}

void TeamConflictPartyCharaButton::SetAutoRecoveryHp(int in_hp) {
    if (auto_recovery_hp_bar) auto_recovery_hp_bar->SetValue(float(in_hp));
}

void TeamConflictPartyCharaButton::SetSpSkillRatio(float in_ratio) {
    if (!sp_skill_obj || !charge_icon || !charge_full) return;
    const bool is_shown = !IsDead() && in_ratio > 0;
    charge_full->object().SetActive(is_shown);
    charge_full->fillAmount = in_ratio;
    if (skill_on) skill_on->object().SetActive(is_shown && in_ratio >= 1);
}

}
