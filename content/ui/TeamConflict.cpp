/*
 * Builds the season menu of team conflict: a top page with the player's record and the ranking, a
 * page to prepare a battle, a page that shows both teams, and two pop-ups. The functions create
 * the widgets and store them in the fields of the game's components, which fill them with data
 * later, so most texts start empty. The scene at `seasonMenu` puts the pages together and tells
 * each one what it covers. Rows of lists are separate templates, which the lists find by address.
 * Many sizes depend on each other, so a change to one often needs a change to its neighbours.
 */
#include "content/ui/TeamConflict.h"

#include "content/ui/BattleParts.h"
#include "content/ui/StyleParts.h"
#include "content/ui/TeamEditor.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/menus/styles/VersusFigure.h"
#include "game/modes/team-conflict/EventTeamConflictMenu.h"
#include "game/modes/team-conflict/EventTeamConflictMenuBattlePrepare.h"
#include "game/modes/team-conflict/EventTeamConflictMenuFinalPrepare.h"
#include "game/modes/team-conflict/EventTeamConflictMenuTop.h"
#include "game/modes/team-conflict/EventTeamConflictOpponentCell.h"
#include "game/modes/team-conflict/EventTeamConflictStaminaAndGem.h"
#include "game/modes/team-conflict/TeamConflictRewardPopups.h"
#include "game/modes/team-editor/FormationRow.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TitleIcon.h"

using namespace solvane;

namespace {

// The background colour of plates over the season's picture, and the margins of the pages. The lower margin
// leaves room for the key guide.
const Color season_plate = Faded(theme.background, 0.82f);
// The corner buttons start 32 below the top and the back button is 72 high, so they end at 104. A
// head of 136 leaves another 32 before the pages begin.
constexpr float season_edge = 64, season_head = 136, season_foot = 92;

// The key is both the object's name and the entry looked up in the "TeamStruggleSystem" table, so
// it must match the table letter for letter. Use this for fixed captions and `SeasonNumber` for
// values that the game fills in.
Label& SeasonText(ui::Parent parent, const char* key,
                  ui::TextLook look = {.size = theme.small, .color = theme.faint}) {
    auto& text = ui::Text(parent, key, "", look);
    text.wrap = false;
    parts::Localised(text, "TeamStruggleSystem", key);
    return text;
}

Label& SeasonNumber(ui::Parent parent, const char* name, ui::TextLook look = {.weight = FontWeight::Bold}) {
    auto& number = ui::Text(parent, name, "", look);
    number.wrap = false;
    return number;
}

Image* SeasonIcon(ui::Parent parent, const char* name, float size) {
    auto& icon = ui::Picture(parent, name, {size, size});
    // White leaves the colours of a picture unchanged once the game sets one.
    icon.color = Color(1);
    icon.hittable = false;
    return &icon;
}

// A row with a caption on the left and a value on the right. Returns the value.
Label* SeasonFact(ui::Parent rows, const char* key,
                  ui::TextLook look = {.size = theme.subheading, .weight = FontWeight::Bold}) {
    auto& row = ui::Row(rows, key, {.spacing = 16});
    // A width of -1 leaves the width to the layout. The spacer below then takes what is left
    // between caption and value and pushes the value to the right edge.
    ui::Sized(row, {-1, 46});
    SeasonText(row, key);
    ui::Spacer(row);
    return &SeasonNumber(row, "Value", look);
}

CustomButton& SeasonButton(ui::Parent parent, const char* key, glm::vec2 size,
                           ui::ButtonKind kind = ui::ButtonKind::Plain) {
    auto& button = ui::PushButton<CustomButton>(parent, key, "", kind, size);
    // `PushButton` keeps its label in a child object, so the label is fetched back from there to
    // get its localised text.
    auto& label = *button.object().GetInChildren<Label>();
    label.wrap = false;
    parts::Localised(label, "TeamStruggleSystem", key);
    return button;
}

CustomButton& ShortcutButton(ui::Parent parent, const char* key, glm::vec2 size) {
    auto& button = SeasonButton(parent, key, size);
    parts::ButtonGlyph(button);
    return button;
}

LayoutGroup& SeasonPlate(ui::Parent parent, const char* name, Margins padding = {28, 24}) {
    auto& rows = ui::Column(parent, name, {.spacing = 10, .padding = padding, .stretch = true});
    // The image sits on the same object as the layout, so the background always has the size of
    // the column, whatever its contents.
    auto& back = rows.object().Add<Image>();
    back.color = season_plate;
    back.radius = theme.radius;
    return rows;
}

}

