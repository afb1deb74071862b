/*
 * Moves a quest's character with its navigation agent, either behind the player or ahead along a
 * route, and keeps the animator in step. Initialize must run first, then SetFollowPosition or
 * SetAdvancePosition once, then the matching move method in every frame. Both modes slow the agent
 * with `stopped` before they freeze the character with `updatePosition`, so that it brakes instead
 * of halting abruptly. StopMove and ContinueMove interrupt the walk without losing the destination
 * or the point reached on the route.
 */
#include "game/field/scene/QuestNPCObject.h"

#include "engine/animation/Animator.h"
#include "engine/cameras/OccluderFader.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

// Parameters of the model's animator.
static constexpr const char *walkingSpeed = "Speed", *looksBack = "LookingBack",
                            *turnedBy = "LookingBackParameter";

Task<> QuestNPCObject::InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) {
    field_object_parameter = in_parameter;
    // Without a model name the character has no model and `this_animator` stays null, which is why
    // the animator is checked before each use.
    if (in_parameter->addressable_name.empty()) co_return;
    create_object = co_await SystemUtility::CreateAssetObject(in_parameter->addressable_name, &object());
    if (!create_object) throw Error("there is no model {} for a quest", in_parameter->addressable_name);
}

void QuestNPCObject::Initialize(const MoveParameter& in_parameter) {
    if (create_object) this_animator = create_object->GetInChildren<Animator>();
    nav_agent->speed = in_parameter.move_speed_max;
    nav_agent->angularSpeed = in_parameter.rotation_speed;
    nav_agent->acceleration = in_parameter.acceleration;
    nav_agent->stoppingDistance = in_parameter.stopping_distance;
    player_distance_max = in_parameter.player_distance_max;
    nav_agent->SetEnabled(true);
    SetWalking(false);
}

void QuestNPCObject::SetWalking(bool in_walks) {
    nav_agent->stopped = !in_walks;
    nav_agent->updatePosition = in_walks;
}

void QuestNPCObject::SetDestination(glm::vec3 position) {
    follow_positon = position;
    nav_agent->SetDestination(position);
}

void QuestNPCObject::ShowSpeed() {
    // A top speed of 0 would divide by zero. At a velocity of 1.5 and a top speed of 3, the result
    // is 0.5. LookingBack also reads this value, to tell when the character has braked.
    move_speed = nav_agent->speed > 0 ? glm::length(nav_agent->Velocity()) / nav_agent->speed : 0;
    if (this_animator) this_animator->SetFloat(NameHash(walkingSpeed), move_speed);
}

void QuestNPCObject::ShowLookingBack(bool in_looking, float in_turned) {
    if (!this_animator) return;
    this_animator->SetBool(NameHash(looksBack), in_looking);
    this_animator->SetFloat(NameHash(turnedBy), in_turned);
}

// The compass direction in degrees: 0 along +Z, 90 along +X.
static float Heading(const Transform& transform) {
    const glm::vec3 forward = transform.Forward();
    return glm::degrees(std::atan2(forward.x, forward.z));
}

float QuestNPCObject::Turn(glm::vec3 direction, float in_speed) {
    const float before = Heading(transform());
    direction.y = 0;
    transform().SetRotation(
        RotateTowards(transform().Rotation(), LookRotation(direction), in_speed * Time::Delta()));
    return before - Heading(transform());
}

// Leaves `look` and `look_time` alone, so that an interrupted look round resumes in the same
// phase. The animator's speed is cleared here because ShowSpeed isn't called during the stop.
void QuestNPCObject::StopMove() {
    SetWalking(false);
    SetActiveCaution(false);
    if (this_animator) this_animator->SetFloat(NameHash(walkingSpeed), 0);
}

void QuestNPCObject::ContinueMove() {
    // Walk on, unless the character has stopped to look round for the player. In the phase `Brake`, the
    // character is still walking.
    if (look == Look::None || look == Look::Brake) SetWalking(true);
    // The volumes come back only for a character that watches for the player, and not after a
    // failure or the end of the event.
    if (is_watching && !failed_flag && !event_end_flag) SetActiveCaution(true);
}

// Following the player

static glm::vec3 PlayersPlace() { return PlayerCharacter()->transform.Position(); }

void QuestNPCObject::ComeAlong() {
    constexpr float far = 12, aside = 1.2f;
    if (glm::distance(PlayersPlace(), transform().Position()) < far) return;
    const Transform& player = PlayerCharacter()->transform;
    // The spot to the player's right may lie off the walkable area, so take the nearest point on
    // it. If there is none, the character stays where it is, and a later call tries again.
    const auto beside = NavMesh::Nearest(player.Position() + aside * player.Right());
    if (!beside) return;
    nav_agent->Warp(*beside);
    transform().SetRotation(player.Rotation());
}

void QuestNPCObject::SetFollowPosition() {
    // The character is always right behind the player, and must not block the way.
    object().GetRequired<CapsuleCollider>().trigger = true;
    follow_positon = PlayersPlace();
    if (const auto view = PlayerCamera())
        view->main_camera->object().GetRequired<OccluderFader>().companion = &object();
    SetActiveCaution(false);
}

void QuestNPCObject::FollowMove() {
    ShowSpeed();
    const glm::vec3 player = PlayersPlace();
    // Sets a new destination only when the player has moved, not in every frame.
    if (glm::distance(player, follow_positon) > 1e-5f) SetDestination(player);
    const float left = nav_agent->RemainingDistance(), enough = nav_agent->stoppingDistance;
    nav_agent->stopped = left <= enough;
    // Within the distance `enough` of the player, the character brakes. Within half of that distance, stop
    // the character at once.
    nav_agent->updatePosition = left > enough * 0.5f;
}

// Leading the player along the route `advance_pos_list`

void QuestNPCObject::SetAdvancePosition(std::vector<AdvancePositionParameter> pos_list) {
    advance_pos_list = std::move(pos_list);
    SetActiveCaution(false);
    if (advance_pos_list.empty()) return;
    SetDestination(advance_pos_list.at(advance_index).advancePosition);
    SetWalking(true);
}

// Goes on to the next point on arrival, then walks or waits depending on the distance to the
// player. Reaching the last point doesn't set `event_end_flag`.
void QuestNPCObject::AdvanceMove() {
    ShowSpeed();
    const float left = nav_agent->RemainingDistance();
    // A remaining distance of 0 doesn't count as an arrival, so the stopping distance must be
    // above 0. The check of the index keeps the last point as the destination: with 3 points,
    // `advance_index` stops at 2.
    if (left > 0 && left <= nav_agent->stoppingDistance && advance_index + 1 < advance_pos_list.size())
        SetDestination(advance_pos_list.at(++advance_index).advancePosition);
    if (!PlayerCharacter()) return;
    const glm::vec3 to_player = PlayersPlace() - transform().Position();
    const float turning = nav_agent->angularSpeed * 0.5f;
    if (glm::length(to_player) < player_distance_max) {
        // `updatePosition` is off only if the character was waiting. SetWalking switches it on
        // again, so this turn away from the player lasts a single frame, and the agent steers from
        // then on.
        if (!nav_agent->updatePosition) ShowLookingBack(false, Turn(-to_player, turning));
        SetWalking(true);
        return;
    }
    nav_agent->stopped = true;
    // Let the character brake first. Only when it has practically come to rest is it frozen and
    // turned towards the player.
    if (glm::length(nav_agent->Velocity()) >= 0.01f) return;
    nav_agent->updatePosition = false;
    ShowLookingBack(true, Turn(to_player, turning));
}

}
