/*
 * Runs one skill of a character through layers that are built from its scripts. Init must come
 * first, because it sets the owner and the skill's data. Enter then resets the state of the last
 * use, starts the cooldown and lets the attack collider report hits to Attack; Update drives the
 * layers; Exit gives the closing effects and undoes what lasted only for the use. Layers and
 * particles are kept between uses until OnDestroyed. The GetLoad functions name the assets to be
 * loaded beforehand.
 */
#include "game/battle/skill/ActiveSkill.h"

#include "game/battle/control/BattleController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/skill/SkillLayer.h"
#include "game/battle/skill/SkillUtility.h"
#include "game/data/master/SkillRows.h"

namespace solvane::skill {

void SkillBase::SetOwner(PawnObject& in_owner, int in_skill_id) {
    owner = &in_owner;
    owner_state_machine =
        Ref<PawnActionStateMachine>(in_owner.state_machine).As<BattlePawnActionStateMachine>();
    skill_id = in_skill_id;
}

BattleController& SkillBase::controller() const { return *owner_state_machine->battle_controller; }

ActiveSkill::ActiveSkill() = default;
ActiveSkill::~ActiveSkill() = default;

void ActiveSkill::Init(PawnObject& in_owner, GameSkillParameter in_skill_parameter, SkillScripts in_scripts) {
    if (!in_skill_parameter.skill_master_data)
        throw Error("GameActiveSkillParameter.skill_master_data == null {}", in_skill_parameter.skill_id);
    skill_parameter_ = std::move(in_skill_parameter);
    // Read the id from skill_parameter_, because in_skill_parameter has been moved from.
    SetOwner(in_owner, skill_parameter_.skill_id);
    // This is only logged, because Enter can handle a skill without layers.
    if (in_scripts.empty()) log::Error("Init in_state == null{}", skill_id);
    for (const auto& script : in_scripts)
        layers_.push_back(Make<SkillLayer>(*this, script));
    for (int cutIn : skill_cutIn_id_list)
        BattleManager::instance()->battle_data_assessor->LoadSkillCutInCamera(cutIn);
}

void ActiveSkill::OnDestroyed() {
    for (const auto& effect : exit_clear_skill_effect_list)
        effect->remove_flag = true;
    // An entry may have no object, because GetParticle adds the entry before it knows whether the
    // asset is loaded.
    for (auto& [key, particle] : particle_list)
        if (particle.obj) SceneObject::Remove(particle.obj.Get());
    particle_list.clear();
    layers_.clear();
}

// Cooldown

void ActiveSkill::BattleStart() { max_cool_time = currnet_cool_time = skill_parameter_.GetCastTime(); }

// Goes from 1 at the start of the cooldown towards 0; for example, 2.5 of 10 seconds gives 0.25.
// The last step of CoolTimeUpdate can take the time below 0, which makes the ratio slightly
// negative.
float ActiveSkill::GetCoolTimeRatio() const {
    return max_cool_time <= 0 ? 0 : currnet_cool_time / max_cool_time;
}

void ActiveSkill::CoolTimeUpdate(float in_delta_time) {
    if (currnet_cool_time >= 0) currnet_cool_time -= in_delta_time;
}

bool ActiveSkill::IsReceptionCommand() const {
    const float now = owner_state_machine->GetCurrentNormalizedTime();
    return now >= input_possible_normalized_time && now <= input_max_possible_normalized_time;
}

// Using the skill

void ActiveSkill::Enter() {
    current_time_ = 0;
    is_skill_end = false;
    next_cut_in = next_grapple_damage = 0;
    attack_category = AttackColliderParameter::Category::Flinch;
    has_struck = is_attack_hit = false;
    hitbattle_controller_list.clear();
    for (auto& layer : layers_)
        layer->Enter();
    // A skill without layers plays no animation, so report its end at once.
    if (layers_.empty()) owner_state_machine->battle_anim_end();
    // RemoveCollider clears this callback, so it must be set again for each use.
    if (GetFirstColliderData())
        owner_state_machine->attack_collider->SetHitCallback({this, &ActiveSkill::Attack});
    // The cooldown runs from the start of the use, not from its end, and replaces whatever time
    // was left.
    max_cool_time = currnet_cool_time = skill_parameter_.GetCoolTime();
    AddExitClearStatusEffectList(
        GiveEffects(skill_parameter_.GetSkillEffectList(SkillEffectTiming::Use), nullptr, true));
    if (auto battle = BattleManager::instance())
        battle->AddSkillNum(owner_state_machine->owner_object_group,
                            owner_state_machine->battle_compoment->GetBattleParameter()->style_id,
                            SkillType(master().skill_type));
}

void ActiveSkill::Update(float in_delta_time) {
    // At a hit stop value of 0.5, a frame of 0.1 seconds adds 0.05, so the skill's clock slows
    // down with its owner.
    current_time_ += owner->GetHitStopVelue() * in_delta_time;
    for (size_t i = 0; i < layers_.size(); ++i)
        layers_[i]->Update();
}

void ActiveSkill::Exit() {
    RemoveCollider();
    // Must come before the list is cleared, because the first controller in it is the target; if
    // the list is empty, the target is null. These effects aren't put in
    // exit_clear_skill_effect_list, so the removal below doesn't touch them.
    GiveEffects(skill_parameter_.GetSkillEffectList(SkillEffectTiming::UseAfter),
                hitbattle_controller_list.empty() ? nullptr : hitbattle_controller_list.front());
    hitbattle_controller_list.clear();
    // Restores damege_flag only if invincible_active was set, and the exchange keeps a second Exit
    // from doing so again.
    if (std::exchange(invincible_active, false)) owner_state_machine->battle_compoment->damege_flag = true;
    hit_stop_time = {};
    for (const auto& effect : std::exchange(exit_clear_skill_effect_list, {}))
        effect->remove_flag = true;
    for (auto& layer : layers_)
        layer->Exit();
    controller().ResetOccurConditionData();
    grapple_action = nullptr;
    // The particles are hidden and not removed, so that GetParticle can return the same objects in
    // the next use.
    for (auto& [key, particle] : particle_list)
        if (!particle.IsManualHiden()) particle.SetActive(false);
}

// Ends the cooldown for a skill that could strike but hasn't, unless it gives an effect that
// outlasts it. A skill without a collider gets no refund.
void ActiveSkill::RefundCooldown() {
    // Effects that end with the skill only strengthen its hits, so they have been of no use yet.
    const auto gives = [this](SkillEffectTiming when) {
        return std::ranges::any_of(skill_parameter_.GetSkillEffectList(when), [](const auto& effect) {
            return effect->occurType != int(SkillEffectOccurType::Occurring);
        });
    };
    if (has_struck || !GetFirstColliderData()) return;
    if (!gives(SkillEffectTiming::Use) && !gives(SkillEffectTiming::UseAfter)) currnet_cool_time = 0;
}

void ActiveSkill::Finish() {
    is_skill_end = true;
    for (auto& layer : layers_)
        layer->Finish();
    RemoveCollider();
}

// Also true without layers. Asks the layers and not is_skill_end, which Finish sets.
bool ActiveSkill::IsEnd() const {
    return std::ranges::all_of(layers_, [](auto& layer) { return layer->is_finish(); });
}

// True while a collider is out, or if a layer still has a strike to come.
bool ActiveSkill::HasStrikesLeft() const {
    const auto& volume = owner_state_machine->attack_collider;
    return (volume && volume->GetCollider()) ||
           std::ranges::any_of(layers_, [](auto& layer) { return layer->WillStrike(); });
}

void ActiveSkill::RemoveCollider() {
    const auto& volume = owner_state_machine->attack_collider;
    if (!volume) return;
    volume->SetHitCallback(nullptr);
    volume->DestoryCollider();
}

// Assets that must be loaded before the battle

static void AddNew(std::vector<std::string>& names, const std::string& name) {
    if (!name.empty() && std::ranges::find(names, name) == names.end()) names.push_back(name);
}

std::vector<std::string> ActiveSkill::GetLoadSoundList() const {
    std::vector<std::string> names;
    for (auto& layer : layers_)
        for (const std::string& name : layer->GetLoaSoundNameList())
            AddNew(names, name);
    return names;
}

std::vector<std::string> ActiveSkill::GetLoadAnimList() const {
    std::vector<std::string> names;
    for (auto& layer : layers_) {
        for (const auto& anim : layer->GetBattleAnimDataList()) {
            AddNew(names, anim.attack_st);
            AddNew(names, anim.attack_ed);
        }
    }
    AddNew(names, attack_miss_anim_name);
    return names;
}

// Unlike the names above, these ids may repeat.
std::vector<int> ActiveSkill::GetLoadDamageAnimGroupList() const {
    std::vector<int> groups;
    for (auto& layer : layers_)
        for (const auto& anim : layer->GetBattleAnimDataList())
            groups.push_back(anim.damage_anim_group_id);
    if (throw_tech_setting) groups.push_back(throw_tech_setting->id);
    for (const DeadDamageAnimData& death : dead_damage_anim_data_list)
        groups.push_back(death.damage_anim_group_id);
    return groups;
}

std::string ActiveSkill::GetVoiceAddressableName() const {
    for (auto& layer : layers_)
        if (std::string name = layer->GetVoiceAddressableName(); !name.empty()) return name;
    return "";
}

std::optional<AttackCollider::ColliderData> ActiveSkill::GetFirstColliderData() const {
    for (auto& layer : layers_)
        if (auto volume = layer->GetFirstColliderData()) return volume;
    return {};
}

// Cut-ins and effects

void ActiveSkill::SetCutInSkipFlag(const std::string& in_cut_in_image) {
    const bool hasImage = !in_cut_in_image.empty() && in_cut_in_image != "none";
    const int first = skill_cutIn_id_list.empty() ? -1 : skill_cutIn_id_list.front();
    // The cut is skipped only if both are missing: an image, and a cut-in camera for the first id,
    // or for -1 if the list is empty.
    skip_not_play_cut =
        !hasImage && !BattleManager::instance()->battle_data_assessor->IsSkillCutInCamera(first);
}

// With the ids 7 and 9, successive calls return 7, 9 and then 0, until Enter resets next_cut_in.
int ActiveSkill::GetCutInID() {
    return next_cut_in < skill_cutIn_id_list.size() ? skill_cutIn_id_list[next_cut_in++] : 0;
}

void ActiveSkill::StopEffect() {
    for (auto& [key, particle] : particle_list)
        particle.SetActive(false);
}

SkillParticleData* ActiveSkill::GetParticle(const std::string& in_key,
                                            const std::string& in_addressable_name) {
    // An object that exists under this key is returned even if in_addressable_name differs. If the
    // asset isn't loaded, the entry stays empty and a later call tries again.
    SkillParticleData& particle = particle_list[in_key];
    if (particle.obj) return &particle;
    const auto loaded = particle_handle_list.find(in_addressable_name);
    if (loaded == particle_handle_list.end() || loaded->second.Status() != LoadStatus::Succeeded)
        return nullptr;
    particle = SkillParticleData(loaded->second.Result()->Instantiate(*owner->object().scene()));
    return &particle;
}

void ActiveSkill::HideParticle(const std::string& in_key) {
    // Uses find, because operator[] would add an empty entry for an unknown key.
    if (auto particle = particle_list.find(in_key); particle != particle_list.end())
        particle->second.SetActive(false);
}

// Status effects

void ActiveSkill::AddExitClearStatusEffectList(const std::vector<std::shared_ptr<StatusEffect>>& in_effects) {
    // Keeps only effects of type Occurring, which Exit then flags for removal. The others outlast
    // the use.
    std::ranges::copy_if(in_effects, std::back_inserter(exit_clear_skill_effect_list),
                         [](const auto& effect) {
                             return effect->master_data->occurType == int(SkillEffectOccurType::Occurring);
                         });
}

SkillUtility::Effects ActiveSkill::GiveEffects(const MasterRows<SkillEffectMasterData>& in_rows,
                                               const Ref<BattleController>& in_target, bool is_hidden) {
    const auto effects = SkillUtility::CreateStatusEffectList(controller(), in_rows, skill_parameter_.level);
    if (effects.empty()) return {};
    return SkillUtility::AddStatusEffect(&controller(), effects, in_target,
                                         is_hidden ? int(SkillEffectOccurType::Occurring) : -1);
}

}
