#pragma once

#include "engine/physics/Physics.h"

namespace engine {

struct NavPath {
    // A partial path ends at the reachable point that is nearest to the goal. A path is invalid if its start
    // or its goal is off the mesh.
    enum class Status { Complete, Partial, Invalid };
    Status status = Status::Invalid;
    // The points where the path begins, turns and ends.
    std::vector<glm::vec3> corners;

    float Length() const;
};

// The ground of a scene, as far as characters of a certain size can walk there. It is built from the solid
// colliders before the first frame, or at the first query. If the colliders change later, disable and enable
// this behaviour to build it again.
class NavMesh final : public Behaviour {
public:
    // The layers whose colliders form the ground and the obstacles. If the scene contains characters, set a
    // mask without their layers.
    uint32_t layers = Layers::all;
    // The size of the characters that walk on the mesh.
    float radius = 0.5f;
    float height = 2;
    float slopeLimit = 45;
    float stepHeight = 0.3f;

    NavMesh();
    ~NavMesh() override;

    // Returns the nearest point on the meshes of all open scenes. The search on each mesh covers 2 * `radius`
    // to each side, and `height` up and down.
    static std::optional<glm::vec3> Nearest(glm::vec3 point);
    // Finds a path on the mesh at `from`. If `to` isn't on the same mesh, the path is invalid.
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
    // Returns the point of the actual ground above or below a point of the mesh. The mesh matches the ground
    // only roughly.
    glm::vec3 SnapToGround(glm::vec3 point) const;
    std::unique_ptr<Baked> baked_;
};

}
