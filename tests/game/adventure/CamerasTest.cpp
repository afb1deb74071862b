/*
 * Feeds story commands, written as JSON, to camera and layer controllers and compares the
 * resulting scene with worked-out values. Tests on a bare camera stand advance time by hand
 * through `PlayableUpdate`, so a frame count gives a known time. The test with the field runs a
 * whole game instead: it loads the story's scene and reads the field's camera before, during and
 * after the story. The last two tests turn to picture layers and to the object lists of a preset.
 */
#include "engine/cameras/VirtualCamera.h"
#include "engine/core/Random.h"
#include "engine/files/Json.h"
#include "engine/render/Renderer.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/adventure/player/AdventureCameraController.h"
#include "game/adventure/player/AdventureRenderLayerController.h"
#include "game/adventure/player/AdventureSceneInstance.h"
#include "game/core/UIManager.h"
#include "game/field/main/CameraController.h"
#include "tests/support/FieldGame.h"

using namespace solvane;

namespace {

// Settings that the JSON leaves out keep their defaults, so "{}" is a valid command. A test may
// execute the same record twice.
std::shared_ptr<const ScriptCameraInfo> Record(const char* json) {
    return std::make_shared<ScriptCameraInfo>(FromJson<ScriptCameraInfo>(json));
}

constexpr float frame = 1 / 60.0f;

// The order of the members matters, because `eye` is initialised from `stand`. The child's name
// "Camera" is also the name that the animation track in the second test addresses.
struct Shot {
    AdvFieldCameraController& stand = Scene::Open("Story").Add("Stand").Add<AdvFieldCameraController>();
    const Transform& eye = stand.object().AddChild("Camera").transform;

    void Frames(int count) {
        for (; count > 0; --count)
            stand.PlayableUpdate(frame);
    }
    bool IsAt(glm::vec3 place) const { return glm::distance(eye.Position(), place) < 0.001f; }
};

}

TEST_CASE("a story's camera looks at a target while moving, and skipping the story ends the movement") {
    Engine engine;
    // The camera goes from x = -2 to x = 2 in one second, so after 30 frames it is at 0. From
    // there the target at z = 5 lies straight ahead, in direction (0, 0, 1).
    const auto record = Record(R"({"lookAt": {"enable": true, "position": {"z": 5}},
        "cameraTranseform": {"startTransform": {"pos": {"x": -2}}, "moveEnable": true,
                             "move": {"endPos": {"x": 2}, "executeTime": 1}}})");
    Shot shot;
    shot.stand.Execute(record);
    CHECK(shot.IsAt({-2, 0, 0}));
    shot.Frames(30);
    CHECK(shot.IsAt({0, 0, 0}));
    CHECK(glm::distance(shot.eye.Forward(), {0, 0, 1}) < 0.001f);
    // That makes 61 frames. The one beyond a full second keeps rounding in the sum of the steps
    // from leaving the movement just short of its end.
    shot.Frames(31);
    CHECK(shot.IsAt({2, 0, 0}));
    shot.stand.Execute(record);
    shot.Frames(3);
    shot.stand.Finish();
    CHECK(shot.IsAt({2, 0, 0}));
}

TEST_CASE("the final view of a camera clip stays until a story command changes the camera") {
    Engine engine;
    Shot shot;
    auto clip = std::make_shared<AnimationClip>();
    clip->length = 1;
    clip->tracks = {{"Camera", "x", Curve::Linear(0, 6, 1)}};
    shot.stand.Execute(Record("{}"));
    shot.stand.PlayAnimation(clip);
    shot.Frames(30);
    CHECK(shot.IsAt({3, 0, 0}));
    // `Finish` ends the command but not the clip. The clip goes on at 6 units per second, from x =
    // 3 after 30 frames to x = 4 after 40.
    shot.stand.Finish();
    CHECK(shot.IsAt({3, 0, 0}));
    shot.Frames(10);
    CHECK(shot.IsAt({4, 0, 0}));
    shot.stand.SkipAnimation();
    CHECK(shot.IsAt({6, 0, 0}));
    shot.stand.Execute(Record(R"({"cameraTranseform": {"IgnoreStartTransform": true}})"));
    CHECK(shot.IsAt({6, 0, 0}));
    // A start position replaces all three coordinates, so x falls from 6 back to 0.
    shot.stand.Execute(Record(R"({"cameraTranseform": {"startTransform": {"pos": {"z": 2}}}})"));
    CHECK(shot.IsAt({0, 0, 2}));
}

