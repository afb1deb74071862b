#include "content/home/Daylight.h"
#include "engine/animation/Pose.h"
#include "engine/assets/AssetRef.h"
#include "engine/assets/Assets.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/Renderer.h"

using namespace solvane;

// The people in the background of the home screen: pedestrians from the game's fields, each drawn once as a
// still picture.

namespace {

struct Figure {
    const char* who;
    const char* motion;
    // `time` is the moment of the motion that is drawn, in seconds. `direction` is in degrees; 0 faces the
    // viewer.
    float time, direction;
};
// The picture "HomeMob_1" shows the first of these figures, and so on.
constexpr Figure figures[] = {{"women_01", "Talk", 0.7f, 62},
                              {"women_03", "Listen", 1.6f, 70},
                              {"men_04", "Phone", 1, 24},
                              {"student_man", "Listen", 1, -66},
                              {"men_01", "Talk", 2.7f, -58},
                              {"women_02", "Look", 2, -30},
                              {"student_women", "Walk", 0.2f, 84},
                              {"men_03", "Walk", 0.7f, -82},
                              {"women_04", "Walk", 0.55f, 78},
                              {"student_sport", "Run", 0.2f, -80},
                              {"men_06", "Run", 0.45f, 76},
                              {"women_06", "Wave", 0.7f, 10},
                              {"men_02", "Idle", 0.5f, 168},
                              {"women_05", "Idle", 0.2f, 196},
                              {"student_women_02", "Phone", 2, -40},
                              {"men_05", "Shrug", 1, -50}};

// Supersampling for smooth edges: each pixel is the average of `fineness` × `fineness` samples.
constexpr int fineness = 2;
constexpr glm::ivec2 picture_size = {200, 300}, points = picture_size * fineness;
// Metres from the picture's lower edge to its upper edge.
constexpr float shown_height = 1.9f;

struct Corner {
    // The position in the picture, in samples from the upper left corner (`fineness` samples per pixel). z
    // grows towards the viewer.
    glm::vec3 at;
    Color color;
};

class Drawing {
public:
    void Add(const std::array<Corner, 3>& corners) {
        const auto across = [](glm::vec3 a, glm::vec3 b, glm::vec2 c) {
            return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
        };
        const auto& [a, b, c] = corners;
        const float whole = across(a.at, b.at, c.at);
        if (whole == 0) return;
        const glm::ivec2 low = glm::max(glm::ivec2(glm::min(glm::min(a.at, b.at), c.at)), 0);
        const glm::ivec2 high = glm::min(glm::ivec2(glm::max(glm::max(a.at, b.at), c.at)) + 1, points);
        for (int y = low.y; y < high.y; ++y)
            for (int x = low.x; x < high.x; ++x) {
                const glm::vec2 point = glm::vec2(x, y) + 0.5f;
                const glm::vec3 shares = glm::vec3(across(b.at, c.at, point), across(c.at, a.at, point),
                                                   across(a.at, b.at, point)) /
                                         whole;
                if (glm::any(glm::lessThan(shares, glm::vec3(0)))) continue;
                const float height = glm::dot(shares, glm::vec3(a.at.z, b.at.z, c.at.z));
                Corner& drawn = all[size_t(y * points.x + x)];
                if (height <= drawn.at.z) continue;
                drawn.at.z = height;
                drawn.color = Color(shares.x * a.color + shares.y * b.color + shares.z * c.color);
            }
    }

    std::shared_ptr<const Picture> Finish() const {
        Pixels pixels{picture_size, std::vector<uint8_t>(size_t(4 * picture_size.x * picture_size.y))};
        for (int y = 0; y < picture_size.y; ++y)
            for (int x = 0; x < picture_size.x; ++x) {
                glm::vec4 sum(0);
                for (int part = 0; part < fineness * fineness; ++part)
                    sum += all[size_t((y * fineness + part / fineness) * points.x + x * fineness +
                                      part % fineness)]
                               .color;
                const glm::vec4 color(sum.a > 0 ? glm::vec3(sum) / sum.a : glm::vec3(0),
                                      sum.a / (fineness * fineness));
                for (int i = 0; i < 4; ++i)
                    pixels.bytes[size_t(4 * (y * picture_size.x + x) + i)] =
                        uint8_t(255 * glm::clamp(color[i], 0.0f, 1.0f));
            }
        return std::make_shared<Picture>(pixels);
    }

private:
    std::vector<Corner> all =
        std::vector<Corner>(size_t(points.x * points.y), Corner{glm::vec3(-100), Color(0)});
};

void Strike(SceneObject& person, const Figure& figure) {
    Rig rig(person);
    Pose pose = rig.Rest();
    rig.Sample(AssetRef<AnimationClip>(fmt::format("character/motion/{}", figure.motion)).Get(), figure.time,
               pose);
    rig.Apply(pose);
    person.transform.SetRotation(FromDegrees({0, figure.direction, 0}));
}

void Draw(Drawing& drawing, const SkinnedMeshRenderer& body) {
    const MeshData& form = body.GetMesh()->Data();
    const float scale = float(points.y) / shown_height;
    // Metres between the viewer and the people. At a larger distance, the people are drawn with more haze.
    constexpr float distance = 12;
    for (size_t i = 0; i + 2 < form.triangles.size(); i += 3) {
        std::array<glm::vec3, 3> at;
        for (size_t corner = 0; corner < 3; ++corner)
            at[corner] = body.VertexPosition(size_t(form.triangles[i + corner]));
        const glm::vec3 across = glm::cross(at[1] - at[0], at[2] - at[0]);
        if (across.z <= 0) continue;
        const glm::vec3 normal = glm::normalize(across) * glm::vec3(1, 1, -1);
        std::array<Corner, 3> corners;
        for (size_t corner = 0; corner < 3; ++corner) {
            const Color own = form.colors[size_t(form.triangles[i + corner])] * Color(1.2f, 1.2f, 1.2f, 1);
            corners[corner] = {{float(points.x) / 2 + at[corner].x * scale,
                                float(points.y) * 0.98f - at[corner].y * scale, at[corner].z},
                               parts::Daylight::Now().Lit(own, normal, distance)};
        }
        drawing.Add(corners);
    }
}

}

static std::shared_ptr<const Picture> DrawFigure(const std::string& key) {
    const auto number = size_t(std::stoi(key.substr(key.find('_') + 1))) - 1;
    if (number >= std::size(figures)) return nullptr;
    // Without a graphics device the picture can't be drawn, so it stays empty.
    if (!GraphicsDevice::IsOpen()) return Picture::Target(picture_size);
    const Figure& figure = figures[number];
    const auto scene = Make<Scene>(key);
    SceneObject& person = AuthoredTemplate::Find(fmt::format("Npc/{}", figure.who))->Instantiate(*scene);
    Strike(person, figure);
    Drawing drawing;
    Draw(drawing, *person.GetInChildren<SkinnedMeshRenderer>(true));
    return drawing.Finish();
}

static const PictureDrawer homeFigures("HomeMob_", DrawFigure);
