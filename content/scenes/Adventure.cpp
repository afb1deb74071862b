/*
 * Builds the scene that plays stories, in one builder at the end that calls the helpers above it.
 * The helpers create cameras, canvases and widgets, and store pointers to them in the components
 * that use them, so most of the code is wiring. The components sit together on the Player object,
 * while the story's cameras stand beside it under the root. The order of calls matters: the
 * pictures need the characters' component to exist already, and the debug component looks up
 * canvases by the names that the helpers gave them.
 */
#include "content/ui/StoryWindow.h"
#include "content/ui/Widgets.h"
#include "engine/cameras/VirtualCamera.h"
#include "engine/render/Light.h"
#include "game/adventure/engine/AdventureLogController.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureMessageTextController.h"
#include "game/adventure/engine/AdventureResourceManager.h"
#include "game/adventure/engine/AdventureSelectController.h"
#include "game/adventure/engine/AdventureSkipController.h"
#include "game/adventure/engine/AdventureTalkCamera.h"
#include "game/adventure/player/AdvCameraOverlaySetting.h"
#include "game/adventure/player/AdventureAutoNext.h"
#include "game/adventure/player/AdventureBlockList.h"
#include "game/adventure/player/AdventureCameraController.h"
#include "game/adventure/player/AdventureCharacters.h"
#include "game/adventure/player/AdventureDebug.h"
#include "game/adventure/player/AdventureDrawnFace.h"
#include "game/adventure/player/AdventureFades.h"
#include "game/adventure/player/AdventureLensFlare.h"
#include "game/adventure/player/AdventureLipSync.h"
#include "game/adventure/player/AdventureMenu.h"
#include "game/adventure/player/AdventureMessageWindow.h"
#include "game/adventure/player/AdventureObjectModelController.h"
#include "game/adventure/player/AdventureOverlays.h"
#include "game/adventure/player/AdventurePictures.h"
#include "game/adventure/player/AdventureRenderLayerController.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/adventure/player/AdventureScriptMovieController.h"
#include "game/adventure/player/AdventureSounds.h"
#include "game/adventure/player/AdventureTimeline.h"
#include "game/adventure/player/AdventureUICanvasUpdateLayer.h"
#include "game/adventure/player/AdventureVoices.h"
#include "game/platform/CameraComponents.h"

using namespace solvane;

