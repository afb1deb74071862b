/*
 * Checks ray casts, overlap tests, trigger events and character movement in small scenes whose
 * edges can be worked out by hand. `AddBox` builds the boxes, and `Watcher` writes trigger events
 * into a string, so one comparison covers their kind, order and number. Trigger events arise
 * during `Engine::Step`, while characters move at once in `Move`. Many numbers lie just inside or
 * outside a limit.
 */
#include "engine/physics/Physics.h"
#include "engine/Engine.h"
#include "engine/physics/SolidLayers.h"
#include "engine/scene/Scene.h"
#include "tests/support/LoggedErrors.h"

using namespace engine;

namespace {

BoxCollider& AddBox(Scene& scene, std::string name, glm::vec3 position, glm::vec3 size) {
    auto& object = scene.Add(Make<SceneObject>(name));
    object.transform.SetPosition(position);
    object.SetActive(false);
    auto& box = object.Add<BoxCollider>();
    box.size = size;
    object.SetActive(true);
    return box;
}

struct Watcher : Behaviour {
    std::string heard;
    bool removesOther = false;
    void OnTriggerEnter(Collider& other) override {
        // The name is noted first, because `RemoveNow` takes away the object it is read from.
        heard += "+" + other.object().name;
        if (removesOther) SceneObject::RemoveNow(&other.object());
    }
    void OnTriggerStay(Collider&) override { heard += "="; }
    void OnTriggerExit(Collider& other) override { heard += "-" + other.object().name; }
};

}

TEST_CASE("ray casts and overlap tests find the colliders within their range and layers") {
    Engine engine;
    auto& scene = Scene::Open("test");
    AddBox(scene, "near", {0, 0, 5}, {2, 2, 2});
    auto& far = AddBox(scene, "far", {0, 0, 10}, {2, 2, 2});
    far.object().layer = Layers::Number("Wall");
    // The near box covers z 4 to 6, the far one 9 to 11. The distance is 4 although the direction
    // has length 3, so directions are normalized.
    auto hit = Physics::RayCast({0, 0, 0}, {0, 0, 3});
    REQUIRE(hit);
    CHECK(hit->collider->object().name == "near");
    CHECK(hit->distance == doctest::Approx(4));
    CHECK(hit->normal.z == doctest::Approx(-1));
    CHECK(Physics::RayCastAll({0, 0, 0}, {0, 0, 1}).size() == 2);
    CHECK(Physics::RayCast({0, 0, 0}, {0, 0, 1}, {.layers = Layers::Mask({"Wall"})})->collider == &far);
    CHECK_FALSE(Physics::RayCast({0, 0, 0}, {0, 0, 1}, {.length = 3.9f}));
    // A radius of 1.6 around z = 7.5 covers 5.9 to 9.1 and reaches both boxes; 1.4 fits between
    // them. The capsule ends at 3.5 + 0.6 = 4.1, just inside the near box.
    CHECK(Physics::OverlapSphere({0, 0, 7.5}, 1.6f).size() == 2);
    CHECK(Physics::OverlapSphere({0, 0, 7.5}, 1.4f).empty());
    CHECK(Physics::OverlapCapsule({0, 0, 0}, {0, 0, 3.5}, 0.6f).size() == 1);
}

TEST_CASE("a trigger reports objects that enter, stay and leave") {
    Engine engine;
    auto& scene = Scene::Open("test");
    auto& zone = AddBox(scene, "zone", {0, 0, 0}, {2, 2, 2});
    zone.SetEnabled(false);
    zone.trigger = true;
    zone.SetEnabled(true);
    auto& watcher = zone.object().Add<Watcher>();
    auto& guest = AddBox(scene, "guest", {5, 0, 0}, {1, 1, 1});
    engine.Step();
    CHECK(watcher.heard == "");
    // At x = 1 the guest covers 0.5 to 1.5 and overlaps the zone, which ends at 1. The first step
    // gives "+guest", the second "=", and the step after moving away "-guest".
    guest.transform().SetPosition({1, 0, 0});
    engine.Step();
    engine.Step();
    guest.transform().SetPosition({5, 0, 0});
    engine.Step();
    CHECK(watcher.heard == "+guest=-guest");
    watcher.removesOther = true;
    watcher.heard.clear();
    guest.transform().SetPosition({0, 0, 0});
    AddBox(scene, "second", {0, 0.5, 0}, {1, 1, 1});
    engine.Step();
    engine.Step();
    // Both guests are removed in their own enter event, so no stay or exit may follow. Comparing
    // just the length allows either order of the two events.
    CHECK(watcher.heard.size() == std::string("+guest+second").size());
}

