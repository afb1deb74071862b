/*
 * Counts what the renderer draws and how long the GPU takes for it, using three equal boxes in
 * front of a camera. The counters are reset before a frame and read after it.
 */
#include "engine/render/GpuTimer.h"
#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"

using namespace engine;

TEST_CASE("the render statistics contain the number of draw calls and the GPU time") {
    Engine engine({.pictures = true, .size = {64, 64}});
    Scene& scene = Scene::Open("Boxes");
    const auto box = std::make_shared<Mesh>(forms::Box({1, 1, 1}));
    const auto red = std::make_shared<Material>(Color(1, 0, 0, 1));
    for (int i = 0; i < 3; ++i) {
        auto& thing = scene.Add("Thing").Add<MeshRenderer>();
        thing.mesh = box;
        thing.materials = {red};
    }
    auto& camera = scene.Add("Camera").Add<Camera>();
    camera.transform().SetPosition({0, 0, -4});
    // Moves the camera a little each time, because a camera may reuse its image if nothing has
    // changed, and then nothing would be counted.
    const auto shown = [&] {
        camera.transform().SetPosition(camera.transform().Position() + glm::vec3(0, 0, -0.1f));
        DrawStats& stats = DrawStats::Get();
        stats.things = stats.calls = 0;
        engine.Step();
        GraphicsDevice::ReadScreen();
        return std::pair(stats.things, stats.calls);
    };
    engine.Step();
    GraphicsDevice::ReadScreen();

    const GpuTimer& solids =
        **std::ranges::find(GpuTimer::All(), std::string_view("Solids"), &GpuTimer::name);
    // Frames aren't timed until recording is switched on.
    CHECK(solids.SampleCount() == 0);
    // The boxes share a mesh and a material, so one call draws all three until batching is off.
    CHECK(shown() == std::pair(3, 1));
    DrawStats::Get().usesBatching = false;
    CHECK(shown() == std::pair(3, 3));
    if (!GpuTimer::CanRecord()) return;
    solids.SetRecording(true);
    for (int i = 0; i < 3; ++i)
        shown();
    CHECK(solids.SampleCount() > 0);
    CHECK(solids.Milliseconds() > 0);
}