namespace {

SheetPtr NodSheet() {
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = 0.9f;
    sheet->wrap = Wrap::Loop;
    // The first and last keys hold the same height, and the last key lies at the sheet's full 0.9
    // seconds, so the loop restarts without a jump.
    sheet->tracks = {{"", Animated::MoveY, {{0, 0}, {0.45f, -10}, {0.9f, 0}}}};
    return sheet;
}

// Adds a light to a camera, so that no face is in the dark.
void AddFaceLight(SceneObject& camera, float range) {
    // The light is a child of the camera, so it keeps its offset of 0.6 to the side and 0.7 up
    // wherever the story moves the camera.
    auto& light = camera.AddChild("Light").Add<Light>();
    light.transform().SetLocalPosition({0.6f, 0.7f, 0});
    light.range = range;
    light.intensity = 0.4f;
}

// Shows a camera's view in the image. The image fills the screen, so the view is drawn at full resolution.
void ShowSharply(Image& image, Camera& camera) {
    auto& picture = image.object().Add<CameraPicture>();
    picture.main_camera = &camera;
    picture.scale = 1;
}

// Adds the stage for a layer's models. It is far below every field, so that its camera sees only these
// models.
AdventureRenderLayerController::RenderTextureCamera Stage(SceneObject& player, int layer) {
    SceneObject& stage = player.AddChild("Stage");
    // Layers 0 to 3 stand at x = 0, 60, 120 and 180. With a far plane of 20 and a narrow view, no
    // stage's camera reaches the models of the next stage.
    stage.transform.SetPosition({60 * layer, -181.5f, 0});
    SceneObject& eye = stage.AddChild("Camera");
    // The camera stands 3.6 in front of the stage's origin, where the pivot is, and is turned to
    // look back at it along negative Z.
    eye.transform.SetLocalPosition({0, 1.2f, 3.6f});
    eye.transform.SetLocalRotation(LookRotation({0, 0, -1}));
    auto& camera = eye.Add<Camera>();
    camera.fieldOfView = 30;
    camera.farPlane = 20;
    // The background has zero alpha, so the pictures behind a layer's image stay visible wherever
    // no model is drawn.
    camera.background = {0, 0, 0, 0};
    AddFaceLight(eye, 7);
    // The image is still null here. AddPictures sets it once the layer has its place on the
    // canvas.
    return {&stage.AddChild("Pivot"), &camera, nullptr};
}

// Children of the canvas are drawn in the order in which they are added: the background, then the
// four character layers from 0 to 3, then the still, which therefore covers the characters. The
// player must already have AdventureCharacters, because each layer hands its pivot to that
// component.
void AddPictures(SceneObject& player) {
    auto& canvas = ui::Screen(player.AddChild("Pictures"), 100);
    const auto stage = [&](const char* name) {
        auto& image = ui::Fill(canvas, name, Color(1));
        image.fit = PictureFit::Cover;
        return &image;
    };
    auto& pictures = player.Add<AdventurePictures>();
    pictures.stillStage = stage("Background");
    auto& layers = player.Add<AdventureRenderLayerController>();
    for (int layer = 0; layer < 4; ++layer) {
        // Use this reference only within one pass of the loop, because the next emplace_back may
        // move the elements.
        auto& shown = layers.renderLayers.emplace_back(Stage(player, layer));
        shown.rawImage = stage("Characters");
        ShowSharply(*shown.rawImage, *shown.camera);
        // Pivots are added in step with the layers, so the same index finds a layer and its pivot.
        player.GetRequired<AdventureCharacters>().modelPivots.push_back(shown.modelPivot);
    }
    pictures.stillStageEx = stage("Still");
}

void AddFilms(SceneObject& player) {
    auto& films = player.Add<AdventureScriptMovieController>();
    auto& screen = ui::Fill(ui::Screen(player.AddChild("Films"), 110), "Film", Color(1));
    screen.fit = PictureFit::Cover;
    // The film's canvas has 110, between the pictures at 100 and the overlays at 120. The image
    // starts inactive, so it covers no picture before a film is shown.
    screen.object().SetActive(false);
    films.movie_controller = &screen.object().Add<MoviePlayer>();
}

// A white disc that fades towards its edge.
std::shared_ptr<const Picture> SoftDisc() {
    constexpr int size = 64;
    Pixels pixels{.size = {size, size}};
    for (int i = 0; i < size * size; ++i) {
        // Maps the centre of each pixel to the range from -1 to 1 on both axes. For example,
        // column 0 gives 0.5 / 32 - 1 = -0.984, and column 32 gives 0.016. The integer division i
        // / size is intended: it yields the row.
        const glm::vec2 away = (glm::vec2(i % size, i / size) + 0.5f) / (size / 2.0f) - 1.0f;
        // Distances above 1 would make the value negative, as in the corners, where the distance
        // is about 1.39. The clamp turns them into 0, so the corners are fully transparent.
        const float light = std::clamp(1 - glm::length(away), 0.0f, 1.0f);
        // Squaring makes the disc fade faster away from its middle. Halfway to the edge the light
        // is 0.5, so the alpha is 255 * 0.25, stored as 63.
        pixels.bytes.insert(pixels.bytes.end(), {255, 255, 255, uint8_t(255 * light * light)});
    }
    return std::make_shared<Picture>(pixels);
}

void AddLensFlare(SceneObject& player) {
    auto& flare = player.Add<AdventureLensFlare>();
    auto& canvas = ui::Screen(player.AddChild("LensFlare"), 90);
    // The picture is computed once, and all ghosts share it. They differ only in size and color.
    const auto disc = SoftDisc();
    for (const auto& [size, color] : {std::pair(900.0f, "#FFE9B0F0"),
                                      {240.0f, "#FFFFFFFF"},
                                      {110.0f, "#FFC07070"},
                                      {60.0f, "#FFE0A080"},
                                      {260.0f, "#FFB07048"},
                                      {420.0f, "#C0D0FF38"}}) {
        auto& ghost = ui::Picture(canvas, "Ghost", {size, size});
        ghost.sprite = {disc};
        ghost.color = ParseColor(color);
        // Each ghost starts in the middle of the screen. The order of the list above is also the
        // order in `flare.ghosts`.
        Rect::Of(ghost.object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0});
        flare.ghosts.emplace_back(&ghost);
    }
}

