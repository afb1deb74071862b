/*
 * Builds, checks and uploads the geometry of 3D objects. The functions in `forms` make MeshData
 * from flat faces or from rings turned around the Y axis, and the methods of MeshData colour, bind
 * and join such data. The constructor of Mesh then checks the data, adds missing normals and finds
 * the bounding sphere, so that the later methods can use indexes without checks. Array() uploads
 * the mesh when it is first needed in a run, and the destructor deletes only what belongs to the
 * current run.
 */
#include "engine/render/Mesh.h"

#include "engine/core/Error.h"
#include "engine/render/GraphicsDevice.h"

#include <epoxy/gl.h>
#include <glm/gtc/constants.hpp>
#include <glm/gtc/matrix_transform.hpp>

namespace engine {
namespace {

// One vertex as it lies in the vertex buffer. The calls of `field` in Array() describe this layout
// to OpenGL, so a change here needs a change there.
struct SolidVertex {
    glm::vec3 position;
    glm::vec3 normal;
    glm::vec2 uv;
    glm::u8vec4 color;
    std::array<uint8_t, 4> bones;
    glm::u8vec4 shares;
};

glm::u8vec4 ToBytes(glm::vec4 shares) { return glm::clamp(shares, 0.0f, 1.0f) * 255.0f + 0.5f; }

// A ring of vertices around the Y axis. `normal` has an outward and an upward component.
struct Ring {
    float radius;
    float y;
    glm::vec2 normal;
};

// Joins neighbouring rings by triangles. The rings must go from bottom to top, or the triangles
// would face inwards, and there must be at least two of them. Each ring has one vertex more than
// `sides`: the last lies where the first does, but has the texture coordinate 1 instead of 0, so
// that the texture closes without a jump.
MeshData Turned(const std::vector<Ring>& rings, int sides) {
    MeshData data;
    for (size_t r = 0; r < rings.size(); ++r)
        for (int side = 0; side <= sides; ++side) {
            float turn = float(side) / float(sides);
            float angle = turn * glm::two_pi<float>();
            glm::vec2 out(std::cos(angle), std::sin(angle));
            const Ring& ring = rings[r];
            data.vertices.push_back({out.x * ring.radius, ring.y, out.y * ring.radius});
            data.normals.push_back({out.x * ring.normal.x, ring.normal.y, out.y * ring.normal.x});
            data.uv.push_back({turn, float(r) / float(rings.size() - 1)});
        }
    for (int r = 0; r + 1 < int(rings.size()); ++r)
        for (int side = 0; side < sides; ++side) {
            // `b` is the vertex directly above `a`. With 16 sides a ring has 17 vertices, so ring
            // 1 and side 2 give a = 19 and b = 36.
            int a = r * (sides + 1) + side, b = a + sides + 1;
            // Where a ring has the radius 0, two of the corners coincide, and one triangle is enough.
            if (rings[size_t(r) + 1].radius > 1e-5f)
                data.triangles.insert(data.triangles.end(), {a, b, b + 1});
            if (rings[size_t(r)].radius > 1e-5f)
                data.triangles.insert(data.triangles.end(), {a, b + 1, a + 1});
        }
    return data;
}

// Adds a flat face with vertices of its own, so that its edges look sharp.
void AddFace(MeshData& data, std::initializer_list<glm::vec3> corners) {
    static constexpr glm::vec2 uv[] = {{0, 1}, {0, 0}, {1, 0}, {1, 1}};
    int first = int(data.vertices.size());
    for (int i = 0; glm::vec3 corner : corners) {
        data.vertices.push_back(corner);
        data.uv.push_back(uv[i]);
        // The triangles fan out from the first corner: the third corner adds (0, 1, 2), the fourth
        // adds (0, 2, 3). A face can have three or four corners, as `uv` has four entries, and
        // they must be listed clockwise as seen from outside.
        if (i++ >= 2) data.triangles.insert(data.triangles.end(), {first, first + i - 2, first + i - 1});
    }
}

}

// Can be called only on a temporary or moved object, as in forms::Box(size).Painted(color), and
// moves its lists into the result instead of copying them.
MeshData MeshData::Painted(Color color) && {
    colors.assign(vertices.size(), color);
    return std::move(*this);
}

// The index is stored in one byte, so it must be from 0 to 255. This doesn't add the bone itself:
// the constructor of Mesh throws if `bones` has no entry for the index.
MeshData MeshData::BoundTo(int bone) && {
    weights.assign(vertices.size(), {{uint8_t(bone)}, {1}});
    return std::move(*this);
}

MeshData& MeshData::Add(const MeshData& other, const glm::mat4& place) {
    int first = int(vertices.size());
    size_t count = vertices.size() + other.vertices.size();
    // The own normals must be complete before any are appended, or the new ones would belong to
    // the wrong vertices.
    if (normals.size() < vertices.size()) MakeNormals();
    // Works on a copy, so that missing normals can be added without changing `other`, and a mesh
    // can even be added to itself.
    MeshData added = other;
    if (added.normals.empty()) added.MakeNormals();
    // Normals need the inverse transpose to stay perpendicular to a surface that is scaled
    // unevenly. Scaled by 2 along X, the normal (1, 1, 0) turns into (0.5, 1, 0) before it is
    // normalised. The matrix must be invertible, so no axis may have the scale 0.
    glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(place)));
    for (size_t i = 0; i < added.vertices.size(); ++i) {
        vertices.push_back(glm::vec3(place * glm::vec4(added.vertices[i], 1)));
        normals.push_back(glm::normalize(turn * added.normals[i]));
    }
    for (int index : added.triangles)
        triangles.push_back(first + index);
    // Keeps an optional list either empty or complete. If 4 vertices without colours get 3 with
    // colours, the first resize fills in 4 default entries and the insertion makes 7. In the
    // opposite case, the second resize fills the end.
    auto join = [&](auto& own, auto& more, auto otherwise) {
        if (own.empty() && more.empty()) return;
        own.resize(size_t(first), otherwise);
        own.insert(own.end(), more.begin(), more.end());
        own.resize(count, otherwise);
    };
    join(uv, added.uv, glm::vec2(0));
    join(colors, added.colors, Color(1));
    join(weights, added.weights, BoneWeights());
    // The added vertices don't move with the own blend shapes, but the constructor of Mesh
    // requires an offset for each vertex.
    for (BlendShape& shape : shapes)
        shape.moves.resize(count, glm::vec3(0));
    return *this;
}

