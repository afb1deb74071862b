/*
 * Builds small scenes, lets the engine render them and compares single pixels of the screen or of
 * a camera's target with the expected colours. AddBox and AddCamera set up the scene; often a
 * lambda then steps the engine and reads a pixel, so a change to an object shows in the next
 * check, and each such check also advances the game. In a picture of 80 by 40 pixels, AddCamera's
 * view makes one unit 10 pixels wide, with the origin at (40, 20). A few tests check meshes,
 * conversions of points or the render surfaces without comparing pixels.
 */
#include "engine/core/Random.h"
#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/Effects.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/Light.h"
#include "engine/render/PainterDevice.h"
#include "engine/render/Particles.h"
#include "engine/render/Renderer.h"
#include "engine/render/Trail.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Build.h"

#include <glm/ext/matrix_transform.hpp>

using namespace engine;

namespace {

// Without lighting, the pixels have exactly the given colour, so the tests can compare for
// equality.
std::shared_ptr<Material> Plain(Color color) {
    auto material = std::make_shared<Material>(color);
    material->lit = false;
    return material;
}

// Each box gets its own mesh and material, so changing one box doesn't affect another. It is one
// unit wide: at x = 1.5 it covers the columns 50 to 59.
SceneObject& AddBox(Scene& scene, glm::vec3 position, Color color) {
    SceneObject& object = scene.Add("Box");
    object.transform.SetLocalPosition(position);
    object.Add<MeshRenderer>().Set(forms::Box({1, 1, 1}), Plain(color));
    return object;
}

Camera& AddCamera(Scene& scene) {
    Camera& camera = scene.Add("Camera").Add<Camera>();
    camera.orthographic = true;
    // Half the height of the view: 4 units fill the height of the picture, which is 10 pixels per
    // unit in 40 rows.
    camera.orthographicSize = 2;
    camera.transform().SetLocalPosition({0, 0, -5});
    return camera;
}

constexpr glm::u8vec4 black = {0, 0, 0, 255}, red = {255, 0, 0, 255}, green = {0, 255, 0, 255},
                      blue = {0, 0, 255, 255};

}

TEST_CASE("the triangles and normals of all basic forms face outwards") {
    for (const MeshData& form : {forms::Box({1, 2, 3}), forms::Sphere(2), forms::Capsule(0.5f, 2),
                                 forms::Cylinder(1, 2, 12, 0.5f), forms::Prism({1, 2, 3})}) {
        bool outwards = true;
        for (size_t i = 0; i < form.triangles.size(); i += 3) {
            auto corner = [&](size_t n) { return size_t(form.triangles[i + n]); };
            glm::vec3 a = form.vertices[corner(0)], b = form.vertices[corner(1)],
                      c = form.vertices[corner(2)];
            // The forms surround the origin, so a + b + c, three times the triangle's centre,
            // points outwards. If the corners are in the wrong order, the cross product points
            // inwards and the dot product is negative.
            glm::vec3 normal = glm::cross(b - a, c - a);
            // Some triangles at a pole have no area and a normal of 0, so allow a dot product of 0.
            outwards = outwards && glm::dot(normal, a + b + c) > -1e-5f;
            for (size_t n = 0; n < 3; ++n)
                outwards = outwards && glm::dot(normal, form.normals[corner(n)]) > -1e-5f;
        }
        CHECK(outwards);
    }
}

TEST_CASE("a mesh with inconsistent data is refused") {
    MeshData form = forms::Box({1, 1, 1});
    // No vertex has the index 99.
    form.triangles[0] = 99;
    CHECK_THROWS(Mesh(form));
    // The vertices are bound to bone 0, but the form has no bones.
    CHECK_THROWS(Mesh(forms::Box({1, 1, 1}).BoundTo(0)));
}

