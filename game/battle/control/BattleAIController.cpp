/*
 * Gives computer-controlled pawns their movement and the mapping from skills to state machine
 * events. Chase asks NextCorner for the next point on the way to `goal_pos`, turns the pawn
 * towards it and sets `velocity` from the direction the pawn then faces. NextCorner keeps the path
 * between calls and renews it through FindPath when it is old or the goal has moved. GetMoveAngle
 * reads the same `velocity` relative to the pawn's body.
 */
#include "game/battle/control/BattleAIController.h"

#include "game/battle/flow/BattleArea.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/states/DamageStates.h"

namespace solvane {

BattleAIController::BattleAIController() = default;
BattleAIController::~BattleAIController() = default;

// Returns the square of the distance, which saves a root. Compare it with squared limits: a target
// 3 metres away gives 9.
float BattleAIController::TargetDistance() const {
    const glm::vec3 way = GetTargetPos() - owner->transform().Position();
    return glm::dot(way, way);
}

bool BattleAIController::IsDamageState() const {
    // The states of dying and being dead count as damage too.
    return IsCurrentState({"PawnDownActionState", "PawnDownLoopActionState", "PawnFlinchActionState",
                           "PawnBlownAwayActionState", "PawnBreakDownActionState", "PawnLauncherActionState",
                           "PawnThrowTechActionState", "PawnDeadStartActionState", "PawnDeadActionState"});
}

void BattleAIController::SurelyFlinch() {
    // A copy, so the values passed to Flinch stay the same even if the state machine's data
    // changes meanwhile.
    const skill::DamageActionData last = state_machine->damage_action_data;
    Flinch(last, false);
}

bool BattleAIController::IsNormalPossible() const {
    return state_machine && state_machine->IsNormalPossible();
}

std::optional<ActionStateEventId> BattleAIController::SendAttackStateId(SkillType in_type) {
    switch (in_type) {
    case SkillType::Normal:
        return ActionStateEventId::Attack;
    case SkillType::SA:
        return ActionStateEventId::SASkill;
    case SkillType::Grapple:
        return ActionStateEventId::GrappleSkill;
    case SkillType::Special:
        return ActionStateEventId::SpecialSkill;
    case SkillType::Guard:
        return ActionStateEventId::Guard;
    case SkillType::Trample:
        return ActionStateEventId::Trample;
    case SkillType::Goad:
        return ActionStateEventId::Gord;
    default:
        // Types without an event of their own give an empty result, which the caller must check.
        return {};
    }
}

void BattleAIController::AddCharaChangeSkill(BattleParameter& in_parameter) const {
    const auto add = [&](SkillType type, int common) {
        const bool has = std::ranges::any_of(*in_parameter.skills, [type](const GameSkillParameter& skill) {
            return !skill.skill_master_data || skill.skill_master_data->skill_type == int(type);
        });
        if (has) return;
        // A skill without master data is not added. Once a skill of the type is in the list, a
        // repeated call adds no second one.
        if (GameSkillParameter skill(common); skill.skill_master_data) in_parameter.skills->push_back(skill);
    };
    add(SkillType::CharaChangeIn, 10);
    add(SkillType::CharaChangeOut, 11);
}

// Paths

NavPath BattleAIController::FindPath(glm::vec3 goal) const {
    const auto battle = BattleManager::instance();
    // An active battle area provides the path, with room for the pawn's radius. Otherwise the
    // navigation agent does, so `nav_agent` must be set in that case.
    if (battle && battle->battle_data_assessor)
        if (const auto area = battle->battle_data_assessor->battle_area; area && area->object().IsActive())
            return area->FindPath(owner->transform().Position(), goal, GetPawnRadius());
    return nav_agent->PathTo(goal);
}

std::optional<glm::vec3> BattleAIController::NextCorner(glm::vec3 goal) {
    // Other characters move as well, so the path is searched again from time to time.
    constexpr float max_age = 0.5f, max_shift = 0.5f, reached = 0.1f;
    const glm::vec3 here = owner->transform().Position();
    // The age grows only when this method is called, by one `delta_time` each time, so call it at
    // most once per frame.
    path_age += delta_time;
    if (path_age > max_age || glm::distance(path_goal, goal) > max_shift) {
        path = FindPath(goal).corners;
        path_goal = goal;
        path_age = 0;
        // The goal and age are already stored, so a failed search isn't repeated in every frame,
        // but only after `max_age` or when the goal moves. Until then the method returns the goal
        // itself.
        if (path.empty()) return {};
    }
    // `reached` is compared with a squared distance, so a corner counts as reached within about
    // 0.32 metres. Height is ignored, so that a corner above or below the pawn's origin can be
    // reached as well.
    std::erase_if(path, [&](glm::vec3 corner) {
        const glm::vec2 way = glm::vec2(corner.x - here.x, corner.z - here.z);
        return glm::dot(way, way) < reached;
    });
    return path.empty() ? goal : path.front();
}

void BattleAIController::Chase() {
    if (!state_machine || !state_machine->IsRunning() || !nav_agent) return;
    if (nav_agent->Enabled() && !nav_agent->IsOnMesh()) return;
    if (IsLocomotionState()) {
        owner->override_move_speed = 0;
        const glm::vec3 here = owner->transform().Position();
        const float distance = glm::distance(here, goal_pos);
        // The second condition keeps a stopping distance of 0 from leading to a direction of no
        // length.
        if (distance >= nav_agent->stoppingDistance && distance > 1e-5f) {
            glm::vec3 way = NextCorner(goal_pos).value_or(goal_pos) - here;
            way = glm::length(way) > 1e-5f ? glm::normalize(way) : glm::vec3(0);
            // Takes over the pawn's present tilt, so slopes on the path don't pitch the body up or
            // down.
            way.y = owner->transform().Forward().y;
            owner->RotateToVelocityDirection(way);
            // Read again after the turn: the pawn moves where it now faces, not straight at the
            // corner, and so doesn't slide sideways. Within 1 metre of the goal the velocity drops
            // to a fifth.
            const glm::vec3 forward = owner->transform().Forward();
            velocity = {forward.x, way.y, forward.z};
            if (distance < 1) velocity /= 5.0f;
        } else {
            StopMove();
        }
    }
    state_machine->SetAnimParameterFloat("VelocityZ", 0);
}

void BattleAIController::UpdateDirectionvelocity() {
    const Transform& here = owner->transform();
    switch (direction_type) {
    case DirectionType::None:
        direction = {0, 0, 0};
        break;
    case DirectionType::Back:
        direction = -here.Forward();
        break;
    case DirectionType::Right:
        direction = here.Right();
        break;
    case DirectionType::Left:
        direction = -here.Right();
        break;
    // Any other type, not only a forward one, moves the pawn ahead.
    default:
        direction = here.Forward();
        break;
    }
}

float BattleAIController::GetMoveAngle() const {
    const Transform& body = owner->transform();
    const float angle =
        glm::degrees(std::atan2(glm::dot(velocity, body.Right()), glm::dot(velocity, body.Forward())));
    // Rounds to the nearest quarter turn, clockwise from the front. Adding 360 keeps the value
    // positive, since `%` would otherwise give negative results. For -90 degrees, 315 / 90 = 3.5
    // gives quarter 3, thus 270; for 50 degrees, 455 / 90 gives 5, and 5 % 4 = 1, thus 90. A pawn
    // at rest gives 0.
    const int quarter = int(std::floor((angle + 360 + 45) / 90)) % 4;
    return float(quarter) * 90;
}

}
