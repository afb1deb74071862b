/*
 * Answers questions about walkable ground by searching the Detour meshes of all enabled NavMesh
 * behaviours. Each of them registers in `navMeshes` and builds its mesh in OnStart, or earlier if
 * a query comes first. Points are first located on a mesh as a `Spot`, then searched with Detour,
 * and finally moved onto the real colliders by a ray cast.
 */
#include "engine/navigation/NavMesh.h"

#include "engine/core/CatchAndLog.h"
#include "engine/core/RunLocal.h"
#include "engine/navigation/Ground.h"
#include "engine/scene/Scene.h"

#include <recastnavigation/DetourNavMeshQuery.h>

namespace engine {

static RunLocal<std::vector<NavMesh*>> navMeshes;
static const dtQueryFilter anyGround;

float NavPath::Length() const {
    float length = 0;
    for (size_t i = 1; i < corners.size(); ++i)
        length += glm::distance(corners[i - 1], corners[i]);
    return length;
}

struct NavMesh::Baked {
    // The query keeps a pointer to the mesh, so both live in one heap object and never move.
    dtNavMesh mesh;
    dtNavMeshQuery query;
};

// A point on a mesh; `mesh` is null if there is none nearby.
struct NavMesh::Spot {
    NavMesh* mesh = nullptr;
    dtPolyRef polygon = 0;
    glm::vec3 point = {0, 0, 0};
};

// Defined here because `Baked` is incomplete in the header, and the unique_ptr needs the full type
// to delete it.
NavMesh::NavMesh() = default;
NavMesh::~NavMesh() = default;

void NavMesh::OnEnable() { navMeshes->push_back(this); }

void NavMesh::OnStart() {
    if (!baked_) Make();
}

void NavMesh::OnDisable() {
    std::erase(*navMeshes, this);
    baked_ = nullptr;
}

void NavMesh::Make() {
    // Set before baking, so that a scene without ground isn't baked again at every query. The
    // query then stays without a mesh, which Find checks.
    baked_ = std::make_unique<Baked>();
    std::vector<Ref<Collider>> colliders;
    for (auto& root : object().scene()->Roots())
        for (auto& collider : root->GetAllInChildren<Collider>())
            if (collider->Enabled() && !collider->trigger && (layers >> (collider->object().layer & 31) & 1))
                colliders.push_back(collider);
    CatchAndLog(*this, [&] { BakeGround(*this, colliders, baked_->mesh); });
    if (baked_->mesh.getMaxTiles() > 0) {
        // Only the const overload of getTile is public.
        const int polygons = std::as_const(baked_->mesh).getTile(0)->header->polyCount;
        // The size of the search's node pool: 10 polygons still get 64 nodes, and Detour allows no
        // more than 65535.
        baked_->query.init(&baked_->mesh, std::clamp(polygons, 64, 0xffff));
    }
}

NavMesh::Spot NavMesh::Find(glm::vec3 point) {
    if (!baked_) Make();
    if (!baked_->query.getAttachedNavMesh()) return {};
    const glm::vec3 reach = {2 * radius, height, 2 * radius};
    Spot spot;
    baked_->query.findNearestPoly(&point.x, &reach.x, &anyGround, &spot.polygon, &spot.point.x);
    if (spot.polygon) spot.mesh = this;
    return spot;
}

NavMesh::Spot NavMesh::FindInAll(glm::vec3 point) {
    Spot best;
    for (NavMesh* mesh : *navMeshes) {
        const Spot spot = mesh->Find(point);
        if (spot.mesh && (!best.mesh || glm::distance(spot.point, point) < glm::distance(best.point, point)))
            best = spot;
    }
    return best;
}

glm::vec3 NavMesh::SnapToGround(glm::vec3 point) const {
    // With a height of 2, the ray runs from 1 above the point to 1 below it. If it hits nothing,
    // the point stays as it is.
    const auto ground = Physics::RayCast(point + glm::vec3(0, height / 2, 0), {0, -1, 0},
                                         {.length = height, .layers = layers});
    return ground ? ground->point : point;
}

std::optional<glm::vec3> NavMesh::Nearest(glm::vec3 point) {
    const Spot spot = FindInAll(point);
    return spot.mesh ? std::optional(spot.mesh->SnapToGround(spot.point)) : std::nullopt;
}

NavPath NavMesh::FindPath(glm::vec3 from, glm::vec3 to) {
    const Spot start = FindInAll(from);
    if (!start.mesh) return {};
    // Polygon references only have a meaning within their own mesh, so the goal is looked up on
    // the mesh of the start.
    const Spot goal = start.mesh->Find(to);
    if (!goal.mesh) return {};
    const dtNavMeshQuery& query = start.mesh->baked_->query;

    std::array<dtPolyRef, 512> polygons;
    int count = 0;
    query.findPath(start.polygon, goal.polygon, &start.point.x, &goal.point.x, &anyGround, polygons.data(),
                   &count, int(polygons.size()));
    if (count == 0) return {};
    // If the goal can't be reached, or the way takes more than 512 polygons, the list ends at
    // another polygon. The path then leads to the point of that polygon nearest to the goal.
    const dtPolyRef last = polygons[size_t(count) - 1];
    glm::vec3 end = goal.point;
    if (last != goal.polygon) query.closestPointOnPoly(last, &goal.point.x, &end.x, nullptr);

    // Room for the start, the end and a corner at each crossing between polygons.
    std::array<glm::vec3, polygons.size() + 2> corners;
    int turns = 0;
    query.findStraightPath(&start.point.x, &end.x, polygons.data(), count, &corners[0].x, nullptr, nullptr,
                           &turns, int(corners.size()));
    NavPath path{last == goal.polygon ? NavPath::Status::Complete : NavPath::Status::Partial, {}};
    for (int i = 0; i < turns; ++i)
        path.corners.push_back(start.mesh->SnapToGround(corners[size_t(i)]));
    return path;
}

}
