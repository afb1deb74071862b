/*
 * Builds the counters shown during battles: remaining time, enemies or bosses, event points, bonus
 * time and the wait for a revival. Small helpers each add a component to an object, create its
 * widgets in a row and store pointers to them in the component. The templates combine these
 * helpers for each kind of battle. A pill is a rounded plate that carries both the background and
 * the component, so one object stands for one counter. Event points and bonus time are drawn with
 * digit sprites, the other numbers with text.
 */
#include "content/ui/BattleParts.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/battle/ui/DailyQuestBattleUI.h"
#include "game/battle/ui/EventQuestBattleUI.h"
#include "game/battle/ui/MultiPlayBattleUI.h"
#include "game/battle/ui/RevivalTimerUI.h"

using namespace solvane;

namespace {

// Paints only the outlined text, on a transparent ground. The default width suits a digit; the
// plus and minus signs ask for 48.
SpriteLook DigitLook(std::string text, int width = 30) {
    return {.color = "#00000000",
            .text = std::move(text),
            .width = width,
            .height = 72,
            .radius = 0,
            .outline = 5};
}

// The widget shows its sprites at two thirds of their painted size: 30 by 72 becomes 20 by 48.
NumUI& Digit(ui::Parent parent) {
    auto& image = ui::Picture(parent, "Digit", {20, 48});
    image.color = Color(1);
    image.hittable = false;
    auto& digit = image.object().Add<NumUI>();
    digit.num_image = &image;
    // The position in the list is the digit itself, so sprite 7 shows "7". The order must stay.
    for (int number = 0; number < 10; ++number)
        digit.num_sprite_list.push_back(Paint(DigitLook(std::to_string(number))));
    return digit;
}

// Adds the CanvasGroup itself, so the object must not have one yet. The group covers the children
// too, so a fade takes in the whole counter.
UISimpleAnimationPlayer& ComesIn(SceneObject& root, SheetPtr sheet) {
    root.Add<CanvasGroup>().blocksPointers = false;
    return parts::AnimationPlayer(root, "In", std::move(sheet));
}

// The counter of an event's points: "Pt" and six digits.
EnemyEventPointUI& Points(SceneObject& root) {
    auto& points = root.Add<EnemyEventPointUI>();
    auto& row = ui::Row(root, "Digits", {.spacing = 0, .along = Align::Middle});
    ui::Text(row, "Sign", "Pt ",
             {.size = theme.subheading, .color = theme.warning, .weight = FontWeight::Bold})
        .outline = 3;
    // Digits are created from left to right but inserted at the front, so index 0 is the rightmost
    // digit and index 5 the leftmost. The list in Bonus runs the other way.
    for (int i = 0; i < 6; ++i)
        points.num_ui_list.insert(points.num_ui_list.begin(), &Digit(row));
    // The player is on `root` and not on the row, so the plate of a pill pops up together with its
    // digits.
    points.animation_player = &ComesIn(root, PopSheet());
    return points;
}

// The timer's text pulses once a second while little time is left.
SheetPtr AlertSheet() {
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = 1;
    sheet->wrap = Wrap::Loop;
    // The text jumps to 1.18 at the start of each second, is back to normal after 0.3 and rests
    // until the loop begins again.
    sheet->tracks = {{"", Animated::Scale, {{0, 1.18f}, {0.3f, 1}, {1, 1}}}};
    return sheet;
}

constexpr ui::GroupLook counterRow = {.spacing = 4, .along = Align::Middle};

// Adds the battle's timer to `row`. `object` is shown and hidden together with the timer.
TimerUI& Timer(SceneObject& object, ui::Parent row) {
    parts::Sign(row, "#00000000", "時", 52);
    auto& time = ui::Text(row, "Time", "00:00", {.size = theme.heading, .weight = FontWeight::Bold});
    // A fixed size keeps the row from shifting as the digits change.
    ui::Sized(time, {108, 64});
    auto& timer = object.Add<TimerUI>();
    timer.timer_text = &time;
    // The limit of ten seconds, the color and the pulse together make up the alert, and all are
    // set here.
    timer.time_alert_second = 10;
    timer.time_alert_color = theme.danger;
    // The player sits on the time text, so the pulse scales the digits but not the sign beside
    // them.
    timer.time_alert_effect = &parts::AnimationPlayer(time.object(), "TimeRoop", AlertSheet());
    return timer;
}

// The component goes on `object` and the widgets into `row`, so hiding `object` also hides the
// plate around them. `who` is the text of the sign in front of the number.
EnemyCountUI& EnemyCount(SceneObject& object, ui::Parent row, const char* who) {
    auto& enemies = object.Add<EnemyCountUI>();
    parts::Sign(row, "#00000000", who, 52);
    enemies.count_text = &ui::Text(row, "Count", "0", {.size = theme.heading, .weight = FontWeight::Bold});
    enemies.count_text_unit = &ui::Text(row, "Unit", "", {.size = theme.small});
    return enemies;
}

// `width` must hold all pills and the gaps of 12. Timer and enemies need 220 + 12 + 220 = 452,
// which fits in 480. With the points it is 452 + 12 + 260 = 724, which fits in 760.
LayoutGroup& Counters(SceneObject& root, float width) {
    auto& row = ui::Row(root, "Row", {.spacing = 12, .along = Align::Middle});
    Rect::Of(row.object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -24}).size = {width, 72};
    return row;
}

