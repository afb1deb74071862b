/*
 * Builds the pictures and cameras that interrupt a battle for a moment. The picture templates lay
 * out masked bands and hand a timed animation sheet to the component that shows them. The camera
 * templates place a disabled camera near the character and store it in a cut-in component. Two of
 * them also move it with a sequence, in which clips name a track and a binding gives that track
 * its target. Names therefore matter: animation paths and bindings refer to objects and tracks by
 * their text.
 */
#include "content/ui/Widgets.h"
#include "engine/render/Camera.h"
#include "game/battle/skill/CutInClips.h"
#include "game/battle/ui/CutInCanvasComponent.h"
#include "game/battle/ui/CutInUI.h"
#include "game/battle/ui/SkillCutIn.h"
#include "game/battle/ui/TeamAttackEvent.h"

using namespace solvane;

// Cut-ins lie above the battle's HUD and below all windows.
static const AuthoredTemplate cutInCanvas("Battle/CutInCanvas", [](SceneObject& root) {
    ui::Screen(root, 50);
    root.Add<CutInCanvasComponent>().canvas_trans = &ui::Area(root, "CutIns").object();
});

// A picture that drifts through a band across the screen.
static const AuthoredTemplate cutIn("Battle/CutIn", [](SceneObject& root) {
    constexpr float height = 400, drift = 60, seconds = 1.5f;
    root.Add<Rect>().Fill();
    // The cut-in covers the whole screen, so without this it would catch the touches meant for the
    // HUD below.
    root.Add<CanvasGroup>().blocksPointers = false;
    auto& band = ui::Fill(root, "Band", theme.background);
    auto& place = *Rect::Of(band.object());
    place.Fill();
    // With both anchors at half the height, the band keeps the screen's width, and `size` alone
    // gives its height.
    place.anchorMin.y = place.anchorMax.y = 0.5f;
    place.size = {0, height};
    band.object().Add<Mask>();
    auto& shown = root.Add<CutInUI>();
    shown.image = &ui::Fill(band, "Picture", Color(1));
    shown.image->fit = PictureFit::Cover;
    // The picture is 60 wider than the band on both sides. It drifts from +60 to -60, so its edge
    // just reaches the band's edge and no gap opens. Change both together through `drift`.
    Rect::Of(shown.image->object())->Fill(-drift, 0, -drift, 0);
    for (bool upper : {true, false}) {
        auto& line = ui::Fill(band, upper ? "Upper" : "Lower", theme.warning);
        Rect::Of(line.object())->Fill(0, upper ? 0 : height - 8, 0, upper ? height - 8 : 0);
    }
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = seconds;
    // The picture rushes in until 0.25 s and then drifts slowly until the end. The whole cut-in is
    // opaque from 0.12 to 1.35 s and gone at 1.5 s. The paths must match the object names above,
    // and the empty path is the root.
    sheet->tracks = {{"", Animated::Alpha, {{0, 0}, {0.12f, 1}, {seconds - 0.15f, 1}, {seconds, 0}}},
                     {"Band/Picture", Animated::MoveX, {{0, 1920}, {0.25f, drift}, {seconds, -drift}}, false},
                     {"Band/Upper", Animated::MoveX, {{0, 1920}, {0.3f, 0}}},
                     {"Band/Lower", Animated::MoveX, {{0, -1920}, {0.3f, 0}}}};
    shown.ui_simple_anim_player = &parts::AnimationPlayer(root, "In", std::move(sheet));
});

// For team attacks: two halves, each with a picture, slide in from both sides.
static const AuthoredTemplate teamCutIn("Battle/TeamCutIn", [](SceneObject& root) {
    constexpr float height = 460, seconds = 1.6f;
    root.Add<Rect>().Fill();
    root.Add<CanvasGroup>().blocksPointers = false;
    auto& shown = root.Add<TeamAttackCutInUI>();
    for (bool upper : {true, false}) {
        auto& half = ui::Fill(root, upper ? "First" : "Second", theme.background);
        Rect& place = *Rect::Of(half.object());
        place.Fill(0, 0, 0, 0);
        place.anchorMin.y = place.anchorMax.y = 0.5f;
        // The upper half hangs on its lower edge and the lower half on its upper edge. With the
        // offsets of 6 and -6, a gap of 12 stays between them, whatever the height.
        place.pivot = {0.5f, upper ? 0.0f : 1.0f};
        place.position.y = upper ? 6 : -6;
        place.size = {0, height};
        half.object().Add<Mask>();
        auto& picture = ui::Fill(half, "Picture", Color(1));
        picture.fit = PictureFit::Cover;
        (upper ? shown.image : shown.second_image) = &picture;
        auto& line = ui::Fill(half, "Line", upper ? theme.warning : theme.accent);
        // The line, 8 thick, lies on the edge next to the gap, unlike in the single cut-in, where
        // the lines are on the outer edges.
        Rect::Of(line.object())->Fill(0, upper ? height - 8 : 0, 0, upper ? 0 : height - 8);
    }
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = seconds;
    sheet->tracks = {{"", Animated::Alpha, {{0, 0}, {0.1f, 1}, {seconds - 0.15f, 1}, {seconds, 0}}},
                     {"First", Animated::MoveX, {{0, -1920}, {0.25f, 0}}},
                     {"Second", Animated::MoveX, {{0, 1920}, {0.25f, 0}}}};
    shown.ui_simple_anim_player = &parts::AnimationPlayer(root, "In", std::move(sheet));
    shown.se_addresable_name = "Sound/battle";
    shown.se_cue_name = "se_btl_special";
});

