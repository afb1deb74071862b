/*
 * Runs the mode in which the player must follow the character unseen. SetCautionParameter sets up
 * the route, the volumes and the visible area, and CautionMove then looks for the player and walks
 * the route in every frame. A sighting and the volumes' triggers both end in Report, which passes
 * on only the first failure. At points with `isCaution`, LookingBack takes over from the walk
 * until its last phase calls UpdatePosition.
 */
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/field/scene/QuestNPCObject.h"
#include "game/platform/GameDefine.h"

namespace solvane {

// The colliders around a quest's character that detect the player

void NPCWatchCollider::SetSize(int in_size) {
    object().GetRequired<SphereCollider>().radius = float(in_size);
}
bool NPCWatchCollider::IsPlayer(const Collider& other) {
    return other.object().tag == GameDefine::PLAYER_TAG;
}

void NPCFindCollider::OnTriggerExit(Collider& other) {
    if (IsPlayer(other)) log::Info("目標から離れすぎています。これ以上離れると目標を見失います。");
}

void NPCLimitCollider::Initialize(int in_size, Callback<> in_leave_action) {
    SetSize(in_size);
    leave_action = std::move(in_leave_action);
}
void NPCLimitCollider::OnTriggerExit(Collider& other) {
    if (IsPlayer(other)) leave_action();
}

void NPCFoundCollider::Initialize(int in_size, Callback<> in_enter_action) {
    SetSize(in_size);
    enter_action = std::move(in_enter_action);
}
void NPCFoundCollider::OnTriggerEnter(Collider& other) {
    if (IsPlayer(other)) enter_action();
}

// The area also depends on `found_area_flag`, so `caution_parameter` must be set before this is
// called with true.
void QuestNPCObject::SetActiveCaution(bool isActive) {
    find_collider->object().SetActive(isActive);
    limit_collider->object().SetActive(isActive);
    found_collider->object().SetActive(isActive);
    mesh_renderer->object().SetActive(isActive && caution_parameter.found_area_flag);
}

// The field of view as a flat fan, with the X axis in its middle.
static MeshData SightForm(int degrees, float length) {
    constexpr int quality = 100;
    // A full circle has 100 parts, and 90 degrees have 25. Angles below 4 degrees would give 0
    // parts and a division by zero below, hence the minimum of 1.
    const int parts = std::max(1, quality * degrees / 360);
    MeshData fan;
    fan.vertices.push_back({0, 0, 0});
    for (int i = 0; i <= parts; ++i) {
        // Adding 90 centres the fan on +X: for 90 degrees, the rim runs from 45 to 135.
        const float angle = glm::radians(float(i) * float(degrees) / float(parts) + 90 - float(degrees) / 2);
        fan.vertices.push_back({std::sin(angle) * length, 0, std::cos(angle) * length});
        // Each triangle joins the centre, vertex 0, to two neighbouring rim points. The last rim
        // point only closes the triangle before it.
        if (i < parts) fan.triangles.insert(fan.triangles.end(), {0, i + 1, i + 2});
    }
    return fan;
}

void QuestNPCObject::SetCautionParameter(std::vector<AdvancePositionParameter> pos_list,
                                         const CautionParameter& in_param, Callback<int> in_action) {
    advance_pos_list = std::move(pos_list);
    caution_parameter = in_param;
    caution_retry_action = std::move(in_action);
    is_watching = true;
    if (in_param.found_area_flag)
        mesh_renderer->mesh =
            std::make_shared<const Mesh>(SightForm(int(in_param.visibility), in_param.eyesight));
    mesh_renderer->OwnMaterial().SetColor("_Color", search_color);
    if (!advance_pos_list.empty()) {
        SetDestination(advance_pos_list.at(advance_index).advancePosition);
        SetWalking(true);
    }
    find_collider->Initialize(in_param.findDistance);
    // With a `findDistance` of 20 and a `colliderSize` of 5, the player escapes notice of the
    // first volume's edge at 20 m, and loses the character at 25 m.
    limit_collider->Initialize(in_param.findDistance + in_param.colliderSize,
                               {this, [this] { Report(caution_parameter.tracking_limit_event_id); }});
    found_collider->Initialize(in_param.foundLimitDistance,
                               {this, [this] { Report(caution_parameter.found_event_id); }});
    SetActiveCaution(true);
}

void QuestNPCObject::Report(int in_event_id) {
    // A player who was seen may also be caught, but fails only once.
    if (std::exchange(failed_flag, true)) return;
    // The flag is already set here, so a further report during this call is ignored. Nothing
    // clears it, so the character walks on afterwards but reports no other failure.
    caution_retry_action(in_event_id);
    SetActiveCaution(false);
}

void QuestNPCObject::SearchPlayer() {
    const auto player = PlayerCharacter();
    if (!player) return;
    const glm::vec3 way = player->transform.Position() - transform().Position();
    const float lengths = glm::length(way) * glm::length(transform().Forward());
    // The cosine of the angle between the character's view and the player. If both stand on the
    // same spot, it counts as straight ahead, which avoids a division by zero. Clamping keeps
    // rounding errors out of std::acos.
    const float side =
        lengths < 1e-15f ? 1 : std::clamp(glm::dot(transform().Forward(), way) / lengths, -1.0f, 1.0f);
    // The field of view is split evenly: with 90 degrees, the player must be less than 45 degrees
    // off the view direction.
    if (glm::degrees(std::acos(side)) >= caution_parameter.visibility * 0.5f) return;
    // Start 1 m above the character's position, to look over the ground. If the ray hits something
    // other than the player, the player stays hidden.
    const auto seen = Physics::RayCast(transform().Position() + glm::vec3(0, 1, 0), way,
                                       {.length = caution_parameter.eyesight});
    if (seen && seen->collider->object().tag == GameDefine::PLAYER_TAG)
        Report(caution_parameter.found_event_id);
}

void QuestNPCObject::CautionMove() {
    ShowSpeed();
    // Comes before the walk, so the character also searches while it looks round. SearchPlayer
    // uses the current forward direction, so turning round is enough to watch the way behind.
    if (!failed_flag && !event_end_flag) SearchPlayer();
    if (advance_pos_list.empty()) return;
    if (look != Look::None) return LookingBack();
    if (nav_agent->RemainingDistance() > nav_agent->stoppingDistance) return;
    if (advance_pos_list.at(advance_index).isCaution) {
        // Remember the direction of the walk, because turning round changes Forward. The phases
        // `Back` and `Ahead` turn against it and along it.
        caution_direction = transform().Forward();
        SetLookPhase(Look::Brake);
    } else {
        UpdatePosition();
    }
}

// Needs a route that isn't empty, which CautionMove checks. With 3 points and `roop_flag`, the
// index runs 0, 1, 2, 1, 0, 1. At each end, one call only switches the direction.
void QuestNPCObject::UpdatePosition() {
    const size_t last = advance_pos_list.size() - 1;
    if (!return_flag && advance_index == last) {
        // If the route is repeated, the character turns back in the next call. Otherwise the event ends.
        if (caution_parameter.roop_flag)
            return_flag = true;
        else
            event_end_flag = true;
        return;
    }
    if (return_flag && advance_index == 0)
        return_flag = false;
    else
        advance_index += return_flag ? -1 : 1;
    SetDestination(advance_pos_list.at(advance_index).advancePosition);
}

void QuestNPCObject::SetLookPhase(Look next) {
    look = next;
    look_time = 0;
}

// Each call handles one phase. After braking, a `cautionTimeMax` of 3 gives about 1 s of waiting,
// 3 s of looking back, 1 s of turning ahead and 1 s before leaving. At 180 degrees per second,
// half a turn takes 1 s, which is just what `Ahead` allows.
void QuestNPCObject::LookingBack() {
    constexpr float pause = 1, turning = 180;
    look_time += Time::Delta();
    switch (look) {
    case Look::None:
        return;
    case Look::Brake:
        if (move_speed >= 0.3f) return;
        SetWalking(false);
        ShowLookingBack(true);
        return SetLookPhase(Look::Wait);
    case Look::Wait:
        if (look_time > pause) SetLookPhase(Look::Back);
        return;
    case Look::Back:
        ShowLookingBack(true, Turn(-caution_direction, turning));
        if (look_time >= caution_parameter.cautionTimeMax) SetLookPhase(Look::Ahead);
        return;
    case Look::Ahead:
        ShowLookingBack(false, Turn(caution_direction, turning));
        if (look_time >= pause) SetLookPhase(Look::Leave);
        return;
    case Look::Leave:
        ShowLookingBack(false);
        if (look_time <= pause) return;
        SetLookPhase(Look::None);
        // Choose the next destination before the agent is released, so that it doesn't set off for
        // the old one.
        UpdatePosition();
        SetWalking(true);
    }
}

}