MeshData& MeshData::Add(const MeshData& other, glm::vec3 position) {
    return Add(other, glm::translate(glm::mat4(1), position));
}

// Sums the normals of all triangles at each vertex. Triangles that share vertices therefore look
// smooth, while the separate vertices from AddFace keep their edges sharp. This may run before
// Mesh has checked the indexes, so at() is used, which throws if one is out of range.
void MeshData::MakeNormals() {
    normals.assign(vertices.size(), glm::vec3(0));
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        auto at = [&](size_t corner) { return size_t(triangles[i + corner]); };
        // The length of this vector grows with the triangle's area, so that large triangles influence the
        // normals more.
        glm::vec3 normal =
            glm::cross(vertices.at(at(1)) - vertices.at(at(0)), vertices.at(at(2)) - vertices.at(at(0)));
        for (size_t corner = 0; corner < 3; ++corner)
            normals[at(corner)] += normal;
    }
    // Vertices without a triangle, or whose normals cancel out, point upwards, as a vector of
    // length 0 can't be normalised.
    for (glm::vec3& normal : normals)
        normal = glm::length(normal) > 0 ? glm::normalize(normal) : glm::vec3(0, 1, 0);
}

namespace forms {

MeshData Box(glm::vec3 size) {
    glm::vec3 h = size * 0.5f;
    MeshData data;
    for (int axis = 0; axis < 3; ++axis)
        for (float side : {-1.0f, 1.0f}) {
            glm::vec3 out(0), up(0);
            out[axis] = side;
            // `up` must not be parallel to `out`, or the cross product would be 0, so the top and
            // bottom faces use Z. For the face towards +X, `right` is +Z, and the corners run
            // clockwise from the lower left one.
            up[axis == 1 ? 2 : 1] = 1;
            glm::vec3 right = glm::cross(up, -out);
            AddFace(data, {(out - right - up) * h, (out - right + up) * h, (out + right + up) * h,
                           (out + right - up) * h});
        }
    data.MakeNormals();
    return data;
}

MeshData Plane(glm::vec2 size) {
    glm::vec2 h = size * 0.5f;
    MeshData data;
    AddFace(data, {{-h.x, 0, -h.y}, {-h.x, 0, h.y}, {h.x, 0, h.y}, {h.x, 0, -h.y}});
    data.MakeNormals();
    return data;
}

MeshData Sphere(float radius, int sides) { return Capsule(radius, 2 * radius, sides); }

MeshData Capsule(float radius, float height, int sides) {
    int steps = std::max(2, sides / 4);
    // Half the length of the straight part: 0.5 for the radius 0.5 and the height 2. If the height
    // is less than twice the radius, it is 0, and the result is a sphere.
    float middle = std::max(0.0f, height * 0.5f - radius);
    std::vector<Ring> rings;
    for (int end : {-1, 1})
        for (int i = 0; i <= steps; ++i) {
            // The angle rises from -90 to 0 degrees for the lower half and from 0 to 90 for the
            // upper one, giving Turned its rings from bottom to top. Each half has its own ring at
            // 0 degrees, and the straight wall lies between these two.
            float angle = glm::half_pi<float>() * float(end < 0 ? i - steps : i) / float(steps);
            glm::vec2 out(std::cos(angle), std::sin(angle));
            rings.push_back({radius * out.x, radius * out.y + float(end) * middle, out});
        }
    return Turned(rings, sides);
}

MeshData Cylinder(float radius, float height, int sides, float topRadius) {
    if (topRadius < 0) topRadius = radius;
    float h = height * 0.5f;
    // The normal leans upwards if the top is narrower: the radius 3, the height 4 and the top
    // radius 0 give (0.8, 0.6). The rings at both edges appear twice below, because the caps and
    // the wall need different normals there.
    glm::vec2 out = glm::normalize(glm::vec2(height, radius - topRadius));
    return Turned({{0, -h, {0, -1}},
                   {radius, -h, {0, -1}},
                   {radius, -h, out},
                   {topRadius, h, out},
                   {topRadius, h, {0, 1}},
                   {0, h, {0, 1}}},
                  sides);
}

MeshData Prism(glm::vec3 size) {
    glm::vec3 h = size * 0.5f;
    glm::vec3 a(-h.x, -h.y, -h.z), b(h.x, -h.y, -h.z), c(h.x, -h.y, h.z), d(-h.x, -h.y, h.z);
    // The two ends of the ridge, which runs along Z above the middle of the base.
    glm::vec3 front(0, h.y, -h.z), back(0, h.y, h.z);
    MeshData data;
    AddFace(data, {a, front, b});
    AddFace(data, {c, back, d});
    AddFace(data, {d, back, front, a});
    AddFace(data, {b, front, back, c});
    AddFace(data, {d, a, b, c});
    data.MakeNormals();
    return data;
}

}

