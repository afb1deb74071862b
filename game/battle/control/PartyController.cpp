/*
 * Sets up party members for battle, hands a running state machine over to a new controller, and
 * provides their reactions to hits and their movement in automatic battle. A new character gets
 * its tag, layers and search collider from TakeSide and its state machine from CreateMachine,
 * whereas TakeOver adopts the machine that the pawn already has. Reactions go through SendEvent,
 * and the state machine decides whether they happen. In automatic battle, Circle moves the
 * character around its target until the attack delay has run out, then makes AttackAction the next
 * action.
 */
#include "game/battle/control/PartyController.h"

#include "engine/core/Random.h"
#include "engine/physics/Physics.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/SearchCollider.h"
#include "game/battle/pawn/states/AttackStates.h"
#include "game/battle/pawn/states/DamageStates.h"
#include "game/battle/pawn/states/LocomotionStates.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/GameDefine.h"

namespace solvane {

void PartyController::StateMachineTransitionInitialize() {
    BattleAIController::StateMachineTransitionInitialize();
    // A special skill may break off a flinch.
    state_machine->AddTransition<PawnFlinchActionState, PawnSpecialSkillActionState>(
        int(ActionStateEventId::SpecialSkill));
    // Party members that the player doesn't control need these transitions, too: they keep their state
    // machine when the player switches to them.
    state_machine->AddAnyTransition<PawnMapChangeActionState>(int(ActionStateEventId::MapChange));
    // This gives the map change state a way back to idle.
    state_machine->AddTransition<PawnMapChangeActionState, PawnIdleActionState>(
        int(ActionStateEventId::Idle));
}

Ref<PlayerUI> PartyController::GetHud() const { return PlayerUI::instance(); }

// Initialization

void PartyController::TakeSide(const std::string& in_tag, Callback<Ref<PawnObject>> in_discover) {
    player_ui = GetHud();
    nav_agent = owner->GetNavAgent();
    using namespace Battle::BattleUtility;
    // The pawn's layer is named after the enemy's tag, but the layer of its search collider after
    // its own tag. Swapping the two would change what the collider meets.
    const std::string enemy = GetEnemyTag(in_tag);
    SetTag(in_tag);
    SetLayer(GetEnemyLayerName(enemy));
    search_collider = owner->object().GetInChildren<SearchCollider>(true);
    // A pawn without a search collider still has its tag and layer by now, but in_discover is
    // dropped and never called.
    if (!search_collider) return;
    search_collider->SetSearchTag(enemy);
    search_collider->SetLayer(GetAttackColliderLayerName(in_tag));
    search_collider->discover_action = std::move(in_discover);
}

void PartyController::CreateMachine(BattleParameter& in_battle_parameter) {
    // The meshes copy the layer that the object has at this moment, so the object's layer must be
    // set before.
    owner->SetMeshLayer(owner->object().layer);
    // The steps below write to state_machine, so it has to exist first.
    StateMachineInitialize();
    AddCharaChangeSkill(in_battle_parameter);
    if (const auto& character = in_battle_parameter.another_character_master_data)
        state_machine->SetCharacterFacialData(character->another_character_id);
    if (const auto& data = BattleManager::instance()->battle_data_assessor->status_effect_data_obj) {
        state_machine->status_effect_data = data;
        state_machine->text_next_time = data->text_next_time;
    }
}

void PartyController::TakeOver() {
    state_machine = Ref<PawnActionStateMachine>(owner->state_machine).As<BattlePawnActionStateMachine>();
    owner->object().GetRequired<BattleComponent>().ChangeController(*this);
    // The machine must point to this controller before the current action is bound again below.
    state_machine->battle_controller = this;
    // The current action continues, so let it use the new controller.
    if (auto* now = dynamic_cast<BattlePawnActionState*>(state_machine->CurrentState())) now->Bind();
    // These callbacks were stored for the previous controller. Left in place, they would still run
    // when the current action ends.
    state_machine->attack_end_action = nullptr;
    state_machine->next_normal_attack_action = nullptr;
    state_machine->dead_anim_end_action = nullptr;
    // Only the character that the player controls uses the HUD's guard gauge. For that character,
    // PlayerController::TakeLead sets `guard_gauge` again after this call.
    state_machine->guard_gauge = nullptr;
    state_machine->stack_status_effect_list.clear();
    GetBattleParameter()->hp_check__callback = {this, [this] { HpCheck(); }};
    // Changes of the HP before this point did not reach this controller, so the check is made once
    // by hand.
    HpCheck();
    owner->EnableCharacterController();
}

void PartyController::ShowStatusEffects() {
    const BattleParameter& parameter = *GetBattleParameter();
    // Icons are removed first, because the loop adds one for every effect with an icon and would
    // otherwise double those already shown.
    if (player_ui) player_ui->PartyCharaButtonRemoveAllStatusIcon(parameter);
    for (const auto& effect : parameter.status_effects)
        if (effect->IsDirectType(StatusEffect::DirectType::Icon))
            AddStatusEffectIcon(effect->status_effect_type, effect->master_data->effectValue);
}

void PartyController::PlayBattleSE(const std::string& in_cue_name, float in_pitch, float in_volume) {
    const auto& battle = BattleManager::instance()->battle_data_assessor;
    PlaySE(owner->transform().Position(), battle->GetAcbFile(battle->default_se_acb_file), in_cue_name,
           in_pitch, in_volume);
}

void PartyController::LoadCutIns() {
    const auto style = GetBattleParameter()->style_master_data;
    const auto team = BattleManager::instance()->battle_data_assessor->team_attack_skill_data;
    // Without style data neither image is loaded, as the team image can also depend on the style's
    // id.
    if (!style) return;
    LoadCutInImage(style->cut_in_image_addressable_name).Forget();
    if (!team) return;
    const std::string& base = team->cut_in_base_addressable_name;
    // A base name is completed with the style's id: base "Cut_" and id 7 give "Cut_7". If there is
    // no base name, all styles share one image.
    LoadTeamAttackCutInImage(base.empty() ? team->test_cut_in_addressable_name
                                          : base + std::to_string(style->style_id))
        .Forget();
}

// Targets

Ref<BattleController> PartyController::TargetController() const {
    // The result is null without a target, and also when the target is not a pawn. Callers have to
    // check it.
    const auto pawn = GetTargetObj().As<PawnObject>();
    return pawn ? pawn->GetController<BattleController>() : nullptr;
}

void PartyController::TellTarget() const {
    GameDataAccessor::instance()->temp->debug_parameter.player_target_controller = TargetController();
}

// Returns `in_distance`, or a larger distance if the character would otherwise touch its target. If
// `in_distance` is 0 or there is no target, the result is at least 1.
float PartyController::StoppingDistance(float in_distance) const {
    constexpr float gap = 0.15f;
    const auto target = TargetController();
    if (in_distance == 0 || !target) return std::max(in_distance, 1.0f);
    // With radii of 0.4 and 0.5 the smallest distance is 1.05, so a request for 0.8 becomes 1.05
    // while 2 stays 2.
    return std::max(in_distance, GetPawnRadius() + target->GetPawnRadius() + gap);
}

// Reactions to hits. If the state machine refuses a reaction, nothing changes.

bool PartyController::React(ActionStateEventId in_event, DamageAction in_damage_action_data) {
    // The event goes first. A refused hit must neither refund the cooldown of the running skill
    // nor replace the data of an earlier hit.
    if (!SendEvent(in_event)) return false;
    if (const auto& skill = state_machine->current_skill) skill->RefundCooldown();
    state_machine->damage_action_data = in_damage_action_data;
    return true;
}

void PartyController::Down(DamageAction hit, bool) { React(ActionStateEventId::Down, hit); }
void PartyController::Flinch(DamageAction hit, bool) { React(ActionStateEventId::Flinch, hit); }
// Of these reactions, only this one tells the caller whether the state machine accepted it.
bool PartyController::BlownAway(DamageAction hit, bool) { return React(ActionStateEventId::BlownAway, hit); }
void PartyController::BreakDown(DamageAction hit, bool) { React(ActionStateEventId::BreakDown, hit); }
void PartyController::Launcher(DamageAction hit, bool) { React(ActionStateEventId::Launcher, hit); }
void PartyController::GrappleDamage(DamageAction hit, bool) { React(ActionStateEventId::GrappleDamage, hit); }

void PartyController::GrappleDamageCancel() {
    InsertAnimCancel();
    // Both flags are set whether or not the machine accepts the change to idle.
    battle_component->damege_flag = true;
    is_down = false;
    SendEvent(ActionStateEventId::Idle);
}

void PartyController::GuardBreak(const std::optional<skill::GuardBreakData>& in_guard_break_data, bool) {
    // This bypasses React, so no cooldown is refunded and damage_action_data keeps its value.
    if (SendEvent(ActionStateEventId::GuardBreak)) state_machine->hit_guard_break_data = in_guard_break_data;
}

// Starts the team attack. Calls `in_attack_end` once, even if the attack can't start.
void PartyController::TeamAttackSkillFire(float in_team_attack_value, Callback<> in_attack_end) {
    // If the event is refused, in_attack_end runs before this method returns, so the caller must
    // be ready for it by then.
    if (!SendEvent(ActionStateEventId::TeamAttack)) return in_attack_end();
    state_machine->team_attack_skill()->SetTeamAttackValue(in_team_attack_value);
    state_machine->team_attack_end_action = {this, [this, in_attack_end] {
                                                 state_machine->team_attack_end_action = nullptr;
                                                 in_attack_end();
                                             }};
}

// Movement around the target in automatic battle

void PartyController::SelectVigilanceDirection() {
    direction_type = Random::Below(2) == 0 ? DirectionType::Left : DirectionType::Right;
}

bool PartyController::IsAttackDistance() {
    // The limit is whatever stoppingDistance was set last, so set it for the planned attack before
    // asking.
    return target_trans && glm::distance(owner->transform().Position(), target_trans->transform.Position()) <=
                               nav_agent->stoppingDistance;
}

void PartyController::Circle(float in_step) {
    if (!state_machine->IsRunning() || !IsLocomotionState()) return;
    // Coming within half of vigilance_rection draws a new side once. change_direction then blocks
    // further draws, or the character would pick a side at random in every frame while it is near.
    if (!change_direction && TargetDistance() <= vigilance_rection / 2) {
        SelectVigilanceDirection();
        change_direction = true;
    }
    UpdateDirectionvelocity();
    nav_agent->stoppingDistance = 0;
    // The character keeps facing its target while it steps sideways, so turning towards the
    // walking direction is switched off and a tenth of the remaining turn is made per call.
    owner->is_rotation = false;
    const Transform& here = owner->transform();
    const glm::vec3 way = GetTargetPos() - here.Position();
    owner->transform().SetRotation(glm::slerp(here.Rotation(), LookRotation(way), 0.1f));
    goal_pos = here.Position() + direction * in_step;
    velocity = direction / 5.0f;
    // The delay is tested before it is reduced. With 0.05 s left and frames of 0.02 s, three calls
    // only circle and the fourth switches to the attack. That call has still set the velocity for
    // circling.
    if (current_attack_delay_time <= 0) {
        state_machine->SetAnimParameterFloat("VelocityZ", 0);
        auto_battle_action = {this, [this] { AttackAction(); }};
    }
    current_attack_delay_time -= delta_time;
}

}
