#pragma once

#include "engine/animation/Pose.h"
#include "engine/render/Mesh.h"

// The body that every part of a character is made on, as it stands at rest. Parts follow the bones of these
// names, however large the skeleton is that wears them.
namespace solvane::body {

// Those that come in pairs are followed by the right one.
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

// Binds each vertex to the two nearest bones of a chain by its height.
MeshData Along(std::initializer_list<int> chain, MeshData form);
// The same for hair, which swings, and for what hangs about the legs.
MeshData OnHair(MeshData form);
MeshData OnLegs(MeshData form);
// Ready for a renderer; it names only the bones that it needs.
std::shared_ptr<const Mesh> Finish(MeshData form);

// A skin stretched over points. `around` goes from 0 to 1 about the Y axis, beginning at the back, and `up`
// from the lower to the upper edge.
using Point = std::function<glm::vec3(float around, float up)>;
// To the side and forwards.
glm::vec2 Circle(float around);
glm::vec3 Sphere(float around, float up);
MeshData Skin(int columns, int rows, const Point& point, bool closed = true);
MeshData Ball(glm::vec3 center, glm::vec3 radius, int columns = 12);

// Follows a part of the body between two heights, some way outside it.
struct Cover {
    float from;
    float to;
    float thickness = 0;
    Color color = {1, 1, 1, 1};
    // Added towards the lower edge.
    float flare = 0;
    // How far around it reaches, and where the middle of that lies: 0 is the back, 0.25 the right side.
    float reach = 1;
    float middle = 0;
};
MeshData OnTrunk(const Cover& cover, float build = 1);
// `side` is 0 for the left and 1 for the right.
MeshData OnArm(int side, const Cover& cover, float build = 1);
MeshData OnLeg(int side, const Cover& cover, float build = 1);

}