SeasonPlace& parts::PlaceBadge(ui::Parent parent, float size) {
    auto& badge = *SeasonIcon(parent, "Place", size);
    auto& place = badge.object().Add<SeasonPlace>();
    place._rankingImage = &badge;
    place._ranking =
        &SeasonNumber(badge, "Number", {.weight = FontWeight::Bold, .horizontal = Align::Middle});
    // The number shrinks to fit between side margins of 16% each. In a badge of size 76 it has
    // about 52 of width and starts from a text size of at most 30.4, so a ranking with many digits
    // still stays inside the badge.
    place._ranking->autoSize = true;
    place._ranking->maxSize = size * 0.4f;
    Rect::Of(place._ranking->object())->Fill(size * 0.16f, 0, size * 0.16f, 0);
    return place;
}

EventTeamConflictStaminaAndGem& parts::StaminaAndGem(SceneObject& object) {
    auto& row = ui::Row(object, "Holdings", {.spacing = 14, .along = Align::End});
    Rect::Of(row.object())->AnchorAt({1, 1}, {1, 1}, {-64, -32}).size = {992, 72};
    auto& header = object.Add<EventTeamConflictStaminaAndGem>();
    // Makes a capsule, its radius being half the height of 64, with a sign on the left. It returns
    // the inner row, where whatever the caller adds comes after the spacer and so ends up on the
    // right.
    const auto purse = [&](const char* name, const char* color, const char* sign,
                           float width) -> LayoutGroup& {
        auto& back = ui::Picture(row, name, {width, 64});
        back.color = theme.raised;
        back.radius = 32;
        auto& inner = ui::Row(back, "Row", {.spacing = 10, .padding = {12, 0}});
        parts::Sign(inner, color, sign, 44);
        ui::Spacer(inner);
        return inner;
    };
    const auto more = [&](const char* name) {
        return &ui::PushButton<CustomButton>(row, name, "＋", ui::ButtonKind::Main, {64, 64});
    };
    // The order of these calls is the order on the screen: stamina, its plus button, gems, their
    // plus button. Together they take 190 + 64 + 240 + 64 and three gaps of 14, which is 600 of
    // the row's 992. The rest leaves room for the tips button from `TipsBeside`.
    auto& stamina = purse("Stamina", "#4CC38A", "▶", 190);
    header._currentStamina = &SeasonNumber(stamina, "Count");
    header._maxStamina = &SeasonNumber(stamina, "Most", {.size = theme.small, .color = theme.faint});
    header._staminaButton = more("BuyStamina");
    header._haveGem = &SeasonNumber(purse("Gems", "#3D6FC7", "◆", 240), "Count");
    header._gemButton = more("BuyGems");
    return header;
}

TipsButton& parts::TipsBeside(const EventTeamConflictStaminaAndGem& header) {
    // The gem button's parent is the "Holdings" row, so the tips button joins that row as its last
    // child.
    return MenuTipsButton(*header._gemButton->object().Parent());
}

// The ranking

static const AuthoredTemplate rankingCell("Event/EventTeamConflict/Ranking", [](SceneObject& root) {
    constexpr float height = 108;
    parts::SizedRoot(root, {1060, height});
    auto& cell = root.Add<EventTeamConflictRankingScrollViewCell>();
    auto& back = root.Add<Image>();
    back.color = theme.raised;
    back.radius = theme.radius;
    cell._button = &root.Add<CustomButton>();
    cell._button->_buttonAnimation = false;
    auto& row = ui::Row(root, "Row", {.spacing = 20, .padding = {20, 0}});
    cell._playerRank = &parts::PlaceBadge(row, 76);
    // The icon is designed at 192, and the factor 88 / 192 brings it down to 88 wide.
    cell._favoriteIcon = &parts::ScaledCopy<StyleIcon>(row, "UI/Common/StyleIcon", {192, 192}, 88.0f / 192);
    // The row has a button of its own, so the icon's button is switched off to keep it from acting
    // separately.
    cell._favoriteIcon->Button()->SetEnabled(false);
    cell._userName = &parts::PlayerText(row, "Name", 48, {.weight = FontWeight::Bold});
    // The name gets the width that is left over. In a row of 1060, the padding takes 40, the five
    // gaps 100 and the other parts 548, which leaves 372.
    ui::Sized(*cell._userName, {-1, 48}, 1);
    cell._gradeIcon = SeasonIcon(row, "Grade", 64);
    cell._gradeName = &parts::Line(row, "GradeName", 40, {.size = theme.small, .color = theme.faint});
    ui::Sized(*cell._gradeName, {170, 40});
    cell._currentPoint = &SeasonNumber(
        row, "Points", {.size = theme.subheading, .weight = FontWeight::Bold, .horizontal = Align::End});
    ui::Sized(*cell._currentPoint, {150, 48});
});

