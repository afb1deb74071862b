#include "engine/physics/Physics.h"

#include "engine/core/Error.h"
#include "engine/core/Global.h"
#include "engine/core/Guarded.h"
#include "engine/core/Phases.h"

#include <btBulletCollisionCommon.h>
#include <BulletCollision/CollisionShapes/btShapeHull.h>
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

struct LayerTable {
    std::array<std::string, 32> names = {"Default"};
    // For each layer the ones that it has nothing to do with.
    std::array<uint32_t, 32> apart = {};
};
Global<LayerTable> layerTable;

}

// The colliders of all scenes. Nothing here is simulated: things stand where their objects are.
class PhysicsWorld {
public:
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    btCollisionWorld world{&dispatcher, &broadphase, &configuration};

    struct Touch {
        // The numbers of both.
        uint64_t pair;
        Ref<Collider> first, second;
    };
    // By the order in which the two were switched on, so that a replay hears the same order of notices.
    std::vector<Touch> touching;
    std::vector<Collider*> colliders;
    // Get their bodies when they are first asked for, as their makers still fill in their sizes.
    std::vector<Collider*> fresh;
    int lastNumber = 0;

    struct Filter : btOverlapFilterCallback {
        bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override {
            Collider &first = *Of(a), &second = *Of(b);
            return (first.trigger || second.trigger) && &first.object() != &second.object() &&
                   Layers::Meet(first.object().layer, second.object().layer);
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
        collider.number_ = ++lastNumber;
        colliders.push_back(&collider);
        fresh.push_back(&collider);
    }
    void Remove(Collider& collider) {
        std::erase(colliders, &collider);
        std::erase(fresh, &collider);
        // Ends what it touches, without notices.
        collider.number_ = 0;
        DropBody(collider);
    }
    void DropBody(Collider& collider) {
        if (collider.body_) world.removeCollisionObject(collider.body_.get());
        collider.body_ = nullptr;
        collider.shape_ = nullptr;
    }
    void Place(Collider& collider) {
        Collider::Form form{collider.Measures(), collider.trigger, collider.object().layer};
        bool changed = !collider.body_ || form != collider.form_;
        if (changed) {
            DropBody(collider);
            collider.form_ = form;
            // Stays so when its data is wrong.
            collider.shape_ = std::make_unique<btEmptyShape>();
            Guarded(collider, [&] { collider.shape_ = collider.MakeShape(form.measures); });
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
    void PlaceFresh() {
        for (Collider* collider : std::exchange(fresh, {}))
            Place(*collider);
    }
    void Sync() {
        fresh.clear();
        for (Collider* collider : colliders)
            Place(*collider);
    }

    static void Notice(const Ref<Collider>& hears, const Ref<Collider>& other,
                       void (Behaviour::*notice)(Collider&)) {
        // A handler may have switched off either.
        if (!hears || !other || !hears->IsActive() || !other->IsActive()) return;
        const auto& behaviours = hears->object().Behaviours();
        for (size_t i = 0; i < behaviours.size() && other; ++i)
            if (behaviours[i]->IsActive())
                Guarded(*behaviours[i], [&] { ((*behaviours[i]).*notice)(*other); });
    }
    static uint64_t PairOf(const Collider& first, const Collider& second) {
        return uint64_t(first.number_) << 32 | uint32_t(second.number_);
    }
    // Not so when either was switched off, or on again.
    static bool IsSame(const Touch& touch) {
        return touch.first && touch.second && touch.pair == PairOf(*touch.first, *touch.second);
    }
    static void Tell(const Touch& touch, void (Behaviour::*notice)(Collider&)) {
        Notice(touch.first, touch.second, notice);
        Notice(touch.second, touch.first, notice);
    }

    void Step() {
        Sync();
        // Sync has brought the bounds up to date.
        world.computeOverlappingPairs();
        dispatcher.dispatchAllCollisionPairs(broadphase.getOverlappingPairCache(), world.getDispatchInfo(),
                                             &dispatcher);
        // Two that both rest touch as before, and aren't compared again.
        for (Collider* collider : colliders)
            collider->body_->forceActivationState(ISLAND_SLEEPING);
        const std::vector<Touch> before = std::exchange(touching, FindTouches());
        // Handlers may remove anybody; the lists hold Refs.
        auto now = touching.begin();
        for (const Touch& touch : before) {
            while (now != touching.end() && now->pair < touch.pair)
                ++now;
            const bool goesOn = now != touching.end() && now->pair == touch.pair;
            if (!goesOn && IsSame(touch)) Tell(touch, &Behaviour::OnTriggerLeave);
        }
        auto old = before.begin();
        for (const Touch& touch : touching) {
            while (old != before.end() && old->pair < touch.pair)
                ++old;
            const bool goesOn = old != before.end() && old->pair == touch.pair;
            Tell(touch, goesOn ? &Behaviour::OnTriggerStay : &Behaviour::OnTriggerEnter);
        }
    }

    std::vector<Touch> FindTouches() {
        std::vector<Touch> found;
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
        std::ranges::sort(found, {}, &Touch::pair);
        const auto rest = std::ranges::unique(found, {}, &Touch::pair);
        found.erase(rest.begin(), rest.end());
        return found;
    }

    static bool Fits(const Collider& collider, uint32_t layers, bool triggers) {
        return (triggers || !collider.trigger) && (layers >> (collider.object().layer & 31) & 1);
    }
};

namespace {

Global<std::unique_ptr<PhysicsWorld>> physics;

PhysicsWorld& World() {
    if (!*physics) *physics = std::make_unique<PhysicsWorld>();
    return **physics;
}

btCollisionWorld& Shapes() {
    World().PlaceFresh();
    return World().world;
}

const PhaseStep stepPhysics(Phase::Physics, [] {
    if (*physics) (*physics)->Step();
});

std::vector<Ref<Collider>> Overlap(btConvexShape& shape, glm::vec3 center, glm::quat rotation,
                                   uint32_t layers, bool triggers, glm::vec3 way) {
    std::vector<Collider*> found;
    auto add = [&](const btCollisionObject* body) {
        Collider* collider = PhysicsWorld::Of(body);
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
            return 1;
        }
    } ahead;
    inside.add = ahead.add = &add;
    inside.fits = ahead.fits = &fits;
    btTransform from(ToBullet(rotation), ToBullet(center)), to(ToBullet(rotation), ToBullet(center + way));
    btCollisionObject probe;
    probe.setCollisionShape(&shape);
    probe.setWorldTransform(from);
    Shapes().contactTest(&probe, inside);
    if (way != glm::vec3(0)) Shapes().convexSweepTest(&shape, from, to, ahead);
    return {found.begin(), found.end()};
}

}

int Layers::Number(const std::string& name) {
    auto& names = layerTable->names;
    auto at = std::ranges::find(names, name);
    if (at == names.end()) at = std::ranges::find(names, "");
    if (at == names.end()) throw Error("there is no room for a layer {}", name);
    *at = name;
    return int(at - names.begin());
}

void Layers::Name(int number, const std::string& name) {
    auto& names = layerTable->names;
    auto at = std::ranges::find(names, name);
    if (at != names.end() ? at != names.begin() + number : !names.at(size_t(number)).empty())
        throw Error("layer {} can't be called {}: one of them is taken", number, name);
    names.at(size_t(number)) = name;
}

void Layers::Separate(const std::string& one, const std::string& other) {
    int a = Number(one), b = Number(other);
    layerTable->apart[size_t(a)] |= 1u << b;
    layerTable->apart[size_t(b)] |= 1u << a;
}

bool Layers::Meet(int one, int other) { return !(layerTable->apart[size_t(one & 31)] >> (other & 31) & 1); }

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

glm::vec3 Collider::ClosestPointOnBounds(glm::vec3 point) const {
    if (!IsActive()) return transform().Position();
    World().PlaceFresh();
    btVector3 low, high;
    shape_->getAabb(body_->getWorldTransform(), low, high);
    return glm::clamp(point, FromBullet(low), FromBullet(high));
}

std::vector<glm::vec3> Collider::Triangles() const {
    const auto shape = MakeShape(Measures());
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
    return {glm::max(size * ScaleOf(object()) / 2.0f, glm::vec3(0.001f)), 0};
}
std::unique_ptr<btCollisionShape> BoxCollider::MakeShape(glm::vec4 half) const {
    return std::make_unique<btBoxShape>(ToBullet(glm::vec3(half)));
}

glm::vec4 SphereCollider::Measures() const {
    glm::vec3 scale = ScaleOf(object());
    return {radius * std::max({scale.x, scale.y, scale.z}), 0, 0, 0};
}
std::unique_ptr<btCollisionShape> SphereCollider::MakeShape(glm::vec4 measures) const {
    return std::make_unique<btSphereShape>(measures.x);
}

glm::vec4 Capsule::Measures() const {
    glm::vec3 scale = ScaleOf(object());
    float wide = radius * std::max(scale[(axis + 1) % 3], scale[(axis + 2) % 3]);
    return {wide, std::max(height * scale[axis] - 2 * wide, 0.0f), axis, 0};
}
std::unique_ptr<btCollisionShape> Capsule::MakeShape(glm::vec4 measures) const {
    if (measures.z == 0) return std::make_unique<btCapsuleShapeX>(measures.x, measures.y);
    if (measures.z == 2) return std::make_unique<btCapsuleShapeZ>(measures.x, measures.y);
    return std::make_unique<btCapsuleShape>(measures.x, measures.y);
}

std::vector<glm::vec3> MeshCollider::Triangles() const {
    std::vector<glm::vec3> corners;
    for (size_t i = 0; i < triangles.size() / 3 * 3; ++i)
        corners.push_back(transform().ToWorld(center + vertices.at(size_t(triangles[i]))));
    return corners;
}

glm::vec4 MeshCollider::Measures() const { return {ScaleOf(object()), version_}; }
std::unique_ptr<btCollisionShape> MeshCollider::MakeShape(glm::vec4 measures) const {
    // The shape keeps its triangles.
    struct OwnMesh : btBvhTriangleMeshShape {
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
    if (mesh->getNumTriangles() == 0) return std::make_unique<btEmptyShape>();
    return std::make_unique<OwnMesh>(std::move(mesh));
}

std::vector<RayHit> Physics::RayCastAll(glm::vec3 origin, glm::vec3 direction, const RayOptions& options) {
    struct Hits : btCollisionWorld::RayResultCallback {
        const RayOptions* options;
        glm::vec3 origin, way;
        std::vector<RayHit> hits;
        bool needsCollision(btBroadphaseProxy* proxy) const override {
            return PhysicsWorld::Fits(*PhysicsWorld::Of(proxy), options->layers, options->triggers);
        }
        btScalar addSingleResult(btCollisionWorld::LocalRayResult& result, bool inWorldSpace) override {
            btVector3 normal = result.m_hitNormalLocal;
            if (!inWorldSpace) normal = result.m_collisionObject->getWorldTransform().getBasis() * normal;
            RayHit hit{PhysicsWorld::Of(result.m_collisionObject), origin + way * result.m_hitFraction,
                       FromBullet(normal), glm::length(way) * result.m_hitFraction};
            // A mesh reports every triangle.
            auto same = std::ranges::find_if(hits, [&](auto& old) { return old.collider == hit.collider; });
            if (same == hits.end())
                hits.push_back(hit);
            else if (hit.distance < same->distance)
                *same = hit;
            return 1;
        }
    } found;
    if (glm::length(direction) < 1e-6f) return {};
    found.options = &options;
    found.origin = origin;
    found.way = glm::normalize(direction) * options.length;
    found.m_flags = options.backFaces ? 0 : btTriangleRaycastCallback::kF_FilterBackfaces;
    Shapes().rayTest(ToBullet(origin), ToBullet(origin + found.way), found);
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
    btBoxShape shape(ToBullet(half));
    return Overlap(shape, center, rotation, layers, triggers, way);
}

std::vector<Ref<Collider>> Physics::OverlapCapsule(glm::vec3 bottom, glm::vec3 top, float radius,
                                                   uint32_t layers, bool triggers, glm::vec3 way) {
    btCapsuleShape shape(radius, glm::distance(bottom, top));
    btQuaternion turn = glm::distance(bottom, top) < 1e-5f
                            ? btQuaternion::getIdentity()
                            : shortestArcQuat({0, 1, 0}, ToBullet(top - bottom).normalized());
    return Overlap(shape, (bottom + top) / 2.0f, {turn.w(), turn.x(), turn.y(), turn.z()}, layers, triggers,
                   way);
}

void Physics::Sync() { World().Sync(); }

// Out of the front of one of its triangles, in any length.
static glm::vec3 NormalOf(const MeshCollider& mesh, int triangle) {
    const auto corner = [&](int number) {
        return mesh.transform().ToWorld(
            mesh.vertices.at(size_t(mesh.triangles.at(size_t(3 * triangle + number)))));
    };
    return glm::cross(corner(1) - corner(0), corner(2) - corner(0));
}

bool CharacterController::IsGentle(glm::vec3 normal) const {
    return normal.y >= std::cos(glm::radians(slopeLimit));
}

bool CharacterController::IsStep(glm::vec3 at, glm::vec3 edge, glm::vec3 normal) const {
    auto firm = [&](float x, float z) {
        auto ground = Physics::RayCast({x, edge.y + skin, z}, {0, -1, 0},
                                       {.length = stepHeight + 2 * skin, .layers = obstacles});
        return ground && IsGentle(ground->normal);
    };
    return firm(edge.x - normal.x * skin, edge.z - normal.z * skin) && firm(at.x, at.z);
}

glm::vec3 CharacterController::Slide(glm::vec3 at, glm::vec3 motion) {
    struct Blocked : btCollisionWorld::ConvexResultCallback {
        const CharacterController* self;
        const btCollisionObject* hit = nullptr;
        glm::vec3 normal, point;
        bool needsCollision(btBroadphaseProxy* proxy) const override {
            const SceneObject& other = PhysicsWorld::Of(proxy)->object();
            return &other != &self->object() && Layers::Meet(other.layer, self->object().layer) &&
                   PhysicsWorld::Fits(*PhysicsWorld::Of(proxy), self->obstacles, false);
        }
        btScalar addSingleResult(btCollisionWorld::LocalConvexResult& result, bool inWorldSpace) override {
            btVector3 n = result.m_hitNormalLocal;
            if (!inWorldSpace) n = result.m_hitCollisionObject->getWorldTransform().getBasis() * n;
            // What it already touches and moves away from does not hold it.
            if (glm::dot(FromBullet(n), way) >= 0) return m_closestHitFraction;
            // Nor does a mesh that it meets from behind.
            const auto* mesh =
                dynamic_cast<const MeshCollider*>(PhysicsWorld::Of(result.m_hitCollisionObject));
            if (mesh && glm::dot(NormalOf(*mesh, result.m_localShapeInfo->m_triangleIndex), way) >= 0)
                return m_closestHitFraction;
            m_closestHitFraction = result.m_hitFraction;
            hit = result.m_hitCollisionObject;
            normal = FromBullet(n);
            point = FromBullet(result.m_hitPointLocal);
            return result.m_hitFraction;
        }
        glm::vec3 way;
    };
    glm::vec4 measures = Measures();
    btCapsuleShape shape(measures.x, measures.y);
    const bool upOrDown = motion.x == 0 && motion.z == 0;
    for (int turn = 0; turn < 4 && glm::length(motion) > 1e-5f; ++turn) {
        Blocked blocked;
        blocked.self = this;
        blocked.way = motion;
        btTransform from(btQuaternion::getIdentity(), ToBullet(at)),
            to(btQuaternion::getIdentity(), ToBullet(at + motion));
        Shapes().convexSweepTest(&shape, from, to, blocked);
        if (!blocked.hit) return at + motion;
        float length = glm::length(motion);
        float free = std::max(blocked.m_closestHitFraction * length - skin, 0.0f) / length;
        at += motion * free;
        touched_.push_back(PhysicsWorld::Of(blocked.hit));
        glm::vec3 rest = motion * (1 - free), normal = blocked.normal;
        bool gentle = IsGentle(normal);
        if (upOrDown && motion.y < 0 && (gentle || IsStep(at, blocked.point, normal))) {
            // Stands there instead of creeping downhill.
            grounded_ = true;
            return at;
        }
        // Steep ground is a wall to whoever walks.
        if (!upOrDown && !gentle && normal.y > 0) normal = glm::normalize(glm::vec3(normal.x, 0, normal.z));
        motion = rest - normal * glm::dot(rest, normal);
    }
    return at;
}

void CharacterController::Move(glm::vec3 motion) {
    touched_.clear();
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
            climbs = ground && IsGentle(ground->normal);
        }
        at = climbs ? over : plain;
    }
    grounded_ = false;
    at = Slide(at, {0, motion.y, 0});
    if (!grounded_ && motion.y <= 0) Slide(at, {0, -2 * skin, 0});
    transform().SetPosition(at - offset);
    if (IsActive()) World().Place(*this);
}

}