TEST_CASE("after a camera shake the camera is back in its place, also if the shake is interrupted") {
    Engine engine;
    const auto blow = Record(R"({"cameraTranseform": {"IgnoreStartTransform": true},
        "cameraShake": {"enable": true, "oneShake": true, "shakeSize": {"x": 0.5, "y": 0.5}}})");
    const auto quake = Record(R"({"cameraTranseform": {"IgnoreStartTransform": true},
        "cameraShake": {"enable": true, "shakeSize": {"x": 1, "y": 1}, "shakeInterval": 0, "executeTime": 60}})");
    const auto rest = Record(R"({"cameraTranseform": {"IgnoreStartTransform": true}})");
    Shot shot;
    shot.stand.transform().SetPosition({1, 2, 3});
    shot.stand.Execute(blow);
    std::vector<glm::vec3> seen;
    for (int count = 0; count < 6; ++count) {
        shot.Frames(1);
        // A position that lasts several frames is stored once, since only a change from the
        // previous entry adds a new one.
        if (seen.empty() || seen.back() != shot.eye.Position()) seen.push_back(shot.eye.Position());
    }
    // Four positions: three of the shake, and then the camera's own.
    CHECK(seen.size() == 4);
    CHECK(shot.IsAt({1, 2, 3}));
    // `rest` ignores its start transform and so doesn't place the camera itself. If the camera is
    // back in its place afterwards, the change of command has ended the shake's offset.
    const std::function<void()> ends[] = {[&] { shot.stand.Finish(); }, [&] { shot.stand.Execute(rest); }};
    for (const auto& end : ends) {
        shot.stand.Execute(quake);
        shot.Frames(7);
        // Without this check, a shake that never moved the camera would pass too.
        CHECK_FALSE(shot.IsAt({1, 2, 3}));
        end();
        CHECK(shot.IsAt({1, 2, 3}));
    }
}

TEST_CASE("a story uses several cameras, and restores the field's camera at its end") {
    FieldGame game;
    game.Play(30);
    Camera& field = *game.hud.camera_controller->main_camera;
    const glm::vec3 before = field.transform().Position();
    game.Run(AdventureSceneInstance::LoadScene());
    game.Play(2);
    auto& cameras = *Game::Find<AdventureCameraController>();
    const auto ui = UIManager::instance()->uiCamera();
    CHECK(ui->stack == cameras.SubCameraList);
    const auto execute = [&](const char* json) {
        cameras.Execute(Record(json));
        game.Play(2);
    };

    // Puts a character between the camera and the player, and returns that character's opacity.
    const auto stand = [&](SceneObject& somebody) -> const float& {
        somebody.transform.SetPosition(game.hud.GetPlayerTransform()->transform.Position() +
                                       glm::vec3(0, 0, 1));
        return somebody.Add<SkinnedMeshRenderer>().opacity;
    };
    // One character belongs to the field's scene, the other to the story's own object. When both
    // block the view, only the field's character becomes transparent.
    const float &passing = stand(Scene::FindOpen("Field")->Add("Passing")),
                &figure = stand(AdventureManager::instance()->object().AddChild("Figure"));
    const glm::vec3 near = game.hud.GetPlayerTransform()->transform.Position() + glm::vec3(0, 1.2f, 3);
    execute(fmt::format(
                R"({{"cameraTranseform": {{"startTransform": {{"pos": {{"x": {}, "y": {}, "z": {}}}}}}}}})",
                near.x, near.y, near.z)
                .c_str());
    CHECK(passing == 0);
    CHECK(figure == 1);
    // No camera is named, so the command applies to the field's camera. The z component of its
    // viewport is the width, hence 0.5.
    execute(R"({"cameraTranseform": {"startTransform": {"pos": {"y": 50}}},
                "viewportRect": {"enable": true, "rect": {"width": 0.5, "height": 1}},
                "cameraEffect": {"Enable": 1, "Bloom": {"Enable": 1, "intensity": 3}}})");
    CHECK(field.transform().Position().y == doctest::Approx(50));
    CHECK(field.viewport.z == 0.5f);
    CHECK(EffectsVolume::CombinedEffects().bloom->intensity == 3);
    // Camera 2 of a command is element 1 of the list. Texture type 1 gives this camera a target,
    // whose picture `rawImage` shows, while the field's camera has no target.
    execute(R"({"camera": 2, "subCameraEnable": {"camera2": 1}, "renderTexture": {"type": 1}})");
    Camera& second = *cameras.SubCameraList[1];
    CHECK(second.IsActive());
    CHECK(cameras.rawImage->sprite.picture == second.target);
    CHECK(cameras.image->IsActive());
    CHECK_FALSE(field.target);
    // The command names camera 7, yet type 2 also has to take the target away from camera 2.
    execute(R"({"camera": 7, "renderTexture": {"type": 2}})");
    CHECK_FALSE(second.target);
    CHECK_FALSE(cameras.image->IsActive());

    // `dispose` returns the field's camera to the position before the story.
    execute(R"({"dispose": true})");
    CHECK(glm::distance(field.transform().Position(), before) < 0.05f);
    // If the story's scene is unloaded during a shot, the field's camera must also return to the position
    // before the story.
    execute(R"({"cameraTranseform": {"startTransform": {"pos": {"y": 50}}}, "cameraEffect": {"Enable": 2}})");
    CHECK_FALSE(field.postProcessing);
    game.Run(AdventureSceneInstance::UnloadScene());
    game.Play(3);
    CHECK(glm::distance(field.transform().Position(), before) < 0.05f);
    CHECK(field.viewport.z == 1);
    CHECK(ui->stack.empty());
}