TEST_CASE("a character stands on the floor, climbs steps and slides along walls") {
    Engine engine;
    auto& scene = Scene::Open("test");
    AddBox(scene, "floor", {0, -0.5, 0}, {40, 1, 40});
    AddBox(scene, "step", {3, 0.1, 0}, {2, 0.2, 4});
    AddBox(scene, "wall", {8, 2, 0}, {1, 4, 40});
    auto& character = scene.Add("character").Add<CharacterController>();
    character.center = {0, 1, 0};
    character.transform().SetPosition({0, 1, 0});
    // 60 moves of 0.1 could fall 6 units, but the floor's top at y = 0 stops the character. The
    // next 30 moves bring it to x = 3, the middle of the step.
    for (int i = 0; i < 60; ++i)
        character.Move({0, -0.1f, 0});
    CHECK(character.IsGrounded());
    CHECK(std::abs(character.transform().Position().y) < 0.05f);
    for (int i = 0; i < 30; ++i)
        character.Move({0.1f, -0.1f, 0});
    CHECK(character.transform().Position().y == doctest::Approx(0.2).epsilon(0.2));
    // Unhindered, the character would get to x = 13. The wall's side at 7.5 stops it, less its
    // radius, while the movement along z continues to almost 10.
    for (int i = 0; i < 100; ++i)
        character.Move({0.1f, -0.1f, 0.1f});
    CHECK(character.transform().Position().x < 7.01f);
    CHECK(character.transform().Position().x > 6.8f);
    CHECK(character.transform().Position().z > 9);
    CHECK(std::ranges::any_of(character.TouchedColliders(),
                              [](auto& other) { return other->object().name == "wall"; }));
}

TEST_CASE("a character stops at a minimum distance from walls and floors") {
    Engine engine;
    auto& scene = Scene::Open("test");
    AddBox(scene, "floor", {0, -0.5, 0}, {40, 1, 40});
    AddBox(scene, "wall", {8, 2, 0}, {1, 4, 40});
    auto& character = scene.Add("character").Add<CharacterController>();
    character.center = {0, 1, 0};
    const auto place = [&] { return character.transform().Position(); };
    character.transform().SetPosition({0, 1, 0});
    // The move ends 0.001 above the floor, yet the character must keep the distance `skin`. With a
    // radius of 0.5, the second move would likewise leave 0.001 to the wall.
    character.Move({0, 0.001f - 1, 0});
    CHECK(place().y == doctest::Approx(character.skin).epsilon(0.01));
    character.Move({6.999f, 0, 0});
    CHECK(7.5f - character.radius - place().x == doctest::Approx(character.skin).epsilon(0.01));
}

TEST_CASE("when a disabled trigger is enabled again, objects inside the trigger are reported as entering") {
    Engine engine;
    auto& scene = Scene::Open("test");
    auto& zone = AddBox(scene, "zone", {0, 0, 0}, {4, 4, 4});
    zone.trigger = true;
    auto& watcher = zone.object().Add<Watcher>();
    auto& guest = AddBox(scene, "guest", {0, 0, 0}, {1, 1, 1});
    engine.Step();
    // Disabling the zone gives no exit event, but the guest counts as entering again afterwards.
    // Deactivating the guest gives no exit event either, so just two entries are heard.
    zone.SetEnabled(false);
    engine.Step();
    zone.SetEnabled(true);
    engine.Step();
    guest.object().SetActive(false);
    engine.Step();
    CHECK(watcher.heard == "+guest+guest");
}

