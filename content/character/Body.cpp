/*
 * Describes the body as stacks of horizontal rings and turns stretches of it into meshes that bend
 * with a skeleton. Wrap samples the rings between the two heights of a Cover, Surface joins the
 * points into triangles, and Along or InTwoChains derives bone weights from the place of each
 * vertex. Until CreateMesh, weights hold indices into Bones(), so forms from different chains can
 * be joined; CreateMesh then renumbers them and must come last. The ring tables and the bone
 * places share one rest pose, so move a joint in both.
 */
#include "content/character/Body.h"

#include <glm/gtc/constants.hpp>

namespace solvane::body {
namespace {

// A horizontal section through the body: its height `y`, its middle `x` and `z`, and its radius to the side
// (`wide`) and forwards (`deep`).
struct Ring {
    float y;
    // The tables give the right arm and leg. Wrap multiplies `x` by -1 for the left ones, and by 0
    // for the trunk.
    float x;
    float z;
    float wide;
    float deep;
};

// The rings of a table must be sorted by rising height, because At does a binary search. A ring
// without width closes the form, as at the bottom of this one; the top stays open at the neck.
constexpr std::array trunk = {Ring{0.72f, 0, 0, 0, 0},
                              Ring{0.745f, 0, 0, 0.1f, 0.07f},
                              Ring{0.8f, 0, 0, 0.13f, 0.094f},
                              Ring{0.87f, 0, 0, 0.121f, 0.088f},
                              Ring{0.94f, 0, 0, 0.107f, 0.079f},
                              Ring{1.01f, 0, 0, 0.116f, 0.085f},
                              Ring{1.09f, 0, 0, 0.134f, 0.091f},
                              Ring{1.14f, 0, -0.002f, 0.142f, 0.087f},
                              Ring{1.175f, 0, -0.005f, 0.132f, 0.076f},
                              Ring{1.2f, 0, -0.008f, 0.104f, 0.064f},
                              Ring{1.225f, 0, -0.01f, 0.07f, 0.054f},
                              Ring{1.25f, 0, -0.01f, 0.049f, 0.048f},
                              Ring{1.34f, 0, -0.002f, 0.045f, 0.046f}};

// The arm ends at the knuckles. Clothes.cpp adds the fingers.
constexpr std::array arm = {
    Ring{0.694f, 0.234f, 0.021f, 0, 0},           Ring{0.697f, 0.234f, 0.021f, 0.009f, 0.027f},
    Ring{0.712f, 0.234f, 0.019f, 0.014f, 0.034f}, Ring{0.745f, 0.23f, 0.013f, 0.018f, 0.032f},
    Ring{0.78f, 0.225f, 0.008f, 0.021f, 0.025f},  Ring{0.87f, 0.213f, 0, 0.032f, 0.034f},
    Ring{0.94f, 0.202f, -0.003f, 0.035f, 0.036f}, Ring{0.97f, 0.197f, -0.004f, 0.036f, 0.037f},
    Ring{1, 0.192f, -0.004f, 0.037f, 0.038f},     Ring{1.06f, 0.182f, -0.002f, 0.041f, 0.043f},
    Ring{1.12f, 0.168f, 0, 0.045f, 0.048f},       Ring{1.16f, 0.152f, 0, 0.045f, 0.048f},
    Ring{1.185f, 0.135f, 0, 0.036f, 0.04f},       Ring{1.202f, 0.115f, 0, 0, 0}};

// Closed at the top, inside the hip, and open at the bottom, where MakeBottom puts a shoe around
// it.
constexpr std::array leg = {
    Ring{0.03f, 0.09f, -0.012f, 0.03f, 0.034f},   Ring{0.1f, 0.09f, -0.014f, 0.031f, 0.035f},
    Ring{0.2f, 0.089f, -0.016f, 0.042f, 0.048f},  Ring{0.3f, 0.088f, -0.014f, 0.05f, 0.054f},
    Ring{0.39f, 0.087f, -0.003f, 0.049f, 0.052f}, Ring{0.43f, 0.086f, 0, 0.05f, 0.053f},
    Ring{0.47f, 0.085f, 0, 0.053f, 0.056f},       Ring{0.56f, 0.081f, 0.002f, 0.061f, 0.066f},
    Ring{0.68f, 0.074f, 0, 0.067f, 0.078f},       Ring{0.77f, 0.066f, 0, 0.063f, 0.082f},
    Ring{0.82f, 0.06f, 0, 0.045f, 0.06f},         Ring{0.84f, 0.06f, 0, 0, 0}};

Ring At(std::span<const Ring> rings, float y) {
    auto above = std::ranges::upper_bound(rings, y, {}, &Ring::y);
    if (above == rings.begin()) return rings.front();
    if (above == rings.end()) return rings.back();
    // The search finds the first ring strictly above `y`, so the two heights differ and the
    // division is valid.
    const Ring &a = above[-1], &b = *above;
    float part = (y - a.y) / (b.y - a.y);
    auto mix = [&](float Ring::* value) { return glm::mix(a.*value, b.*value, part); };
    return {y, mix(&Ring::x), mix(&Ring::z), mix(&Ring::wide), mix(&Ring::deep)};
}

MeshData Wrap(std::span<const Ring> rings, float side, int columns, const Cover& cover, float build) {
    // A row of vertices at each ring keeps the limb's form. The lower edge has two rows: the first
    // lies on the limb, so that the inside of a sleeve can't be seen.
    std::vector<float> heights = {cover.from, cover.from};
    // Rings closer than 0.004 to an edge are left out, as they would make very thin rows. A cover
    // from 0.77 to 0.9 on the trunk gets the heights 0.77, 0.77, 0.8, 0.87 and 0.9, which are 4
    // rows of faces.
    for (const Ring& ring : rings)
        if (ring.y > cover.from + 0.004f && ring.y < cover.to - 0.004f) heights.push_back(ring.y);
    heights.push_back(cover.to);
    const int rows = int(heights.size()) - 1;
    auto point = [&](float around, float up) {
        // Surface passes row / rows, so this gives back the row's index. Rounding is needed
        // because the float product may lie just below the whole number.
        const int row = int(std::lround(up * float(rows)));
        const Ring ring = At(rings, heights[size_t(row)]);
        // Spreads the columns evenly to both sides of `middle`. A middle of 0.5 and a share of
        // 0.06 cover 0.47 to 0.53, a narrow strip in front.
        const glm::vec2 out = Circle(cover.middle + (around - 0.5f) * cover.share);
        // 1 at the lower edge and 0 at the upper one. Squaring it keeps the flare near the edge:
        // halfway up, a quarter of it is left.
        float low = (cover.to - ring.y) / (cover.to - cover.from);
        float more = row > 0 ? cover.thickness + cover.flare * low * low : 0;
        return glm::vec3(side * ring.x + out.x * (ring.wide * build + more), ring.y,
                         ring.z + out.y * (ring.deep * build + more));
    };
    // Fewer columns for a smaller share keep the faces about equally wide. At least one must
    // remain: 18 columns with a share of 0.02 would round to none.
    columns = std::max(1, int(std::lround(float(columns) * cover.share)));
    return Surface(columns, rows, point, cover.share == 1).Painted(cover.color);
}

// Keeps the first four entries in the given order and drops later ones, so a caller must not pass
// more than four that matter.
BoneWeights Weigh(std::span<const std::pair<int, float>> shares) {
    BoneWeights weights;
    // Unused slots need a share of zero, because CreateMesh recognizes them by it.
    weights.shares = {};
    for (size_t i = 0; i < shares.size() && i < 4; ++i) {
        weights.bones[i] = uint8_t(shares[i].first);
        weights.shares[i] = shares[i].second;
    }
    return weights;
}

// Replaces all weights of the form by one entry per vertex, in the order of the vertices.
// Positions decide the weights, so bind a form while it is still in the rest pose.
template <class Call> MeshData Bound(MeshData form, Call call) {
    form.weights.clear();
    for (glm::vec3 vertex : form.vertices)
        form.weights.push_back(call(vertex));
    return form;
}

// Returns the weights that the bones of a chain have at the height `y`.
std::vector<std::pair<int, float>> Shares(std::span<const int> chain, float y) {
    constexpr float softness = 0.045f;
    const auto& bones = Bones();
    // A chain runs up or down, judged by its last and first bones. Apart from this, the height of
    // the first bone isn't used, so the chest may lie below the shoulder in the chain of an arm.
    float upwards = bones[size_t(chain.back())].place.y > bones[size_t(chain.front())].place.y ? 1 : -1;
    std::vector<std::pair<int, float>> shares;
    // The share that is still left for this bone and those after it.
    float before = 1;
    for (size_t i = 0; i < chain.size(); ++i) {
        float after = 0;
        if (i + 1 < chain.size()) {
            // Positive once the vertex lies beyond the next joint. Exactly at the knee, 0.43,
            // `after` is 0.5, so leg and shin get half each; 0.045 further along, the shin has
            // everything.
            float past = upwards * (y - bones[size_t(chain[i + 1])].place.y);
            after = glm::smoothstep(-softness, softness, past);
        }
        if (before - after > 0.004f) shares.push_back({chain[i], before - after});
        // The remainder may not grow again, or a bone would get a negative share where joints lie
        // close together.
        before = std::min(before, after);
    }
    return shares;
}

}

// The list is made at the first call and indexed by Bone. Places are positions in the rest pose,
// not offsets from the parent.
const std::vector<BoneData>& Bones() {
    static const std::vector<BoneData> bones = [] {
        std::vector<BoneData> made(BoneCount);
        auto add = [&](Bone bone, const char* name, Bone parent, glm::vec3 place, HumanBone human) {
            made[bone] = {name, parent, place, human};
        };
        auto addPair = [&](Bone bone, const std::string& name, Bone parent, glm::vec3 place,
                           HumanBone human) {
            for (int side : {0, 1}) {
                // Relies on HumanBone listing the right bone directly after the left one. Count
                // means that there is no such bone and must stay unchanged.
                auto own = human == HumanBone::Count ? human : HumanBone(int(human) + side);
                made[size_t(bone + side)] = {fmt::format(fmt::runtime(name), side ? 'r' : 'l'),
                                             Bone(parent + (parent >= Eye ? side : 0)),
                                             {side ? place.x : -place.x, place.y, place.z},
                                             own};
            }
        };
        using H = HumanBone;
        // The root is its own parent, which makes its offset zero in AddSkeleton. Parents come
        // before their children in the enum, and AddSkeleton depends on that too.
        add(Root, "jnt_root", Root, {0, 0, 0}, H::Count);
        add(Hip, "jnt_hip", Root, {0, 0.82f, 0}, H::Hips);
        add(Spine, "jnt_spine", Hip, {0, 0.93f, 0}, H::Spine);
        add(Chest, "jnt_chest", Spine, {0, 1.05f, 0}, H::Chest);
        add(Neck, "jnt_neck_01", Chest, {0, 1.235f, -0.01f}, H::Neck);
        add(Head, "jnt_head", Neck, {0, 1.3f, 0}, H::Head);
        add(Accessory, "jnt_accattach", Head, {0, 1.44f, 0.144f}, H::Count);
        addPair(Eye, "jnt_eye_{}", Head, {0.05f, 1.44f, 0.1f}, H::LeftEye);
        addPair(Hair, "jnt_hair_{}_01", Head, {0.07f, 1.42f, -0.1f}, H::Count);
        addPair(HairMiddle, "jnt_hair_{}_02", Hair, {0.08f, 1.2f, -0.13f}, H::Count);
        addPair(HairEnd, "jnt_hair_{}_03", HairMiddle, {0.08f, 0.98f, -0.13f}, H::Count);
        addPair(Arm, "jnt_arm_{}", Chest, {0.152f, 1.165f, 0}, H::LeftUpperArm);
        addPair(Forearm, "jnt_forearm_{}", Arm, {0.197f, 0.97f, -0.004f}, H::LeftLowerArm);
        addPair(Hand, "jnt_hand_{}", Forearm, {0.226f, 0.775f, 0.008f}, H::LeftHand);
        addPair(Leg, "jnt_leg_{}", Hip, {0.078f, 0.78f, 0}, H::LeftUpperLeg);
        addPair(Shin, "jnt_shin_{}", Leg, {0.086f, 0.43f, 0}, H::LeftLowerLeg);
        addPair(Foot, "jnt_foot_{}", Shin, {0.09f, 0.08f, -0.014f}, H::LeftFoot);
        return made;
    }();
    return bones;
}

MeshData Along(std::initializer_list<int> chain, MeshData form) {
    return Bound(std::move(form),
                 [&](glm::vec3 at) { return Weigh(Shares(std::span(chain.begin(), chain.size()), at.y)); });
}

// Takes the left chain and divides the share of each paired bone between left and right by `x`.
// With a width of 0.09, a vertex at 0.045 gives 84% to the right bone and 16% to the left.
// Unpaired bones, such as the head, keep their share whole.
static MeshData InTwoChains(std::initializer_list<int> left, MeshData form, float width) {
    return Bound(std::move(form), [&](glm::vec3 at) {
        float right = glm::smoothstep(-width, width, at.x);
        auto shares = Shares(std::span(left.begin(), left.size()), at.y);
        std::vector<std::pair<int, float>> both;
        for (auto [bone, share] : shares) {
            bool isPair = bone >= Eye;
            both.push_back({bone, isPair ? share * (1 - right) : share});
            if (isPair) both.push_back({bone + 1, share * right});
        }
        return Weigh(both);
    });
}

MeshData BoundToHair(MeshData form) { return InTwoChains({Head, Hair, HairMiddle}, std::move(form), 0.09f); }
// The shins are left out, so a skirt doesn't fold at the knee. The wide blend lets the cloth
// between the legs follow both.
MeshData BoundToLegs(MeshData form) { return InTwoChains({Hip, Leg}, std::move(form), 0.15f); }

std::shared_ptr<const Mesh> CreateMesh(MeshData form) {
    std::map<uint8_t, uint8_t> places;
    for (BoneWeights& weights : form.weights)
        for (size_t i = 0; i < 4; ++i) {
            if (weights.shares[i] <= 0) continue;
            // The size is read before the insertion, so the first bone gets place 0. The bone is
            // appended to `form.bones` in the same order, which makes the place its index there.
            auto [place, isNew] = places.emplace(weights.bones[i], uint8_t(places.size()));
            if (isNew) {
                const BoneData& bone = Bones()[weights.bones[i]];
                form.bones.push_back({bone.name, glm::mat4(1)});
                // The bind matrix takes a vertex from the rest pose into the bone's space. Moving
                // it by the negative place is enough, since the bones aren't turned or scaled in
                // the rest pose.
                form.bones.back().bind[3] = glm::vec4(-bone.place, 1);
            }
            weights.bones[i] = place->second;
        }
    return std::make_shared<Mesh>(std::move(form));
}

// Both counts must be at least 1, as they are divisors. A closed surface joins its last column to
// the first; an open one needs one more column of vertices. With 18 columns and 4 rows, that is 90
// vertices or 95.
MeshData Surface(int columns, int rows, const Point& point, bool closed) {
    MeshData form;
    int width = closed ? columns : columns + 1;
    for (int row = 0; row <= rows; ++row)
        for (int column = 0; column < width; ++column)
            form.vertices.push_back(point(float(column) / float(columns), float(row) / float(rows)));
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            int a = row * width + column, next = row * width + (column + 1) % width;
            form.triangles.insert(form.triangles.end(), {a, a + width, next + width, a, next + width, next});
        }
    form.MakeNormals();
    return form;
}

