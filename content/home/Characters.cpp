/*
 * Puts the home screen's characters and passers-by together. Each party member has a stage far
 * below the terrace, where a camera of its own films the model, and an image on the party canvas
 * shows that camera's picture. The view object ties the two halves together: CharacterStage stores
 * the camera in it, and CharacterPicture reads it from there. HomeStage creates the place, the
 * crowd and the characters from their templates.
 */
#include "content/home/Daylight.h"
#include "content/home/Stage.h"
#include "content/ui/Widgets.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/Particles.h"
#include "game/menus/home/HomeBackgroundMobController.h"
#include "game/menus/home/HomeCharacterAction.h"
#include "game/platform/CameraComponents.h"
#include "game/ui/SimpleTextTyper.h"
#include "game/ui/UISimpleAnimationPlayer.h"

using namespace solvane;

// The party and the passers-by have canvases of their own, which are drawn behind the home screen. So both
// are separate objects in the scene, not parts of the home screen.

namespace {

// The lower number is drawn first, so the passers-by stay behind the party.
constexpr int crowd_order = -20, party_order = -10;

// Adds a party member's model, and the image on the screen that shows the model.
void AddView(SceneObject& root, ui::Parent screen, CharacterViewBase& view, int place, float aside,
             glm::vec2 size) {
    view._position_id = place;
    // The stage comes first because CharacterPicture needs the camera that it stores in the view.
    // The tint comes last, since the image exists only then. The daylight is read once, while the
    // view is built.
    parts::CharacterStage(root, view, place, ParseColor(parts::Daylight::Now().rim));
    parts::CharacterPicture(screen, view, aside, size);
    view._character_image->color = ParseColor(parts::Daylight::Now().character_tint);
}

// Adds an invisible button over a character.
CustomButton& AddButton(ui::Parent screen, const char* name, float aside, glm::vec2 size) {
    auto& area = ui::Picture(screen, name, size);
    Rect::Of(area.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {aside, 160});
    // The area is fully transparent but still takes taps. The button's animation is off because
    // there is nothing visible to animate.
    area.color = Color(0);
    auto& button = area.object().Add<CustomButton>();
    button._buttonAnimation = false;
    return button;
}

}

SceneObject& parts::CharacterStage(SceneObject& root, CharacterViewBase& view, int number, Color sunlight) {
    SceneObject& stage = root.AddChild("Stage");
    // Keep the stages far from each other and from the terrace, so that each camera sees only its own model.
    stage.transform.SetLocalPosition({40 * number, -300, 0});
    auto& camera = stage.AddChild("Camera").Add<Camera>();
    camera.layers = Layers::Mask({"MenuLighting"});
    camera.fieldOfView = 25;
    // Half the distance of 40 between two stages, so a neighbour's model is always out of reach.
    camera.farPlane = 20;
    // The background has an alpha of 0, so only the character covers what lies behind the picture.
    camera.background = {0, 0, 0, 0};
    // The sun shines from behind the characters.
    auto& sun = stage.AddChild("Sun").Add<Light>();
    sun.transform().SetLocalPosition({1.3f, 2, 1.1f});
    sun.layers = camera.layers;
    // All stages use the same layer, so it is the short range that keeps each sun to its own
    // model.
    sun.range = 4;
    sun.color = sunlight;
    sun.intensity = 2.4f;
    view._character_camera = &camera;
    view._character_root = &stage.AddChild("Model");
    return stage;
}

// Sets only what all falling petals have in common: a slanting fall, the spread and the pink
// colours. The caller chooses the position, radius, rate, lifetime, speed and size, as Petals does
// for the gacha.
ParticleSystem& parts::FallingPetals(SceneObject& sky) {
    sky.transform.SetLocalRotation(LookRotation({0.7f, -1, -0.1f}));
    auto& petals = sky.Add<ParticleSystem>();
    petals.loop = true;
    petals.shape = ParticleSystem::Shape::Ball;
    petals.spread = 25;
    petals.colorOverLifetime = Gradient::Between({1, 0.78f, 0.84f, 0.95f}, {1, 0.7f, 0.78f, 0.6f});
    return petals;
}

// Call this after CharacterStage, which sets the view's camera. The image takes no taps, since its
// frame is much wider than the character and would cover the neighbours' buttons.
void parts::CharacterPicture(ui::Parent screen, CharacterViewBase& view, float aside, glm::vec2 size) {
    auto& image = ui::Fill(screen, "Picture", Color(1));
    Rect::Of(image.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {aside, 0}).size = size;
    image.hittable = false;
    image.object().Add<CameraPicture>().main_camera = view._character_camera;
    view._character_image = &image;
}