static void SeasonRecord(ui::Parent parent, EventTeamConflictMenuTop& top) {
    auto& rows = SeasonPlate(parent, "Record");
    // Of the 552, the padding takes 48, the six gaps 60 and the rows of fixed height 372, which
    // leaves 72 for the heading. Another fact would not fit without a taller plate.
    Rect::Of(rows.object())->AnchorAt({0, 1}, {0, 1}, {season_edge, -season_head}).size = {640, 552};
    SeasonText(rows, "SEASON_RESULT", {.size = theme.heading, .weight = FontWeight::Bold});
    auto& grade = ui::Row(rows, "Grade", {.spacing = 28});
    ui::Sized(grade, {-1, 168});
    top._gradeIcon = SeasonIcon(grade, "Icon", 160);
    auto& names = ui::Column(grade, "Names", {.spacing = 2, .along = Align::Middle, .stretch = true});
    ui::Sized(names, {-1, 160}, 1);
    SeasonText(names, "GRADE");
    top._playerGrade =
        &parts::Line(names, "GradeName", 52, {.size = theme.heading, .weight = FontWeight::Bold});
    SeasonText(names, "SCESON_RANK");
    top._playerScesonRank = &parts::Line(names, "RankName", 44, {.weight = FontWeight::Bold});
    ui::Sized(ui::Fill(rows, "Line", theme.line), {-1, 2});
    top._currentConflictPoint = SeasonFact(rows, "TEAM_SCORE");
    top._playerRank = SeasonFact(rows, "CURRENT_RANKING");
    top._currentMatchCount = SeasonFact(rows, "NUMBER_OF_SEASON_MATCHES");
    // Unlike the captions, this text isn't kept on one line, and it gets a height of 64 to wrap
    // into.
    top._warningStatement = &ui::Text(rows, "Warning", "", {.size = theme.small, .color = theme.warning});
    ui::Sized(*top._warningStatement, {-1, 64});
}

static void SeasonPeriod(ui::Parent parent, EventTeamConflictMenuTop& top) {
    auto& rows = SeasonPlate(parent, "Period");
    // This plate hangs from the bottom edge and the record from the top edge. Together with the
    // head and foot they need 136 + 552 + 140 + 92 = 920 of height, below which they would
    // overlap.
    Rect::Of(rows.object())->AnchorAt({0, 0}, {0, 0}, {season_edge, season_foot}).size = {640, 140};
    SeasonText(rows, "END_OF_THE_SEASON");
    auto& time = ui::Row(rows, "Time", {.spacing = 10});
    ui::Sized(time, {-1, 56});
    top._remainingDayTime = &SeasonNumber(time, "Days", {.size = theme.title, .weight = FontWeight::Bold});
    // The unit comes from the shared "Menu" table, not from the season's own, so `SeasonText`
    // can't be used for it.
    parts::Localised(ui::Text(time, "Unit", "", {.weight = FontWeight::Bold}), "Menu", "TIMELIMIT_DAY");
    top._remainingTime = &SeasonNumber(time, "Clock", {.size = theme.heading, .weight = FontWeight::Bold});
}

// Covers its parent while results are being counted. It is used twice, over the ranking and over
// the button that leads to the preparations.
static Image& CountingCover(ui::Parent parent, Color color) {
    auto& cover = parts::Shape(parent, "Counting", color, theme.radius);
    SeasonText(cover, "AGGREGATING", {.weight = FontWeight::Bold, .horizontal = Align::Middle}).hittable =
        false;
    return cover;
}

