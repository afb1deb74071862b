#pragma once

#include "engine/navigation/NavMesh.h"

namespace engine {

// Knows the way from where its object is, whoever moves that. With `updatePosition` it walks there itself; an
// object with a CharacterController is moved by that alone.
class NavAgent final : public Behaviour {
public:
    bool updatePosition = true;
    // Brakes, and stands until it is set free.
    bool stopped = false;
    float speed = 3.5f;
    float acceleration = 8;
    // Degrees a second.
    float angularSpeed = 120;
    // It walks no further once this much of its way is left.
    float stoppingDistance = 0;

    bool IsOnMesh() const;
    // Puts the object there at once; its way ends.
    void Warp(glm::vec3 position);

    // A place off the mesh leaves it on its old way. Switching it off ends its way.
    void SetDestination(glm::vec3 destination);
    // What is left of its way. Without one it is where it wants to be.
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