glm::vec2 Circle(float around) {
    // The quarter turn puts 0 at the back, (0, -1). Then 0.25 is the right, 0.5 the front and 0.75
    // the left.
    float turn = (around - 0.25f) * glm::two_pi<float>();
    return {std::cos(turn), std::sin(turn)};
}

glm::vec3 Sphere(float around, float up) {
    float height = (up - 0.5f) * glm::pi<float>();
    glm::vec2 out = Circle(around) * std::cos(height);
    return {out.x, std::sin(height), out.y};
}

// `radius` is given per axis, so the ball can be flattened. The result has no bone weights yet.
MeshData Ball(glm::vec3 center, glm::vec3 radius, int columns) {
    return Surface(columns, std::max(4, columns / 2),
                   [&](float around, float up) { return center + radius * Sphere(around, up); });
}

MeshData AroundTrunk(const Cover& cover, float build) {
    return Along({Hip, Spine, Chest, Neck, Head}, Wrap(trunk, 0, 18, cover, build));
}

MeshData AroundArm(int side, const Cover& cover, float build) {
    return Along({Chest, Arm + side, Forearm + side, Hand + side},
                 Wrap(arm, side ? 1 : -1, 10, cover, build));
}

MeshData AroundLeg(int side, const Cover& cover, float build) {
    return Along({Hip, Leg + side, Shin + side, Foot + side}, Wrap(leg, side ? 1 : -1, 12, cover, build));
}

}
