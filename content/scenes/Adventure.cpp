#include "content/ui/StoryWindow.h"
#include "content/ui/Widgets.h"
#include "engine/cameras/VirtualCamera.h"
#include "game/adventure/engine/AdventureLogController.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureMessageTextController.h"
#include "game/adventure/engine/AdventureResourceManager.h"
#include "game/adventure/engine/AdventureSelectController.h"
#include "game/adventure/engine/AdventureSkipController.h"
#include "game/adventure/engine/AdventureTalkCamera.h"
#include "game/adventure/player/AdventureAutoNext.h"
#include "game/adventure/player/AdventureCameraController.h"
#include "game/adventure/player/AdventureCharacters.h"
#include "game/adventure/player/AdventureDrawnFace.h"
#include "game/adventure/player/AdventureFades.h"
#include "game/adventure/player/AdventureLipSync.h"
#include "game/adventure/player/AdventureMenu.h"
#include "game/adventure/player/AdventureMessageWindow.h"
#include "game/adventure/player/AdventureObjectModelController.h"
#include "game/adventure/player/AdventurePictures.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/adventure/player/AdventureTimeline.h"

using namespace solvane;

namespace {

SheetRef NodSheet() {
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = 0.9f;
    sheet->wrap = Wrap::Loop;
    sheet->tracks = {{"", Animated::MoveY, {{0, 0}, {0.45f, -10}, {0.9f, 0}}}};
    return sheet;
}

// Far below every field, where the camera sees nobody else.
void AddStage(SceneObject& player, AdventurePictures& pictures, AdventureCharacters& characters) {
    SceneObject& stage = player.AddChild("Stage");
    stage.transform.SetPosition({0, -181.5f, 0});
    for (int layer = 0; layer < 4; ++layer)
        characters.modelPivots.emplace_back(&stage.AddChild("Pivot"));
    SceneObject& eye = stage.AddChild("Camera");
    eye.transform.SetLocalPosition({0, 1.2f, 3.6f});
    eye.transform.SetLocalRotation(LookRotation({0, 0, -1}));
    auto& camera = eye.Add<Camera>();
    camera.fieldOfView = 30;
    camera.farthest = 20;
    camera.background = {0, 0, 0, 0};
    pictures.renderCamera = &camera;
}

void AddPictures(SceneObject& player, AdventurePictures& pictures) {
    auto& canvas = ui::Screen(player.AddChild("Pictures"), 100);
    const auto stage = [&](const char* name) {
        auto& image = ui::Fill(canvas, name, Color(1));
        image.fit = PictureFit::Cover;
        return &image;
    };
    pictures.stillStage = stage("Background");
    pictures.renderLayer = stage("Characters");
    pictures.stillStageEx = stage("Still");
}

void AddWindow(SceneObject& shown, AdventureMessageWindow& window, AdventureDrawnFace& drawn) {
    const auto [box, name, nameText, text] = parts::AddStoryWindow(shown);
    window.messageWindow = &box.object();
    window.nameWindow = &name.object();
    window.nameText = &nameText;
    window.messageText = &text;
    // Stands on the window.
    window.characterImage = &ui::Picture(box, "Speaker", {320, 320});
    window.characterImage->fit = PictureFit::Whole;
    Rect::Of(window.characterImage->object())->At({1, 1}, {1, 0}, {-40, 0});
    auto& bust_up = ui::Area(box, "BustUp");
    bust_up.At({1, 1}, {1, 0}, {-40, 0}).size = {340, 340};
    drawn.currentCharaBustUpRoot = &bust_up.object();
    auto& ready = ui::Text(box, "Ready", "▼", {.color = theme.accent, .horizontal = Align::Middle});
    Rect::Of(ready.object())->At({1, 0}, {1, 0}, {-40, 24}).size = {48, 48};
    parts::AnimationPlayer(ready.object(), "Nod", NodSheet());
    window.readyIcon = &ready.object();
    window.invalidIcon = &parts::Shape(box, "Refused", theme.faint, 12, 4);
    Rect::Of(window.invalidIcon->object())->At({1, 0}, {1, 0}, {-52, 36}).size = {24, 24};
}

CustomButton& MenuButton(ui::Parent row, const char* name, const char* text) {
    return ui::PushButton<CustomButton>(row, name, text, ui::ButtonKind::Plain, {184, 60});
}

void AddMenu(SceneObject& shown, AdventureMenu& menu) {
    menu.uiCanvas = &shown;
    auto& row = ui::Row(parts::SafeArea(shown), "Menu", {.spacing = 14, .along = Align::End, .fit = true});
    Rect::Of(row.object())->At({1, 1}, {1, 1}, {-36, -28});
    const auto mark = [](const Ref<CustomButton>& button) {
        return &parts::Shape(*button, "On", theme.accent, theme.radius, 4).object();
    };
    menu.LogButton = &MenuButton(row, "Log", "ログ");
    menu.VolumeOption = &MenuButton(row, "Volume", "音量");
    menu.FullScreenButton = &MenuButton(row, "FullScreen", "画面だけ");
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
    auto& column = ui::Column(parts::SafeArea(shown), "Choices", {.spacing = 28, .along = Align::Middle});
    Rect::Of(column.object())->Fill(0, 130, 0, 600);
    choices.buttonRoot = &column.object();
}

}

