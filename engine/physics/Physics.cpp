#include "engine/physics/Physics.h"

#include "engine/core/Error.h"
#include "engine/core/Global.h"
#include "engine/core/Guarded.h"
#include "engine/core/Phases.h"

#include <btBulletCollisionCommon.h>
#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>

namespace engine {
namespace {

btVector3 ToBullet(glm::vec3 v) { return {v.x, v.y, v.z}; }
btQuaternion ToBullet(glm::quat q) { return {q.x, q.y, q.z, q.w}; }
glm::vec3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
glm::vec3 ScaleOf(const SceneObject& object) {
    const glm::mat4& m = object.transform.Matrix();
    return {glm::length(glm::vec3(m[0])), glm::length(glm::vec3(m[1])), glm::length(glm::vec3(m[2]))};
}

Global<std::vector<std::string>> layerNames([] { return std::vector<std::string>{"Default"}; });

}

// The colliders of all scenes. Nothing here is simulated: things stand where their objects are.
class PhysicsWorld {
public:
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    btCollisionWorld world{&dispatcher, &broadphase, &configuration};

    using Pair = std::pair<Collider*, Collider*>;
    struct Touch {
        Ref<Collider> first, second;
    };
    std::map<Pair, Touch> touching;

    static Collider* Of(const btCollisionObject* body) {
        return static_cast<Collider*>(body->getUserPointer());
    }

    void Place(Collider& collider) {
        glm::vec3 position = collider.transform().ToWorld(collider.center);
        collider.body_->setWorldTransform(
            btTransform(ToBullet(collider.transform().Rotation()), ToBullet(position)));
    }
    void Sync() {
        for (int i = 0; i < world.getNumCollisionObjects(); ++i)
            Place(*Of(world.getCollisionObjectArray()[i]));
        world.updateAabbs();
    }
    void Add(Collider& collider) {
        collider.shape_ = collider.MakeShape();
        collider.body_ = std::make_unique<btCollisionObject>();
        collider.body_->setCollisionShape(collider.shape_.get());
        collider.body_->setUserPointer(&collider);
        collider.body_->setCollisionFlags(btCollisionObject::CF_NO_CONTACT_RESPONSE);
        Place(collider);
        // Triggers meet everything, solid things only triggers.
        int solid = btBroadphaseProxy::DefaultFilter, sensor = btBroadphaseProxy::SensorTrigger;
        world.addCollisionObject(collider.body_.get(), collider.trigger ? sensor : solid,
                                 collider.trigger ? solid | sensor : sensor);
    }
    void Remove(Collider& collider) {
        world.removeCollisionObject(collider.body_.get());
        collider.body_ = nullptr;
        collider.shape_ = nullptr;
    }

    static void Notice(const Ref<Collider>& hears, const Ref<Collider>& other,
                       void (Behaviour::*notice)(Collider&)) {
        if (!hears || !other) return;
        const auto& behaviours = hears->object().Behaviours();
        for (size_t i = 0; i < behaviours.size() && other; ++i)
            if (behaviours[i]->IsActive())
                Guarded(behaviours[i]->DebugName(), [&] { ((*behaviours[i]).*notice)(*other); });
    }
    static void Tell(const Touch& touch, void (Behaviour::*notice)(Collider&)) {
        Notice(touch.first, touch.second, notice);
        Notice(touch.second, touch.first, notice);
    }

    void Step() {
        Sync();
        world.performDiscreteCollisionDetection();
        std::map<Pair, Touch> now;
        for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
            const btPersistentManifold* manifold = dispatcher.getManifoldByIndexInternal(i);
            bool touches = false;
            for (int c = 0; c < manifold->getNumContacts(); ++c)
                touches |= manifold->getContactPoint(c).getDistance() <= 0;
            Collider *a = Of(manifold->getBody0()), *b = Of(manifold->getBody1());
            if (touches && &a->object() != &b->object()) now.emplace(std::minmax(a, b), Touch{a, b});
        }
        auto before = std::exchange(touching, now);
        // Handlers may remove anybody; the lists hold Refs.
        for (auto& [pair, touch] : before)
            if (!now.contains(pair)) Tell(touch, &Behaviour::OnTriggerLeave);
        for (auto& [pair, touch] : now)
            Tell(touch, before.contains(pair) ? &Behaviour::OnTriggerStay : &Behaviour::OnTriggerEnter);
    }

    static bool Fits(const Collider& collider, uint32_t layers, bool triggers) {
        return (triggers || !collider.trigger) && (layers >> collider.object().layer & 1);
    }
};