static EventTeamConflictMenuTop& SeasonTop(ui::Parent screen) {
    auto& area = ui::Area(screen, "Top");
    auto& top = area.object().Add<EventTeamConflictMenuTop>();
    SeasonRecord(area, top);
    SeasonPeriod(area, top);
    auto& best = SeasonPlate(area, "Best");
    // The left margin is the record's edge and width plus a gap of 32. The bottom margin of 212
    // clears the buttons below, which end at 92 + 96 = 188, by 24.
    Rect::Of(best.object())->Fill(season_edge + 640 + 32, season_head, season_edge, season_foot + 120);
    SeasonText(best, "TOP_RANKING", {.size = theme.heading, .weight = FontWeight::Bold});
    auto& place = ui::Area(best, "Ranking");
    ui::Sized(place, {-1, 100}, 1);
    // The address must be that of the `rankingCell` template, whose component shows one entry of
    // this type.
    top._scroller = &parts::Items<ClientAPI::IoTeamStruggleRankingInfo>(
        place, "List", "Event/EventTeamConflict/Ranking", 1, 12);
    // Leave room for the cursor's frame around the first and last rows.
    top._scroller->_scroller->padding = 10;
    // Added after the list and to the same area, so that it lies over the rows.
    auto& counting = CountingCover(place, Faded(theme.background, 0.8f));
    top._totallingObject = &counting.object();
    auto& until = SeasonText(counting, "AGGREGATING_TEXT",
                             {.size = theme.small, .color = theme.faint, .horizontal = Align::Middle});
    // Sits 60 below the middle, under the cover's own text, which `CountingCover` has already put
    // there.
    Rect::Of(until.object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, -60}).size = {1000, 60};

    auto& ways = ui::Row(area, "Ways", {.spacing = 24, .along = Align::End});
    Rect::Of(ways.object())->AnchorAt({1, 0}, {1, 0}, {-season_edge, season_foot}).size = {1120, 96};
    top._rewardButton = &ShortcutButton(ways, "REWARD_LIST", {360, 96});
    top._perpationButton = &SeasonButton(ways, "PREPARETION", {480, 96}, ui::ButtonKind::Main);
    // This cover is opaque, unlike the one over the ranking, so the button's caption doesn't show
    // through the text about counting.
    top._buttonTotallingBaseObject = &CountingCover(*top._perpationButton, theme.raised).object();
    // With `_choosesOnFocus`, the Decide key presses `_decideButton` instead of the selected row. Pressing a
    // row of the ranking does nothing.
    top._scroller->_choosesOnFocus = true;
    // Reads `_perpationButton`, so it must come after the line that creates the button.
    top._scroller->_decideButton = top._perpationButton;
    return top;
}

// Choosing an opponent and a team

static EventTeamConflictOpponentCell& Opponent(ui::Parent parent, int number) {
    // The card holds two alternatives in the same place: a text for a missing opponent and the row
    // with the opponent's details. Neither is hidden here, so the cell has to choose between
    // `_empty` and `_content` when it is filled.
    auto& card = ui::Panel(parent, fmt::format("Opponent{}", number), {-1, 240});
    ui::Sized(card, {-1, 240});
    card.color = season_plate;
    auto& cell = card.object().Add<EventTeamConflictOpponentCell>();
    auto& none = SeasonText(card, "NO_OPPONENT", {.color = theme.faint, .horizontal = Align::Middle});
    cell._empty = &none.object();
    auto& row = ui::Row(card, "Row", {.spacing = 20, .padding = {24, 0}});
    cell._content = &row.object();
    auto& marks = ui::Column(row, "Marks", {.spacing = 8, .along = Align::Middle, .across = Align::Middle});
    ui::Sized(marks, {104, 200});
    cell._gradeIcon = SeasonIcon(marks, "Grade", 96);
    cell._rank = &SeasonNumber(marks, "Rank", {.weight = FontWeight::Bold, .horizontal = Align::Middle});
    ui::Sized(*cell._rank, {104, 44});
    auto& words = ui::Column(row, "Words", {.spacing = 6, .along = Align::Middle, .stretch = true});
    // The lines need 46 + 72 + 36 + 36 and three gaps of 6, which is 208 of the 216 given here.
    ui::Sized(words, {-1, 216}, 1);
    cell._userName =
        &parts::PlayerText(words, "Name", 46, {.size = theme.subheading, .weight = FontWeight::Bold});
    ui::Sized(*cell._userName, {-1, 46});
    auto& title = ui::Row(words, "Title");
    ui::Sized(title, {-1, 72});
    // At a scale of 0.64, the title of 560 by 112 becomes about 358 by 71.7, which just fits the
    // row's height of 72.
    cell._title = &parts::ScaledCopy<TitleIcon>(title, "UI/Common/TitleIcon", {560, 112}, 0.64f);
    cell._title->_button->SetEnabled(false);
    // Adds a line with a caption of fixed width, so that the values of both lines start at the
    // same x. `SeasonFact` would put them at the right edge instead.
    const auto fact = [&](const char* key, Color color) {
        auto& line = ui::Row(words, key, {.spacing = 12});
        ui::Sized(line, {-1, 36});
        ui::Sized(SeasonText(line, key), {150, 36});
        return &SeasonNumber(line, "Value", {.color = color, .weight = FontWeight::Bold});
    };
    cell._powerNum = fact("COMBAT_POWER", theme.warning);
    cell._teamScore = fact("TEAM_SCORE", theme.text);
    cell._button = &SeasonButton(row, "CHALLENGE", {200, 96}, ui::ButtonKind::Main);
    return cell;
}

