/*
 * Renders clips as rows of still pictures, so that a person can look through the animations, and
 * fails if an error is logged on the way. Six models of the same style are built once and then
 * reused: for each clip, the figures are paused at different times, one frame is rendered, and the
 * screen is appended to a sheet. Sheets of up to eight rows are written as PNG files.
 */
#include "engine/files/Json.h"
#include "engine/render/Camera.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/Light.h"
#include "engine/render/Renderer.h"
#include "game/world/InsertAnim.h"
#include "game/world/ModelGenerator.h"
#include "tests/support/GameState.h"

using namespace solvane;

namespace {

// Figures side by side, each of which shows another moment of the same clip.
struct FilmStrip {
    static constexpr int moments = 6;
    GameState state{{}, {.pictures = true, .size = {1080, 220}}};
    Scene& scene = Scene::Open("Motions");
    std::vector<Own<ModelGenerator>> generators;
    std::vector<Own<InsertAnim>> players;
    Pixels sheet;

    FilmStrip() {
        UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterGalleryMaster",
                          "CharacterCostumeMaster", "CostumeModelMaster", "ConCharacterGroupMaster"});
        scene.Add("Floor").Add<MeshRenderer>().Set(forms::Plane({40, 40}),
                                                   std::make_shared<Material>(ParseColor("#C9BBA4")));
        auto& sun = scene.Add("Sun").Add<Light>();
        sun.intensity = 0.8f;
        sun.transform().LookAt({-0.5f, -1, -0.9f});
        auto& camera = scene.Add("Camera").Add<Camera>();
        camera.background = ParseColor("#A9C8E6");
        // Without perspective, the figures at the sides look as large as those in the middle.
        camera.orthographic = true;
        camera.orthographicSize = 1.25f;
        camera.transform().SetLocalPosition({0, 3, 10});
        camera.transform().LookAt({0, 0.95f, 0});
        // The callbacks count in this local variable, so the constructor must not return before
        // the six models are ready.
        int ready = 0;
        for (int i = 0; i < moments; ++i) {
            SceneObject& place = scene.Add("Place");
            // With six moments the places are at x = 5, 3, 1, -1, -3 and -5.
            place.transform.SetLocalPosition({float(moments - 1) - 2 * float(i), 0, 0});
            place.transform.SetLocalRotation(glm::angleAxis(glm::radians(-60.0f), glm::vec3(0, 1, 0)));
            generators.push_back(
                engine::Make<ModelGenerator>(place, [&](ModelGenerator&, SceneObject& model) {
                    players.push_back(engine::Make<InsertAnim>());
                    players.back()->Initialized("", model.Get<Animator>());
                    ++ready;
                }));
            generators.back()->CreateModel(1001, ModelGenerator::CostumeParameters());
        }
        state.engine.StepUntil([&] { return ready == moments; });
    }

    void Show(const ClipPtr& clip) {
        // Divides by moments - 1, so the first figure shows the start and the last one the very
        // end. A clip of 2 s is shown at 0, 0.4, 0.8, 1.2, 1.6 and 2 s.
        for (int i = 0; i < moments; ++i)
            players[size_t(i)]->PauseAnim(clip, clip->length * float(i) / float(moments - 1));
        state.engine.Step();
        const Pixels strip = GraphicsDevice::ReadScreen();
        // The strips have the same width, so appending their bytes is enough to place one below
        // the other.
        sheet.size = {strip.size.x, sheet.size.y + strip.size.y};
        sheet.bytes.insert(sheet.bytes.end(), strip.bytes.begin(), strip.bytes.end());
    }
};

}

TEST_CASE("every character animation can be rendered as a strip of still frames without errors") {
    LoggedErrors errors;
    FilmStrip strip;
    std::vector<std::string> names;
    for (auto& file : std::filesystem::directory_iterator("content/character/motion"))
        if (file.path().extension() == ".json") names.push_back(file.path().stem());
    // The order of a directory listing is unspecified. Sorting gives the clips the same place on
    // the sheets in each run.
    std::ranges::sort(names);
    for (size_t i = 0; i < names.size(); ++i) {
        const auto clip = LoadAsset<AnimationClip>("character/motion/" + names[i]);
        strip.state.engine.StepUntil([&] { return clip.IsDone(); });
        strip.Show(clip.Result());
        // Writes a sheet after eight clips and after the last one: 19 clips give sheets 1 and 2
        // with eight rows and sheet 3 with three. `std::exchange` leaves an empty sheet for the
        // next rows.
        if (i % 8 == 7 || i + 1 == names.size())
            WriteFile(fmt::format("build/gallery/motions-{}.png", i / 8 + 1),
                      std::exchange(strip.sheet, {}).ToPng());
    }
    CHECK(errors.texts.empty());
}
