/*
 * Checks what the time of day and the weather of a story's background do to the scene: which
 * materials the houses get, whether particles fall around the camera, and how strongly windows
 * glow. Each round of a loop starts a new Engine, so nothing carries over from the round before.
 * The components do their work while the engine steps, and the tests then read the result from the
 * renderers, the scene's roots or the global shader properties.
 */
#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/Particles.h"
#include "engine/scene/Scene.h"
#include "game/adventure/player/BackgroundAnimations.h"
#include "game/adventure/player/ChangeMaterial.h"

using namespace solvane;

static std::shared_ptr<Material> Named(const char* name) {
    auto material = std::make_shared<Material>();
    material->name = name;
    return material;
}

TEST_CASE("objects in a story's background get the material for the background's time of day") {
    for (bool hasTime : {true, false}) {
        Engine engine;
        std::vector<MeshRenderer*> houses;
        Scene::Open("Town", [&](Scene& scene) {
            if (hasTime)
                scene.Add("Time").Add<BacckGroundAnimationParameter>().timeParameter =
                    BacckGroundAnimationParameter::TimeParameterType::Evening;
            auto& change = scene.Add("Houses").Add<ChangeMaterial>();
            // The order has to match the times of day: the evening picks the second material.
            change.materialArray = {Named("noon"), Named("evening"), Named("night")};
            change.change_material_name = "window";
            for (int i = 0; i < 2; ++i) {
                houses.push_back(&scene.Add("House").Add<MeshRenderer>());
                change.meshs.push_back(houses.back());
            }
            houses[0]->materials = {Named("wall"), Named("window"), Named("roof")};
            houses[1]->materials = {Named("wall")};
        });
        engine.Step();
        auto names = [](const MeshRenderer& house) {
            std::string all;
            for (auto& material : house.materials)
                all += material->name + " ";
            return all;
        };
        // The window material is taken out and the evening material goes to the end of the list,
        // so the roof moves up. A house without a window gets the evening material as well.
        // Without a time of day, both lists stay as they were.
        CHECK(names(*houses[0]) == (hasTime ? "wall roof evening " : "wall window roof "));
        CHECK(names(*houses[1]) == (hasTime ? "wall evening " : "wall "));
    }
}

TEST_CASE("a background's rain or snow falls around the camera until the background is removed") {
    using enum BacckGroundAnimationParameter::WeatherParameterType;
    for (const auto& [weather, name] : {std::pair(Rain, "rain"), {Snow, "snow"}, {Cloudy, ""}}) {
        Engine engine({.pictures = true, .size = {960, 540}});
        Scene& scene = Scene::Open("Town");
        auto& camera = scene.Add("Camera").Add<Camera>();
        camera.background = ParseColor("#5B6B80");
        // This is far from the origin, so the check of the distance below fails if the particles
        // fall around the origin instead of the camera.
        camera.transform().SetPosition({100, 2, 0});
        SceneObject& town = scene.Add("Background");
        auto& background = town.Add<BacckGroundAnimationParameter>();
        background.weatherParameter = weather;
        engine.Step();
        engine.Step();
        background.SetMainCamera(&camera);
        camera.SetEnabled(false);
        for (int frame = 0; frame < 200; ++frame)
            engine.Step();
        camera.SetEnabled(true);
        engine.Step();
        // New objects go to the end of the roots. With rain or snow, the last root holds the
        // particles. In cloudy weather, it is still the background.
        const SceneObject* falling = scene.Roots().back().Get();
        if (!*name) {
            CHECK(falling == &town);
            continue;
        }
        CHECK(glm::distance(falling->transform.Position(), camera.transform().Position()) < 10);
        CHECK(falling->GetInChildren<ParticleSystem>()->Count() > 100);
        std::filesystem::create_directories("build/gallery");
        GraphicsDevice::SavePng(fmt::format("build/gallery/weather-{}.png", name));
        // Removing the background must take the particles along, which leaves the camera as the
        // last root.
        SceneObject::RemoveNow(&town);
        engine.Step();
        CHECK(scene.Roots().back()->name == "Camera");
    }
}

TEST_CASE("windows glow at night and in the evening") {
    using enum BacckGroundAnimationParameter::TimeParameterType;
    for (const auto& [time, glow] : {std::pair(Noon, 0.2f), {Evening, 1.0f}, {Night, 1.0f}}) {
        Engine engine;
        SceneObject& town = Scene::Open("Town").Add("Background");
        town.Add<BacckGroundAnimationParameter>().timeParameter = time;
        town.Add<LitAppend_Controller>();
        town.Add<TimeSet_forShader>();
        engine.Step();
        CHECK(Properties::Global().GetFloat("_LitAppend_Night") == glow);
    }
}