static void OwnTeam(ui::Parent root, EventTeamConflictMenuBattlePrepare& page) {
    auto& rows = SeasonPlate(root, "Team");
    constexpr float width = 860;
    Rect& place = Rect::Of(rows.object())->Fill(0, season_head, 0, season_foot);
    // `Fill` has stretched the plate both ways. Moving the right anchor to the left edge keeps the
    // stretch in height only, so the width must now be set by hand. The position is that of the
    // pivot: with a pivot in the middle, 64 + 430 = 494 puts the left edge at 64. Do this after
    // `Fill`, as it sets these values too.
    place.anchorMax.x = 0;
    place.position.x = season_edge + width * place.pivot.x;
    place.size.x = width;
    auto& power = ui::Row(rows, "Power", {.spacing = 16});
    ui::Sized(power, {-1, 52});
    SeasonText(power, "OWN_TEAM_COMPOSITION", {.size = theme.heading, .weight = FontWeight::Bold});
    ui::Spacer(power);
    SeasonText(power, "COMBAT_POWER");
    page._combatPower = &SeasonNumber(
        power, "Value", {.size = theme.heading, .color = theme.warning, .weight = FontWeight::Bold});
    auto& tabs = ui::Area(rows, "Tabs");
    ui::Sized(tabs, {-1, 72});
    // Five tabs with their gaps are 788 wide, which fits the 804 inside the plate's padding.
    page._teamTabButton = &parts::TabBar(tabs, "Bar", 5, {148, 64});
    auto& name = ui::Row(rows, "Name", {.spacing = 16});
    ui::Sized(name, {-1, 64});
    page._teamName =
        &parts::PlayerText(name, "Text", 56, {.size = theme.heading, .weight = FontWeight::Bold});
    ui::Sized(*page._teamName, {-1, 56}, 1);
    page._changeTeamNameButton = &SeasonButton(name, "CHANGE_NAME", {200, 60});
    auto& members = ui::Area(rows, "Members");
    // The formation takes the height that the rows of fixed size leave, so it is the part that
    // gives way on a lower screen.
    ui::Sized(members, {-1, 100}, 1);
    page._formations = &parts::Formation(members, parts::Facing::Up, 0.68f);
    // Two cells of 394 and a gap of 16 make 804, exactly the plate's 860 less its padding of 28 on
    // each side. Two rows of 84 and a gap make the height of 184. A narrower plate would push the
    // second column out of the grid.
    auto& ways = ui::Grid(rows, "Edit", {394, 84}, {.spacing = 16});
    ui::Sized(ways, {-1, 184});
    page._partyButton = &SeasonButton(ways, "ORGANIZATION", {394, 84});
    page._formationButton = &SeasonButton(ways, "FORMATION", {394, 84});
    page._abilityButton = &SeasonButton(ways, "ABILITY", {394, 84});
    page._equipButton = &SeasonButton(ways, "EQUIP", {394, 84});
}

static void Opponents(ui::Parent root, EventTeamConflictMenuBattlePrepare& page) {
    auto& rows = ui::Column(root, "Opponents", {.spacing = 16, .stretch = true});
    // The 860 repeats `width` in `OwnTeam`. Change both together, or the columns overlap or drift
    // apart.
    Rect::Of(rows.object())->Fill(season_edge + 860 + 32, season_head, season_edge, season_foot);
    auto& first = ui::Row(rows, "Head", {.spacing = 16});
    ui::Sized(first, {-1, 84});
    // Leave room for the text's background, which extends this far beyond the text.
    first.padding.left = 0.4f * theme.heading;
    SeasonText(first, "OPPONENT_SELECTION", {.size = theme.heading, .weight = FontWeight::Bold}).plate =
        theme.plate;
    ui::Spacer(first);
    auto& wait = ui::Row(first, "Wait", {.spacing = 8, .along = Align::End});
    ui::Sized(wait, {200, 48});
    // The field holds the whole row, so the caption and the time are shown or hidden together.
    page._opponentResetTimeImage = &wait.object();
    SeasonText(wait, "AFTER", {.size = theme.small});
    page._opponentResetTimeNumLabel = &SeasonNumber(wait, "Time");
    page._opponentResetButton = &ShortcutButton(first, "UPDATE", {300, 76});
    // Gives the page a single alpha for the button with its caption and glyph.
    page._opponentResetLook = &page._opponentResetButton->object().Add<CanvasGroup>();
    // Three cards of 240, the head of 84 and three gaps of 16 need 852. That is exactly what a
    // height of 1080 leaves between the head of 136 and the foot of 92, so there is no room for a
    // fourth.
    for (int i = 0; i < 3; ++i)
        page._opponentCell.push_back(&Opponent(rows, i));
}

