/*
 * Opens small scenes with camera and screen components, then reads the outcome from cameras,
 * images and settings that the whole game shares. The shared values, such as the render scale and
 * the combined effects, are checked as well as the components, because a component may change them
 * only for as long as it is meant to. Timing is part of the checks: some results have to be there
 * right after a call, others after a number of frames.
 */
#include "game/platform/CameraComponents.h"
#include "engine/device/LocalDevice.h"
#include "engine/input/Input.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/Light.h"
#include "engine/render/Material.h"
#include "engine/ui/Build.h"
#include "game/core/SceneRootBase.h"
#include "game/core/UIManager.h"
#include "game/platform/BrightnessManager.h"
#include "game/platform/SetShaderGlobalProperty.h"
#include "game/platform/ShuffleExtensions.h"
#include "game/platform/TapParticle.h"
#include "tests/support/Game.h"
#include "tests/support/GameState.h"

using namespace solvane;

TEST_CASE("after a restart, the screen still has the brightness that the player has chosen") {
    GameState state;
    BrightnessManager* brightness = nullptr;
    Scene::Open("Screen", [&](Scene& scene) {
        auto& screen = ui::Screen(scene, "Screen");
        brightness = &screen.object().Add<BrightnessManager>();
        brightness->_cover = &ui::Fill(screen, "Cover", {0, 0, 0, 0});
        brightness->_profile = &screen.object().Add<EffectsVolume>();
        brightness->_profile->profile = std::make_shared<EffectsProfile>();
        brightness->_profile->profile->colorAdjustments.emplace();
        // Each row holds a brightness level, an exposure and a factor for the cover. The cover's
        // opacity is 1 minus that factor: 0.25 for level 0, and 0 for level 1, at which the cover
        // is switched off.
        brightness->_data_table = {{0, -0.5f, 0.75f}, {1, 0.5f, 1}};
    });
    state.System().brightness_data.brightness = 0;
    brightness->Initialize();
    CHECK(brightness->_cover->color.a == 0.25f);
    // Initialize already darkens the cover, but the exposure has no effect until
    // SetBrightnessEnabled(true).
    CHECK(!EffectsVolume::CombinedEffects().colorAdjustments);
    brightness->SetBrightnessEnabled(true);
    CHECK(EffectsVolume::CombinedEffects().colorAdjustments->postExposure == -0.5f);
    brightness->SetBrightnessSwatchParams(1);
    // Level 7 has no row, so the values of level 1 stay.
    brightness->SetBrightnessSwatchParams(7);
    CHECK(!brightness->_cover->Enabled());
    CHECK(EffectsVolume::CombinedEffects().colorAdjustments->postExposure == 0.5f);
}

TEST_CASE("one camera can render at full resolution while other cameras render at a lower resolution") {
    Engine engine;
    FitRenderScaleControler* fit = nullptr;
    Camera* sharp = nullptr;
    Scene::Open("Cameras", [&](Scene& scene) {
        scene.Add("Coarse").Add<Camera>();
        sharp = &scene.Add("Sharp").Add<Camera>();
        fit = &sharp->object().Add<FitRenderScaleControler>();
    });
    std::map<bool, float> scales;
    // The handler notes the scale just before each camera renders. Reading it after the step would
    // tell nothing, because the shared scale is back at 0.5 by then.
    Camera::BeforeRender().Add(
        [&](Camera& camera) { scales[&camera == sharp] = RenderSettings::Get().scale; });
    RenderSettings::Get().scale = 0.5f;
    engine.Step();
    CHECK(scales == std::map<bool, float>{{false, 0.5f}, {true, 1.0f}});
    CHECK(RenderSettings::Get().scale == 0.5f);
    fit->SetEnabled(false);
    engine.Step();
    CHECK(scales[true] == 0.5f);
}

TEST_CASE("a UI image can display what the main camera renders, and can be hidden") {
    Engine engine;
    std::vector<Image*> images;
    Camera* camera = nullptr;
    Scene::Open("Field", [&](Scene& scene) {
        camera = &scene.Add("Camera").Add<Camera>();
        for (int i = 0; i < 2; ++i) {
            images.push_back(&ui::Picture(ui::Screen(scene, "Screen"), "Image", {10, 10}));
            images.back()->object().Add<CameraRenderTexture>().main_camera = camera;
        }
    });
    engine.Step();
    CHECK(images[1]->sprite.picture == camera->target);
    CHECK(camera->target->Size() == GraphicsDevice::Size());
    // This static call acts on the component that was added last, so the first image stays
    // visible.
    CameraRenderTexture::SetRawImageEnable(false);
    CHECK(images[0]->Enabled());
    CHECK(!images[1]->Enabled());
}