TEST_CASE("a camera draws only the objects on its layers, and only inside its viewport") {
    Engine engine({.pictures = true, .size = {80, 40}});
    Scene& scene = Scene::Open("test");
    Camera& camera = AddCamera(scene);
    AddBox(scene, {0, 0, 0}, {1, 0, 0, 1});
    SceneObject& right = AddBox(scene, {1.5f, 0, 0}, {0, 1, 0, 1});
    // Behind the red box, though added later: the nearer box must win.
    AddBox(scene, {0, 0, 1}, {0, 0, 1, 1});
    auto at = [&](int x, int y) {
        engine.Step();
        return GraphicsDevice::ReadScreen().At(x, y);
    };
    CHECK(at(40, 20) == red);
    CHECK(at(55, 20) == green);
    CHECK(at(55, 12) == black);

    right.layer = 3;
    // All layers except layer 3: each bit stands for one layer.
    camera.layers = ~(1u << 3);
    CHECK(at(55, 20) == black);
    Camera& overlay = AddCamera(scene);
    overlay.renderType = Camera::RenderType::Overlay;
    overlay.layers = 1u << 3;
    overlay.clear = Camera::Clear::Nothing;
    // An overlay camera draws nothing until it is in another camera's stack.
    CHECK(at(55, 20) == black);
    camera.stack = {&overlay};
    CHECK(at(55, 20) == green);
    // Overlay cameras draw over everything of the main camera, also over nearer objects.
    right.transform.SetLocalPosition({0, 0, 3});
    CHECK(at(40, 20) == green);
    CHECK(at(51, 20) == black);

    // An overlay camera can also draw into a part of the picture, with its own background.
    overlay.clear = Camera::Clear::Color;
    overlay.background = {1, 0, 0, 1};
    // The viewport is given in fractions of the picture. The right half covers the columns 40 to
    // 79, so the green box in the middle of the view moves to x = 60.
    overlay.viewport = {0.5f, 0, 0.5f, 1};
    CHECK(at(60, 20) == green);
    CHECK(at(79, 1) == red);
    CHECK(at(10, 1) == black);
    overlay.clear = Camera::Clear::Nothing;
    overlay.viewport = {0, 0, 1, 1};

    right.Get<MeshRenderer>()->renderingLayers = 0;
    // The viewport's y counts from the bottom, the pixels' y from the top. This is the upper left
    // quarter, with its middle at (20, 10).
    camera.viewport = {0, 0.5f, 0.5f, 0.5f};
    CHECK(at(40, 20) == black);
    CHECK(at(20, 10) == red);

    camera.viewport = {0, 0, 1, 1};
    // The camera now draws into the target instead of the screen. With 20 rows for 4 units, the
    // red box is still in the middle, at (10, 10).
    camera.target = Picture::Target({20, 20});
    camera.background = {1, 1, 1, 0.5f};
    engine.Step();
    CHECK(camera.target->Read().At(10, 10) == red);
    CHECK(at(40, 20) == black);
    // The target stores colours multiplied by their alpha: white with an alpha of 0.5 becomes 128
    // in all four channels.
    CHECK(camera.target->Read().At(1, 1) == glm::u8vec4(128, 128, 128, 128));
    // The overlay camera in the stack follows the main camera into the target.
    right.Get<MeshRenderer>()->renderingLayers = 1;
    CHECK(at(40, 20) == black);
    CHECK(camera.target->Read().At(10, 10) == green);
}

