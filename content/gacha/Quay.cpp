/*
 * Builds the night quay behind the gacha shots as one registered scene. The lights, sky, town and
 * stars hang under "Air", while the sea, road, cargo and ships are placed directly in the field.
 * The helper functions collect many coloured forms into one mesh each. Sizes and places come from
 * the loop counters through remainders, not from a random generator, so the view is the same each
 * time it is built.
 */
#include "content/gacha/Draw.h"
#include "engine/render/Light.h"
#include "engine/render/Renderer.h"
#include "game/world/SurroundingLight.h"

#include <glm/ext/matrix_transform.hpp>

using namespace solvane;
using namespace solvane::parts;

namespace {

// The x coordinate of the water's edge. The stone ground ends here, QuayEdge runs along it, and
// the first ship lies 7 further out.
constexpr float quay = 9;

// Distant things are unlit, so they keep their painted colours whatever the moon does. Both sides
// are drawn because the camera is inside the sky dome, and without shadows the dome can't darken
// the quay.
void AddFar(SceneObject& root, const char* name, MeshData form) {
    auto& look = root.AddChild(name).Add<MeshRenderer>();
    const auto material = std::make_shared<Material>(Color(1));
    material->lit = false;
    material->doubleSided = true;
    look.Set(std::move(form), material);
    look.castsShadow = false;
}

// The town beyond the water, with many lit windows.
MeshData Town() {
    MeshData town;
    for (int house = 0; house < 46; ++house) {
        // 46 steps of 7.8 degrees end at 351, which almost closes the ring. The distance varies
        // from 190 to 229.
        const float around = glm::radians(float(house) * 7.8f), away = 190 + float(house * 37 % 40);
        const glm::vec3 size(12 + float(house * 5 % 9), 12 + float(house * 29 % 34), 12);
        const glm::vec3 place(away * std::sin(around), -2, away * std::cos(around));
        // The turn makes each house's local negative z side face the centre, so the windows placed
        // there look towards the quay.
        const glm::mat4 turned = glm::rotate(glm::translate(glm::mat4(1), place), around, {0, 1, 0});
        town.Add(forms::Box(size).Painted(ParseColor(house % 2 ? "#1B2148" : "#232A58")),
                 glm::translate(turned, {0, size.y / 2, 0}));
        // The panes form rows of four. House 1 leaves out panes 1, 4, 7, 10 and 13, while a house
        // whose number is a multiple of 3 gets all 14.
        for (int pane = 0; pane < 14; ++pane)
            if (pane * house % 3 != 1)
                town.Add(
                    forms::Box({1.3f, 1.1f, 0.2f}).Painted(ParseColor(pane % 4 ? "#FFD58A" : "#A9D4FF")),
                    glm::translate(turned, {float(pane % 4) * 2.6f - 3.9f,
                                            3 + float(pane / 4) * (size.y - 5) / 4, -size.z / 2 - 0.2f}));
    }
    return town;
}

MeshData MoonAndStars() {
    MeshData lights;
    const glm::vec3 moon(150, 120, 330);
    AddGlow(lights, moon, 85, Color(0.1f, 0.14f, 0.3f, 1));
    for (int i = 0; i < 3; ++i)
        AddGlow(lights, moon, 17, Color(0.9f, 0.92f, 1, 1));
    for (int star = 0; star < 160; ++star) {
        // Steps of 137 degrees scatter the stars without visible rows. `up` stays between 0.2 and
        // 0.97, so no star falls below the horizon.
        const float around = float(star * 137) * 0.0174f, up = 0.2f + float(star * 61 % 100) / 130;
        const glm::vec3 place = 400.0f * glm::normalize(glm::vec3(std::sin(around), up, std::cos(around)));
        lights.Add(forms::Box(glm::vec3(0.7f + float(star % 3) * 0.4f)).Painted(Color(0.55f, 0.6f, 0.8f, 1)),
                   place);
    }
    return lights;
}

// Adds the glow of a street lamp, and its light on the road.
void AddLampLight(SceneObject& root, glm::vec3 lamp) {
    MeshData light;
    const Color warm(0.5f, 0.34f, 0.16f, 1);
    AddGlow(light, lamp, 1.1f, warm);
    AddGlow(light, lamp, 0.35f, Color(0.8f, 0.7f, 0.5f, 1));
    MeshData pool;
    AddGlow(pool, {0, 0, 0}, 3.2f, Shade(warm, 0.5f));
    // A glow is built upright, so a quarter turn about x lays it on the road. The height of 0.04
    // keeps it from flickering against the ground.
    light.Add(pool, glm::rotate(glm::translate(glm::mat4(1), {lamp.x, 0.04f, lamp.z}), glm::half_pi<float>(),
                                {1, 0, 0}));
    Glow(root, "LampLight", std::move(light));
}

}

// The background of the gacha animation: a quay at night, with a road that leads to the lighthouse.
static const AuthoredScene nightQuay("3dbg_9001_321_01_gacha", [](Scene& field) {
    SceneObject& air = field.Add("Air");
    auto& light = air.Add<SurroundingLight>();
    light.sky = {0.2f, 0.24f, 0.46f, 1};
    light.ground = {0.12f, 0.12f, 0.24f, 1};
    auto& moon = air.AddChild("Moon").Add<Light>();
    moon.transform().SetLocalRotation(LookRotation({-0.4f, -0.6f, -0.8f}));
    moon.color = ParseColor("#8FA8FF");
    moon.intensity = 0.5f;
    // The moon leaves out the layer on which the won characters are shown, since they have lights
    // of their own.
    moon.layers = ~Layers::Mask({"MenuLighting"});
    AddFar(air, "Sky", SkyDome(440, ParseColor("#4A3F86"), ParseColor("#0A0F2E")));
    AddFar(air, "Town", Town());
    Glow(air, "Stars", MoonAndStars());

    Sea(field, {{-300, -300}, {300, 300}});
    Ground(field, FloorKind::Stone, {{-16, -30}, {quay, 90}});
    Paving(field, {{-4.5f, -30}, {4.5f, 90}}, ParseColor("#7A8090"));
    // Dashes of 2.5 with gaps of 2.5. The last one runs from 87 to 89.5, just inside the paving.
    for (float z = -28; z < 88; z += 5)
        Paving(field, {{-0.1f, z}, {0.1f, z + 2.5f}}, ParseColor("#F2E3A0"), 2);
    QuayEdge(field, {quay, -30}, {quay, 90});
    for (float z : {-14.0f, 2.0f, 18.0f, 34.0f, 50.0f}) {
        StreetLamp(field, {{6.4f, z}, 270});
        AddLampLight(air, {5.65f, 4, z});
    }
    // One real light for the lamp nearest the origin, where Haru stands. He is about 6.2 away,
    // well inside the range of 11.
    auto& lamp = air.AddChild("Lamp").Add<Light>();
    lamp.transform().SetLocalPosition({4.4f, 4.2f, 1.2f});
    lamp.range = 11;
    lamp.color = ParseColor("#FFC88A");
    lamp.intensity = 1.1f;
    for (int row = 0; row < 9; ++row)
        Containers(field, {{-10.5f, -24 + 11.5f * float(row)}, 90}, 1 + row * 2 % 3, row);
    QuayCrane(field, {{5, -22}, 90}, ParseColor("#D9603F"));
    CargoShip(field, {{quay + 7, -30}}, ParseColor("#2F4E7A"));
    CargoShip(field, {{60, 70}, 290}, ParseColor("#7A3B3B"));
    Lighthouse(field, {20, 96});
});