// Adds the effects and symbols that are drawn in front of the pictures and characters.
void AddOverlays(SceneObject& player) {
    auto& overlays = player.Add<AdventureOverlays>();
    SceneObject& eye = player.AddChild("EffectCamera");
    // The effects have a place of their own, far below the models' stages at -181.5. The far plane
    // of 3 keeps everything else out of this camera's view.
    eye.transform.SetPosition({0, -300, 0});
    overlays.EffectCamera = &eye.Add<Camera>();
    overlays.EffectCamera->orthographic = true;
    overlays.EffectCamera->orthographicSize = 1;
    overlays.EffectCamera->farPlane = 3;
    overlays.EffectCamera->background = {0, 0, 0, 0};
    overlays.ParticleManpu = &eye.AddChild("Manpu");
    // Halfway between the camera and its far plane of 3, so that effects have room in front of and
    // behind this point.
    overlays.ParticleManpu->transform.SetLocalPosition({0, 0, 1.5f});
    auto& canvas = ui::Screen(player.AddChild("UICanvas"), 120);
    canvas.object().Add<AdventureUICanvasUpdateLayer>();
    overlays.EffectRender = &ui::Fill(canvas, "EffectRender", Color(1));
    ShowSharply(*overlays.EffectRender, *overlays.EffectCamera);
    // Each pair holds the address of a slot in the component, so the assignment in the loop fills
    // the component itself. These images are added after EffectRender and so are drawn in front of
    // it.
    for (const auto& [name, image] : {std::pair("VFXRender", &overlays.VFXRender[0]),
                                      {"VFXRender1", &overlays.VFXRender[1]},
                                      {"VFXRender2", &overlays.VFXRender[2]}})
        *image = &ui::Fill(canvas, name, Color(1));
    // The symbols stay inside the safe area, unlike the effect images, which fill the whole
    // screen.
    overlays.Manpu = &ui::Area(parts::SafeArea(canvas), "Manpu").object();
}

// Adds a camera of the story. The story's script places and moves the camera.
template <class Eye> Eye& Shot(SceneObject& root, const char* name) {
    // Two objects make up one camera: the stand carries the controller, and its child carries the
    // camera, so a movement of the stand carries the camera along.
    SceneObject& stand = root.AddChild(name);
    stand.Add<AdvFieldCameraController>();
    SceneObject& eye = stand.AddChild("Camera");
    // Switched off before the camera component is added, so the new camera is at no moment active
    // in the scene.
    eye.SetActive(false);
    return eye.Add<Eye>();
}

void AddCameras(SceneObject& root, AdventureCameraController& cameras) {
    auto& main = Shot<VirtualCamera>(root, "AdvFieldCamera");
    // Above the talk camera's 900, so that the story's own camera takes precedence when both are
    // active.
    main.priority = 1000;
    AddFaceLight(main.object(), 6);
    cameras.controllCamera = &main;
    auto& stack = root.Add<AdvCameraOverlaySetting>();
    for (const char* name : {"SubCamera1", "SubCamera2", "SubCamera3"}) {
        auto& camera = Shot<Camera>(root, name);
        camera.fieldOfView = 30;
        cameras.SubCameraList.emplace_back(&camera);
    }
    // Set after the loop, when the list holds all three cameras.
    stack.overlay_camera_list = cameras.SubCameraList;
    cameras.volume = &root.AddChild("Effects").Add<EffectsVolume>();
    cameras.volume->priority = 100;
    // A frame on the screen, with the view of one of the cameras in it
    auto& canvas = ui::Screen(root.AddChild("Overlay"), 150);
    auto& frame = parts::Shape(parts::SafeArea(canvas), "Frame", Color(1), 20);
    Rect::Of(frame.object())->AnchorAt({0, 1}, {0, 1}, {72, -72}).size = {660, 500};
    cameras.image = &frame;
    cameras.rawImage = &ui::Fill(frame, "Picture", Color(1));
    // The margin of 14 leaves a white border around the view: 632 by 472 of the frame's 660 by
    // 500.
    Rect::Of(cameras.rawImage->object())->Fill(14, 14, 14, 14);
    frame.object().SetActive(false);
}