TEST_CASE("a camera's picture always shows the latest changes in the scene") {
    Engine engine({.pictures = true, .size = {80, 40}});
    Scene& scene = Scene::Open("test");
    AddCamera(scene);
    Camera& mirror = AddCamera(scene);
    mirror.target = Picture::Target({80, 40});
    Canvas& canvas = ui::Screen(scene, "Interface");
    Image& shown = ui::Fill(canvas, "Mirror", Color(1));
    shown.sprite = {mirror.target};
    // Leaves the pixel (40, 20) to the main camera. The box is seen a second time at (62, 20),
    // through the mirror's picture.
    Rect::Of(shown.object())->Fill(1200, 0, 0, 0);
    Image& menu = ui::Fill(canvas, "Menu", {0, 0, 1, 1});
    menu.SetEnabled(false);
    SceneObject& box = AddBox(scene, {0, 0, 0}, {1, 0, 0, 1});
    const auto shows = [&](glm::u8vec4 color) {
        bool is_so = true;
        // The scene doesn't change after the first frame, so a camera may reuse the image that it has
        // rendered. The pixels must stay the same.
        for (int frame = 0; frame < 4; ++frame) {
            engine.Step();
            const Pixels pixels = GraphicsDevice::ReadScreen();
            is_so = is_so && pixels.At(40, 20) == color && pixels.At(62, 20) == color;
        }
        return is_so;
    };
    CHECK(shows(red));
    box.Get<MeshRenderer>()->OwnMaterial().SetColor("_Color", {0, 1, 0, 1});
    CHECK(shows(green));
    menu.SetEnabled(true);
    CHECK(shows(blue));
    // The box leaves the view while the menu covers both pixels. The change must not be lost when
    // the menu disappears.
    box.transform.SetLocalPosition({9, 0, 0});
    CHECK(shows(blue));
    menu.SetEnabled(false);
    CHECK(shows(black));
    box.transform.SetLocalPosition({0, 0, 0});
    CHECK(shows(green));
    // Another camera draws into the mirror's target. The mirror must then draw its own picture again.
    Camera& other = AddCamera(scene);
    other.target = mirror.target;
    other.background = {0, 0, 1, 1};
    // No layers, so this camera only fills the target with its blue background.
    other.layers = 0;
    engine.Step();
    CHECK(GraphicsDevice::ReadScreen().At(62, 20) == blue);
    SceneObject::Remove(&other.object());
    CHECK(shows(green));
    // Let the mirror's camera draw before the main camera. When the box gets a new mesh, the mirror must
    // show the new mesh in the same frame.
    mirror.depth = -1;
    const auto white = Plain(Color(1));
    for (const glm::u8vec4 color : {red, blue}) {
        const auto form = forms::Box({1, 1, 1}).Painted(Color(color) / 255.0f);
        box.Get<MeshRenderer>()->Set(form, white);
        engine.Step();
        CHECK(GraphicsDevice::ReadScreen().At(62, 20) == color);
    }
}

TEST_CASE("an object that is too close to the camera dissolves, whatever the object's scale") {
    Engine engine({.pictures = true, .size = {80, 40}});
    Scene& scene = Scene::Open("test");
    Camera& camera = AddCamera(scene);
    // A tiny value, so that it is the clearance and not the near plane that hides the box.
    camera.nearPlane = 0.01f;
    camera.clearance = 1;
    AddBox(scene, {0, 0, 1}, {0, 1, 0, 1});
    SceneObject& box = AddBox(scene, {0, 0, -3}, {1, 0, 0, 1});
    const auto middle = [&] {
        engine.Step();
        return GraphicsDevice::ReadScreen().At(40, 20);
    };
    CHECK(middle() == red);
    // Move the front of the red box to 0.4 from the camera. Anything nearer than half of `camera.clearance`
    // is invisible, so the camera now shows the green box behind the red box.
    box.transform.SetLocalPosition({0, 0, -4.1f});
    CHECK(middle() == green);
    box.transform.SetLocalScale({0.1f, 0.1f, 0.1f});
    // At a tenth of the size, the front of the box is 0.35 from the camera, still less than half
    // the clearance. The distance counts in the world, not in the box's own scale.
    box.transform.SetLocalPosition({0, 0, -4.6f});
    CHECK(middle() == green);
}

