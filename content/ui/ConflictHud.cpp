/*
 * Builds the HUD for battles between two teams: a clock between two team HP bars at the top, a
 * column of fighter plates on each side, and the speed and pause buttons at the lower right. Both
 * sides use the same functions, and a SideLook holds all that differs, so the right half mirrors
 * the left. ConflictHud creates the main component first, then passes it or its fields to the
 * helpers, which store the parts there. The top, left and right groups each have a sliding
 * animation, and these are collected in one list.
 */
#include "content/ui/BattleParts.h"
#include "content/ui/Conflict.h"
#include "content/ui/Windows.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/battle/ui/TimerUI.h"
#include "game/modes/auto-battle/TeamConflictBattleMainUI.h"
#include "game/modes/auto-battle/TeamConflictPartyCharaButton.h"

using namespace solvane;

namespace {

constexpr int fighters = 5;
constexpr float hudEdge = 28;

// The look of one team's half of the HUD.
struct SideLook {
    // Names the side's objects. SideBar also puts it before "Name" for the label of the team's
    // name.
    const char* name;
    Color color;
    // 0 for the left half of the screen, 1 for the right one.
    float x;
    // The filled part is fixed at the end nearest the clock, so both bars shrink towards the
    // middle of the screen. The text is aligned to the same end.
    FillKind fill;
    Align align;
};
const SideLook playersSide = {"Player", parts::playersColor, 0, FillKind::FromRight, Align::End};
const SideLook enemysSide = {"Enemy", parts::enemysColor, 1, FillKind::FromLeft, Align::Start};

Label& SideBar(ui::Parent top, const SideLook& look, Ref<HPBar>& bar) {
    constexpr float width = 640, height = 34, middle = 110;
    // `way` points from the middle to the team's side, and the pivot is the bar's inner edge. The
    // left bar therefore runs from -750 to -110 and the right one from 110 to 750. The clock
    // reaches only 94 to each side, which leaves gaps of 16.
    const float way = look.x == 0 ? -1.0f : 1.0f;
    auto& plate = ui::Picture(top, look.name, {width, height});
    Rect::Of(plate.object())->AnchorAt({0.5f, 1}, {1 - look.x, 1}, {way * middle, -64});
    plate.color = parts::battlePlate;
    plate.radius = 8;
    plate.hittable = false;
    auto& fill = parts::BattleBar(plate, "Fill", look.color);
    fill.fill = look.fill;
    parts::Shape(plate, "Edge", parts::battleEdge, plate.radius, 2);
    auto& shown = plate.object().Add<HPBar>();
    shown.back_ground_image = &plate;
    shown.fill_image = &fill;
    // The bar is handed back through the parameter because the return value is already used for
    // the name label.
    bar = &shown;
    auto& name = ui::Text(top, fmt::format("{}Name", look.name), "",
                          {.weight = FontWeight::Bold, .horizontal = look.align});
    // A user's name is shown letter by letter, so anything in it that looks like markup must not
    // change the text.
    name.markup = false;
    name.plate = theme.plate;
    name.wrap = false;
    Rect::Of(name.object())->AnchorAt({0.5f, 1}, {1 - look.x, 1}, {way * middle, -14}).size = {width, 46};
    return name;
}

TimerUI& ConflictClock(ui::Parent top) {
    auto& plate = ui::Picture(top, "Clock", {188, 92});
    Rect::Of(plate.object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -16});
    plate.color = parts::battlePlate;
    plate.radius = 18;
    plate.hittable = false;
    parts::Shape(plate, "Edge", parts::battleEdge, plate.radius, 2);
    auto& time = ui::Text(plate, "Time", "00:00",
                          {.size = theme.title, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    Rect::Of(time.object())->Fill();
    auto& timer = plate.object().Add<TimerUI>();
    // The text and the alert settings go to the timer, which shows the last 10 seconds in the
    // danger colour. The "00:00" above only stands in until the timer writes a time.
    timer.timer_text = &time;
    timer.time_alert_second = 10;
    timer.time_alert_color = theme.danger;
    return timer;
}

// A fighter's portrait, HP, status effects, and the charge of the special skill.
TeamConflictPartyCharaButton& FighterPlate(ui::Parent column, const SideLook& look, bool darkens) {
    constexpr glm::vec2 size = {272, 86};
    constexpr float portrait = 74, ring = 52;
    auto& plate = ui::Picture(column, look.name, size);
    plate.color = parts::battlePlate;
    plate.radius = 14;
    auto& fighter = plate.object().Add<TeamConflictPartyCharaButton>();
    // This button only gives the plate its colours. The player controls no character in these battles.
    fighter.button = &plate.object().Add<CustomButton>();
    // Without `darkens` the component keeps the colour it already has for dead fighters.
    if (darkens) fighter.dead_color = {0.45f, 0.3f, 0.3f, 0.9f};
    parts::MemberFace(fighter, portrait);
    parts::Shape(plate, "Edge", look.color, plate.radius, 3);

    constexpr float bar = 124;
    Rect& hp = ui::Area(plate, "Hp").AnchorAt({0, 0}, {0, 0}, {portrait + 26, 0});
    hp.size = {bar, 30};
    fighter.hp_bar = &hp.object().Add<HPBar>();
    parts::HpLook(*fighter.hp_bar, {bar, 18}, 12, {{theme.good}});
    fighter.hp_bar->danger_color = parts::battleRed;
    fighter.status_effect_icon_list = &parts::StatusIcons(plate, 4, 26, 46);
    Rect::Of(fighter.status_effect_icon_list->object())->AnchorAt({0, 0}, {0, 0}, {portrait + 12, 46});
    // Packs the icons to the left, so that a few of them start beside the portrait and not in the
    // middle of the strip.
    fighter.status_effect_icon_list->object().GetRequired<LayoutGroup>().along = Align::Start;

    auto& special = ui::Picture(plate, "Special", {ring, ring});
    Rect::Of(special.object())->AnchorAt({1, 0.5f}, {1, 0.5f}, {-8, 0});
    special.color = Color(1);
    // Half of the side length as radius turns the square into a circle. The two shapes below use
    // the same radius to fit it exactly.
    special.radius = ring / 2;
    special.hittable = false;
    fighter.sp_skill_obj = &special.object();
    fighter.charge_icon = &special;
    fighter.skill_on = &parts::Shape(special, "Ready", Color(1), ring / 2);
    fighter.charge_full = &parts::Shape(special, "Charge", theme.warning, ring / 2, 5);
    // Filling the outline clockwise makes it a gauge that closes around the icon as the charge
    // grows.
    fighter.charge_full->fill = FillKind::Clockwise;
    return fighter;
}

std::vector<Ref<TeamConflictPartyCharaButton>> FighterPlates(ui::Parent part, const SideLook& look,
                                                             bool darkens) {
    auto& column = ui::Column(part, look.name, {.spacing = 10});
    // `look.x` is both anchor and pivot, so the column lies against its own side of the screen.
    // The offset needs the opposite sign on the right to point inwards there too.
    const float edge = look.x == 0 ? hudEdge : -hudEdge;
    Rect::Of(column.object())->AnchorAt({look.x, 1}, {look.x, 1}, {edge, -128}).size = {272, 480};
    // The plates are kept from top to bottom, so the index is the fighter's place in the column.
    // Five plates of 86 with gaps of 10 take 470 of the 480 available, so a sixth wouldn't fit.
    std::vector<Ref<TeamConflictPartyCharaButton>> made;
    for (int i = 0; i < fighters; ++i)
        made.push_back(&FighterPlate(column, look, darkens));
    return made;
}

CustomButton& RoundButton(ui::Parent row, const char* name, const char* caption) {
    constexpr float size = 104;
    auto& plate = ui::Picture(row, name, {size, size});
    plate.object().tag = "UI";
    plate.color = parts::battlePlate;
    plate.radius = 22;
    auto& button = plate.object().Add<CustomButton>();
    parts::Shape(plate, "Edge", parts::battleEdge, plate.radius, 2);
    parts::ButtonCursor(button, plate.radius + 4);
    auto& text = ui::Text(plate, "Caption", caption, {.size = theme.tiny, .horizontal = Align::Middle});
    text.wrap = false;
    // The caption gets the strip from 66 to 96 below the top, which is 30 high. The negative
    // margins let it reach 8 beyond the plate on both sides.
    Rect::Of(text.object())->Fill(-8, 66, -8, 8);
    // The glyph is centred on a point 16 above the button's upper edge, clear of the sign and the
    // caption.
    Rect::Of(parts::ButtonGlyph(button).object())->AnchorAt({0.5f, 1}, {0.5f, 0.5f}, {0, 16});
    return button;
}

Label& Letters(CustomButton& button, const char* text) {
    auto& sign = ui::Text(button, "Sign", text,
                          {.size = theme.heading, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    // Leaves 34 free at the bottom, so that the sign stays in the part above the caption.
    Rect::Of(sign.object())->Fill(0, 8, 0, 34);
    return sign;
}

// Makes a group that slides in and out as a whole. `beyond` is the offset of its hidden place, so
// it has to point off the screen: up for the top, outwards for the sides. Anything placed inside
// the group moves along with it.
Rect& HudPart(ui::Parent parent, PlayerUI& hud, const char* name, glm::vec2 beyond) {
    Rect& part = ui::Area(parent, name);
    part.object().Add<CanvasGroup>();
    part.object().Add<StateAnimation>().AddInOut(SlideSheet(beyond, 0.3f));
    hud.visibility->animation_list.push_back(&part.object().Add<UISimpleAnimationPlayer>());
    return part;
}

}

TeamConflictBattleMainUI& parts::ConflictHud(Scene& scene, bool is_union) {
    SceneObject& root = ui::Screen(scene, "PlayerUI").object();
    auto& hud = root.Add<TeamConflictBattleMainUI>();
    // The effects and the world area are created before the safe area, so the bars and buttons
    // appear above them.
    hud.ScreenEffectRoot = &ui::Area(root, "ScreenEffects").object();
    hud.world_space_ui = &ui::Area(root, "World").object().Add<WorldSpaceUI>();
    Rect& safe = parts::SafeArea(root);
    hud.player_ui_canvas = &root;
    hud.SafeAreaObject = &safe.object();
    Rect& top = HudPart(safe, hud, "Top", {0, 180});
    hud.timer = &ConflictClock(top);
    hud.user_name = &SideBar(top, playersSide, hud.player_party_hp_bar);
    hud.enemy_user_name = &SideBar(top, enemysSide, hud.enemy_party_hp_bar);
    hud.player_party_chara_button_list =
        FighterPlates(HudPart(safe, hud, "Left", {-360, 0}), playersSide, !is_union);
    // Kept in a variable because the enemy's plates and the buttons share this group, and so slide
    // together.
    Rect& right = HudPart(safe, hud, "Right", {360, 0});
    hud.enemy_party_chara_button_list = FighterPlates(right, enemysSide, !is_union);

    auto& row = ui::Row(right, "Buttons", {.spacing = 16, .along = Align::End});
    // The two buttons need 104 + 16 + 104 = 224 of the 400, and are packed against the right end.
    Rect::Of(row.object())->AnchorAt({1, 0}, {1, 0}, {-hudEdge, hudEdge}).size = {400, 104};
    CustomButton& speed = RoundButton(row, "Speed", "倍速");
    hud.speed_text = &Letters(speed, "");
    // The speed button takes the `auto_battle` place and its outline takes `auto_mark`, so
    // whatever the HUD does with that pair acts on the speed button.
    hud.buttons->auto_battle = &speed;
    hud.buttons->auto_mark = &parts::Shape(speed, "On", theme.chosen, 22, 5).object();
    hud.buttons->pause = &RoundButton(row, "Pause", "ポーズ");
    Letters(*hud.buttons->pause, "Ⅱ");
    // Only union battles change this input. In the others the component keeps its own setting.
    if (is_union) hud.speed_input = ControllerData::UICommonType::West;
    // Comes last and outside the safe area, as a screen of its own, so that results cover the
    // whole HUD.
    SceneObject& results = root.AddChild("Results");
    ui::Screen(results);
    hud.resultParent = &results;
    return hud;
}