void AddWindow(SceneObject& shown, AdventureMessageWindow& window, AdventureDrawnFace& drawn) {
    const auto [box, name, nameText, text] = parts::AddStoryWindow(shown);
    window.messageWindow = &box.object();
    window.nameWindow = &name.object();
    window.nameText = &nameText;
    window.messageText = &text;
    // The speaker's picture stands on the upper edge of the window.
    window.characterImage = &ui::Picture(box, "Speaker", {320, 320});
    window.characterImage->color = Color(1);
    window.characterImage->fit = PictureFit::Whole;
    // The arguments are the anchor on the parent, the pivot on the object itself and the offset
    // between them. Here the picture's lower right corner lies on the window's upper right corner,
    // moved 40 to the left.
    Rect::Of(window.characterImage->object())->AnchorAt({1, 1}, {1, 0}, {-40, 0});
    auto& bust_up = ui::Area(box, "BustUp");
    // The first child is drawn behind all others, and so behind the speaker's name.
    bust_up.object().SetSiblingIndex(0);
    // The lower left corner of this area lies on the window's upper edge, 28 from its left end, so
    // the bust rises above the window.
    bust_up.AnchorAt({0, 1}, {0, 0}, {28, 0}).size = {340, 340};
    drawn.currentCharaBustUpRoot = &bust_up.object();
    auto& ready = ui::Text(box, "Ready", "▼", {.color = theme.accent, .horizontal = Align::Middle});
    Rect::Of(ready.object())->AnchorAt({1, 0}, {1, 0}, {-40, 24}).size = {48, 48};
    parts::AnimationPlayer(ready.object(), "Nod", NodSheet());
    window.readyIcon = &ready.object();
    // Hidden until the first message.
    box.object().SetActive(false);
    // This icon also appears without the message window. So the icon is placed in the window's corner, but
    // isn't a child of the window.
    window.invalidIcon = &parts::Shape(*box.object().Parent(), "Refused", theme.text, 16, 4);
    window.invalidIcon->shadow = {0, 0, 0, 0.6f};
    // Measured from the middle of the parent's lower edge to the icon's lower right corner. The
    // icon thus spans 660 to 692 to the right of the middle, and 116 to 148 above the edge.
    Rect::Of(window.invalidIcon->object())->AnchorAt({0.5f, 0}, {1, 0}, {692, 116}).size = {32, 32};
}

CustomButton& MenuButton(ui::Parent row, const char* name, const char* text) {
    return ui::PushButton<CustomButton>(row, name, text, ui::ButtonKind::Plain, {184, 60});
}

// Takes `shown` as the menu's canvas. The message window and the choices are in the same object,
// so hiding it hides them together with the buttons.
void AddMenu(SceneObject& shown, AdventureMenu& menu) {
    menu.uiCanvas = &shown;
    auto& row = ui::Row(parts::SafeArea(shown), "Menu", {.spacing = 14, .along = Align::End, .fit = true});
    Rect::Of(row.object())->AnchorAt({1, 1}, {1, 1}, {-36, -28});
    // Adds a frame as a child of the button, so the button must be created and stored in the menu
    // before its mark is made.
    const auto mark = [](const Ref<CustomButton>& button) {
        return &parts::Shape(*button, "On", theme.chosen, theme.radius, 4).object();
    };
    menu.LogButton = &MenuButton(row, "Log", "ログ");
    menu.VolumeOption = &MenuButton(row, "Volume", "音量");
    menu.FullScreenButton = &MenuButton(row, "FullScreen", "UI非表示");
    menu.SpeedButton = &MenuButton(row, "Speed", "早送り");
    menu.speed_mark = mark(menu.SpeedButton);
    menu.AutoButton = &MenuButton(row, "Auto", "オート");
    menu.auto_mark = mark(menu.AutoButton);
    menu.SkipButton = &MenuButton(row, "Skip", "スキップ");
    menu.CloseButton = &MenuButton(row, "Menu", "メニュー");
    for (const auto& button : {menu.LogButton, menu.VolumeOption, menu.FullScreenButton, menu.SpeedButton,
                               menu.AutoButton, menu.SkipButton, menu.CloseButton})
        parts::ButtonCursor(*button, theme.radius);
}

void AddChoices(SceneObject& shown, AdventureSelectController& choices) {
    choices.button = AuthoredTemplate::Find("Adventure/SelectButton");
    auto& column = ui::Column(parts::SafeArea(shown), "Choices", {.spacing = 16, .along = Align::Middle});
    // Keeps the lower 600 of the safe area free of choices, so that they don't cover the message
    // window.
    Rect::Of(column.object())->Fill(0, 104, 0, 600);
    choices.buttonRoot = &column.object();
}

}