TEST_CASE("if two objects are in the same place, the object that was added later is visible") {
    Engine engine({.pictures = true, .size = {80, 40}});
    Scene& scene = Scene::Open("test");
    AddCamera(scene);
    const std::array meshes = {std::make_shared<const Mesh>(forms::Box({1, 1, 1})),
                               std::make_shared<const Mesh>(forms::Box({1, 1, 1}))};
    for (const size_t first : {0u, 1u}) {
        SceneObject& earlier = AddBox(scene, {0, 0, 0}, {1, 0, 0, 1});
        SceneObject& later = AddBox(scene, {0, 0, 0}, {0, 0, 1, 1});
        // The two rounds swap the meshes, so the result can't depend on the order in which the
        // meshes were created.
        earlier.Get<MeshRenderer>()->mesh = meshes[first];
        later.Get<MeshRenderer>()->mesh = meshes[1 - first];
        engine.Step();
        CHECK(GraphicsDevice::ReadScreen().At(40, 20) == blue);
        SceneObject::Remove(&earlier);
        SceneObject::Remove(&later);
    }
}

TEST_CASE("points are converted from the world to the screen and back") {
    Engine engine({.size = {1280, 720}});
    Camera& camera = Scene::Open("test").Add("Camera").Add<Camera>();
    camera.transform().SetLocalPosition({3, 4, -5});
    camera.transform().LookAt({0, 0, 2});
    glm::vec3 middle = camera.WorldToScreen({0, 0, 2});
    CHECK(glm::distance(glm::vec2(middle), {640, 360}) < 0.01f);
    CHECK(camera.WorldToScreen(glm::vec3(0, 1, 2)).y < 359);
    CHECK(camera
              .WorldToScreen(camera.transform().Position() + camera.transform().Right() +
                             camera.transform().Forward())
              .x > 641);
    // This point is as far behind the camera as (0, 0, 2) is in front: (3, 4, -5) + (3, 4, -7). A
    // negative z marks it as behind.
    CHECK(camera.WorldToScreen({6, 8, -12}).z < 0);
    for (bool orthographic : {false, true}) {
        camera.orthographic = orthographic;
        glm::vec3 point(1.5f, -0.5f, 3);
        glm::vec3 screen = camera.WorldToScreen(point);
        // The z from WorldToScreen holds the depth, which ScreenToWorld needs to find the same
        // point again.
        CHECK(glm::distance(camera.ScreenToWorld(screen), point) < 0.001f);
        Ray ray = camera.ScreenRay(screen);
        // The cross product is zero if the point lies on the line of the ray.
        CHECK(glm::length(glm::cross(point - ray.origin, ray.direction)) < 0.001f);
    }
}

TEST_CASE("bones and blend shapes deform a skinned mesh, and a missing bone has no effect") {
    Engine engine({.pictures = true, .size = {80, 40}});
    Scene& scene = Scene::Open("test");
    AddCamera(scene);
    SceneObject& skeleton = scene.Add("root");
    SceneObject& arm = skeleton.AddChild("arm");
    MeshData form;
    // Binds all vertices to bone 1, the arm, so that the box follows the arm from column 40 to
    // column 20.
    form.Add(forms::Box({1, 1, 1}).BoundTo(1));
    form.bones = {{"root"}, {"arm"}};
    // At full weight, this shape moves every vertex up by one unit.
    form.shapes = {{"wide", std::vector(form.vertices.size(), glm::vec3(0, 1, 0))}};
    auto& skin = scene.Add("Skin").Add<SkinnedMeshRenderer>();
    skin.SetMesh(std::make_shared<Mesh>(form));
    skin.materials = {Plain({1, 0, 0, 1})};
    skin.BindTo(skeleton);
    arm.transform.SetLocalPosition({-2, 0, 0});
    auto at = [&](int x, int y) {
        engine.Step();
        return GraphicsDevice::ReadScreen().At(x, y);
    };
    CHECK(at(20, 20) == red);
    CHECK(at(40, 20) == black);
    CHECK(glm::distance(skin.VertexPosition(0), form.vertices[0] + glm::vec3(-2, 0, 0)) < 0.001f);
    // 100 is the full weight. The box now covers the rows 5 to 14, not the middle row.
    skin.SetBlendShapeWeight(skin.BlendShapeIndex("wide"), 100);
    CHECK(at(20, 8) == red);
    CHECK(at(20, 20) == black);
    skin.SetBlendShapeWeight(0, 0);
    // Without their bone, the vertices stay where the mesh puts them, around the origin.
    skin.bones[1] = nullptr;
    CHECK(at(40, 20) == red);
}

