/*
 * Turns orders into actions for an enemy and handles its hits, stuns and death. `SetOrder` swaps
 * an order for its override, if there is one, and stores the result in `order`; `Resume` makes
 * that the running action once the enemy is free to move. Hits pass through `React`, which breaks
 * off the current attack but keeps the order, so that `Resume` can take it up again. `EndOrder`
 * tells whoever gave the order that it is over. Death goes from `LastHit` or `Resume` to
 * `SendDeadStartState`, and `DeadAnimEnd` finally removes the object.
 */
#include "game/battle/control/EnemyController.h"

#include "engine/physics/Physics.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/SearchCollider.h"
#include "game/battle/pawn/states/AttackStates.h"
#include "game/battle/pawn/states/DamageStates.h"
#include "game/battle/pawn/states/DeathStates.h"
#include "game/battle/pawn/states/GuardStates.h"
#include "game/battle/pawn/states/LocomotionStates.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/battle/ui/GuardGauge.h"
#include "game/battle/ui/HPBar.h"
#include "game/battle/ui/StatusEffectIconList.h"
#include "game/data/master/CharacterRows.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/platform/GameDefine.h"

namespace solvane {

using ActionEvent = ActionStateEventId;

// `NoAction` is missing here on purpose of the flow in `StartAnger`: it must be able to halt the
// enemy while these overrides are still active.
static constexpr EnemyController::OverrideOrderData anger_override_order_data[] = {
    {EnemyController::OrderType::Move, EnemyController::OrderType::Anger},
    {EnemyController::OrderType::TargetMove, EnemyController::OrderType::Anger},
    {EnemyController::OrderType::Direction, EnemyController::OrderType::Anger},
    {EnemyController::OrderType::Attack, EnemyController::OrderType::Anger},
    {EnemyController::OrderType::HpChange, EnemyController::OrderType::Anger}};

// Returns before the setup is finished, as `SetUp` waits for a frame before it sets the HP
// callback and the idle face.
void EnemyController::Initialize() { SetUp().Forget(); }

Task<> EnemyController::SetUp() {
    AddAuthority(SkillTargetLookAt);
    nav_agent = owner->GetNavAgent();
    nav_agent->stoppingDistance = stopping_distance;
    nav_agent->SetEnabled(false);
    search_collider = owner->object().GetInChildren<SearchCollider>(true);
    if (search_collider) {
        search_collider->SetSearchTag(GameDefine::PLAYER_TAG);
        search_collider->SetLayer(Battle::BattleUtility::GetAttackColliderLayerName(GameDefine::ENEMY_TAG));
        // Only the first find counts. An enemy that already has a target keeps it when another
        // player comes into range.
        search_collider->discover_action = {this, [this](Ref<PawnObject> found) {
                                                if (found && !GetTargetObj()) Discover(found);
                                            }};
        SetSearchColliderAcctive(false);
    }
    SetTag(GameDefine::ENEMY_TAG);
    SetLayer(GameDefine::ENEMY_LAYER);
    owner->SetMeshLayer(Layers::Number(GameDefine::ENEMY_LAYER));
    StateMachineInitialize();
    auto battle = BattleManager::instance();
    if (battle && battle->battle_data_assessor) {
        if (const auto& looks = battle->battle_data_assessor->status_effect_data_obj) {
            state_machine->status_effect_data = looks;
            state_machine->text_next_time = looks->text_next_time;
        }
    }
    state_machine->is_normal_attack_loop = false;
    state_machine->dead_anim_end_action = {this, [this] { DeadAnimEnd(); }};
    owner->EnableCharacterController();
    co_await NextFrame();
    // The enemy may have been destroyed during the wait, so nothing of it may be touched before
    // this check.
    if (IsDestroyed()) co_return;
    if (BattleParameter* parameter = GetBattleParameter())
        parameter->hp_check__callback = {this, [this] { HpCheck(); }};
    if (const auto& data = GetBattleActionData())
        state_machine->ShowIdleFacial(IsBattle() ? data->battle_facial_id : data->field_facial_id);
}

void EnemyController::StateMachineTransitionInitialize() {
    BattleAIController::StateMachineTransitionInitialize();
    using Machine = BattlePawnActionStateMachine;
    const auto taunt = Machine::Class<PawnGordActionState>(), rage = Machine::Class<PawnAngerActionState>();
    const auto idle = Machine::Class<PawnIdleActionState>();
    // A taunt or a rage can begin only from idle, walking or running. `StartAnger` returns false
    // if the event is refused, so its caller has to try again.
    for (const auto& from :
         {idle, Machine::Class<PawnWalkActionState>(), Machine::Class<PawnRunActionState>()}) {
        state_machine->AddTransition(from, taunt, int(ActionEvent::Gord));
        state_machine->AddTransition(from, rage, int(ActionEvent::Anger));
    }
    state_machine->AddTransition(taunt, idle, int(ActionEvent::Idle));
    state_machine->AddTransition(rage, idle, int(ActionEvent::Idle));
    // Of the transitions added here, rage has only idle and death as ways out, while a taunt can
    // also be broken by hits. A new reaction that should stop a taunt needs its own line below.
    state_machine->AddTransition<PawnAngerActionState, PawnDeadStartActionState>(int(ActionEvent::DeadStart));
    state_machine->AddTransition<PawnGordActionState, PawnDownActionState>(int(ActionEvent::Down));
    state_machine->AddTransition<PawnGordActionState, PawnFlinchActionState>(int(ActionEvent::Flinch));
    state_machine->AddTransition<PawnGordActionState, PawnBlownAwayActionState>(int(ActionEvent::BlownAway));
    state_machine->AddTransition<PawnGordActionState, PawnBreakDownActionState>(int(ActionEvent::BreakDown));
    state_machine->AddTransition<PawnGordActionState, PawnLauncherActionState>(int(ActionEvent::Launcher));
    state_machine->AddTransition<PawnGordActionState, PawnDeadStartActionState>(int(ActionEvent::DeadStart));
}

void EnemyController::Action(float in_delta_time) {
    if (!state_machine) return;
    // Works like a button that is released at every call. It must be cleared before the base class
    // runs, so that a press made by `ComboAction` lasts until the next call.
    state_machine->normal_attack = false;
    if (current_hold) UpdateChargeHold();
    BattleAIController::Action(in_delta_time);
    const BattleParameter* parameter = GetBattleParameter();
    if (!parameter) return;
    if (hp_bar) hp_bar->SetValue(float(parameter->current_hp()));
    KeepHpBarOverHead(in_delta_time);
    if (status_effect_icon_list_ui) status_effect_icon_list_ui->PlayableUpdate(in_delta_time);
    PlayStatusEffectDirect(in_delta_time);
    if (state_machine->guard_gauge)
        state_machine->guard_gauge->SetRatio(GetSkillCoolTimeRatio(SkillType::Guard));
    // Checked last, so that a stun wins over whatever routine was set during this call.
    // `SwoonAction` then stays the routine until it sees the stun end.
    if (parameter->IsSwoon() && !parameter->IsDead()) SetRoutine(&EnemyController::SwoonAction);
}

bool EnemyController::SearchEnable() {
    const BattleParameter* parameter = GetBattleParameter();
    return parameter && parameter->current_hp() > 0;
}

// The order of `in_conditions` is the order in which `AttacklLottery` tries them. A combo already
// under way goes on with the old steps, as `next_action` holds copies.
void EnemyController::SetEnemyAttackActionData(EnemyAttackActionData in_data,
                                               std::vector<AttackConditionType> in_conditions) {
    attack_action_data = std::move(in_data);
    check_attack_condition_list = std::move(in_conditions);
}

// Orders

void EnemyController::EndOrder() { std::exchange(order_callback, {})(); }

void EnemyController::SetOrder(OrderType in_order, Callback<> in_callback) {
    // Orders that the enemy gives itself have no callback. They leave the stored one in place, so
    // the original giver still hears when its order ends.
    const bool isReported = bool(in_callback);
    if (isReported) order_callback = std::move(in_callback);
    // The first match decides and isn't looked up again: during a rage, `Attack` becomes `Anger`,
    // and that stands.
    auto other = std::ranges::find(override_order_data_list, in_order, &OverrideOrderData::overridden_order);
    if (other != override_order_data_list.end()) in_order = other->override_order;
    if (GetBattleParameter()->IsSwoon()) {
        SetRoutine(&EnemyController::SwoonAction);
        // A stunned enemy can't attack, so the giver is told at once and needn't wait for the stun
        // to pass. For other orders the callback is kept, and `SwoonAction` reports the end on
        // recovery. The new order itself isn't stored in either case.
        if (in_order == OrderType::Attack && isReported) EndOrder();
        return;
    }
    switch (in_order) {
    case OrderType::Direction:
        // Tries a short way of 0.3 from the waiting point. If `PlanWay` finds none, the order is
        // carried out as `Move`.
        if (PlanWay(BattleAreaRange(stop_wait_point + direction * 0.3f))) {
            order = {this, &EnemyController::DirectionAction};
            break;
        }
        [[fallthrough]];
    case OrderType::Move:
        target_point_move = WaitPlace();
        order = {this, &EnemyController::TargetPointMove};
        break;
    case OrderType::Attack:
        // Must be reset first. `AttacklLottery` leaves the type alone when it finds no attack, and
        // the type of the last attack would then pass for a new one.
        current_skill_type = SkillType::None;
        AttacklLottery();
        // If no attack is possible, AttacklLottery has already reported the end of the order.
        if (current_skill_type == SkillType::None) return;
        order = {this, &EnemyController::AttackAction};
        break;
    case OrderType::TargetMove:
        order = {this, &EnemyController::TargetMove};
        break;
    case OrderType::HpChange:
        order = {this, [this] { HPGaugeChangeAction(); }};
        break;
    case OrderType::Anger:
        order = {this, [this] { AngerAction(); }};
        break;
    case OrderType::NoAction:
        order = nullptr;
        break;
    }
    // Marks that the new order hasn't attacked yet. If an attack of the previous order ends now,
    // `AttackEnd` only resumes and doesn't report this order as over.
    is_attack_order_begun = false;
    SetRoutine(&EnemyController::Resume);
    // Starts the order now if the enemy is free. If it is in the middle of another state, `Resume`
    // does nothing yet and stays the routine for later.
    Resume();
}

void EnemyController::AddOverrideOrder(OverrideOrderData in_data) {
    // Rage can be requested more than once, so an equal entry isn't added twice.
    if (std::ranges::find(override_order_data_list, in_data) == override_order_data_list.end())
        override_order_data_list.push_back(in_data);
}

void EnemyController::ClearOverrideOrder() {
    // Without overrides there is nothing to undo, and a running order must not be reported as
    // ended.
    if (override_order_data_list.empty()) return;
    override_order_data_list.clear();
    EndOrder();
}

void EnemyController::AddAngerOverrideOrder() {
    for (const OverrideOrderData& data : anger_override_order_data)
        AddOverrideOrder(data);
}

void EnemyController::RemoveAngerOverrideOrder() {
    for (const OverrideOrderData& data : anger_override_order_data)
        RemoveOverrideOrder(data);
}

bool EnemyController::StartAnger() {
    if (!SendEvent(ActionEvent::Anger)) return false;
    PushActionButton(EnemyAttackActionType::Anger);
    // Passes the overrides unchanged and gives no callback. The enemy has no action during the
    // rage, and the giver of the original order still waits for its report.
    SetOrder(OrderType::NoAction);
    state_machine->attack_end_action = {this, [this] {
                                            state_machine->attack_end_action = nullptr;
                                            // Must come before the `TargetMove` below. With the
                                            // overrides still in the list, that order would become
                                            // `Anger` again and the rage would never end.
                                            RemoveAngerOverrideOrder();
                                            EndOrder();
                                            SetOrder(OrderType::TargetMove);
                                        }};
    return true;
}

// Battle

void EnemyController::BattleStart() {
    HpCheck();
    BattleAIController::BattleStart();
    const BattleActionData& data = *GetBattleActionData();
    const auto battle = BattleManager::instance();
    const auto& assessor = battle->battle_data_assessor;
    PlaySE(owner->transform().Position(), assessor->GetAcbFile(assessor->default_se_acb_file),
           data.battle_start_se_cue_name, data.battle_start_se_pitch, data.battle_start_se_volume);
    owner->override_move_speed = 0;
    nav_agent->stoppingDistance = stopping_distance;
    stop_wait_point = owner->transform().Position();
    battle_area_range = battle->GetBattleAreaRange();
    // An enemy that rages from the start gets no rage order here. The overrides turn its first
    // order into one, whatever that order is, and stay until the rage is over.
    if (battle_component->AngerCheck(Battle::AngerCheck::CheckType::BattleStart)) AddAngerOverrideOrder();
    if (auto* special = state_machine->special_attack_skill()) special->skip_not_play_cut = true;
}

void EnemyController::BattleEnd(bool is_hp_heal) {
    BattleAIController::BattleEnd(is_hp_heal);
    SetTargetObj(nullptr);
    // Makes the enemy's own position its goal, so that no old goal is left from the battle.
    goal_pos = owner->transform().Position();
    nav_agent->stoppingDistance = stopping_distance;
    next_action.clear();
    // Dropped without being called: after the battle, the giver of the order gets no report.
    order_callback = nullptr;
    order = nullptr;
    action_event = nullptr;
    StopMove();
}

void EnemyController::SetTargetObj(Ref<FieldObject> in_target_obj) {
    const auto pawn = in_target_obj.As<PawnObject>();
    const auto target = pawn ? pawn->GetController<BattleController>() : nullptr;
    // Noted now, as `in_target_obj` is moved from in the next statement and can't be tested
    // afterwards.
    const bool isNone = !in_target_obj;
    BattleAIController::SetTargetObj(std::move(in_target_obj));
    if (!isNone) SetSearchAngle(180);
    if (const BattleParameter* parameter = target ? target->GetBattleParameter() : nullptr)
        if (parameter->style_master_data) SetCompatibility(parameter->style_master_data->style_type);
    // A target that isn't a fighter leaves the routine as it is. Losing the target or gaining a
    // fighter makes the enemy choose its action anew.
    if (isNone || target) SetRoutine(&EnemyController::Resume);
}

// Reactions to hits, and recovering from them

void EnemyController::Resume() {
    // Waits for the current attack or reaction to finish. Setting an action earlier would let the
    // enemy walk in the middle of an animation.
    if (state_machine->IsTransitionPending() || !IsLocomotionState()) return;
    // The order of the checks is the priority: death, stun, the order, and patrol last. In battle
    // the order is used even if it is null, and the enemy then does nothing; it patrols only
    // outside battle and with a route.
    const BattleParameter& parameter = *GetBattleParameter();
    if (parameter.IsDead())
        SendDeadStartState();
    else if (parameter.IsSwoon())
        SetRoutine(&EnemyController::SwoonAction);
    else if (IsBattle() || route_list.empty())
        action_event = order;
    else
        action_event = {this, [this] { PatrolAction(); }};
}

bool EnemyController::React(ActionStateEventId event) {
    if (!SendEvent(event)) return false;
    // Takes the callback away, so that a broken attack doesn't count as finished. `order` and
    // `next_action` stay, and `Resume` begins the same attack again after the reaction.
    const Callback<> end = std::exchange(state_machine->attack_end_action, {});
    current_hold = false;
    SetRoutine(&EnemyController::Resume);
    // If this reaction interrupts the enemy's rage, run the callback for the end of the rage. Otherwise the
    // enemy would start the rage again and again.
    if (state_machine->IsCurrentState<PawnAngerActionState>()) end();
    return true;
}

bool EnemyController::React(ActionStateEventId event, DamageAction hit) {
    if (!React(event)) return false;
    // Stored only after the event was accepted. A refused hit must not replace the data of the
    // reaction that is playing.
    state_machine->damage_action_data = hit;
    return true;
}

void EnemyController::Down(DamageAction hit, bool) { React(ActionEvent::Down, hit); }
void EnemyController::Flinch(DamageAction hit, bool) { React(ActionEvent::Flinch, hit); }
bool EnemyController::BlownAway(DamageAction hit, bool) { return React(ActionEvent::BlownAway, hit); }
void EnemyController::BreakDown(DamageAction hit, bool) { React(ActionEvent::BreakDown, hit); }
void EnemyController::Launcher(DamageAction hit, bool) { React(ActionEvent::Launcher, hit); }
void EnemyController::GrappleDamage(DamageAction hit, bool) { React(ActionEvent::GrappleDamage, hit); }

void EnemyController::GuardBreak(const std::optional<skill::GuardBreakData>& in_guard_break_data, bool) {
    if (React(ActionEvent::GuardBreak)) state_machine->hit_guard_break_data = in_guard_break_data;
}

void EnemyController::GrappleDamageCancel() {
    InsertAnimCancel();
    // Lets hits reach the enemy again; `DeadWait` clears the same flag to shut them out.
    battle_component->damege_flag = true;
    is_down = false;
    if (SendEvent(ActionEvent::Idle)) SetRoutine(&EnemyController::Resume);
}

void EnemyController::SwoonAction() {
    if (GetBattleParameter()->IsSwoon()) {
        // The event is sent only until the stun state is reached, so the enemy is stopped once and
        // not at every call.
        if (!state_machine->IsCurrentState<PawnSwoonActionState>() && SendEvent(ActionEvent::Swoon))
            StopMove();
        return;
    }
    // Set before `EndOrder`, because the callback may give a new order at once, and its routine
    // must not be overwritten.
    SetRoutine(&EnemyController::Resume);
    EndOrder();
}

// Death

void EnemyController::LastHit(int in_character_id, SkillType in_skill_type, bool is_player_root_trans) {
    // Several hits can land on a dying enemy, but the death may be handled and passed on to the
    // `BattleManager` only once.
    if (std::exchange(is_last_hit_call, true)) return;
    // Without this, the end of the current attack could still start the next step of a combo.
    state_machine->attack_end_action = nullptr;
    HideHpGauge();
    auto battle = BattleManager::instance();
    // A last hit with a hit stop forces a flinch, and one without a reaction starts the death at
    // once. Otherwise the reaction plays to its end first, and `Resume`, set below, starts the
    // death when the enemy is back in a locomotion state.
    if (battle && battle->IsLastHitStop(GetEnemyType()))
        SurelyFlinch();
    else if (state_machine->damage_action_data.reaction == AttackColliderParameter::Category::None)
        SendDeadStartState();
    if (battle) battle->CharaDead(*this, in_character_id, in_skill_type, is_player_root_trans);
    SetRoutine(&EnemyController::Resume);
}

// Hides the HP bar of a dying enemy. Otherwise the bar would stay where the head was.
void EnemyController::HideHpGauge() {
    if (hp_bar_data) SetHpGaugeVisible(false);
}

void EnemyController::SendDeadStartState() {
    SendEvent(ActionEvent::DeadStart);
    HideHpGauge();
    // Both `LastHit` and `Resume` can lead here, so the flag makes sure that only one wait runs.
    if (!std::exchange(is_dead_wait, true)) DeadWait().Forget();
}

// Lets hits reach the dying enemy for `dead_wait_time` seconds.
Task<> EnemyController::DeadWait() {
    float left = GetBattleActionData()->dead_wait_time;
    // With a `dead_wait_time` of 0 the loop is skipped and hits are shut out immediately.
    while (left > 0) {
        co_await NextFrame();
        // Checked after every frame, as the death animation may end first and `DeadAnimEnd` then
        // has the object destroyed.
        if (IsDestroyed() || !owner) co_return;
        left -= delta_time;
    }
    if (owner->capsule_collider) owner->capsule_collider->SetEnabled(false);
    battle_component->damege_flag = false;
}

void EnemyController::DeadAnimEnd() {
    state_machine->dead_anim_end_action = nullptr;
    // The bar must be deleted while `hp_bar_data` still leads to it. Clearing `hp_bar` afterwards
    // keeps `Action` from writing HP to a deleted bar.
    if (const auto labels = WorldLabels(); labels && hp_bar_data) labels->deleteUI(hp_bar_data);
    hp_bar_data = nullptr;
    hp_bar = nullptr;
    if (auto objects = ObjectManager::instance())
        objects->object().GetRequired<ObjectGenerator>().DestroyObject(Ref<FieldObject>(owner));
}

}