parts::SpeechWindow parts::TalkWindow(ui::Parent screen, glm::vec2 place) {
    auto& window = parts::Shape(screen, "TalkWindow", Faded(theme.background, 0.84f), 28);
    Rect::Of(window.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, place).size = {640, 148};
    auto& edge = parts::Shape(window, "Edge", Faded(theme.text, 0.35f), 28, 2);
    Rect::Of(edge.object())->Fill();
    auto& text = ui::Text<CustomRichText>(window, "Text", "", {});
    Rect::Of(text.object())->Fill(32, 24, 24, 24);
    text.lineSpacing = 8;
    // The group lets the window, its edge and its text fade as one.
    window.object().Add<CanvasGroup>();
    window.object().Add<StateAnimation>().AddInOut(SlideSheet({0, -30}, 0.25f));
    return {window.object(), text.object().Add<SimpleTextTyper>(),
            window.object().Add<UISimpleAnimationPlayer>()};
}

HomeCharacterAction& parts::HomeStage(Scene& scene) {
    // Both templates must be registered under exactly these names, since the result of Find is
    // used at once. Only the characters' action is returned, because the caller controls the scene
    // through it.
    for (const char* part : {"Home/Place", "Home/Crowd"})
        AuthoredTemplate::Find(part)->Instantiate(scene);
    return AuthoredTemplate::Find("Home/Characters")->Instantiate(scene).GetRequired<HomeCharacterAction>();
}

static const AuthoredTemplate characters("Home/Characters", [](SceneObject& root) {
    auto& action = root.Add<HomeCharacterAction>();
    action._battle_face_emotion = "battle/BattleFaceEmotion";
    auto& screen = ui::Screen(root.AddChild("Party"), party_order);
    // Leave more space on the left, because the character in the middle waves with the arm on that side.
    const float places[] = {-635, 180};
    for (int side = 0; side < 2; ++side) {
        auto& sub = *action._sub_character_list.emplace_back(Make<CharacterViewSub>());
        // The side characters take the places 1 and 2, and the main character takes 0, so the
        // three stages stand at x 40, 80 and 0.
        AddView(root, screen, sub, side + 1, places[side], {640, 940});
        sub._button = &AddButton(screen, "Button", places[side], {280, 740});
    }
    CharacterViewMain& main = *action._main_character;
    // The main character is added after the others, so her picture lies over theirs where the wide
    // frames overlap: hers runs from -630 to 270, and the right one begins at -140.
    AddView(root, screen, main, 0, -180, {900, 1060});
    // The buttons are narrower than the pictures, so they don't overlap. This one covers -400 to
    // 40, and the right one starts at 40. Check both when you change a place or a width.
    main._talk_button = &AddButton(screen, "Talk", -180, {440, 860});
    const auto talk = parts::TalkWindow(screen, {-74, 84});
    main._talk_window = &talk.window;
    main._text_typer = &talk.typer;
    main._talk_window_anim_player = &talk.animation;
});

static const AuthoredTemplate figure("Home/CrowdFigure", [](SceneObject& root) {
    parts::SizedRoot(root, {200, 300});
    auto& mob = root.Add<HomeBackgroundMob>();
    // The loop runs over the addresses of the two fields, so that the last line in it can store
    // each new image in its field. Both images fill the same area, one over the other, and let
    // taps through.
    for (auto* layer : {&mob._image1, &mob._image2}) {
        auto& image = ui::Fill(root, "Image", Color(1));
        image.fit = PictureFit::Whole;
        image.hittable = false;
        auto& fading = image.object().Add<HomeBackgroundMobImage>();
        fading._image = &image;
        *layer = &fading;
    }
});

static const AuthoredTemplate crowd("Home/Crowd", [](SceneObject& root) {
    auto& screen = ui::Screen(root, crowd_order);
    auto& people = ui::Area(screen, "People").object().Add<HomeBackgroundMobController>();
    people._data = "home/HomeBackgroundMobData";
    // No figure is created here. The controller only receives the template from which figures can
    // be made, together with the name of its data.
    people._homeBackgroundMobTemplate = AuthoredTemplate::Find("Home/CrowdFigure");
});
