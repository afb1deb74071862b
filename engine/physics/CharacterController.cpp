#include "engine/physics/PhysicsWorld.h"

namespace engine {

// Returns the normal of a triangle's front side, not normalized.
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
    // Whether there is ground to stand on at this place, at most `stepHeight` below the edge.
    auto firm = [&](float x, float z) {
        auto ground = Physics::RayCast({x, edge.y + skin, z}, {0, -1, 0},
                                       {.length = stepHeight + 2 * skin, .layers = obstacles});
        return ground && IsGentle(ground->normal);
    };
    // Check two places for ground: on the step just behind the edge, and under the capsule's centre.
    return firm(edge.x - normal.x * skin, edge.z - normal.z * skin) && firm(at.x, at.z);
}

namespace {

// Finds the first obstacle in the way of a moving character.
struct Blocked : btCollisionWorld::ConvexResultCallback {
    const CharacterController* self;
    const btCollisionObject* hit = nullptr;
    glm::vec3 normal, point;
    bool needsCollision(btBroadphaseProxy* proxy) const override {
        const SceneObject& other = PhysicsWorld::Of(proxy)->object();
        return &other != &self->object() && Layers::CanCollide(other.layer, self->object().layer) &&
               PhysicsWorld::Fits(*PhysicsWorld::Of(proxy), self->obstacles, false);
    }
    btScalar addSingleResult(btCollisionWorld::LocalConvexResult& result, bool inWorldSpace) override {
        btVector3 n = result.m_hitNormalLocal;
        if (!inWorldSpace) n = result.m_hitCollisionObject->getWorldTransform().getBasis() * n;
        // Ignore obstacles that the character already touches but moves away from.
        if (glm::dot(FromBullet(n), way) >= 0) return m_closestHitFraction;
        // Ignore the back sides of a mesh's triangles.
        const auto* mesh = dynamic_cast<const MeshCollider*>(PhysicsWorld::Of(result.m_hitCollisionObject));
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

}

glm::vec3 CharacterController::Slide(glm::vec3 at, glm::vec3 motion) {
    glm::vec4 measures = Measures();
    btCapsuleShape shape(measures.x, measures.y);
    const bool upOrDown = motion.x == 0 && motion.z == 0;
    for (int turn = 0; turn < 4 && glm::length(motion) > 1e-5f; ++turn) {
        Blocked blocked;
        blocked.self = this;
        blocked.way = motion;
        // Sweep farther than the motion by `skin`, so that the character also keeps this distance from an
        // obstacle just beyond the end of the motion.
        const float length = glm::length(motion), reach = length + skin;
        btTransform from(btQuaternion::getIdentity(), ToBullet(at)),
            to(btQuaternion::getIdentity(), ToBullet(at + motion * (reach / length)));
        PhysicsWorld::Shapes().convexSweepTest(&shape, from, to, blocked);
        if (!blocked.hit) return at + motion;
        float free = std::clamp((blocked.m_closestHitFraction * reach - skin) / length, 0.0f, 1.0f);
        at += motion * free;
        touched_.push_back(PhysicsWorld::Of(blocked.hit));
        glm::vec3 rest = motion * (1 - free), normal = blocked.normal;
        bool gentle = IsGentle(normal);
        if (upOrDown && motion.y < 0 && (gentle || IsStep(at, blocked.point, normal))) {
            // The character stands on this ground instead of sliding downhill.
            grounded_ = true;
            return at;
        }
        // Steep ground acts as a wall when the character moves horizontally.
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
        // Try to climb a step: move up, sideways, and down again. If the character gets as far without
        // climbing, don't climb.
        glm::vec3 raised = Slide(at, {0, stepHeight, 0});
        glm::vec3 over = Slide(raised, across);
        over = Slide(over, {0, at.y - raised.y, 0});
        glm::vec3 plain = Slide(at, across);
        auto way = [&](glm::vec3 to) { return glm::length(glm::vec2(to.x - at.x, to.z - at.z)); };
        bool climbs = way(over) > way(plain) + 1e-3f;
        if (climbs) {
            // Don't climb onto a slope that is too steep to stand on.
            auto ground = Physics::RayCast(over, {0, -1, 0}, {.length = height, .layers = obstacles});
            climbs = ground && IsGentle(ground->normal);
        }
        at = climbs ? over : plain;
    }
    grounded_ = false;
    at = Slide(at, {0, motion.y, 0});
    if (!grounded_ && motion.y <= 0) Slide(at, {0, -skin, 0});
    transform().SetPosition(at - offset);
    if (IsActive()) PhysicsWorld::Get().Place(*this);
}

}
