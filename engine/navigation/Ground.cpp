/*
 * Turns colliders into the data of a Detour navigation mesh. BakeGround makes one `Body` per
 * collider, hashes the bodies together with the size of the characters, and runs `Baker` if the
 * cache has no result for that hash. The constructor of `Baker` must fill the grid `matter_`
 * first, because Bake filters this grid and derives the polygons from it. The result is a plain
 * byte array, empty if nobody can stand anywhere, and the mesh receives its own copy.
 */
#include "engine/navigation/Ground.h"

#include "engine/core/CatchAndLog.h"
#include "engine/core/Error.h"
#include "engine/core/LruCache.h"
#include "engine/files/Cipher.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/Recast.h>

namespace engine {
namespace {

struct Body {
    std::vector<glm::vec3> corners;
    // For each triangle, whether it is flat enough to stand on.
    std::vector<unsigned char> areas;
    // The box starts inside out, so the first corner replaces both values. `high` is computed from
    // `low` and must stay declared after it.
    glm::vec3 low = glm::vec3(std::numeric_limits<float>::max()), high = -low;
    // Whether the collider is solid inside. A mesh is only a surface.
    bool solid = true;

    Body(const Collider& collider, float slopeLimit)
        : corners(collider.Triangles()), solid(!dynamic_cast<const MeshCollider*>(&collider)) {
        const float gentle = std::cos(glm::radians(slopeLimit));
        for (size_t i = 0; i < corners.size(); i += 3) {
            const glm::vec3 normal = glm::cross(corners[i + 1] - corners[i], corners[i + 2] - corners[i]);
            // Compares the slope without dividing by the length of the normal. With a limit of 45
            // degrees, `gentle` is about 0.71, so a floor (1) passes and a wall (0) fails. The
            // order of the corners matters: a triangle whose normal points down fails too.
            areas.push_back(normal.y >= gentle * glm::length(normal) ? RC_WALKABLE_AREA : RC_NULL_AREA);
        }
        for (glm::vec3 corner : corners) {
            low = glm::min(low, corner);
            high = glm::max(high, corner);
        }
    }
};

// Fills a grid with the solid parts of the scene, and then builds the polygons of the ground from the grid.
class Baker {
public:
    // The cells are half a radius wide, which FindGround relies on when it keeps a distance of two
    // cells from walls. With a step height of 0.3 and a height of 2, `rise_` is 0.05 and `tall_`
    // is 40 units. `tall_` is computed from `rise_`, so the order of the members matters.
    Baker(const NavMesh& people, const std::vector<Body>& bodies)
        : people_(people), cell_(people.radius / 2), rise_(people.stepHeight / 6),
          tall_(int(std::ceil(people.height / rise_))) {
        // There must be at least one body; BakeGround returns early if there is none.
        glm::vec3 low = bodies[0].low, high = bodies[0].high;
        for (const Body& body : bodies) {
            low = glm::min(low, body.low);
            high = glm::max(high, body.high);
        }
        // rcCalcGridSize rounds to the nearest number of cells, which could cut off the far edge.
        // For example, 10.1 units in cells of 0.25 give 40 cells, which cover only 10; with one
        // more cell they give 41, which cover 10.25.
        high += glm::vec3(cell_, people.height, cell_);
        int width = 0, depth = 0;
        rcCalcGridSize(&low.x, &high.x, cell_, &width, &depth);
        Need(rcCreateHeightfield(&context_, matter_, width, depth, &low.x, &high.x, cell_, rise_));
        for (const Body& body : bodies)
            if (body.solid)
                AddFilled(body);
            else
                Draw(body, matter_);
    }