namespace {

Global<std::unique_ptr<PhysicsWorld>> physics;

PhysicsWorld& World() {
    if (!*physics) *physics = std::make_unique<PhysicsWorld>();
    return **physics;
}

const PhaseStep stepPhysics(Phase::Physics, [] {
    if (*physics) (*physics)->Step();
});

std::vector<Ref<Collider>> Overlap(btCollisionShape& shape, glm::vec3 center, glm::quat rotation,
                                   uint32_t layers, bool triggers) {
    struct Found : btCollisionWorld::ContactResultCallback {
        uint32_t layers;
        bool triggers;
        std::vector<Collider*> colliders;
        bool needsCollision(btBroadphaseProxy* proxy) const override {
            return PhysicsWorld::Fits(
                *PhysicsWorld::Of(static_cast<btCollisionObject*>(proxy->m_clientObject)), layers, triggers);
        }
        btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper*, int, int,
                                 const btCollisionObjectWrapper* other, int, int) override {
            Collider* collider = PhysicsWorld::Of(other->getCollisionObject());
            if (point.getDistance() <= 0 && std::ranges::find(colliders, collider) == colliders.end())
                colliders.push_back(collider);
            return 0;
        }
    } found;
    found.layers = layers;
    found.triggers = triggers;
    btCollisionObject probe;
    probe.setCollisionShape(&shape);
    probe.setWorldTransform(btTransform(ToBullet(rotation), ToBullet(center)));
    World().world.contactTest(&probe, found);
    return {found.colliders.begin(), found.colliders.end()};
}

}

int Layers::Number(const std::string& name) {
    auto at = std::ranges::find(*layerNames, name);
    if (at != layerNames->end()) return int(at - layerNames->begin());
    if (layerNames->size() == 32) throw Error("there is no room for a layer {}", name);
    layerNames->push_back(name);
    return int(layerNames->size()) - 1;
}

uint32_t Layers::Mask(std::initializer_list<std::string> names) {
    uint32_t mask = 0;
    for (auto& name : names)
        mask |= 1u << Number(name);
    return mask;
}

Collider::Collider() = default;
Collider::~Collider() = default;
void Collider::OnEnable() { World().Add(*this); }
void Collider::OnDisable() { World().Remove(*this); }

std::unique_ptr<btCollisionShape> BoxCollider::MakeShape() const {
    return std::make_unique<btBoxShape>(
        ToBullet(glm::max(size * ScaleOf(object()) / 2.0f, glm::vec3(0.001f))));
}

std::unique_ptr<btCollisionShape> SphereCollider::MakeShape() const {
    glm::vec3 scale = ScaleOf(object());
    return std::make_unique<btSphereShape>(radius * std::max({scale.x, scale.y, scale.z}));
}

std::unique_ptr<btCollisionShape> CapsuleCollider::MakeShape() const {
    glm::vec3 scale = ScaleOf(object());
    float wide = radius * std::max(scale.x, scale.z);
    return std::make_unique<btCapsuleShape>(wide, std::max(height * scale.y - 2 * wide, 0.0f));
}

std::unique_ptr<btCollisionShape> MeshCollider::MakeShape() const {
    // The shape keeps its triangles.
    struct OwnMesh : btBvhTriangleMeshShape {
        explicit OwnMesh(std::unique_ptr<btTriangleMesh> mesh)
            : btBvhTriangleMeshShape(mesh.get(), true), triangles(std::move(mesh)) {}
        std::unique_ptr<btTriangleMesh> triangles;
    };
    auto mesh = std::make_unique<btTriangleMesh>();
    glm::vec3 scale = ScaleOf(object());
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        auto corner = [&](size_t n) { return ToBullet(vertices.at(size_t(triangles[i + n])) * scale); };
        mesh->addTriangle(corner(0), corner(1), corner(2));
    }
    if (mesh->getNumTriangles() == 0) return std::make_unique<btEmptyShape>();
    return std::make_unique<OwnMesh>(std::move(mesh));
}

void MeshCollider::Rebuild() {
    if (!IsActive()) return;
    OnDisable();
    OnEnable();
}

std::vector<RayHit> Physics::RayCastAll(glm::vec3 origin, glm::vec3 direction, const RayOptions& options) {
    struct Hits : btCollisionWorld::RayResultCallback {
        const RayOptions* options;
        glm::vec3 origin, way;
        std::vector<RayHit> hits;
        bool needsCollision(btBroadphaseProxy* proxy) const override {
            return PhysicsWorld::Fits(
                *PhysicsWorld::Of(static_cast<btCollisionObject*>(proxy->m_clientObject)), options->layers,
                options->triggers);
        }
        btScalar addSingleResult(btCollisionWorld::LocalRayResult& result, bool inWorldSpace) override {
            btVector3 normal = result.m_hitNormalLocal;
            if (!inWorldSpace) normal = result.m_collisionObject->getWorldTransform().getBasis() * normal;
            hits.push_back({PhysicsWorld::Of(result.m_collisionObject), origin + way * result.m_hitFraction,
                            FromBullet(normal), glm::length(way) * result.m_hitFraction});
            return 1;
        }
    } found;
    if (glm::length(direction) < 1e-6f) return {};
    found.options = &options;
    found.origin = origin;
    found.way = glm::normalize(direction) * options.length;
    found.m_flags = options.backFaces ? 0 : btTriangleRaycastCallback::kF_FilterBackfaces;
    World().world.rayTest(ToBullet(origin), ToBullet(origin + found.way), found);
    std::ranges::sort(found.hits, {}, &RayHit::distance);
    return found.hits;
}