TEST_CASE("objects that share a material can be recoloured separately or together") {
    Engine engine({.pictures = true, .size = {80, 40}});
    Scene& scene = Scene::Open("test");
    AddCamera(scene);
    auto& one = AddBox(scene, {-1, 0, 0}, {1, 0, 0, 1}).GetRequired<MeshRenderer>();
    auto& other = AddBox(scene, {1, 0, 0}, {1, 0, 0, 1}).GetRequired<MeshRenderer>();
    other.materials = one.materials;
    auto look = [&] {
        engine.Step();
        Pixels pixels = GraphicsDevice::ReadScreen();
        return std::pair(pixels.At(30, 20), pixels.At(50, 20));
    };
    // OwnMaterial gives this renderer a material of its own, so the other box stays red.
    one.OwnMaterial().SetColor("_Color", {0, 0, 1, 1});
    CHECK(look() == std::pair(blue, red));
    // Properties take precedence over the material's values, and both boxes share this object, so
    // a change through one reaches both.
    one.properties = other.properties = std::make_shared<Properties>();
    one.properties->SetColor("_Color", {0, 1, 0, 1});
    CHECK(look() == std::pair(green, green));
    one.properties->SetFloat("_Alpha", 0.5f);
    CHECK(std::abs(look().first.g - 128) <= 1);
}

TEST_CASE("a camera's callbacks can change the render scale for that camera alone") {
    Engine engine({.pictures = true, .size = {80, 40}});
    Scene& scene = Scene::Open("test");
    Camera& camera = AddCamera(scene);
    AddBox(scene, {0, 0, 0}, {1, 0, 0, 1});
    RenderSettings::Get().samples = 1;
    // The picture is rendered with 8 by 4 pixels, so the edge of the box between the columns 34
    // and 35 can't be sharp.
    RenderSettings::Get().scale = 0.1f;
    auto isSharp = [&] {
        engine.Step();
        Pixels pixels = GraphicsDevice::ReadScreen();
        return pixels.At(35, 20) == red && pixels.At(34, 20) == black;
    };
    CHECK(!isSharp());
    Camera::BeforeRender().Add(&camera, [&](Camera&) { RenderSettings::Get().scale = 1; });
    Camera::AfterRender().Add(&camera, [&](Camera&) { RenderSettings::Get().scale = 0.1f; });
    CHECK(isSharp());
    CHECK(RenderSettings::Get().scale == 0.1f);
}

TEST_CASE("lights reach only the layers in their masks, and the sun casts shadows") {
    Engine engine({.pictures = true, .size = {80, 40}});
    Scene& scene = Scene::Open("test");
    Camera& camera = AddCamera(scene);
    camera.transform().SetLocalPosition({0, 5, 0});
    camera.transform().SetLocalRotation(glm::angleAxis(glm::radians(90.0f), glm::vec3(1, 0, 0)));
    auto& floor = scene.Add("Floor").Add<MeshRenderer>();
    floor.Set(forms::Plane({20, 20}), std::make_shared<Material>(Color(0.5f, 0.5f, 0.5f, 1)));
    SceneObject& roof = AddBox(scene, {2, 3, 0}, {1, 1, 1, 1});
    roof.layer = 1;
    auto& sun = scene.Add("Sun").Add<Light>();
    // The light moves 1 to the left for every 1.5 down. From the roof at (2, 3), it reaches the
    // floor at x = 0, so the shadow is in the middle of the picture.
    sun.transform().LookAt({-1, -1.5f, 0});
    auto at = [&](int x, int y) {
        engine.Step();
        return int(GraphicsDevice::ReadScreen().At(x, y).r);
    };
    int lit = at(40, 35);
    CHECK(at(40, 20) < lit - 40);
    // At high quality, the shadow map is larger.
    GraphicsDevice::SetQuality(2);
    CHECK(at(40, 20) < lit - 40);
    roof.GetRequired<MeshRenderer>().castsShadow = false;
    CHECK(std::abs(at(40, 20) - lit) < 3);
    // The bit of layer 1, the roof's layer. The floor is on layer 0 and gets no light.
    sun.layers = 2;
    CHECK(at(40, 20) < lit - 40);
    // Both lights shine until RenderSettings names one of them as the sun.
    sun.layers = 1;
    auto& evening = scene.Add("Evening").Add<Light>();
    evening.transform().SetRotation(sun.transform().Rotation());
    // Two lights from the same direction add up.
    CHECK(at(40, 20) > lit + 20);
    RenderSettings::Get().sun = &evening;
    CHECK(std::abs(at(40, 20) - lit) < 3);
}

