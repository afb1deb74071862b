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
    // For a layer whose number others count on.
    static void Name(int number, const std::string& name);
    // From now on nothing on the one layer notices or stops what is on the other.
    static void Separate(const std::string& one, const std::string& other);
    static bool Meet(int one, int other);
};

// The form in which an object meets rays, triggers and characters. Changes of its size, kind or layer count
// from the next step on. One that is switched off or removed leaves its triggers without a notice.
class Collider : public Behaviour {
public:
    // Notices who enters instead of standing in the way.
    bool trigger = false;
    glm::vec3 center = {0, 0, 0};

    // The point nearest to another in the upright box around it.
    glm::vec3 ClosestPointOnBounds(glm::vec3 point) const;
    // Its surface in the world, three corners a triangle, anticlockwise from outside.
    virtual std::vector<glm::vec3> Triangles() const;

protected:
    Collider();
    ~Collider() override;
    void OnEnable() override;
    void OnDisable() override;
    // All that its shape depends on, scaled with the object.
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
    // Includes both ends.
    float height = 2;
    // 0 lies along X, 1 stands upright, 2 lies along Z.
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
    // Takes a changed mesh into use.
    void Rebuild() { ++version_; }
    std::vector<glm::vec3> Triangles() const override;

protected:
    glm::vec4 Measures() const override;
    std::unique_ptr<btCollisionShape> MakeShape(glm::vec4 measures) const override;

private:
    int version_ = 0;
};

// Walks a capsule through the world: it slides along walls, climbs steps and gentle slopes. Gravity is the
// caller's.
class CharacterController final : public Capsule {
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
    bool IsGentle(glm::vec3 normal) const;
    // Whether its round foot touches the edge of a step: firm ground behind it, and not far below in front.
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
    bool triggers = false;
    bool backFaces = false;
};

class Physics {
public:
    // Along Y, for whoever lets something fall.
    static constexpr float gravity = -9.81f;

    static std::optional<RayHit> RayCast(glm::vec3 origin, glm::vec3 direction,
                                         const RayOptions& options = {});
    // The nearest first, each collider once.
    static std::vector<RayHit> RayCastAll(glm::vec3 origin, glm::vec3 direction,
                                          const RayOptions& options = {});
    // Who is inside a shape, or in its path when it is moved some way.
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
    // Moves colliders to where their objects are now; queries see places as of the last frame otherwise.
    static void Sync();
};

}
