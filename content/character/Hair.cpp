#include "content/character/Parts.h"

#include <glm/gtc/constants.hpp>

namespace solvane::body {
namespace {

const glm::vec3 capCenter = {0, 1.462f, -0.006f};
const glm::vec3 capRadius = {0.143f, 0.167f, 0.153f};

// Where a cap of hair ends, above or below the middle of the head: over the brow, before and behind the ears,
// and in the neck.
struct Hairline {
    float front;
    float side;
    float back;
    // How deep the tips are cut.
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
    return Skin(columns, 9, [&](float around, float up) {
        int column = int(std::lround(around * columns));
        // Every fourth is a tip.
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

// A lock that grows from the head and ends in a point.
MeshData Lock(glm::vec3 from, glm::vec3 to, float radius) {
    glm::vec3 along = to - from, side = glm::normalize(glm::cross(along, glm::vec3(0.1f, 0.2f, 1)));
    glm::vec3 other = glm::normalize(glm::cross(side, along));
    return Skin(6, 4, [&](float around, float up) {
        const glm::vec2 out = Circle(-around) * radius * (up < 0.3f ? 1 : (1 - up) / 0.7f);
        return from + along * up + side * out.x + other * out.y;
    });
}

// A tail that hangs down from a place, thickest in its upper half.
MeshData Tail(glm::vec3 from, float length, float radius, float back) {
    return Skin(10, 10, [&](float around, float up) {
        float down = 1 - up;
        float thick = radius * std::sqrt(std::max(0.0f, 1 - std::pow(std::abs(down - 0.35f) / 0.65f, 2.5f)));
        const glm::vec2 out = Circle(around) * thick;
        return from + glm::vec3(out.x, -down * length, out.y - back * std::sin(down * glm::half_pi<float>()));
    });
}

MeshData Spikes(int count, float length, float up) {
    MeshData all;
    for (int i = 0; i < count; ++i) {
        // Spread evenly over the upper half of the head, each with a turn of its own.
        float part = (float(i) + 0.5f) / float(count), turn = float(i) * 2.4f;
        float level = 1 - part * 0.75f, wide = std::sqrt(1 - level * level);
        glm::vec3 out(std::cos(turn) * wide, level, std::sin(turn) * wide);
        if (out.z > 0.55f && out.y < 0.75f) continue;
        glm::vec3 from = capCenter + out * capRadius * 0.86f;
        all.Add(Lock(from, from + glm::normalize(out + glm::vec3(0, up, -0.35f)) * length, 0.042f));
    }
    return all;
}

MeshData Grow(HairForm form) {
    MeshData hair;
    switch (form) {
    case HairForm::Short:
        hair = Cap({0.05f, -0.035f, -0.085f, 0.024f});
        hair.Add(Spikes(14, 0.1f, 0.1f));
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

}

Meshes MakeHair(const Look& look) {
    MeshData hair = Grow(look.person.hairForm);
    // Lighter towards the crown, so that its form shows.
    for (glm::vec3 at : hair.vertices)
        hair.colors.push_back(look.person.hair *
                              Color(glm::vec3(0.78f + 0.3f * glm::smoothstep(1.3f, 1.62f, at.y)), 1));
    if (look.person.hairForm == HairForm::Ponytail)
        hair.Add(Ball({0, 1.53f, -0.16f}, {0.035f, 0.03f, 0.03f}, 8).Painted(look.top.accent));
    return {{"msh_hair", OnHair(std::move(hair))}};
}

}
