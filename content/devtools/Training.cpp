/*
 * Builds the training scene: a bare room, a camera, the battle world, a panel for choosing
 * opponents, and a cover with the button that creates the party. The helpers add objects and
 * return the component that others need. The scene function at the end links TrainingScene, the
 * camera, the panel and the training spot by pointers, so each has to be created before it is
 * assigned.
 */
#include "content/ui/Widgets.h"
#include "content/world/World.h"
#include "engine/navigation/NavMesh.h"
#include "engine/physics/Physics.h"
#include "engine/render/Light.h"
#include "engine/render/Renderer.h"
#include "game/devtools/SceneJump.h"
#include "game/devtools/training/TestEnemyControllers.h"
#include "game/devtools/training/TrainingPanel.h"
#include "game/devtools/training/TrainingScene.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/CameraController.h"

using namespace solvane;
using namespace solvane::Battle::Training;

namespace {

void AddRoom(Scene& scene) {
    constexpr glm::vec3 size = {40, 0.2f, 40};
    SceneObject& floor = scene.Add("Floor");
    floor.tag = "Wood";
    floor.layer = Layers::Number("BG");
    // The top of the floor lies at y = 0: the box is 0.2 high and centred on its object, so it has
    // to sink by 0.1.
    floor.transform.SetPosition({0, -size.y / 2, 0});
    floor.Add<BoxCollider>().size = size;
    floor.Add<MeshRenderer>().Set(forms::Box(size),
                                  std::make_shared<Material>(Color(0.66f, 0.52f, 0.40f, 1)));
    // Only the layer BG counts here, so walkable parts of the room have to be on it, as the floor
    // is.
    scene.Add("NavMesh").Add<NavMesh>().layers = Layers::Mask({"BG"});
    SceneObject& sun = scene.Add("Sun");
    sun.transform.SetRotation(LookRotation({-0.5f, -1, -0.6f}));
    sun.Add<Light>().intensity = 0.9f;
}

CameraController& AddEye(Scene& scene) {
    SceneObject& eye = scene.Add("Camera");
    eye.transform.SetPosition({0, 2.4f, -11});
    // Comes after SetPosition, because the direction is worked out from the current position. The
    // view drops by 1.4 over 11 metres, about 7 degrees.
    eye.transform.LookAt({0, 1, 0});
    auto& camera = eye.Add<Camera>();
    camera.fieldOfView = 40;
    camera.background = {0.62f, 0.74f, 0.86f, 1};
    auto& follower = eye.Add<CameraController>();
    follower.main_camera = &camera;
    return follower;
}

CustomButton& Choice(ui::Parent parent, const char* name, const char* text, ui::ButtonKind kind) {
    return ui::PushButton<CustomButton>(parent, name, text, kind, {380, 72});
}

// Leaves the name empty and `controller` unset; AddTestEnemy fills in both for its own rows. Name,
// count and padding need 260 + 48 + 40 = 348 of the button's 380.
TrainingPanel::EnemyButton EnemyRow(ui::Parent parent, int enemy_id) {
    TrainingPanel::EnemyButton row{.enemy_id = enemy_id};
    row.button = &ui::PushButton<CustomButton>(parent, fmt::format("Enemy{}", enemy_id), "",
                                               ui::ButtonKind::Plain, {380, 64});
    auto& line = ui::Row(*row.button, "Line", {.padding = {20, 0}});
    row.name = &ui::Text(line, "Name", "", {.size = theme.small});
    ui::Sized(*row.name, {260, 40}, 1);
    row.count = &ui::Text(line, "Count", "0", {.weight = FontWeight::Bold, .horizontal = Align::End});
    ui::Sized(*row.count, {48, 40});
    return row;
}

// Test enemies borrow enemy 502 and differ by their controller, so several rows have the same
// `enemy_id`. Tell such rows apart by their position or by `controller`, not by the id.
template <class Component> void AddTestEnemy(TrainingPanel& panel, ui::Parent parent, const char* name) {
    auto row = EnemyRow(parent, 502);
    row.name->text = name;
    // Each call adds another component to the pawn, so it should run once for each pawn.
    // `Component` needs a GetControllerType method.
    row.controller = [](const PawnObject& pawn) {
        return pawn.object().Add<Component>().GetControllerType();
    };
    panel.enemy_buttons.push_back(row);
}

TrainingPanel& AddPanel(Scene& scene) {
    auto& screen = ui::Screen(scene, "Panel", 20);
    auto& panel = screen.object().Add<TrainingPanel>();
    auto& column = ui::Column(parts::SafeArea(screen), "Column", {.spacing = 12, .padding = 20, .fit = true});
    // Place the panel beside the buttons of the party's members.
    Rect::Of(column.object())->AnchorAt({0, 1}, {0, 1}, {480, -24});
    auto& plate = column.object().Add<Image>();
    plate.color = theme.dim;
    plate.radius = theme.radius;
    ui::Text(column, "Title", "トレーニング", {.size = theme.heading, .weight = FontWeight::Bold});
    // A group of its own, so that the enemies, Clear and Fight can be hidden together while Guard,
    // Reset and Leave stay.
    auto& choice = ui::Column(column, "Choice", {.spacing = 12, .fit = true});
    panel.choice = &choice.object();
    for (int enemy_id : {501, 502, 503, 504})
        panel.enemy_buttons.push_back(EnemyRow(choice, enemy_id));
    AddTestEnemy<SkillTestEnemyControllerComponent>(panel, choice, "スキル用カカシ");
    AddTestEnemy<TestBossControllerComponent>(panel, choice, "テストボス");
    panel.clear_button = &Choice(choice, "Clear", "選び直す", ui::ButtonKind::Quiet);
    panel.fight_button = &Choice(choice, "Fight", "戦闘開始", ui::ButtonKind::Main);
    panel.guard_button = &Choice(column, "Guard", "カカシのガード", ui::ButtonKind::Plain);
    panel.reset_button = &Choice(column, "Reset", "リセット", ui::ButtonKind::Main);
    panel.leave_button = &Choice(column, "Leave", "終了", ui::ButtonKind::Plain);
    return panel;
}

// The party button is held by the panel but lies on the cover, so it disappears together with
// `fade_obj`.
void AddCover(Scene& scene, TrainingScene& root, TrainingPanel& panel) {
    auto& cover = ui::Screen(scene, "Cover", 30);
    ui::Fill(cover, "Back", theme.background);
    auto& column = ui::Column(cover, "Column", {.spacing = 40, .along = Align::Middle});
    root.fade_obj = &cover.object();
    root.fade_text = &ui::Text(column, "Text", "", {.size = theme.heading, .horizontal = Align::Middle});
    panel.party_button =
        &ui::PushButton<CustomButton>(column, "Party", "パーティー生成", ui::ButtonKind::Main);
}

}

static const AuthoredScene training("Assets/Scenes/Training", [](Scene& scene) {
    auto& root = scene.Add("Root").Add<TrainingScene>();
    AddRoom(scene);
    root.camera_controller = &AddEye(scene);
    parts::AddWorld(scene);
    scene.Add("Events").Add<EventManager>();
    AuthoredTemplate::Find("Main/PlayerUI")->Instantiate(scene);
    auto& panel = AddPanel(scene);
    panel.scene = &root;
    panel.battle_obj = &AuthoredTemplate::Find("Battle/TrainingSpot")->Instantiate(scene);
    panel.battle_enemy_group_id = 1;
    panel.create_pos_id = 1;
    panel.battle_area_range = 24;
    AddCover(scene, root, panel);
});

static const SceneJump jump("トレーニング", "Assets/Scenes/Training");
