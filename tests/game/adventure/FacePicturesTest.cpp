/*
 * Draws characters with chosen facial expressions, saves the pictures as PNG files and checks that
 * no error was logged on the way. Both tests share a fixture that loads the master data,
 * instantiates a preset and collects a face controller for each character once the character is
 * ready. An expression is set on all collected faces and followed by one step, so that the next
 * picture shows it. The first test saves the whole group as seen on the screen. The second draws
 * one character at a time into a target and joins the expressions into a sheet.
 */
#include "engine/files/DataFolder.h"
#include "engine/render/Camera.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/Light.h"
#include "game/adventure/engine/AdventureCharacter.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/adventure/player/AdventureCharacterFaceController.h"
#include "game/core/ResidentResourcesManager.h"
#include "tests/support/GameState.h"

using namespace solvane;

namespace {

using Weights = std::map<std::string, float>;

// The characters of the template `adventure/Preset_Town`, side by side in front of a camera.
struct Portraits {
    GameState state{{}, {.pictures = true, .size = {1600, 480}}};
    Scene& scene = Scene::Open("Faces");
    Camera& camera = scene.Add("Camera").Add<Camera>();
    std::vector<Ref<AdventureCharacterFaceController>> faces;
    // As a member, this exists before the constructor's body runs, so errors logged while the
    // characters load are collected too.
    LoggedErrors errors;

    Portraits() {
        std::filesystem::create_directories("build/gallery");
        UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterGalleryMaster",
                          "CharacterCostumeMaster", "CostumeModelMaster", "ConCharacterGroupMaster"});
        auto& resources = scene.Add("Resources").Add<ResidentResourcesManager>();
        resources.auto_blink_data_ref = "character/AutoBlinkData";
        resources.LoadInitializeResources().Forget();
        auto& sun = scene.Add("Sun").Add<Light>();
        sun.color = ParseColor("#FFE9C8");
        sun.intensity = 0.75f;
        sun.transform().LookAt({0.5f, -1, -0.9f});
        camera.background = ParseColor("#A9C8E6");
        camera.fieldOfView = 20;
        const auto& preset = AuthoredTemplate::Find("adventure/Preset_Town")
                                 ->Instantiate(scene)
                                 .GetRequired<AdventurePresetItemGroup>();
        for (const auto& figure : preset.charaItemGroup) {
            // Enter has added a face for each earlier figure, so the number of faces is this
            // figure's index. Four figures would stand at x = -0.75, -0.25, 0.25 and 0.75.
            figure->transform.SetLocalPosition({0.5f * float(faces.size()) - 0.75f, 0, 0});
            Enter(*figure);
        }
    }
    void Enter(SceneObject& figure) {
        figure.SetActive(true);
        const Task<> ready = figure.GetRequired<AdventureCharacter>().Ready();
        state.engine.StepUntil([&] { return ready.IsDone(); });
        // A face controller without a face mesh is gone after a step, as FacesTest.cpp checks, so
        // the character has to be ready first.
        faces.push_back(&figure.Add<AdventureCharacterFaceController>());
        faces.back()->SetIgnoreBlink(true);
    }
    SceneObject& Add(int another_character_id, int costume_id) {
        SceneObject& figure = scene.Add("Figure");
        // The figure stays inactive until the ids are set, and Enter then switches it on.
        figure.SetActive(false);
        auto& character = figure.Add<AdventureCharacter>();
        character.another_character_id = another_character_id;
        character.costume_id = costume_id;
        Enter(figure);
        return figure;
    }
    // Only the given keys are set, so without the reset an earlier expression would mix in. An
    // empty map gives the neutral face.
    void Show(const Weights& weights) {
        for (const auto& face : faces) {
            face->FaceMeshParamInit();
            for (const auto& [key, weight] : weights)
                face->SetBlinkParam(key, weight);
        }
        state.engine.Step();
    }
    // Steps until the hair has come to rest.
    void Settle() {
        for (int i = 0; i < 20; ++i)
            state.engine.Step();
    }
};

}

