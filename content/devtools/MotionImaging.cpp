/*
 * Builds a scene with a form for filming motions: the left half is about the party and the field,
 * the right half about the enemies. The scene creates the MotionImagingTestMenuScene first,
 * because the camera, the input, the light and the controls of the form are all stored in its
 * fields. AddPanel lays out the form with the small helpers above it. The SceneJump at the end
 * registers the scene under a title.
 */
#include "content/ui/Widgets.h"
#include "content/world/World.h"
#include "game/devtools/imaging/MotionImagingTestMenuScene.h"
#include "game/devtools/imaging/PlayerInputAssessor.h"
#include "game/devtools/SceneJump.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/CameraController.h"
#include "game/field/scene/FieldScene.h"

using namespace solvane;

namespace {

// The space for the controls of a setting, beside its caption. Settings with several parts divide
// it, so that their right edges line up.
constexpr float width = 500;

// Returns the row with only the caption in it. The caller adds the control, which comes to stand
// to the right of the caption.
LayoutGroup& Setting(ui::Parent rows, const char* caption) {
    auto& line = ui::Row(rows, caption, {.spacing = 16});
    ui::Sized(ui::Text(line, "Caption", caption, {.size = theme.small}), {330, 72});
    return line;
}

LayoutGroup& SettingColumn(ui::Parent halves, const char* name) {
    return ui::Column(halves, name, {.spacing = 18, .across = Align::Start});
}

// Each entry names a field of the scene component by a pointer to member, so the loop can create
// an input and store it in the right field. To add a setting, add a field to the component and an
// entry to the table.
void AddTexts(
    ui::Parent rows,
    std::initializer_list<std::tuple<const char*, const char*, Ref<TextInput> MotionImagingTestMenuScene::*>>
        fields,
    MotionImagingTestMenuScene& root) {
    for (const auto& [caption, hint, input] : fields)
        root.*input = &ui::Field(Setting(rows, caption), "Text", hint, width);
}

void AddPanel(Scene& scene, MotionImagingTestMenuScene& root) {
    auto& screen = ui::Screen(scene, "Panel", 30);
    // The component gets the object of the whole canvas, so it can switch the form on or off as
    // one.
    root.panel = &screen.object();
    ui::Fill(screen, "Back", theme.background);
    auto& rows = ui::Column(parts::SafeArea(screen), "Rows",
                            {.spacing = 18, .padding = 48, .along = Align::Middle, .across = Align::Start});
    ui::Sized(ui::Text(rows, "Title", "モーション撮影", {.size = theme.heading, .weight = FontWeight::Bold}),
              {1100, 64});
    auto& halves = ui::Row(rows, "Halves", {.spacing = 64, .across = Align::Start});
    auto& left = SettingColumn(halves, "Party");
    auto& field = Setting(left, "フィールド");
    root.field_before = &ui::PushButton<CustomButton>(field, "Before", "◀", ui::ButtonKind::Plain, {80, 72});
    root.field_text = &parts::Line(field, "Field", 72, {.size = theme.small, .horizontal = Align::Middle});
    // Two buttons of 80 and two gaps of 16 take 192 units. The text gets the other 308 of the 500.
    ui::Sized(*root.field_text, {width - 192, 72});
    root.field_next = &ui::PushButton<CustomButton>(field, "Next", "▶", ui::ButtonKind::Plain, {80, 72});
    using Test = MotionImagingTestMenuScene;
    AddTexts(left,
             {{"スタイルID（, 区切り）", "空欄なら編成中のパーティー", &Test::styles},
              {"開始位置（x,y,z）", "空欄ならフィールドの中央", &Test::start},
              {"ログに残すステート", "", &Test::motion}},
             root);
    auto& shows = Setting(left, "UIを表示する");
    root.shows_ui = &ui::Switch(shows, "Switch");
    // An empty area that widens the row to match the others. It takes 390 units, which with the
    // gap of 16 leaves 94 for the switch.
    ui::Sized(ui::Area(shows, "Room"), {width - 110, 72});
    AddTexts(SettingColumn(halves, "Enemies"),
             {{"敵ID（, 区切り）", "", &Test::enemies},
              {"敵の位置（x,y,z）", "空欄なら下の距離と方向", &Test::enemy_place},
              {"敵までの距離", "", &Test::distance},
              {"敵の方向（度）", "", &Test::direction}},
             root);
    root.start_button =
        &ui::PushButton<CustomButton>(rows, "Start", "撮影開始", ui::ButtonKind::Main, {1766, 80});
    ui::Sized(
        ui::Text(
            rows, "Help",
            "撮影中：スペースキーで敵が出現、Qキーで高速移動。この画面へは、デバッグメニューの「その他」から"
            "「シーンから渡されたAction実行」で戻ります。",
            {.size = theme.small, .color = theme.faint}),
        {1766, 80});
}

}

static const AuthoredScene motionImaging("Assets/Scenes/MotionImagingTestMenu", [](Scene& scene) {
    SceneObject& main = scene.Add("Main");
    auto& root = main.Add<MotionImagingTestMenuScene>();
    root.field_scene = &main.Add<FieldScene>();
    root.input = &main.Add<PlayerInputAssessor>();
    // The scene opens with the form, so input starts with the action map for the UI.
    root.input->initial_id = PlayerInputAssessor::ActionMapID::UI;
    root.camera_controller = &parts::PlayersEye(scene);
    SceneObject& sun = scene.Add("Sun");
    sun.transform.SetRotation(LookRotation({-0.5f, -1, -0.6f}));
    root._directional_light = &sun.Add<Light>();
    // The light starts switched off, although the component already has a reference to it.
    sun.SetActive(false);
    scene.Add("Events").Add<EventManager>();
    parts::AddWorld(scene);
    AuthoredTemplate::Find("Main/PlayerUI")->Instantiate(scene);
    AddPanel(scene, root);
});
// The path must be the same as that of the AuthoredScene above.
static const SceneJump motionImagingJump("モーション撮影", "Assets/Scenes/MotionImagingTestMenu");