// The scene that plays all stories. It is loaded beside the field's scene.
static const AuthoredScene adventure("Assets/Scenes/Adventure", [](Scene& scene) {
    SceneObject& root = scene.Add("AdventureScene");
    auto& manager = root.Add<AdventureManager>();
    root.Add<AdventureScriptBlockController>();
    root.Add<AdventureResourceManager>();
    root.AddChild("BlockListTimeline").Add<AdventureBlockList>();
    root.Add<AdventureMessageTextController>();
    root.Add<AdventureSkipController>();
    manager.talkCamera = &root.Add<AdventureTalkCamera>();
    SceneObject& talk = root.AddChild("TalkCamera");
    // Inactive before it gets its camera, for the same reason as the cameras made by Shot.
    talk.SetActive(false);
    manager.talkCamera->camera = &talk.Add<VirtualCamera>();
    manager.talkCamera->camera->priority = 900;
    AddFaceLight(talk, 6);
    // Keep the order in which the components are added, because the story calls them in this order. For
    // example, AdventureCharacters must stop old motions before AdventureTimeline starts new motions.
    SceneObject& player = root.AddChild("Player");
    manager.adventureSceneController = &player.Add<AdventureSceneProcessController>();
    auto& window = player.Add<AdventureMessageWindow>();
    player.Add<AdventureCharacters>();
    player.Add<AdventureObjectModelController>();
    player.Add<AdventureLipSync>();
    auto& drawn = player.Add<AdventureDrawnFace>();
    player.Add<AdventureFades>();
    AddLensFlare(player);
    // Needs AdventureCharacters, which was added above. AddPictures asks for it with GetRequired.
    AddPictures(player);
    AddCameras(root, player.Add<AdventureCameraController>());
    player.Add<AdventureTimeline>();
    player.Add<AdventureSounds>();
    // In an assignment C++ evaluates the right side first, so LipSync is added to the player
    // before AdventureVoices. Splitting this line can change the order of the components.
    player.Add<AdventureVoices>().VoiceDeformer = &player.Add<LipSync>();
    manager.VoiceAsset = &player.Add<SoundSource>();
    AddFilms(player);
    AddOverlays(player);
    player.Add<AdventureAutoNext>();
    auto& choices = player.Add<AdventureSelectController>();
    auto& menu = player.Add<AdventureMenu>();
    // Binds the back key to the menu's skip action, as a pair of an object and its method.
    manager.back_key = {&menu, &AdventureMenu::SkipButtonAction};
    auto& canvas = ui::Screen(player.AddChild("Interface"), 1000);
    window.uiCanvas = &canvas;
    // An invisible button over the whole screen catches the taps. It is added before "Shown", so
    // the menu's buttons and the choices lie in front of it. It also stays outside "Shown", and so
    // remains when that object is hidden.
    menu.Adv_TapArea = &ui::Fill(canvas, "Tap", {0, 0, 0, 0}).object().Add<CustomButton>();
    menu.Adv_TapArea->_buttonAnimation = false;
    SceneObject& shown = ui::Area(canvas, "Shown").object();
    AddMenu(shown, menu);
    // The window and the menu were added to the player earlier, to keep the order of components.
    // Their widgets can only be made now that the canvas exists.
    AddWindow(shown, window, drawn);
    AddChoices(shown, choices);
    auto& debug = player.Add<AdventureDebug>();
    // These names must match the ones that AddPictures, AddFilms and AddLensFlare give to their
    // canvases. The result of Find is used without a check, so rename them in both places.
    for (const char* pictures : {"Pictures", "Films", "LensFlare"})
        debug.uiDebugAdvCanvas.emplace_back(&player.Find(pictures)->Add<CanvasGroup>());
    debug.uiDebugCanvas = &player.Find("UICanvas")->Add<CanvasGroup>();
    debug.uiCanvas = &canvas.object().Add<CanvasGroup>();
    // The log is the last child of the canvas, so it is drawn in front of the menu, the window and
    // the choices.
    manager.adventureLogController = &AuthoredTemplate::Find("Adventure/Log")
                                          ->Instantiate(canvas.object())
                                          .GetRequired<AdventureLogController>();
});
