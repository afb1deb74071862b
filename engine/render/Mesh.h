#pragma once

#include "engine/core/Color.h"

namespace engine {

// Up to four bones that move a vertex, and their shares, which add up to 1.
struct BoneWeights {
    std::array<uint8_t, 4> bones = {};
    std::array<float, 4> shares = {1, 0, 0, 0};
};

struct MeshBone {
    std::string name;
    // The inverse bind matrix: transforms from the mesh's space into the bone's space, in the bind pose.
    glm::mat4 bind = glm::mat4(1);
};

struct BlendShape {
    std::string name;
    // How far every vertex moves at the weight 100.
    std::vector<glm::vec3> moves;
};

// The geometry of a 3D object. Each of the lists of normals, colours, UV coordinates and bone weights is
// empty or has one entry for each vertex.
struct MeshData {
    std::vector<glm::vec3> vertices;
    // Three indexes of vertices for each triangle, clockwise as seen from outside.
    std::vector<int> triangles;
    // If empty, the normals are computed from the triangles.
    std::vector<glm::vec3> normals;
    std::vector<glm::vec2> uv;
    std::vector<Color> colors;
    std::vector<BoneWeights> weights;
    std::vector<MeshBone> bones;
    std::vector<BlendShape> shapes;

    MeshData Painted(Color color) &&;
    // Binds all vertices to one bone.
    MeshData BoundTo(int bone) &&;
    // Appends the vertices and triangles of another mesh. The other mesh's bones and blend shapes are
    // ignored.
    MeshData& Add(const MeshData& other, const glm::mat4& place = glm::mat4(1));
    MeshData& Add(const MeshData& other, glm::vec3 position);
    void MakeNormals();
};

// Simple shapes, with their centre at the origin.
namespace forms {
MeshData Box(glm::vec3 size);
// A horizontal rectangle that faces upwards.
MeshData Plane(glm::vec2 size);
MeshData Sphere(float radius, int sides = 16);
// The height includes the half spheres at both ends.
MeshData Capsule(float radius, float height, int sides = 16);
// If `topRadius` differs from `radius`, makes a cone or a part of one. -1 stands for `radius`.
MeshData Cylinder(float radius, float height, int sides = 16, float topRadius = -1);
// A triangular prism that lies along Z, like a gable roof.
MeshData Prism(glm::vec3 size);
}

// Geometry that any number of renderers can draw.
class Mesh {
public:
    // Throws an error if the data is inconsistent, such as a triangle with a missing vertex.
    explicit Mesh(MeshData data);
    ~Mesh();
    Mesh(const Mesh&) = delete;

    const MeshData& Data() const { return data_; }
    glm::vec3 Center() const { return center_; }
    // The radius of a sphere around Center() that contains all vertices.
    float Radius() const { return radius_; }
    // Whether a triangle may lie within this distance of the point. This is an estimate: it measures to the
    // box around each triangle.
    bool ComesNear(glm::vec3 point, float distance) const;
    // The OpenGL vertex array. The first call in each run of the engine uploads the mesh.
    unsigned Array() const;
    bool IsOnDevice() const;
    // Identifies the uploaded contents. If the mesh isn't on the device yet, uploads it first.
    uint64_t ContentsId() const;

private:
    MeshData data_;
    glm::vec3 center_ = {0, 0, 0};
    float radius_ = 0;
    mutable int run_ = 0;
    mutable unsigned array_ = 0;
    mutable uint64_t contentsId_ = 0;
    mutable std::array<unsigned, 2> buffers_ = {};
};

}
