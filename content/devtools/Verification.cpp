/*
 * Builds the verification scene: a list of tasks, a log and statistics in three corners, and a row
 * of switches in the fourth. VerificationScene gets pointers to the widgets and the sample, and
 * rows that it can fill. Each switch works by click and by number key; the first three call the
 * root, while the other two act directly on the grid tool and the camera's effect.
 */
#include "content/ui/Widgets.h"
#include "engine/physics/Physics.h"
#include "engine/render/Light.h"
#include "engine/render/Renderer.h"
#include "game/devtools/LevelTools.h"
#include "game/devtools/PostEffect.h"
#include "game/devtools/verification/VerificationScene.h"
#include "game/devtools/verification/VerificationStats.h"

using namespace solvane;

namespace {

const AuthoredTemplate rootPoint("DevTools/RootPoint", [](SceneObject& root) {
    root.Add<LDToolRootPoint>();
    root.Add<MeshRenderer>().Set(forms::Sphere(0.3f, 8), std::make_shared<Material>(theme.warning));
});

SceneObject& AddSample(Scene& scene) {
    SceneObject& sample = scene.Add("Sample");
    sample.transform.SetPosition({0, 1, 5});
    sample.Add<MeshRenderer>().Set(forms::Box({1, 2, 1}), std::make_shared<Material>(theme.accent));
    sample.SetActive(false);
    return sample;
}

Camera& AddLens(Scene& scene) {
    SceneObject& sun = scene.Add("Sun");
    sun.transform.SetRotation(LookRotation({-0.5f, -1, -0.6f}));
    sun.Add<Light>().intensity = 0.9f;
    SceneObject& eye = scene.Add("Camera");
    eye.transform.SetPosition({0, 5, 12});
    eye.transform.LookAt({0, 3.2f, 0});
    auto& camera = eye.Add<Camera>();
    camera.fieldOfView = 45;
    camera.background = {0.62f, 0.74f, 0.86f, 1};
    auto& effect = eye.Add<PostEffect>();
    // Turns the picture grey. The weights add up to 1, so white stays white, while pure green
    // becomes a grey of 0.6. Alpha is passed on unchanged.
    effect.shader = R"(#version 330 core
in vec2 uv;
uniform sampler2D picture;
out vec4 result;
void main() {
    vec4 color = texture(picture, uv);
    result = vec4(vec3(dot(color.rgb, vec3(0.3, 0.6, 0.1))), color.a);
}
)";
    // Off at first; the fifth switch finds the effect again through the camera's object.
    effect.SetEnabled(false);
    return camera;
}

LDToolSetRootPoint& AddGrid(Scene& scene) {
    SceneObject& grid = scene.Add("Grid");
    auto& volume = grid.Add<BoxCollider>();
    volume.size = {12, 1, 12};
    // Disabled, so that nothing collides with the box. Its size can still be read.
    volume.SetEnabled(false);
    auto& tool = grid.Add<LDToolSetRootPoint>();
    tool.pointTemplate = AuthoredTemplate::Find("DevTools/RootPoint");
    return tool;
}

// The seven widgets take 890 and the six gaps 60. That makes 950 of the 960 that remain between
// the paddings of the task plate, so hardly any width is left to give away.
VerificationScene::Row AddRow(ui::Parent list) {
    auto& line = ui::Row(list, "Row", {.spacing = 10});
    VerificationScene::Row row;
    row.object = &line.object();
    const auto text = [&](const char* name, float width) {
        auto& label = parts::Line(line, name, 60, {.size = theme.small});
        ui::Sized(label, {width, 60});
        return &label;
    };
    const auto button = [&](const char* name, float width) {
        return &ui::PushButton<CustomButton>(line, name, name, ui::ButtonKind::Plain, {width, 60});
    };
    row.name = text("Name", 120);
    row.enable = button("ON", 90);
    row.disable = button("OFF", 90);
    row.minus = button("－", 60);
    row.param = text("Param", 360);
    row.plus = button("＋", 60);
    row.action = button("実行", 110);
    return row;
}

// `corner` holds 0 or 1 for each axis. The factor 1 - 2 * corner turns the margin inwards: {0, 1}
// gives {24, -24}, and {1, 0} gives {-24, 24}.
Image& Plate(ui::Parent screen, const char* name, glm::vec2 corner, glm::vec2 size) {
    auto& plate = ui::Fill(screen, name, theme.dim);
    plate.radius = theme.radius;
    const glm::vec2 inwards = glm::vec2(24) * (1.0f - 2.0f * corner);
    plate.rect().AnchorAt(corner, corner, inwards).size = size;
    return plate;
}

Label& Report(const Image& plate) {
    auto& text = ui::Text(plate, "Text", "", {.size = theme.tiny});
    text.rect().Fill(16, 12, 16, 12);
    text.vertical = Align::Start;
    // Shows tags in the reported text as they are, instead of interpreting them.
    text.markup = false;
    return text;
}

// Adds a button that can also be pressed with the number key `number`.
void AddSwitch(ui::Parent line, int number, const char* text, Callback<> push) {
    auto& button = ui::PushButton<CustomButton>(line, text, fmt::format("{} {}", number, text),
                                                ui::ButtonKind::Plain, {240, 64});
    button.AddClickEvent(std::move(push));
    auto& key = button.object().Add<AssignDebugKey>();
    // The path names one key, so `number` has to be from 0 to 9.
    key.debug_key_code = fmt::format("<Keyboard>/{}", number);
    key.button = &button;
}

}

static const AuthoredScene verification("Assets/Scenes/Verification", [](Scene& scene) {
    auto& root = scene.Add("Root").Add<VerificationScene>();
    root.main_camera = &AddLens(scene);
    root.object_parent = &scene.Add("Objects");
    root.sample = &AddSample(scene);
    auto& grid = AddGrid(scene);
    auto& screen = parts::SafeArea(ui::Screen(scene, "Verification"));
    auto& list = Plate(screen, "Tasks", {0, 1}, {1000, 390});
    root.button_group = &list.object();
    auto& rows = ui::Column(list, "Rows", {.spacing = 12, .padding = 20});
    // Five rows of 60, four gaps of 12 and the padding of 40 make 388, just within the plate's
    // 390.
    for (int i = 0; i < 5; ++i)
        root.rows.push_back(AddRow(rows));
    auto& log = Plate(screen, "Log", {1, 0}, {560, 600});
    root.log = &log.object();
    root.log_text_mesh = &Report(log);
    auto& stats = Plate(screen, "Stats", {1, 1}, {760, 260});
    root.stats = &stats.object();
    stats.object().Add<VerificationStats>().text_mesh = &Report(stats);
    auto& line = ui::Row(screen, "Switches", {.spacing = 12, .fit = true});
    Rect::Of(line.object())->AnchorAt({0, 0}, {0, 0}, {24, 24});
    AddSwitch(line, 1, "リスト", {&root, &VerificationScene::PushButton});
    AddSwitch(line, 2, "ログ", {&root, &VerificationScene::PushLog});
    AddSwitch(line, 3, "統計", {&root, &VerificationScene::PushStats});
    // Whether the grid has children decides between creating and deleting points, so there is no
    // flag that could get out of step. `grid` refers to the component in the scene, not to a local
    // object, so the capture by reference stays valid after this function returns.
    AddSwitch(
        line, 4, "グリッド",
        {&grid, [&grid] { grid.object().Children().empty() ? grid.RotePointCreate() : grid.PointDelete(); }});
    AddSwitch(line, 5, "エフェクト", [effect = root.main_camera->object().Get<PostEffect>()] {
        effect->SetEnabled(!effect->Enabled());
    });
});
