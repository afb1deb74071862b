/*
 * Times how long it takes to draw a small town square, both with different crowd sizes and sample
 * counts and with post-processing effects and a fountain of particles. OpenTown builds the scene
 * from simple painted forms: AddTown makes the buildings and AddCharacter the people. Each
 * benchmark creates its engine first, opens the town, adjusts the settings and then calls
 * StepAndDraw once per iteration. These steps share the open scene named "town", its camera and
 * the global RenderSettings. A picture is saved after the timed loop, so writing it doesn't count.
 */
#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/Effects.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/Light.h"
#include "engine/render/Particles.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Build.h"

#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

using namespace engine;

namespace {

Color Paint(std::string_view text) { return ParseColor(text); }

// Adds a house that stands on the ground at the given point. Forms are placed by their centre, so
// each one is raised by half its height. The front with the windows and the door is at -z, where
// OpenTown puts the camera.
void AddHouse(MeshData& town, glm::vec3 at, glm::vec3 size, Color wall, Color roof) {
    town.Add(forms::Box(size).Painted(wall), at + glm::vec3(0, size.y / 2, 0));
    // The roof is 0.45 wall heights tall, so its centre belongs at 1 + 0.45 / 2 = 1.225 wall
    // heights. For walls of 4.5, the roof is centred at 5.5125 and its lower edge rests on the
    // walls at 4.5. Change both factors together.
    town.Add(forms::Prism({size.x + 0.8f, size.y * 0.45f, size.z + 0.8f}).Painted(roof),
             at + glm::vec3(0, size.y * 1.225f, 0));
    for (float x : {-0.28f, 0.28f})
        town.Add(forms::Box({0.9f, 1.1f, 0.1f}).Painted(Paint("#F6E3B0")),
                 at + glm::vec3(x * size.x, size.y * 0.62f, -size.z / 2));
    town.Add(forms::Box({1.1f, 2, 0.1f}).Painted(Paint("#6B4A3A")), at + glm::vec3(0, 1, -size.z / 2));
}

void AddTown(Scene& scene) {
    // The whole town goes into one mesh with one material, so it needs a single renderer. The
    // colours therefore have to be painted into the forms.
    MeshData town;
    town.Add(forms::Plane({80, 80}).Painted(Paint("#C9BBA4")));
    town.Add(forms::Cylinder(7, 0.1f, 48).Painted(Paint("#DCCFB8")), {0, 0.05f, 6});
    // The fountain's basin reaches from 0 to 0.7. The water disc is 0.1 thick and centred at 0.7,
    // so its surface lies 0.05 above the rim instead of flickering in the same plane.
    town.Add(forms::Cylinder(2.2f, 0.7f, 24).Painted(Paint("#A9AEB8")), {0, 0.35f, 6});
    town.Add(forms::Cylinder(1.9f, 0.1f, 24).Painted(Paint("#6FB3D9")), {0, 0.7f, 6});
    town.Add(forms::Cylinder(0.35f, 2.2f, 12, 0.2f).Painted(Paint("#A9AEB8")), {0, 1.1f, 6});
    AddHouse(town, {-10, 0, 12}, {6, 4.5f, 5}, Paint("#E9DCC8"), Paint("#B4574A"));
    AddHouse(town, {-2.5f, 0, 17}, {7, 5.5f, 5}, Paint("#DDE3E8"), Paint("#4A6A8C"));
    AddHouse(town, {6, 0, 16}, {6, 4, 5}, Paint("#EFD9B4"), Paint("#8C5A44"));
    AddHouse(town, {13, 0, 11}, {6, 5, 6}, Paint("#E4E0D6"), Paint("#5E7F5A"));
    for (glm::vec3 tree : {glm::vec3(-6, 0, 8), {7.5f, 0, 9}, {-13, 0, 5}, {12, 0, 3}}) {
        town.Add(forms::Cylinder(0.2f, 1.6f, 8).Painted(Paint("#7A5A44")), tree + glm::vec3(0, 0.8f, 0));
        town.Add(forms::Sphere(1.2f, 12).Painted(Paint("#7FA86B")), tree + glm::vec3(0, 2.4f, 0));
    }
    scene.Add("Town").Add<MeshRenderer>().Set(std::move(town), std::make_shared<Material>());
}

// Adds a character with a renderer each for body, head, hair and both arms. The hair moves with the head's
// bone.
void AddCharacter(Scene& scene, glm::vec3 at, float turn, Color coat) {
    // The position of a name in this array is its bone number, and the places follow the same
    // order.
    static const std::array<std::string, 4> names = {"hips", "head", "left", "right"};
    static const std::array<glm::vec3, 4> places = {
        {{0, 0.75f, 0}, {0, 1.45f, 0}, {-0.34f, 1.15f, 0}, {0.34f, 1.15f, 0}}};
    SceneObject& root = scene.Add("Character");
    root.transform.SetLocalPosition(at);
    root.transform.SetLocalRotation(glm::angleAxis(glm::radians(turn), glm::vec3(0, 1, 0)));
    for (size_t i = 0; i < names.size(); ++i)
        root.AddChild(names[i]).transform.SetLocalPosition(places[i]);
    // The meshes are made in the first call and shared by all characters. Only the materials,
    // transforms and renderers are made for each one.
    static const std::vector<std::shared_ptr<const Mesh>> parts = [] {
        std::vector<std::shared_ptr<const Mesh>> made;
        // Binds a whole form to one bone. The mesh still lists all four bones in the order of the
        // names, so that the bone number is a valid index. With the identity as bind pose, the
        // vertices are relative to their bone: a point at height 0.1 on the head ends up at 1.45 +
        // 0.1 = 1.55.
        auto add = [&](MeshData form, int bone) {
            MeshData part;
            part.Add(std::move(form).BoundTo(bone));
            for (size_t i = 0; i < names.size(); ++i)
                part.bones.push_back({names[i], glm::mat4(1)});
            made.push_back(std::make_shared<Mesh>(std::move(part)));
        };
        add(forms::Capsule(0.28f, 1.3f, 12), 0);
        MeshData head;
        head.Add(forms::Sphere(0.27f, 12).Painted(Paint("#F1CDB0")), {0, 0.1f, 0});
        // The eyes are on the +z side, so a character turned by 180 degrees faces the camera.
        for (float x : {-0.1f, 0.1f})
            head.Add(forms::Sphere(0.035f, 6).Painted(Paint("#2A2E3A")), {x, 0.12f, 0.25f});
        add(std::move(head), 1);
        MeshData hair;
        hair.Add(forms::Sphere(0.3f, 12), {0, 0.16f, -0.05f});
        add(std::move(hair), 1);
        add(forms::Capsule(0.08f, 0.7f, 6), 2);
        add(forms::Capsule(0.08f, 0.7f, 6), 3);
        return made;
    }();
    auto cloth = std::make_shared<Material>(coat), skin = std::make_shared<Material>(),
         hair = std::make_shared<Material>(Paint("#4B3A36"));
    for (size_t i = 0; i < parts.size(); ++i) {
        auto& part = root.AddChild("Part").Add<SkinnedMeshRenderer>();
        part.SetMesh(parts[i]);
        // Here the index is that of the part, not of the bone: 0 is the body, 1 the head, 2 the
        // hair, and 3 and 4 are the arms. The head has painted colours, so its material gets none.
        part.materials = {i == 1 ? skin : i == 2 ? hair : cloth};
        part.BindTo(root);
    }
}

void OpenTown(int characters) {
    Scene& scene = Scene::Open("town");
    AddTown(scene);
    static constexpr std::array coats = {"#4C7FB8", "#C25B56", "#5F9A6C", "#C99A4B"};
    // Up to three characters stand in a loose group at x = -1.9, -0.2 and 1.5, turned by 155, 180
    // and 205 degrees. Larger crowds form rows of 20, so 200 characters fill ten rows from z = -1
    // to 9.8, and the coats repeat after four.
    if (characters <= 3)
        for (int i = 0; i < characters; ++i)
            AddCharacter(scene, {float(i) * 1.7f - 1.9f, 0, float(i % 2)}, 180 + float(i - 1) * 25,
                         Paint(coats[size_t(i)]));
    else
        for (int i = 0; i < characters; ++i)
            AddCharacter(scene, {float(i % 20) - 10, 0, float(i / 20) * 1.2f - 1}, 180,
                         Paint(coats[size_t(i) % 4]));
    auto& sun = scene.Add("Sun").Add<Light>();
    sun.color = Paint("#FFE9C8");
    sun.intensity = 0.75f;
    sun.transform().LookAt({0.6f, -1, 0.7f});
    auto& camera = scene.Add("Camera").Add<Camera>();
    camera.fieldOfView = 45;
    camera.background = Paint("#A9C8E6");
    camera.transform().SetLocalPosition({1.5f, 3, -8});
    camera.transform().LookAt({0, 1.4f, 3});
    // Fog in the background's colour lets distant surfaces fade into it.
    RenderSettings::Get().fog = camera.background;
    RenderSettings::Get().fogStart = 25;
    RenderSettings::Get().fogEnd = 90;
    Canvas& screen = ui::Screen(scene, "Hud");
    auto& bar = ui::Panel(screen, "Quest", {620, 130});
    bar.rect().Place({{32, 32}, {620, 130}});
    auto& rows = ui::Column(bar, "Rows", {.padding = 24});
    ui::Text(rows, "Title", "広場で話を聞く", {.weight = FontWeight::Bold});
}

// Runs a frame, and waits until the frame is drawn. Turns the camera in every frame, because an unchanged
// scene wouldn't be drawn again.
void StepAndDraw(Engine& engine) {
    // The target swings between x = -2 and 2, about once in 6.3 seconds. This needs an open scene
    // with a camera.
    FindAll<Camera>()[0]->transform().LookAt({2 * std::sin(Time::Now()), 1.4f, 3});
    engine.Step();
    GraphicsDevice::Screen();
    // OpenGL may return before its commands are carried out. Without this call, the loop could
    // time little more than queuing them.
    glFinish();
}

}