// Adds a camera that is off at first, so that creating the object doesn't change the view. `place`
// and `direction` are relative to the parent.
static Camera& CutInEye(SceneObject& parent, glm::vec3 place, glm::vec3 direction) {
    SceneObject& eye = parent.AddChild("Eye");
    eye.transform.SetLocalPosition(place);
    eye.transform.SetLocalRotation(LookRotation(direction));
    auto& camera = eye.Add<Camera>();
    camera.depth = 1;
    camera.fieldOfView = 35;
    camera.SetEnabled(false);
    return camera;
}

// Adds a camera that swings round the character and comes closer.
static SequencePlayer& Swing(SceneObject& root, float from, float to, float distance, float seconds) {
    auto& cutIn = root.Add<SkillCutInTimeLine>();
    // The eye stands in front of the character and looks back. Turning the pivot, which is at the
    // character's feet, carries the eye round on a circle. The view slopes down: from a distance
    // of 3.2 m, it meets the pivot's axis at a height of about 1 m.
    cutIn.cinema_camera = &CutInEye(root.AddChild("Pivot"), {0, 1.4f, distance}, {0, -0.12f, -1});
    auto& sequence = root.Add<SequencePlayer>();
    sequence.AddClip<MotionClip>("Camera", 0, seconds).motion = std::make_shared<AnimationClip>(
        AnimationClip{.length = seconds,
                      .tracks = {{"Pivot", "ry", Curve::EaseInOut(from, to, seconds)},
                                 {"Eye", "z", Curve::EaseInOut(0, -0.25f * distance, seconds)}}});
    // The name must be the one given to the motion clip above.
    sequence.Bind("Camera", &root);
    cutIn.director = &sequence;
    return sequence;
}

// The camera for a skill's cut-in. During the cut-in, the character plays the charging motion with an angry
// face, and the hair doesn't swing.
static const AuthoredTemplate skillCamera("Battle/SkillCamera", [](SceneObject& root) {
    constexpr float seconds = 1.2f;
    auto& sequence = Swing(root, -70, 40, 3.2f, seconds);
    sequence.AddClip<skill::CutinLimLightPlayableAsset>("Light", 0, seconds).color_id = 2;
    auto& pose = sequence.AddClip<skill::CutinPlayAnimPlayableAsset>("Character", 0, seconds);
    pose.anim_clip = "character/motion/ChargeHold";
    pose.blend_in_normalized_time = 0.1f;
    // The angry face grows from 0 to 100 within the first 0.3 s and then has the rest of the 1.2 s
    // to be seen.
    sequence.AddClip<skill::SkillCutInFaceTimelineAsset>("Face", 0, seconds).blend_shape_list = {
        {"face_anger", 13, Curve::Linear(0, 100, 0.3f)}};
    sequence.AddClip<skill::CutinSpringBoneActivePlayableAsset>("Hair", 0, seconds);
    using Binding = SkillCutInTimeLine::BindingType;
    // Needs the component that Swing has added. These names repeat the tracks above; "Camera" is
    // missing because Swing has already bound it to the root.
    root.GetRequired<SkillCutInTimeLine>().binding_data_list = {{"Character", Binding::Pawn},
                                                                {"Light", Binding::Pawn},
                                                                {"Face", Binding::Face},
                                                                {"Hair", Binding::SpringBone}};
});

// A still camera that shows the character's face.
static const AuthoredTemplate cheerCamera("Battle/CheerCamera", [](SceneObject& root) {
    auto& cutIn = root.Add<SkillCutInVirtualCamera>();
    // The eye stands a little to the side. After 2 m, its view has moved 0.5 m back to the middle,
    // so it looks at the character's axis at a height of 1.25 m.
    cutIn.cinema_camera = &CutInEye(root, {0.5f, 1.35f, 2}, {-0.25f, -0.05f, -1});
    cutIn.cut_in_emd_time = 0.8f;
});

// Just the camera's swing, from farther away and shorter than for a skill. It adds no clips for
// the character, so it needs no list of bindings.
static const AuthoredTemplate teamCamera("Battle/TeamAttackCamera",
                                         [](SceneObject& root) { Swing(root, 25, -20, 5.8f, 0.8f); });