// The background of a single counter. Each counter has its own, as each can be hidden.
Image& Pill(ui::Parent parent, const char* name, float width) {
    auto& plate = ui::Panel(parent, name, {width, 72});
    plate.color = theme.dim;
    // Half of the height of 72, which makes the ends round.
    plate.radius = 36;
    plate.hittable = false;
    return plate;
}

TimerUI& TimerPill(ui::Parent row) {
    SceneObject& time = Pill(row, "Time", 220).object();
    return Timer(time, ui::Row(time, "Row", counterRow));
}

EnemyCountUI& EnemyPill(ui::Parent row, const char* who) {
    SceneObject& enemies = Pill(row, "Enemies", 220).object();
    return EnemyCount(enemies, ui::Row(enemies, "Row", counterRow), who);
}

// The bonus pops up, stays long enough to be read, and fades.
SheetPtr BonusSheet() {
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = 2;
    sheet->tracks = {{"", Animated::Scale, {{0, 0.6f}, {0.2f, 1}, {2, 1}}},
                     {"", Animated::Alpha, {{0, 0}, {0.2f, 1}, {1.7f, 1}, {2, 0}}}};
    return sheet;
}

RecoveryTimerUI& Bonus(ui::Parent parent) {
    auto& plate = ui::Panel(parent, "Bonus", {220, 64});
    plate.color = theme.dim;
    plate.radius = 32;
    plate.hittable = false;
    auto& bonus = plate.object().Add<RecoveryTimerUI>();
    auto& row = ui::Row(plate, "Row", {.spacing = 0, .along = Align::Middle});
    bonus.symbol_image = &ui::Picture(row, "Symbol", {32, 48});
    bonus.symbol_image->color = Color(1);
    // The order matters: index 0 is the plus sign and index 1 the minus sign.
    bonus.symbol_sprite_list = {Paint(DigitLook("＋", 48)), Paint(DigitLook("−", 48))};
    for (int i = 0; i < 4; ++i) {
        // Puts the colon before the third digit, giving two digits on each side.
        if (i == 2) ui::Text(row, "Colon", ":", {.size = theme.heading, .weight = FontWeight::Bold});
        bonus.num_ui_list.push_back(&Digit(row));
    }
    // The digits show the bonus time. The component also needs a text for the time, which stays hidden.
    bonus.additional_timer_text = &ui::Text(plate, "Time", "");
    bonus.additional_timer_text->object().SetActive(false);
    bonus.animation_player = &ComesIn(plate.object(), BonusSheet());
    return bonus;
}

}

static const AuthoredTemplate enemyPoints("UI/EnemyEventPoint", [](SceneObject& root) {
    parts::SizedRoot(root, {280, 48});
    Points(root);
});

static EventPointUI& PointPill(ui::Parent row) {
    SceneObject& object = Pill(row, "Points", 260).object();
    auto& points = object.Add<EventPointUI>();
    // Both components sit on the pill's object: Points adds the one that holds the digits, and
    // EventPointUI refers to it.
    points.enemy_event_point_ui = &Points(object);
    return points;
}

static const AuthoredTemplate eventBattle("EventQuestBattleUI", [](SceneObject& root) {
    root.Add<Rect>().Fill();
    auto& battle = root.Add<EventQuestBattleUI>();
    auto& row = Counters(root, 760);
    battle.timer_ui = &TimerPill(row);
    // This counter shows how many enemies were defeated, not how many are left.
    battle.enemy_count_ui = &EnemyPill(row, "撃破");
    battle.event_point_ui = &PointPill(row);
    battle.recovery_timer_ui = &Bonus(root);
    // The bonus is a child of the root, so it takes no space in the row. It hangs under the timer:
    // the three pills are 724 wide, which puts the middle of the first at -362 + 110 = -252. Its
    // top is at 24 + 72 + 12 = 108, a gap of 12 below the row.
    Rect::Of(battle.recovery_timer_ui->object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {-252, -108});
});

