#include "engine/physics/Physics.h"
#include "engine/Engine.h"
#include "engine/scene/Scene.h"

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
        heard += "+" + other.object().name;
        if (removesOther) SceneObject::RemoveNow(&other.object());
    }
    void OnTriggerStay(Collider&) override { heard += "="; }
    void OnTriggerLeave(Collider& other) override { heard += "-" + other.object().name; }
};

}

TEST_CASE("rays and overlaps find what they should") {
    Engine engine;
    auto& scene = Scene::Open("test");
    AddBox(scene, "near", {0, 0, 5}, {2, 2, 2});
    auto& far = AddBox(scene, "far", {0, 0, 10}, {2, 2, 2});
    far.object().layer = Layers::Number("Wall");
    auto hit = Physics::RayCast({0, 0, 0}, {0, 0, 3});
    REQUIRE(hit);
    CHECK(hit->collider->object().name == "near");
    CHECK(hit->distance == doctest::Approx(4));
    CHECK(hit->normal.z == doctest::Approx(-1));
    CHECK(Physics::RayCastAll({0, 0, 0}, {0, 0, 1}).size() == 2);
    CHECK(Physics::RayCast({0, 0, 0}, {0, 0, 1}, {.layers = Layers::Mask({"Wall"})})->collider == &far);
    CHECK_FALSE(Physics::RayCast({0, 0, 0}, {0, 0, 1}, {.length = 3.9f}));
    CHECK(Physics::OverlapSphere({0, 0, 7.5}, 1.6f).size() == 2);
    CHECK(Physics::OverlapSphere({0, 0, 7.5}, 1.4f).empty());
    CHECK(Physics::OverlapCapsule({0, 0, 0}, {0, 0, 3.5}, 0.6f).size() == 1);
}

TEST_CASE("triggers tell both sides, also when one removes the other meanwhile") {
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
    CHECK(watcher.heard.size() == std::string("+guest+second").size());
}

TEST_CASE("a character stands, slides, climbs steps and stops at walls") {
    Engine engine;
    auto& scene = Scene::Open("test");
    AddBox(scene, "floor", {0, -0.5, 0}, {40, 1, 40});
    AddBox(scene, "step", {3, 0.1, 0}, {2, 0.2, 4});
    AddBox(scene, "wall", {8, 2, 0}, {1, 4, 40});
    auto& character = scene.Add("character").Add<CharacterController>();
    character.center = {0, 1, 0};
    character.transform().SetPosition({0, 1, 0});
    for (int i = 0; i < 60; ++i)
        character.Move({0, -0.1f, 0});
    CHECK(character.IsGrounded());
    CHECK(std::abs(character.transform().Position().y) < 0.05f);
    for (int i = 0; i < 30; ++i)
        character.Move({0.1f, -0.1f, 0});
    CHECK(character.transform().Position().y == doctest::Approx(0.2).epsilon(0.2));
    for (int i = 0; i < 100; ++i)
        character.Move({0.1f, -0.1f, 0.1f});
    CHECK(character.transform().Position().x < 7.01f);
    CHECK(character.transform().Position().x > 6.8f);
    CHECK(character.transform().Position().z > 9);
    CHECK(
        std::ranges::any_of(character.Touched(), [](auto& other) { return other->object().name == "wall"; }));
}
