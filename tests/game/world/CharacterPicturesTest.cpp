#include "engine/animation/Animator.h"
#include "engine/core/Text.h"
#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "engine/render/Light.h"
#include "engine/render/Renderer.h"
#include "game/core/ResidentResourcesManager.h"
#include "game/world/ModelGenerator.h"
#include "tests/support/GameState.h"

using namespace solvane;

namespace {

// All characters beside each other, before a plain wall.
struct LineUp {
    GameState state{{}, {.pictures = true, .size = {1560, 720}}};
    Scene& scene = Scene::Open("Line-up");
    Camera& camera = scene.Add("Camera").Add<Camera>();
    std::vector<SceneObject*> places;
    std::vector<Own<ModelGenerator>> generators;
    int ready = 0;

    LineUp() {
        UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterGalleryMaster",
                          "CharacterCostumeMaster", "CostumeModelMaster", "ConCharacterGroupMaster"});
        auto& resources = scene.Add("Resources").Add<ResidentResourcesManager>();
        resources.auto_blink_data_ref = "character/AutoBlinkData";
        resources.LoadInitializeResources().Forget();
        scene.Add("Floor").Add<MeshRenderer>().Set(forms::Plane({40, 40}),
                                                   std::make_shared<Material>(ParseColor("#C9BBA4")));
        auto& sun = scene.Add("Sun").Add<Light>();
        sun.color = ParseColor("#FFE9C8");
        sun.intensity = 0.75f;
        sun.transform().LookAt({0.5f, -1, -0.9f});
        camera.background = ParseColor("#A9C8E6");
        camera.fieldOfView = 28;
        for (int style : {1001, 1002, 2001, 2002, 3001, 4001})
            Add().CreateModel(style, ModelGenerator::CostumeParameters());
        for (int enemy : {501, 502, 503})
            Add().CreateModelFromAnotherCharacterId(enemy, enemy);
        state.engine.StepUntil([&] { return ready == int(generators.size()); });
        state.engine.Step();
    }

    ModelGenerator& Add() {
        SceneObject& place = scene.Add("Place");
        place.transform.SetLocalPosition({float(places.size()) * 0.85f - 3.4f, 0, 0});
        places.push_back(&place);
        generators.push_back(
            engine::Make<ModelGenerator>(place, [this](ModelGenerator&, SceneObject&) { ++ready; }));
        return *generators.back();
    }

    void Take(const std::string& name, float turn, glm::vec3 from, glm::vec3 at, int frames = 40) {
        for (SceneObject* place : places)
            place->transform.SetLocalRotation(glm::angleAxis(glm::radians(turn), glm::vec3(0, 1, 0)));
        camera.transform().SetLocalPosition(from);
        camera.transform().LookAt(at);
        // Hair comes to rest.
        for (int i = 0; i < frames; ++i)
            state.engine.Step();
        Device::SavePng("build/gallery/characters-" + name + ".png");
    }
};

}

TEST_CASE("all characters stand side by side, each with a look of its own") {
    std::filesystem::create_directories("build/gallery");
    LoggedErrors errors;
    LineUp lineUp;
    REQUIRE(lineUp.ready == 9);
    lineUp.Take("front", 0, {0, 1.4f, 8.3f}, {0, 0.9f, 0});
    lineUp.Take("side", 75, {0, 1.4f, 8.3f}, {0, 0.9f, 0});
    lineUp.Take("back", 180, {0, 1.4f, 8.3f}, {0, 0.9f, 0});
    lineUp.Take("faces", 0, {-1.7f, 1.45f, 2.6f}, {-1.7f, 1.3f, 0});
    lineUp.Take("more-faces", 10, {1.7f, 1.55f, 3.2f}, {1.7f, 1.35f, 0});
    // From standing to running.
    for (size_t i = 0; i < lineUp.places.size(); ++i)
        lineUp.places[i]->GetInChildren<Animator>()->SetFloat(NameHash("Speed"), float(i) / 8);
    for (int i = 0; i < 4; ++i)
        lineUp.Take(fmt::format("moving-{}", i), 75, {0, 1.4f, 8.3f}, {0, 0.9f, 0}, 7);
    for (size_t i = 0; i < lineUp.places.size(); ++i)
        lineUp.places[i]->GetInChildren<Animator>()->SetFloat(NameHash("Battle"), 1);
    lineUp.Take("battle", 30, {0, 1.4f, 8.3f}, {0, 0.9f, 0});
    for (size_t i = 0; i < lineUp.places.size(); ++i) {
        lineUp.places[i]->transform.SetLocalPosition({float(i) * 0.44f - 1.76f, 0, 0});
        lineUp.places[i]->GetInChildren<AutoBlink>()->SetBlinkEnabled(false);
        ModelGenerator::FindFaceMesh(*lineUp.places[i])->SetBlendShapeWeight(int(i) + (i == 0 ? 0 : 1), 100);
        lineUp.places[i]->GetInChildren<Animator>()->SetController(nullptr);
    }
    lineUp.Take("expressions", 0, {0, 1.5f, 3.8f}, {0, 1.4f, 0});
    CHECK(errors.texts.empty());
}

TEST_CASE("every body and every part that the master rows name can be had") {
    GameState state;
    for (const char* place : {"CostumeModelMaster.addressable", "EnemyDataMaster.boneAddressableName"})
        for (const std::string& key : MasterColumn(place))
            CHECK_MESSAGE((key == "none" || AuthoredTemplate::Find(key)), key);
    for (const std::string& character : MasterColumn("StyleMaster.characterId"))
        CHECK_MESSAGE(AuthoredTemplate::Find("bone_" + character), character);
    for (const std::string& key : MasterColumn("FreeNpcSeamlessGroupMaster.idleMotionAddressable"))
        CHECK_MESSAGE(Catalogue::HasFile(key), key);
}
