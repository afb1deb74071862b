/*
 * Sets up the same two houses twice, once with an object that gives the time of day and once
 * without it, and compares the names of their materials after a single step. `ChangeMaterial` gets
 * one material for each time, the name of the material to replace and the meshes to work on.
 */
#include "engine/Engine.h"
#include "engine/scene/Scene.h"
#include "game/adventure/player/BacckGroundAnimationParameter.h"
#include "game/world/ChangeMaterial.h"

using namespace solvane;

static std::shared_ptr<Material> Named(const char* name) {
    auto material = std::make_shared<Material>();
    material->name = name;
    return material;
}

TEST_CASE("a background's things take the material of its time of day") {
    for (bool hasTime : {true, false}) {
        Engine engine;
        std::vector<MeshRenderer*> houses;
        Scene::Open("Town", [&](Scene& scene) {
            if (hasTime)
                scene.Add("Time").Add<BacckGroundAnimationParameter>().timeParameter =
                    BacckGroundAnimationParameter::TimeParameterType::Evening;
            auto& change = scene.Add("Houses").Add<ChangeMaterial>();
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
        // In the evening {wall, window, roof} becomes {wall, roof, evening}: `window` is taken out
        // and the new material goes to the end, not into the free place. Without a time of day the
        // list stays as it was.
        CHECK(names(*houses[0]) == (hasTime ? "wall roof evening " : "wall window roof "));
        // A house without a `window` still gets the evening material added.
        CHECK(names(*houses[1]) == (hasTime ? "wall evening " : "wall "));
    }
}
