/*
 * Builds the result screen of a team conflict and registers the template of the report that
 * compares the damage of the fighters. ConflictResult creates the screen's objects, stores
 * references to them in one TeamConflictBattleResultUI and leaves the window inactive;
 * ConflictPoints and ConflictRewards fill in further fields of that same window. The is_union flag
 * selects other text keys and, in the points row, other parts. The report builds two ReportSide
 * columns, and these call ReportRow for their fighters. Both screens read the endings table, so
 * its order matters to both.
 */
#include "content/ui/Conflict.h"
#include "content/ui/StyleParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/field/main/SceneComponents.h"
#include "game/menus/styles/VersusFigure.h"
#include "game/modes/auto-battle/TeamConflictBattleReportUI.h"
#include "game/modes/auto-battle/TeamConflictBattleResultUI.h"

using namespace solvane;

namespace {

// One way a conflict can end. `below` is drawn as the smaller second line and also names the scene
// objects made for this ending; `jingle` is a cue name in the sheet "Sound/result".
struct Ending {
    const char* text;
    const char* below;
    Color color;
    const char* jingle;
};
// The index has a meaning: 0 is the win, 1 the defeat, 2 the draw. ConflictResult fills its icon
// and music lists in this order, and ReportSide takes only entries 0 and 1, so a reordering here
// changes what both show.
const Ending endings[] = {{"勝利", "WIN", theme.warning, "se_btl_banner_clear"},
                          {"敗北", "LOSE", theme.accent, "se_btl_banner_lose"},
                          {"引き分け", "DRAW", theme.text, "se_btl_banner_time_up"}};

// Builds the large word of one ending with its smaller line underneath and returns the object that
// holds both, so that the two can be shown or hidden together.
Ref<SceneObject> ResultMark(ui::Parent place, const Ending& ending) {
    Rect& mark = ui::Area(place, ending.below);
    auto& word =
        ui::Text(mark, "Word", ending.text, {.size = 118, .color = ending.color, .weight = FontWeight::Bold});
    word.outline = 8;
    word.wrap = false;
    Rect::Of(word.object())->Fill(0, 0, 0, 40);
    auto& below =
        ui::Text(mark, "Below", ending.below,
                 {.size = theme.heading, .color = Faded(ending.color, 0.8f), .weight = FontWeight::Bold});
    Rect::Of(below.object())->Fill(6, 128, 0, 0);
    return &mark.object();
}

// Returns the row inside the plate, not the plate itself, so callers add their parts to the row
// and get its spacing and side padding. The plate's own width of 820 gives way to the column,
// since the size for the layout sets only the height.
LayoutGroup& ConflictPlate(ui::Parent rows, const char* name, float height) {
    auto& plate = ui::Panel(rows, name, {820, height});
    plate.color = Faded(theme.background, 0.72f);
    ui::Sized(plate, {-1, height});
    auto& row = ui::Row(plate, "Row", {.spacing = 20, .padding = {32, 0}});
    Rect::Of(row.object())->Fill();
    return row;
}

// Fills the points fields of the window. The union variant sets bonus_object and returns early, so
// rank_image and rank_text are set only in the other variant; code that uses these fields has to
// respect that.
void ConflictPoints(ui::Parent rows, TeamConflictBattleResultUI& window, bool is_union) {
    auto& row = ConflictPlate(rows, "Points", 116);
    auto& title = ui::Text(row, "Title", "", {.size = theme.small, .color = theme.faint});
    title.wrap = false;
    ui::Sized(title, {150, 48});
    if (is_union)
        parts::Localised(title, "UnionStruggleThemeSystem", "FAME_SCORE");
    else
        parts::Localised(title, "TeamStruggleSystem", "RESULT_POINT");
    window.point_text = &ui::Text(row, "Sum", "", {.size = theme.title, .weight = FontWeight::Bold});
    ui::Sized(*window.point_text, {180, 72});
    window.add_point_text = &ui::Text(row, "Gain", "", {.size = theme.heading, .color = theme.good});
    ui::Sized(*window.add_point_text, {140, 56});
    // The list holds copies of the two references, but the changes reach the labels themselves.
    // With maxSize equal to the font size, automatic sizing can shrink a long number to fit its
    // box but can't enlarge a short one.
    for (const auto& number : {window.point_text, window.add_point_text}) {
        number->wrap = false;
        number->autoSize = true;
        number->maxSize = number->fontSize;
    }
    ui::Spacer(row);
    if (is_union) {
        auto& bonus = parts::Pill(row, "Bonus", theme.warning, 190);
        parts::Localised(bonus, "UnionStruggleThemeSystem", "BONUS_ACTIVATION");
        // Pill returns the label inside the pill. Its parent is the whole pill, which must be what
        // gets switched, or the coloured shape would remain without its text.
        window.bonus_object = bonus.object().Parent();
        return;
    }
    window.rank_image = &ui::Picture(row, "Grade", {84, 84});
    window.rank_image->color = Color(1);
    window.rank_text = &ui::Text(row, "GradeName", "", {.size = theme.small, .weight = FontWeight::Bold});
    window.rank_text->autoSize = true;
    window.rank_text->maxSize = theme.small;
    ui::Sized(*window.rank_text, {140, 40});
}

// Creates a fixed set of five icon places and, in the same row, the text for the case without
// rewards. The window gets references to all of them; nothing is hidden or filled here.
void ConflictRewards(ui::Parent rows, TeamConflictBattleResultUI& window, bool is_union) {
    constexpr float icon = 132;
    constexpr int count = 5;
    const char* table = is_union ? "UnionStruggleThemeSystem" : "TeamStruggleSystem";
    auto& title = ui::Text(rows, "RewardTitle", "");
    ui::Sized(title, {-1, 44});
    parts::Localised(title, table, is_union ? "THIS_TIME_REWARD_TEXT" : "RESULT_REWARD");
    // The plate leaves 18 above and below the icons: 132 + 36 = 168.
    auto& row = ConflictPlate(rows, "Rewards", icon + 36);
    for (int i = 0; i < count; ++i)
        window.reward_icon_list.push_back(&parts::Icon(row, fmt::format("Reward{}", i), icon));
    auto& none = ui::Text(row, "None", "", {.color = theme.faint});
    ui::Sized(none, {400, 48});
    parts::Localised(none, "Battle", "CONFLICT_NO_REWARD");
    window.no_reward = &none.object();
}

// In the report: the width of the columns for damage dealt and taken, and the size of a fighter's icon.
constexpr float bar = 276, fighter_icon = 88;

// `look` is taken by value, so setting the alignment here doesn't affect the caller's copy.
// Whatever alignment the caller passes is replaced, which keeps the digits of numbers in one
// column flush at the right.
Label& ReportNumber(ui::Parent row, const char* name, float width, ui::TextLook look = {}) {
    look.horizontal = Align::End;
    auto& number = ui::Text(row, name, "", look);
    ui::Sized(number, {width, 40});
    return number;
}

// Builds the row of one fighter and returns its cell with the icon, both numbers, both gauges and
// the crown set. The columns for damage start at 16 + 88 + 24 = 128 and 128 + 276 + 24 = 428 from
// the left edge; the sums in ReportSide rely on these positions.
TeamConflictBattleReporChara& ReportRow(ui::Parent rows, int index, Color color) {
    constexpr float height = 100;
    auto& plate = ui::Panel(rows, fmt::format("Fighter{}", index), {780, height});
    plate.color = theme.raised;
    plate.radius = 14;
    ui::Sized(plate, {-1, height});
    auto& row = ui::Row(plate, "Row", {.spacing = 24, .padding = {16, 0}});
    Rect::Of(row.object())->Fill();
    auto& cell = plate.object().Add<TeamConflictBattleReporChara>();
    // The icon is laid out at 192 and scaled by 88 / 192, about 0.46. fighter_icon is a float, so
    // this isn't an integer division, which would give 0.
    cell.style_icon =
        &parts::ScaledCopy<StyleIcon>(row, "UI/Common/StyleIcon", {192, 192}, fighter_icon / 192);
    cell.style_icon->SetButtonEnabled(false);
    // Takes the cell's fields by reference and fills them in, so one call creates a column and
    // connects it. Number, gap and gauge need 40 + 8 + 14 = 62 of the height of 100 and are
    // centred in it.
    const auto column = [&](const char* name, Color shade, Ref<Label>& number, Ref<Image>& gauge) {
        auto& values = ui::Column(row, name, {.spacing = 8, .along = Align::Middle, .across = Align::Start});
        ui::Sized(values, {bar, height});
        auto& text = ui::Text(values, "Number", "", {.weight = FontWeight::Bold, .horizontal = Align::End});
        ui::Sized(text, {bar, 40});
        number = &text;
        gauge = &ui::Gauge(values, "Part", {bar, 14}, shade);
    };
    column("Dealt", color, cell.skill_damage, cell.skill_damage_gauge_bar);
    column("Taken", theme.faint, cell.damage, cell.damage_gauge_bar);
    // The crown is a child of the scaled icon, so its measures shrink too: 64 becomes about 29 on
    // the screen. Its centre lies near the icon's upper right corner.
    auto& crown =
        ui::Picture(*cell.style_icon, "Crown", {64, 64},
                    Paint({.color = "#F0B429", .text = "王", .width = 128, .height = 128, .radius = 64}));
    crown.color = Color(1);
    crown.hittable = false;
    Rect::Of(crown.object())->AnchorAt({1, 1}, {0.5f, 0.5f}, {-14, -14});
    cell.crown_icon_skill_damage = &crown;
    return cell;
}

// Builds one player's half of the report. The height adds up to 84 for the head, 78 for the sums
// and five rows of 100, with six gaps of 10: 722, which fits the 740 that the report gives to its
// sides.
TeamConflictBattleReporParty& ReportSide(ui::Parent sides, const char* name, Color color) {
    auto& rows = ui::Column(sides, name, {.spacing = 10, .stretch = true, .grow = 1});
    auto& party = rows.object().Add<TeamConflictBattleReporParty>();
    auto& head = ui::Row(rows, "Head", {.spacing = 16, .padding = {8, 0}});
    ui::Sized(head, {-1, 84});
    auto& names =
        ui::Column(head, "Names", {.spacing = 0, .along = Align::Middle, .across = Align::Start, .grow = 1});
    ui::Sized(names, {-1, 84}, 1);
    party.party_name = &ui::Text(names, "Party", "", {.size = theme.small, .color = theme.faint});
    party.player_name = &ui::Text(names, "Player", "", {.color = color, .weight = FontWeight::Bold});
    for (const auto& label : {party.party_name, party.player_name}) {
        // Names are shown literally: without markup, characters that look like tags stay visible,
        // and without wrapping a long name keeps to its line of 42, half of the head's 84.
        label->wrap = label->markup = false;
        ui::Sized(*label, {440, 42});
    }
    // Adds the win at index 0 and the defeat at index 1 of result_image. A draw has no pill here,
    // because the report has a single one for both sides in its title.
    for (const Ending& ending : {endings[0], endings[1]}) {
        auto& mark = parts::Pill(head, ending.below, ending.color, 130);
        mark.text = ending.text;
        party.result_image.push_back(mark.object().Parent());
    }
    auto& sums = ui::Row(rows, "Sums", {.spacing = 24, .padding = {16, 0}});
    ui::Sized(sums, {-1, 78});
    // The caption doubles as the object's name and the text key. The number is written to the
    // party's field through the reference.
    const auto sum = [&](const char* caption, Ref<Label>& number) {
        auto& column = ui::Column(sums, caption, {.spacing = 0, .across = Align::End});
        ui::Sized(column, {bar, 78});
        auto& title = ReportNumber(column, "Title", bar, {.size = theme.small, .color = theme.faint});
        parts::Localised(title, "Battle", caption);
        number = &ReportNumber(column, "Sum", bar, {.weight = FontWeight::Bold});
    };
    // Takes the place of the fighter's icon. With the same padding and spacing as in ReportRow,
    // the sums stand exactly above the columns they belong to; change these values in both places.
    ui::Sized(ui::Area(sums, "Gap"), {fighter_icon, 10});
    sum("CONFLICT_DEALT", party.skill_damage);
    sum("CONFLICT_TAKEN", party.damage);
    for (int i = 0; i < 5; ++i)
        party.chara_list.push_back(&ReportRow(rows, i, color));
    return party;
}

}

