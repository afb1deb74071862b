/*
 * Builds the objects of the login bonus menu and registers them by name: two calendar sheets, the
 * reward popup and the scene. The builders store pointers to the labels, images and animation
 * players they create in fields of the game's components. Sheet does the work for both calendar
 * layouts and hands Day on as the template of a cell. The scene builder finds the popup by its
 * registered name, creates it under the screen and leaves it inactive, while the sheets only get
 * an empty area as their root.
 */
#include "content/home/Stage.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "engine/render/Particles.h"
#include "game/menus/rewards/LoginBonusCharacterAction.h"
#include "game/menus/rewards/LoginBonusMenuScene.h"
#include "game/menus/rewards/LoginBonusRewardPopup.h"
#include "game/menus/rewards/LoginBonusSheet.h"
#include "game/ui/SimpleTextTyper.h"

using namespace solvane;

namespace {

// The size of one day without the gap. Sheet derives its width and the distance between cells from
// it, so a change here resizes both layouts.
constexpr glm::vec2 daySize = {188, 232};

// Alpha reaches 1 after 30 percent of the time, and the scale settles at 1 after 60 percent. With
// a start scale of 1.8 and 0.5 seconds, these points are 0.15 s and 0.3 s.
SheetPtr Appear(float from, float seconds) {
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = seconds;
    sheet->tracks = {{"", Animated::Alpha, {{0, 0}, {seconds * 0.3f, 1}}},
                     {"", Animated::Scale, {{0, from}, {seconds * 0.6f, 1}}}};
    return sheet;
}

// A mark that covers one day of the login calendar. It is invisible until an animation shows it.
CanvasGroup& Mark(SceneObject& day, Graphic& look) {
    // The mark covers the day, so it must not take the pointer from what lies below.
    look.hittable = false;
    auto& group = look.object().Add<CanvasGroup>();
    group.alpha = 0;
    return group;
}

void Day(SceneObject& root) {
    parts::SizedRoot(root, daySize);
    auto& back = root.Add<Image>();
    back.color = theme.raised;
    back.radius = theme.radius;
    auto& day = root.Add<LoginBonusDailyReward>();
    auto& special = parts::Shape(root, "Special", ParseColor("#96620F"), theme.radius);
    special.bottomColor = ParseColor("#8C4A7A");
    day._special_image = &special;
    day._day_font_size = 34;
    day._day_label = &ui::Text(
        root, "Day", "", {.size = theme.small, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    Rect::Of(day._day_label->object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -8}).size = {daySize.x, 40};
    day._item_icon = &parts::Icon(root, "Item", 140);
    Rect::Of(day._item_icon->object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 24});

    auto& focus = parts::Shape(root, "Focus", theme.warning, theme.radius, 8);
    day._focus_image = &Mark(root, focus);
    auto& past = parts::Shape(root, "Check", ParseColor("#05070C90"), theme.radius);
    day._check_image = &Mark(root, past);
    auto& stamp = ui::Text(
        past, "Stamp", "済",
        {.size = 84, .color = theme.danger, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    stamp.outline = 6;
    stamp.outlineColor = theme.text;
    Rect::Of(stamp.object())->Fill(0, 0, 0, 0);

    auto animations = std::make_shared<AnimationSheet>();
    // Appear knows nothing of the parts, so this copies its sheet and writes the name of a child
    // into both tracks. The names must match the shapes Focus and Check above, or the tracks have
    // no part to move.
    auto sheet = [](const char* part, float from, float seconds) {
        auto made = std::make_shared<AnimationSheet>(*Appear(from, seconds));
        for (auto& track : made->tracks)
            track.path = part;
        return made;
    };
    // The frame closes in from 1.25 times its size in 0.24 s, and the stamped cover from 1.8 times
    // in 0.3 s.
    root.Add<StateAnimation>()
        .AddState("InFocus", sheet("Focus", 1.25f, 0.4f))
        .AddState("InCheck", sheet("Check", 1.8f, 0.5f));
    day._ui_state_animation_player = &root.Add<UISimpleAnimationPlayer>();
}

// The width counts a gap between the days but none after the last: four columns give 4 * 208 - 20
// = 812, and seven give 1436. The root adds a margin of 48 on both sides, which makes 908 and
// 1532.
void Sheet(SceneObject& root, int columns) {
    const float gap = 20, width = float(columns) * (daySize.x + gap) - gap;
    parts::SizedRoot(root, {width + 96, 168});
    auto& back = root.Add<Image>();
    back.color = ParseColor("#24365CE0");
    back.bottomColor = ParseColor("#4A3560E0");
    back.radius = 28;
    Rect::Of(parts::Shape(root, "Edge", ParseColor("#FFFFFF60"), 28, 2).object())->Fill();
    auto& sheet = root.Add<LoginBonusSheet>();
    sheet._columns = columns;
    // This is the step from one day to the next, 208 by 252, and not the size of the cell.
    sheet._daySize = daySize + gap;
    sheet._highest = 940;
    sheet._name_label = &ui::Text(
        root, "Name", "", {.size = theme.title, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    Rect::Of(sheet._name_label->object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -24}).size = {width, 72};
    sheet._period_label =
        &ui::Text(root, "Period", "",
                  {.size = theme.small, .color = Faded(theme.text, 0.8f), .horizontal = Align::Middle});
    Rect::Of(sheet._period_label->object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -98}).size = {width, 36};
    auto& days = ui::Grid(root, "Days", daySize, {.spacing = gap});
    // The upper margin of 148 keeps the days clear of the period line, which ends at 98 + 36 =
    // 134.
    Rect::Of(days.object())->Fill(48, 148, 48, 40);
    sheet._login_bonus_daily_reward_root = &days.object();
    days.object().Add<CanvasGroup>();
    days.object().Add<StateAnimation>().AddInOut(FadeSheet(0.3f));
    sheet._ui_state_animation_player = &days.object().Add<UISimpleAnimationPlayer>();
    // The sheet gets the builder and not finished cells, so the grid is still empty here.
    sheet._cellTemplate = {"Day", &Day};
}

// The two layouts for the days of a login bonus. The grid leaves room for a character on the left. The long
// sheet is at the lower edge, so that the people in the background image stay visible.
const AuthoredTemplate gridSheet("LoginBonusSheetGrid", [](SceneObject& root) {
    // With a width of 908 and its middle moved 400 to the right, this sheet reaches from 54 left
    // of its parent's middle to 854 right of it.
    Sheet(root, 4);
    Rect::Of(root)->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {400, -20});
});
const AuthoredTemplate longSheet("LoginBonusSheetHorizontal", [](SceneObject& root) {
    Sheet(root, 7);
    Rect::Of(root)->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 96});
});

