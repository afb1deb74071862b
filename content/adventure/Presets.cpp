#include "content/field/FieldForms.h"
#include "engine/render/Effects.h"
#include "engine/render/Light.h"
#include "engine/render/Particles.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Build.h"
#include "game/adventure/engine/AdventureCharacter.h"
#include "game/adventure/engine/AdventureLookatControl.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/adventure/player/AdvCharacterEyesInfo.h"
#include "game/adventure/player/DemoChangeLighting.h"

#include <glm/ext/matrix_transform.hpp>

using namespace solvane;

namespace {

struct Figure {
    int another_character_id, costume_id;
    // How high they are.
    float eyes;
};

// Each waits in the wings until a block calls him; his number is his place in the list.
void Cast(AdventurePresetItemGroup& preset, std::initializer_list<Figure> figures) {
    for (const auto& [id, costume_id, eyes] : figures) {
        SceneObject& figure = preset.object().AddChild(fmt::format("Character{}", id));
        auto& character = figure.Add<AdventureCharacter>();
        character.another_character_id = id;
        character.costume_id = costume_id;
        figure.Add<AdventureLookatControl>().SetEnabled(false);
        figure.Add<AdvCharacterEyesInfo>();
        figure.SetActive(false);
        preset.charaItemGroup.emplace_back(&figure);
        // Where others look.
        SceneObject& face = figure.AddChild("Face");
        face.transform.SetLocalPosition({0, eyes, 0.05f});
        preset.LookAtGroup.emplace_back(&face);
    }
}

// Switched on by sequences, which know it by its place in the list.
SceneObject& AddLight(AdventurePresetItemGroup& preset, const char* name, ColorAdjustments look) {
    SceneObject& object = preset.object().AddChild(name);
    object.Add<EffectsVolume>().profile =
        std::make_shared<EffectsProfile>(EffectsProfile{.colorAdjustments = look});
    object.SetActive(false);
    preset.volumeItemGroup.emplace_back(&object);
    return object;
}

// Hides the field's own, and looks through the light as well.
void AddSky(SceneObject& light, Color horizon, Color top) {
    // Beyond the hills.
    constexpr float radius = 415;
    const auto material = std::make_shared<Material>(Color(1));
    material->lit = false;
    material->doubleSided = true;
    auto& sky = light.AddChild("Sky").Add<MeshRenderer>();
    sky.Set(parts::SkyDome(radius, horizon, top), material);
    sky.castsShadow = false;
}

// Stands low, and takes the place of the field's as long as the story lasts.
void AddSun(SceneObject& light, glm::vec3 towards, Color color) {
    SceneObject& sun = light.AddChild("Sun");
    sun.transform.SetRotation(LookRotation(-towards));
    auto& shine = sun.Add<Light>();
    shine.color = color;
    shine.intensity = 0.7f;
    sun.Add<DemoChangeLighting>()._Light = &shine;
}

void AddPoint(AdventurePresetItemGroup& preset, const char* name, glm::vec3 place) {
    SceneObject& point = preset.object().AddChild(name);
    point.transform.SetLocalPosition(place);
    preset.pointItemGroup.emplace_back(&point);
}

void AddPetals(AdventurePresetItemGroup& preset) {
    SceneObject& object = preset.object().AddChild("Petals");
    object.transform.SetRotation(LookRotation({-0.4f, -1, 0}));
    auto& petals = object.Add<ParticleSystem>();
    petals.loop = true;
    petals.shape = ParticleSystem::Shape::Ball;
    petals.radius = 2.4f;
    petals.rate = 16;
    petals.lifetime = {3, 5};
    petals.speed = {0.2f, 0.5f};
    petals.size = {0.025f, 0.06f};
    petals.colorOverLifetime = {{{{1, 0.78f, 0.86f}, 0}}, {{0, 0}, {0.9f, 0.2f}, {0, 1}}};
    object.SetActive(false);
    preset.frontEffectItemGroup.emplace_back(&object);
}

// Rains over the whole picture.
void AddConfetti(AdventurePresetItemGroup& preset) {
    SceneObject& mark = preset.object().AddChild("Confetti");
    // Each in places of its own.
    for (const auto& [color, turn] :
         {std::pair("#F2545B", 0.0f), {"#FFC93C", 80.0f}, {"#3FA7D6", 170.0f}, {"#59CD90", 260.0f}}) {
        SceneObject& object = mark.AddChild("Paper");
        object.transform.SetLocalRotation(FromDegrees({85, 0, turn}));
        auto& paper = object.Add<ParticleSystem>();
        paper.loop = true;
        paper.shape = ParticleSystem::Shape::Ball;
        paper.radius = 1.4f;
        paper.burst = 14;
        paper.rate = 9;
        paper.lifetime = {3, 4};
        paper.speed = {0.3f, 0.8f};
        paper.size = {0.02f, 0.05f};
        paper.colorOverLifetime = {{{ParseColor(color), 0}}, {{1, 0}, {1, 0.8f}, {0, 1}}};
    }
    mark.SetActive(false);
    preset.objectModelGroup.emplace_back(&mark);
}

// Hangs over somebody for a moment.
void AddMark(AdventurePresetItemGroup& preset, const char* text, Color color) {
    SceneObject& mark = preset.object().AddChild("Mark");
    mark.Add<Rect>().Fill();
    auto& sign =
        ui::Text(mark, "Sign", text,
                 {.size = 190, .color = color, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    sign.outline = 10;
    sign.outlineColor = {1, 1, 1, 1};
    Rect::Of(sign.object())->size = {240, 240};
    mark.SetActive(false);
    preset.objectModelGroup.emplace_back(&mark);
}

}

// What somebody holds: the preset lists it at his own place. It is turned as he is when he gets it, and keeps
// to his right hand from then on.
void AddThing(AdventurePresetItemGroup& preset, const char* name, const MeshData& form, float direction) {
    SceneObject& thing = preset.object().AddChild(name);
    // Nobody sees it before.
    thing.transform.SetLocalPosition({0, -100, 0});
    thing.transform.SetLocalRotation(FromDegrees({0, direction, 0}));
    MeshData held;
    held.Add(form, glm::vec3(-0.07f, 0.03f, 0.07f));
    thing.Add<MeshRenderer>().Set(std::move(held), std::make_shared<Material>(Color(1)));
    preset.objectModelGroup.emplace_back(&thing);
}

// For a birthday.
MeshData Bread() {
    MeshData bread;
    const auto ball = [&](glm::vec3 place, glm::vec3 size, const char* color) {
        bread.Add(forms::Sphere(1, 14).Painted(ParseColor(color)),
                  glm::scale(glm::translate(glm::mat4(1), place), size));
    };
    ball({0, 0, 0.022f}, {0.125f, 0.036f, 0.03f}, "#C4803F");
    ball({0, 0, -0.022f}, {0.125f, 0.036f, 0.03f}, "#C4803F");
    ball({0, 0.014f, 0}, {0.112f, 0.032f, 0.022f}, "#7A4A24");
    for (int noodle = -4; noodle <= 4; ++noodle)
        ball({0.023f * float(noodle), 0.036f, 0.006f * float(noodle % 2)}, {0.02f, 0.01f, 0.012f}, "#9C6532");
    ball({0.05f, 0.046f, 0}, {0.016f, 0.007f, 0.01f}, "#D9304A");
    parts::AddRod(bread, {0, 0.03f, 0}, {0, 0.13f, 0}, 0.012f, ParseColor("#F7F3E8"));
    ball({0, 0.147f, 0}, {0.009f, 0.018f, 0.009f}, "#FFB52E");
    return bread;
}

// With a clover of four leaves.
MeshData Bookmark() {
    MeshData mark;
    parts::AddBox(mark, {0.075f, 0.19f, 0.004f}, {0, 0, 0}, ParseColor("#FFF8E4"));
    for (float x : {-0.013f, 0.013f})
        for (float y : {0.097f, 0.123f})
            mark.Add(forms::Sphere(0.014f, 10).Painted(ParseColor("#3E9B4E")), glm::vec3(x, y, 0));
    parts::AddRod(mark, {0, 0.06f, 0}, {0, 0.1f, 0}, 0.006f, ParseColor("#3E9B4E"));
    parts::AddRod(mark, {0, 0.19f, 0}, {0.02f, 0.24f, 0}, 0.007f, ParseColor("#D9475A"));
    return mark;
}

// It lies open, and shows its cover to others.
MeshData Book() {
    MeshData book;
    for (float side : {-1.0f, 1.0f}) {
        const glm::mat4 half =
            glm::rotate(glm::rotate(glm::mat4(1), 0.5f, {1, 0, 0}), 0.2f * side, {0, 0, 1});
        const auto add = [&](glm::vec3 size, float up, const char* color) {
            book.Add(forms::Box(size).Painted(ParseColor(color)),
                     glm::translate(half, {side * size.x / 2, up, 0}));
        };
        add({0.135f, 0.006f, 0.19f}, 0, "#2E6FA8");
        add({0.125f, 0.014f, 0.176f}, 0.01f, "#F7F1E0");
    }
    return book;
}

// Those who live in the town, as `CAST` in make.py has them.
static const AuthoredTemplate town("adventure/Preset_Town", [](SceneObject& root) {
    auto& preset = root.Add<AdventurePresetItemGroup>();
    Cast(preset, {{101, 0, 1.42f}, {201, 0, 1.56f}, {301, 0, 1.38f}, {401, 0, 1.4f}, {503, 503, 1.68f}});
    SceneObject& evening = AddLight(
        preset, "Evening", {.postExposure = -0.25f, .colorFilter = {1, 0.74f, 0.52f, 1}, .saturation = 10});
    AddSky(evening, ParseColor("#FFE2C0"), ParseColor("#8E7FE8"));
    AddSun(evening, {-0.5f, 0.22f, -0.83f}, ParseColor("#FFD9B0"));
    // As `PLACES` in make.py has them.
    AddPoint(preset, "Torii", {1.5f, 0, 64});
    AddPetals(preset);
    AddMark(preset, "！", theme.danger);
    AddThing(preset, "Bread", Bread(), -100);
    AddThing(preset, "Bookmark", Bookmark(), 160);
    AddThing(preset, "Book", Book(), 180);
    // The leader holds nothing.
    preset.objectModelGroup.emplace_back();
    AddConfetti(preset);
});