TEST_CASE("active colliders follow changes of their size, scale, layer and trigger setting") {
    Engine engine;
    auto& scene = Scene::Open("test");
    auto& zone = scene.Add("zone").Add<SphereCollider>();
    zone.trigger = true;
    zone.radius = 3;
    auto& watcher = zone.object().Add<Watcher>();
    auto& guest = AddBox(scene, "guest", {5, 0, 0}, {1, 1, 1});
    auto heard = [&] {
        engine.Step();
        return std::exchange(watcher.heard, "");
    };
    CHECK(heard() == "");
    // The guest begins at x = 4.5, so radius 3 misses it, 6 reaches it, and so does 3 with a scale
    // of 2.
    zone.radius = 6;
    CHECK(heard() == "+guest");
    zone.radius = 3;
    CHECK(heard() == "-guest");
    zone.transform().SetLocalScale({2, 2, 2});
    CHECK(heard() == "+guest");
    Layers::DisableCollision("Shots", "Own");
    zone.object().layer = Layers::Number("Shots");
    CHECK(heard() == "=");
    guest.object().layer = Layers::Number("Own");
    CHECK(heard() == "-guest");
    guest.object().layer = 0;
    zone.trigger = false;
    CHECK(heard() == "");
    CHECK(Physics::RayCast({-9, 0, 0}, {1, 0, 0})->distance == doctest::Approx(3));
    CHECK(guest.ClosestPointOnBounds({0, 0.25f, 9}) == glm::vec3(4.5f, 0.25f, 0.5f));
}

TEST_CASE("triggers ignore the colliders of solid layers, which still block rays and characters") {
    Engine engine;
    SolidLayers::Add("Wall");
    auto& scene = Scene::Open("test");
    auto& zone = scene.Add("zone").Add<SphereCollider>();
    zone.trigger = true;
    zone.radius = 9;
    auto& watcher = zone.object().Add<Watcher>();
    // The wall lies inside the zone, but its layer is solid, so just the character is reported.
    // For the ray and the movement it still begins at x = 2.5.
    AddBox(scene, "wall", {3, 0, 0}, {1, 9, 9}).object().layer = Layers::Number("Wall");
    auto& character = scene.Add("guest").Add<CharacterController>();
    engine.Step();
    CHECK(watcher.heard == "+guest");
    CHECK(Physics::RayCast({0, 0, 0}, {1, 0, 0}, {.layers = Layers::Mask({"Wall"})}));
    character.Move({9, 0, 0});
    CHECK(character.transform().Position().x < 2.5f);
}

TEST_CASE("a sphere sweep finds the colliders along the sphere's path") {
    Engine engine;
    auto& scene = Scene::Open("test");
    auto& bar = scene.Add("bar").Add<CapsuleCollider>();
    // Axis 2 is z, so the bar covers z -3 to 3 at x = 5. A sweep of 3 ends too early, one of 9
    // meets the bar, a tiny one that starts inside it counts too, and one at y = 2 passes above.
    bar.axis = 2;
    bar.height = 6;
    bar.transform().SetPosition({5, 0, 0});
    auto met = [&](glm::vec3 from, glm::vec3 way) {
        return Physics::OverlapSphere(from, 0.5f, Layers::all, false, way).size();
    };
    CHECK(met({0, 0, 2}, {0, 0, 0}) == 0);
    CHECK(met({0, 0, 2}, {3, 0, 0}) == 0);
    CHECK(met({0, 0, 2}, {9, 0, 0}) == 1);
    CHECK(met({5, 0, 2}, {0.01f, 0, 0}) == 1);
    CHECK(met({0, 2, 0}, {9, 0, 0}) == 0);
}