// Creates what the preparation page and the versus page share: the component, a fade for opening
// and closing, and the link back to the menu. Callers then add the contents to the page it
// returns. `Page` must have the fields `_animationPlayer` and `_manager`.
template <class Page> static Page& SeasonPage(EventTeamConflictMenu& menu, const char* name) {
    SceneObject& root = ui::Area(menu, name).object();
    auto& page = root.Add<Page>();
    root.Add<CanvasGroup>();
    root.Add<StateAnimation>().AddInOut(FadeSheet(0.15f));
    page._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
    page._manager = &menu;
    // Pages start inactive, so that only the top page shows when the scene opens. Their contents
    // can still be added afterwards.
    root.SetActive(false);
    return page;
}

// The two teams before a battle

static void VersusSide(SceneObject& root, Scene& scene, EventTeamConflictMenuFinalPrepare::Side& side,
                       bool is_player) {
    // Serves as the x of anchors and pivots, so one set of lines builds both sides. The player's
    // area spans 0 to 0.5 of the width and the opponent's 0.5 to 1.
    const float right = is_player ? 0 : 1;
    SceneObject& place = ui::Area(root, is_player ? "Player" : "Opponent").object();
    Rect& area = Rect::Of(place)->Fill();
    area.anchorMin.x = right / 2;
    area.anchorMax.x = 0.5f + right / 2;
    // The figure stands between the list of the team's members and the middle of the screen. The figure's
    // area reaches from the display of the player's stamina down to the edge of the screen.
    auto& stage = ui::Area(place, "Stage").Fill(is_player ? 150 : 0, 80, is_player ? 0 : 150, -60);
    side.figure = &parts::Versus(scene, is_player ? 21 : 22, stage);
    // Points inwards from the side's outer edge: to the right for the player, to the left for the
    // opponent.
    const float out = is_player ? season_edge : -season_edge;
    auto& rows = SeasonPlate(place, "Plate");
    Rect::Of(rows.object())->AnchorAt({right, 0}, {right, 0}, {out, season_foot}).size = {700, 268};
    auto& first = ui::Row(rows, "First", {.spacing = 20});
    ui::Sized(first, {-1, 100});
    side.gradeIcon = SeasonIcon(first, "Grade", 96);
    auto& names = ui::Column(first, "Names", {.spacing = 2, .along = Align::Middle, .stretch = true});
    ui::Sized(names, {-1, 100}, 1);
    side.teamName =
        &parts::PlayerText(names, "Team", 50, {.size = theme.heading, .weight = FontWeight::Bold});
    side.userName = &parts::PlayerText(names, "User", 38, {.color = theme.faint});
    side.ranking = &parts::PlaceBadge(first, 84);
    side.battlePower = SeasonFact(
        rows, "COMBAT_POWER", {.size = theme.heading, .color = theme.warning, .weight = FontWeight::Bold});
    side.teamScore = SeasonFact(rows, "TEAM_SCORE");
    auto& members = ui::Area(place, "Members");
    // The plate's top is at 92 + 268 = 360 and the members start at 92 + 284 = 376, which leaves a
    // gap of 16. If the plate's height changes, change the 284 as well.
    members.AnchorAt({right, 0}, {right, 0}, {out, season_foot + 284}).size = {240, 510};
    // Each team faces the middle of the screen, and so the other team.
    side.formation = &parts::Formation(members, is_player ? parts::Facing::Right : parts::Facing::Left, 0.6f);
}

static Image* SeasonPicture(ui::Parent parent, const char* name) {
    auto& picture = ui::Fill(parent, name, Color(1));
    // Fills the area without distorting the picture, and crops what sticks out.
    picture.fit = PictureFit::Cover;
    picture.hittable = false;
    return &picture;
}

