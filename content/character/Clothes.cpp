/*
 * Makes the tops, bottoms and glasses of a look as forms, grouped by the name of their mesh.
 * Clothes are layers over the same body, kept apart by thickness alone: skin lies at 0, a shirt at
 * 0.008 and a coat at 0.02, so a changed thickness must still fit between its neighbours. Pieces
 * are bound to bones before they are joined into one mesh. The glasses are the exception: they
 * stand around their own origin and have no weights.
 */
#include "content/character/Parts.h"

#include <glm/gtc/constants.hpp>

namespace solvane::body {
namespace {

constexpr float hips = 0.8f;
// The part of the circumference that a coat covers. The rest is the opening in front.
constexpr float openCoat = 0.84f;

// Clothes that hang freely and widen downwards, such as a skirt. If `share` is below 1, they are open in
// front.
MeshData Hanging(float from, float to, glm::vec2 lower, glm::vec2 upper, float pleats, float share) {
    // An even number, so that inner and outer pleats still alternate where the last column meets
    // the first.
    constexpr int columns = 28;
    auto point = [&](float around, float up) {
        glm::vec2 radius = glm::mix(lower, upper, up);
        // Pulls every second column inwards. The effect is full at the hem and fades to nothing at
        // the waist.
        if (std::lround(around * columns) % 2) radius -= pleats * (1 - up);
        glm::vec2 at = Circle((around - 0.5f) * share) * radius;
        return glm::vec3(at.x, glm::mix(from, to, up), at.y);
    };
    return BoundToLegs(Surface(columns, 6, point, share == 1));
}

MeshData Scarf() {
    // A ring with a thick tube, lying around the neck. The last term tilts it: the front hangs
    // lower and the back sits higher.
    auto point = [](float around, float up) {
        float tube = up * glm::two_pi<float>();
        glm::vec2 at = Circle(around) * (0.07f - 0.03f * std::cos(tube));
        return glm::vec3(at.x, 1.265f - 0.034f * std::sin(tube) - 0.17f * at.y, at.y);
    };
    return Along({Chest, Neck}, Surface(16, 6, point));
}

// A bent finger that becomes thinner towards its tip. The tip is at `to` + `bend`.
MeshData Finger(glm::vec3 from, glm::vec3 to, glm::vec3 bend, float thickness) {
    return Surface(6, 6, [&](float around, float up) {
        // Rows run from the tip up to the knuckle, since the finger points down. `tip` stays 0 up
        // to three quarters of the length, then rises to 1 and rounds the end: at 5/6 of the
        // length the radius is multiplied by 0.94, at the very tip by 0.
        const float along = 1 - up, tip = std::max(0.0f, along - 0.75f) / 0.25f;
        const float radius = thickness * (1 - 0.15f * along) * std::sqrt(1 - tip * tip);
        const glm::vec2 out = Circle(around) * radius;
        return glm::mix(from, to, along) + bend * along * along + glm::vec3(out.x, 0, out.y);
    });
}

// The fingers of a relaxed hand, whose palm faces the thigh.
MeshData Fingers(int side) {
    const float out = side ? 1 : -1;
    MeshData fingers;
    constexpr std::array lengths = {0.05f, 0.062f, 0.066f, 0.058f};
    for (size_t i = 0; i < lengths.size(); ++i) {
        // The fingers lie behind one another along `z`, from -0.004 to 0.046, shortest at the
        // back. They start at 0.708, above the end of the arm at 0.694, so no gap shows at the
        // knuckles.
        const float z = -0.004f + 0.0168f * float(i), reach = lengths[i];
        fingers.Add(Finger({out * 0.234f, 0.708f, z}, {out * 0.236f, 0.708f - reach, z + 0.004f},
                           {out * -0.022f, 0.004f, 0}, 0.0092f));
    }
    // The thumb.
    fingers.Add(Finger({out * 0.226f, 0.757f, 0.03f}, {out * 0.214f, 0.696f, 0.064f},
                       {out * -0.006f, 0, -0.008f}, 0.0112f));
    // The whole hand follows one bone, so the fingers don't move singly.
    return std::move(fingers).BoundTo(Hand + side);
}

MeshData Coat(const Top& top, float build) {
    MeshData coat = AroundTrunk({hips, 1.23f, 0.02f, top.coat, 0.006f, openCoat}, build);
    // The trunk part reaches down to the hips in any case, so a `coatEnd` of 0.8 or more changes
    // nothing.
    if (top.coatEnd >= hips) return coat;
    // Repeats the trunk's ring at 0.8, plus the coat's thickness and flare, 0.02 + 0.006. The
    // hanging part thus starts exactly where the upper part ends; change these numbers together.
    glm::vec2 waist = glm::vec2(0.13f, 0.094f) * build + 0.026f;
    coat.Add(
        Hanging(top.coatEnd, hips, waist + glm::vec2(0.045f, 0.075f), waist, 0, openCoat).Painted(top.coat));
    return coat;
}

}

Meshes MakeTop(const Look& look) {
    const auto& [person, top, bottom, head] = look;
    Meshes meshes;
    // These references are held while more entries are added, so Meshes must be a container that
    // doesn't move its elements.
    MeshData& skin = meshes["msh_body"];
    MeshData& shirt = meshes["msh_shirt"];
    // Without a coat, sleeves and collar become part of the shirt, and no msh_coat is created.
    MeshData& outside = top.hasCoat ? meshes["msh_coat"] : shirt;
    skin.Add(AroundTrunk({1.2f, 1.34f, 0, person.skin}));
    // Under a coat, the shirt ends at 0.81, just above the coat's edge at 0.8, so it can't show
    // below.
    shirt.Add(AroundTrunk({top.hasCoat ? 0.81f : 0.78f, 1.235f, 0.008f, top.shirt, 0.004f}, person.build));
    if (top.hasCoat) outside.Add(Coat(top, person.build));
    // A tie or a zip.
    if (top.hasTie || !top.hasCoat)
        shirt.Add(AroundTrunk(
            {top.hasTie ? 0.98f : 0.78f, 1.22f, 0.013f, top.accent, 0.003f, top.hasTie ? 0.06f : 0.02f, 0.5f},
            person.build));
    for (int side : {0, 1}) {
        const float out = side ? 1 : -1, end = top.sleeveEnd;
        // The skin goes 0.03 up into the sleeve, so no gap opens at its edge.
        skin.Add(AroundArm(side, {0.692f, end + 0.03f, 0, person.skin}, person.build));
        skin.Add(Fingers(side).Painted(person.skin));
        const Color sleeve = top.hasCoat ? top.coat : top.shirt;
        outside.Add(AroundArm(side, {end, 1.235f, 0.01f, sleeve, 0.006f}, person.build));
        // The cuff, at 0.019, lies just outside the sleeve, which is 0.01 + 0.006 thick at its
        // edge.
        outside.Add(AroundArm(side, {end - 0.004f, end + 0.025f, 0.019f, top.accent}, person.build));
        // The middle of the stripe is 0.25 on the right arm and 0.75 on the left, so it runs along
        // the outer side.
        if (top.hasStripes)
            outside.Add(AroundArm(side, {end, 1.2f, 0.012f, top.accent, 0.006f, 0.14f, 0.5f - out * 0.25f},
                                  person.build));
    }
    if (top.hasScarf)
        outside.Add(Scarf().Painted(top.accent));
    else
        outside.Add(
            AroundTrunk({1.216f, 1.265f, 0.024f, top.accent, 0.008f, top.hasCoat ? 0.78f : 1}, person.build));
    return meshes;
}

Meshes MakeBottom(const Look& look) {
    const auto& [person, top, bottom, head] = look;
    Meshes meshes;
    MeshData& trousers = meshes["msh_pants"];
    MeshData& shoes = meshes["msh_shoes"];
    // Thinner than the shirt, which therefore hangs over the waistband.
    trousers.Add(AroundTrunk({0.77f, 0.9f, 0.004f, bottom.color}, person.build));
    if (bottom.isSkirt) {
        // The waist must be wide enough for the shirt.
        const glm::vec2 waist = glm::vec2(0.114f, 0.084f) * person.build + 0.012f;
        trousers.Add(Hanging(bottom.end, 0.9f, {0.2f, 0.185f}, waist, 0.012f, 1).Painted(bottom.color));
    }
    for (int side : {0, 1}) {
        const float out = side ? 1 : -1, end = bottom.end;
        // Trousers that reach down to 0.1 or lower hide the legs, so skin and socks are left out.
        if (end > 0.1f) {
            const float bare = bottom.isSkirt ? 0.84f : end + 0.03f;
            trousers.Add(AroundLeg(side, {bottom.sockEnd - 0.01f, bare, 0, person.skin}, person.build));
            shoes.Add(AroundLeg(side, {0.03f, bottom.sockEnd, 0.003f, bottom.socks}, person.build));
        }
        if (!bottom.isSkirt)
            trousers.Add(AroundLeg(side, {end, 0.84f, 0.007f, bottom.color, 0.008f}, person.build));
        if (bottom.stripes)
            trousers.Add(AroundLeg(
                side, {end, 0.8f, 0.009f, *bottom.stripes, 0.008f, 0.12f, 0.5f - out * 0.25f}, person.build));
        MeshData shoe = Ball({out * 0.09f, 0.045f, 0.028f}, {0.044f, 0.048f, 0.1f}).Painted(bottom.shoes);
        // Flattens the sole: the ball would reach down to 0.045 - 0.048 = -0.003.
        for (glm::vec3& at : shoe.vertices)
            at.y = std::max(at.y, 0.004f);
        shoes.Add(std::move(shoe).BoundTo(Foot + side));
    }
    return meshes;
}

MeshData MakeGlasses(Color frame, bool isDark) {
    MeshData glasses;
    for (float out : {-1.0f, 1.0f}) {
        const glm::vec3 middle(out * 0.05f, -0.003f, 0.006f);
        // A rim: an oval ring in the XY plane with a thin tube. Its middle lies at 0.05 to the
        // side, like the eye bones.
        glasses.Add(Surface(16, 5, [&](float around, float up) {
            float tube = up * glm::two_pi<float>();
            glm::vec2 at = Circle(around) * glm::vec2(0.04f, 0.035f) * (1 + 0.08f * std::cos(tube));
            return middle + glm::vec3(at, 0.003f * std::sin(tube));
        }));
        // Flat balls, a little smaller than the rims, fill them as dark lenses. They get the
        // colour of the frame.
        if (isDark) glasses.Add(Ball(middle, {0.039f, 0.034f, 0.002f}));
        glasses.Add(forms::Box({0.004f, 0.006f, 0.13f}), {out * 0.104f, 0.006f, -0.06f});
        glasses.Add(forms::Box({0.022f, 0.005f, 0.005f}), {out * 0.095f, 0.006f, 0.003f});
    }
    glasses.Add(forms::Box({0.026f, 0.005f, 0.005f}), {0, 0.002f, 0.008f});
    return std::move(glasses).Painted(frame);
}

}
