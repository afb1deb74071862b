/*
 * Keeps the button of one party member in step with HP, the charge of the team attack and the
 * cooldown after a change of characters. Death, the cooldown and the block set by SetInteractable
 * all affect whether it can be pressed. Several methods write the same `interactable` flags, so
 * the order of calls matters. Some of the parts are optional and are checked for null before use.
 */
#include "game/battle/ui/BattlePartyCharaButton.h"

#include "game/platform/SceneHelpers.h"

namespace solvane {

static void ShowPart(const Ref<Image>& part, bool shown) {
    if (part) part->object().SetActive(shown);
}

void BattlePartyCharaButton::SetData(const Data& in_data) {
    is_team_attack_skill_setting = in_data.is_team_attack_skill_setting;
    SetMember(in_data.chara_icon, in_data.element_icon, in_data.max_hp, in_data.current_hp);
    // The cooldown flag isn't reset by new data, so a cooldown that is still running stays
    // visible.
    ShowCoolTime(is_chara_change_cool_time);
    ShowAlert();
}

void BattlePartyCharaButton::SetCurrentHp(int in_hp) {
    hp_bar->SetValue(float(in_hp));
    // While the button is blocked, only the bar follows the HP. The flags, the tint and the alert
    // keep their state.
    if (forced_not_interactable) return;
    team_attack_button->interactable = !IsDead();
    button->interactable = !IsDead() && !is_chara_change_cool_time;
    // Death and the cooldown both disable the button, and the tint tells them apart.
    button->tints[size_t(Control::State::Disabled)] = IsDead() ? dead_color : disabled_color;
    ShowAlert();
}

void BattlePartyCharaButton::ShowAlert() {
    if (chara_change_alert_button)
        chara_change_alert_button->object().SetActive(IsDead() || is_chara_change_cool_time);
}

// Team attacks

void BattlePartyCharaButton::SetTeamAttackRatio(float in_ratio) {
    const bool isFull = in_ratio >= 1 && !IsDead();
    ShowPart(charge_full, isFull);
    // For a dead member only the mark of a full charge is hidden, and the rest stays as it was.
    // For a living one, a ratio of 0.6 fills the icon to 60% and keeps the team attack off until
    // the ratio reaches 1.
    if (IsDead()) return;
    ShowPart(charge_icon, in_ratio > 0);
    if (charge_icon) charge_icon->fillAmount = in_ratio;
    team_attack_button->SetEnabled(isFull);
}

void BattlePartyCharaButton::SetTeamAttackButtonEnable(bool in_enable) {
    // This case comes first, so the button is switched off here even while SetInteractable blocks
    // other changes.
    if (!is_team_attack_skill_setting || IsDead())
        team_attack_button->interactable = false;
    else if (!forced_not_interactable)
        team_attack_button->interactable = in_enable;
}

void BattlePartyCharaButton::SetTeamAttackButtonActive(bool in_active) {
    SetTeamAttackButtonEnable(in_active);
    team_attack_button->object().SetActive(in_active);
}

void BattlePartyCharaButton::SetInteractable(bool in_interactable) {
    forced_not_interactable = !in_interactable;
    button->interactable = team_attack_button->interactable = in_interactable;
}

// Cooldown after a change of characters

void BattlePartyCharaButton::ShowCoolTime(bool shown) {
    ShowPart(chara_change_cool_time_obj, shown);
    ShowPart(chara_change_cool_time_image, shown);
}

void BattlePartyCharaButton::StartCharaChangeCoolTime() {
    is_chara_change_cool_time = true;
    button->interactable = false;
    button->tints[size_t(Control::State::Disabled)] = IsDead() ? dead_color : disabled_color;
    // Reset before the image is shown, so that the fill of the previous cooldown doesn't appear.
    SetCharaChangeCoolTimeRatio(0);
    ShowCoolTime(true);
    ShowAlert();
}

void BattlePartyCharaButton::SetCharaChangeCoolTimeRatio(float in_ratio) {
    if (chara_change_cool_time_image) chara_change_cool_time_image->fillAmount = in_ratio;
}

void BattlePartyCharaButton::EndCharaChangeCoolTime() {
    is_chara_change_cool_time = false;
    ShowAlert();
    // When the closing animation can't be played, the cooldown parts are hidden at once.
    if (!ui_anim_player || chara_change_anim_state.empty() || !object().IsActive())
        return ShowCoolTime(false);
    // The flag is read when the animation ends, because a new cooldown may have started by then
    // and its parts must stay visible.
    ui_anim_player->Play(chara_change_anim_state, {this, [this] { ShowCoolTime(is_chara_change_cool_time); }},
                         true);
}

// Death is checked when the event arrives and not when the listener is wrapped, so the same
// wrapper stays correct if the member dies later.
Callback<> BattlePartyCharaButton::WhileAlive(Callback<> listener) {
    return {this, [this, listener = std::move(listener)] {
                if (!IsDead()) listener();
            }};
}

// Status effects

Task<> BattlePartyCharaButton::PlayStatusEffect(std::string in_effect, int in_value,
                                                DamageNumberType in_type) {
    // With an empty name the number isn't shown either, and an earlier effect carries on.
    if (in_effect.empty()) co_return;
    const auto made = co_await effect_request.Await(SystemUtility::CreateAssetObject(in_effect, ui_particle));
    // If loading has failed or a newer call has begun, keep the particles that are visible now (`effect`).
    if (!made || !*made) co_return;
    // The old particles are removed only when their replacement exists, so there is no gap between
    // the two.
    if (effect) SceneObject::Remove(effect.Get());
    effect = *made;
    damage_ui->object().SetActive(true);
    damage_ui->Enable({in_value, in_type}, {});
    // A newer display ends this wait early, and that call then does the hiding. With a hide time
    // of 2, a number shown 1.5 after the first one stays until 3.5 instead of vanishing at 2.
    if (!co_await display_request.Await(Delay(damage_ui_hide_time))) co_return;
    damage_ui->object().SetActive(false);
    if (effect) SceneObject::Remove(effect.Get());
}

}
