/*
 * Builds nine characters from the master tables, photographs them in several poses and fails if
 * anything was logged as an error. `LineUp` creates the scene and waits until the models are
 * ready; `SetAll` then changes the animation and `Take` turns the characters, lets them settle and
 * saves a picture. A second test draws nothing and looks up the keys of the master tables in the
 * content.
 */
#include "engine/animation/Animator.h"
#include "engine/core/Text.h"
#include "engine/render/Camera.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/Light.h"
#include "engine/render/Renderer.h"
#include "game/core/ResidentResourcesManager.h"
#include "game/world/ModelGenerator.h"
#include "tests/support/GameState.h"

using namespace solvane;

namespace {

// All characters side by side, on an empty floor with a plain background.
struct LineUp {
    // Members are created in this order and destroyed in reverse, so the game state exists before
    // the scene is opened and outlives the generators.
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
        // The models are finished through callbacks during later steps. Each callback raises
        // `ready`, so this waits for six styles and three enemies.
        state.engine.StepUntil([&] { return ready == int(generators.size()); });
        state.engine.Step();
    }

    ModelGenerator& Add() {
        SceneObject& place = scene.Add("Place");
        // The place isn't in the list yet, so the size is its index. Nine places run from -3.4 to
        // 3.4 and are centred in front of the camera.
        place.transform.SetLocalPosition({float(places.size()) * 0.85f - 3.4f, 0, 0});
        places.push_back(&place);
        // The callback keeps `this`, so a `LineUp` must not be moved or copied while models are
        // being created.
        generators.push_back(
            engine::Make<ModelGenerator>(place, [this](ModelGenerator&, SceneObject&) { ++ready; }));
        return *generators.back();
    }

    void Take(const std::string& name, float turn, glm::vec3 from = {0, 1.4f, 8.3f},
              glm::vec3 at = {0, 0.9f, 0}) {
        for (SceneObject* place : places)
            place->transform.SetLocalRotation(glm::angleAxis(glm::radians(turn), glm::vec3(0, 1, 0)));
        camera.transform().SetLocalPosition(from);
        camera.transform().LookAt(at);
        // Wait until the hair has come to rest.
        for (int i = 0; i < 41; ++i)
            state.engine.Step();
        GraphicsDevice::SavePng("build/gallery/characters-" + name + ".png");
    }

    // Sets an animation parameter for all characters, from `first` for the first one to `last` for the last
    // one.
    void SetAll(const char* parameter, float first, float last) {
        // Needs at least two places, since it divides by their number minus one. With nine places
        // and a range from 0 to 1, the fifth character gets 4 / 8 = 0.5.
        for (size_t i = 0; i < places.size(); ++i)
            places[i]->GetInChildren<Animator>()->SetFloat(
                NameHash(parameter), glm::mix(first, last, float(i) / float(places.size() - 1)));
    }
};

}

TEST_CASE("all characters can be drawn side by side without errors") {
    std::filesystem::create_directories("build/gallery");
    // Must come before the line-up, so that errors during the creation of the models are counted
    // too.
    LoggedErrors errors;
    LineUp lineUp;
    REQUIRE(lineUp.ready == 9);
    lineUp.Take("front", 0);
    lineUp.Take("side", 75);
    lineUp.Take("back", 180);
    lineUp.SetAll("Speed", 0, 1);
    lineUp.Take("moving", 75);
    lineUp.SetAll("Battle", 1, 1);
    lineUp.Take("battle", 30);

    // Back to standing still, so that the faces hold their place for the close picture.
    lineUp.SetAll("Battle", 0, 0);
    lineUp.SetAll("Speed", 0, 0);
    for (int i = 0; i < int(lineUp.places.size()); ++i) {
        SceneObject& place = *lineUp.places[size_t(i)];
        // The camera comes closer for this picture, so the places move together: from -1.76 to
        // 1.76 instead of from -3.4 to 3.4.
        place.transform.SetLocalPosition({float(i) * 0.44f - 1.76f, 0, 0});
        // Blinking would change the face while `Take` waits.
        place.GetInChildren<AutoBlink>()->SetBlinkEnabled(false);
        auto face = ModelGenerator::FindFaceMesh(place);
        // Each character shows a different shape, counted from the last one: the first character
        // shows the last shape, the ninth shows the ninth from the end. Every face therefore needs
        // at least nine shapes.
        face->SetBlendShapeWeight(face->BlendShapeCount() - 1 - i, 100);
    }
    lineUp.Take("expressions", 0, {0, 1.5f, 3.8f}, {0, 1.4f, 0});
    CHECK(errors.texts.empty());
}

TEST_CASE("the master tables refer only to existing bodies, costume parts and motions") {
    GameState state;
    for (const char* place : {"CostumeModelMaster.addressable", "EnemyDataMaster.boneAddressableName"})
        for (const std::string& key : MasterColumn(place))
            CHECK_MESSAGE((key == "none" || AuthoredTemplate::Find(key)), key);
    for (const std::string& character : MasterColumn("StyleMaster.characterId"))
        CHECK_MESSAGE(AuthoredTemplate::Find("bone_" + character), character);
    for (const std::string& key : MasterColumn("FreeNpcSeamlessGroupMaster.idleMotionAddressable"))
        CHECK_MESSAGE(Catalogue::HasFile(key), key);
}
