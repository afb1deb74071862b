#include "content/character/Parts.h"

#include <glm/ext/matrix_transform.hpp>
#include <glm/gtc/constants.hpp>

namespace solvane::body {
namespace {

const glm::vec3 headCenter = {0, 1.452f, 0.004f};
const glm::vec3 headRadius = {0.124f, 0.158f, 0.134f};

// An expression of the face. It is calm if all values are 0.
struct Expression {
    const char* name = "";
    float closed = 0;
    // How far the line of closed eyes bends up, as in laughing.
    float laugh = 0;
    float wide = 0;
    float brows = 0;
    // Above 0 the brows come down towards the nose.
    float frown = 0;
    float mouthWidth = 0;
    float mouthOpen = 0;
    float smile = 0;
};

// Stories, blinking and speaking find these shapes by name, cut-ins by index. So keep the order.
constexpr std::array expressions = {
    // A blink uses the weight 120 instead of 100. Without the division, the eyes would close too far.
    Expression{.name = "face_Blink", .closed = 1 / 1.2f},
    Expression{.name = "face_A_mouth", .mouthWidth = 0.1f, .mouthOpen = 1},
    Expression{.name = "face_I_mouth", .mouthWidth = 0.45f, .mouthOpen = 0.25f},
    Expression{.name = "face_U_mouth", .mouthWidth = -0.45f, .mouthOpen = 0.4f},
    Expression{.name = "face_E_mouth", .mouthWidth = 0.3f, .mouthOpen = 0.5f},
    Expression{.name = "face_O_mouth", .mouthWidth = -0.3f, .mouthOpen = 0.8f},
    Expression{.name = "face_eyebrow", .brows = 1},
    Expression{.name = "face_A_bigmouth", .mouthWidth = 0.4f, .mouthOpen = 1.6f},
    Expression{.name = "face_I_bigmouth", .mouthWidth = 0.8f, .mouthOpen = 0.6f},
    Expression{.name = "face_U_bigmouth", .mouthWidth = -0.3f, .mouthOpen = 0.9f},
    Expression{.name = "face_E_bigmouth", .mouthWidth = 0.6f, .mouthOpen = 1},
    Expression{.name = "face_O_bigmouth", .mouthWidth = -0.1f, .mouthOpen = 1.4f},
    Expression{.name = "face_smile",
               .closed = 0.12f,
               .laugh = 1,
               .brows = 0.4f,
               .mouthWidth = 0.4f,
               .mouthOpen = 0.35f,
               .smile = 1},
    Expression{.name = "face_anger", .closed = 0.1f, .frown = 1, .mouthOpen = 0.2f, .smile = -0.9f},
    Expression{.name = "face_sorrow",
               .closed = 0.12f,
               .brows = 0.2f,
               .frown = -0.9f,
               .mouthWidth = -0.2f,
               .smile = -0.9f},
    Expression{.name = "face_surprise", .wide = 0.2f, .brows = 1, .mouthWidth = -0.35f, .mouthOpen = 0.7f},
    // The player's photos combine one of these shapes for the eyes with one for the mouth.
    Expression{.name = "face_joy_eye", .closed = 0.3f, .laugh = 1, .brows = 0.5f},
    Expression{.name = "face_joy_mouth", .mouthWidth = 0.5f, .mouthOpen = 0.5f, .smile = 1},
    Expression{.name = "face_angry_eye", .closed = 0.1f, .frown = 1},
    Expression{.name = "face_angry_mouth", .mouthWidth = 0.1f, .mouthOpen = 0.3f, .smile = -0.9f},
    Expression{.name = "face_sad_eye", .closed = 0.2f, .brows = 0.2f, .frown = -0.9f},
    Expression{.name = "face_sad_mouth", .mouthWidth = -0.2f, .smile = -0.9f}};

// The head's width as a fraction of its greatest width. `low` goes from 0 at the middle of the head to 1 at
// the chin.
float WidthAt(float low) { return 1 - 0.3f * low * low; }

// Returns the point of the head's surface in a direction. Towards the chin, the head becomes narrower and
// protrudes a little to the front.
glm::vec3 OnHead(glm::vec3 direction) {
    float low = std::max(0.0f, -direction.y);
    glm::vec3 at = direction * headRadius;
    at.x *= WidthAt(low);
    at.z *= 1 - 0.12f * low * low;
    at.z += 0.012f * low;
    return headCenter + at;
}

// The point of the face at a position in the front view, moved forwards by `before` metres.
glm::vec3 OnFace(glm::vec2 at, float before) {
    float y = glm::clamp(at.y / headRadius.y, -1.0f, 1.0f), low = std::max(0.0f, -y);
    float x = at.x / (headRadius.x * WidthAt(low));
    float z = std::sqrt(std::max(0.0f, 1 - y * y - x * x));
    return OnHead({x, y, z}) + glm::vec3(0, 0, before);
}

// Sets the normals so that the face is lit softly, without shadows under brow and chin.
void Soften(MeshData& form) {
    form.normals.clear();
    for (glm::vec3 at : form.vertices) {
        glm::vec3 normal = glm::normalize((at - headCenter) / (headRadius * headRadius));
        normal.y *= normal.y < 0 ? 0.25f : 0.7f;
        normal.z += 0.3f;
        form.normals.push_back(glm::normalize(normal));
    }
}

// Draws the eyes, brows and mouth of a face with one expression. All expressions have the same number of
// vertices, so that the expressions can be blended.
class Drawing {
public:
    Drawing(const Person& person, const Expression& mood) : person_(person), mood_(mood) {
        for (int side : {0, 1}) {
            DrawEye(side);
            DrawBrow(side);
        }
        DrawMouth();
    }
    void AddHead() {
        auto point = [](float around, float up) { return OnHead(Sphere(around, up)); };
        Put(Surface(20, 14, point).Painted(person_.skin), Head);
        for (float side : {-0.122f, 0.122f})
            Put(Ball({side, 1.43f, -0.004f}, {0.012f, 0.027f, 0.019f}, 8).Painted(person_.skin), Head);
        if (person_.isOld) DrawWrinkles();
    }
    MeshData form;

private:
    using Outline = std::function<glm::vec2(float turn)>;
    // Returns the lower and the upper edge of a band at a position from -1 to 1.
    using Edges = std::function<std::pair<glm::vec2, glm::vec2>(float along)>;