// Every story plays here, beside the scene of the field.
static const AuthoredScene adventure("Assets/Scenes/Adventure", [](Scene& scene) {
    SceneObject& root = scene.Add("AdventureScene");
    auto& manager = root.Add<AdventureManager>();
    root.Add<AdventureScriptBlockController>();
    root.Add<AdventureResourceManager>();
    root.Add<AdventureMessageTextController>();
    root.Add<AdventureSkipController>();
    const auto view = [&root](const char* name, int priority) {
        SceneObject& eye = root.AddChild(name);
        eye.SetActive(false);
        auto& camera = eye.Add<VirtualCamera>();
        camera.priority = priority;
        return &camera;
    };
    manager.talkCamera = &root.Add<AdventureTalkCamera>();
    manager.talkCamera->camera = view("TalkCamera", 900);
    // The parts work in this order.
    SceneObject& player = root.AddChild("Player");
    manager.adventureSceneController = &player.Add<AdventureSceneProcessController>();
    auto& window = player.Add<AdventureMessageWindow>();
    auto& characters = player.Add<AdventureCharacters>();
    player.Add<AdventureObjectModelController>();
    player.Add<AdventureLipSync>();
    auto& drawn = player.Add<AdventureDrawnFace>();
    player.Add<AdventureFades>();
    auto& pictures = player.Add<AdventurePictures>();
    auto& camera = player.Add<AdventureCameraController>();
    camera.controllCamera = view("Camera", 1000);
    player.Add<AdventureTimeline>();
    player.Add<AdventureAutoNext>();
    auto& choices = player.Add<AdventureSelectController>();
    auto& menu = player.Add<AdventureMenu>();
    manager.back_key = {&menu, &AdventureMenu::SkipButtonAction};
    AddStage(player, pictures, characters);
    AddPictures(player, pictures);
    auto& canvas = ui::Screen(player.AddChild("Interface"), 1000);
    window.uiCanvas = &canvas;
    menu.Adv_TapArea = &ui::Fill(canvas, "Tap", {0, 0, 0, 0}).object().Add<CustomButton>();
    menu.Adv_TapArea->_buttonAnimation = false;
    SceneObject& shown = ui::Area(canvas, "Shown").object();
    AddMenu(shown, menu);
    AddWindow(shown, window, drawn);
    AddChoices(shown, choices);
    manager.adventureLogController =
        &AuthoredTemplate::Find("Adventure/Log")->Instantiate(canvas.object()).Need<AdventureLogController>();
});
