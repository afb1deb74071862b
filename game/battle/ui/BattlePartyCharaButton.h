#pragma once

#include "engine/async/Latest.h"
#include "game/battle/ui/DamageUI.h"
#include "game/battle/ui/PartyCharaButton.h"

namespace solvane {

// A member of the party who waits: how he fares, and a way to change to him or to attack with him.
class BattlePartyCharaButton final : public PartyCharaButton {
public:
    struct Data {
        Sprite chara_icon, element_icon;
        int max_hp = 0, current_hp = 0;
        // Whether he has such a skill.
        bool is_team_attack_skill_setting = true;
    };

    // Set by the template.
    Ref<CustomButton> team_attack_button;
    Color dead_color = {0.45f, 0.3f, 0.3f, 0.9f}, disabled_color = {0.55f, 0.55f, 0.6f, 0.95f};
    float damage_ui_hide_time = 1;
    // Each may be missing: the team's gauge, and its light when it is full.
    Ref<Image> charge_icon, charge_full;
    // Over him while he can't be changed to; the second fills up meanwhile, and both go with this animation.
    Ref<Image> chara_change_cool_time_obj, chara_change_cool_time_image;
    Ref<UISimpleAnimationPlayer> ui_anim_player;
    std::string chara_change_anim_state;
    // Takes the taps then.
    Ref<CustomButton> chara_change_alert_button;
    // Where effects and their numbers are shown, and how long he takes to come back.
    Ref<SceneObject> ui_particle, revival_prent;
    Ref<DamageUI> damage_ui;

    void SetData(const Data& in_data);
    void SetCurrentHp(int in_hp);

    // The part of the gauge that is full.
    void SetTeamAttackRatio(float in_ratio);
    void SetTeamAttackButtonEnable(bool in_enable);
    void SetTeamAttackButtonActive(bool in_active);
    bool IsTeamAttackSkill() const { return is_team_attack_skill_setting; }
    // Off, whatever he could do.
    void SetInteractable(bool in_interactable);

    // For a while after each change.
    void StartCharaChangeCoolTime();
    void SetCharaChangeCoolTimeRatio(float in_ratio);
    void EndCharaChangeCoolTime();

    // None hears of one who has fallen.
    void AddClickEvent(Callback<> in_listener) { button->AddClickEvent(WhileAlive(std::move(in_listener))); }
    void AddTeamAttackClickEvent(Callback<> in_listener) {
        team_attack_button->AddClickEvent(WhileAlive(std::move(in_listener)));
    }
    // What an effect does to him.
    Task<> PlayStatusEffect(std::string in_effect, int in_value, DamageNumberType in_type);

private:
    Callback<> WhileAlive(Callback<> listener);
    void ShowCoolTime(bool shown);
    void ShowAlert();

    bool forced_not_interactable = false;
    bool is_team_attack_skill_setting = true;
    bool is_chara_change_cool_time = false;
    Ref<SceneObject> effect;
    Latest effects, shown;
};

}