// The indexes are checked before MakeNormals and the drawing code use them.
Mesh::Mesh(MeshData data) : data_(std::move(data)) {
    size_t count = data_.vertices.size();
    for (int index : data_.triangles)
        if (index < 0 || size_t(index) >= count)
            throw Error("a triangle of a mesh uses the vertex index {}, but there are only {} vertices",
                        index, count);
    auto check = [&](size_t size, const char* what) {
        if (size != 0 && size != count) throw Error("a mesh has {} {} for {} vertices", size, what, count);
    };
    if (data_.triangles.size() % 3 != 0)
        throw Error("a mesh has {} triangle indices, which is no multiple of 3", data_.triangles.size());
    check(data_.normals.size(), "normals");
    check(data_.uv.size(), "texture coordinates");
    check(data_.colors.size(), "colours");
    check(data_.weights.size(), "bone weights");
    for (const BlendShape& shape : data_.shapes)
        check(shape.moves.size(), "offsets of a blend shape");
    for (const BoneWeights& weights : data_.weights)
        for (size_t i = 0; i < 4; ++i)
            if (weights.shares[i] > 0 && weights.bones[i] >= data_.bones.size())
                throw Error("a vertex is bound to the bone index {}, but the mesh has only {} bones",
                            weights.bones[i], data_.bones.size());
    if (data_.normals.empty()) data_.MakeNormals();

    // An empty mesh keeps its centre at the origin and the radius 0.
    if (count == 0) return;
    glm::vec3 low = data_.vertices[0], high = low;
    for (glm::vec3 vertex : data_.vertices) {
        low = glm::min(low, vertex);
        high = glm::max(high, vertex);
    }
    center_ = (low + high) * 0.5f;
    for (glm::vec3 vertex : data_.vertices)
        radius_ = std::max(radius_, glm::distance(vertex, center_));
}