    // The data for dtNavMesh::init; empty if there is no ground.
    Bytes Bake() {
        FindGround();
        if (polygons_.npolys == 0) return {};
        // Detour's default filter skips polygons without any flag, so each polygon gets one.
        std::vector<unsigned short> flags(size_t(polygons_.npolys), 1);
        dtNavMeshCreateParams parts = {};
        parts.verts = polygons_.verts;
        parts.vertCount = polygons_.nverts;
        parts.polys = polygons_.polys;
        parts.polyAreas = polygons_.areas;
        parts.polyFlags = flags.data();
        parts.polyCount = polygons_.npolys;
        parts.nvp = polygons_.nvp;
        parts.detailMeshes = heights_->meshes;
        parts.detailVerts = heights_->verts;
        parts.detailVertsCount = heights_->nverts;
        parts.detailTris = heights_->tris;
        parts.detailTriCount = heights_->ntris;
        std::ranges::copy(polygons_.bmin, parts.bmin);
        std::ranges::copy(polygons_.bmax, parts.bmax);
        parts.walkableHeight = people_.height;
        parts.walkableRadius = people_.radius;
        parts.walkableClimb = people_.stepHeight;
        parts.cs = cell_;
        parts.ch = rise_;
        parts.buildBvTree = true;
        unsigned char* data = nullptr;
        int size = 0;
        Need(dtCreateNavMeshData(&parts, &data, &size));
        // Copy the data into an ordinary byte array that the cache can hold, as Detour's buffer
        // has to be released with dtFree.
        Bytes ground(reinterpret_cast<const char*>(data), size_t(size));
        dtFree(data);
        return ground;
    }

private:
    static void Need(bool done) {
        if (!done) throw Error("the scene is too large for a navigation mesh");
    }

    void Draw(const Body& body, rcHeightfield& columns) {
        // Recast reads the corners as a flat list of floats, three corners per triangle, with one
        // area for each triangle.
        Need(rcRasterizeTriangles(&context_, &body.corners[0].x, body.areas.data(), int(body.areas.size()),
                                  columns, climb));
    }
    // Adds a body as a filled solid. If only its surface were added, characters could walk inside it.
    void AddFilled(const Body& body) {
        // Bodies never begin below the grid's lower corner, so the cast rounds down as needed.
        auto cell = [&](const glm::vec3& at, int axis) {
            return int((at[axis] - matter_.bmin[axis]) / cell_);
        };
        const int left = cell(body.low, 0), front = cell(body.low, 2);
        const int width = cell(body.high, 0) - left + 1, depth = cell(body.high, 2) - front + 1;
        // The small grid starts on a cell border of the large one and at the same height.
        // Therefore its columns and span heights can be transferred without conversion.
        const glm::vec3 origin = {matter_.bmin[0] + float(left) * cell_, matter_.bmin[1],
                                  matter_.bmin[2] + float(front) * cell_};
        // The body gets a grid of its own, because in the shared grid its lowest and highest spans
        // couldn't be told from those of other bodies.
        rcHeightfield surface;
        Need(rcCreateHeightfield(&context_, surface, width, depth, &origin.x, matter_.bmax, cell_, rise_));
        Draw(body, surface);
        for (int i = 0; i < width * depth; ++i) {
            const rcSpan* bottom = surface.spans[i];
            const rcSpan* top = bottom;
            // Everything between the lowest and the highest span becomes solid: a floor at 2–3 and
            // a roof at 10–11 give one span from 2 to 11. Its area is that of the roof, where
            // characters would stand. Column 4 of a grid that is 3 wide goes to `left` + 1,
            // `front` + 1.
            while (top && top->next)
                top = top->next;
            if (top)
                Need(rcAddSpan(&context_, matter_, left + i % width, front + i / width,
                               (unsigned short)bottom->smin, (unsigned short)top->smax,
                               (unsigned char)top->area, climb));
        }
    }