static EventTeamConflictMenuFinalPrepare& VersusPage(Scene& scene, EventTeamConflictMenu& menu) {
    auto& page = SeasonPage<EventTeamConflictMenuFinalPrepare>(menu, "Versus");
    SceneObject& root = page.object();
    // The background is added before everything else on the page, so that it lies behind the
    // teams. The menu holds it, not the page.
    menu._finalMenuBg = SeasonPicture(root, "Background");
    // Negative margins extend the picture 400 beyond the page on each side, so it also covers what
    // lies outside the page's own area.
    Rect::Of(menu._finalMenuBg->object())->Fill(-400, -400, -400, -400);
    VersusSide(root, scene, page.player, true);
    VersusSide(root, scene, page.opponent, false);
    auto& versus = ui::Text(
        root, "Versus", "VS",
        {.size = 180, .color = parts::battleRed, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    versus.outline = 8;
    Rect::Of(versus.object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 140}).size = {500, 240};
    // The animation is only on the "VS" text, so the teams stay still while it plays.
    page._sequencePlayer = &parts::AnimationPlayer(versus.object(), "VS", PopSheet(0.4f));
    page._battleStartButton = &SeasonButton(root, "BATTLE_BEGINS", {300, 120}, ui::ButtonKind::Main);
    Rect::Of(page._battleStartButton->object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, season_foot + 20});
    page._backButton = &parts::MenuBackButton(root);
    return page;
}

// Puts the scene together. The order matters twice over: later parts lie over earlier ones, and
// several lines take the address of something built above them.
static const AuthoredScene seasonMenu("Assets/Scenes/Menu/EventTeamConflict", [](Scene& scene) {
    auto& menu = parts::MenuScreen<EventTeamConflictMenu>(scene, "EventTeamConflict");
    SceneObject& screen = menu.object();
    menu._menuBg = SeasonPicture(parts::Behind(menu), "Picture");
    menu._topMenu = &SeasonTop(screen);
    menu._backButton = &parts::MenuBackButton(screen);

    auto& prepare = SeasonPage<EventTeamConflictMenuBattlePrepare>(menu, "Prepare");
    // The page is passed twice, as the parent of the new widgets and as the component whose fields
    // receive them.
    OwnTeam(prepare, prepare);
    Opponents(prepare, prepare);
    // The page needs its own back button, because the menu's is among the objects that it covers.
    prepare._backButton = &parts::MenuBackButton(prepare);
    menu._battlePrepare = &prepare;

    auto& versus = VersusPage(scene, menu);
    // The versus page covers only the preparation page, which has itself covered the top page by
    // then.
    versus._covered = {&prepare.object()};
    prepare._finalPrepare = &versus;

    // Added after the pages, so that the stamina and gems stay visible above them.
    menu._staminaAndGem = &parts::StaminaAndGem(ui::Area(screen, "Header").object());
    menu._tipsButton = &parts::TipsBeside(*menu._staminaAndGem);
    // The page `prepare` hides the top menu and its buttons, but not the stamina and gems.
    prepare._covered = {&menu._topMenu->object(), &menu._backButton->object(), &menu._tipsButton->object()};

    prepare._menu = &parts::EditorOf<EventTeamConflictMenuPartyMake>(
        screen, {&prepare.object(), &menu._staminaAndGem->object()});

    // Added last, so that pop-ups lie over the pages, the header and the editor. The menu and both
    // pages share this one area.
    menu._popups = &ui::Area(screen, "Popups").object();
    prepare._popups = versus._popups = menu._popups;
});

// The pop-ups

static std::vector<Ref<ItemIcon>> RewardIcons(LayoutGroup& row, int count, float size) {
    // Creates a fixed number of icons. Nothing here adds more later, so `count` is the largest
    // number of rewards that the row can show.
    std::vector<Ref<ItemIcon>> icons;
    for (int i = 0; i < count; ++i)
        icons.push_back(&parts::Icon(row, fmt::format("Icon{}", i), size));
    return icons;
}