TEST_CASE("a faded character's parts, and what it holds, don't show through each other") {
    Engine engine({.pictures = true, .size = {80, 40}});
    Scene& scene = Scene::Open("test");
    AddCamera(scene).orthographic = false;
    SceneObject& skeleton = scene.Add("root");
    // The camera sees the red part in front of the blue one.
    for (const auto& [color, depth] : {std::pair(Color(0, 0, 1, 1), 1.0f), {Color(1, 0, 0, 1), 0}}) {
        MeshData form;
        form.Add(forms::Box({1, 1, 0.1f}).BoundTo(0), {0, 0, depth});
        form.bones = {{"root"}};
        auto& part = scene.Add("Part").Add<SkinnedMeshRenderer>();
        part.SetMesh(std::make_shared<Mesh>(std::move(form)));
        part.BindTo(skeleton);
        part.materials = {Plain(color)};
        part.opacity = 0.5f;
    }
    // Half red over black is 128. If the blue part showed through, blue would be about 64 instead
    // of 0.
    const auto check = [&] {
        engine.Step();
        const glm::u8vec4 seen = GraphicsDevice::ReadScreen().At(40, 20);
        CHECK(std::abs(seen.r - 128) < 3);
        CHECK(seen.b == 0);
    };
    check();
    // Beside something solid, the camera keeps the part of its picture that hasn't changed. Change only the
    // red part.
    SceneObject& box = scene.Add("Box");
    box.transform.SetLocalPosition({2, 0, 0});
    box.Add<MeshRenderer>().Set(forms::Box({1, 1, 1}), Plain({0, 1, 0, 1}));
    check();
    FindAll<SkinnedMeshRenderer>().back()->opacity = 0.501f;
    check();
    // The character holds one thing behind its back, and then takes it in front of it.
    SceneObject& hand = skeleton.AddChild("Hand");
    hand.transform.SetLocalPosition({0, 0, 2});
    auto& held = hand.Add<MeshRenderer>();
    held.Set(forms::Box({1, 1, 0.1f}), Plain({0, 0, 1, 1}));
    held.opacity = 0.5f;
    // Makes the held thing fade as a part of the character, so the parts hide it or are hidden by
    // it.
    held.bearer = &skeleton;
    check();
    hand.transform.SetLocalPosition({0, 0, -1});
    // Swap the colours, because the same check expects red in front and blue behind.
    held.materials = {Plain({1, 0, 0, 1})};
    for (const auto& part : FindAll<SkinnedMeshRenderer>())
        part->materials = {Plain({0, 0, 1, 1})};
    check();
}

