/*
 * Turns hits, heals, guards and status effects into particles, sounds, voices, rim lights and
 * damage numbers. ShowDamage sends a change either to the status path or to the hit path; both
 * look up their assets by id or type in the battle data and end with the number. Particles go
 * through `particles`, except the guard effects, which this component keeps in its own slots. Work
 * that has to load something runs as a forgotten task, so it may finish after the caller has moved
 * on. The controller and the BattleParameter must be set before anything is played.
 */
#include "engine/core/Random.h"
#include "game/battle/control/BattleController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/pawn/HitPresentationData.h"
#include "game/battle/skill/AngerSkill.h"
#include "game/data/master/CharacterRows.h"
#include "game/field/main/CurrentPlayer.h"

namespace solvane {

// Dereferences the BattleManager without a check, so call it only during a battle. FindDirectData
// tests the manager and the assessor itself first.
static const Ref<BattleDataAssessor>& Data() { return BattleManager::instance()->battle_data_assessor; }

// Returns the first row of the type, or null without battle data or a matching row. The pointer
// refers into the table itself, so don't keep it beyond the current use.
const StatusEffectDirectData* BattleComponent::FindDirectData(StatusEffectType type) const {
    auto battle = BattleManager::instance();
    if (!battle || !battle->battle_data_assessor || !Data()->status_effect_data_obj) return nullptr;
    const auto& all = Data()->status_effect_data_obj->data;
    auto found = std::ranges::find(all, type, &StatusEffectDirectData::type);
    return found != all.end() ? &*found : nullptr;
}

// A character without a style row gets style type 0.
BattlePawnParticleData::Look BattleComponent::LookOf(int color_id) const {
    const auto& style = battle_parameter->style_master_data;
    return {controller->GetOwner(), color_id, style ? style->style_type : 0};
}

// Particle effects

void BattleComponent::PlayParticle(const std::string& in_asset_key, glm::vec3 in_hit_position,
                                   glm::quat in_rotation, int in_rim_light_id) {
    particles->PlayParticle(in_asset_key, in_hit_position, in_rotation, LookOf(in_rim_light_id));
}

void BattleComponent::PlayParticle(const std::string& in_asset_key, SceneObject& in_attach,
                                   int in_rim_light_id) {
    particles->PlayParticle(in_asset_key, in_attach, LookOf(in_rim_light_id));
}

void BattleComponent::PlayHitParticle(int in_particle_id, glm::vec3 in_hit_position, glm::quat in_rotation,
                                      bool is_critical) {
    ShowHit(in_particle_id, in_hit_position, in_rotation, is_critical).Forget();
}

// Takes its arguments by value because they must survive the wait for the name. The same id leads
// to different effects for critical and normal hits.
Task<> BattleComponent::ShowHit(int particle_id, glm::vec3 place, glm::quat rotation, bool is_critical) {
    const std::string name = is_critical
                                 ? co_await Data()->GetCriticalDamageParticleAddressableName(particle_id)
                                 : co_await Data()->GetHitParticleAddressableName(particle_id);
    // The component may have been destroyed while the name was being fetched.
    if (!IsDestroyed()) PlayParticle(name, place, rotation, -1);
}

void BattleComponent::PlayHitSE(glm::vec3 in_pos, int in_hit_se_id) {
    if (const HitSE* sound = Data()->GetHitSEData(in_hit_se_id))
        controller->PlaySE(in_pos, Data()->GetAcbFile(sound->cue_sheet_asset_key), sound->cue_name,
                           sound->pitch, sound->volume);
}

void BattleComponent::PlayHitVoise(int in_hit_voice_id) {
    if (const HitVoice* voice = Data()->GetHitVoiceData(in_hit_voice_id))
        controller->PlayVoice(voice->cue_name, voice->volume);
}

void BattleComponent::PlayGuardParticle() { PlayOnBody(&guard_obj, false).Forget(); }
void BattleComponent::PlayGuardBreakPartice() { PlayOnBody(&guard_Break_obj, true).Forget(); }

// The first call loads the effect and attaches it to the bone; later calls replay the object kept
// in `slot`. If the bone is missing, the slot stays empty and the next call tries again.
Task<> BattleComponent::PlayOnBody(Ref<SceneObject>* slot, bool is_break) {
    if (*slot) {
        (*slot)->SetActive(false);
        (*slot)->SetActive(true);
        co_return;
    }
    const PlayGuardParticleData data =
        is_break ? Data()->GetGuardBreakParticleData() : Data()->GetGuardParticleData();
    const Ref<SceneObject> bone = controller->GetBoneTransform(data.bone);
    if (!bone) co_return;
    const auto effect = co_await LoadAsset<Template>(data.asset_key).WhenLoaded();
    // Things may have changed during the load. If two hits arrive before the first load ends, both
    // find the slot empty above; the first to finish fills it and the second stops here, so only
    // one object is made. `slot` points to a member of this component, so it is read only after
    // the IsDestroyed test.
    if (!bone || IsDestroyed() || *slot) co_return;
    SceneObject& made = effect->Instantiate(*bone);
    made.transform.SetLocalPosition(data.position);
    made.transform.SetLocalRotation(data.rotation);
    *slot = &made;
}

void BattleComponent::PlayGuardAnim() {
    using Key = PawnActionStateMachine::AnimParameterKeyName;
    const auto& machine = controller->GetStateMachine();
    // Set the type before the trigger, so that the reaction starts with the new value.
    machine->SetAnimParameterInt(Key::GuardReactionType, Random::Range(1, 4));
    machine->SetAnimParameterTrigger(Key::GuardReactionTrigger);
}

void BattleComponent::PlayDamageUI(DamageUI::Data in_data, glm::vec3 in_hit_position) {
    // Scatter the numbers, so that they don't cover each other.
    in_hit_position += glm::vec3(Random::Range(0.0f, 0.2f), Random::Range(0.0f, 0.2f), 0);
    if (const auto labels = WorldLabels()) DamageUI::Show(labels, in_data, in_hit_position).Forget();
}

void BattleComponent::StopAllPartice() {
    particles->StopAllPartice();
    // The guard effects aren't held by `particles`, so hide them separately. They stay in their
    // slots for PlayOnBody to replay.
    for (auto& effect : {guard_obj, guard_Break_obj})
        if (effect) effect->SetActive(false);
}

// Damage

void BattleComponent::ShowDamage(const Change& change) {
    using Type = DamageNumberType;
    if (change.damage_num_type == Type::HPHeel || change.damage_num_type == Type::Injured)
        ShowStatusDamage(change);
    else
        ShowHit(change);
}

void BattleComponent::ShowStatusDamage(const Change& change) {
    const bool isHeal = change.damage_num_type == DamageNumberType::HPHeel;
    // Every heal uses the row of HPHealAttackRatio, whichever effect caused it.
    const auto* row =
        FindDirectData(isHeal ? StatusEffectType::HPHealAttackRatio : StatusEffectType::Injured);
    glm::vec3 place = transform().Position();
    if (row) {
        if (SceneObject* bone = controller->GetBoneTransform(HumanBone(row->field_effect_attach_bone)))
            place = bone->transform.Position();
        PlayParticle(row->field_effect_addressable_name, place, {1, 0, 0, 0}, -1);
        // An empty file name selects the default sound file, but the cue, pitch and volume still
        // come from the row.
        const bool isDefault = row->acb_addressable_name.empty();
        controller->PlaySE(
            place, Data()->GetAcbFile(isDefault ? Data()->default_se_acb_file : row->acb_addressable_name),
            row->cue_name, row->pitch, row->volume);
    } else {
        PlayHitSE(place, change.hit_se_id);
    }
    // Heals carry negative damage: -250 is shown as 250. The number appears at the position in the
    // change, not at the bone used for the particle.
    PlayDamageUI({std::abs(change.damage), change.damage_num_type}, change.hit_position);
}

void BattleComponent::ShowHit(const Change& change) {
    using Type = DamageNumberType;
    // This tests the state of the guard, while the next condition tests whether this hit is the
    // one that breaks it. A blocked hit on an intact guard gets the guard particle, animation and
    // sound, but no voice or hit particle.
    if (battle_parameter->is_guard && !IsGuardBreak()) {
        PlayGuardParticle();
        PlayGuardAnim();
    }
    if (battle_parameter->is_guard && !change.is_guard_break) {
        PlayHitSE(change.hit_position, guard_hit_se_id);
    } else {
        const bool isCritical =
            change.damage_num_type == Type::Critical || change.damage_num_type == Type::EnemyCritical;
        PlayHitVoise(change.hit_voice_id);
        PlayHitParticle(change.effect_id, change.hit_position, hit_rotation, isCritical);
        PlayHitSE(change.hit_position, change.hit_se_id);
    }
    PlayDamageUI({std::abs(change.damage), change.damage_num_type}, change.hit_position);
}

// Auras

BattleComponent::Aura BattleComponent::FindAura(StatusEffectType type) const {
    // Without a row, the default aura has an empty key, so AuraUpdate never loads a particle for
    // it.
    const StatusEffectDirectData* row = FindDirectData(type);
    return row ? Aura{row->field_effect_addressable_name, HumanBone(row->field_effect_attach_bone),
                      row->rim_light_id}
               : Aura();
}

// Runs every frame, so it loads the particle once, on the first active frame, and afterwards only
// switches it on or off.
void BattleComponent::AuraUpdate(Aura& aura, bool active) {
    if (aura.is_particle_load) {
        particles->SetActive(aura.particle_key, active);
    } else if (active && !aura.particle_key.empty()) {
        if (SceneObject* bone = controller->GetBoneTransform(aura.bone)) {
            // Set only once the bone is found; otherwise the next active frame tries again.
            aura.is_particle_load = true;
            PlayParticle(aura.particle_key, *bone, aura.lim_light_id);
        }
    }
    // Compare with the current light, so that it is changed only when the aura starts or ends and
    // not in every frame.
    const bool isLit = controller->IsLimLightData(aura.lim_light_id);
    if (active && !isLit) controller->ChangeLimLight(aura.lim_light_id);
    if (!active && isLit) controller->RemoveLimLightData(aura.lim_light_id);
}

void BattleComponent::SuperArmorUpdate() { AuraUpdate(super_armor_aura, battle_parameter->IsSuperArmor()); }
void BattleComponent::InvincibleParticleUpdate() {
    AuraUpdate(invincible_aura, battle_parameter->IsInvincible());
}

void BattleComponent::SwoonHide() {
    // The key is looked up once and then kept; while no row is found, each call searches again.
    if (swoon_particle_key.empty())
        if (const auto* row = FindDirectData(StatusEffectType::Swoon))
            swoon_particle_key = row->field_effect_addressable_name;
    if (particles->ActiveSelf(swoon_particle_key)) particles->SetActive(swoon_particle_key, false);
}

void BattleComponent::EndAngerEffect() {
    const auto& machine = controller->GetStateMachine();
    const skill::AngerSkill* anger = machine ? machine->anger_skill() : nullptr;
    if (!anger || !anger->anger_loop_effec_obj) return;
    // The ending effect plays only if the loop was still visible, so a second call doesn't replay
    // it. The rim light is checked separately below.
    if (anger->anger_loop_effec_obj->ActiveSelf()) {
        anger->anger_loop_effec_obj->SetActive(false);
        if (anger->anger_ed_effec_obj) {
            anger->anger_ed_effec_obj->SetActive(false);
            anger->anger_ed_effec_obj->SetActive(true);
        }
    }
    if (controller->IsLimLightData(anger->anger_lim_light_id))
        controller->RemoveLimLightData(anger->anger_lim_light_id);
}

}
