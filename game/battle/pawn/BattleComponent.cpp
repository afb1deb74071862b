/*
 * Links a character in the scene to its BattleParameter and its BattleController, and carries out
 * the hits it takes. OnTriggerEnter works out where a hit landed and hands the controller to the
 * attack; Damage then lowers HP or the guard gauge, fills other gauges and reports the result.
 * PlayableUpdate advances the timers of status effects, recovery, fear and anger.
 * SetBattleParameter or CreateBattleParameter must run before the character can fight, and
 * OnRemove drops the parameter again.
 */
#include "game/battle/pawn/BattleComponent.h"

#include "engine/core/Random.h"
#include "game/battle/control/BattleController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/AttackCollider.h"
#include "game/battle/pawn/BattleActionData.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/OccurCondition.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/skill/SkillUtility.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/BattlePower.h"
#include "game/platform/GameDefine.h"

namespace solvane {

using skill::SkillEffectCondition;
using GuardStatusType = BattleParameter::GuardStatusType;

BattleComponent::BattleComponent() : particles(Make<BattlePawnParticleData>()) {}
BattleComponent::~BattleComponent() = default;

// Battle state

void BattleComponent::SetBattleParameter(BattleController& in_owner_controller,
                                         std::shared_ptr<BattleParameter> in_battle_parameter) {
    battle_parameter = std::move(in_battle_parameter);
    Initialize(in_owner_controller);
}

Task<> BattleComponent::CreateBattleParameter(Ref<BattleController> in_owner_controller,
                                              BattleStatus in_status, int in_dynamic_id,
                                              Character in_character,
                                              MasterRows<SkillSetMasterData> active_skill_group,
                                              MasterRows<SkillSetMasterData> passive_skill_group) {
    dynamic_id = in_dynamic_id;
    auto parameter = std::make_shared<BattleParameter>(in_status);
    parameter->style_master_data = in_character.style;
    parameter->character_master_data = in_character.character;
    parameter->another_character_master_data = in_character.another_character;
    // Comes before the wait, so that controller and parameter are already linked when the skill
    // list is refreshed. The arguments are taken by value because the coroutine may still need
    // them after a pause.
    SetBattleParameter(*in_owner_controller, std::move(parameter));
    co_await in_owner_controller->RefreshSkilllist(active_skill_group, passive_skill_group);
}

void BattleComponent::Initialize(BattleController& in_owner_controller) {
    // Must be first: the steps below use controller, and IsBattle would answer false while it is
    // null.
    ChangeController(in_owner_controller);
    // Don't replace an aura whose particle effect has been loaded. In a new Aura `is_particle_load` is false,
    // so AuraUpdate could not hide the effect.
    if (!super_armor_aura.is_particle_load) super_armor_aura = FindAura(StatusEffectType::SuperArmor);
    if (!invincible_aura.is_particle_load) invincible_aura = FindAura(StatusEffectType::Invincible);
    TakeOverStatusEffects();
    battle_parameter->CashParameterCalculation();
    battle_parameter->Reset();
    controller->CashBuffDirectionLevel();
    FillChargeTables();
}

// Replaces the status effects in `battle_parameter` with copies that belong to this component. Outside of
// battles, drops effects that last only for a battle.
void BattleComponent::TakeOverStatusEffects() {
    // Empties the list before the loop, so that the loop doesn't walk through the vector to which
    // it adds the copies.
    auto earlier = std::exchange(battle_parameter->status_effects, {});
    for (auto& effect : earlier) {
        if (effect->remove_flag || (effect->is_battle_only && !IsBattle())) continue;
        auto copy = skill::SkillUtility::CreateStatusEffect(*effect);
        // The new owner has to be set on the copy, as the effect may have belonged to another
        // component until now.
        copy->owner = this;
        controller->AddStatusEffectIcon(copy->status_effect_type, copy->master_data->effectValue);
        battle_parameter->status_effects.push_back(std::move(copy));
    }
}

void BattleComponent::FillChargeTables() {
    const auto& style = battle_parameter->style_master_data;
    auto master = MasterDataAccessor::instance();
    // Relies on SkillType having consecutive values from None to CharaChangeOut, both included. A
    // type outside this range gets no entry here. A character without a style uses style type 0.
    for (int type = int(SkillType::None); type <= int(SkillType::CharaChangeOut); ++type) {
        auto [special, team] = master->GetCharacterSpecialChargeValue(style ? style->style_type : 0, type);
        battle_parameter->special_gauge_charge_value_dic[type] = special;
        battle_parameter->team_attack_gauge_charge_value_dic[type] = team;
    }
}

void BattleComponent::ChangeController(BattleController& in_owner_controller) {
    // The link goes both ways, so both ends are set together.
    controller = &in_owner_controller;
    controller->battle_component = this;
}

void BattleComponent::ClearAllSkill() {
    battle_parameter->skills->clear();
    battle_parameter->ability_skills->clear();
}

void BattleComponent::SetActiveSkillList(const MasterRows<SkillSetMasterData>& skill_list) {
    // Adds to the list without clearing it. Call ClearAllSkill first when the skills are to be
    // replaced.
    for (auto row : skill_list)
        battle_parameter->skills->emplace_back(row->skillId);
}

void BattleComponent::SetPassiveSkillList(const MasterRows<SkillSetMasterData>& skill_list) {
    for (auto row : skill_list)
        battle_parameter->ability_skills->emplace_back(row->skillId, 1);
}

bool BattleComponent::IsBattle() const { return controller && controller->IsBattle(); }
void BattleComponent::SkillCoolTimeGain(float in_param) { controller->SkillCoolTimeGain(in_param); }
void BattleComponent::SkillCoolTimeFall(float in_param) { controller->SkillCoolTimeFall(in_param); }

// Hits that the character takes

void BattleComponent::OnTriggerEnter(Collider& other) {
    // AttackCollider::OnCreate sets this tag, so other triggers are sorted out before the
    // component lookup.
    if (other.object().tag != GameDefine::ATTACK_TAG) return;
    const auto attack = other.object().Get<AttackCollider>();
    if (!attack || !controller) return;
    // Comes before the callback, because Damage reads hit_pos and hit_rotation.
    PlaceHit(*attack, other);
    attack->Hit(controller);
}

void BattleComponent::PlaceHit(const AttackCollider& attack, const Collider& volume) {
    hit_pos = volume.ClosestPointOnBounds(transform().Position());
    hit_rotation = {1, 0, 0, 0};
    if (const auto& limb = attack.GetAttachTransform()) {
        // The height comes from the limb and must be set before the direction is calculated. If
        // the volume was created at (0, 1, 0), the nearest point is (0, 0, 2) and the limb is now
        // at height 1.4, the hit lies at (0, 1.4, 2) and its direction is (0, 0.4, 2). Without a
        // limb the rotation stays neutral.
        hit_pos.y = limb->transform.Position().y;
        hit_rotation = LookRotation(hit_pos - attack.attached_pos);
    }
}

glm::quat BattleComponent::GetHitparticleRotation(const AttackColliderParameter& hit) const {
    using Type = AttackColliderParameter::RotationType;
    switch (hit.hit_effect_rotation_type) {
    case Type::Auto:
        return hit_rotation;
    case Type::Add:
        // The right-hand rotation is applied first, so the extra turn is relative to the direction
        // of the hit. Swapping the two would turn the effect about the world's axes.
        return hit_rotation * hit.hit_effect_rotation;
    case Type::Set:
        return transform().Rotation() * hit.hit_effect_rotation;
    default:
        return {1, 0, 0, 0};
    }
}

// Returns false if the character can't be damaged now, and true once the hit has been processed,
// even if just the guard gauge was lowered.
bool BattleComponent::Damage(const AttackColliderParameter& attack_parameter) {
    if (!IsDamage()) return false;
    // From here on hit_rotation holds the rotation of the particle effect; PlaceHit sets it anew
    // at the next contact.
    hit_rotation = GetHitparticleRotation(attack_parameter);
    // Kept from before the damage, for the pinch check at the end.
    const float ratio = battle_parameter->GetHpRatio();
    Damage({.damage = attack_parameter.damage,
            .damage_num_type = attack_parameter.damage_num_type,
            .attack_type = attack_parameter.skill_type,
            .effect_id = attack_parameter.hit_effect_id,
            .hit_se_id = attack_parameter.hit_se_id,
            .hit_voice_id = attack_parameter.hit_voice_id,
            .hit_position = hit_pos,
            .min_hp = safety_hp,
            .is_guard_break = attack_parameter.is_guard_break});

    const std::string& tag = object().tag;
    const auto& attacker = attack_parameter.attaker;
    if (auto battle = BattleManager::instance()) {
        // Both reports receive the full damage of the attack, even if a lower limit or the guard
        // kept HP from falling that far. The second is credited to the opposing group, with style
        // 0 if the attacker is unknown.
        battle->AddDamageReport(battle_parameter, Battle::BattleUtility::GetObjectGroupType(tag),
                                battle_parameter->style_id, attack_parameter.damage);
        battle->AddSkillDamageReport(Battle::BattleUtility::GetEnemyObjectGroupType(tag),
                                     attacker ? attacker->style_id : 0,
                                     SkillType(attack_parameter.skill_type), attack_parameter.damage);
    }
    controller->SetOccurConditionData(SkillEffectCondition::EnemyDamage, 1);
    const auto styleOf = [](const auto& parameter) {
        return parameter && parameter->style_master_data ? parameter->style_master_data->style_type : 0;
    };
    // Seen from the victim: its own style is the first argument.
    const Compatibility compatibility =
        SystemUtility::StyleCompatibility(styleOf(battle_parameter), styleOf(attacker));
    if (compatibility == Compatibility::DisAdvantage)
        controller->SetOccurConditionData(SkillEffectCondition::DisAdvantageEnemyDamage, 1);
    if (compatibility == Compatibility::Advantage)
        controller->SetOccurConditionData(SkillEffectCondition::AdvantageEnemyDamage, 1);

    // Ends the hit here, so a dead character neither gets angry nor calls out.
    if (battle_parameter->IsDead()) {
        controller->Dead();
        controller->dead_hp_memory_hide();
        return true;
    }
    // HP below 1 is handled separately from IsDead. Anger is tried only while HP is left.
    if (battle_parameter->current_hp() < 1)
        controller->DisappearedHp();
    else if (AngerCheck(Battle::AngerCheck::CheckType::HPRatio))
        controller->AddAngerOverrideOrder();
    constexpr float pinch = 0.3f;
    // True only for the hit that crosses the limit: a fall from 0.35 to 0.25 plays the voice, a
    // further fall to 0.2 doesn't. After healing to 0.3 or more it can play again.
    if (ratio >= pinch && battle_parameter->GetHpRatio() < pinch)
        controller->PlayVoice(BattleReactionVoiceType::Pinch);
    return true;
}

// Applies a change from a hit or a status effect. Negative damage heals. Guard-breaking hits go to
// the guard gauge, others to HP, and the character's state before the change decides which steps
// follow.
void BattleComponent::Damage(const Change& change) {
    const bool wasDead = battle_parameter->IsDead();
    if (change.is_guard_break && !wasDead) GuardDamage(change.damage);

    const bool isStatus = change.damage_num_type == DamageNumberType::HPHeel ||
                          change.damage_num_type == DamageNumberType::Injured;
    const bool isShown = controller->IsAuthorityFlag(BattleController::Staging);
    // Without the Staging flag the amount goes to the controller instead of being displayed, as a
    // positive number together with the kind of status effect.
    if (isShown)
        ShowDamage(change);
    else
        controller->RearGuardStatusEffectDamage(
            change.damage_num_type == DamageNumberType::Injured  ? StatusEffectType::Injured
            : change.damage_num_type == DamageNumberType::HPHeel ? StatusEffectType::HPHealAttackRatio
                                                                 : StatusEffectType::None,
            std::abs(change.damage));

    if (!wasDead && !change.is_guard_break) {
        ChangeHp(change);
    } else if (!battle_parameter->IsDead()) {
        // A guard-breaking hit on a living character ends here. HP didn't change, so there is
        // nothing to win back, and the hit counter and the special and team gauges stay as they
        // are.
        battle_parameter->auto_recovery_hp = 0;
        return;
    }
    if (change.attack_type == 0) ++normal_attack_damage_count;
    // Displayed healing and injury damage change HP but fill no gauge and set no recovery goal.
    if (isStatus && isShown) return;
    if (!wasDead) GainGauges(change.damage);
    // Calculated in 64 bits, as damage times percentage could overflow an int. With 105 damage, 90
    // percent and 400 HP left, 94.5 is rounded up to 95 and the goal is 495. Healing gives a goal
    // no higher than the current HP, which RecoverHp doesn't follow.
    const int64_t recoverable =
        int64_t(change.damage) * controller->GetBattleActionData()->damage_recovery_ratio;
    battle_parameter->auto_recovery_hp =
        battle_parameter->current_hp() + int(std::ceil(float(recoverable) / 100));
    if (battle_parameter->is_guard) {
        controller->SetOccurConditionData(SkillEffectCondition::AttackGuard, 1);
        controller->guard_damage();
    }
}

void BattleComponent::GuardDamage(int damage) {
    float& gauge = battle_parameter->current_guard_gauge;
    // Stops at 0: a gauge of 100 hit for 130 ends at 0, not -30, and the guard then counts as
    // broken.
    gauge = std::clamp(gauge - float(damage), 0.0f, battle_parameter->GetMaxGuardGaugeBuffContainValue());
    controller->GuardGaugeDamage(controller->GetSkillCoolTimeRatio(SkillType::Guard));
    if (gauge <= 0) battle_parameter->guard_status_type = GuardStatusType::Break;
}

void BattleComponent::ChangeHp(const Change& change) {
    const int64_t left = int64_t(battle_parameter->current_hp()) - change.damage;
    const int64_t max = battle_parameter->GetMaxHpBuffContainValue();
    // The lower limit is checked first and wins over the maximum. With 50 HP, 80 damage and a
    // limit of 1, -30 becomes 1. With 950 HP, -100 damage and a maximum of 1000, 1050 becomes
    // 1000. The 64-bit values keep large amounts from wrapping round.
    battle_parameter->SetCurrentHp(int(left < change.min_hp ? change.min_hp : std::min(left, max)));
}

void BattleComponent::GainGauges(int damage) {
    const bool isGuard = battle_parameter->is_guard;
    const int kind = int(isGuard ? SkillType::Guard : SkillType::None);
    // A guarded hit fills the special gauge even with 0 damage, an unguarded one only if it hurts.
    // The team gauge is filled in both cases, and fear grows only from unguarded damage.
    if (isGuard || damage > 0) AddSpecialGauge(battle_parameter->GetSpecialGaugeGainBuffContainValue(kind));
    controller->AddTeamAttackGauge(battle_parameter->GetTeamAttackGaugeGainBuffContainValue(kind));
    if (!isGuard && damage > 0) battle_parameter->fear_value += controller->GetBattleActionData()->add_fear;
}

void BattleComponent::AddSpecialGauge(int in_value) {
    // Without a character row the maximum is 0, which empties the gauge.
    const int max = battle_parameter->character_master_data ? battle_parameter->GetMaxSpecialGauge() : 0;
    battle_parameter->special_gauge = std::clamp(battle_parameter->special_gauge + in_value, 0, max);
}

bool BattleComponent::IsDamage() const {
    // Each of these conditions alone blocks a hit. The null check comes first, as the parameter is
    // missing before setup and after OnRemove.
    return battle_parameter && !battle_parameter->IsInvincible() && damege_flag && !system_invincible_flag &&
           !debug_invincible_flag;
}

bool BattleComponent::IsKnockBack(float knock_back) const {
    // A force equal to the resistance doesn't push the character; it must be greater.
    return float(battle_parameter->GetResistKnockbackBuffContainValue()) < knock_back;
}

bool BattleComponent::IsGuardBreak() const {
    return battle_parameter->guard_status_type == GuardStatusType::Break;
}

// Anger

bool BattleComponent::AngerCheck(Battle::AngerCheck::CheckType in_check_type) const {
    using Type = Battle::AngerCheck::CheckType;
    // These two checks depend on the HP gauge in use, so with current_hp_gauge 3 they ask for
    // index 2. Other checks use index 0.
    const bool byGauge = in_check_type == Type::HPGaugeLost || in_check_type == Type::HPRatio;
    return AngerCheck(in_check_type, byGauge ? battle_parameter->current_hp_gauge - 1 : 0);
}

bool BattleComponent::AngerCheck(Battle::AngerCheck::CheckType in_check_type, int in_index) const {
    // No new anger while the cool time runs or while the Anger condition is still set.
    if (!anger_check_data || anger_cool_time > 0) return false;
    if (controller->GetOccurConditionData(SkillEffectCondition::Anger) > 0) return false;
    const float probability =
        anger_check_data->GetProbability(in_check_type, in_index, battle_parameter->GetHpRatio());
    // A probability of 0.3 succeeds in about 30 percent of the calls. The first test is needed
    // because the random number can be exactly 0, which would let a probability of 0 succeed.
    return probability > 0 && probability >= Random::Range(0.0f, 1.0f);
}

void BattleComponent::RecoverAnger(float in_delta_time) {
    // Both timers sink just below 0 and then rest there.
    if (anger_current_time >= 0) anger_current_time -= in_delta_time;
    if (anger_cool_time >= 0) anger_cool_time -= in_delta_time;
}

// Updates in every frame

void BattleComponent::PlayableUpdate(float in_delta_time) {
    if (!battle_parameter) return;
    // In a frozen world the effects are still updated, but no time passes for them. The timers
    // below keep running.
    StatusEffectUpdate(is_world_frozen ? 0 : in_delta_time);
    if (current_normal_attack_damage_reset_time > 0) {
        current_normal_attack_damage_reset_time -= in_delta_time;
        // Happens once per countdown, since the outer check fails as soon as the time is used up.
        if (current_normal_attack_damage_reset_time <= 0) ResetNormalAttackDamageCount();
    }
    if (!controller->IsAuthorityFlag(BattleController::Staging)) RecoverHp(in_delta_time);
    // True in every frame without anger, not just when anger ends, so EndAngerEffect has to cope
    // with repeated calls.
    if (anger_current_time <= 0 || battle_parameter->IsDead()) {
        EndAngerEffect();
        controller->SetOccurConditionData(SkillEffectCondition::Anger, 0);
    }
    const GuardStatusType guard = battle_parameter->guard_status_type;
    // The condition stays set while the guard is broken and is cleared once the status is back to
    // None or Guard.
    if (guard == GuardStatusType::None || guard == GuardStatusType::Guard)
        controller->SetOccurConditionData(SkillEffectCondition::GuardBreak, 0);
    RecoverFear(in_delta_time);
    // Runs after the anger check above, so anger whose time runs out in this frame ends in the
    // next one.
    RecoverAnger(in_delta_time);
}

// Restores part of the last hit's damage: raises the HP step by step to `auto_recovery_hp`. Only called for
// party members in reserve, who aren't fighting at the moment.
void BattleComponent::RecoverHp(float in_delta_time) {
    int& goal = battle_parameter->auto_recovery_hp;
    if (goal < 1) return;
    if (battle_parameter->IsDead() || battle_parameter->current_hp() >= goal) {
        // A goal of 0 means that nothing is left to recover. It is cleared on death too, so
        // recovery can't bring a character back.
        goal = 0;
        return;
    }
    const BattleActionData& data = *controller->GetBattleActionData();
    current_auto_recovery_time += in_delta_time;
    if (current_auto_recovery_time <= data.auto_recovery_Interval) return;
    // Starts again from 0; time beyond the interval isn't carried over to the next step.
    current_auto_recovery_time = 0;
    const int max = battle_parameter->GetMaxHpBuffContainValue();
    // Rounded up, so that even a small maximum gives at least 1 HP with a positive ratio. A
    // maximum of 1010 at 5 percent gives 50.5, so 51.
    const int step = int(std::ceil(float(max) * float(data.auto_recovery_ratio) / 100));
    battle_parameter->SetCurrentHp(std::clamp(battle_parameter->current_hp() + step, 0, max));
}

void BattleComponent::RecoverFear(float in_delta_time) {
    if (battle_parameter->fear_value < 1) {
        // Resets the wait, so that the next fear isn't reduced early by time left from before.
        current_recovery_fear_time = 0;
        return;
    }
    const BattleActionData& data = *controller->GetBattleActionData();
    // The frame that passes the interval only adds time; fear falls in the frame after it.
    if (current_recovery_fear_time <= data.recovery_fear_interval) {
        current_recovery_fear_time += in_delta_time;
        return;
    }
    current_recovery_fear_time = 0;
    battle_parameter->fear_value = std::max(0, battle_parameter->fear_value - data.recovery_fear);
}

void BattleComponent::OnRemove() {
    particles = nullptr;
    // The parameter is shared and can outlive this component, so the resistance is reset before
    // the reference is dropped.
    if (battle_parameter) battle_parameter->status.resist_knockback = 0;
    for (auto& effect : {guard_obj, guard_Break_obj})
        if (effect) SceneObject::Remove(effect.Get());
    // With the parameter gone, PlayableUpdate returns at once and IsDamage answers false, so late
    // calls do nothing.
    battle_parameter = nullptr;
}

}
