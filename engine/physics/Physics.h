#pragma once

#include "engine/scene/SceneObject.h"

class btCollisionObject;
class btCollisionShape;

namespace engine {

// Which layers a query looks at; objects carry a layer's number.
class Layers {
public:
    static constexpr uint32_t all = 0xffffffff;
    // Gives a new name the next free number; there are 32.
    static int Number(const std::string& name);
    static uint32_t Mask(std::initializer_list<std::string> names);
};

// The form in which an object meets rays, triggers and characters.
class Collider : public Behaviour {
public:
    // Notices who enters instead of standing in the way.
    bool trigger = false;
    glm::vec3 center = {0, 0, 0};

    bool IsTrigger() const { return trigger; }

protected:
    Collider();
    ~Collider() override;
    void OnEnable() override;
    void OnDisable() override;
    // Sizes are scaled with the object when it is enabled.
    virtual std::unique_ptr<btCollisionShape> MakeShape() const = 0;

private:
    friend class PhysicsWorld;
    std::unique_ptr<btCollisionShape> shape_;
    std::unique_ptr<btCollisionObject> body_;
};

class BoxCollider final : public Collider {
public:
    glm::vec3 size = {1, 1, 1};

protected:
    std::unique_ptr<btCollisionShape> MakeShape() const override;
};

class SphereCollider final : public Collider {
public:
    float radius = 0.5f;

protected:
    std::unique_ptr<btCollisionShape> MakeShape() const override;
};

// Stands upright; the height includes both ends.
class CapsuleCollider : public Collider {
public:
    float radius = 0.5f;
    float height = 2;

protected:
    std::unique_ptr<btCollisionShape> MakeShape() const override;
};

class MeshCollider final : public Collider {
public:
    std::vector<glm::vec3> vertices;
    std::vector<int> triangles;
    // Takes a changed mesh into use.
    void Rebuild();

protected:
    std::unique_ptr<btCollisionShape> MakeShape() const override;
};

// Walks a capsule through the world: it slides along walls, climbs steps and gentle slopes. Gravity is the
// caller's.
class CharacterController final : public CapsuleCollider {
public:
    float slopeLimit = 45;
    float stepHeight = 0.3f;
    // Kept free around it.
    float skin = 0.03f;
    uint32_t obstacles = Layers::all;

    void Move(glm::vec3 motion);
    bool IsGrounded() const { return grounded_; }
    // Who it ran into during the last move.
    const std::vector<Ref<Collider>>& Touched() const { return touched_; }

private:
    glm::vec3 Slide(glm::vec3 from, glm::vec3 motion);
    bool grounded_ = false;
    std::vector<Ref<Collider>> touched_;
};

struct RayHit {
    Ref<Collider> collider;
    glm::vec3 point = {0, 0, 0};
    glm::vec3 normal = {0, 1, 0};
    float distance = 0;
};

struct RayOptions {
    float length = 1000;
    uint32_t layers = Layers::all;
    bool triggers = false;
    bool backFaces = false;
};

class Physics {
public:
    static std::optional<RayHit> RayCast(glm::vec3 origin, glm::vec3 direction,
                                         const RayOptions& options = {});
    // Nearest first.
    static std::vector<RayHit> RayCastAll(glm::vec3 origin, glm::vec3 direction,
                                          const RayOptions& options = {});
    static std::vector<Ref<Collider>> OverlapSphere(glm::vec3 center, float radius,
                                                    uint32_t layers = Layers::all, bool triggers = false);
    static std::vector<Ref<Collider>> OverlapBox(glm::vec3 center, glm::vec3 halfSize,
                                                 glm::quat rotation = {1, 0, 0, 0},
                                                 uint32_t layers = Layers::all, bool triggers = false);
    static std::vector<Ref<Collider>> OverlapCapsule(glm::vec3 bottom, glm::vec3 top, float radius,
                                                     uint32_t layers = Layers::all, bool triggers = false);
    // Moves colliders to where their objects are now; queries see places as of the last frame otherwise.
    static void Sync();
};

}
