#pragma once

#include "engine/scene/SceneObject.h"

class btCollisionObject;
class btCollisionShape;

namespace engine {

// Layers divide objects into groups. Each layer has a name and a number. Queries for colliders take a mask of
// layers, and objects on some layers pass through each other.
class Layers {
public:
    static constexpr uint32_t all = 0xffffffff;
    // Returns the number of a layer. A new name gets the next free number; there are 32 layers.
    static int Number(const std::string& name);
    static uint32_t Mask(std::initializer_list<std::string> names);
    // Reserves `number` for the layer `name`, which would otherwise get the next free number.
    static void Reserve(int number, const std::string& name);
    // From now on, objects on these two layers pass through each other and don't trigger each other.
    static void DisableCollision(const std::string& one, const std::string& other);
    static bool CanCollide(int one, int other);
};

// The shape of an object for rays, triggers and characters. Changes of its size, `trigger` or its layer take
// full effect only in the next step or Physics::Sync. If a collider is disabled or removed, OnTriggerExit
// isn't called.
class Collider : public Behaviour {
public:
    // Whether other objects can pass through. If so, the OnTrigger… functions of both objects are called.
    bool trigger = false;
    glm::vec3 center = {0, 0, 0};

    // The point within the collider's axis-aligned bounding box that is nearest to `point`.
    glm::vec3 ClosestPointOnBounds(glm::vec3 point) const;
    // The surface in world space: three corners a, b, c per triangle, with cross(b - a, c - a) pointing
    // outwards.
    virtual std::vector<glm::vec3> Triangles() const;

protected:
    Collider();
    ~Collider() override;
    void OnEnable() override;
    void OnDisable() override;
    // Returns all measures of the shape, scaled with the object. When they change, the shape is created
    // again.
    virtual glm::vec4 Measures() const = 0;
    virtual std::unique_ptr<btCollisionShape> MakeShape(glm::vec4 measures) const = 0;

private:
    friend class PhysicsWorld;
    struct Form {
        glm::vec4 measures = {0, 0, 0, 0};
        bool trigger = false;
        int layer = 0;
        bool operator==(const Form&) const = default;
    };
    Form form_;
    int number_ = 0;
    std::unique_ptr<btCollisionShape> shape_;
    std::unique_ptr<btCollisionObject> body_;
};

class BoxCollider final : public Collider {
public:
    glm::vec3 size = {1, 1, 1};

protected:
    glm::vec4 Measures() const override;
    std::unique_ptr<btCollisionShape> MakeShape(glm::vec4 measures) const override;
};

class SphereCollider final : public Collider {
public:
    float radius = 0.5f;

protected:
    glm::vec4 Measures() const override;
    std::unique_ptr<btCollisionShape> MakeShape(glm::vec4 measures) const override;
};

class Capsule : public Collider {
public:
    float radius = 0.5f;
    // The whole height, including the rounded ends.
    float height = 2;
    // The direction of the capsule: 0 is along X, 1 upright, 2 along Z.
    int axis = 1;

protected:
    glm::vec4 Measures() const override;
    std::unique_ptr<btCollisionShape> MakeShape(glm::vec4 measures) const override;
};

class CapsuleCollider final : public Capsule {};

class MeshCollider final : public Collider {
public:
    std::vector<glm::vec3> vertices;
    std::vector<int> triangles;
    // Call this after changing the vertices or triangles.
    void Rebuild() { ++version_; }
    std::vector<glm::vec3> Triangles() const override;

protected:
    glm::vec4 Measures() const override;
    std::unique_ptr<btCollisionShape> MakeShape(glm::vec4 measures) const override;

private:
    int version_ = 0;
};

// Moves a capsule through the world: it slides along walls, and climbs steps and gentle slopes. The caller
// has to add gravity.
class CharacterController final : public Capsule {
public:
    float slopeLimit = 45;
    float stepHeight = 0.3f;
    // The distance that the character keeps from obstacles.
    float skin = 0.03f;
    uint32_t obstacles = Layers::all;

    void Move(glm::vec3 motion);
    bool IsGrounded() const { return grounded_; }
    // The colliders that the character ran into during the last move.
    const std::vector<Ref<Collider>>& TouchedColliders() const { return touched_; }

private:
    glm::vec3 Slide(glm::vec3 from, glm::vec3 motion);
    bool IsGentle(glm::vec3 normal) const;
    // Whether the lower end of the capsule rests on the edge of a step.
    bool IsStep(glm::vec3 at, glm::vec3 edge, glm::vec3 normal) const;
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
    bool hitsTriggers = false;
    bool hitsBackFaces = false;
};

class Physics {
public:
    // The gravity in m/s² along Y, for code that makes objects fall.
    static constexpr float gravity = -9.81f;

    static std::optional<RayHit> RayCast(glm::vec3 origin, glm::vec3 direction,
                                         const RayOptions& options = {});
    // Returns the nearest hit first, and each collider only once.
    static std::vector<RayHit> RayCastAll(glm::vec3 origin, glm::vec3 direction,
                                          const RayOptions& options = {});
    // Return the colliders inside a shape. If the shape moves by `way`, also those in its path.
    static std::vector<Ref<Collider>> OverlapSphere(glm::vec3 center, float radius,
                                                    uint32_t layers = Layers::all, bool triggers = false,
                                                    glm::vec3 way = {0, 0, 0});
    static std::vector<Ref<Collider>> OverlapBox(glm::vec3 center, glm::vec3 halfSize,
                                                 glm::quat rotation = {1, 0, 0, 0},
                                                 uint32_t layers = Layers::all, bool triggers = false,
                                                 glm::vec3 way = {0, 0, 0});
    static std::vector<Ref<Collider>> OverlapCapsule(glm::vec3 bottom, glm::vec3 top, float radius,
                                                     uint32_t layers = Layers::all, bool triggers = false,
                                                     glm::vec3 way = {0, 0, 0});
    // Moves colliders to the current positions of their objects. Without this call, queries use the positions
    // of the last step.
    static void Sync();
};

}
