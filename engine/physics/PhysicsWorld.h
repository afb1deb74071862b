#pragma once

#include "engine/physics/Physics.h"
#include "engine/physics/SolidLayers.h"

#include <btBulletCollisionCommon.h>

// Include this file only in the source files of this folder.
namespace engine {

inline btVector3 ToBullet(glm::vec3 v) { return {v.x, v.y, v.z}; }
inline btQuaternion ToBullet(glm::quat q) { return {q.x, q.y, q.z, q.w}; }
inline glm::vec3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }

// Contains the colliders of all scenes, and knows which of them touch. It simulates no motion: colliders only
// follow their objects.
class PhysicsWorld {
public:
    static PhysicsWorld& Get();
    // The world for queries. Includes the colliders that were enabled since the last step.
    static btCollisionWorld& Shapes();

    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    btCollisionWorld world{&dispatcher, &broadphase, &configuration};

    struct Touch {
        // The numbers of both colliders, combined by PairOf.
        uint64_t pair;
        Ref<Collider> first, second;
        bool begins = true;
    };
    // Sorted by the order in which the colliders were enabled, so that a replay calls the handlers in the
    // same order.
    std::vector<Touch> touchingPairs;
    std::vector<Collider*> colliders;
    // The colliders that were enabled since the last step. Their bodies are created only at the next step or
    // query, because callers set a collider's size only after adding the collider.
    std::vector<Collider*> newColliders;
    int lastColliderNumber = 0;

    struct Filter : btOverlapFilterCallback {
        bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override {
            Collider &first = *Of(a), &second = *Of(b);
            const int one = first.object().layer, other = second.object().layer;
            return (first.trigger || second.trigger) && &first.object() != &second.object() &&
                   Layers::CanCollide(one, other) && !SolidLayers::Contains(one) &&
                   !SolidLayers::Contains(other);
        }
    } filter;

    PhysicsWorld() { broadphase.getOverlappingPairCache()->setOverlapFilterCallback(&filter); }

    static Collider* Of(const btCollisionObject* body) {
        return static_cast<Collider*>(body->getUserPointer());
    }
    static Collider* Of(const btBroadphaseProxy* proxy) {
        return Of(static_cast<btCollisionObject*>(proxy->m_clientObject));
    }

    void Add(Collider& collider) {
        collider.number_ = ++lastColliderNumber;
        colliders.push_back(&collider);
        newColliders.push_back(&collider);
    }
    void Remove(Collider& collider) {
        std::erase(colliders, &collider);
        std::erase(newColliders, &collider);
        // Invalidate the collider's touches, so that OnTriggerExit isn't called for them.
        collider.number_ = 0;
        DropBody(collider);
    }
    void DropBody(Collider& collider) {
        if (collider.body_) world.removeCollisionObject(collider.body_.get());
        collider.body_ = nullptr;
        collider.shape_ = nullptr;
    }
    void Place(Collider& collider);
    void PlaceNew() {
        for (Collider* collider : std::exchange(newColliders, {}))
            Place(*collider);
    }
    void Sync() {
        newColliders.clear();
        for (Collider* collider : colliders)
            Place(*collider);
    }

    static void Notify(const Ref<Collider>& hears, const Ref<Collider>& other,
                       void (Behaviour::*notice)(Collider&));
    static uint64_t PairOf(const Collider& first, const Collider& second) {
        return uint64_t(first.number_) << 32 | uint32_t(second.number_);
    }
    // Whether both colliders have stayed enabled since the touch was recorded. A collider gets a new number
    // whenever it is enabled.
    static bool AreStillEnabled(const Touch& touch) {
        return touch.first && touch.second && touch.pair == PairOf(*touch.first, *touch.second);
    }
    static void NotifyBoth(const Touch& touch, void (Behaviour::*notice)(Collider&)) {
        Notify(touch.first, touch.second, notice);
        Notify(touch.second, touch.first, notice);
    }

    void Step();

    // Brings `touchingPairs` up to date, and returns the touches that have ended.
    std::vector<Touch> UpdateTouches();

    static bool Fits(const Collider& collider, uint32_t layers, bool triggers) {
        return (triggers || !collider.trigger) && (layers >> (collider.object().layer & 31) & 1);
    }
};

}
