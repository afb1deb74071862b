/*
 * Builds a flag and a ship as single meshes from painted boxes, rods, prisms and spheres, and sets
 * up evening light as a small tree of scene objects. The mesh builders touch no scene: they return
 * the mesh, and the caller decides where it goes. The light is added under its parent at once,
 * with sky, sun and skylight below one object, so that a caller can switch them together.
 */
#include "content/adventure/Things.h"
#include "content/field/FieldForms.h"
#include "engine/physics/Physics.h"
#include "engine/render/Effects.h"
#include "engine/render/Light.h"
#include "engine/render/Renderer.h"
#include "game/adventure/player/DemoChangeLighting.h"

#include <glm/ext/matrix_transform.hpp>

using namespace solvane;

static const Color black = ParseColor("#26262E"), white = ParseColor("#F4F1EA");

MeshData parts::BlackFlag(float pole) {
    MeshData flag;
    AddRod(flag, {0, 0, 0}, {0, pole, 0}, 0.025f * pole, ParseColor("#C99A66"));
    // All sizes follow from the pole. For a pole of 2 m, the cloth is 0.6 m high at the pole and 1
    // m long, because the turn below lays the prism's y axis along +x.
    const glm::vec3 cloth = glm::vec3(0.3f, 0.5f, 0.02f) * pole;
    // The cloth is a triangle that points to the side.
    const glm::mat4 aside = glm::rotate(glm::translate(glm::mat4(1), {cloth.y / 2, pole - cloth.x / 2, 0}),
                                        -glm::half_pi<float>(), {0, 0, 1});
    flag.Add(forms::Prism(cloth).Painted(black), aside);
    // The emblem: three white discs, which are larger towards the pole.
    for (const auto& [x, size] : {std::pair(0.31f, 0.014f), {0.22f, 0.027f}, {0.1f, 0.046f}})
        flag.Add(
            forms::Sphere(pole, 12).Painted(white),
            glm::scale(glm::translate(glm::mat4(1), glm::vec3(x, 0.85f, 0) * pole), {size, size, 0.014f}));
    return flag;
}

MeshData parts::BlackShip() {
    constexpr glm::vec3 hull = {7, 4, 26};
    const Color wood = ParseColor("#4A3428"), rail = ParseColor("#B98A55");
    MeshData ship;
    // Adds a layer whose underside is at the height `from`: a box with a wedge in front as the
    // bow. For the hull, the bow takes 7.7 of 26 m, so the box ends at z = 5.3 and the wedge at
    // 13.
    const auto add = [&](glm::vec3 size, float from, Color color) {
        const float bow = size.x * 1.1f;
        AddBox(ship, {size.x, size.y, size.z - bow}, {0, from, -bow / 2}, color);
        const glm::mat4 wedge =
            glm::rotate(glm::translate(glm::mat4(1), {0, from + size.y / 2, (size.z - bow) / 2}),
                        glm::half_pi<float>(), {1, 0, 0});
        ship.Add(forms::Prism({size.x, bow, size.y}).Painted(color), wedge);
    };
    add(hull, -0.5f, wood);
    add({hull.x + 0.3f, 0.3f, hull.z + 0.3f}, hull.y - 0.5f, rail);
    AddBox(ship, {6, 2.6f, 5}, {0, hull.y - 0.4f, -10}, wood);
    for (const auto& [z, height] : {std::pair(-5.0f, 15.0f), {5.0f, 13.0f}}) {
        AddRod(ship, {0, hull.y - 0.5f, z}, {0, hull.y + height, z}, 0.4f, rail);
        // Each mast has two sails, which are curved by the wind.
        for (int sail = 0; sail < 2; ++sail) {
            // On the mast with height 15, the lower sail reaches from 5.5 to 12.4 m and the upper
            // one from 13.3 to 18.7 m, just below the mast's top at 19 m.
            const float width = 11 - 3.5f * float(sail), tall = height * (0.46f - 0.1f * float(sail)),
                        foot = hull.y + height * (0.1f + 0.52f * float(sail));
            AddRod(ship, {-width / 2, foot + tall, z}, {width / 2, foot + tall, z}, 0.25f, rail);
            constexpr int strips = 6;
            for (int strip = 0; strip < strips; ++strip) {
                const float up = (float(strip) + 0.5f) / strips;
                // The offset in z is largest halfway up, about 1.2 m towards the bow. The extra
                // 0.02 m lets neighbouring strips overlap in height, so that no slit shows from
                // the front.
                AddBox(ship, {width * (1.08f - 0.14f * up), tall / strips + 0.02f, 0.15f},
                       {0, foot + tall * float(strip) / strips, z + 5 * up * (1 - up)}, black);
            }
        }
    }
    return ship;
}

// A sky in evening colours, which hides the field's own sky.
static void AddEveningSky(SceneObject& light) {
    // Large enough for the field's hills, which must be inside the dome.
    constexpr float radius = 415;
    // The camera is inside the dome, so its inner side must be drawn too. Without lighting, the
    // gradient keeps its colours wherever the sun stands.
    const auto material = std::make_shared<Material>(Color(1));
    material->lit = false;
    material->doubleSided = true;
    auto& sky = light.AddChild("Sky").Add<MeshRenderer>();
    sky.Set(parts::SkyDome(radius, ParseColor("#FFC896"), ParseColor("#8F72B4")), material);
    sky.castsShadow = false;
}

SceneObject& parts::EveningLight(SceneObject& parent) {
    SceneObject& light = parent.AddChild("Evening");
    light.Add<EffectsVolume>().profile = std::make_shared<EffectsProfile>(
        EffectsProfile{.colorAdjustments = ColorAdjustments{.colorFilter = {1, 0.92f, 0.82f, 1}}});
    AddEveningSky(light);
    // A low sun, which replaces the field's own.
    SceneObject& sun = light.AddChild("Sun");
    sun.transform.SetRotation(LookRotation({0.5f, -0.22f, 0.83f}));
    auto& shine = sun.Add<Light>();
    shine.color = ParseColor("#FFCC9C");
    shine.intensity = 0.6f;
    shine.layers = ~Layers::Mask({"MenuLighting"});
    sun.Add<DemoChangeLighting>()._Light = &shine;
    // Soft light from above, so that battles aren't too dark.
    SceneObject& sky = light.AddChild("Skylight");
    sky.transform.SetRotation(LookRotation({0.2f, -1, 0.3f}));
    auto& soft = sky.Add<Light>();
    soft.color = ParseColor("#FFD9CC");
    soft.intensity = 0.35f;
    // The same mask as the sun's, so that neither light reaches the layer "MenuLighting".
    soft.layers = shine.layers;
    soft.castsShadow = false;
    return light;
}
