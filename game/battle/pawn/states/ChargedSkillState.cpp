/*
 * Charges a skill while the button is held and performs the skill of the reached level on release.
 * Update calls Charge in each frame of holding; the first frame without holding calls Fire, and
 * from then on the base class runs the skill to its end. The level passes from Charge to Fire
 * through the state machine's `now_charge_index`. Particles, lights and sounds of charging end in
 * EndCharge, which both Fire and Exit call, so that an interrupted charge is cleaned up as well.
 */
#include "game/battle/pawn/states/ChargedSkillState.h"

#include "game/battle/control/BattleController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/master/CharacterRows.h"
#include "game/world/ParticleComponent.h"

namespace solvane {

// Seconds that the button must be held until charging begins.
static constexpr float first_charge_time = 0.3f;

// Returns null for a level without an entry, for example -1, or 3 in a list of three. Callers then
// skip the effects of that level.
static const ChargeEffectData* FindLevel(const BattleActionData& data, int level) {
    return level >= 0 && size_t(level) < data.charge_effect_list.size()
               ? &data.charge_effect_list[size_t(level)]
               : nullptr;
}

void PawnSASkillActionState::Enter() {
    PawnSkillActionState::Enter();
    skill_enter = is_trigger = false;
    hold_time = 0;
    low_charge_index = -1;
    machine().now_charge_index = 0;
    const auto& levels = machine().sa_attack_skill_list;
    // An empty list would make `max_charge` -1, below the lower bound 0 that Charge and Fire pass
    // to std::clamp.
    if (levels.empty()) return SendIdle();
    max_charge = int(levels.size()) - 1;
    // No skill is started yet, because the level isn't known until Fire.
    PlayLocomotion();
}

// Once `skill_enter` is set, holding the button again has no effect. In the frame of the release,
// the skill is started and also updated for the first time.
void PawnSASkillActionState::Update() {
    if (Die()) return;
    if (!skill_enter) {
        if (battle_controller && battle_controller->current_hold) return Charge();
        Fire();
    }
    PawnSkillActionState::Update();
}

void PawnSASkillActionState::Charge() {
    // The trigger is set only in the first frame of holding, the bool in each frame. Both come
    // before the check of `first_charge_time`, so the animator is told at once, while levels and
    // effects wait.
    if (!std::exchange(is_trigger, true)) machine().SetAnimParameterTrigger("SkillChargeTrigger");
    machine().SetAnimParameterBool("Skill_Charge", true);
    hold_time += machine().delta_time();
    if (hold_time <= first_charge_time || !machine().battle_action_data) return;
    const BattleActionData& data = *machine().battle_action_data;
    // The curve turns seconds into a level. With three skills, `max_charge` is 2: a curve value of
    // 1.7 gives level 1, and 3.2 is limited to level 2.
    const int level = std::clamp(int(std::floor(data.charge_graph.At(hold_time))), 0, max_charge);
    machine().now_charge_index = level;
    // Level 0 is shown even if the curve has already passed it. The code below then completes
    // level 0 and shows the higher level in the same frame.
    if (low_charge_index < 0) {
        low_charge_index = 0;
        ShowLevel(0);
    }
    if (level == low_charge_index) return;
    // The completed level is the one being left, so this must come before `low_charge_index`
    // changes.
    ShowComplete(low_charge_index);
    // At the highest level, show the effects at the index `no_next_charge_index`. They tell the player that
    // the skill can't be charged any further.
    const ChargeEffectData* look = FindLevel(data, level);
    ShowLevel(level < max_charge || !look ? level : look->no_next_charge_index);
    // Keeps the real level, not the index that was shown. Otherwise the comparison above could
    // fail in each frame and restart the effects.
    low_charge_index = level;
}

// A release within `first_charge_time` finds `now_charge_index` still at 0 and performs the first
// skill.
void PawnSASkillActionState::Fire() {
    skill_enter = true;
    EndCharge();
    const int level = std::clamp(machine().now_charge_index, 0, max_charge);
    machine().cool_time_sa_skill_index = level;
    machine().SetAnimParameterBool("Skill_Charge", false);
    StartSkill(machine().sa_attack_skill_list[size_t(level)].Get());
    machine().SetAnimParameterFloat("Speed", 0);
}

// Presentation

Ref<SceneObject> PawnSASkillActionState::ApplyColor(Ref<SceneObject> in_effect, int in_level) const {
    // Needs `battle_action_data`, which Charge checks before it shows any effects.
    const ChargeEffectData* look = FindLevel(*machine().battle_action_data, in_level);
    if (!in_effect || !look) return in_effect;
    if (auto particles = in_effect->Get<ParticleComponent>()) {
        const auto& style = parameter().style_master_data;
        particles->ChangeColorOverLifeTime(look->color_id, style ? style->style_type : 0);
        particles->AttachParticleMesh(&context());
    }
    return in_effect;
}

// The old loop and effect must be stopped first: StopLoop and StopCharge act on the latest ones,
// which would otherwise be the new ones.
void PawnSASkillActionState::ShowLevel(int in_level) {
    StopLoop();
    StopCharge();
    charge_particle_list.push_back(ApplyColor(machine().CreateChargeParticle(in_level), in_level));
    PlayLoop(in_level);
    const ChargeEffectData* look = FindLevel(*machine().battle_action_data, in_level);
    const auto& style = parameter().style_master_data;
    if (look && context().ChangeLimLight(look->color_id, style ? style->style_type : 0))
        remove_lim_light_id_list.push_back(look->color_id);
}

void PawnSASkillActionState::ShowComplete(int in_level) {
    StopComplete();
    charge_complete_particle_obj = ApplyColor(machine().CreateChargeCompleteParticle(in_level), in_level);
    const ChargeEffectData* look = FindLevel(*machine().battle_action_data, in_level);
    if (!look || look->complete_se_asset_key.empty()) return;
    const auto& battle = BattleManager::instance()->battle_data_assessor;
    machine().PlaySE(look->complete_effect_attachment_bone, {0, 0, 0},
                     battle->GetAcbFile(look->complete_se_asset_key), look->complete_se_cue_name,
                     look->complete_se_pitch, look->complete_se_volume);
}

void PawnSASkillActionState::PlayLoop(int in_level) {
    const ChargeEffectData* look = FindLevel(*machine().battle_action_data, in_level);
    if (!look || look->charge_se_asset_key.empty() || look->charge_se_cue_name.empty()) return;
    const auto sheet = BattleManager::instance()->battle_data_assessor->GetAcbFile(look->charge_se_asset_key);
    machine().PlaySE(look->charge_effect_attachment_bone, {0, 0, 0}, sheet, look->charge_se_cue_name,
                     look->charge_se_pitch, look->charge_se_volume, look->charge_se_loop);
    // Only a looping sound has to be remembered, because StopLoop must end it later.
    if (!look->charge_se_loop) return;
    loop_se_acb = sheet;
    loop_se_cue_name = look->charge_se_cue_name;
}

void PawnSASkillActionState::StopLoop() {
    if (loop_se_acb) machine().StopSE(loop_se_acb, loop_se_cue_name);
    loop_se_acb = nullptr;
}

// The object stays in the list, so that it can fade and Exit can still remove it.
void PawnSASkillActionState::StopCharge() {
    if (charge_particle_list.empty() || !charge_particle_list.back()) return;
    SceneObject& effect = *charge_particle_list.back();
    if (auto particles = effect.Get<ParticleComponent>())
        particles->Stop();
    else
        SceneObject::Remove(&effect);
}

void PawnSASkillActionState::StopComplete() {
    if (charge_complete_particle_obj) SceneObject::Remove(charge_complete_particle_obj.Get());
}

// The list of lights is emptied as it is read, so the second call, from Exit after Fire, doesn't
// remove a light twice.
void PawnSASkillActionState::EndCharge() {
    StopCharge();
    StopComplete();
    for (int light : std::exchange(remove_lim_light_id_list, {}))
        context().RemoveLimLightData(light);
    StopLoop();
}

void PawnSASkillActionState::Exit() {
    EndCharge();
    // Effects that are still fading are removed here too. This must follow EndCharge, which needs
    // the last object of the list.
    for (auto& effect : std::exchange(charge_particle_list, {}))
        if (effect) SceneObject::Remove(effect.Get());
    machine().now_charge_index = 0;
    machine().SetAnimParameterBool("Skill_Charge", false);
    PawnSkillActionState::Exit();
}

}
