/*
 * Builds the scene that plays a gacha draw and hands its parts to GachaPerformanceMenuScene, which
 * runs the show. The model stand and the root for the shots are objects of the scene itself, while
 * the background, name tag, words, flash and buttons are children of the screen. The parts that
 * appear later are built completely, linked to the menu and then switched off. Children of the
 * screen stack in the order in which they are added, so that order matters here.
 */
#include "content/gacha/Draw.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/gacha/GachaMoveBackground.h"
#include "game/menus/gacha/GachaMoveNameTag.h"
#include "game/menus/gacha/GachaPerformanceMenuScene.h"
#include "game/menus/styles/StylePreview.h"
#include "game/ui/Digits.h"

using namespace solvane;

static const AuthoredScene draw("Assets/Scenes/Menu/GachaPerformanceMenu", [](Scene& scene) {
    SceneObject& screen = ui::Screen(scene, "GachaPerformance").object();
    auto& menu = screen.Add<GachaPerformanceMenuScene>();
    menu._canvasList = {&screen.GetRequired<Canvas>()};
    // The screen starts fully transparent and becomes visible through its in animation.
    screen.Add<CanvasGroup>().alpha = 0;
    screen.Add<StateAnimation>().AddInOut(FadeSheet());
    menu._animationPlayer = &screen.Add<UISimpleAnimationPlayer>();
    // Each row contains the number of a part of the animation, a drawn rarity, and the weights with which
    // GachaHints chooses one of this part's hints at random. Leave out the weights of hints that promise a
    // higher rarity than the drawn rarity.
    menu._ratio_data_list = {{2, 2, {4, 6}}, {2, 3, {1, 4, 5}}, {4, 2, {1}},
                             {4, 3, {5, 5}}, {7, 2, {4, 6}},    {7, 3, {2, 4, 4}}};
    menu._sequence_root = &scene.Add("Shots");
    menu._face_emotion_data_ref = "battle/BattleFaceEmotion";
    SceneObject& stand = scene.Add("Stand");
    // The stand is placed at the shared constant draw_stage and turned half a circle about the
    // vertical axis.
    stand.transform.SetLocalPosition(parts::draw_stage);
    stand.transform.SetLocalRotation(FromDegrees({0, 180, 0}));
    stand.Add<ModelStage>();
    menu._preview = &stand.Add<StylePreview>();

    SceneObject& background = AuthoredTemplate::Find("Gacha/GachaMoveBackground")->Instantiate(screen);
    menu._move_background = &background.GetRequired<GachaMoveBackground>();
    // Switched off only after its component has been fetched and stored, so the menu has a valid
    // pointer to turn it on with.
    background.SetActive(false);
    // The tag sits in the safe area, 96 units from the lower left corner, so that a notch or
    // rounded corner doesn't cut it off. The background above fills the screen itself.
    SceneObject& tag =
        AuthoredTemplate::Find("Gacha/GachaMoveNameTag")->Instantiate(parts::SafeArea(screen).object());
    Rect::Of(tag)->AnchorAt({0, 0}, {0, 0}, {96, 96});
    menu._name_tag = &tag.GetRequired<GachaMoveNameTag>();
    tag.SetActive(false);

    // Both ends of the gradient have the same colour and differ only in alpha, 0 at the top and E0
    // (about 88%) at the bottom, so the band has no visible upper edge.
    auto& band = ui::Fill(screen, "Line", ParseColor("#1A0A3000"));
    band.bottomColor = ParseColor("#1A0A30E0");
    band.hittable = false;
    Rect::Of(band.object())->Fill(0, 680, 0, 0);
    menu._flow_9_1 = &band.object();
    auto& words =
        ui::Text(band, "Words", "", {.size = 64, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    words.outline = 6;
    words.outlineColor = ParseColor("#3A1560");
    words.lineSpacing = 12;
    words.autoSize = true;
    // With the maximum at the normal size of 64, automatic sizing can shrink long words to fit
    // 1500 by 240 but never enlarge short ones.
    words.maxSize = words.fontSize;
    Rect::Of(words.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 76}).size = {1500, 240};
    menu._flow_9_1_text_appear_fade = &words.object().Add<TextAppearFade>();
    menu._flow_9_1_text_appear_fade->_label = &words;
    menu._flow_9_1_text_appear_fade->_is_on_enabled = true;
    menu._flow_9_1_text_appear_fade->_duration = 1.4f;
    band.object().SetActive(false);

    // The flash comes after the band and before the buttons, so it covers the words but not the
    // controls. It starts transparent and takes no hits, so it never blocks a tap. It comes in
    // within 0.12 s and goes out in 0.5 s.
    auto& flash = ui::Fill(screen, "Flash", Color(1));
    flash.hittable = false;
    flash.object().Add<CanvasGroup>().alpha = 0;
    flash.object()
        .Add<StateAnimation>()
        .AddState("In", FadeSheet(0.12f))
        .AddState("Out", FadeSheet(0.5f), -1);
    menu._flash = &flash.object().Add<UISimpleAnimationPlayer>();

    // The skip button must be added after the area that takes taps anywhere. In the opposite order
    // that area would lie on top and take the skip button's taps.
    menu._any_input_button = &parts::TapAnywhere(screen);
    menu._skip_button = &parts::SkipButton(parts::SafeArea(screen));
});
