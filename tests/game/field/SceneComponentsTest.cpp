#include "game/field/main/SceneComponents.h"
#include "engine/Engine.h"
#include "engine/physics/Physics.h"
#include "engine/render/Light.h"
#include "engine/scene/Scene.h"
#include "game/field/main/RoutePoint.h"

using namespace solvane;

TEST_CASE("a route leads from point to point and ends at the last") {
    const RoutePoint route{.route_point_list = {{0, 0, 0}, {10, 0, 0}, {10, 0, 10}}};
    CHECK(route.GetNearIndex({8, 0, 1}) == 1);
    CHECK(route.GetNearIndex({5, 0, 0}) == 0);
    CHECK(RoutePoint().GetNearIndex({0, 0, 0}) == std::numeric_limits<int>::max());
    CHECK(route.UpdateCurrentIndex(0, {7.5f, 0, 0}) == 1);
    CHECK(route.UpdateCurrentIndex(0, {7, 0, 0}) == 0);
    CHECK(route.UpdateCurrentIndex(2, {99, 0, 0}) == 2);
    CHECK(route.MoveToNextPoint(0, {2, 0, 0}, 3) == glm::vec3(5, 0, 0));
    CHECK(route.MoveToNextPoint(0, {8, 0, 0}, 3) == glm::vec3(10, 0, 0));
    CHECK(route.MoveToNextPoint(2, {10, 0, 14}, 3) == glm::vec3(10, 0, 11));
}

TEST_CASE("an area with a light of its own has it only while the player is inside") {
    Engine engine;
    AreaLightChanger* area = nullptr;
    Scene& scene = Scene::Open("Field", [&](Scene& field) {
        SceneObject& volume = field.Add("Area");
        volume.Add<BoxCollider>().trigger = true;
        area = &volume.Add<AreaLightChanger>();
        area->main_light = &field.Add("Sun").Add<Light>();
        area->area_light = &field.Add("Lamp").Add<Light>();
        area->area_light->object().SetActive(false);
    });
    SceneObject& visitor = scene.Add("Visitor");
    visitor.Add<SphereCollider>();
    const auto lit = [&](const char* tag, float x) {
        visitor.tag = tag;
        visitor.transform.SetPosition({x, 0, 0});
        for (int frame = 0; frame < 3; ++frame)
            engine.Step();
        return std::pair(area->main_light->IsActive(), area->area_light->IsActive());
    };
    CHECK(lit("Enemy", 0) == std::pair(true, false));
    CHECK(lit("Enemy", 9) == std::pair(true, false));
    CHECK(lit("Player", 0) == std::pair(false, true));
    CHECK(lit("Player", 9) == std::pair(true, false));
}