std::optional<RayHit> Physics::RayCast(glm::vec3 origin, glm::vec3 direction, const RayOptions& options) {
    auto hits = RayCastAll(origin, direction, options);
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

std::vector<Ref<Collider>> Physics::OverlapSphere(glm::vec3 center, float radius, uint32_t layers,
                                                  bool triggers) {
    btSphereShape shape(radius);
    return Overlap(shape, center, {1, 0, 0, 0}, layers, triggers);
}

std::vector<Ref<Collider>> Physics::OverlapBox(glm::vec3 center, glm::vec3 half, glm::quat rotation,
                                               uint32_t layers, bool triggers) {
    btBoxShape shape(ToBullet(half));
    return Overlap(shape, center, rotation, layers, triggers);
}

std::vector<Ref<Collider>> Physics::OverlapCapsule(glm::vec3 bottom, glm::vec3 top, float radius,
                                                   uint32_t layers, bool triggers) {
    btCapsuleShape shape(radius, glm::distance(bottom, top));
    btQuaternion turn = glm::distance(bottom, top) < 1e-5f
                            ? btQuaternion::getIdentity()
                            : shortestArcQuat({0, 1, 0}, ToBullet(top - bottom).normalized());
    return Overlap(shape, (bottom + top) / 2.0f, {turn.w(), turn.x(), turn.y(), turn.z()}, layers, triggers);
}

void Physics::Sync() { World().Sync(); }

glm::vec3 CharacterController::Slide(glm::vec3 at, glm::vec3 motion) {
    struct Blocked : btCollisionWorld::ConvexResultCallback {
        const CharacterController* self;
        const btCollisionObject* hit = nullptr;
        glm::vec3 normal;
        bool needsCollision(btBroadphaseProxy* proxy) const override {
            Collider* other = PhysicsWorld::Of(static_cast<btCollisionObject*>(proxy->m_clientObject));
            return other != self && &other->object() != &self->object() &&
                   PhysicsWorld::Fits(*other, self->obstacles, false);
        }
        btScalar addSingleResult(btCollisionWorld::LocalConvexResult& result, bool inWorldSpace) override {
            btVector3 n = result.m_hitNormalLocal;
            if (!inWorldSpace) n = result.m_hitCollisionObject->getWorldTransform().getBasis() * n;
            // What it already touches and moves away from does not hold it.
            if (glm::dot(FromBullet(n), way) >= 0) return m_closestHitFraction;
            m_closestHitFraction = result.m_hitFraction;
            hit = result.m_hitCollisionObject;
            normal = FromBullet(n);
            return result.m_hitFraction;
        }
        glm::vec3 way;
    };
    btCapsuleShape shape(radius, std::max(height - 2 * radius, 0.0f));
    for (int turn = 0; turn < 4 && glm::length(motion) > 1e-5f; ++turn) {
        Blocked blocked;
        blocked.self = this;
        blocked.way = motion;
        btTransform from(btQuaternion::getIdentity(), ToBullet(at)),
            to(btQuaternion::getIdentity(), ToBullet(at + motion));
        World().world.convexSweepTest(&shape, from, to, blocked);
        if (!blocked.hit) return at + motion;
        float length = glm::length(motion);
        float free = std::max(blocked.m_closestHitFraction * length - skin, 0.0f) / length;
        at += motion * free;
        touched_.push_back(PhysicsWorld::Of(blocked.hit));
        glm::vec3 rest = motion * (1 - free);
        motion = rest - blocked.normal * glm::dot(rest, blocked.normal);
    }
    return at;
}

void CharacterController::Move(glm::vec3 motion) {
    touched_.clear();
    World().Sync();
    glm::vec3 offset = transform().ToWorld(center) - transform().Position();
    glm::vec3 at = transform().Position() + offset;
    glm::vec3 across(motion.x, 0, motion.z);
    if (glm::length(across) > 1e-5f) {
        // Over a step: up, across, and down again; plainly across when that leads no further.
        glm::vec3 raised = Slide(at, {0, stepHeight, 0});
        glm::vec3 over = Slide(raised, across);
        over = Slide(over, {0, at.y - raised.y, 0});
        glm::vec3 plain = Slide(at, across);
        auto way = [&](glm::vec3 to) { return glm::length(glm::vec2(to.x - at.x, to.z - at.z)); };
        bool climbs = way(over) > way(plain) + 1e-3f;
        if (climbs) {
            // Not onto a slope that is too steep to stand on.
            auto ground = Physics::RayCast(over, {0, -1, 0}, {.length = height, .layers = obstacles});
            climbs = ground && ground->normal.y >= std::cos(glm::radians(slopeLimit));
        }
        at = climbs ? over : plain;
    }
    at = Slide(at, {0, motion.y, 0});
    glm::vec3 below = Slide(at, {0, -2 * skin, 0});
    grounded_ = motion.y <= 0 && at.y - below.y < 2 * skin - 1e-4f;
    transform().SetPosition(at - offset);
}

}
