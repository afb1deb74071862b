#pragma once

#include "engine/animation/Pose.h"
#include "engine/render/Mesh.h"

// The body in its rest pose, on which all parts of characters are modelled. Parts are bound to bones by name,
// so they fit skeletons of any size.
namespace solvane::body {

// Only the left bone of a pair has a name. For example, `Arm` is the left arm, and `Arm + 1` the right arm.
enum Bone : uint8_t {
    Root,
    Hip,
    Spine,
    Chest,
    Neck,
    Head,
    Accessory,
    Eye,
    Hair = Eye + 2,
    HairMiddle = Hair + 2,
    HairEnd = HairMiddle + 2,
    Arm = HairEnd + 2,
    Forearm = Arm + 2,
    Hand = Forearm + 2,
    Leg = Hand + 2,
    Shin = Leg + 2,
    Foot = Shin + 2,
    BoneCount = Foot + 2
};

struct BoneData {
    std::string name;
    Bone parent;
    glm::vec3 place;
    HumanBone human = HumanBone::Count;
};
const std::vector<BoneData>& Bones();

// Binds each vertex to a bone of the chain: the one that is at the vertex's height. Near a joint, two bones
// share the vertex.
MeshData Along(std::initializer_list<int> chain, MeshData form);
// Bind swinging hair to the bones of the hair, and clothes around the legs to the hip and the leg bones.
MeshData BoundToHair(MeshData form);
MeshData BoundToLegs(MeshData form);
// Creates the mesh for a renderer. The mesh lists only the bones that the form uses.
std::shared_ptr<const Mesh> CreateMesh(MeshData form);

// A function that returns a point of a surface. `around` goes from 0 to 1 along each row of vertices, and
// `up` from 0 in the first row to 1 in the last row.
using Point = std::function<glm::vec3(float around, float up)>;
// Returns a point on the unit circle about the Y axis, as (x, z). `around` is a fraction of a full turn: 0 is
// the back.
glm::vec2 Circle(float around);
glm::vec3 Sphere(float around, float up);
MeshData Surface(int columns, int rows, const Point& point, bool closed = true);
MeshData Ball(glm::vec3 center, glm::vec3 radius, int columns = 12);

// A piece of clothing or skin around a part of the body, between two heights. It stands out from the body by
// `thickness`.
struct Cover {
    float from;
    float to;
    float thickness = 0;
    Color color = {1, 1, 1, 1};
    // Additional thickness at the lower edge.
    float flare = 0;
    // `share` says how much of the circumference is covered, and `middle` is where the middle of this
    // share lies: 0 is the back, 0.25 the right side.
    float share = 1;
    float middle = 0;
};
MeshData AroundTrunk(const Cover& cover, float build = 1);
// `side` is 0 for the left and 1 for the right.
MeshData AroundArm(int side, const Cover& cover, float build = 1);
MeshData AroundLeg(int side, const Cover& cover, float build = 1);

}
