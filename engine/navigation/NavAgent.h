#pragma once

#include "engine/navigation/NavMesh.h"

namespace engine {

// Finds paths for its object. With `updatePosition` it also moves the object to the destination. An object
// with an enabled CharacterController isn't moved by this class: other code has to move it along the path.
class NavAgent final : public Behaviour {
public:
    bool updatePosition = true;
    // While this is set, the object brakes and then stands still.
    bool stopped = false;
    float speed = 3.5f;
    float acceleration = 8;
    // The speed of turning, in degrees per second.
    float angularSpeed = 120;
    // The object brakes once the remaining path is no longer than this.
    float stoppingDistance = 0;

    bool IsOnMesh() const;
    // Moves the object to `position` at once, and clears the destination.
    void Warp(glm::vec3 position);

    // Does nothing if the object or the destination is off the mesh. Disabling this behaviour clears the
    // destination.
    void SetDestination(glm::vec3 destination);
    // The remaining path. Without a destination, the path ends at the object's position.
    NavPath Path() const;
    float RemainingDistance() const { return Path().Length(); }
    NavPath PathTo(glm::vec3 goal) const;
    glm::vec3 Velocity() const { return velocity_; }

protected:
    void OnFrame() override;
    void OnDisable() override { EndWay(); }

private:
    void EndWay();
    bool WalksItself() const;
    void Walk(const NavPath& path, float seconds);
    std::optional<glm::vec3> destination_;
    glm::vec3 velocity_ = {0, 0, 0};
};

}