    void Put(MeshData&& piece, int bone) {
        Soften(piece);
        // Eye bones turn further than the drawn iris may move, so the iris follows them only in part.
        const float share = bone == Head ? 1 : 0.16f;
        piece.weights.assign(piece.vertices.size(), {{uint8_t(bone), Head}, {share, 1 - share}});
        form.Add(piece);
    }

    void Fan(Color middle, Color rim, float before, int bone, const Outline& outline) {
        constexpr int corners = 14;
        MeshData fan;
        glm::vec2 center(0);
        for (int i = 0; i < corners; ++i) {
            glm::vec2 at = outline(float(i) / corners * glm::two_pi<float>());
            center += at / float(corners);
            fan.vertices.push_back(OnFace(at, before));
            fan.triangles.insert(fan.triangles.end(), {i, (i + 1) % corners, corners});
        }
        fan.vertices.push_back(OnFace(center, before));
        fan.colors.assign(corners, rim);
        fan.colors.push_back(middle);
        Put(std::move(fan), bone);
    }

    // Broad bands need several rows to follow the curve of the face.
    void Band(Color color, float before, const Edges& edges, int rows = 1) {
        constexpr int pieces = 8;
        MeshData band;
        for (int i = 0; i <= pieces; ++i) {
            const auto [low, high] = edges(float(i) / pieces * 2 - 1);
            for (int row = 0; row <= rows; ++row) {
                band.vertices.push_back(OnFace(glm::mix(low, high, float(row) / float(rows)), before));
                const int a = int(band.vertices.size()) - 1, next = a + rows + 1;
                if (i < pieces && row < rows)
                    band.triangles.insert(band.triangles.end(), {a, next, a + 1, a + 1, next, next + 1});
            }
        }
        Put(std::move(band).Painted(color), Head);
    }

    static glm::vec2 EyeAt(int side) { return {side ? 0.05f : -0.05f, -0.014f}; }
    void DrawEye(int side);
    void DrawBrow(int side);
    void DrawMouth();
    void DrawWrinkles();