TEST_CASE("two layers of a story's picture fade at the same time, and skipping the story ends both fades") {
    Engine engine;
    SceneObject& player = Scene::Open("Story").Add("Player");
    auto& layers = player.Add<AdventureRenderLayerController>();
    for (int layer = 0; layer < 2; ++layer) {
        SceneObject& stage = player.AddChild("Stage");
        stage.Add<Rect>();
        layers.renderLayers.push_back({&stage, &stage.Add<Camera>(), &stage.Add<Image>()});
    }
    const auto fade = [&](const char* json) {
        layers.Execute(std::make_shared<ScriptRendererInfo>(FromJson<ScriptRendererInfo>(json)));
    };
    const auto alpha = [&](size_t layer) { return layers.renderLayers[layer].rawImage->color.a; };
    // Layer 0 fades from 1 to 0 in one second, layer 1 from 0 to 1 in two. A single update of 0.5
    // seconds therefore gives 0.5 and 0.25.
    fade(R"({"id": 0, "alpha": 0, "executeTime": 1})");
    fade(R"({"id": 1, "alpha": 1, "executeTime": 2, "startinfo": {"isActive": true, "alpha": 0}})");
    layers.PlayableUpdate(0.5f);
    CHECK(alpha(0) == doctest::Approx(0.5f));
    CHECK(alpha(1) == doctest::Approx(0.25f));
    layers.Finish();
    CHECK(alpha(0) == 0);
    CHECK(alpha(1) == 1);
    // Only the ids 0 and 1 exist here. An unknown id is an error and isn't ignored.
    CHECK_THROWS(fade(R"({"id": 9})"));
}

TEST_CASE("the Japanese version of a story hides the objects that are only for the English version") {
    Engine engine;
    Ref<SceneObject> own, shared, english;
    // No engine step follows, so the preset has to choose its active objects before `Open`
    // returns.
    Scene::Open("Story", [&](Scene& scene) {
        auto& preset = scene.Add("Preset").Add<AdventurePresetItemGroup>();
        own = &preset.object().AddChild("Own");
        shared = &preset.object().AddChild("Shared");
        english = &preset.object().AddChild("English");
        // A list may contain empty entries. `shared` is in both lists and stays active, `english`
        // is only in the second.
        preset.objectModelGroup = {own, nullptr, shared};
        preset.Preset_en.objectModelGroup = {english, shared};
    });
    CHECK(own->IsActive());
    CHECK(shared->IsActive());
    CHECK_FALSE(english->IsActive());
}