TEST_CASE("objects keep their colour in bright light, and skinned meshes stay visible in the dark") {
    Engine engine({.pictures = true, .size = {80, 40}});
    Scene& scene = Scene::Open("test");
    AddCamera(scene);
    // Without light from the surroundings, only characterLight and the light added later remain.
    RenderSettings::Get().sky = RenderSettings::Get().ground = {0, 0, 0, 1};
    const auto orange = std::make_shared<Material>(Color(0.8f, 0.4f, 0.2f, 1));
    scene.Add("Box").Add<MeshRenderer>().Set(forms::Box({1, 1, 1}), orange);
    SceneObject& skeleton = scene.Add("root");
    skeleton.transform.SetLocalPosition({2, 0, 0});
    MeshData form;
    form.Add(forms::Box({1, 1, 1}).BoundTo(0));
    form.bones = {{"root"}};
    auto& skin = scene.Add("Skin").Add<SkinnedMeshRenderer>();
    skin.SetMesh(std::make_shared<Mesh>(form));
    skin.materials = {orange};
    skin.BindTo(skeleton);
    const auto at = [&](int x) {
        engine.Step();
        return glm::vec3(GraphicsDevice::ReadScreen().At(x, 20));
    };
    RenderSettings::Get().characterLight = {0.5f, 0.5f, 0.5f, 1};
    // characterLight reaches skinned meshes only, so the plain box is completely black.
    CHECK(at(40) == glm::vec3(0));
    CHECK(at(60).r > 60);
    auto& light = scene.Add("Light").Add<Light>();
    for (const float intensity : {0.5f, 1.5f, 4.0f}) {
        light.intensity = intensity;
        const glm::vec3 seen = at(40);
        CAPTURE(seen.r);
        CHECK(seen.r > 90);
        // The material's ratios are 0.4 / 0.8 and 0.2 / 0.8. Multiplying by 4 and cutting each
        // channel off at 1 would give (1, 1, 0.8), which is no longer orange.
        CHECK(std::abs(seen.g / seen.r - 0.5f) < 0.03f);
        CHECK(std::abs(seen.b / seen.r - 0.25f) < 0.03f);
    }
}

TEST_CASE("a particle system finishes only after the last particle has disappeared") {
    Engine engine({.pictures = true, .size = {80, 40}});
    Scene& scene = Scene::Open("test");
    AddCamera(scene);
    auto& particles = scene.Add("Effect").Add<ParticleSystem>();
    auto& child = particles.object().AddChild("Sparks").Add<ParticleSystem>();
    child.playOnStart = particles.playOnStart = false;
    child.rate = 0;
    particles.rate = 0;
    particles.burst = 3;
    particles.duration = 0.5f;
    // Without speed, the particles stay in the middle, where the pixel is read.
    particles.speed = {0, 0};
    particles.size = {1, 1};
    particles.colorOverLifetime = Gradient::Between({1, 0, 0, 1}, {0, 0, 1, 1});
    int stops = 0;
    particles.stopped.Add(&particles, [&] { ++stops; });
    auto middle = [&](double seconds) {
        engine.Step(seconds);
        return GraphicsDevice::ReadScreen().At(40, 20);
    };
    CHECK(!particles.IsAlive());
    CHECK(middle(0.1) == black);
    particles.Play();
    CHECK(child.IsPlaying());
    CHECK(middle(0.01).r > 240);
    CHECK(particles.Count() == 3);
    particles.Pause();
    // Time doesn't count while the system is paused, so the colour is still that of new particles.
    CHECK(middle(5).r > 240);
    particles.Play();
    // Play after Pause continues and doesn't start another burst.
    CHECK(particles.Count() == 3);
    CHECK(middle(0.9).b > 200);
    // The duration of 0.5 is over, but the particles, 0.91 seconds old, are still visible.
    CHECK(stops == 0);
    CHECK(middle(0.2) == black);
    CHECK(stops == 1);
    CHECK(!particles.IsAlive());
    particles.loop = true;
    particles.Play();
    engine.Step(0.6);
    // The step goes past the duration of 0.5, so the loop adds a second burst of 3.
    CHECK(particles.Count() == 6);
    // Stop lets the existing particles live on; Clear removes them.
    particles.Stop();
    CHECK(particles.IsAlive());
    particles.Clear();
    CHECK(!particles.IsAlive());
}

