/*
 * Carries out the results of a hit or a guard break on this character. Each result arrives on its
 * own: ReceiveDamage shows numbers, particles and sounds, ReceiveCurrentHPCalculation changes the
 * HP, ReceiveReaction picks animations, movement and the next state, and both guard break
 * receivers end in TakeGuardBreak. None of these methods calls another to complete its work, so a
 * hit whose HP change arrives without its presentation still counts. A receiver that lacks the
 * bone or the battle parameter it needs returns without any change.
 */
#include "game/battle/control/BattleController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/skill/GuardSkill.h"
#include "game/multiplayer/core/NetworkPawn.h"
#include "game/multiplayer/core/NetworkUtility.h"

namespace solvane {

// Passes on only what is needed to show the hit. The values are given by position, so their order
// must match HitPresentation.
bool BattleController::SendDamage(const AttackColliderParameter& in_attack_parameter, int in_id) {
    return SendDamage(HitPresentation{in_attack_parameter.damage, in_attack_parameter.hit_effect_id,
                                      in_attack_parameter.hit_voice_id, in_attack_parameter.hit_se_id,
                                      in_attack_parameter.damage_num_type, in_id});
}

// Only shows the hit. The HP are synchronised separately.
void BattleController::ReceiveDamage(const HitPresentation& in_hit) {
    using Type = DamageNumberType;
    SceneObject* spine = GetBoneTransform(HumanBone::Spine);
    if (!spine) return;
    const glm::vec3 place = spine->transform.Position();
    const bool isCritical = in_hit.type == Type::Critical || in_hit.type == Type::EnemyCritical;
    battle_component->PlayDamageUI({in_hit.damage, in_hit.type}, place);
    battle_component->PlayHitParticle(in_hit.effect_id, place, {1, 0, 0, 0}, isCritical);
    battle_component->PlayHitSE(place, in_hit.hit_se_id);
    battle_component->PlayHitVoise(in_hit.hit_voice_id);
}

// Works in 64 bits, so that a large negative damage can't overflow. The lower limit is first
// brought into 0..max, because std::clamp needs a lower bound that isn't above the upper one. With
// 300 HP of 1000, damage 500 and minimum 1, 300 - 500 = -200 becomes 1. HP that are already below
// the minimum are raised to it.
void BattleController::ReceiveCurrentHPCalculation(int in_damage, int in_min_hp) {
    BattleParameter* parameter = GetBattleParameter();
    if (!parameter) return;
    const int64_t max = parameter->GetMaxHpBuffContainValue();
    const int64_t left = int64_t(parameter->current_hp()) - in_damage;
    const int64_t min = std::clamp<int64_t>(in_min_hp, 0, max);
    parameter->SetCurrentHp(int(std::clamp(left, min, max)));
}

void BattleController::ReceiveReaction(const Reaction& in_reaction) {
    using Category = AttackColliderParameter::Category;
    const BattleParameter* parameter = GetBattleParameter();
    if (!parameter) return;
    const auto& battle = BattleManager::instance()->battle_data_assessor;
    skill::DamageActionData action;
    action.reaction = in_reaction.reaction;
    action.damage_face_id = in_reaction.damage_facial_id;
    float speed = 0;
    // Takes the first entry of the group that fits the character's size. If none fits, no clips
    // are set and the speed stays 0, but the reaction itself still takes place.
    for (const DamageAnim& anim : battle->GetDamageAnimList(in_reaction.damage_anim_group_id)) {
        if (anim.size != PawnSize(parameter->character_size())) continue;
        action.damage_anim_st = battle->GetAnimClip(anim.damage_anim_name_st);
        action.damage_anim_lp = battle->GetAnimClip(anim.damage_anim_name_lp);
        action.damage_anim_ed = battle->GetAnimClip(anim.damage_anim_name_ed);
        action.down_anim_lp = battle->GetAnimClip(anim.down_anim_name_lp);
        action.down_anim_ed = battle->GetAnimClip(anim.down_anim_name_ed);
        speed = anim.move_speed;
        break;
    }
    const auto sender = NetworkUtility::GetPawnObjectForNetworkId(in_reaction.attack_network_id);
    Ref<PawnObject> attacker =
        sender && sender->battle_contoroller ? sender->battle_contoroller->GetOwner() : nullptr;
    // With the owner as its own attacker, `towards` becomes zero, which `facing` answers with the
    // present rotation.
    if (!attacker) {
        log::Info("attack_pawn == null");
        attacker = owner;
    }
    const glm::vec3 towards = attacker->transform().Position() - owner->transform().Position();
    // `direction` may be zero if the attacker is unknown. The character then keeps its rotation.
    const auto facing = [this](glm::vec3 direction) {
        return direction == glm::vec3(0) ? owner->transform().Rotation() : LookRotation(direction);
    };
    // Down gets neither movement nor rotation here. The other reactions turn to the attacker,
    // except BlownAway, which looks against its flight: with an attacker facing (0,0,1) and speed
    // 5 the character moves by (0,0,5) and looks along (0,0,-1).
    if (in_reaction.reaction != Category::Down) {
        if (in_reaction.reaction != Category::None) action.move = attacker->transform().Forward() * speed;
        action.rotation = facing(in_reaction.reaction == Category::BlownAway ? -action.move : towards);
    }
    switch (in_reaction.reaction) {
    case Category::None:
        return SetDamageData(action);
    case Category::Flinch:
        return Flinch(action, false);
    case Category::Down:
        return Down(action, false);
    case Category::BlownAway:
        BlownAway(action, false);
        return;
    case Category::BreakDown:
        return BreakDown(action, false);
    case Category::Launcher:
        return Launcher(action, false);
    case Category::Dead:
        return Dead();
    }
}

void BattleController::ReciveDamageGuardBreak(const skill::GuardBreakData& in_guard_break_data) {
    TakeGuardBreak(in_guard_break_data);
}

void BattleController::ReciveGuardBreak() { TakeGuardBreak({}); }

// Without data the break did not come with a guard break hit, and only then is the guard skill's
// heal action switched on. A break that arrives while the character is already in the guard break
// state is dropped, so it can't empty the gauge or restart the state.
void BattleController::TakeGuardBreak(std::optional<skill::GuardBreakData> in_guard_break_data) {
    BattleParameter* parameter = GetBattleParameter();
    if (!parameter || IsCurrentState("PawnGuardBreakActionState")) return;
    parameter->guard_status_type = BattleParameter::GuardStatusType::Break;
    parameter->current_guard_gauge = 0;
    if (auto* guard = state_machine->guard_skill()) guard->SetGaardGaugeHealAction(!in_guard_break_data);
    GuardBreak(in_guard_break_data, false);
}

void BattleController::ReceiveAction(ActionStateEventId in_action) {
    // The flag must be set before the event is sent, because the event can change the state at
    // once.
    if (in_action == ActionStateEventId::Attack) state_machine->normal_attack = true;
    SendEvent(in_action);
}

}
