/*
 * Moves an object towards its destination in small steps. No path is stored: each frame finds a
 * new one from the current position, so the object adapts if it is pushed aside or the mesh is
 * rebuilt. Only the destination and the velocity last from frame to frame.
 */
#include "engine/navigation/NavAgent.h"

#include "engine/core/Time.h"

namespace engine {

bool NavAgent::IsOnMesh() const { return NavMesh::Nearest(transform().Position()).has_value(); }

void NavAgent::EndWay() {
    destination_.reset();
    velocity_ = {0, 0, 0};
}

void NavAgent::Warp(glm::vec3 position) {
    EndWay();
    transform().SetPosition(position);
}

void NavAgent::SetDestination(glm::vec3 destination) {
    // A partial path is accepted too. If the path is invalid, the previous destination stays.
    if (PathTo(destination).status != NavPath::Status::Invalid) destination_ = destination;
}

NavPath NavAgent::PathTo(glm::vec3 goal) const { return NavMesh::FindPath(transform().Position(), goal); }

NavPath NavAgent::Path() const { return PathTo(destination_.value_or(transform().Position())); }

bool NavAgent::WalksItself() const {
    if (!destination_ || !updatePosition) return false;
    auto controller = object().Get<CharacterController>();
    return !controller || !controller->Enabled();
}

void NavAgent::OnFrame() {
    if (WalksItself())
        Walk(Path(), Time::Delta());
    else
        velocity_ = {0, 0, 0};
}

void NavAgent::Walk(const NavPath& path, float seconds) {
    const glm::vec3 position = transform().Position();
    auto across = [&](glm::vec3 corner) {
        return glm::vec3(corner.x - position.x, 0, corner.z - position.z);
    };
    // The path begins where the object stands, so skip corners that are already reached. Height is
    // ignored, as a corner straight above or below gives no direction.
    auto next = std::ranges::find_if(path.corners, [&](auto& c) { return glm::length(across(c)) > 0.001f; });
    if (next == path.corners.end()) {
        velocity_ = {0, 0, 0};
        return;
    }
    const float distance = glm::length(across(*next)), left = path.Length();
    const glm::vec3 direction = across(*next) / distance;

    // After a turn, only the part of the speed that points in the new direction remains.
    float pace = std::max(glm::dot(velocity_, direction), 0.0f);
    const float wanted = stopped || left <= stoppingDistance ? 0 : speed;
    // With an acceleration of 8 and a frame of 0.05 seconds, the speed changes by at most 0.4.
    pace += std::clamp(wanted - pace, -acceleration * seconds, acceleration * seconds);
    // Brake early enough to stop at the end of the path.
    pace = std::min(pace, std::sqrt(2 * acceleration * left));
    velocity_ = direction * pace;
    if (pace == 0) return;

    // Never step past the corner; the next frame turns towards the one after it.
    glm::vec3 step = position + direction * std::min(pace * seconds, distance);
    if (auto ground = NavMesh::Nearest(step)) step.y = ground->y;
    transform().SetPosition(step);
    transform().SetRotation(
        RotateTowards(transform().Rotation(), LookRotation(direction), angularSpeed * seconds));
}

}