TEST_CASE("a moving object leaves a trail that disappears after a short time") {
    Engine engine({.pictures = true, .size = {80, 40}});
    Scene& scene = Scene::Open("test");
    AddCamera(scene);
    auto& trail = scene.Add("Blade").Add<Trail>();
    trail.from = {0, -0.5f, 0};
    trail.to = {0, 0.5f, 0};
    trail.colors = Gradient::Between({1, 0, 0, 1}, {1, 0, 0, 1});
    auto isSeen = [&](double seconds) {
        engine.Step(seconds);
        return GraphicsDevice::ReadScreen().At(45, 20) == red;
    };
    CHECK(!isSeen(0.1));
    // The blade sweeps from column 40 to column 50, so the pixel at 45 is inside the trail.
    trail.transform().SetLocalPosition({1, 0, 0});
    CHECK(isSeen(0.1));
    CHECK(isSeen(0.1));
    CHECK(!isSeen(0.25));
}

TEST_CASE("a post-processing volume changes a camera's picture in proportion to the volume's weight") {
    Engine engine({.pictures = true, .size = {80, 40}});
    Scene& scene = Scene::Open("test");
    Camera& camera = AddCamera(scene);
    camera.background = {0.5f, 0.5f, 0.5f, 1};
    AddBox(scene, {0, 0, 0}, {1, 0, 0, 1});
    auto& volume = scene.Add("Volume").Add<EffectsVolume>();
    volume.profile = std::make_shared<EffectsProfile>();
    auto look = [&](int x, int y) {
        engine.Step();
        return glm::ivec4(GraphicsDevice::ReadScreen().At(x, y));
    };
    auto gray = [](int value) { return glm::ivec4(value, value, value, 255); };
    // An exposure of -1 halves the brightness, from 128 to 64.
    volume.profile->colorAdjustments = {.postExposure = -1, .saturation = -100};
    CHECK(look(10, 20) == gray(128));
    camera.postProcessing = true;
    CHECK(look(10, 20) == gray(64));
    CHECK(look(40, 20).r == look(40, 20).g);
    volume.weight = 0.5f;
    // The weight scales the exposure and doesn't mix the two pictures: 127.5 * 2^-0.5 is 90, while
    // the mean of 128 and 64 would be 96.
    CHECK(std::abs(look(10, 20).r - 90) <= 1);
    volume.profile->colorAdjustments->active = false;
    volume.weight = 1;
    CHECK(look(10, 20) == gray(128));

    volume.profile->vignette = {.intensity = 0.5f};
    CHECK(look(1, 1).r < 100);
    CHECK(look(32, 18).r > 118);
    volume.profile->vignette = std::nullopt;
    // The background of 0.5 is below the threshold, so only the red box glows, and only nearby
    // pixels become brighter.
    volume.profile->bloom = {.threshold = 0.6f, .intensity = 1, .iterations = 3};
    CHECK(look(33, 20).r > 140);
    CHECK(look(10, 20) == gray(128));
    volume.profile->bloom = std::nullopt;
    // The focus is on the front of the box, 4.5 from the camera: from z = -5 to z = -0.5.
    volume.profile->depthOfField = {.focusDistance = 4.5f, .aperture = 1, .focalLength = 300};
    glm::ivec4 sharp = look(35, 20);
    volume.profile->depthOfField->focusDistance = 50;
    CHECK(sharp == glm::ivec4(red));
    CHECK(look(35, 20).g > 20);
}

TEST_CASE("while a window is being resized, only the render surfaces of the latest sizes stay in memory") {
    Engine engine({.pictures = true});
    engine.Step();
    PainterDevice device;
    // Each frame asks for a new width, from 100 to 129.
    for (int frame = 0; frame < 30; ++frame)
        device.SurfaceFor({100 + frame, 50}, 1, frame);
    CHECK(device.surfaces.size() == PainterDevice::mostSurfaces);
    const auto oldest = std::ranges::min_element(device.surfaces, {}, &PainterSurface::lastFrame);
    // If 4 surfaces are kept, for example, they have the widths 126 to 129, and the oldest is 100
    // + 30 - 4 = 126.
    CHECK(oldest->size.x == 100 + 30 - int(PainterDevice::mostSurfaces));
}