// Creates the whole screen in the scene and returns its window component. The window's root is
// inactive on return, and so is the backdrop, which is a separate object outside that root and has
// to be switched on its own.
TeamConflictBattleResultUI& parts::ConflictResult(Scene& scene, bool is_union) {
    auto& screen = ui::Screen(scene, "Result", 20);
    SceneObject& backdrop = StyleBackdrop(screen);
    backdrop.SetActive(false);
    backdrop.Add<CharaShader_Controller>();
    SceneObject& root = ui::Area(screen, "Window").object();
    auto& window = root.Add<TeamConflictBattleResultUI>();
    window.backdrop = &backdrop;
    root.Add<CanvasGroup>();
    window._animationPlayer = &AnimationPlayer(root, "In", FadeSheet(0.4f));
    // AnimationPlayer has to come first, since GetRequired expects the StateAnimation to exist on
    // the root already.
    root.GetRequired<StateAnimation>().AddState("Out", FadeSheet(0.2f), -1);
    Rect& figure = ui::Area(root, "Figure").AnchorAt({0, 0}, {0, 0}, {40, 0});
    // Moves only the upper anchor, after AnchorAt has set both. The figure then stretches over the
    // full height, where a size of 0 means no difference from the parent, and keeps a fixed width
    // of 900.
    figure.anchorMax = {0, 1};
    figure.size = {900, 0};
    window.figure = &Versus(scene, 9, figure);

    Rect& safe = SafeArea(root);
    auto& rows = ui::Column(safe, "Rows", {.spacing = 20, .across = Align::Start, .stretch = true});
    // Without the spacer, the parts need 658 and the six gaps 120, together 778 of the 900. The
    // spacer takes the remaining 122 and so pushes the buttons to the lower end.
    Rect::Of(rows.object())->AnchorAt({1, 0.5f}, {1, 0.5f}, {-72, 10}).size = {860, 900};
    Rect& marks = ui::Area(rows, "Marks");
    ui::Sized(marks, {-1, 190});
    // Both lists grow in step, so one index selects the mark and the music of the same ending. The
    // endings differ only in their jingle; the music cue is the same for all three.
    for (const Ending& ending : endings) {
        window.result_icon_list.push_back(ResultMark(marks, ending));
        window.bgm_data.push_back({.jingle_cue_sheet_address = "Sound/result",
                                   .jingle_cue_name = ending.jingle,
                                   .cue_sheet_address = "Sound/bgm_hensei",
                                   .cue_name = "sv_bgm_hensei"});
    }
    window.reason_text = &ui::Text(rows, "Reason", "", {.weight = FontWeight::Bold});
    ui::Sized(*window.reason_text, {-1, 44});
    ConflictPoints(rows, window, is_union);
    ConflictRewards(rows, window, is_union);
    ui::Spacer(rows);
    auto& buttons = ui::Row(rows, "Buttons", {.spacing = 24, .along = Align::End});
    ui::Sized(buttons, {-1, 96});
    const char* table = is_union ? "UnionStruggleThemeSystem" : "TeamStruggleSystem";
    const auto button = [&](const char* name, const char* key, ui::ButtonKind kind) {
        auto& made = ui::PushButton<CustomButton>(buttons, name, "", kind, {360, 88});
        Localised(*made.object().GetInChildren<Label>(), table, key);
        ButtonGlyph(made);
        return &made;
    };
    window.report_button = button("Report", "REPORT", ui::ButtonKind::Plain);
    window.next_button = button("Next", "NEXT", ui::ButtonKind::Main);
    window.increment_score_time = is_union ? 1.0f : 0.0f;
    // Belongs to the screen rather than to the window's root, so popups aren't hidden with the
    // window, and comes after it, so they lie above it.
    window.pop_up_canvas = &ui::Area(screen, "Popups").object();
    root.SetActive(false);
    return window;
}

