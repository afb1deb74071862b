#include "content/ui/Widgets.h"
#include "engine/render/Camera.h"
#include "game/battle/ui/CutInUI.h"
#include "game/battle/ui/SkillCutIn.h"

using namespace solvane;

// A band across the screen, through which the picture drifts.
static const AuthoredTemplate picture("Battle/CutIn", [](SceneObject& root) {
    root.Add<Rect>().Fill(0, 0, 0, 0);
    root.Add<CanvasGroup>().blocksPointers = false;
    auto& band = ui::Fill(root, "Band", theme.dim);
    Rect::Of(band.object())->Fill(0, 300, 0, 300);
    band.object().Add<Mask>();
    auto& cutIn = root.Add<CutInUI>();
    cutIn.image = &ui::Picture(band, "Picture", {1000, 1000});
    cutIn.image->fit = PictureFit::Whole;
    cutIn.image->color = Color(1);
    cutIn.ui_simple_anim_player = &parts::AnimationPlayer(
        root, "In",
        std::make_shared<AnimationSheet>(AnimationSheet{
            .seconds = 1.5f,
            .tracks = {
                {"", Animated::Alpha, {{0, 0}, {0.12f, 1}, {1.35f, 1}, {1.5f, 0}}},
                {"Band/Picture", Animated::MoveX, {{0, 700}, {0.25f, 60}, {1.3f, -60}, {1.5f, -700}}}}}));
});

// Swings around the character, and goes nearer.
static void Swing(SceneObject& root, float from, float to, float distance, float seconds) {
    SceneObject& pivot = root.AddChild("Pivot");
    SceneObject& eye = pivot.AddChild("Eye");
    eye.transform.SetLocalPosition({0, 1.4f, distance});
    eye.transform.SetLocalRotation(LookRotation({0, -0.12f, -1}));
    auto& cutIn = root.Add<SkillCutInTimeLine>();
    cutIn.cinema_camera = &eye.Add<Camera>();
    cutIn.cinema_camera->depth = 1;
    cutIn.cinema_camera->fieldOfView = 35;
    cutIn.cinema_camera->SetEnabled(false);
    cutIn.sequence = std::make_shared<AnimationClip>(
        AnimationClip{.length = seconds,
                      .tracks = {{"Pivot", "ry", Curve::EaseInOut(from, to, seconds)},
                                 {"Eye", "z", Curve::EaseInOut(0, -0.25f * distance, seconds)}}});
}

static const AuthoredTemplate skillCamera("Battle/SkillCamera",
                                          [](SceneObject& root) { Swing(root, -70, 40, 3.2f, 1.2f); });
static const AuthoredTemplate teamCamera("Battle/TeamAttackCamera",
                                         [](SceneObject& root) { Swing(root, 30, -20, 4.5f, 0.8f); });