    const Person& person_;
    const Expression& mood_;
};

void Drawing::DrawEye(int side) {
    const float out = side ? 1 : -1;
    const glm::vec2 size = glm::vec2(0.031f, person_.isGentle ? 0.037f : 0.031f) * (1 + mood_.wide);
    // Closing the eye moves all its points towards a line, which bends up if the character laughs.
    auto lidded = [&](glm::vec2 at) {
        float line = -0.45f + (mood_.laugh * 0.9f - 0.25f) * (1 - at.x * at.x);
        at.y = glm::mix(at.y, line, mood_.closed);
        // Sharp eyes are narrow, and their outer corners rise.
        if (person_.isSharp) at.y = at.y * 0.78f + out * at.x * 0.2f;
        return EyeAt(side) + at * size;
    };
    auto oval = [&](glm::vec2 center, glm::vec2 radius) {
        return
            [=](float turn) { return lidded(center + radius * glm::vec2(std::cos(turn), std::sin(turn))); };
    };
    const Color white = {0.98f, 0.98f, 1, 1}, dark = person_.eyes * Color(0.3f, 0.3f, 0.36f, 1);
    Fan(white, white, 0.0006f, Head, oval({0, 0}, {1, 0.94f}));
    Fan(person_.eyes, dark, 0.0042f, Eye + side, oval({out * -0.08f, 0.02f}, {0.7f, 0.92f}));
    Fan(dark, dark, 0.005f, Eye + side, oval({out * -0.08f, 0.1f}, {0.34f, 0.46f}));
    Fan(white, white, 0.0058f, Eye + side, oval({-0.26f, 0.42f}, {0.19f, 0.21f}));
    const Color lash = glm::mix(person_.hair, Color(0.1f, 0.08f, 0.1f, 1), 0.8f);
    Band(lash, 0.0062f, [&](float along) {
        float lid = std::sqrt(std::max(0.0f, 1 - along * along));
        glm::vec2 low = lidded({along * 1.12f, lid * 0.86f - 0.04f});
        float thick = (person_.isGentle ? 0.01f : 0.0085f) * (1.1f - std::abs(along - out * 0.35f) * 0.65f);
        return std::pair(low, low + glm::vec2(0, thick));
    });
    if (person_.isGentle) {
        auto cheek = [&](float turn) {
            return glm::vec2(out * 0.07f, -0.066f) +
                   glm::vec2(std::cos(turn), 0.6f * std::sin(turn)) * 0.018f;
        };
        Fan(glm::mix(person_.skin, Color(0.95f, 0.45f, 0.42f, 1), 0.45f), person_.skin, 0.001f, Head, cheek);
    }
}

void Drawing::DrawBrow(int side) {
    const float out = side ? 1 : -1, frown = mood_.frown + (person_.isGrim    ? 0.8f
                                                            : person_.isSharp ? 0.5f
                                                                              : 0);
    const Color color = glm::mix(person_.hair, Color(0.15f, 0.1f, 0.1f, 1), 0.45f);
    Band(color, 0.003f, [&](float along) {
        float inwards = -along * out;
        glm::vec2 at = EyeAt(side) + glm::vec2(along * 0.032f, 0.054f + mood_.brows * 0.014f);
        at.y -= 0.005f * along * along + frown * 0.012f * inwards + std::max(0.0f, frown) * 0.007f;
        float thick = (person_.isGentle ? 0.005f : 0.009f) * (0.8f + 0.4f * inwards);
        return std::pair(at, at + glm::vec2(0, thick));
    });
}

void Drawing::DrawMouth() {
    const float width = 0.022f * (1 + mood_.mouthWidth), open = 0.032f * mood_.mouthOpen;
    const float smile = mood_.smile + (person_.isGrim ? -0.5f : person_.isSharp ? -0.15f : 0.4f);
    const auto lips = [&](float along) {
        float round = std::sqrt(std::max(0.0f, 1 - along * along));
        glm::vec2 line(along * width, -0.094f + smile * 0.009f * along * along);
        return std::pair(line - glm::vec2(0, 0.0008f + (0.0016f + open * 0.75f) * round),
                         line + glm::vec2(0, 0.0008f + (0.0016f + open * 0.25f) * round));
    };
    Band({0.5f, 0.17f, 0.17f, 1}, 0.0015f, lips, 4);
    // The shadow of the nose.
    Band(person_.skin * Color(0.86f, 0.74f, 0.72f, 1), 0.003f, [&](float along) {
        glm::vec2 at(along * 0.006f, -0.055f);
        return std::pair(at - glm::vec2(0, 0.0035f * (1 - std::abs(along))), at);
    });
}

// The wrinkles run from the nose past the mouth, and below the eyes.
void Drawing::DrawWrinkles() {
    const Color shade = person_.skin * Color(0.84f, 0.74f, 0.71f, 1);
    for (float out : {-1.0f, 1.0f}) {
        Band(shade, 0.003f, [&](float along) {
            const glm::vec2 at(out * (0.031f + 0.008f * (1 - along * along)), -0.078f - 0.02f * along);
            return std::pair(at, at + glm::vec2(0.0024f * (1 - along * along), 0));
        });
        Band(shade, 0.003f, [&](float along) {
            const glm::vec2 at(out * 0.05f + along * 0.022f, -0.059f + 0.005f * along * along);
            return std::pair(at, at + glm::vec2(0, 0.0018f * (1 - along * along)));
        });
    }
}

}

static Meshes MakeFace(const Look& look, std::span<const Expression> moods) {
    const Expression calm;
    Drawing drawing(look.person, calm);
    MeshData& face = drawing.form;
    for (const Expression& mood : moods) {
        BlendShape shape{mood.name, Drawing(look.person, mood).form.vertices};
        for (size_t i = 0; i < shape.moves.size(); ++i)
            shape.moves[i] -= face.vertices[i];
        face.shapes.push_back(std::move(shape));
    }
    drawing.AddHead();
    if (look.person.hidesEyes) {
        glm::mat4 place(1);
        place[3] = glm::vec4(Bones()[Accessory].place, 1);
        face.Add(MakeGlasses({0.08f, 0.08f, 0.1f, 1}, true).BoundTo(Head), place);
    }
    if (look.person.isOld) {
        const glm::vec3 forehead = Bones()[Accessory].place + glm::vec3(0, 0.085f, 0.002f);
        const glm::mat4 tilted = glm::rotate(glm::translate(glm::mat4(1), forehead), -0.45f, {1, 0, 0});
        face.Add(MakeGlasses(ParseColor("#8C3B4A")).BoundTo(Head), tilted);
    }
    return {{"msh_face", std::move(face)}};
}

Meshes MakeFace(const Look& look) { return MakeFace(look, expressions); }
Meshes MakeStillFace(const Look& look) { return MakeFace(look, {}); }

}
