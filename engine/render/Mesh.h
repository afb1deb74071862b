#pragma once

#include "engine/core/Color.h"

namespace engine {

// Up to four bones that move a vertex, with shares that make 1.
struct BoneWeights {
    std::array<uint8_t, 4> bones = {};
    std::array<float, 4> shares = {1, 0, 0, 0};
};

struct MeshBone {
    std::string name;
    // From the mesh to the bone, as both stood when the mesh was made.
    glm::mat4 bind = glm::mat4(1);
};

struct BlendShape {
    std::string name;
    // How far every vertex moves at the weight 100.
    std::vector<glm::vec3> moves;
};

// The form of a solid. What it has of normals, colours and so on has as many entries as there are vertices.
struct MeshData {
    std::vector<glm::vec3> vertices;
    // Clockwise as seen from outside.
    std::vector<int> triangles;
    // Made from the triangles when left out.
    std::vector<glm::vec3> normals;
    std::vector<glm::vec2> uv;
    std::vector<Color> colors;
    std::vector<BoneWeights> weights;
    std::vector<MeshBone> bones;
    std::vector<BlendShape> shapes;

    MeshData Painted(Color color) &&;
    // Hangs all of it on one bone.
    MeshData On(int bone) &&;
    // Joins another form to this one, which keeps its own bones and shapes.
    MeshData& Add(const MeshData& other, const glm::mat4& place = glm::mat4(1));
    MeshData& Add(const MeshData& other, glm::vec3 position);
    void MakeNormals();
};

// Simple forms around the origin.
namespace forms {
MeshData Box(glm::vec3 size);
// Flat, faces upwards.
MeshData Plane(glm::vec2 size);
MeshData Sphere(float radius, int sides = 16);
// The height includes both ends.
MeshData Capsule(float radius, float height, int sides = 16);
// Narrows towards its top.
MeshData Cylinder(float radius, float height, int sides = 16, float topRadius = -1);
// A box whose top is a ridge along Z, like a roof.
MeshData Prism(glm::vec3 size);
}

// A form that is ready to be drawn, by any number of renderers.
class Mesh {
public:
    // Throws when the data don't fit together.
    explicit Mesh(MeshData data);
    ~Mesh();
    Mesh(const Mesh&) = delete;

    const MeshData& Data() const { return data_; }
    glm::vec3 Center() const { return center_; }
    // Of the sphere around all vertices.
    float Radius() const { return radius_; }
    // Whether a triangle may lie within this distance of the point: compares with the box around each.
    bool ComesNear(glm::vec3 point, float distance) const;
    // The vertex array of this run's device.
    unsigned Array() const;
    bool IsOnDevice() const;
    // Of its contents there. Puts them there, so that no two that are new have the same.
    uint64_t Number() const;

private:
    MeshData data_;
    glm::vec3 center_ = {0, 0, 0};
    float radius_ = 0;
    mutable int run_ = 0;
    mutable unsigned array_ = 0;
    mutable uint64_t number_ = 0;
    mutable std::array<unsigned, 2> buffers_ = {};
};

}
