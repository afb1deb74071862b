/*
 * Checks field components in small scenes built in code, and lets frames pass where triggers or
 * cameras must react before the state is compared. Route points need no scene and are checked as
 * plain calculations. The last test loads the authored field instead, and varies the clock and the
 * story id to see which light and decorations result.
 */
#include "game/field/main/SceneComponents.h"
#include "engine/Engine.h"
#include "engine/physics/Physics.h"
#include "engine/render/Light.h"
#include "engine/scene/Scene.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/RoutePoint.h"
#include "tests/support/Playground.h"

using namespace solvane;

TEST_CASE("a route leads from point to point and ends at the last one") {
    const RoutePoint route{.route_point_list = {{0, 0, 0}, {10, 0, 0}, {10, 0, 10}}};
    CHECK(route.GetNearIndex({8, 0, 1}) == 1);
    // {5, 0, 0} is 5 away from both index 0 and index 1, and the lower index wins the tie.
    CHECK(route.GetNearIndex({5, 0, 0}) == 0);
    CHECK(RoutePoint().GetNearIndex({0, 0, 0}) == std::numeric_limits<int>::max());
    // The next point is at x = 10, so 7.5 leaves a distance of 2.5, which counts as reached, while
    // 7 leaves 3, which doesn't.
    CHECK(route.UpdateCurrentIndex(0, {7.5f, 0, 0}) == 1);
    CHECK(route.UpdateCurrentIndex(0, {7, 0, 0}) == 0);
    CHECK(route.UpdateCurrentIndex(2, {99, 0, 0}) == 2);
    // A step of 3 goes towards the next point and stops there: from x = 2 it ends at 5, but from x
    // = 8 only 2 remain and it ends at 10. At the last index the last point itself is the target,
    // so z goes from 14 to 11.
    CHECK(route.MoveToNextPoint(0, {2, 0, 0}, 3) == glm::vec3(5, 0, 0));
    CHECK(route.MoveToNextPoint(0, {8, 0, 0}, 3) == glm::vec3(10, 0, 0));
    CHECK(route.MoveToNextPoint(2, {10, 0, 14}, 3) == glm::vec3(10, 0, 11));
}

TEST_CASE("an area's own light is on only while the player is inside") {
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
    // The enemy leaves before the tag changes, so the player's entry is a new contact and not a
    // continued one.
    CHECK(lit("Enemy", 0) == std::pair(true, false));
    CHECK(lit("Enemy", 9) == std::pair(true, false));
    CHECK(lit("Player", 0) == std::pair(false, true));
    CHECK(lit("Player", 9) == std::pair(true, false));
}

TEST_CASE("a player who enters a camera area activates the camera of that area") {
    Playground field;
    UseCameraRig();
    const auto rig = PlayerUI::instance()->camera_controller;
    SceneObject& place = Scene::FindOpen("Field")->Add("Place");
    auto& setting = place.Add<FieldMainCameraSettingComponent>();
    setting.parameter.fov = 77;
    // Turns null when the component is destroyed, which shows below that the setting is removed
    // once the rig has used it.
    const Ref<FieldMainCameraSettingComponent> told = &setting;
    const auto seen = [&] { return rig->free_look_camera->lens.fieldOfView; };
    field.PlayFor(0.2);
    CHECK(seen() != 77);
    rig->init_camera_setting = true;
    field.PlayFor(0.2);
    CHECK(seen() == 77);
    CHECK(!told);

    place.Add<BoxCollider>().trigger = true;
    auto& view = place.Add<OverrideCameraObject>();
    view.virtual_camera = &Scene::FindOpen("Field")->Add("View").Add<VirtualCamera>();
    view.virtual_camera->object().SetActive(false);
    SceneObject& player = Scene::FindOpen("Field")->Add("Visitor");
    player.Add<SphereCollider>();
    for (const char* tag : {"Enemy", "Player"}) {
        player.tag = tag;
        player.transform.SetPosition({0, 0, 0});
        field.PlayFor(0.1);
        CHECK(view.virtual_camera->object().IsActive() == (player.tag == "Player"));
        player.transform.SetPosition({9, 0, 0});
        field.PlayFor(0.1);
        CHECK_FALSE(view.virtual_camera->object().IsActive());
    }
}

TEST_CASE("the light follows the time of day in the free field, but not in stories or menus") {
    Game game;
    const auto data = GameDataAccessor::instance();
    // The night look is expected at hour 8 and not at 21, and a story id of 1001 suppresses it at
    // the same hour.
    for (const auto& [hour, story, is_night] : {std::tuple(21, 0, false), {8, 0, true}, {8, 1001, false}}) {
        CAPTURE(hour);
        CAPTURE(story);
        SetFixedGameTime(FromJapanTime({2026, 6, 2, hour}));
        data->game->quest_id = story;
        Scene& field = Scene::Open("Field", AuthoredScene::Find("Field/Sakuramachi"));
        game.StepFrames(5);
        // At night, lamps are on and the shops' awnings hang down.
        CHECK((FindAll<Light>().size() > 5) == is_night);
        // Turns the forward axis by the hinge's rotation, so a y near -1 means that the awning
        // points down.
        const glm::vec3 awning = field.Find("Awnings/Hinge")->transform.LocalRotation() * glm::vec3(0, 0, 1);
        CHECK((awning.y < -0.8f) == is_night);
        const RenderSettings plain;
        const auto is_plain = [&] { return glm::distance(RenderSettings::Get().sky, plain.sky) < 0.01f; };
        CHECK(is_plain() != is_night);
        // The menu component switches to the default sky at once, without a frame in between, and
        // disabling it brings the earlier sky back.
        auto& menu = field.Add("Menu").Add<CharaShader_Controller>();
        CHECK(is_plain());
        menu.SetEnabled(false);
        CHECK(is_plain() != is_night);
        Scene::Close(field);
        game.StepFrames(2);
        CHECK(is_plain());
    }
    SetFixedGameTime({});
}