    void FindGround() {
        // This filter has to run first: it makes low obstacles such as kerbs walkable, and the
        // next two then remove ledges and places with too little headroom from the result.
        rcFilterLowHangingWalkableObstacles(&context_, climb, matter_);
        rcFilterLedgeSpans(&context_, tall_, climb, matter_);
        rcFilterWalkableLowHeightSpans(&context_, tall_, matter_);
        rcCompactHeightfield room;
        rcContourSet outlines;
        // Each step needs the result of the one before, and the chain stops at the first failure.
        // Eroding by two cells keeps the characters' centres one radius away from walls. Isolated
        // regions of fewer than 64 cells are dropped, and regions below 400 cells are merged into
        // neighbours where possible. With a radius of 0.5 these are 4 and 25 square units.
        Need(rcBuildCompactHeightfield(&context_, tall_, climb, matter_, room) &&
             rcErodeWalkableArea(&context_, 2, room) && rcBuildDistanceField(&context_, room) &&
             rcBuildRegions(&context_, room, 0, 8 * 8, 20 * 20) &&
             rcBuildContours(&context_, room, 1.3f, 0, outlines) &&
             rcBuildPolyMesh(&context_, outlines, DT_VERTS_PER_POLYGON, polygons_) &&
             rcBuildPolyMeshDetail(&context_, polygons_, room, 6 * cell_, rise_, *heights_));
    }

    // The highest step that characters can climb, in units of `rise_`. `stepHeight` is six units. One unit is
    // added because the heights below and above the step are both rounded.
    static constexpr int climb = 7;
    const NavMesh& people_;
    const float cell_, rise_;
    const int tall_;
    rcContext context_{false};
    rcHeightfield matter_;
    rcPolyMesh polygons_;
    // Needs a deleter: unlike the structures above, it doesn't free its own memory.
    std::unique_ptr<rcPolyMeshDetail, void (*)(rcPolyMeshDetail*)> heights_{rcAllocPolyMeshDetail(),
                                                                            rcFreePolyMeshDetail};
};

// A hash of everything on which the ground depends.
Bytes KeyOf(const NavMesh& people, const std::vector<Body>& bodies) {
    Bytes all;
    const auto add = [&](const auto* values, size_t count) {
        all.append(reinterpret_cast<const char*>(values), count * sizeof *values);
    };
    // The slope limit needs no entry of its own, since it only acts through the areas of the
    // triangles.
    for (const float& measure : {people.radius, people.height, people.stepHeight})
        add(&measure, 1);
    for (const Body& body : bodies) {
        // The sizes come first, so that the same bytes divided differently among bodies don't give
        // the same key.
        const size_t kind[] = {body.corners.size(), body.solid};
        add(kind, 2);
        add(body.corners.data(), body.corners.size());
        add(body.areas.data(), body.areas.size());
    }
    return Md5(all);
}

}

void BakeGround(const NavMesh& people, const std::vector<Ref<Collider>>& colliders, dtNavMesh& mesh) {
    std::vector<Body> bodies;
    for (auto& collider : colliders)
        CatchAndLog(*collider, [&] {
            Body body(*collider, people.slopeLimit);
            if (!body.corners.empty()) bodies.push_back(std::move(body));
        });
    if (bodies.empty()) return;
    // Cache the latest results, up to 4 MB, as players often return to the same field.
    static LruCache<Bytes> latest(4 << 20, [](const Bytes& ground) { return ground.size(); });
    const auto ground = latest.Get(KeyOf(people, bodies), [&] { return Baker(people, bodies).Bake(); });
    if (ground->empty()) return;
    // The mesh needs a copy from Detour's allocator: with DT_TILE_FREE_DATA it releases the memory
    // itself, and it also writes links into the data, which must not alter the cached bytes.
    auto* own = static_cast<unsigned char*>(dtAlloc(ground->size(), DT_ALLOC_PERM));
    std::ranges::copy(*ground, own);
    if (!dtStatusSucceed(mesh.init(own, int(ground->size()), DT_TILE_FREE_DATA)))
        throw Error("the scene is too large for a navigation mesh");
}

}
