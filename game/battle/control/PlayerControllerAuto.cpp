/*
 * Runs the player's character in auto battles as a loop of behaviours held in auto_battle_action.
 * AutoBattleAction calls the current one once the delay is over and there is a nav agent and a
 * living target. AttacklLottery picks a skill, a target and a distance and hands over to
 * VigilanceAction, which circles the target; AttackAction then approaches and strikes, and
 * AttackEnd leads back to the lottery. The target searches here also serve the start of a battle
 * that the player controls.
 */
#include "engine/core/Random.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/SearchCollider.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/GameDefine.h"

// Auto battle: the player's character chooses a skill, circles its target, approaches and attacks.
namespace solvane {

void PlayerController::AutoBattleAction() {
    // While the delay runs, the character stands still and the behaviour is set back to the
    // lottery, so it resumes with a fresh choice. With a delay of 1 and frames of 0.25, that takes
    // four frames.
    if (current_auto_action_delay_time > 0) {
        auto_battle_action = {this, [this] { AttacklLottery(); }};
        StopMove();
        current_auto_action_delay_time -= delta_time;
    } else if (!nav_agent) {
        // Fetching the agent uses up this frame. AttackAction uses nav_agent without a null check,
        // so no behaviour may run before it is set.
        nav_agent = owner->GetNavAgent();
    } else if (!HasLivingTarget()) {
        StopMove();
        TargetSearch(true);
    } else {
        // Call a copy, because the behaviour may assign auto_battle_action while it is running and
        // would then destroy the callable that is being executed.
        const Callback<> now = auto_battle_action;
        now();
    }
}

// A full special gauge goes before everything else. Otherwise the first usable entry of the order
// wins: with Grapple, SA, Normal and a grapple that is cooling down, SA is chosen. Normal is the
// fallback if no entry is usable.
SkillType PlayerController::ChooseSkill() const {
    if (GetBattleParameter()->special_gauge >= GameDefine::MAX_ANGER_GAUGE &&
        state_machine->special_attack_skill())
        return SkillType::Special;
    auto usable =
        std::ranges::find_if(skill_lottery_order, [this](SkillType type) { return IsSkillAvailable(type); });
    return usable != skill_lottery_order.end() ? *usable : SkillType::Normal;
}

void PlayerController::AttacklLottery() {
    if (!battle_component) {
        attack_stopping_distance = stopping_distance;
        return;
    }
    current_skill_type = ChooseSkill();
    const auto& skills = *GetBattleParameter()->skills;
    const auto skill = std::ranges::find_if(skills, [this](const GameSkillParameter& each) {
        return each.skill_master_data && each.skill_master_data->skill_type == int(current_skill_type);
    });
    // If the character has no skill of this type, the current behaviour and the timers stay as
    // they are.
    if (skill == skills.end()) return;
    current_attack_delay_time = attack_wait_time;
    const SkillMasterData& master = *skill->skill_master_data;
    // The distance varies within the skill's range, so the character doesn't always attack from
    // the same spot. With a range of 2 to 4, it may be 3.2.
    const float distance = Random::Range(master.min_distance, master.max_distance);
    // This is the time the character may spend approaching; AttackAction counts it down.
    attack_extension = 3;
    // Search before computing the stopping distance, which depends on the target that the
    // character could overlap.
    TargetSearch(true);
    attack_stopping_distance = StoppingDistance(distance);
    // Wait until the target has stood up, unless the skill tramples on it.
    if (current_skill_type != SkillType::Trample && IsTargetDown()) current_skill_type = SkillType::None;
    SelectVigilanceDirection();
    auto_battle_action = {this, [this] { VigilanceAction(); }};
}

bool PlayerController::IsSkillAvailable(SkillType in_skill_type) const {
    const auto isUsable = [](const skill::ActiveSkill* skill) {
        return skill && skill->IsAvailable() && skill->TriggerCondition();
    };
    switch (in_skill_type) {
    case SkillType::SA: {
        const auto& levels = state_machine->sa_attack_skill_list;
        // The level at the cool time index must be available, while the trigger condition is taken
        // from the first level. The size check also covers an empty list.
        const size_t used = size_t(state_machine->cool_time_sa_skill_index);
        return used < levels.size() && levels[used]->IsAvailable() && levels.front()->TriggerCondition();
    }
    case SkillType::Grapple:
        return isUsable(state_machine->grapple_attack_skill());
    case SkillType::Special:
        return GetBattleParameter()->special_gauge >= GameDefine::MAX_ANGER_GAUGE &&
               isUsable(state_machine->special_attack_skill());
    case SkillType::Normal: {
        const auto& chain = state_machine->normal_attack_skill_list;
        return !chain.empty() && isUsable(chain.front().Get());
    }
    default:
        return false;
    }
}

Ref<PawnObject> PlayerController::FindOpponent(float in_distance, bool in_down_check) const {
    auto pawns = Battle::BattleUtility::GetEnemyPawnList(ObjectGroup::Player, in_down_check);
    // Hidden pawns and pawns that can't be targeted are removed first, so they can't win over a
    // valid one. The angle of 360 accepts opponents on all sides.
    std::erase_if(pawns,
                  [this](const auto& pawn) { return !pawn->object().IsActive() || !CanTarget(*pawn); });
    return Battle::BattleUtility::GetLookAtEnemyPawn(std::move(pawns), *owner, in_distance, 360);
}

// The search widens step by step: near opponents with the down check, near ones without it, then,
// only in an auto battle, the whole area. If nothing is found, the previous target stays.
bool PlayerController::TargetSearch(bool in_down_check) {
    if (!nav_agent) nav_agent = owner->GetNavAgent();
    if (!search_collider) return false;
    const float distance = search_collider->GetSearchDeistance();
    auto found = FindOpponent(distance, in_down_check);
    if (!found && in_down_check) found = FindOpponent(distance, false);
    // If no opponent is near, an auto battle continues with any opponent that is left.
    if (!found && is_auto && IsBattle()) found = FindOpponentAnywhere();
    if (found) Aim(found);
    return bool(found);
}

Ref<PawnObject> PlayerController::FindOpponentAnywhere() const {
    // Twice the range spans the area: with a range of 10 from the centre, two pawns at opposite
    // edges are 20 apart. This needs a BattleManager, so call it only during a battle.
    return FindOpponent(2 * BattleManager::instance()->GetBattleAreaRange(), false);
}

// Keeps the target, target_trans, the goal and the camera on the same pawn. The opponent must not
// be null; the nav agent and the HUD may be.
void PlayerController::Aim(const Ref<PawnObject>& opponent) {
    SetTargetObj(opponent);
    target_trans = &opponent->object();
    goal_pos = opponent->transform().Position();
    if (nav_agent) nav_agent->SetDestination(goal_pos);
    if (player_ui && player_ui->camera_controller) player_ui->camera_controller->StartLockOn(*opponent);
}

// A dead target doesn't count, even while its body is still there.
bool PlayerController::HasLivingTarget() const {
    const auto controller = TargetController();
    const BattleParameter* parameter = controller ? controller->GetBattleParameter() : nullptr;
    return target_trans && parameter && !parameter->IsDead();
}

bool PlayerController::IsTargetDown() const {
    const auto controller = TargetController();
    return controller && controller->IsDown();
}

void PlayerController::VigilanceAction() {
    if (!GetTargetObj()) {
        TargetSearch(current_skill_type != SkillType::Trample);
    } else if (search_collider && glm::distance(GetTargetPos(), owner->transform().Position()) >
                                      search_collider->GetSearchDeistance()) {
        // The target has moved out of the search distance, so circling makes no sense. Approach at
        // once instead of waiting for the attack time.
        return AttackAction();
    } else if (!IsTargetDown()) {
        return Circle(0.1f);
    }
    // Reached when a target was missing or is down. The character waits in place, and this
    // behaviour is tried again in the next frame.
    StopMove();
    state_machine->SetAnimParameterFloat("VelocityZ", 0);
}

void PlayerController::AttackAction() {
    // With a disabled agent the character can't approach. The attack is only postponed, and
    // attack_extension isn't used up.
    if (!nav_agent->Enabled()) return;
    nav_agent->stoppingDistance = attack_stopping_distance;
    const auto event = SendAttackStateId(current_skill_type);
    if (!target_trans || !event) return AttackEnd();
    goal_pos = target_trans->transform.Position();
    owner->is_rotation = true;
    Chase();
    const bool isNormal = current_skill_type == SkillType::Normal;
    if (!IsAttackDistance() || (isNormal && !IsNormalPossible())) {
        // Only time in a locomotion state counts. Starting from 3 with frames of 0.5, the
        // character gives up after six such frames out of reach.
        if (IsLocomotionState()) attack_extension -= delta_time;
        // Give up after a while, as another opponent may be within reach.
        if (attack_extension <= 0) AttackEnd();
        return;
    }
    if (isNormal) state_machine->normal_attack = true;
    // If the event is refused, the end callback isn't set and the character isn't stopped, so the
    // attack can be tried again in the next frame.
    if (!SendEvent(*event)) return;
    state_machine->attack_end_action = {this, [this] { AttackEnd(); }};
    StopMove();
}

// Called at the end of an attack. Chooses the next attack, unless the delay after the player's last input is
// still running. In that case, AutoBattleAction chooses the next attack after the delay.
void PlayerController::AttackEnd() {
    if (current_auto_action_delay_time <= 0) AttacklLottery();
}

}
