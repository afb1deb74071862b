/*
 * Reads the hour and season from the field's "Hour" object and derives colours, lit windows, lamps
 * and glare from them or for them. That object must be in the field before the functions that ask
 * for it run; without it, they assume noon in spring.
 */
#include "content/home/Daylight.h"
#include "engine/render/Light.h"
#include "engine/render/Picture.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Graphic.h"
#include "game/adventure/player/ChangeMaterial.h"
#include "game/field/main/SceneComponents.h"

// The parts of a field that depend on the time of day and the season: lit windows, lamps, leaves and the low
// sun.
namespace solvane::parts {

static bool IsDark(const Scene& field) {
    const auto* hour = field.Find("Hour");
    return hour && hour->GetRequired<BacckGroundAnimationParameter>().timeParameter != Daylight::Time::Noon;
}

// The same boxes are lit each time, since only the index decides. 29 leaves a remainder of 1 when
// divided by 7, so four of seven indices pass: box 10 gives 290 % 7 = 3 and is lit, box 9 gives 2
// and stays dark.
bool IsLitWindow(Color own, int box) {
    return glm::distance(glm::vec3(own), glm::vec3(window_glass)) < 0.01f && box * 29 % 7 >= 3;
}

using Season = BacckGroundAnimationParameter::SeasonParameterType;

static Season SeasonIn(const Scene& field) {
    const auto* hour = field.Find("Hour");
    return hour ? hour->GetRequired<BacckGroundAnimationParameter>().seasonParameter : Season::Spring;
}

std::array<const char*, 4> Leaves(const Scene& field) {
    const Season season = SeasonIn(field);
    if (season == Season::Summer) return {"#7DB35E", "#93C46F", "#6AA352", "#86BB66"};
    if (season == Season::Autumn) return {"#D9743F", "#E59A4B", "#C65A3A", "#E0853F"};
    // The colours of bare twigs with buds.
    if (season == Season::Winter) return {"#B48D8C", "#BF9A97", "#A67F80", "#B99391"};
    return {"#F7BFCE", "#FAD3DC", "#F0A8BD", "#F9C8D4"};
}

bool IsSnowy(const Scene& field) { return SeasonIn(field) == Season::Winter; }

static std::shared_ptr<Material> Glass(const char* light) {
    const auto glass = std::make_shared<Material>(Color(1.2f, 1.2f, 1.2f, 1));
    glass->name = "Glass";
    glass->SetColor("_EmissionColor", ParseColor(light));
    return glass;
}

// Moves the lit windows from `form` to a child object with its own materials. Call it before
// `form` becomes a mesh, as it removes triangles from it.
void LightWindows(const Scene& field, SceneObject& thing, MeshData& form) {
    if (!IsDark(field) || form.colors.empty()) return;
    MeshData windows;
    std::vector<int> rest;
    for (size_t i = 0; i < form.triangles.size(); ++i) {
        // `i / 3 * 3` is the triangle's first corner: 40 gives 39. The box index counts 36 indices
        // per box, so other shapes placed before the windows shift the pattern.
        const Color own = form.colors[size_t(form.triangles[i / 3 * 3])];
        const bool is_lit = IsLitWindow(own, int(i / indices_per_box));
        (is_lit ? windows.triangles : rest).push_back(form.triangles[i]);
    }
    if (windows.triangles.empty()) return;
    form.triangles = std::move(rest);
    // All vertices are copied, so that the moved indices stay valid.
    windows.vertices = form.vertices;
    windows.normals = form.normals;
    windows.colors = form.colors;
    SceneObject& object = thing.AddChild("Windows");
    auto& look = object.Add<MeshRenderer>();
    const std::array lights = {Glass("#000000"), Glass("#8A5C28"), Glass("#C78F45")};
    look.Set(std::move(windows), lights.front());
    auto& change = object.Add<ChangeMaterial>();
    change.meshs = {&look};
    change.change_material_name = lights.front()->name;
    change.materialArray = lights;
}

void LightLamp(const Scene& field, SceneObject& thing, glm::vec3 place) {
    if (!IsDark(field)) return;
    SceneObject& lamp = thing.AddChild("Light");
    lamp.transform.SetLocalPosition(place);
    auto& light = lamp.Add<Light>();
    light.color = ParseColor("#FFD9A0");
    light.range = 9;
    light.intensity = 1.6f;
    MeshData halo;
    AddGlow(halo, {0, 0, 0}, 1.1f, ParseColor("#80572A"));
    AddGlow(halo, {0, 0, 0}, 0.35f, ParseColor("#CCB380"));
    Glow(lamp, "Halo", std::move(halo)).object().Add<Billboard>();
}

void SunGlare(Scene& field) {
    constexpr glm::ivec2 size = {96, 54};
    // The sun's position as a fraction of the image's size. Keep the sun away from the left and right edges:
    // wide screens show these edges, and the glow would be cut off there.
    const glm::vec2 sun = {0.58f, 0.02f};
    Pixels pixels{size, {}};
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x) {
            // The factor 0.7 stretches the glow vertically: it reaches 0.42 of the width to each
            // side, but 0.6 of the height. To the right it ends at 0.58 + 0.42 = 1, exactly at the
            // edge.
            const glm::vec2 away = (glm::vec2(x, y) / glm::vec2(size) - sun) * glm::vec2(1, 0.7f);
            const float light = std::max(0.0f, 1 - glm::length(away) / 0.42f);
            // Only the fourth byte varies. Halfway out, the light is 0.5 and the byte int(37.5) =
            // 37, so the glow fades softly.
            for (const int part : {255, 176, 108, int(150 * light * light)})
                pixels.bytes.push_back(uint8_t(part));
        }
    SceneObject& flare = field.Add("LowSun");
    SceneObject& picture = flare.AddChild("Picture");
    flare.Add<FlareImage>().rect_transform = &picture.Add<Rect>();
    auto& image = picture.Add<Image>();
    image.sprite = {std::make_shared<Picture>(pixels)};
    image.hittable = false;
}

}
