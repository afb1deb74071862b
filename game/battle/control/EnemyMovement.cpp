/*
 * Walks an enemy along its route on patrol, and places it around its target in battle. A routine
 * plans with PlanWay, which writes the next corner to target_pos; IsBlocked and IsArrived then
 * test that corner, and WalkTo turns it into a velocity. IsArrived reads the agent's
 * stoppingDistance, so a routine sets this first. TargetPointMove and TargetPointMoveDirection
 * take turns through SetRoutine: one walks to the waiting place, the other waits there and starts
 * the next walk once the enemy is too far away.
 */
#include "engine/core/Numbers.h"
#include "engine/physics/Physics.h"
#include "game/battle/control/EnemyController.h"
#include "game/battle/flow/BattleArea.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/skill/DamageFormula.h"
#include "game/data/EnemyRoute.h"
#include "game/platform/GameDefine.h"

namespace solvane {

// The distances at which a point counts as reached.
static constexpr float patrol_stopping_distance = 0.2f, battle_stopping_distance = 0.3f;
// The walking speed is divided by this while an enemy patrols or waits for its turn to attack.
static constexpr float walk_offset = 2;

// Patrol

void EnemyController::SetRoute(const EnemyRouteData* in_route) {
    const glm::vec3 here = owner->transform().Position();
    route_list.clear();
    // Without a route, the list holds only the present position. PatrolAction needs at least two
    // points, so the enemy then stays where it is.
    if (!in_route || in_route->route_list.empty()) {
        route_list = {here};
        return;
    }
    patrol_wait_time = in_route->wait_time;
    for (glm::vec3 offset : in_route->route_list) {
        // Route points are offsets from where the enemy stands now, so calling this again later
        // moves the whole route. The height comes from the floor at each point, not from the data.
        const glm::vec3 point = here + offset;
        route_list.push_back({point.x, owner->GetFloorPos(point).y, point.z});
    }
    route_index = 0;
    owner->route_list = route_list;
    goal_pos = route_list.front();
    if (nav_agent && nav_agent->Enabled()) nav_agent->SetDestination(goal_pos);
    action_event = {this, [this] { PatrolAction(); }};
}

void EnemyController::PatrolAction() {
    if (!nav_agent || !nav_agent->Enabled() || route_list.size() < 2) return;
    owner->override_move_speed = nav_agent->speed = walk_speed;
    nav_agent->stoppingDistance = patrol_stopping_distance;
    // Let the enemy turn to where it walks. A battle may have switched this off, so that the enemy keeps
    // facing its target.
    owner->is_rotation = true;
    if (!IsArrived(goal_pos)) {
        if (PlanWay(goal_pos)) WalkTo(target_pos, false);
        return;
    }
    StopMove();
    // The wait counts down only while the enemy stands at a point. It starts at 0, so the first
    // point costs a single frame; later points take patrol_wait_time, because the timer is
    // refilled when the next goal is chosen.
    if (current_patrol_wait_time >= 0) {
        current_patrol_wait_time -= delta_time;
        return;
    }
    // After the last point the enemy heads straight for the first: with three points the index
    // runs 0, 1, 2, 0.
    route_index = (route_index + 1) % route_list.size();
    goal_pos = route_list[route_index];
    current_patrol_wait_time = patrol_wait_time;
    owner->current_route_index = int(route_index);
}

// Walking

bool EnemyController::PlanWay(glm::vec3 goal) {
    if (!nav_agent || !nav_agent->Enabled() || !nav_agent->IsOnMesh()) return false;
    const auto corner = NextCorner(goal);
    // If no corner is found, target_pos keeps its old value, so callers must check the result
    // before using it.
    if (corner) target_pos = *corner;
    return corner.has_value();
}

bool EnemyController::IsArrived(glm::vec3 point) const {
    return glm::distance(owner->transform().Position(), point) <= nav_agent->stoppingDistance;
}

// Whether to stop walking to `target_pos`, because an obstacle or a party member is just beyond that point.
bool EnemyController::IsBlocked() const {
    static const uint32_t layers =
        Layers::Mask({GameDefine::DEFAULT_LAYER, GameDefine::PLAYER_LAYER, GameDefine::WAll_01_LAYER});
    // Height is ignored. The length check below avoids normalizing a zero vector, which would give
    // NaN, when the enemy is already at the point.
    const glm::vec3 way = (target_pos - owner->transform().Position()) * glm::vec3(1, 0, 1);
    return glm::length(way) > 1e-5f &&
           Physics::RayCast(target_pos + glm::vec3(0, 1, 0), glm::normalize(way),
                            {.length = battle_stopping_distance, .layers = layers});
}

void EnemyController::WalkTo(glm::vec3 point, bool eased) {
    glm::vec3 way = point - owner->transform().Position();
    way = glm::length(way) > 1e-5f ? glm::normalize(way) / walk_offset : glm::vec3(0);
    if (!eased) {
        velocity = way;
        return;
    }
    // Eased walking changes the velocity by at most speed times frame time. With speed 2 and
    // frames of 0.02 s that is 0.04 per frame, so reaching the full length of 0.5 from rest takes
    // 13 frames. A zero change takes the first branch, which avoids dividing by zero.
    const glm::vec3 change = way - velocity;
    const float step = nav_agent->speed * delta_time, length = glm::length(change);
    velocity = length <= step ? way : velocity + change / length * step;
}

bool EnemyController::FaceTarget() {
    const glm::vec3 way = GetTargetPos() - owner->transform().Position();
    const glm::quat now = owner->transform().Rotation();
    const float part =
        owner->override_rotation_speed != 0 ? owner->override_rotation_speed : owner->rotation_speed;
    const glm::quat next = way == glm::vec3(0) ? now : glm::slerp(now, LookRotation(way), part);
    // The rotation is set by hand here, so the pawn must not also turn towards its walking
    // direction. PatrolAction switches this on again.
    owner->is_rotation = false;
    owner->transform().SetRotation(next);
    // This compares the rotation before and after this frame's step, not the angle still left:
    // false means the step was below about 0.16 degrees. The absolute value is needed because q
    // and -q are the same rotation.
    return std::abs(glm::dot(now, next)) <= 0.999999f;
}

void EnemyController::StandStill() {
    FaceTarget();
    StopMove();
    SetMoveAngleAnimParameter();
    stop_wait_point = owner->transform().Position();
    // TargetPointMoveDirection counts this pause down before the enemy walks again.
    delay_move = init_move_wait_time;
}

glm::vec3 EnemyController::WaitPlace() const { return BattleAreaRange(GetTargetPos() + wait_point); }

glm::vec3 EnemyController::BattleAreaRange(glm::vec3 point) const {
    auto battle = BattleManager::instance();
    if (!battle || !battle->battle_data_assessor || !battle->battle_data_assessor->battle_area) return point;
    const glm::vec3 center = battle->battle_data_assessor->battle_area->transform().Position();
    // With a range of 20, a point 15 from the centre is pulled in to 10, while a point within 10
    // is clamped to 8 on each axis. Without a battle area the point is returned unchanged.
    const float radius = battle_area_range / 2;
    const glm::vec3 way = point - center;
    if (glm::length(way) > radius) return center + glm::normalize(way) * radius;
    const glm::vec3 half = glm::vec3(battle_area_range * 0.4f);
    return glm::clamp(point, center - half, center + half);
}

// The routines that carry out the orders of the EnemyGroupAI

void EnemyController::TargetMove() {
    if (!GetTargetObj()) {
        StopMove();
        action_event = nullptr;
        return;
    }
    if (!state_machine->IsRunning() || !IsLocomotionState()) return;
    nav_agent->stoppingDistance = battle_stopping_distance;
    // PlanWay must come first, as the other two checks read the target_pos that it sets.
    if (!PlanWay(GetTargetPos()) || IsBlocked() || IsArrived(target_pos)) return StandStill();
    WalkTo(target_pos, true);
    FaceTarget();
    SetMoveAngleAnimParameter();
}

void EnemyController::TargetPointMove() {
    if (!GetTargetObj()) {
        StopMove();
        action_event = nullptr;
        return;
    }
    if (!state_machine->IsRunning() || !IsLocomotionState()) return;
    owner->override_move_speed = nav_agent->speed = walk_speed;
    nav_agent->stoppingDistance = battle_stopping_distance;
    if (!PlanWay(target_point_move) || IsBlocked() || IsArrived(target_pos)) {
        StandStill();
        return SetRoutine(&EnemyController::TargetPointMoveDirection);
    }
    WalkTo(target_pos, true);
    FaceTarget();
    SetMoveAngleAnimParameter();
}

void EnemyController::TargetPointMoveDirection() {
    const glm::vec3 way = GetTargetPos() + wait_point - owner->transform().Position();
    // Both sides are squares: to allow 3 metres, target_distance has to be 9.
    if (glm::dot(way, way) < target_distance) {
        delay_move = 0.2f;
        // None makes DirectionAction take its standing branch, which faces the target and lets the
        // velocity fade. The direction drawn there is overwritten on the next pass through here.
        direction_type = DirectionType::None;
        DirectionAction();
    } else if (delay_move > 0) {
        delay_move -= delta_time;
    } else {
        target_point_move = WaitPlace();
        SetRoutine(&EnemyController::TargetPointMove);
    }
}

void EnemyController::DirectionAction() {
    if (!GetTargetObj()) {
        StopMove();
        action_event = nullptr;
        return;
    }
    constexpr float turning = 20;
    // Standing comes before each walk: None draws a direction, then move_wait_time runs out, then
    // the enemy walks. Arriving or being blocked draws a new direction and refills the wait.
    if (direction_type == DirectionType::None || move_wait_time >= 0) {
        SetSmoothDampMoveAngleAnimParameter(FaceTarget() ? turning : 0);
        if (direction_type == DirectionType::None) {
            velocity *= 0.9f;
            SelectVigilanceDirection();
        } else {
            StopMove();
            move_wait_time -= delta_time;
        }
        return;
    }
    if (!IsLocomotionState()) return;
    owner->override_move_speed = nav_agent->speed = walk_speed;
    nav_agent->stoppingDistance = battle_stopping_distance;
    UpdateDirectionvelocity();
    FaceTarget();
    const bool isThere = IsArrived(target_pos) || IsBlocked();
    if (isThere) {
        StopMove();
        SelectVigilanceDirection();
        move_wait_time = init_move_wait_time;
    } else {
        WalkTo(target_pos, false);
    }
    SetMoveAngleAnimParameter();
}

void EnemyController::SelectVigilanceDirection() {
    // An empty list leaves direction_type as it was. Otherwise the weights keep the order of the
    // list, so the drawn index fits both.
    if (move_direction_lottery.empty()) return;
    std::vector<int> weights;
    for (const EnemyMoveDirectionLottery& choice : move_direction_lottery)
        weights.push_back(choice.weight);
    direction_type = move_direction_lottery.at(size_t(skill::SkillUtility::Lottery(weights))).type;
}

// Animation of the legs, for enemies that walk in another direction than they face

void EnemyController::SetSmoothDampMoveAngleAnimParameter(float in_value) {
    const float now = state_machine->GetAnimParameterFloat("VelocityZ");
    // "VelocityZ" is the direction of the steps, in degrees. Change it the shorter way round, or the legs
    // would briefly step in wrong directions.
    const float next = SmoothDamp(now, now + std::remainder(in_value - now, 360.0f), _currentVelocity,
                                  owner->rotation_anim_speed, delta_time);
    state_machine->SetAnimParameterFloat("VelocityZ", next - 360 * std::floor(next / 360));
}

void EnemyController::SetMoveAngleAnimParameter() { SetSmoothDampMoveAngleAnimParameter(GetMoveAngle()); }

}