// Measures drawing a town square with characters and a line of interface text, without a window.
static void DrawTown(benchmark::State& state) {
    // The library may call this function several times to find a suitable number of iterations.
    // Each call builds its own engine and town outside the timed loop, and overwrites the picture
    // of the same arguments.
    Engine engine({.pictures = true, .size = {1280, 720}});
    OpenTown(int(state.range(0)));
    RenderSettings::Get().samples = int(state.range(1));
    for (auto _ : state) {
        StepAndDraw(engine);
    }
    GraphicsDevice::SavePng(fmt::format("build/town-{}-{}.png", state.range(0), state.range(1)));
}
static void DrawTownWithEffects(benchmark::State& state) {
    Engine engine({.pictures = true, .size = {1280, 720}});
    OpenTown(3);
    // The name must be the one that OpenTown gives the scene, as the result is dereferenced
    // without a check.
    Scene& scene = *Scene::FindOpen("town");
    FindAll<Camera>()[0]->postProcessing = true;
    auto& volume = scene.Add("Volume").Add<EffectsVolume>();
    volume.profile = std::make_shared<EffectsProfile>();
    volume.profile->bloom = {.threshold = 0.85f, .intensity = 0.6f};
    // The characters stand roughly 8 to 10 units from the camera, so the focus is on them.
    volume.profile->depthOfField = {.focusDistance = 9, .aperture = 2, .focalLength = 80};
    volume.profile->vignette = {.intensity = 0.35f};
    volume.profile->colorAdjustments = {.saturation = 10};
    auto& water = scene.Add("Water").Add<ParticleSystem>();
    // The water starts at the top of the fountain's column, which is 2.2 high, and the target
    // straight above turns the emitter upwards.
    water.transform().SetLocalPosition({0, 2.2f, 6});
    water.transform().LookAt({0, 9, 6});
    water.loop = true;
    water.rate = 150;
    water.speed = {2.5f, 3.5f};
    water.gravity = 1;
    water.size = {0.05f, 0.12f};
    water.colorOverLifetime = Gradient::Between({0.9f, 0.97f, 1, 0.9f}, {0.6f, 0.8f, 1, 0});
    for (auto _ : state) {
        StepAndDraw(engine);
    }
    GraphicsDevice::SavePng("build/town-effects.png");
}
BENCHMARK(DrawTownWithEffects)->Unit(benchmark::kMillisecond);
// Gives four runs: 3 and 200 characters, each with 1 and 4 samples.
BENCHMARK(DrawTown)->Unit(benchmark::kMillisecond)->ArgsProduct({{3, 200}, {1, 4}});
