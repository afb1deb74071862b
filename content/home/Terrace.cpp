/*
 * Builds the home screen's background and the camera that films it. The template takes the current
 * Daylight, and KeptPlace either reuses its mesh or lets Place merge the sky, the clouds and three
 * built scenes: sea, town and terrace. The sun, the glows and the petals are separate objects.
 * BuildSea and AddShadow read Daylight::Now() themselves, so the light given to Place has to be
 * that same one.
 */
#include "content/home/Daylight.h"
#include "content/home/Stage.h"
#include "engine/core/RunLocal.h"
#include "engine/render/Camera.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/Particles.h"
#include "engine/render/Renderer.h"

#include <glm/ext/matrix_transform.hpp>

using namespace solvane;
using namespace solvane::parts;

// The background of the home screen: a terrace above the town, with a view of the sea.

namespace {

// Serves both as the camera's position and as the point from which Daylight::Seen drops triangles.
// With two different points, the camera would see gaps where surfaces were left out.
constexpr glm::vec3 eye = {0, 1.5f, -7};
constexpr float sea_distance = 900, water = -13;
// The x coordinate of `sun_place` in Daylight.cpp. The sunlight on the waves must lie below the sun.
constexpr float sun_side = 222;

// The terrace

void Railing(Scene& scene, float z) {
    const Color metal = ParseColor("#4A5370"), wood = ParseColor("#A9774B");
    MeshData form;
    AddBox(form, {30, 0.09f, 0.16f}, {0, 0.98f, z}, wood);
    AddBox(form, {30, 0.05f, 0.06f}, {0, 0.12f, z}, metal);
    for (float x = -15; x <= 15; x += 0.3f) {
        // Every eighth bar is a post, 2.4 apart like the shadows in BuildTerrace. The extra 0.01
        // keeps a rounded sum from falling just below a multiple of 2.4, where fmod would give
        // almost 2.4 instead of almost 0.
        const bool is_post = std::fmod(x + 15.01f, 2.4f) < 0.1f;
        AddBox(form, {is_post ? 0.1f : 0.03f, 0.98f, is_post ? 0.1f : 0.03f}, {x, 0, z}, metal);
    }
    Stand(scene, "Railing", {}, std::move(form));
}

// A cherry tree in full bloom.
void Blossoms(Scene& scene, glm::vec2 place) {
    constexpr const char* tints[] = {"#FBD3DE", "#F7BFCE", "#FFE3EA", "#F0A8BD"};
    MeshData form;
    const Color bark = ParseColor("#6B4A3C");
    form.Add(forms::Cylinder(0.26f, 2.6f, 9, 0.17f).Painted(bark), glm::vec3(0, 1.3f, 0));
    for (float side : {-1.0f, 1.0f})
        AddRod(form, {0, 2.2f, 0}, {1.1f * side, 3.3f, 0.3f * side}, 0.16f, bark);
    constexpr int balls = 90;
    // Equal steps in height cut a sphere into rings of equal area, and 2.4 radians is close to the
    // golden angle, so neighbouring balls don't line up.
    for (int ball = 0; ball < balls; ++ball) {
        // Spread the balls of blossoms evenly over the tree's flat crown.
        const float height = 1 - 2 * (float(ball) + 0.5f) / balls, around = 2.4f * float(ball);
        // `wide` is the radius of a unit sphere at this height. `out` varies from 0.8 to 1 and
        // roughens the crown: ball 1 gives 7 % 5 = 2 and thus 0.9.
        const float wide = std::sqrt(1 - height * height), out = 0.8f + 0.2f * float(ball * 7 % 5) / 4;
        const glm::vec3 at =
            out * glm::vec3(2.1f * wide * std::sin(around), 1.25f * height, 1.7f * wide * std::cos(around));
        form.Add(
            forms::Sphere(0.34f + 0.05f * float(ball * 13 % 6), 9).Painted(ParseColor(tints[ball * 5 % 4])),
            at + glm::vec3(0, 3.75f, 0));
    }
    Stand(scene, "Tree", {place}, std::move(form));
}

// Light bulbs on a line that hangs between two posts.
void Lights(Scene& scene, glm::vec3 from, glm::vec3 to) {
    constexpr int bulbs = 16;
    // The line sags as a parabola: by 0 at both ends and by 3.2 * 0.25 = 0.8 in the middle, at
    // bulb 8.
    const auto at = [&](int bulb) {
        const float part = float(bulb) / bulbs;
        return glm::mix(from, to, part) - glm::vec3(0, 3.2f * part * (1 - part), 0);
    };
    MeshData form;
    for (int bulb = 0; bulb < bulbs; ++bulb) {
        AddRod(form, at(bulb), at(bulb + 1), 0.015f, ParseColor("#3A3346"));
        // The ends of the line carry no bulb. The bulbs' colour is one that Glow in Daylight.cpp
        // looks for; with another colour they would stay unlit after dark.
        if (bulb > 0)
            form.Add(forms::Sphere(0.055f, 8).Painted(ParseColor("#FFF3CE")),
                     at(bulb) - glm::vec3(0, 0.07f, 0));
    }
    Stand(scene, "Lights", {}, std::move(form));
}

// Adds a shadow on the floor. The shadow points towards the viewer, because the evening sun and the moon are
// above the sea in the background. The time of day changes the shadow's length.
void AddShadow(MeshData& floor, glm::vec2 foot, float width, float length, Color color) {
    length *= Daylight::Now().shadow_length;
    // The length is 0 in the morning. At noon, a lamp's shadow shrinks from 9 to 1.8.
    if (length == 0) return;
    // Lies 0.004 above the tiles so that the surfaces don't flicker. The turn of 0.2 radians fits
    // `to_sun` in the evening and at midnight, where x is 0.2 and z is 1. Moving the plane by half
    // its length after the turn keeps one edge at `foot`.
    const glm::mat4 turned =
        glm::rotate(glm::translate(glm::mat4(1), {foot.x, 0.004f, foot.y}), 0.2f, {0, 1, 0});
    floor.Add(forms::Plane({width, length}).Painted(color), glm::translate(turned, {0, 0, -length / 2}));
}

void BuildTerrace(Scene& scene) {
    const Color stone = ParseColor("#CDBFB2");
    MeshData floor;
    constexpr float tile = 1.2f;
    for (int x = -12; x < 12; ++x)
        for (int z = -6; z < 6; ++z) {
            // `& 3` gives 0 to 3 even for negative sums, where `%` could be negative. Tile (-12,
            // -6) has the sum -84 - 30 + 72 = -42, which gives 2 and a brightness of 0.76.
            const float light = 0.72f + 0.02f * float((x * 7 + z * 5 + x * z) & 3);
            floor.Add(forms::Plane({tile - 0.03f, tile - 0.03f}).Painted(Shade(stone, light)),
                      glm::vec3((float(x) + 0.5f) * tile, 0, (float(z) + 0.5f) * tile));
        }
    floor.Add(forms::Plane({30, 15}).Painted(Shade(stone, 0.5f)), glm::vec3(0, -0.01f, 0));
    constexpr float edge = 7.1f;
    const Color shade = Shade(stone, 0.6f);
    for (float x = -15; x <= 15; x += 2.4f)
        AddShadow(floor, {x, edge}, 0.12f, 2.6f, shade);
    // The shadows aren't derived from the objects. Whoever moves a lamp, the bench or a tree has
    // to move its shadow too, and for a lamp also its light in Glows.
    for (float x : {-4.9f, 5.6f})
        AddShadow(floor, {x, 6.4f}, 0.2f, 9, shade);
    AddShadow(floor, {2.9f, 6}, 1.9f, 1.5f, shade);
    AddShadow(floor, {-7.1f, 5.2f}, 0.5f, 4, shade);
    AddShadow(floor, {7.9f, 5.4f}, 0.5f, 4, shade);
    Stand(scene, "Floor", {}, std::move(floor));
    Railing(scene, edge);
    Blossoms(scene, {-7.1f, 5.2f});
    Blossoms(scene, {7.9f, 5.4f});
    StreetLamp(scene, {{-4.9f, 6.4f}, 180});
    StreetLamp(scene, {{5.6f, 6.4f}, 180});
    Bench(scene, {{2.9f, 6.1f}, 0});
    FlowerBed(scene, {{-2.2f, 6.5f}, 90}, 3.2f);
    Lights(scene, {-4.9f, 4.1f, 6.3f}, {5.6f, 4.1f, 6.3f});
    Lights(scene, {5.6f, 4.1f, 6.3f}, {14, 4.6f, 3});
    Lights(scene, {-4.9f, 4.1f, 6.3f}, {-14, 4.6f, 3});
}

// Town and sea

void BuildTown(Scene& scene) {
    constexpr float fronts = 180;
    Houses(scene, {-44, 27}, {44, 27}, fronts);
    Houses(scene, {-58, 44}, {58, 44}, fronts);
    Houses(scene, {-74, 63}, {74, 63}, fronts);
    Houses(scene, {-92, 84}, {92, 84}, fronts);
    // The trees' three distances, 35.5, 53.5 and 71.5, lie between the rows of houses. Tree 4
    // stands at x = 148 % 120 - 60 = -32 and z = 53.5.
    for (int tree = 0; tree < 16; ++tree)
        CherryTree(scene, {float(tree * 37 % 120) - 60, 35.5f + 18 * float(tree % 3)});
}

void BuildSea(Scene& scene) {
    const Color bright = ParseColor(Daylight::Now().waves);
    MeshData land;
    // The ground of the town
    land.Add(forms::Plane({400, 120}).Painted(ParseColor("#6E7F6A")), glm::vec3(0, 3, 50));
    for (int hill = 0; hill < 9; ++hill) {
        const float side = hill % 2 ? 1 : -1, away = 210 + 46 * float(hill),
                    height = 26 + float(hill * 17 % 30);
        land.Add(forms::Cylinder(64, height, 12, 10).Painted(ParseColor("#7C8CA6")),
                 glm::vec3(side * away, height / 2 - 2, 420 + 30 * float(hill % 3)));
    }
    // Sunlight on the waves
    for (int wave = 0; wave < 170; ++wave) {
        const float z = 130 + 4.1f * float(wave), part = z / sea_distance;
        const float width = 5 + 26 * part * float(wave * 31 % 10) / 10;
        // The path runs from the viewer's x of 0 to `sun_side` at the horizon, and waves stray up
        // to 30 * part to either side. Wave 0 has a part of 0.144 and lies at 32.07 - 4.33, about
        // 27.7.
        const float aside = sun_side * part + 30 * part * (float(wave * 47 % 21) / 10 - 1);
        land.Add(forms::Plane({width, 1.1f}).Painted(Shade(bright, 1.3f)), glm::vec3(aside, 0.3f, z));
    }
    Stand(scene, "Land", {}, std::move(land));
    Lighthouse(scene, {-62, 190});
    CargoShip(scene, {{-20, 330}, 80}, ParseColor("#4A6FA5"));
    FishingBoat(scene, {{34, 170}, 250}, ParseColor("#D2483A"));
    FishingBoat(scene, {{64, 205}, 110}, ParseColor("#3E9B6E"));
}

// The backdrop behind everything else.
MeshData SkyAndWater(const Daylight& light) {
    constexpr float width = 1400;
    // The height and the distance of each colour in `light.sea_and_sky`.
    constexpr glm::vec2 rows[] = {{water, 60},           {water, 260},          {water, 520},
                                  {water, sea_distance}, {water, sea_distance}, {12, sea_distance},
                                  {50, sea_distance},    {110, sea_distance},   {200, sea_distance},
                                  {330, sea_distance},   {520, sea_distance}};
    MeshData form;
    // `rows` needs one entry for each colour in `sea_and_sky`. Rows 3 and 4 share a place, so the
    // last colour of the water and the first of the sky meet in a sharp horizon instead of
    // blending.
    for (size_t row = 0; row < std::size(rows); ++row) {
        const auto corner = int(form.vertices.size());
        for (float x : {-width, width}) {
            form.vertices.push_back({x, rows[row].x, rows[row].y});
            form.colors.push_back(ParseColor(light.sea_and_sky[row]));
        }
        // Joins this row to the one before. In row 1, `corner` is 2, and the triangles are 0, 2, 1
        // and 1, 2, 3.
        if (corner > 0)
            for (int i : {-2, 0, -1, -1, 0, 1})
                form.triangles.push_back(corner + i);
    }
    return form;
}

MeshData Clouds(const Daylight& light) {
    MeshData clouds;
    for (int cloud = 0; cloud < 13; ++cloud) {
        const float x = float(cloud * 173 % 1200) - 600, y = 70 + float(cloud * 67 % 190);
        for (int part = 0; part < 4; ++part) {
            const glm::vec3 size(34 + 12 * float(part * cloud % 4), 4 + float(part % 3) * 2, 5);
            const glm::vec3 place(x + 34 * float(part) - 50, y + 5 * float(part % 2), sea_distance - 40);
            MeshData ball = forms::Sphere(1, 14);
            // Shades the ball from its underside to its top before it is flattened. Higher clouds
            // lean towards `clouds_above`; at y = 70, a ball's middle is 0.5 + 0.14 = 0.64 of the
            // way there.
            for (glm::vec3 corner : ball.vertices)
                ball.colors.push_back(Color(glm::mix(glm::vec3(ParseColor(light.clouds_below)),
                                                     glm::vec3(ParseColor(light.clouds_above)),
                                                     std::clamp(0.5f + corner.y + y / 500, 0.0f, 1.0f)),
                                            1));
            clouds.Add(ball, glm::scale(glm::translate(glm::mat4(1), place), size));
        }
    }
    return clouds;
}

MeshData Glows(const Daylight& light) {
    MeshData form;
    if (light.sun_place) {
        // With the sun's place at z = 900, the glow lies at 840, in front of the clouds at 860 and
        // the disc at 880. It brightens both, while clouds can still cover the disc.
        const glm::vec3 sun = *light.sun_place - glm::vec3(0, 0, 60);
        AddGlow(form, sun, 420, Color(light.wide_glow, 1));
        AddGlow(form, sun, 120, Color(light.near_glow, 1));
    }
    for (float x : {-4.9f, 5.6f}) {
        AddGlow(form, {x, 4, 5.6f}, 0.9f, Color(0.34f, 0.24f, 0.1f, 1));
        AddGlow(form, {x, 4, 5.6f}, 0.35f, Color(0.4f, 0.32f, 0.2f, 1));
    }
    return form;
}

MeshData Sun(const Daylight& light) {
    MeshData form;
    // `sun_place` must be set; the template checks it. AddGlow only supplies the shape here, as
    // the loop gives all its vertices one colour.
    AddGlow(form, *light.sun_place - glm::vec3(0, 0, 20), 24, {});
    for (Color& color : form.colors)
        color = ParseColor(light.sun_disc);
    return form;
}

void Show(SceneObject& root, const char* name, std::shared_ptr<const Mesh> mesh,
          Material::Blend blend = Material::Blend::Solid) {
    SceneObject& thing = root.AddChild(name);
    // The camera films this layer alone, so an object on another layer would be missing from the
    // picture.
    thing.layer = Layers::Number(GameDefine::BG_LAYER);
    auto& look = thing.Add<MeshRenderer>();
    const auto material = std::make_shared<Material>(Color(1), blend);
    material->lit = false;
    material->doubleSided = true;
    look.materials = {material};
    look.mesh = std::move(mesh);
    look.castsShadow = false;
}

void Petals(SceneObject& root) {
    SceneObject& sky = root.AddChild("Petals");
    sky.layer = Layers::Number(GameDefine::BG_LAYER);
    sky.transform.SetLocalPosition({-2, 4.5f, 3});
    auto& petals = FallingPetals(sky);
    petals.radius = 5;
    petals.rate = 7;
    petals.lifetime = {7, 10};
    petals.speed = {0.4f, 0.8f};
    petals.size = {0.05f, 0.09f};
}

MeshData Place(const Daylight& light) {
    MeshData all;
    all.Add(SkyAndWater(light));
    all.Add(Clouds(light));
    all.Add(light.Seen(&BuildSea, {0, water, 0}, eye));
    all.Add(light.Seen(&BuildTown, {0, -10.6f, 0}, eye));
    all.Add(light.Seen(&BuildTerrace, {0, 0, 0}, eye));
    return all;
}

// Building the background takes a moment, so it is kept for as long as the light stays the same.
std::shared_ptr<const Mesh> KeptPlace(const Daylight& light) {
    struct Kept {
        const Daylight* light = nullptr;
        std::shared_ptr<const Mesh> mesh;
    };
    static RunLocal<Kept> kept;
    // Comparing addresses works because Daylight::Now() returns a reference into a constant table;
    // a copy of a Daylight would count as a new light. A scene that still holds the old mesh keeps
    // it alive.
    if (kept->light != &light) *kept = {&light, std::make_shared<const Mesh>(Place(light))};
    return kept->mesh;
}

}

static const AuthoredTemplate terrace("Home/Place", [](SceneObject& root) {
    root.transform.SetLocalPosition({0, -600, 0});
    // Without a graphics device the terrace can't be drawn, so it isn't built.
    if (!GraphicsDevice::IsOpen()) return;
    const Daylight& light = Daylight::Now();
    Show(root, "Place", KeptPlace(light));
    if (light.sun_place) Show(root, "Sun", std::make_shared<Mesh>(Sun(light)));
    if (light.is_dark) Show(root, "Glows", std::make_shared<Mesh>(Glows(light)), Material::Blend::Additive);
    Petals(root);
    SceneObject& stand = root.AddChild("Camera");
    stand.transform.SetLocalPosition(eye);
    stand.transform.SetLocalRotation(LookRotation({0, 0.01f, 1}));
    auto& camera = stand.Add<Camera>();
    camera.layers = Layers::Mask({GameDefine::BG_LAYER});
    camera.fieldOfView = 36;
    // Has to reach past the sky, which stands 907 in front of the eye.
    camera.farPlane = 1600;
});
