/*
 * Builds motorbikes with riders, and their headlights in the colours of the three rarities. `Bike`
 * takes a mesh from `KeptBike`, which has `BikeForm` build it with the rider when it is first
 * needed, and then lets `AddRarityLights` prepare one hidden light per rarity. `GachaBikeLight`
 * and the group on the shot keep pointers to these, so one can be chosen later. `Headlight`
 * instead adds a single light that is visible at once.
 */
#include "content/gacha/Draw.h"

#include "engine/core/RunLocal.h"
#include "engine/render/Light.h"
#include "engine/render/Renderer.h"
#include "game/menus/gacha/GachaBikeLight.h"

#include <glm/ext/matrix_transform.hpp>

namespace solvane::parts {
namespace {

// Just in front of the headlight's metal bowl, which ends at z = 0.56 + 0.09 = 0.65. The glows are
// placed relative to this point, so it has to move with the headlight in `BikeForm`.
constexpr glm::vec3 lamp = {0, 0.93f, 0.66f};

void AddRider(MeshData& form, Color jacket) {
    const Color dark = ParseColor("#20222C"), skin = ParseColor("#2A2C36");
    const glm::vec3 hip(0, 0.84f, -0.3f), neck(0, 1.36f, -0.08f);
    AddRod(form, hip, neck, 0.3f, jacket);
    form.Add(forms::Sphere(0.2f, 12).Painted(jacket), glm::vec3(0, 1.28f, -0.1f));
    form.Add(forms::Sphere(0.165f, 16).Painted(ParseColor("#E9ECF2")), glm::vec3(0, 1.57f, -0.02f));
    AddBox(form, {0.22f, 0.1f, 0.1f}, {0, 1.52f, 0.1f}, dark);
    for (float side : {-1.0f, 1.0f}) {
        // The joints are fitted to `BikeForm`: the hands lie near the ends of the handlebars, and
        // the hip is at 0.84, the top of the seat. A change to one needs a change to the other.
        const glm::vec3 shoulder(0.2f * side, 1.3f, -0.08f), elbow(0.36f * side, 1.08f, 0.12f),
            hand(0.34f * side, 1.06f, 0.42f), knee(0.22f * side, 0.72f, 0.16f), foot(0.2f * side, 0.3f, 0);
        AddRod(form, shoulder, elbow, 0.12f, jacket);
        AddRod(form, elbow, hand, 0.1f, jacket);
        form.Add(forms::Sphere(0.07f, 8).Painted(skin), hand);
        AddRod(form, hip + glm::vec3(0.1f * side, 0, 0), knee, 0.16f, dark);
        AddRod(form, knee, foot, 0.13f, dark);
        AddBox(form, {0.11f, 0.09f, 0.28f}, foot - glm::vec3(0, 0.08f, -0.06f), dark);
    }
}

MeshData BikeForm(Color paint) {
    const Color metal = ParseColor("#B9C2D0"), tyre = ParseColor("#1B1D24"), seat = ParseColor("#2A2430");
    MeshData form;
    for (float z : {-0.72f, 0.74f}) {
        const auto wheel = [&](float radius, float width, Color color) {
            form.Add(
                forms::Cylinder(radius, width, 20).Painted(color),
                glm::rotate(glm::translate(glm::mat4(1), {0, 0.33f, z}), glm::half_pi<float>(), {0, 0, 1}));
        };
        // The smaller the disc, the wider it is, so tyre, rim and hub each stand out from the one
        // before instead of vanishing inside it.
        wheel(0.33f, 0.13f, tyre);
        wheel(0.22f, 0.15f, metal);
        wheel(0.17f, 0.16f, tyre);
        AddBox(form, {0.17f, 0.05f, 0.5f}, {0, 0.68f, z}, paint);
    }
    AddBox(form, {0.3f, 0.34f, 0.5f}, {0, 0.3f, 0}, metal);
    form.Add(forms::Sphere(1, 14).Painted(paint),
             glm::scale(glm::translate(glm::mat4(1), {0, 0.84f, 0.14f}), {0.17f, 0.15f, 0.32f}));
    AddBox(form, {0.26f, 0.1f, 0.72f}, {0, 0.74f, -0.44f}, seat);
    // A high backrest
    AddBox(form, {0.24f, 0.75f, 0.06f}, {0, 0.8f, -0.84f}, paint);
    // The headlight
    form.Add(forms::Sphere(1, 16).Painted(paint),
             glm::scale(glm::translate(glm::mat4(1), {0, 0.93f, 0.48f}), {0.2f, 0.22f, 0.14f}));
    form.Add(forms::Sphere(1, 16).Painted(metal),
             glm::scale(glm::translate(glm::mat4(1), {0, 0.93f, 0.56f}), {0.13f, 0.13f, 0.09f}));
    // The fork, the handlebars and the exhaust pipes
    for (float side : {-1.0f, 1.0f}) {
        AddRod(form, {0.1f * side, 0.36f, 0.74f}, {0.1f * side, 0.98f, 0.44f}, 0.05f, metal);
        AddRod(form, {0.08f * side, 0.98f, 0.44f}, {0.36f * side, 1.08f, 0.4f}, 0.045f, metal);
        AddRod(form, {0.17f * side, 0.3f, -0.1f}, {0.2f * side, 0.62f, -1.1f}, 0.08f, metal);
    }
    AddRider(form, Shade(paint, 0.55f));
    return form;
}

// Returns the mesh for bikes of this colour. Each mesh is built only once.
std::shared_ptr<const Mesh> KeptBike(int color) {
    static RunLocal<std::map<int, std::shared_ptr<const Mesh>>> bikes;
    // For a new colour this inserts an empty pointer, and through the reference the next line
    // fills it in the map.
    auto& bike = (*bikes)[color];
    if (!bike) bike = std::make_shared<Mesh>(BikeForm(Accent(color)));
    return bike;
}

MeshData Spot(float radius, Color color) {
    MeshData spot;
    AddGlow(spot, {0, 0, 0}, radius, color);
    return spot;
}

void BuildHeadlight(SceneObject& light, int rarity) {
    const Color color = RarityColor(rarity);
    MeshData glow;
    const auto at = [](glm::vec3 place, glm::vec3 size) {
        return glm::scale(glm::translate(glm::mat4(1), lamp + place), size);
    };
    // The glows lie 0.02 apart in depth, so that they don't flicker in one plane.
    glow.Add(Spot(1, Shade(color, 0.5f)), at({0, 0, 0.1f}, {0.95f, 0.95f, 1}));
    glow.Add(Spot(1, Color(1)), at({0, 0, 0.12f}, {0.26f, 0.26f, 1}));
    glow.Add(Spot(1, Shade(color, 0.8f)), at({0, 0, 0.14f}, {rarity == 3 ? 3.2f : 2.2f, 0.07f, 1}));
    // The highest rarity also gets an upright streak, which makes a cross with the longer flat
    // one.
    if (rarity == 3) glow.Add(Spot(1, Shade(color, 0.8f)), at({0, 0, 0.14f}, {0.07f, 2, 1}));
    // The light on the road in front of the bike
    glow.Add(Spot(1, Shade(color, 0.4f)),
             glm::scale(glm::rotate(glm::translate(glm::mat4(1), {0, 0.05f, 2.3f}), glm::half_pi<float>(),
                                    {1, 0, 0}),
                        {0.9f, 2, 1}));
    Glow(light, "Glow", std::move(glow));
    // A real light beside the painted glow, placed 1 further ahead so that it shines on what is in
    // front of the bike.
    auto& shine = light.AddChild("Shine").Add<Light>();
    shine.transform().SetLocalPosition(lamp + glm::vec3(0, 0.3f, 1));
    shine.range = 5;
    shine.color = color;
    shine.intensity = 1.2f;
}

}

Color RarityColor(int rarity) {
    constexpr const char* colors[] = {"#6FB4FF", "#FFB83D", "#D25CFF"};
    // Clamped first, so 0 gives the first colour and 7 the third.
    return ParseColor(colors[size_t(std::clamp(rarity, 1, 3) - 1)]);
}

void AddRarityLights(SceneObject& shot, SceneObject& place, void (*build)(SceneObject& light, int rarity)) {
    auto& lights = place.Add<GachaBikeLight>();
    // Created by the first bike of a shot and shared by the later ones.
    shot.GetOrAdd<GachaBikeLightGroup>()._bike_light_array.push_back(&lights);
    for (int rarity = 1; rarity <= 3; ++rarity) {
        SceneObject& light = place.AddChild("Light");
        // The list is filled in order, so the light for rarity 1 has index 0. Each is built
        // completely and then switched off.
        build(light, rarity);
        light.SetActive(false);
        lights._rarity_light_list.push_back({{&light}});
    }
}

SceneObject& Bike(SceneObject& shot, SceneObject& parent, int number, glm::vec3 place, float direction) {
    SceneObject& bike = parent.AddChild("Bike");
    bike.transform.SetLocalPosition(place);
    bike.transform.SetLocalRotation(FromDegrees({0, direction, 0}));
    auto& look = bike.Add<MeshRenderer>();
    // Five colours repeat: bikes 2 and 7 share one mesh, but each has a material of its own.
    look.mesh = KeptBike(number % 5);
    look.materials = {std::make_shared<Material>(Color(1.2f, 1.2f, 1.2f, 1))};
    AddRarityLights(shot, bike.AddChild("Headlight"), &BuildHeadlight);
    return bike;
}

SceneObject& Headlight(SceneObject& bike, int rarity) {
    SceneObject& light = bike.AddChild("Light");
    BuildHeadlight(light, rarity);
    return light;
}

}