static const AuthoredTemplate earnRewardsPopup(EarnRewardsPopup::address, [](SceneObject& root) {
    auto& popup = root.Add<EarnRewardsPopup>();
    auto& rows = parts::PopupFrame(popup, {1100, 860});
    rows.spacing = 14;
    SeasonText(rows, "PREVIOUS_SEASON_RESULTS");
    auto& grade = ui::Row(rows, "Grade", {.spacing = 28, .along = Align::Middle});
    ui::Sized(grade, {-1, 150});
    popup._gradeIcon = SeasonIcon(grade, "Icon", 144);
    auto& names = ui::Column(grade, "Names", {.spacing = 2, .along = Align::Middle, .stretch = true});
    // The fixed width lets the row centre the icon and the names as one group of 144 + 28 + 420 =
    // 592. With a flexible width, the names would fill the row and the icon would move to the left
    // edge.
    ui::Sized(names, {420, 150});
    popup._playerGrade =
        &parts::Line(names, "GradeName", 56, {.size = theme.heading, .weight = FontWeight::Bold});
    popup._playerRank = &parts::Line(names, "RankName", 44, {.color = theme.faint});
    SeasonText(rows, "EARNED_SEASON_REWARDS");
    auto& rewards = ui::Row(rows, "Rewards", {.spacing = 20, .along = Align::Middle});
    ui::Sized(rewards, {-1, 132});
    // Six icons of 132 and five gaps of 20 take 892, which fits the pop-up's width of 1100. The
    // text for no rewards shares this row, so the pop-up has to show either that or the icons.
    popup._rewards = RewardIcons(rewards, 6, 132);
    popup._noRewardLabel = &SeasonText(rewards, "NO_REWARD_EARNED", {.color = theme.faint}).object();
    popup._previousSeasonWarningLabel = &ui::Text(
        rows, "Warning", "", {.size = theme.small, .color = theme.warning, .horizontal = Align::Middle});
    ui::Sized(*popup._previousSeasonWarningLabel, {-1, 64});
    popup._bodyLabel = &ui::Text(rows, "Text", "", {.horizontal = Align::Middle});
    // The body text takes the height that is left over, so a longer text doesn't move the rows
    // above it.
    ui::Sized(*popup._bodyLabel, {-1, 56}, 1);
    popup._redText = theme.danger;
});

static const AuthoredTemplate gradeRow("Event/EventTeamConflict/Reward", [](SceneObject& root) {
    parts::SizedRoot(root, {1060, 132});
    auto& cell = root.Add<EventTeamConflictRewardListScrollViewCell>();
    auto& back = root.Add<Image>();
    back.color = theme.raised;
    back.radius = theme.radius;
    cell._button = &root.Add<CustomButton>();
    cell._button->_buttonAnimation = false;
    auto& row = ui::Row(root, "Row", {.spacing = 20, .padding = {20, 0}});
    // In a row of 1060, the padding takes 40, this icon 104, the rewards 480 and two gaps 40,
    // which leaves 396 for the grade's name and points.
    cell._gradeIcon = SeasonIcon(row, "Grade", 104);
    auto& words = ui::Column(row, "Words", {.spacing = 2, .along = Align::Middle, .stretch = true});
    ui::Sized(words, {-1, 112}, 1);
    cell._gradeName = &parts::Line(words, "Name", 46, {.size = theme.subheading, .weight = FontWeight::Bold});
    cell._conditionsPoint = &parts::Line(words, "Points", 36, {.size = theme.small, .color = theme.faint});
    auto& rewards = ui::Row(row, "Rewards", {.spacing = 14, .along = Align::End});
    ui::Sized(rewards, {480, 108});
    // Four icons of 108 and three gaps of 14 take 474 of the row's 480, so a fifth reward needs a
    // wider row or smaller icons.
    cell._itemData = RewardIcons(rewards, 4, 108);
    cell._noRewardText = &SeasonText(rewards, "NO_REWARD").object();
});

static const AuthoredTemplate
    rewardListPopup(EventTeamConflictRewardListPopup::address, [](SceneObject& root) {
        auto& popup = root.Add<EventTeamConflictRewardListPopup>();
        auto& rows = parts::PopupFrame(popup, {1200, 900});
        ui::Sized(SeasonText(rows, "REWARD_LIST_TEXT"), {-1, 44});
        auto& place = ui::Area(rows, "Grades");
        ui::Sized(place, {-1, 100}, 1);
        // The address must be that of the `gradeRow` template. Each entry is a plain number here,
        // unlike the ranking, whose entries are whole records.
        popup._rewardList = &parts::Items<int>(place, "List", "Event/EventTeamConflict/Reward", 1, 12);
        // The same room for the cursor's frame as in the ranking.
        popup._rewardList->_scroller->padding = 10;
        // The Decide key closes the pop-up, as pressing a grade does nothing.
        popup._rewardList->_choosesOnFocus = true;
        // This function doesn't set `_button1` itself, so this line must stay after the call to
        // `PopupFrame`, which prepares the pop-up.
        popup._rewardList->_decideButton = popup._button1;
    });