// A notice that other players aren't ready yet, in the middle of the screen above the characters' heads.
static Image& WaitingPlate(SceneObject& root) {
    // Here the pill is placed by hand, as the root has no layout group that would do it.
    auto& plate = Pill(root, "Waiting", 720);
    Rect::Of(plate.object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 230});
    auto& text = ui::Text(plate, "Text", "",
                          {.size = theme.heading, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    Rect::Of(text.object())->Fill();
    parts::Localised(text, "Multiplay", "WAITING_FOR_OTHERS");
    return plate;
}

// The HUD of co-op battles, with a timer, a counter of the bosses, and a place for notices.
static LayoutGroup& CoopBattleLook(SceneObject& root, float width) {
    root.Add<Rect>().Fill();
    auto& battle = root.Add<Battle::MultiPlayBattleUI>();
    auto& row = Counters(root, width);
    // The group is on the row, so it affects all pills at once but neither the waiting plate nor
    // the notices, which are children of the root.
    battle.counters = &row.object().Add<CanvasGroup>();
    battle.timer_ui = &TimerPill(row);
    battle.enemy_count_ui = &EnemyPill(row, "ボス");
    battle.waiting = &WaitingPlate(root).object();
    // The pivot is the lower left corner, so the area reaches from 60 below the middle of the
    // screen to 240 above it.
    Rect& place = ui::Area(root, "Notices").AnchorAt({0, 0.5f}, {0, 0}, {32, -60});
    place.size = {620, 300};
    battle.field_log = &parts::LogLines(place, {620, 48});
    // Returned so that the event variant can append a third pill.
    return row;
}

static const AuthoredTemplate coopBattle("MultiQuestBattleUI",
                                         [](SceneObject& root) { CoopBattleLook(root, 480); });
static const AuthoredTemplate coopEventBattle("MultiEventQuestBattleUI", [](SceneObject& root) {
    PointPill(CoopBattleLook(root, 760));
});

// The timer grows and fades out. At the end its scale is 1 again, so that it can be shown again.
static SheetPtr RevivalSheet() {
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = 0.5f;
    // The scale returns to 1 only after the alpha has reached 0 at 0.45 seconds, so the jump back
    // from 1.8 isn't seen.
    sheet->tracks = {{"", Animated::Scale, {{0, 1}, {0.1f, 0.9f}, {0.45f, 1.8f}, {0.5f, 1}}},
                     {"", Animated::Alpha, {{0, 1}, {0.15f, 1}, {0.45f, 0}}}};
    return sheet;
}

// Derives all measures from `size`, so that both timers look alike. At 110 the corner radius is
// 55, which makes a circle, the ring is about 9 thick and the text about 46 high.
static void RevivalLook(SceneObject& root, float size) {
    parts::SizedRoot(root, {size, size});
    auto& timer = root.Add<RevivalTimerUI>();
    timer.anim = &parts::AnimationPlayer(root, "RevivalTime", RevivalSheet());
    timer.canvas_group = &root.Add<CanvasGroup>();
    timer.canvas_group->blocksPointers = false;
    auto& plate = parts::Shape(root, "Plate", parts::battlePlate, size / 2);
    Rect::Of(plate.object())->Fill();
    timer.gauge = &parts::Shape(root, "Gauge", theme.accent, size / 2, size / 12);
    // The gauge is only an outline, so filling it clockwise draws a growing or shrinking ring.
    timer.gauge->fill = FillKind::Clockwise;
    Rect::Of(timer.gauge->object())->Fill();
    timer.timer_text = &ui::Text(
        root, "Time", "0", {.size = size * 0.42f, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    Rect::Of(timer.timer_text->object())->Fill();
}

// The time until the player's character revives, near the lower edge of the screen.
static const AuthoredTemplate revival("RevivalTimerUI", [](SceneObject& root) {
    constexpr float size = 110;
    RevivalLook(root, size);
    Rect::Of(root)->AnchorAt({0.5f, 0}, {0.5f, 0}, {-330, 24});
    // RevivalLook has added the component. Only this larger timer gets a title; the small one
    // leaves the field unset.
    auto& timer = root.GetRequired<RevivalTimerUI>();
    timer.title = &ui::Text(root, "Title", "", {.weight = FontWeight::Bold, .horizontal = Align::Middle});
    Rect::Of(timer.title->object())->AnchorAt({0.5f, 1}, {0.5f, 0}, {0, 4}).size = {300, 48};
    timer.title->plate = theme.plate;
    parts::Localised(*timer.title, "Multiplay", "REVIVAL_WAIT");
});
static const AuthoredTemplate smallRevival("RevivalTimerUISmall",
                                           [](SceneObject& root) { RevivalLook(root, 88); });

static const AuthoredTemplate dailyBattle(DailyQuestBattleUI::address, [](SceneObject& root) {
    root.Add<Rect>().Fill();
    auto& battle = root.Add<DailyQuestBattleUI>();
    auto& row = Counters(root, 480);
    battle.timer_ui = &TimerPill(row);
    battle.enemy_count_ui = &EnemyPill(row, "敵");
});
