/*
 * Fills a member's portrait and HP bars, and keeps both bars on the same maximum so that their
 * lengths can be compared.
 */
#include "game/battle/ui/PartyCharaButton.h"

namespace solvane {

void PartyCharaButton::SetMember(const Sprite& portrait, const Sprite& element, int max_hp, int current_hp) {
    chara_icon->sprite = portrait;
    hp_bar->Initialize(float(max_hp), element);
    hp_bar->SetValue(float(current_hp));
    if (!auto_recovery_hp_bar) return;
    auto_recovery_hp_bar->SetMaxValue(float(max_hp));
    // The mark starts at full HP and stays there until SetAutoRecoveryHp moves it.
    auto_recovery_hp_bar->SetValue(float(max_hp));
}

void PartyCharaButton::SetMaxHP(int in_max_hp) {
    for (const auto& bar : {hp_bar, auto_recovery_hp_bar})
        if (bar) bar->SetMaxValue(float(in_max_hp));
}

void PartyCharaButton::SetAutoRecoveryHp(int in_hp) {
    if (auto_recovery_hp_bar) auto_recovery_hp_bar->SetValue(float(in_hp));
}

}
