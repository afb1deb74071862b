#include "content/character/Parts.h"

#include <glm/gtc/constants.hpp>

namespace solvane::body {
namespace {

const glm::vec3 capCenter = {0, 1.462f, -0.006f};
const glm::vec3 capRadius = {0.143f, 0.167f, 0.153f};

// The lower edge of a cap of hair, in metres above the middle of the head: at the brow, around the ears and
// at the neck.
struct Hairline {
    float front;
    float side;
    float back;
    // The depth of the jagged edge.
    float tips = 0.02f;
};

float EndAt(const Hairline& line, float around) {
    // 0 in front, 1 at the back.
    float behind = std::abs(around - 0.5f) * 2;
    float front = glm::smoothstep(0.24f, 0.38f, behind), back = glm::smoothstep(0.45f, 0.7f, behind);
    return glm::mix(glm::mix(line.front, line.side, front), line.back, back);
}

MeshData Cap(const Hairline& line) {
    constexpr int columns = 40;
    return Surface(columns, 9, [&](float around, float up) {
        int column = int(std::lround(around * columns));
        // Every fourth column ends in a tip. Halfway between two tips, the hair is shorter.
        float tip = column % 4 == 0 ? 1.0f : column % 4 == 2 ? -0.6f : 0.1f;
        float end = EndAt(line, around) - tip * line.tips;
        float y = glm::mix(end, capRadius.y, std::sin(up * glm::half_pi<float>()));
        float level = y / capRadius.y;
        float wide = level > 0 ? std::sqrt(std::max(0.0f, 1 - level * level)) : 1 + level * 0.1f;
        wide *= 1 + 0.02f * tip * (1 - up);
        const glm::vec2 out = Circle(around) * wide;
        return capCenter + glm::vec3(out.x * capRadius.x, y, out.y * capRadius.z);
    });
}

// A lock of hair that ends in a point.
MeshData Lock(glm::vec3 from, glm::vec3 to, float radius) {
    glm::vec3 along = to - from, side = glm::normalize(glm::cross(along, glm::vec3(0.1f, 0.2f, 1)));
    glm::vec3 other = glm::normalize(glm::cross(side, along));
    return Surface(6, 4, [&](float around, float up) {
        const glm::vec2 out = Circle(-around) * radius * (up < 0.3f ? 1 : (1 - up) / 0.7f);
        return from + along * up + side * out.x + other * out.y;
    });
}

// A ponytail that hangs down from `from`. It is thickest in its upper half.
MeshData Tail(glm::vec3 from, float length, float radius, float back) {
    return Surface(10, 10, [&](float around, float up) {
        float down = 1 - up;
        float thick = radius * std::sqrt(std::max(0.0f, 1 - std::pow(std::abs(down - 0.35f) / 0.65f, 2.5f)));
        const glm::vec2 out = Circle(around) * thick;
        return from + glm::vec3(out.x, -down * length, out.y - back * std::sin(down * glm::half_pi<float>()));
    });
}

MeshData Spikes(int count, float length, float up) {
    MeshData all;
    for (int i = 0; i < count; ++i) {
        // Spread the spikes evenly over the upper half of the head.
        float part = (float(i) + 0.5f) / float(count), turn = float(i) * 2.4f;
        float level = 1 - part * 0.75f, wide = std::sqrt(1 - level * level);
        glm::vec3 out(std::cos(turn) * wide, level, std::sin(turn) * wide);
        if (out.z > 0.55f && out.y < 0.75f) continue;
        glm::vec3 from = capCenter + out * capRadius * 0.86f;
        all.Add(Lock(from, from + glm::normalize(out + glm::vec3(0, up, -0.35f)) * length, 0.042f));
    }
    return all;
}

// Creates the hair in one of the forms. Under a cap (`is_covered`), short hair has no spikes.
MeshData Grow(HairForm form, bool is_covered) {
    MeshData hair;
    switch (form) {
    case HairForm::Short:
        hair = Cap({0.05f, -0.035f, -0.085f, 0.024f});
        if (!is_covered) hair.Add(Spikes(14, 0.1f, 0.1f));
        break;
    case HairForm::Spiky:
        hair = Cap({0.07f, -0.02f, -0.08f, 0.016f});
        hair.Add(Spikes(22, 0.135f, 0.9f));
        break;
    case HairForm::Bob:
        hair = Cap({0.045f, -0.135f, -0.15f, 0.012f});
        break;
    case HairForm::Ponytail:
        hair = Cap({0.045f, -0.11f, -0.06f, 0.02f});
        hair.Add(Tail({0, 1.54f, -0.16f}, 0.55f, 0.055f, 0.05f));
        break;
    case HairForm::Braids:
        hair = Cap({0.045f, -0.09f, -0.07f, 0.012f});
        // Each braid is a row of knots that runs down over the shoulder.
        for (float side : {-1.0f, 1.0f})
            for (int knot = 0; knot < 6; ++knot) {
                const float down = float(knot) / 6;
                hair.Add(Ball(
                    {side * (0.118f + 0.02f * down), 1.355f - 0.043f * float(knot), 0.012f + 0.05f * down},
                    glm::vec3(0.03f, 0.028f, 0.03f) * (1 - 0.25f * down), 8));
            }
        break;
    case HairForm::Bun:
        hair = Cap({0.06f, -0.045f, -0.09f, 0.004f});
        hair.Add(Ball({0, 1.635f, -0.05f}, {0.062f, 0.055f, 0.062f}));
        break;
    case HairForm::Shaved:
        hair = Cap({0.085f, 0, -0.05f, 0.004f});
        break;
    case HairForm::Quiff:
        hair = Cap({0.075f, -0.03f, -0.08f, 0.006f});
        hair.Add(Ball({0, 1.608f, 0.09f}, {0.095f, 0.062f, 0.13f}));
        break;
    }
    return hair;
}

// A ring around the head between two heights. It stands out from the hair by `thickness`.
MeshData Band(float from, float to, float thickness) {
    return Surface(32, 3, [&](float around, float up) {
        const float y = glm::mix(from, to, up), level = y / capRadius.y;
        const float wide = std::sqrt(std::max(0.0f, 1 - level * level));
        const glm::vec2 out = Circle(around) * (glm::vec2(capRadius.x, capRadius.z) * wide + thickness);
        return capCenter + glm::vec3(out.x, y, out.y);
    });
}

MeshData MakeHeadPiece(const HeadPiece& piece) {
    using enum HeadPiece::Form;
    MeshData made;
    switch (piece.form) {
    case None:
        break;
    case Cap:
        made = Surface(32, 8, [](float around, float up) {
            const float angle = glm::mix(0.25f, 1.0f, up) * glm::half_pi<float>();
            const glm::vec2 out = Circle(around) * std::cos(angle) * 1.09f;
            return capCenter +
                   glm::vec3(out.x * capRadius.x, std::sin(angle) * capRadius.y * 1.12f, out.y * capRadius.z);
        });
        made.Add(Ball({0, 1.512f, 0.165f}, {0.105f, 0.012f, 0.085f}, 16));
        made.Add(Ball({0, 1.652f, -0.006f}, {0.014f, 0.01f, 0.014f}, 8));
        break;
    case Band:
        made = body::Band(0.058f, 0.09f, 0.009f);
        // The knot and its ends.
        made.Add(Ball({0, 1.54f, -0.165f}, {0.026f, 0.022f, 0.018f}, 8));
        for (const float side : {-1.0f, 1.0f})
            made.Add(Lock({0, 1.54f, -0.165f}, {side * 0.07f, 1.4f, -0.22f}, 0.02f));
        break;
    case Ribbon:
        for (const float side : {-1.0f, 1.0f})
            made.Add(
                Ball({0.075f + side * 0.045f, 1.61f + side * -0.012f, 0.04f}, {0.045f, 0.036f, 0.018f}, 10));
        made.Add(Ball({0.075f, 1.61f, 0.044f}, {0.016f, 0.018f, 0.02f}, 8));
        break;
    case Ears:
        made = body::Band(0.1f, 0.112f, 0.008f);
        for (const float side : {-1.0f, 1.0f})
            made.Add(Lock({side * 0.078f, 1.575f, 0}, {side * 0.115f, 1.705f, 0.01f}, 0.045f));
        break;
    }
    return std::move(made).Painted(piece.color);
}

// A beard around the mouth, from ear to ear.
MeshData Beard() {
    MeshData beard;
    for (int lock = -5; lock <= 5; ++lock) {
        const float turn = 0.3f * float(lock), front = std::cos(turn);
        const glm::vec3 root(std::sin(turn) * 0.112f, 1.42f - 0.075f * front, -0.002f + front * 0.108f);
        beard.Add(
            Lock(root, root * glm::vec3(0.8f, 1, 0.95f) - glm::vec3(0, 0.06f + 0.035f * front, 0), 0.034f));
    }
    for (const float side : {-1.0f, 1.0f})
        beard.Add(Lock({0, 1.392f, 0.138f}, {side * 0.066f, 1.366f, 0.112f}, 0.014f));
    return beard;
}

}

Meshes MakeHair(const Look& look) {
    MeshData hair = Grow(look.person.hairForm, look.head.form == HeadPiece::Form::Cap);
    // Make the hair lighter towards the top of the head, so that the form of the hair is visible.
    for (glm::vec3 at : hair.vertices)
        hair.colors.push_back(look.person.hair *
                              Color(glm::vec3(0.78f + 0.3f * glm::smoothstep(1.3f, 1.62f, at.y)), 1));
    if (look.person.hairForm == HairForm::Ponytail)
        hair.Add(Ball({0, 1.53f, -0.16f}, {0.035f, 0.03f, 0.03f}, 8).Painted(look.top.accent));
    if (look.person.hairForm == HairForm::Braids)
        for (float side : {-1.0f, 1.0f})
            hair.Add(
                Ball({side * 0.137f, 1.108f, 0.057f}, {0.026f, 0.02f, 0.026f}, 8).Painted(look.top.accent));
    Meshes meshes = {{"msh_hair", BoundToHair(std::move(hair))}};
    if (look.head.form != HeadPiece::Form::None)
        meshes["msh_head_piece"] = MakeHeadPiece(look.head).BoundTo(Head);
    if (look.person.hasBeard) meshes["msh_beard"] = Beard().Painted(look.person.hair).BoundTo(Head);
    return meshes;
}

}
