#pragma once

#include "engine/async/LatestRequest.h"
#include "game/battle/ui/DamageUI.h"
#include "game/battle/ui/PartyCharaButton.h"

namespace solvane {

// The HUD button of a party member that the player doesn't control. It shows the member's state. Except in
// co-op, it also lets the player switch to the member or start a team attack.
class BattlePartyCharaButton final : public PartyCharaButton {
public:
    struct Data {
        Sprite chara_icon, element_icon;
        int max_hp = 0, current_hp = 0;
        // Whether the member has a skill for team attacks.
        bool is_team_attack_skill_setting = true;
    };

    // Set by the object's template in content/.
    Ref<CustomButton> team_attack_button;
    Color dead_color = {0.45f, 0.3f, 0.3f, 0.9f}, disabled_color = {0.55f, 0.55f, 0.6f, 0.95f};
    float damage_ui_hide_time = 1;
    // The team attack gauge, and the light for a full gauge. Each may be null.
    Ref<Image> charge_icon, charge_full;
    // Shown during the cooldown after a change of characters. `chara_change_cool_time_image` fills up
    // meanwhile. `chara_change_anim_state` is the animation that is played when the cooldown ends.
    Ref<Image> chara_change_cool_time_obj, chara_change_cool_time_image;
    Ref<UISimpleAnimationPlayer> ui_anim_player;
    std::string chara_change_anim_state;
    // Covers the button while the member is dead, and during the cooldown after a change of characters. A tap
    // on this cover plays a warning sound.
    Ref<CustomButton> chara_change_alert_button;
    // Parents of a status effect's particles, and of the countdown until a co-op member is revived.
    Ref<SceneObject> ui_particle, revival_prent;
    Ref<DamageUI> damage_ui;

    void SetData(const Data& in_data);
    void SetCurrentHp(int in_hp);

    // The filled part of the team attack gauge, from 0 to 1.
    void SetTeamAttackRatio(float in_ratio);
    void SetTeamAttackButtonEnable(bool in_enable);
    void SetTeamAttackButtonActive(bool in_active);
    bool IsTeamAttackSkill() const { return is_team_attack_skill_setting; }
    // Enables or disables `button` and `team_attack_button`, whatever the member's state.
    void SetInteractable(bool in_interactable);

    // Show the cooldown after a change of characters, during which the member can't be chosen.
    void StartCharaChangeCoolTime();
    void SetCharaChangeCoolTimeRatio(float in_ratio);
    void EndCharaChangeCoolTime();

    // Clicks on the buttons of a dead member are ignored.
    void AddClickEvent(Callback<> in_listener) { button->AddClickEvent(WhileAlive(std::move(in_listener))); }
    void AddTeamAttackClickEvent(Callback<> in_listener) {
        team_attack_button->AddClickEvent(WhileAlive(std::move(in_listener)));
    }
    // Shows a status effect's particles, and how much damage or healing the effect does.
    Task<> PlayStatusEffect(std::string in_effect, int in_value, DamageNumberType in_type);

private:
    Callback<> WhileAlive(Callback<> listener);
    void ShowCoolTime(bool shown);
    void ShowAlert();

    bool forced_not_interactable = false;
    bool is_team_attack_skill_setting = true;
    bool is_chara_change_cool_time = false;
    Ref<SceneObject> effect;
    LatestRequest effect_request, display_request;
};

}