TEST_CASE("a character walks up gentle slopes and stands on them, but can't climb steep ones") {
    struct Case {
        float degrees;
        bool climbs;
    };
    for (auto [degrees, climbs] : {Case{20, true}, {40, true}, {50, false}, {75, false}}) {
        CAPTURE(degrees);
        Engine engine;
        auto& scene = Scene::Open("test");
        AddBox(scene, "floor", {0, -0.5, 0}, {40, 1, 40});
        // The ramp's upper side begins at x = 3.
        glm::quat tilt = glm::angleAxis(glm::radians(degrees), glm::vec3(0, 0, 1));
        // The offset puts the end of the ramp's upper side, at (-10, 0.5) from its center, exactly
        // at (3, 0) for each tilt.
        auto& ramp = AddBox(scene, "ramp", glm::vec3(3, 0, 0) + tilt * glm::vec3(10, -0.5f, 0), {20, 1, 9});
        ramp.transform().SetRotation(tilt);
        auto& character = scene.Add("character").Add<CharacterController>();
        character.center = {0, 1, 0};
        glm::vec3 fall(0, Physics::gravity / 60, 0);
        for (int i = 0; i < 120; ++i)
            character.Move(glm::vec3(0.08f, 0, 0) + fall);
        glm::vec3 reached = character.transform().Position();
        // 120 moves of 0.08 make 9.6, so gentle slopes must not shorten the horizontal way, while
        // steep ones stop the character shortly before x = 3. The second loop applies gravity
        // alone and must not make it slide.
        CHECK(reached.x == doctest::Approx(climbs ? 9.6 : 2.7).epsilon(0.05));
        for (int i = 0; i < 120; ++i)
            character.Move(fall);
        CHECK(character.IsGrounded());
        CHECK(glm::distance(character.transform().Position(), reached) < 0.1f);
    }
}

TEST_CASE("a character climbs stairs at any speed, but no steps that are too high") {
    struct Case {
        float height, speed, top;
    };
    for (auto [height, speed, top] : {Case{0.28f, 1, 1.12f}, {0.28f, 8, 1.12f}, {0.6f, 1, 0}, {0.6f, 8, 0}}) {
        CAPTURE(height);
        CAPTURE(speed);
        Engine engine;
        auto& scene = Scene::Open("test");
        AddBox(scene, "floor", {0, -0.5, 0}, {40, 1, 40});
        // Stair i begins at x = 1 + 0.5 * i with its top at height * (i + 1), so the fourth top is
        // 4 * 0.28 = 1.12.
        for (int i = 0; i < 4; ++i)
            AddBox(scene, "stair", {6 + i * 0.5f, height * (i + 1) / 2, 0}, {10, height * (i + 1), 4});
        auto& character = scene.Add("character").Add<CharacterController>();
        character.radius = 0.3f;
        character.center = {0, 1, 0};
        // The way is 6 units at either speed: 360 moves at speed 1, 45 longer ones at speed 8.
        for (int i = 0; i < 60 * 6 / speed; ++i)
            character.Move({speed / 60, Physics::gravity / 60, 0});
        CHECK(std::abs(character.transform().Position().y - top) < 0.05f);
    }
}

TEST_CASE("a mesh collider with invalid indices logs one error, and works after the indices are corrected") {
    Engine engine;
    LoggedErrors errors;
    auto& mesh = Scene::Open("test").Add("mesh").Add<MeshCollider>();
    mesh.vertices = {{-1, 0, -1}, {1, 0, -1}, {0, 0, 1}};
    // Three vertices allow indices 0 to 2, so 3 is invalid. Two steps log this once, and rays miss
    // the mesh; `hitsBackFaces` rules out that the triangle is there but faces away.
    mesh.triangles = {0, 1, 3};
    engine.Step();
    engine.Step();
    CHECK(errors.texts.size() == 1);
    CHECK_FALSE(Physics::RayCast({0, 1, 0}, {0, -1, 0}, {.hitsBackFaces = true}));
    mesh.triangles = {0, 1, 2};
    mesh.Rebuild();
    engine.Step();
    CHECK(Physics::RayCast({0, 1, 0}, {0, -1, 0}, {.hitsBackFaces = true}));
}
