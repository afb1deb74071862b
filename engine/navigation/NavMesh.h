#pragma once

#include "engine/physics/Physics.h"

namespace engine {

struct NavPath {
    // A partial one ends where one gets nearest to the goal. There is none from or to a place off the mesh.
    enum class Status { Complete, Partial, Invalid };
    Status status = Status::Invalid;
    // Where it begins, turns and ends.
    std::vector<glm::vec3> corners;

    float Length() const;
};

// Where people of a certain size can walk in its scene. It is made from the solid colliders before the first
// frame, or when first asked; switched off and on again, it takes in what has changed.
class NavMesh final : public Behaviour {
public:
    // Of the ground and of what stands in the way, not of people.
    uint32_t layers = Layers::all;
    float radius = 0.5f;
    float height = 2;
    float slopeLimit = 45;
    float stepHeight = 0.3f;

    NavMesh();
    ~NavMesh() override;

    // These look at all open scenes. Who stands a little beside the mesh, or above it, counts as on it.
    static std::optional<glm::vec3> Nearest(glm::vec3 point);
    // Stays within one scene.
    static NavPath FindPath(glm::vec3 from, glm::vec3 to);

protected:
    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override;

private:
    struct Baked;
    struct Spot;
    void Make();
    Spot Find(glm::vec3 point);
    static Spot FindInAll(glm::vec3 point);
    // The mesh itself follows the ground only roughly.
    glm::vec3 OnGround(glm::vec3 point) const;
    std::unique_ptr<Baked> baked_;
};

}
