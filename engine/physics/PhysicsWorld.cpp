#include "engine/physics/PhysicsWorld.h"

#include "engine/core/CatchAndLog.h"
#include "engine/core/Phases.h"
#include "engine/core/RunLocal.h"

namespace engine {

static RunLocal<std::unique_ptr<PhysicsWorld>> physics;

static const PhaseStep stepPhysics(Phase::Physics, [] {
    if (*physics) (*physics)->Step();
});

PhysicsWorld& PhysicsWorld::Get() {
    if (!*physics) *physics = std::make_unique<PhysicsWorld>();
    return **physics;
}

btCollisionWorld& PhysicsWorld::Shapes() {
    Get().PlaceNew();
    return Get().world;
}

void PhysicsWorld::Place(Collider& collider) {
    Collider::Form form{collider.Measures(), collider.trigger, collider.object().layer};
    bool changed = !collider.body_ || form != collider.form_;
    if (changed) {
        DropBody(collider);
        collider.form_ = form;
        // The shape stays empty if MakeShape throws because of wrong data.
        collider.shape_ = std::make_unique<btEmptyShape>();
        CatchAndLog(collider, [&] { collider.shape_ = collider.MakeShape(form.measures); });
        collider.body_ = std::make_unique<btCollisionObject>();
        collider.body_->setCollisionShape(collider.shape_.get());
        collider.body_->setUserPointer(&collider);
        collider.body_->setCollisionFlags(btCollisionObject::CF_NO_CONTACT_RESPONSE);
    }
    glm::vec3 position = collider.transform().ToWorld(collider.center);
    const btTransform place(ToBullet(collider.transform().Rotation()), ToBullet(position));
    if (!changed && place == collider.body_->getWorldTransform()) return;
    collider.body_->forceActivationState(ACTIVE_TAG);
    collider.body_->setWorldTransform(place);
    if (changed)
        world.addCollisionObject(collider.body_.get());
    else
        world.updateSingleAabb(collider.body_.get());
}

void PhysicsWorld::Notify(const Ref<Collider>& hears, const Ref<Collider>& other,
                          void (Behaviour::*notice)(Collider&)) {
    // An earlier handler may have disabled or removed one of the two colliders.
    if (!hears || !other || !hears->IsActive() || !other->IsActive()) return;
    const auto& behaviours = hears->object().Behaviours();
    for (size_t i = 0; i < behaviours.size() && other; ++i)
        if (behaviours[i]->IsActive())
            CatchAndLog(*behaviours[i], [&] { ((*behaviours[i]).*notice)(*other); });
}

void PhysicsWorld::Step() {
    Sync();
    // Find the colliders that touch. Sync has already updated the bounding boxes for this.
    world.computeOverlappingPairs();
    dispatcher.dispatchAllCollisionPairs(broadphase.getOverlappingPairCache(), world.getDispatchInfo(),
                                         &dispatcher);
    // Treat all colliders as resting until they move again. Two resting colliders keep their contacts and
    // aren't compared again.
    for (Collider* collider : colliders)
        collider->body_->forceActivationState(ISLAND_SLEEPING);
    // UpdateTouches returns the touches that have ended. Touches hold Refs, as handlers may remove colliders.
    for (const Touch& touch : UpdateTouches())
        if (AreStillEnabled(touch)) NotifyBoth(touch, &Behaviour::OnTriggerExit);
    for (const Touch& touch : touchingPairs)
        NotifyBoth(touch, touch.begins ? &Behaviour::OnTriggerEnter : &Behaviour::OnTriggerStay);
}

std::vector<PhysicsWorld::Touch> PhysicsWorld::UpdateTouches() {
    struct Found {
        uint64_t pair;
        Collider *first, *second;
    };
    std::vector<Found> found;
    for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
        const btPersistentManifold* manifold = dispatcher.getManifoldByIndexInternal(i);
        bool touches = false;
        for (int c = 0; c < manifold->getNumContacts(); ++c)
            touches |= manifold->getContactPoint(c).getDistance() <= 0;
        if (!touches) continue;
        Collider *a = Of(manifold->getBody0()), *b = Of(manifold->getBody1());
        if (a->number_ > b->number_) std::swap(a, b);
        found.push_back({PairOf(*a, *b), a, b});
    }
    std::ranges::sort(found, {}, &Found::pair);
    const auto rest = std::ranges::unique(found, {}, &Found::pair);
    found.erase(rest.begin(), rest.end());

    // Compare with the touches of the last step, to find out which touches begin, continue and end. Most
    // continue, and keep their Refs to save time.
    std::vector<Touch> before = std::exchange(touchingPairs, {}), ended;
    touchingPairs.reserve(found.size());
    auto old = before.begin();
    for (const Found& one : found) {
        for (; old != before.end() && old->pair < one.pair; ++old)
            ended.push_back(std::move(*old));
        if (old != before.end() && old->pair == one.pair) {
            touchingPairs.push_back(std::move(*old++));
            touchingPairs.back().begins = false;
        } else
            touchingPairs.push_back({one.pair, one.first, one.second});
    }
    std::move(old, before.end(), std::back_inserter(ended));
    return ended;
}

}