// Clamping the point to a triangle's box gives the nearest point of that box. The box contains the
// triangle, so the result may be too small but not too large. Both arguments are in the mesh's
// space, so Painter::IsNear converts them first.
bool Mesh::ComesNear(glm::vec3 point, float distance) const {
    for (size_t i = 0; i < data_.triangles.size(); i += 3) {
        const auto corner = [&](size_t n) { return data_.vertices[size_t(data_.triangles[i + n])]; };
        const glm::vec3 a = corner(0), b = corner(1), c = corner(2);
        const glm::vec3 nearest = glm::clamp(point, glm::min(a, glm::min(b, c)), glm::max(a, glm::max(b, c)));
        if (glm::distance(point, nearest) < distance) return true;
    }
    return false;
}

// The number of a vertex array means nothing in the context of another run, so the run has to
// match, too.
bool Mesh::IsOnDevice() const { return array_ && run_ == GraphicsDevice::RunNumber(); }

Mesh::~Mesh() {
    // Objects from an earlier run went away with their context. Deleting their numbers now could
    // hit objects of the current run.
    if (!IsOnDevice()) return;
    glDeleteVertexArrays(1, &array_);
    glDeleteBuffers(2, buffers_.data());
}

uint64_t Mesh::ContentsId() const {
    Array();
    return contentsId_;
}

// Needs an open device. The new array stays bound after an upload, but an early return binds
// nothing, so callers must bind the result themselves.
unsigned Mesh::Array() const {
    if (IsOnDevice()) return array_;
    run_ = GraphicsDevice::RunNumber();
    contentsId_ = GraphicsDevice::NewContentsId();
    std::vector<SolidVertex> vertices(data_.vertices.size());
    for (size_t i = 0; i < vertices.size(); ++i) {
        BoneWeights weights = data_.weights.empty() ? BoneWeights() : data_.weights[i];
        vertices[i] = {data_.vertices[i],
                       data_.normals[i],
                       data_.uv.empty() ? glm::vec2(0) : data_.uv[i],
                       ToBytes(data_.colors.empty() ? Color(1) : data_.colors[i]),
                       weights.bones,
                       ToBytes({weights.shares[0], weights.shares[1], weights.shares[2], weights.shares[3]})};
    }
    glGenVertexArrays(1, &array_);
    glGenBuffers(2, buffers_.data());
    // The vertex array records the index buffer and the attributes that are set while it is bound,
    // so it is bound first.
    glBindVertexArray(array_);
    glBindBuffer(GL_ARRAY_BUFFER, buffers_[0]);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(SolidVertex)), vertices.data(),
                 GL_STATIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers_[1]);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(data_.triangles.size() * sizeof(int)),
                 data_.triangles.data(), GL_STATIC_DRAW);
    // With `share`, bytes from 0 to 255 reach the shader as 0 to 1, as colours and bone shares
    // need. Bone indexes keep their values, but arrive as floats. The offset counts from the start
    // of the bound vertex buffer, though OpenGL takes it as a pointer.
    auto field = [](GLuint index, int count, GLenum type, bool share, size_t offset) {
        glVertexAttribPointer(index, count, type, share, sizeof(SolidVertex),
                              reinterpret_cast<void*>(offset));
        glEnableVertexAttribArray(index);
    };
    field(0, 3, GL_FLOAT, false, offsetof(SolidVertex, position));
    field(1, 3, GL_FLOAT, false, offsetof(SolidVertex, normal));
    field(2, 2, GL_FLOAT, false, offsetof(SolidVertex, uv));
    field(3, 4, GL_UNSIGNED_BYTE, true, offsetof(SolidVertex, color));
    field(4, 4, GL_UNSIGNED_BYTE, false, offsetof(SolidVertex, bones));
    field(5, 4, GL_UNSIGNED_BYTE, true, offsetof(SolidVertex, shares));
    return array_;
}

}
