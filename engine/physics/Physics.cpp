/*
 * Answers ray and overlap queries against the Bullet world that PhysicsWorld holds. `RayCastAll`
 * collects and sorts the hits, and `RayCast` takes the first of them. The overlap functions only
 * build a shape and leave the search to `Overlap`. Both searches let PhysicsWorld::Fits rule out
 * colliders by layer and trigger before their shapes are tested. No query calls `Sync`, so a
 * caller that has just moved objects must do so first.
 */
#include "engine/physics/PhysicsWorld.h"

#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>

namespace engine {

// Tests the shape at its starting place, then sweeps it along `way`. Both callbacks add to the
// same list.
static std::vector<Ref<Collider>> Overlap(btConvexShape& shape, glm::vec3 center, glm::quat rotation,
                                          uint32_t layers, bool triggers, glm::vec3 way) {
    std::vector<Collider*> found;
    auto add = [&](const btCollisionObject* body) {
        Collider* collider = PhysicsWorld::Of(body);
        // Bullet can report one collider for several contact points, and again in the sweep.
        if (std::ranges::find(found, collider) == found.end()) found.push_back(collider);
    };
    auto fits = [&](btBroadphaseProxy* proxy) {
        return PhysicsWorld::Fits(*PhysicsWorld::Of(proxy), layers, triggers);
    };
    struct Inside : btCollisionWorld::ContactResultCallback {
        decltype(add)* add;
        decltype(fits)* fits;
        bool needsCollision(btBroadphaseProxy* proxy) const override { return (*fits)(proxy); }
        btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper*, int, int,
                                 const btCollisionObjectWrapper* other, int, int) override {
            // Bullet also reports points where the shapes are close but still apart; these have a
            // positive distance.
            if (point.getDistance() <= 0) (*add)(other->getCollisionObject());
            return 0;
        }
    } inside;
    struct Ahead : btCollisionWorld::ConvexResultCallback {
        decltype(add)* add;
        decltype(fits)* fits;
        bool needsCollision(btBroadphaseProxy* proxy) const override { return (*fits)(proxy); }
        btScalar addSingleResult(btCollisionWorld::LocalConvexResult& result, bool) override {
            (*add)(result.m_hitCollisionObject);
            // Leaves `m_closestHitFraction` at 1, so that the sweep also reports colliders behind
            // the first one.
            return 1;
        }
    } ahead;
    inside.add = ahead.add = &add;
    inside.fits = ahead.fits = &fits;
    btTransform from(ToBullet(rotation), ToBullet(center)), to(ToBullet(rotation), ToBullet(center + way));
    btCollisionObject probe;
    probe.setCollisionShape(&shape);
    probe.setWorldTransform(from);
    PhysicsWorld::Shapes().contactTest(&probe, inside);
    if (way != glm::vec3(0)) PhysicsWorld::Shapes().convexSweepTest(&shape, from, to, ahead);
    return {found.begin(), found.end()};
}

std::vector<RayHit> Physics::RayCastAll(glm::vec3 origin, glm::vec3 direction, const RayOptions& options) {
    struct Hits : btCollisionWorld::RayResultCallback {
        const RayOptions* options;
        glm::vec3 origin, way;
        std::vector<RayHit> hits;
        bool needsCollision(btBroadphaseProxy* proxy) const override {
            return PhysicsWorld::Fits(*PhysicsWorld::Of(proxy), options->layers, options->hitsTriggers);
        }
        btScalar addSingleResult(btCollisionWorld::LocalRayResult& result, bool inWorldSpace) override {
            btVector3 normal = result.m_hitNormalLocal;
            // Bullet may give the normal in the collider's own frame, so rotate it into world
            // space.
            if (!inWorldSpace) normal = result.m_collisionObject->getWorldTransform().getBasis() * normal;
            // The fraction runs along the whole ray: with length 10, a fraction of 0.25 is a hit
            // at distance 2.5.
            RayHit hit{PhysicsWorld::Of(result.m_collisionObject), origin + way * result.m_hitFraction,
                       FromBullet(normal), glm::length(way) * result.m_hitFraction};
            // A mesh reports every triangle that the ray hits, so keep only the nearest hit.
            auto same = std::ranges::find_if(hits, [&](auto& old) { return old.collider == hit.collider; });
            if (same == hits.end())
                hits.push_back(hit);
            else if (hit.distance < same->distance)
                *same = hit;
            // Bullet would ignore everything beyond a smaller fraction. With 1, farther colliders
            // are still reported, but a mesh's triangles can arrive in any order, hence the
            // comparison above.
            return 1;
        }
    } found;
    // A direction of almost no length can't be normalized, so it hits nothing.
    if (glm::length(direction) < 1e-6f) return {};
    found.options = &options;
    found.origin = origin;
    found.way = glm::normalize(direction) * options.length;
    found.m_flags = options.hitsBackFaces ? 0 : btTriangleRaycastCallback::kF_FilterBackfaces;
    PhysicsWorld::Shapes().rayTest(ToBullet(origin), ToBullet(origin + found.way), found);
    // Bullet reports hits in no useful order, and `RayCast` relies on the nearest being at the
    // front.
    std::ranges::sort(found.hits, {}, &RayHit::distance);
    return found.hits;
}

std::optional<RayHit> Physics::RayCast(glm::vec3 origin, glm::vec3 direction, const RayOptions& options) {
    auto hits = RayCastAll(origin, direction, options);
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

std::vector<Ref<Collider>> Physics::OverlapSphere(glm::vec3 center, float radius, uint32_t layers,
                                                  bool triggers, glm::vec3 way) {
    btSphereShape shape(radius);
    return Overlap(shape, center, {1, 0, 0, 0}, layers, triggers, way);
}

std::vector<Ref<Collider>> Physics::OverlapBox(glm::vec3 center, glm::vec3 half, glm::quat rotation,
                                               uint32_t layers, bool triggers, glm::vec3 way) {
    // `half` holds half the edge lengths, as Bullet expects: (1, 1, 1) is a box 2 wide.
    btBoxShape shape(ToBullet(half));
    return Overlap(shape, center, rotation, layers, triggers, way);
}

std::vector<Ref<Collider>> Physics::OverlapCapsule(glm::vec3 bottom, glm::vec3 top, float radius,
                                                   uint32_t layers, bool triggers, glm::vec3 way) {
    // `bottom` and `top` are the centres of the rounded ends. With a distance of 2 and radius 0.5,
    // the capsule is 3 long in all.
    btCapsuleShape shape(radius, glm::distance(bottom, top));
    // Bullet's capsule stands along Y, so turn Y towards `top`. If both ends coincide there is no
    // direction to normalize, and the shape is a sphere anyway.
    btQuaternion turn = glm::distance(bottom, top) < 1e-5f
                            ? btQuaternion::getIdentity()
                            : shortestArcQuat({0, 1, 0}, ToBullet(top - bottom).normalized());
    // The quaternion for glm starts with w, while Bullet stores w last.
    return Overlap(shape, (bottom + top) / 2.0f, {turn.w(), turn.x(), turn.y(), turn.z()}, layers, triggers,
                   way);
}

void Physics::Sync() { PhysicsWorld::Get().Sync(); }

}
