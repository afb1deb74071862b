#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "engine/render/Light.h"
#include "game/adventure/engine/AdventureCharacter.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/adventure/player/AdvCharacterEyesInfo.h"
#include "game/adventure/player/AdventureCharacterFaceController.h"
#include "game/core/ResidentResourcesManager.h"
#include "tests/support/GameState.h"

using namespace solvane;

TEST_CASE("the faces of those who speak in stories are drawn close up") {
    GameState state{{}, {.pictures = true, .size = {1600, 480}}};
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterGalleryMaster",
                      "CharacterCostumeMaster", "CostumeModelMaster", "ConCharacterGroupMaster"});
    LoggedErrors errors;
    Scene& scene = Scene::Open("Faces");
    auto& resources = scene.Add("Resources").Add<ResidentResourcesManager>();
    resources.auto_blink_data_ref = "character/AutoBlinkData";
    resources.LoadInitializeResources().Forget();
    auto& sun = scene.Add("Sun").Add<Light>();
    sun.color = ParseColor("#FFE9C8");
    sun.intensity = 0.75f;
    sun.transform().LookAt({0.5f, -1, -0.9f});
    auto& camera = scene.Add("Camera").Add<Camera>();
    camera.background = ParseColor("#A9C8E6");
    camera.fieldOfView = 20;

    const auto& preset =
        AuthoredTemplate::Find("adventure/Preset_Town")->Instantiate(scene).Need<AdventurePresetItemGroup>();
    std::vector<AdventureCharacterFaceController*> faces;
    float x = -0.75f;
    for (const auto& figure : preset.charaItemGroup) {
        figure->SetActive(true);
        figure->transform.SetLocalPosition({x, 0, 0});
        x += 0.5f;
        const Task<> ready = figure->Need<AdventureCharacter>().Ready();
        state.engine.StepUntil([&] { return ready.IsDone(); });
        faces.push_back(&figure->Add<AdventureCharacterFaceController>());
        faces.back()->SetIgnoreBlink(true);
    }
    camera.transform().SetLocalPosition({0, 1.5f, 2.2f});
    camera.transform().LookAt({0, 1.46f, 0});
    const auto take = [&](const std::string& name) {
        camera.SetEnabled(false);
        for (int i = 0; i < 20; ++i)
            state.engine.Step();
        camera.SetEnabled(true);
        state.engine.Step();
        Device::SavePng("build/gallery/faces-" + name + ".png");
    };
    std::filesystem::create_directories("build/gallery");
    using Weights = std::map<std::string, float>;
    for (const auto& [name, weights] : std::map<std::string, Weights>{
             {"calm", {}},
             {"blink", {{"_Blink", 110}}},
             {"smile", {{"smile", 100}}},
             {"smile-blink", {{"smile", 100}, {"_Blink", 110}}},
             {"smile-a", {{"smile", 100}, {"_A_mouth", 70}}},
             {"anger", {{"anger", 100}}},
             {"anger-o", {{"anger", 100}, {"_O_mouth", 70}, {"_A_mouth", 40}}},
             {"sorrow", {{"sorrow", 100}}},
             {"surprise", {{"surprise", 100}}},
             {"surprise-a", {{"surprise", 100}, {"_A_mouth", 70}}},
             {"shout", {{"_A_bigmouth", 100}}},
             {"i", {{"_I_mouth", 70}}},
         }) {
        for (auto* face : faces) {
            face->FaceMeshParamInit();
            for (const auto& [key, weight] : weights)
                face->SetBlinkParam(key, weight);
        }
        take(name);
    }
    CHECK(errors.texts.empty());
}
