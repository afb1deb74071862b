/*
 * Runs a co-op enemy on the client that controls it and mirrors it on the others. The controlling
 * client collects new actions as bits, and Action sends them together. Elsewhere SetActionButton
 * stores the received bits, and Follow replays them. Hits and HP changes arrive separately:
 * ReceiveDamage updates the chain and the hate, and ReceiveCurrentHPCalculation reacts to an empty
 * gauge or to anger. SetNetworkPawn sets the role and can turn a follower into the leader.
 */
#include "game/multiplayer/core/MultiplayEnemyController.h"

#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/SearchCollider.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/skill/SkillUtility.h"
#include "game/multiplayer/core/NetworkUtility.h"

namespace solvane {

void MultiplayEnemyController::Initialize() {
    EnemyController::Initialize();
    // Enter the players with a hate of 0. A player without a battle parameter is left out, because
    // there is no user id to enter.
    for (const auto& player :
         ObjectManager::instance()->GetObjectControllerGroup<BattleController>(ObjectGroup::Player))
        if (const BattleParameter* parameter = player->GetBattleParameter())
            hate_controller.AddData(parameter->user_id, player, 0);
}

void MultiplayEnemyController::SetNetworkPawn(Ref<NetworkPawn> in_network_pawn) {
    MultiplayFighter::SetNetworkPawn(std::move(in_network_pawn));
    if (!network_pawn) return;
    // Read the old role before it is overwritten below. On the first binding `is_bound` is still
    // false, so Lead isn't called for an enemy that this client controls from the start.
    const bool followed = is_bound && !HasAuthority();
    is_bound = true;
    cash_has_state_authority = network_pawn->HasStateAuthority();
    if (followed && HasAuthority()) Lead();
    if (HasAuthority()) return;
    // Lead reverses the next three steps, so a change here needs its counterpart there.
    DelAuthority(SkillTargetLookAt);
    SetSearchColliderAcctive(false);
    owner->is_rotation = false;
    owner->EnableNavAgent();
}

// Called when the former host has left, and this client controls the enemy from now on.
void MultiplayEnemyController::Lead() {
    AddAuthority(SkillTargetLookAt);
    SetSearchColliderAcctive(true);
    owner->is_rotation = true;
    // In battle the null is ignored, and the most hated player becomes the target. This works only
    // because SetNetworkPawn has already stored the new authority.
    SetTargetObj(nullptr);
}

void MultiplayEnemyController::Action(float in_delta_time) {
    if (!HasAuthority()) action_event = {this, &MultiplayEnemyController::Follow};
    EnemyController::Action(in_delta_time);
    const BattleParameter* parameter = GetBattleParameter();
    // Another client's hit may have taken the last HP.
    if (parameter && parameter->IsDead()) Dead();
    // The bits are cleared even without a connection, so such actions are dropped and not sent
    // later. Actions 0 and 3 begun in the same frame go out as one number, 1 + 8 = 9.
    if (const uint32_t actions = std::exchange(send_action_mapping, 0); actions != 0 && IsConnected())
        network_pawn->RpcSendAction(int(actions));
    if (IsBattle()) hate_controller.PlayableUpdate(in_delta_time);
}

void MultiplayEnemyController::Dead() {
    // Action may call this in each frame while the enemy is dead. Only the first call gets past
    // this line.
    if (std::exchange(is_dead_told, true)) return;
    EnemyController::Dead();
    // SendDeadStartState also hides the bar, but is skipped if the enemy dies while it is blown away.
    HideHpGauge();
}

// Choosing actions, sending them to the other clients, and replaying them there

void MultiplayEnemyController::AttacklLottery() {
    if (HasAuthority()) EnemyController::AttacklLottery();
}

void MultiplayEnemyController::PushActionButton(EnemyAttackActionType in_action) {
    // An action's value is its bit position, so it must stay below 32. An action pushed twice
    // before the next send counts once.
    if (HasAuthority()) send_action_mapping |= 1u << int(in_action);
}

void MultiplayEnemyController::Follow() {
    for (int action = 0; action < int(EnemyAttackActionType::Max); ++action) {
        const uint32_t bit = 1u << action;
        // A bit is cleared only after Replay accepts the action. If `received_actions` is 9 and
        // action 0 begins but action 3 can't yet, 8 remains for the next call.
        if ((received_actions & bit) && Replay(EnemyAttackActionType(action))) received_actions &= ~bit;
    }
}

bool MultiplayEnemyController::Replay(EnemyAttackActionType in_action) {
    using enum EnemyAttackActionType;
    switch (in_action) {
    case Normal:
        SendEvent(ActionStateEventId::Attack);
        return true;
    case NormalCombo:
        state_machine->normal_attack = true;
        return true;
    case SA:
    case SACharge:
    case SAChargeSecond:
        // Three actions share one event, so the type must be set before the event is sent. The
        // result is true even if the event is refused, so the skill isn't tried again.
        current_attack_action_type = in_action;
        if (SendEvent(ActionStateEventId::SASkill)) UpdateChargeHold();
        return true;
    case Guard:
        SendEvent(ActionStateEventId::Guard);
        return true;
    case Special:
        SendEvent(ActionStateEventId::SpecialSkill);
        return true;
    case Anger:
    case HPGaugeChange:
        // `Anger` and `HPGaugeChange` can begin only while the enemy is idle, walking or running. Otherwise
        // return to idle, and try again in the next frame.
        if (!IsLocomotionState() || state_machine->IsTransitionPending()) {
            SendEvent(ActionStateEventId::Idle);
            return false;
        }
        in_action == Anger ? AngerAction() : HPGaugeChangeAction();
        return true;
    default:
        // An action without a replay counts as done. Otherwise its bit would stay set and be tried
        // in each frame.
        return true;
    }
}

// Choosing the target: the player that the enemy hates most

void MultiplayEnemyController::SetTargetObj(Ref<FieldObject> in_target_obj) {
    if (!IsBattle()) return EnemyController::SetTargetObj(std::move(in_target_obj));
    if (!HasAuthority()) return;
    // If there is no most hated player, the present target stays, and only the search angle is
    // reset.
    if (const Ref<BattleController> most = hate_controller.GetHighHatePawn())
        EnemyController::SetTargetObj(most->GetOwner());
    else if (search_collider)
        search_collider->ResetSearchAngle();
}

void MultiplayEnemyController::AddHate(const HitPresentation& in_hit) {
    const Ref<NetworkPawn> attacker = NetworkUtility::GetPawnObjectForNetworkId(in_hit.attacker);
    // The attacker's pawn or controller may be gone by now. Then the hit adds no hate.
    if (attacker && attacker->battle_contoroller)
        skill::SkillUtility::AddAtionHateValue(hate_controller, *attacker->battle_contoroller,
                                               float(in_hit.damage));
}

void MultiplayEnemyController::DecreaseHate(float in_param, const std::string& in_id) {
    const Ref<NetworkPawn> pawn = NetworkUtility::GetNetworkPawnObject(in_id);
    if (pawn && pawn->battle_contoroller)
        skill::SkillUtility::DecreaseActionHate(hate_controller, *pawn->battle_contoroller, in_param);
}

// The HP bar

Task<> MultiplayEnemyController::CreateHpBar() {
    co_await EnemyController::CreateHpBar();
    SetHpGaugeVisible(false);
}

void MultiplayEnemyController::BattleStart() {
    EnemyController::BattleStart();
    SetHpGaugeVisible(true);
}

// Messages between clients

BattleController::Permission MultiplayEnemyController::IsSendDamage() const {
    const BattleParameter* parameter = GetBattleParameter();
    // This check comes first, so an enemy without HP refuses both parts of the permission even
    // when there is no connection.
    if (parameter && parameter->current_hp() < 1) return {false, false};
    if (!IsConnected()) return {false, true};
    return EnemyController::IsSendDamage();
}

bool MultiplayEnemyController::SendDamage(const HitPresentation& in_hit) {
    // Without a connection, the hit is not sent and adds nothing to the chain or the hate.
    if (!IsConnected()) return true;
    MultiplayFighter::SendDamage(in_hit);
    AddChainCount();
    AddHate(in_hit);
    return true;
}

void MultiplayEnemyController::ReceiveDamage(const HitPresentation& in_hit) {
    EnemyController::ReceiveDamage(in_hit);
    AddChainCount();
    // SendDamage does the same on the attacker's side. Each client thus keeps hate values of its
    // own, and a follower that takes over the lead already has some.
    AddHate(in_hit);
}

void MultiplayEnemyController::AddChainCount() { Battle::BattleUtility::AddChainCount(); }

void MultiplayEnemyController::SendCurrentHPCalculation(int in_damage) {
    if (IsConnected()) network_pawn->RpcSendCurrentHPCalculation(in_damage, -1);
}

void MultiplayEnemyController::ReceiveCurrentHPCalculation(int in_damage, int in_min_hp) {
    EnemyController::ReceiveCurrentHPCalculation(in_damage, in_min_hp);
    const BattleParameter* parameter = GetBattleParameter();
    if (!parameter || parameter->IsDead()) return;
    // HP below 1 doesn't yet mean death, which was ruled out above: the gauge is empty, and
    // DisappearedHp decides what follows. Anger is checked only while HP is left.
    if (parameter->current_hp() < 1)
        DisappearedHp();
    else if (battle_component->AngerCheck(Battle::AngerCheck::CheckType::HPRatio))
        AddAngerOverrideOrder();
}

}
