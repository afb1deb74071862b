/*
 * Takes a touch from the attack collider through choosing the opponent, describing the hit,
 * dealing the damage and playing the reaction. `Attack` starts this chain and packs the hit into
 * an `AttackColliderParameter`. Most skill types continue straight into `NormalAttack`, while a
 * grapple stores `grapple_action`, so that a later script step starts the hold and each of its
 * hits comes back through `GrappleDamage`. Both paths meet in `Damage`, which asks
 * `NetworkUtility` whether this client may apply the hit. They share `hitbattle_controller_list`
 * against repeated hits, `grapple_victim` for the held opponent, and the hit stop and camera shake
 * settings that the next successful damage uses.
 */
#include "engine/core/Random.h"
#include "game/battle/control/EnemyController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/AttackCollider.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/skill/ActiveSkill.h"
#include "game/battle/skill/DamageFormula.h"
#include "game/battle/skill/SkillUtility.h"
#include "game/data/master/CharacterRows.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/multiplayer/core/NetworkUtility.h"
#include "game/platform/BattlePower.h"
#include "game/platform/GameDefine.h"

// Handles a hit, from the moment when the attack collider touches a character to that character's reaction.
namespace solvane::skill {

using Category = AttackColliderParameter::Category;
using GuardStatusType = BattleParameter::GuardStatusType;

static const Ref<BattleDataAssessor>& Data() { return BattleManager::instance()->battle_data_assessor; }

static bool IsType(const SkillMasterData& master, SkillType type) { return master.skill_type == int(type); }

// The rotation with which `from` looks at `to`. Two characters at the same position give no
// direction, so `from` then keeps its current rotation.
static glm::quat Facing(const PawnObject& from, const PawnObject& to) {
    const glm::vec3 way = to.transform().Position() - from.transform().Position();
    return way == glm::vec3(0) ? from.transform().Rotation() : LookRotation(way);
}

// Targets

bool ActiveSkill::IsTarget(const BattleController& target) const {
    // Only a trample can hit a character that is lying down.
    if (target.IsDown() && !IsType(master(), SkillType::Trample)) return false;
    // Without a wide range, the first recorded hit uses up the skill: from then on every character
    // is refused, not just the one already hit.
    if (master().wide_range == 0 && !hitbattle_controller_list.empty()) return false;
    // With a wide range, each opponent is hit at most once while it stays in the list. After hits
    // on A and B, another touch of A is refused, but C is still accepted.
    return std::ranges::none_of(hitbattle_controller_list, [&](auto& hit) { return hit.Get() == &target; });
}

// Returns the character to hit when the collider has touched `touched`. A skill without a wide range hits
// only one of the characters that it touches: the owner's target if possible, otherwise the nearest.
Ref<BattleController> ActiveSkill::FindIntendedTarget(Ref<BattleController> touched) const {
    // `touched` must have passed `IsTarget` already, because only the other candidates are checked
    // here.
    if (master().wide_range != 0) return touched;
    // The owner's target gets -1, which is below any real distance, so it wins wherever it stands.
    // With the target 3 units away and another fighter at 1.5, the comparison is -1 against 1.5
    // and the target is chosen.
    const auto distance = [this](const Ref<BattleController>& fighter) {
        if (fighter->GetOwner() == controller().GetTargetObj()) return -1.0f;
        return glm::distance(fighter->GetPawnTransform()->Position(), owner->transform().Position());
    };
    // `touched` holds the best candidate so far, and each further fighter is compared with it. On
    // equal distances the earlier one stays.
    for (const Ref<BattleController>& other : owner_state_machine->attack_collider->TouchedFighters())
        if (other->GetBattleParameter() && IsTarget(*other) && distance(other) < distance(touched))
            touched = other;
    return touched;
}

// The order matters: the opponent is recorded and its guard settled before the hit is calculated,
// and the hit is calculated before the skill's hit effects are given.
void ActiveSkill::Attack(Ref<BattleController> in_hit_controller) {
    if (!in_hit_controller || !in_hit_controller->GetBattleParameter() || !IsTarget(*in_hit_controller))
        return;
    // The collider reported a different character, so the hit first has to be placed on the one
    // that was chosen instead.
    if (const auto meant = FindIntendedTarget(in_hit_controller); meant != in_hit_controller) {
        const AttackCollider& attack = *owner_state_machine->attack_collider;
        meant->battle_component->PlaceHit(attack, *attack.GetCollider());
        in_hit_controller = meant;
    }
    BattleController& target = *in_hit_controller;
    BattleParameter& victim = *target.GetBattleParameter();
    if (!IsType(master(), SkillType::Trample) && victim.IsSwoon())
        target.battle_component->DeleteSwoonStatusEffect();
    // Recorded before any damage is dealt, so the opponent counts as hit even if `Damage` later
    // refuses the hit.
    hitbattle_controller_list.push_back(in_hit_controller);
    // A guard doesn't protect from attacks from behind.
    if (victim.is_guard &&
        !Battle::BattleUtility::IsRotation(*owner, *target.GetOwner(), float(victim.GetGuardBackAngle())))
        target.GuardCancel();
    // Calculated after the possible `GuardCancel`, because the minimum damage and the damage
    // formulas look at the victim's state. An attack from behind thus isn't treated as a guarded
    // one.
    const AttackColliderParameter hit = CreateAttackParameter(target);
    is_attack_hit = true;
    controller().hit_controller = in_hit_controller;
    NoticeHit(target);
    // The damage in `hit` is already fixed, so effects given here don't change its calculation.
    // The new effects are remembered for removal when the skill exits.
    AddExitClearStatusEffectList(
        GiveEffects(skill_parameter_.GetSkillEffectList(SkillEffectTiming::Hit), in_hit_controller));
    // The callback runs after this method has returned, so it captures the controller and the hit
    // by value. Until then the opponent has been hit, but has neither taken damage nor been
    // grabbed.
    if (IsType(master(), SkillType::Grapple))
        grapple_action = {this, [this, in_hit_controller, hit] { GrappleAttack(in_hit_controller, hit); }};
    else
        NormalAttack(in_hit_controller, hit);
}

// Describes the hit without changing the victim. The result is a copy that each later step can
// adjust, for example when `Damage` clamps the number.
AttackColliderParameter ActiveSkill::CreateAttackParameter(const BattleController& target) const {
    using Number = DamageNumberType;
    const auto& attacker = owner_state_machine->battle_compoment->GetBattleParameter();
    const BattleParameter& victim = *target.GetBattleParameter();
    // A guarded hit may go down to 0 damage, while an unguarded one has a minimum of 1.
    AttackColliderParameter hit{.attaker = attacker,
                                .type = attack_category,
                                .damage_type = AttackColliderParameter::DamageType(master().damage_type),
                                .skill_type = master().skill_type,
                                .hit_voice_id = hit_voice_id,
                                .skill_knock_back = float(master().knock_back),
                                .damage_facial_id = damage_facial_id,
                                .min_damage = victim.is_guard ? 0 : 1};
    // A skill with guard break data uses the guard break damage if the formula yields one. It then
    // returns early, so the normal damage and the normal hit effect aren't filled in. If the
    // formula yields nothing, the hit continues as a normal one.
    if (guard_break_data) {
        if (const auto damage = SkillUtility::GetGuardBreakDamage(*attacker, victim, skill_parameter_)) {
            const bool isEnemy = owner->object().tag == GameDefine::ENEMY_TAG;
            hit.damage = *damage;
            hit.is_guard_break = true;
            hit.damage_num_type = isEnemy ? Number::EnemyGuardBreak : Number::GuardBreak;
            hit.hit_se_id = guard_break_data->hit_se_id;
            return hit;
        }
    }
    const SkillUtility::HitDamage damage = SkillUtility::GetDamage(*attacker, victim, skill_parameter_);
    hit.damage = damage.damage;
    hit.damage_num_type = damage.number;
    hit.hit_effect_id = hit_effect_parameter.effect_id;
    hit.hit_se_id = hit_effect_parameter.se_id;
    hit.hit_effect_rotation_type = hit_effect_parameter.rotation_type;
    hit.hit_effect_rotation = hit_effect_parameter.rotation;
    return hit;
}

// Records conditions that skill effects can react to. It runs before the damage, unlike
// `NoticeDamage`, which sees the victim's state afterwards.
void ActiveSkill::NoticeHit(const BattleController& target) {
    const BattleParameter& victim = *target.GetBattleParameter();
    const auto note = [this](SkillEffectCondition what) { controller().SetOccurConditionData(what, 1); };
    if (SkillUtility::GetCompatibility(*controller().GetBattleParameter(), victim) ==
        Compatibility::Advantage) {
        note(SkillEffectCondition::AdvantageAttack);
        BattleManager::instance()->SkillEffectConditionNotice(controller(),
                                                              SkillEffectCondition::AdvantageAttack);
    }
    // Any type but `Normal` notes `SkillHit`, even against a guard. A normal attack notes its
    // condition only if the victim isn't guarding, so a guarded normal attack notes neither.
    if (!IsType(master(), SkillType::Normal))
        note(SkillEffectCondition::SkillHit);
    else if (!victim.is_guard)
        note(SkillEffectCondition::AttackNoGuardHit);
    // This is the victim's HP ratio before the hit, since no damage has been dealt yet.
    controller().SetHitEnemyHpRatio(victim.GetHpRatio());
}

// Adds to both gauges once per call. A wide attack calls this for each living opponent that it
// hits, whereas a grapple calls it once when the hold starts, not for each of its hits.
void ActiveSkill::GainGauges(int skill_type) {
    const BattleParameter& attacker = *controller().GetBattleParameter();
    owner_state_machine->battle_compoment->AddSpecialGauge(
        attacker.GetSpecialGaugeGainBuffContainValue(skill_type));
    controller().AddTeamAttackGauge(attacker.GetTeamAttackGaugeGainBuffContainValue(skill_type));
}

// Damage animations, and how opponents react to hits

const DamageAnim* ActiveSkill::GetDamageAnimData(int size) const {
    // Only an exact size matches; there is no fallback to a neighbouring size. The returned
    // pointer refers into `damage_anim_data_list` and is valid only until that list changes.
    auto found = std::ranges::find(damage_anim_data_list, PawnSize(size), &DamageAnim::size);
    return found != damage_anim_data_list.end() ? &*found : nullptr;
}

// Null gives an action without clips, so callers needn't check for a missing animation. The
// reaction and the face are left for the caller to fill in.
static DamageActionData ActionOf(const DamageAnim* anim) {
    DamageActionData action;
    if (!anim) return action;
    action.damage_anim_st = Data()->GetAnimClip(anim->damage_anim_name_st);
    action.damage_anim_lp = Data()->GetAnimClip(anim->damage_anim_name_lp);
    action.damage_anim_ed = Data()->GetAnimClip(anim->damage_anim_name_ed);
    action.down_anim_lp = Data()->GetAnimClip(anim->down_anim_name_lp);
    action.down_anim_ed = Data()->GetAnimClip(anim->down_anim_name_ed);
    action.damage_anim_group_id = anim->group_id;
    return action;
}

// Picks a death animation and its move speed. Empty means that the caller keeps the reaction of
// the attack itself.
std::optional<std::pair<DamageActionData, float>> ActiveSkill::GetDeadeActionData(int victim_size) const {
    if (dead_damage_anim_data_list.empty()) return {};
    std::vector<int> weights;
    for (const DeadDamageAnimData& death : dead_damage_anim_data_list)
        weights.push_back(death.weight);
    // Play a single death animation only if a random number from 0 to 99 is at most the animation's weight.
    if (weights.size() == 1 && Random::Below(100) > weights.front()) return {};
    // With several entries, the lottery draws an index by weight, so `weights` must keep the order
    // of the list.
    const DeadDamageAnimData& death = dead_damage_anim_data_list.at(size_t(SkillUtility::Lottery(weights)));
    const auto anims = Data()->GetDamageAnimList(death.damage_anim_group_id);
    auto anim = std::ranges::find(anims, PawnSize(victim_size), &DamageAnim::size);
    // If the group has no animation for this body size, the action still carries the reaction,
    // face and group id, but has no clips and a move speed of 0.
    DamageActionData action = ActionOf(anim != anims.end() ? &*anim : nullptr);
    action.reaction = death.category;
    action.damage_face_id = death.damage_face_id;
    action.damage_anim_group_id = death.damage_anim_group_id;
    return std::pair(action, anim != anims.end() ? anim->move_speed : 0);
}

// Deals the damage first and chooses the reaction afterwards, because a deadly hit replaces the
// reaction. `hit` is a copy, since `Damage` clamps its number.
void ActiveSkill::NormalAttack(const Ref<BattleController>& target, AttackColliderParameter hit) {
    const std::shared_ptr<BattleParameter> victim = target->battle_component->GetBattleParameter();
    const DamageAnim* anim = GetDamageAnimData(victim->character_size());
    DamageActionData action = ActionOf(anim);
    action.reaction = attack_category;
    action.damage_face_id = hit.damage_facial_id;
    float move_speed = anim ? anim->move_speed : 0;
    // Must be read before `Damage`, which can break the guard. `React` compares it with the state
    // after the hit to find out whether this very hit broke the guard.
    const bool wasGuardBreak = victim->guard_status_type == GuardStatusType::Break;
    // A guarding character isn't knocked back, however strong the attack is. Only a deadly hit
    // overrides this further down.
    bool isKnockBack = !victim->is_guard && target->battle_component->IsKnockBack(hit.skill_knock_back);
    if (victim->is_guard) target->GuardDamageAssistRotation(Facing(*target->GetOwner(), *owner));
    // A character that is dead already still takes the damage, but shows no reaction to the hit.
    if (victim->IsDead()) {
        Damage(target, hit);
        return;
    }
    GainGauges(hit.skill_type);
    // The target gets the action before the damage is applied. If `Damage` then refuses the hit,
    // there is neither a reaction nor a report of a last hit.
    target->SetDamageData(action);
    if (!Damage(target, hit)) return;
    // A deadly hit always knocks back, even through a guard. The drawn death animation replaces
    // both the action and the speed, unless its category is `None`; in that case the reaction of
    // the attack stays.
    if (victim->IsDead()) {
        isKnockBack = true;
        if (const auto death = GetDeadeActionData(victim->character_size());
            death && death->first.reaction != Category::None)
            std::tie(action, move_speed) = *death;
    }
    // Another player's character reacts on the client that controls it. That client sends the reaction.
    if (!target->HasAuthority() && !dynamic_cast<const EnemyController*>(target.Get())) return;
    // With `deal`, the reaction is sent and also played here; without knockback, `None` is sent in
    // its place. Without `deal`, it is played here only if `take` is set and this client controls
    // the attacker, and nothing is sent.
    const auto permission = NetworkUtility::IsSendReaction(controller(), *target);
    if (permission.deal)
        target->SendReaction({controller().GetNetworkID(), action.damage_anim_group_id,
                              isKnockBack ? action.reaction : Category::None, action.damage_face_id});
    else if (!permission.take || !controller().HasAuthority())
        // The client that controls the attacker sends the reaction.
        return;
    React(*target, action, hit, move_speed, isKnockBack, wasGuardBreak);
    // Victims that were dead before the hit have returned above, so this reports the hit that
    // killed. An attacker without master data is reported with id 0.
    if (isKnockBack && victim->IsDead()) {
        const auto& attacker = hit.attaker->character_master_data;
        target->LastHit(attacker ? attacker->character_id : 0, SkillType(master().skill_type), true);
    }
}

// Chooses one reaction and starts it on the target. `action` is completed in place with the
// rotation and movement that follow from where both characters stand now.
void ActiveSkill::React(BattleController& target, DamageActionData& action,
                        const AttackColliderParameter& hit, float move_speed, bool is_knock_back,
                        bool was_guard_break) {
    const glm::vec3 forward = owner->transform().Forward();
    const glm::quat facing = Facing(*target.GetOwner(), *owner);
    // Applies only if this hit broke the guard. A stronger reaction, such as `BlownAway`, takes
    // precedence over the guard break. The data is copied, so the skill's own setting keeps its
    // values for the next victim.
    if (guard_break_data && !was_guard_break && target.battle_component->IsGuardBreak() &&
        (action.reaction == Category::None || action.reaction == Category::Flinch)) {
        GuardBreakData data = *guard_break_data;
        data.rotation = facing;
        data.damage_facial_id = hit.damage_facial_id;
        return target.GuardBreak(data, false);
    }
    // `Down` keeps the action's rotation and movement as they are. `BlownAway` turns the victim
    // against the attacker's forward direction instead of towards the attacker's position: with
    // forward (0, 0, 1) and speed 4, the victim looks along (0, 0, -1) and moves by (0, 0, 4).
    if (action.reaction != Category::Down) {
        action.rotation = action.reaction == Category::BlownAway ? LookRotation(-forward) : facing;
        if (action.reaction != Category::None) action.move = forward * move_speed;
    }
    if (action.reaction == Category::None) return target.SetDamageData(action);
    // An attack that has a reaction but doesn't knock the victim back shows none of the reactions
    // below.
    if (!is_knock_back) return;
    switch (action.reaction) {
    case Category::Down:
        return target.Down(action, false);
    case Category::BlownAway:
        // Others can be struck by the flying victim only if `BlownAway` reports that it took
        // effect.
        if (target.BlownAway(action, false)) target.AddCollateralBlownAway(hit, action);
        return;
    case Category::BreakDown:
        return target.BreakDown(action, false);
    case Category::Launcher:
        return target.Launcher(action, false);
    default:
        return target.Flinch(action, false);
    }
}

// Damage

bool ActiveSkill::Damage(const Ref<BattleController>& target, AttackColliderParameter& hit) {
    // False means that the target can't take damage now, and `NormalAttack` then drops the
    // reaction. True doesn't prove that HP was lost: it is also returned when this client may not
    // apply the damage.
    const Ref<BattleComponent> component = target ? target->battle_component : nullptr;
    if (!component || !component->GetBattleParameter() || !component->IsDamage()) return false;
    const BattleParameter& victim = *component->GetBattleParameter();
    // Written back into `hit`, so that the network message, the hate and the local damage all use
    // the same clamped number.
    hit.damage = SkillUtility::ClampDamge(hit.damage, component->override_max_damage, victim.is_guard,
                                          hit.is_guard_break);
    // Remembered before the damage, so that `NoticeDamage` can tell a killing hit from a hit on a
    // dead character.
    const bool wasDead = victim.IsDead();
    const auto permission = NetworkUtility::IsSendDamage(controller(), *target);
    controller().DecreaseHate(float(hit.damage), victim.user_id);
    // Both permissions are needed to send and apply the damage. The hate has been lowered by then,
    // so that happens on clients without permission too.
    if (!permission.deal || !permission.take) return true;
    target->SendDamage(hit, controller().GetNetworkID());
    if (controller().IsSendCurrentHPCalculation()) target->SendCurrentHPCalculation(hit.damage);
    if (component->Damage(hit)) AfterDamage(target, hit, wasDead);
    return true;
}

void ActiveSkill::AfterDamage(const Ref<BattleController>& target, const AttackColliderParameter& hit,
                              bool was_dead) {
    // Starts a hit stop only if the owner isn't in one. When a wide attack hits a second opponent
    // during the stop, the stop isn't restarted and that opponent gets none. A curve without keys
    // means no hit stop.
    if (owner_state_machine->GetHitStopTime() <= 0 && !hit_stop_time.keys.empty()) {
        target->SetHitStopTime(hit_stop_time);
        owner_state_machine->SetHitStop(hit_stop_time);
    }
    // Taking the setting out of the member makes it work once: a wide attack that damages three
    // opponents shakes the camera for the first one only. It is used up even if there is no
    // camera.
    const auto shake = std::exchange(current_camera_shake_setting, {});
    if (const auto camera = PlayerCamera(); shake && camera) camera->StartCameraShake(*shake);
    NoticeDamage(*target, hit, was_dead);
    if (!onomatope_id) return;
    // Of the enemies, only a boss shows the onomatopoeia, and in red. The id isn't cleared, so it
    // appears for each opponent that takes damage.
    const EnemyController* enemy = dynamic_cast<const EnemyController*>(&controller());
    if (enemy && enemy->GetEnemyType() != EnemyController::EnemyType::Boss) return;
    BattleManager::instance()->CreateOnomatopoeia(*onomatope_id, *target->GetOwner(),
                                                  enemy ? Color(1, 0, 0, 1) : Color(1));
}

// Runs after the damage was applied, so `IsDead` includes the effect of this hit, while `was_dead`
// holds the state before it.
void ActiveSkill::NoticeDamage(const BattleController& target, const AttackColliderParameter& hit,
                               bool was_dead) {
    using enum SkillEffectCondition;
    using Number = DamageNumberType;
    const BattleParameter& victim = *target.GetBattleParameter();
    const auto note = [this](SkillEffectCondition what, bool holds = true) {
        if (holds) controller().SetOccurConditionData(what, 1);
    };
    note(AttackDamage);
    note(SwoonEnemyDamage, victim.IsSwoon());
    note(InjuredEnemyAttackDamage, victim.IsInjured());
    note(Critical, hit.damage_num_type == Number::Critical || hit.damage_num_type == Number::EnemyCritical);
    // A victim without style data is compared as style 0.
    const int style = victim.style_master_data ? victim.style_master_data->style_type : 0;
    note(SupportTypeAddDamame, style == int(StyleType::Support));
    note(PowerTypeAddDamame, style == int(StyleType::Defense));
    note(SpeedTypeAddDamame, style == int(StyleType::Attack));
    const Compatibility compatibility =
        SkillUtility::GetCompatibility(*controller().GetBattleParameter(), victim);
    note(DisAdvantageDamage, compatibility == Compatibility::DisAdvantage);
    note(DisAdvantageDead, compatibility == Compatibility::DisAdvantage && victim.IsDead());
    note(AdvantageDamage, compatibility == Compatibility::Advantage);
    note(AdvantageDead, compatibility == Compatibility::Advantage && victim.IsDead());
    note(SkillDamage, IsType(master(), SkillType::SA) || IsType(master(), SkillType::Grapple));
    note(SPSkillDamage, IsType(master(), SkillType::Special));
    // Goes on only for the change from alive to dead, so that a kill is announced once and later
    // hits on the same body don't repeat it.
    if (was_dead || !victim.IsDead()) return;
    note(OwnerEnemyDead);
    BattleManager::instance()->SkillEffectConditionNotice(controller(), OwnerEnemyDead);
}

// Grapples: the skill holds the opponent `grapple_victim`

void ActiveSkill::AttackeCancel(const Ref<BattleController>& in_hit_controller) {
    // Cuts the victim's link to this skill only if the caller names the character that is held. A
    // grapple that never took hold passes null and has nothing to cut.
    if (in_hit_controller && in_hit_controller == grapple_victim) in_hit_controller->Damage = nullptr;
    grapple_victim = nullptr;
    Finish();
    // `attack_cancel_action` plays the clip for a missed grapple. The action state ends after the clip.
    const Callback<ClipPtr> cancel = owner_state_machine->attack_cancel_action;
    // Called through a local copy, which stays valid even if the call replaces or clears the
    // member.
    cancel(Data()->GetAnimClip(attack_miss_anim_name));
}

// The victim is taken out of the member first, so a second call does nothing. An opponent that is
// no longer held is left alone.
void ActiveSkill::GrappleDamageCancel() {
    const Ref<BattleController> victim = std::exchange(grapple_victim, nullptr);
    if (!victim || !victim->IsHeld()) return;
    victim->Damage = nullptr;
    victim->GrappleDamageCancel();
}

void ActiveSkill::GrappleAttack(const Ref<BattleController>& target, const AttackColliderParameter& hit) {
    // Time has passed since the collider's touch, so the opponent may have died, fallen or been
    // grabbed by someone else in the meantime. Any of these, or an opponent that resists the
    // knockback, turns the grapple into a miss.
    if (!target || !target->battle_component->IsKnockBack(hit.skill_knock_back) ||
        !target->battle_component->IsDamage() || target->IsDown() || target->GetBattleParameter()->IsDead() ||
        target->IsHeld())
        return AttackeCancel(nullptr);
    if (const auto& voice = grapple_success_voice_data)
        owner_state_machine->PlayVoice(voice->acb_addressable_name, voice->cue_name, voice->pitch,
                                       voice->volume);
    const BattleParameter& victim = *target->GetBattleParameter();
    // Must come before the movement and the rotation are set below, because both are read from the
    // transforms that this call changes.
    PlaceGrapple(*target->GetOwner(), victim.character_size());
    const DamageAnim* anim = GetDamageAnimData(victim.character_size());
    DamageActionData action = ActionOf(anim);
    // Passes one time for each planned hit, in list order. `GrappleDamage` walks through the same
    // list by index, so the order must stay the same.
    for (const GrappleDamageData& damage : grapple_damage_action_list)
        action.damage_time.push_back(damage.time);
    action.move = owner->transform().Forward() * (anim ? anim->move_speed : 0);
    action.rotation = target->GetOwner()->transform().Rotation();
    action.attack_parameter = hit;
    action.reaction = attack_category;
    action.throw_tech_setting = CreateThrowTech(target);
    // The victim and its callback are set before the hold starts, so that hits and cancels find
    // them from its first moment. The callback has its own copy of `hit`.
    grapple_victim = target;
    target->Damage = {this, [this, target, hit] { GrappleDamage(target, hit); }};
    target->GrappleDamage(action, false);
    GainGauges(hit.skill_type);
}

// Puts both characters face to face at the distance that the animation needs. The owner only
// turns, and the victim is moved.
void ActiveSkill::PlaceGrapple(PawnObject& victim, int victim_size) {
    const int owner_size = owner_state_machine->battle_compoment->GetBattleParameter()->character_size();
    const PawnOffset* offset =
        Data()->GetIKOffset(master().scriptId, PawnSize(owner_size), PawnSize(victim_size));
    if (!offset) log::Warning("IKOffSetデータがありません script_id ={}", master().scriptId);
    victim.transform().SetRotation(Facing(victim, *owner));
    // The owner has to turn before `SetPos`, which uses its forward direction. Without offset
    // data, an owner at the origin with forward (0, 0, 1) gets the victim at (0, 0, 1.01).
    owner->transform().SetRotation(Facing(*owner, victim));
    const float distance = offset ? offset->distance : 1.01f;
    const float before = glm::distance(owner->transform().Position(), victim.transform().Position());
    victim.SetPos(owner->transform().Position() + owner->transform().Forward() * distance);
    if (!offset) return;
    log::Info("掴み時の補正前の距離{}", before);
    log::Info("掴み時の補正後の距離{}",
              glm::distance(owner->transform().Position(), victim.transform().Position()));
    // Ties limbs of the owner to bones of the victim. Each goal is a child of the bone, so it
    // follows the victim's animation. A limb whose bone doesn't exist is skipped.
    for (const IKData& limb : offset->ik_data) {
        SceneObject* bone = victim.GetBoneTransform(HumanBone(limb.defense_bone));
        if (!bone) continue;
        SceneObject& goal = bone->AddChild(fmt::format("ik_{}", bone->name));
        goal.transform.SetLocalPosition(limb.offset);
        owner->AddIKData(std::make_shared<IKControllerComponent::IKData>(
            IKControllerComponent::IKData{.ik = IkGoal(limb.attack_ik),
                                          .goal_trans = &goal,
                                          .weight = limb.weight,
                                          .time = limb.weight.Length(),
                                          .is_remove_goal_trans = true}));
    }
}

// Works on a copy, because the attacker, the callback and the clips belong to this one hold. Null
// means that the opponent can't escape by a throw tech.
std::shared_ptr<const ThrowTech> ActiveSkill::CreateThrowTech(const Ref<BattleController>& target) {
    if (!throw_tech_setting) return nullptr;
    auto setting = std::make_shared<ThrowTech>(*throw_tech_setting);
    setting->attacker = owner;
    setting->attacker_action = {this, [this, target] { EscapeThrow(target); }};
    const auto anims = Data()->GetDamageAnimList(setting->id);
    auto anim =
        std::ranges::find(anims, PawnSize(target->GetBattleParameter()->character_size()), &DamageAnim::size);
    if (anim != anims.end()) {
        setting->damage_anim_st = Data()->GetAnimClip(anim->damage_anim_name_st);
        setting->damage_anim_ed = Data()->GetAnimClip(anim->damage_anim_name_ed);
    }
    // `EscapeThrow` ends in `AttackeCancel`, which plays this same clip on the owner, so the
    // clip's length gives the time for the escape.
    if (const ClipPtr miss = Data()->GetAnimClip(attack_miss_anim_name))
        setting->throw_tech_anim_time = miss->length;
    return setting;
}

// Deals a hit of a grapple to the held opponent. The next entry of `grapple_damage_action_list` determines
// the hit's effects, sounds and position.
void ActiveSkill::GrappleDamage(const Ref<BattleController>& target, AttackColliderParameter hit) {
    PawnObject& victim = *target->GetOwner();
    const SceneObject* chest = victim.GetBoneTransform(HumanBone::Chest);
    // Starting point for a hit without an entry or a bone of its own: the chest, or the victim's
    // root if there is no chest bone.
    glm::vec3 place = (chest ? chest->transform : victim.transform()).Position();
    // Each call uses up one entry. With two entries, the first two hits take entries 0 and 1, and
    // a third keeps the effects of the original hit at the chest.
    if (next_grapple_damage < grapple_damage_action_list.size()) {
        const GrappleDamageData& damage = grapple_damage_action_list[next_grapple_damage++];
        hit.hit_effect_id = damage.particle_id;
        hit.hit_se_id = damage.se_id;
        hit.hit_voice_id = damage.voice_id;
        hit.damage_facial_id = damage.facial_id;
        // These go into the skill instead of `hit`, because `AfterDamage` reads them from there.
        // They must therefore be set before `Damage` is called.
        hit_stop_time = damage.hit_stop_time;
        current_camera_shake_setting = Data()->GetBattleCameraShakeSettingData(damage.camera_shake_id);
        onomatope_id = damage.onomatope_id;
        PawnObject& body = damage.is_owner ? *owner : victim;
        if (SceneObject* bone = body.GetBoneTransform(damage.crate_pos)) place = bone->transform.Position();
        const Transform& axes = body.transform();
        // The offset follows the axes of the chosen character, not those of the bone, with x as
        // forward, y as right and z as up. An offset of (0.5, 0, 1) lies half a unit in front and
        // one unit above.
        place +=
            axes.Forward() * damage.offset.x + axes.Right() * damage.offset.y + axes.Up() * damage.offset.z;
    }
    // The hold determines how the victim moves, so its hits carry no knockback. Only this call's
    // copy changes.
    hit.skill_knock_back = 0;
    target->battle_component->hit_pos = place;
    Damage(target, hit);
    // Hits of a grapple don't pass through `NormalAttack`, so a death during the hold is reported
    // here.
    if (target->GetBattleParameter()->IsDead()) {
        const auto& attacker = hit.attaker->character_master_data;
        target->LastHit(attacker ? attacker->character_id : 0, SkillType(master().skill_type), true);
    }
}

// Runs as the callback from `CreateThrowTech`, which exists only if `throw_tech_setting` is set;
// the code below relies on that.
void ActiveSkill::EscapeThrow(const Ref<BattleController>& target) {
    if (const auto& sound = throw_tech_se)
        owner_state_machine->PlaySE(sound->attach_bone, sound->offset,
                                    Data()->GetAcbFile(sound->acb_addressable_name), sound->cue_name,
                                    sound->pitch, sound->volume, sound->is_loop);
    // If the effect hasn't loaded, the escape goes on without it.
    if (const SkillParticleData* effect = GetParticle("ThrowTech", throw_tech_setting->effect_asset_key)) {
        effect->Restart();
        // The effect appears halfway between the two: with the owner at (0, 0, 0) and the victim
        // at (0, 0, 2), that is (0, 0, 1) plus the configured position, which isn't turned with
        // either character.
        const glm::vec3 middle =
            (owner->transform().Position() + target->GetOwner()->transform().Position()) / 2.0f;
        effect->obj->transform.SetPosition(middle + throw_tech_setting->position);
        effect->obj->transform.SetRotation(throw_tech_setting->rotation);
    }
    // Comes last, after the positions have been used. Passing the target lets `AttackeCancel`
    // remove the damage callback from the freed victim.
    AttackeCancel(target);
}

}