TEST_CASE("a camera renders at the size of the UI image that shows the camera's picture") {
    Engine engine({.pictures = true, .size = {1280, 720}});
    Image* image = nullptr;
    Camera* camera = nullptr;
    Scene::Open("Menu", [&](Scene& scene) {
        camera = &scene.Add("Camera").Add<Camera>();
        image = &ui::Picture(ui::Screen(scene, "Screen"), "Image", {900, 600});
        image->object().Add<CameraPicture>().main_camera = camera;
        image->object().SetActive(false);
    });
    engine.Step();
    CHECK_FALSE(camera->target);
    // The picture must be there at once, not only in the next frame.
    image->object().SetActive(true);
    // The image measures 900 by 600. A width of 960 is half of 1920, so the picture shrinks to 450
    // by 300, although the height of 720 would allow two thirds. On the two largest screens the
    // picture gets nine tenths of the image's size, for example 1620 by 1080 instead of 1800 by
    // 1200.
    for (const auto& [screen, pixels] : std::initializer_list<std::pair<glm::ivec2, glm::ivec2>>{
             {{1280, 720}, {600, 400}},
             {{960, 720}, {450, 300}},
             {{1920, 1080}, {810, 540}},
             {{3840, 2160}, {1620, 1080}},
         }) {
        // The first size is the one that the engine started with, so it is checked without a step
        // in between. Each other size gets one frame to take effect.
        if (screen != GraphicsDevice::Size()) {
            GraphicsDevice::SetFullScreen(screen);
            engine.Step();
        }
        CHECK(camera->target->Size() == pixels);
        CHECK(image->sprite.picture == camera->target);
    }
}

TEST_CASE("taps on the interface and taps beside it show different effects") {
    Engine engine;
    TapParticle* taps = nullptr;
    Scene::Open("Taps", [&](Scene& scene) {
        taps = &scene.Add("Taps").Add<TapParticle>();
        taps->tap_camera = &scene.Add("Camera").Add<Camera>();
        // The templates name the objects they create, so that Find can tell the two effects apart.
        taps->hit_template = std::make_shared<Template>("On", [](SceneObject& root) { root.name = "On"; });
        taps->no_hit_template =
            std::make_shared<Template>("Off", [](SceneObject& root) { root.name = "Off"; });
        auto& button = ui::Panel(ui::Screen(scene, "Screen"), "Button", {200, 200});
        button.object().tag = "UI";
    });
    engine.Step();
    glm::vec2 middle = glm::vec2(GraphicsDevice::Size()) / 2.0f;
    // The press lasts two frames, and another frame runs after the release, so that the next tap
    // is a new press.
    auto tap = [&](glm::vec2 point) {
        Input::SetPointer({.id = 1, .position = point, .pressed = true});
        engine.Step();
        engine.Step();
        Input::RemovePointer(1);
        engine.Step();
    };
    tap(middle);
    CHECK(taps->object().Find("On"));
    tap({5, 5});
    CHECK(taps->object().Find("Off"));
    engine.Step(1.1);
    engine.Step();
    CHECK(!taps->object().Find("On"));
}

TEST_CASE("a scene's global shader properties apply to all materials") {
    Engine engine;
    Scene::Open("Values", [](Scene& scene) {
        using enum SetShaderGlobalProperty::ParamType;
        // Each entry holds both a float and an integer, and the type decides which one is used:
        // 0.5 for `_Wind` and 3 for `_Season`.
        scene.Add("Values").Add<SetShaderGlobalProperty>().property_list = {{"_Wind", FLOAT, 0.5f, 3},
                                                                            {"_Season", INT, 0.5f, 3}};
    });
    CHECK(Properties::Global().GetFloat("_Wind") == 0.5f);
    CHECK(Properties::Global().GetFloat("_Season") == 3);
}

TEST_CASE("shuffling a list can produce every possible order") {
    Engine engine;
    std::map<std::vector<int>, int> orders;
    // Three elements have 6 orders, so 600 rounds give about 100 of each, with a standard
    // deviation of about 9. An even shuffle therefore practically can't fall to 50, but one that
    // strongly neglects an order does.
    for (int i = 0; i < 600; ++i) {
        std::vector list = {1, 2, 3};
        ShuffleExtensions::Shuffle(list);
        ++orders[list];
    }
    CHECK(orders.size() == 6);
    for (auto& [order, count] : orders)
        CHECK(count > 50);
}

TEST_CASE("after the game has started, the UI is drawn on top of the scene") {
    Game game;
    // This has to be a reference, because the component reacts to the shared flag and not to a
    // copy. Until the flag is true, the base camera's stack must stay empty.
    auto& started = SceneRootBase::systemroot_info().is_initialize;
    started = false;
    Ref<Camera> base, overlay;
    Scene::Open("test", [&](Scene& scene) {
        base = &scene.Add("Base").Add<Camera>();
        overlay = &scene.Add("Overlay").Add<Camera>();
        auto& setting = scene.Add("Setting").Add<CameraOverlaySetting>();
        setting.base_camera = base;
        setting.overlay_camera_list = {overlay};
        setting.base_ui_camera = false;
        setting.add_ui_camera_camera_stack = true;
    });
    game.StepFrames(3);
    CHECK(base->stack.empty());
    started = true;
    game.StepFrames(3);
    // Cameras later in the stack are drawn over earlier ones, so the UI camera has to come after
    // `overlay`. The component itself also turns `overlay` into an overlay camera, as nothing in
    // this test does so.
    REQUIRE(base->stack.size() == 2);
    CHECK(base->stack[1] == UIManager::instance()->uiCamera());
    CHECK(overlay->renderType == Camera::RenderType::Overlay);
}
