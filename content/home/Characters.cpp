#include "content/home/Stage.h"
#include "content/ui/Widgets.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "game/menus/home/HomeBackgroundMobController.h"
#include "game/menus/home/HomeCharacterAction.h"
#include "game/ui/SimpleTextTyper.h"
#include "game/ui/UISimpleAnimationPlayer.h"

using namespace solvane;

// These stand on their own in the scene, not below its screen: each has a canvas that lies behind it.

namespace {

constexpr int crowd_order = -20, party_order = -10;

// Where somebody stands, each far from the others and below everything else.
void AddStage(SceneObject& root, CharacterViewBase& view, int place) {
    SceneObject& stage = root.AddChild("Stage");
    stage.transform.SetLocalPosition({40 * place, -300, 0});
    auto& camera = stage.AddChild("Camera").Add<Camera>();
    camera.layers = Layers::Mask({"MenuLighting"});
    camera.fieldOfView = 25;
    camera.farthest = 20;
    camera.background = {0, 0, 0, 0};
    // The sun stands behind them.
    auto& sun = stage.AddChild("Sun").Add<Light>();
    sun.transform().SetLocalPosition({1.3f, 2, 1.1f});
    sun.layers = camera.layers;
    sun.range = 4;
    sun.color = ParseColor("#FF9A5C");
    sun.intensity = 2.4f;
    view._position_id = place;
    view._character_camera = &camera;
    view._character_root = &stage.AddChild("Model");
}

void AddPicture(ui::Parent screen, CharacterViewBase& view, float aside, glm::vec2 size) {
    auto& image = ui::Fill(screen, "Picture", ParseColor("#FFF0EC"));
    Rect::Of(image.object())->At({0.5f, 0}, {0.5f, 0}, {aside, 0}).size = size;
    image.hittable = false;
    view._character_image = &image;
}

void AddTalkWindow(ui::Parent screen, CharacterViewMain& view) {
    auto& window = parts::Shape(screen, "TalkWindow", Faded(theme.background, 0.84f), 28);
    Rect::Of(window.object())->At({0.5f, 0}, {0.5f, 0}, {-56, 84}).size = {640, 148};
    auto& edge = parts::Shape(window, "Edge", Faded(theme.text, 0.35f), 28, 2);
    Rect::Of(edge.object())->Fill();
    auto& text = ui::Text<CustomRichText>(window, "Text", "", {});
    Rect::Of(text.object())->Fill(32, 24, 24, 24);
    text.lineSpacing = 8;
    view._text_typer = &text.object().Add<SimpleTextTyper>();
    window.object().Add<CanvasGroup>();
    window.object().Add<StateAnimation>().AddInOut(SlideSheet({0, -30}, 0.25f));
    view._talk_window_anim_player = &window.object().Add<UISimpleAnimationPlayer>();
    view._talk_window = &window.object();
}

void AddTalkButton(ui::Parent screen, CharacterViewMain& view) {
    auto& area = ui::Picture(screen, "Talk", {440, 860});
    Rect::Of(area.object())->At({0.5f, 0}, {0.5f, 0}, {-200, 160});
    area.color = Color(0);
    view._talk_button = &area.object().Add<CustomButton>();
    view._talk_button->_buttonAnimation = false;
}

}

HomeCharacterAction& parts::HomeStage(Scene& scene) {
    for (const char* part : {"Home/Place", "Home/Crowd"})
        AuthoredTemplate::Find(part)->Instantiate(scene);
    return AuthoredTemplate::Find("Home/Characters")->Instantiate(scene).Need<HomeCharacterAction>();
}

static const AuthoredTemplate characters("Home/Characters", [](SceneObject& root) {
    auto& action = root.Add<HomeCharacterAction>();
    action._battle_face_emotion = "battle/BattleFaceEmotion";
    auto& screen = ui::Screen(root.AddChild("Party"), party_order);
    const float places[] = {-565, 160};
    for (int side = 0; side < 2; ++side) {
        auto& sub = *action._sub_character_list.emplace_back(Make<CharacterViewSub>());
        AddStage(root, sub, side + 1);
        AddPicture(screen, sub, places[side], {640, 940});
    }
    CharacterViewMain& main = *action._main_character;
    AddStage(root, main, 0);
    AddPicture(screen, main, -200, {900, 1060});
    AddTalkButton(screen, main);
    AddTalkWindow(screen, main);
});

static const AuthoredTemplate figure("Home/CrowdFigure", [](SceneObject& root) {
    parts::SizedRoot(root, {200, 300});
    auto& mob = root.Add<HomeBackgroundMob>();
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
    people._homeBackgroundMobTemplate = AuthoredTemplate::Find("Home/CrowdFigure");
});
