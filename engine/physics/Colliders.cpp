/*
 * Turns each collider's fields and its object's scale into a Bullet shape. `Measures` packs
 * everything that defines the shape into one vec4, and `MakeShape` builds the shape from that
 * vector, so a change in the vector is the sign that a new shape is needed. `Triangles` gives the
 * same surface as plain corners in world space. Enabling and disabling a collider adds it to the
 * PhysicsWorld and removes it.
 */
#include "engine/physics/PhysicsWorld.h"

#include <BulletCollision/CollisionShapes/btShapeHull.h>

namespace engine {

// The columns of the matrix are the scaled axes, so their lengths are the scale. A mirrored axis
// gives a positive length too.
static glm::vec3 ScaleOf(const SceneObject& object) {
    const glm::mat4& m = object.transform.Matrix();
    return {glm::length(glm::vec3(m[0])), glm::length(glm::vec3(m[1])), glm::length(glm::vec3(m[2]))};
}

// Defined here because the header only declares the Bullet classes that the unique_ptr members
// must be able to delete.
Collider::Collider() = default;
Collider::~Collider() = default;
void Collider::OnEnable() { PhysicsWorld::Get().Add(*this); }
void Collider::OnDisable() { PhysicsWorld::Get().Remove(*this); }

glm::vec3 Collider::ClosestPointOnBounds(glm::vec3 point) const {
    // `shape_` and `body_` start as null, so an inactive collider answers without them.
    if (!IsActive()) return transform().Position();
    PhysicsWorld::Get().PlaceNew();
    btVector3 low, high;
    shape_->getAabb(body_->getWorldTransform(), low, high);
    return glm::clamp(point, FromBullet(low), FromBullet(high));
}

std::vector<glm::vec3> Collider::Triangles() const {
    const auto shape = MakeShape(Measures());
    // The cast needs a convex shape, which is why MeshCollider overrides this method. The hull
    // already includes the scale, so below it is only rotated and moved.
    btShapeHull hull(static_cast<const btConvexShape*>(shape.get()));
    hull.buildHull(0);
    const glm::vec3 position = transform().ToWorld(center);
    const glm::quat rotation = transform().Rotation();
    std::vector<glm::vec3> corners;
    for (int i = 0; i < hull.numIndices(); ++i)
        corners.push_back(position +
                          rotation * FromBullet(hull.getVertexPointer()[hull.getIndexPointer()[i]]));
    return corners;
}

glm::vec4 BoxCollider::Measures() const {
    // Bullet wants half the size. A flat box keeps some thickness: size (1, 2, 0) at scale 1 gives
    // (0.5, 1, 0.001).
    return {glm::max(size * ScaleOf(object()) / 2.0f, glm::vec3(0.001f)), 0};
}
std::unique_ptr<btCollisionShape> BoxCollider::MakeShape(glm::vec4 half) const {
    return std::make_unique<btBoxShape>(ToBullet(glm::vec3(half)));
}

glm::vec4 SphereCollider::Measures() const {
    glm::vec3 scale = ScaleOf(object());
    // A sphere can't be stretched, so the largest scale counts: radius 0.5 at scale (1, 2, 3)
    // becomes 1.5.
    return {radius * std::max({scale.x, scale.y, scale.z}), 0, 0, 0};
}
std::unique_ptr<btCollisionShape> SphereCollider::MakeShape(glm::vec4 measures) const {
    return std::make_unique<btSphereShape>(measures.x);
}

glm::vec4 Capsule::Measures() const {
    glm::vec3 scale = ScaleOf(object());
    float wide = radius * std::max(scale[(axis + 1) % 3], scale[(axis + 2) % 3]);
    // Bullet's capsule height leaves out the rounded ends: radius 0.5 and height 2 give 2 - 1 = 1.
    // If the ends need more than the height, 0 remains, which is a sphere. The axis is included so
    // that changing it also changes the measures.
    return {wide, std::max(height * scale[axis] - 2 * wide, 0.0f), axis, 0};
}
std::unique_ptr<btCollisionShape> Capsule::MakeShape(glm::vec4 measures) const {
    if (measures.z == 0) return std::make_unique<btCapsuleShapeX>(measures.x, measures.y);
    if (measures.z == 2) return std::make_unique<btCapsuleShapeZ>(measures.x, measures.y);
    return std::make_unique<btCapsuleShape>(measures.x, measures.y);
}

std::vector<glm::vec3> MeshCollider::Triangles() const {
    std::vector<glm::vec3> corners;
    // Rounds down to whole triangles, so 7 indices use only the first 6.
    for (size_t i = 0; i < triangles.size() / 3 * 3; ++i)
        corners.push_back(transform().ToWorld(center + vertices.at(size_t(triangles[i]))));
    return corners;
}

// The version is part of the measures so that `Rebuild` changes them even when the scale stays the
// same.
glm::vec4 MeshCollider::Measures() const { return {ScaleOf(object()), version_}; }
std::unique_ptr<btCollisionShape> MeshCollider::MakeShape(glm::vec4 measures) const {
    // The base class only points to its triangles, so this class owns them.
    struct OwnMesh : btBvhTriangleMeshShape {
        // The base is initialized before the member, so `mesh.get()` is read before the move. The
        // move doesn't change the mesh's address.
        explicit OwnMesh(std::unique_ptr<btTriangleMesh> mesh)
            : btBvhTriangleMeshShape(mesh.get(), true), triangles(std::move(mesh)) {}
        std::unique_ptr<btTriangleMesh> triangles;
    };
    auto mesh = std::make_unique<btTriangleMesh>();
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        auto corner = [&](size_t n) {
            return ToBullet(vertices.at(size_t(triangles[i + n])) * glm::vec3(measures));
        };
        mesh->addTriangle(corner(0), corner(1), corner(2));
    }
    // The mesh shape builds its search tree in the constructor and needs at least one triangle for
    // it.
    if (mesh->getNumTriangles() == 0) return std::make_unique<btEmptyShape>();
    return std::make_unique<OwnMesh>(std::move(mesh));
}

}