const AuthoredTemplate rewardPopup("LoginBonusRewardPopup", [](SceneObject& root) {
    auto [background, rows, animation] = parts::Window(root, {1120, 480});
    auto& popup = root.Add<LoginBonusRewardPopup>();
    popup._animationPlayer = &animation;
    auto& title = parts::Title(rows);
    parts::Localised(title, "Menu", "LOGIN_BONUS");
    auto& icons = ui::Row(rows, "Items", {.spacing = 40, .along = Align::Middle});
    ui::Sized(icons, {-1, 180});
    popup._item_icons = {&parts::Icon(icons, "First"), &parts::Icon(icons, "Second")};
    popup._body_label = &ui::Text(rows, "Body", "", {.horizontal = Align::Middle});
    ui::Sized(*popup._body_label, {-1, 80}, 1);
    // A tap anywhere on the screen continues.
    popup._any_input_button = &parts::TapAnywhere(root);
    popup._skip_button = &parts::SkipButton(root);
});

}

// The player's favourite character in the morning sun, with a text box.
void Character(Scene& scene, LoginBonusMenuScene& menu, SceneObject& place) {
    constexpr int stage = 3;
    // The controller must be set before this runs, because the function fills it and does not
    // create it.
    auto& character = *menu._character_controller;
    SceneObject& around =
        parts::CharacterStage(scene.Add("Character"), character, stage, ParseColor("#FFE9C0"));
    SceneObject& sky = around.AddChild("Sky");
    sky.layer = Layers::Number("MenuLighting");
    sky.transform.SetLocalPosition({-0.6f, 2.2f, 0.4f});
    auto& petals = parts::FallingPetals(sky);
    petals.radius = 1.2f;
    petals.rate = 5;
    petals.lifetime = {5, 7};
    petals.speed = {0.25f, 0.45f};
    petals.size = {0.025f, 0.045f};
    parts::CharacterPicture(place, character, -480, {900, 1060});
    // The result holds references to parts that exist outside it, so their addresses stay valid
    // after this local is gone.
    const auto talk = parts::TalkWindow(place, {-480, 72});
    character._message_window = &talk.window;
    character._text_typer = &talk.typer;
    character._window_anim_player = &talk.animation;
    auto& arrow = ui::Text(talk.window, "Arrow", "▼", {.size = theme.tiny, .color = theme.warning});
    Rect::Of(arrow.object())->AnchorAt({1, 0}, {1, 0}, {-20, 10}).size = {28, 28};
    character._message_arrow = &arrow;
    character._battle_face_emotion = "battle/BattleFaceEmotion";
    menu._character_place = &place;
}

static const AuthoredScene loginBonusMenu("Assets/Scenes/Menu/LoginBonusMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<LoginBonusMenuScene>(scene, "LoginBonusMenu");
    SceneObject& screen = menu.object();
    // Morning is outside Bonus, so the sky colours stay visible while Bonus is still transparent.
    ui::Fill(parts::Behind(menu), "Morning", ParseColor("#7FB8E8")).bottomColor = ParseColor("#FBD3DE");
    SceneObject& bonus = ui::Area(parts::Behind(menu), "Bonus").object();
    // Picture, Character and Sheet are all children of Bonus, so this one group fades them
    // together. It starts at 0 so that they do not show before the fade.
    bonus.Add<CanvasGroup>().alpha = 0;
    bonus.Add<StateAnimation>().AddInOut(FadeSheet(0.3f));
    menu._sheetAnimation = &bonus.Add<UISimpleAnimationPlayer>();
    auto& picture = ui::Fill(bonus, "Picture", Color(1));
    picture.fit = PictureFit::Cover;
    picture.hittable = false;
    menu._login_bonus_sheet_background_image = &picture;
    Character(scene, menu, ui::Area(bonus, "Character").object());
    menu._login_bonus_sheet_root = &ui::Area(bonus, "Sheet").object();
    menu._any_input_button = &parts::TapAnywhere(screen);
    menu._skip_button = &parts::SkipButton(screen);
    // The name must be the one that rewardPopup is registered with above.
    menu._login_bonus_reward_item_popup = &AuthoredTemplate::Find("LoginBonusRewardPopup")
                                               ->Instantiate(screen)
                                               .GetRequired<LoginBonusRewardPopup>();
    menu._login_bonus_reward_item_popup->object().SetActive(false);
});