// The function builds the report under the root it is given. The pill for a draw sits at the right
// end of the title and is placed through its parent, because Pill returns only the label.
static const AuthoredTemplate report(TeamConflictBattleReportUI::address, [](SceneObject& root) {
    auto [background, rows, animation] = parts::Window(root, {1720, 1000});
    auto& window = root.Add<TeamConflictBattleReportUI>();
    window._animationPlayer = &animation;
    window.back_ground_button = &background;
    auto& title = parts::Title(rows);
    parts::Localised(title, "Battle", "CONFLICT_REPORT");
    auto& draw = parts::Pill(title, "Draw", theme.accent, 190);
    draw.text = "引き分け";
    Rect::Of(*draw.object().Parent())->AnchorAt({1, 0.5f}, {1, 0.5f}, {-8, 0});
    window.result_draw_image = draw.object().Parent();
    auto& sides = ui::Row(rows, "Sides", {.spacing = 40, .across = Align::Start, .stretch = true});
    ui::Sized(sides, {-1, 740});
    window.left_party = &ReportSide(sides, "Player", parts::playersColor);
    window.right_party = &ReportSide(sides, "Enemy", parts::enemysColor);
    window.close_button =
        &ui::PushButton<CustomButton>(parts::Buttons(rows), "Close", "", ui::ButtonKind::Main);
    parts::Localised(*window.close_button->object().GetInChildren<Label>(), "System", "CLOSE");
    parts::ButtonGlyph(*window.close_button);
});