TEST_CASE("portraits of the speaking characters are drawn with each expression, without errors") {
    Portraits portraits;
    portraits.camera.transform().SetLocalPosition({0, 1.5f, 2.2f});
    portraits.camera.transform().LookAt({0, 1.46f, 0});
    portraits.Settle();
    for (const auto& [name, weights] : std::map<std::string, Weights>{
             {"calm", {}},
             {"smile", {{"smile", 100}, {"_A_mouth", 70}}},
             {"blink", {{"smile", 100}, {"_Blink", 115}}},
             {"anger", {{"anger", 100}, {"_O_mouth", 70}, {"_A_mouth", 40}}},
             {"sorrow", {{"sorrow", 100}}},
             {"surprise", {{"surprise", 100}, {"_A_mouth", 70}}},
             {"shout", {{"_A_bigmouth", 100}}},
         }) {
        portraits.Show(weights);
        GraphicsDevice::SavePng("build/gallery/faces-" + name + ".png");
    }
    CHECK(portraits.errors.texts.empty());
}

// Writes the pictures of 2D portraits into content/adventure. Run this after a change to a character's looks:
//
//     build/test/test-game --no-skip -tc="portraits of the story's characters are drawn and saved as files"
TEST_CASE("portraits of the story's characters are drawn and saved as files" * doctest::skip()) {
    Portraits portraits;
    const glm::ivec2 size = {320, 320};
    Camera& camera = portraits.camera;
    camera.background = {0, 0, 0, 0};
    camera.target = Picture::Target(size);
    camera.fieldOfView = 18;
    // A mood's index is its column in the sheet. At 320 pixels per mood, index 3 starts at x =
    // 960.
    const std::array<Weights, 9> moods = {{{},
                                           {{"smile", 100}},
                                           {{"anger", 100}},
                                           {{"sorrow", 100}},
                                           {{"surprise", 100}},
                                           {{"sorrow", 30}, {"eyebrow", 50}},
                                           {{"smile", 35}, {"sorrow", 35}},
                                           {{"_Blink", 115}},
                                           {{"_A_mouth", 70}}}};
    // These figures would otherwise stand in the picture together with the one being drawn.
    for (const auto& face : portraits.faces)
        face->object().SetActive(false);
    // The ids of character and costume. 0 stands for a character's usual costume, which some don't have.
    const std::map<std::string, std::pair<int, int>> cast = {
        {"Haru", {101, 0}},         {"Ren", {201, 0}},          {"Sora", {301, 0}},
        {"Mio", {401, 0}},          {"GangLeader", {503, 503}}, {"OldLady", {505, 505}},
        {"DockWorker", {506, 506}}, {"Librarian", {507, 507}},  {"Pupil", {508, 508}},
        {"LittleGirl", {509, 509}}, {"LostFather", {510, 510}}, {"Sailor", {513, 513}}};
    for (const auto& [name, who] : cast) {
        SceneObject& figure = portraits.Add(who.first, who.second);
        portraits.Settle();
        // All faces get the same size, with the eyes in the same place.
        const glm::vec3 eye = figure.Find("jnt_eye_l")->transform.Position();
        // The distance grows with the eye's offset from the middle, which cancels out the
        // perspective. An offset of 0.03 puts the camera at about 1.09, and 0.04 at about 1.46.
        camera.transform().SetLocalPosition({0, eye.y, std::abs(eye.x) * 36.4f});
        camera.transform().LookAt({0, eye.y + 0.01f, 0});
        Pixels sheet;
        sheet.size = {size.x * int(moods.size()), size.y};
        sheet.bytes.resize(size_t(sheet.size.x * sheet.size.y * 4));
        for (size_t i = 0; i < moods.size(); ++i) {
            portraits.Show(moods[i]);
            // Reading the screen draws the frame, and with it the camera's target.
            GraphicsDevice::Screen();
            const Pixels mood = camera.target->Read();
            // The sheet's rows are longer than the mood's, so each row is copied separately, with
            // 4 bytes per pixel. For mood 2 and row 1, the 1280 bytes at offset 1280 go to (2880 +
            // 640) * 4 = 14080.
            for (int y = 0; y < size.y; ++y)
                std::copy_n(mood.bytes.begin() + y * size.x * 4, size.x * 4,
                            sheet.bytes.begin() + (y * sheet.size.x + int(i) * size.x) * 4);
        }
        WriteFile("content/adventure/Face_" + name + ".png", sheet.ToPng());
        // Add gives all figures the same place, so this one must disappear before the next is
        // drawn.
        figure.SetActive(false);
    }
    CHECK(portraits.errors.texts.empty());
}
