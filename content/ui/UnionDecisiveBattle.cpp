/*
 * Builds the scene of the union contest menu and the three row templates for its lists. The
 * scene's builder makes the first page, then the pages for choosing a union, for preparing a
 * battle and for past results; the preparation page in turn makes the page with the two fighters
 * and the team editor. The builders create objects and store pointers to them in the components of
 * the menu, which mostly start with empty texts. The order of creation is also the order of
 * drawing, so later siblings lie in front. Lists and row templates are joined by key strings.
 */
#include "content/ui/StyleParts.h"
#include "content/ui/TeamConflict.h"
#include "content/ui/TeamEditor.h"
#include "content/ui/UnionParts.h"
#include "content/ui/Windows.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/menus/styles/VersusFigure.h"
#include "game/modes/team-conflict/EventTeamConflictStaminaAndGem.h"
#include "game/modes/team-editor/FormationRow.h"
#include "game/modes/team-editor/TeamEditor.h"
#include "game/modes/union/UnionDecisiveBattleFinalMenu.h"
#include "game/modes/union/UnionDecisiveBattleMenu.h"
#include "game/modes/union/UnionDecisiveBattleMenuCharacterController.h"
#include "game/modes/union/UnionDecisiveBattlePrepareMenu.h"
#include "game/modes/union/UnionDecisiveBattleResultMenu.h"
#include "game/modes/union/UnionDecisiveBattleSelectTeamMenu.h"
#include "game/modes/union/UnionDecisiveBattleTopMenu.h"
#include "game/platform/CameraComponents.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/TipsButton.h"

using namespace solvane;
using parts::UnionButton, parts::UnionCaption, parts::UnionMark, parts::UnionPicture, parts::UnionText;

namespace {

// The margins of the pages. The bottom margin has room for the key guide.
constexpr float bottomMargin = 92, sideMargin = 64;
// The height of the area for buttons at the lower end of the first page.
constexpr float buttonAreaHeight = 212;
// The background colour of the panels in front of the event's picture.
const Color unionPlate = Faded(theme.background, 0.84f);
// The colour that marks the player's own union.
const Color unionOwn = {1, 0.92f, 0.016f, 1};

// The plate fills its parent at first. The callers then place it with Stand or AnchorAt, or set
// the anchors themselves.
SceneObject& UnionPlate(ui::Parent parent, const char* name) {
    auto& back = ui::Fill(parent, name, unionPlate);
    back.radius = theme.radius;
    return back.object();
}

// Puts a part at the distance `from` from the upper left corner of its parent.
Rect& PutFromCorner(const Behaviour& part, glm::vec2 from, glm::vec2 size) {
    // The anchor and the pivot are both the upper left corner. The vertical axis points up, so the
    // distance downwards is negated: {24, 94} becomes the position {24, -94}.
    Rect& place = Rect::Of(part.object())->AnchorAt({0, 1}, {0, 1}, {from.x, -from.y});
    place.size = size;
    return place;
}

// Places a part from `top` units below its parent's upper edge to `low` units above the parent's lower edge.
// `left` counts from the left end of an area that is 1920 units wide and centred in the parent.
Rect& Stand(const Behaviour& part, float left, float width, float top, float low) {
    Rect& place = *Rect::Of(part.object());
    // The horizontal anchor is the parent's centre, so the columns keep their distances from each
    // other in a wider page: a left of 64 becomes -896 from the centre.
    place.anchorMin = {0.5f, 0};
    place.anchorMax = {0.5f, 1};
    place.pivot = {0, 0.5f};
    // The anchors span the parent's whole height, so the size is relative and the position shifts
    // the centre. With top 168 and low 212 the centre moves up by (212 - 168) / 2 = 22 and the
    // height is 380 less than the parent's: in a parent 1080 units high, the part goes from 212 to
    // 912 above the lower edge.
    place.position = {left - 960, (low - top) / 2};
    place.size = {width, -top - low};
    return place;
}

// The template is 192 units square and is scaled as a whole, so a face of 96 units gets the factor
// 0.5 and its inner parts need no sizes here.
StyleIcon& Face(ui::Parent parent, float size) {
    return parts::ScaledCopy<StyleIcon>(parent, "UI/Common/StyleIcon", {192, 192}, size / 192);
}

// A character in a square picture. Where there is less room, the lower part is cut off, never the head.
Image* UnionPerson(ui::Parent parent, float width) {
    auto& picture = ui::Fill(parent, "Somebody", Color(1));
    picture.fit = PictureFit::Cover;
    picture.hittable = false;
    Rect& place = *Rect::Of(picture.object());
    // The picture hangs from the parent's upper edge and is `width` units high. The 0 in its size
    // means the full width of the parent, so the picture is square only if the caller passes that
    // width. The parent also needs a mask, which cuts off what hangs out below.
    place.anchorMin = {0, 1};
    place.pivot = {0.5f, 1};
    place.position = {0, 0};
    place.size = {0, width};
    return &picture;
}

// Extends the panel `ground` upwards and moves the panel's parent `words` behind `picture`, so that `picture`
// hides the panel's upper round corners.
void HideUpperCorners(SceneObject& words, Image& ground, SceneObject& picture) {
    // Takes the picture's place in the order, which pushes the picture one place up and so in
    // front. Both need the same parent, and the words have to be created after the picture;
    // otherwise this move would put them in front.
    words.SetSiblingIndex(picture.SiblingIndex());
    // The ground reaches 2 * radius above the words. That is more than its corners need, so the
    // round part ends up behind the picture and a straight edge meets the picture's lower end.
    Rect::Of(ground.object())->Fill(0, -2 * theme.radius, 0, 0);
}

// A mark that keeps growing and shrinking.
SceneObject& WeakMark(ui::Parent parent, glm::vec2 size) {
    SceneObject& mark = UnionMark(parent, "WEAK", theme.good, size);
    // One pass takes 0.6 seconds and PingPong plays it backwards afterwards, so the mark goes from
    // 1 to 1.08 and back in 1.2 seconds without a jump.
    const AnimationSheet pulse = {0.6f, Wrap::PingPong, {{"", Animated::Scale, {{0, 1}, {0.6f, 1.08f}}}}};
    auto& look = mark.Add<StateAnimation>();
    // The name in Play has to match the one in AddState. The state is started here, so the callers
    // don't have to start it.
    look.AddState("Roop", std::make_shared<AnimationSheet>(pulse)).Play("Roop");
    return mark;
}

// Shows the player's stamina and gems.
EventTeamConflictStaminaAndGem& UnionPurses(ui::Parent page) {
    return parts::StaminaAndGem(ui::Area(page, "Purses").object());
}

// Adds the back button and the place for pop-ups last, so that they lie above the rest of the page.
template <class Page> void Finish(Page& page) {
    // Works for page types that have the members _backButton and _popups. The area for pop-ups
    // comes after the back button, so a pop-up can cover that button too.
    page._backButton = &parts::MenuBackButton(page);
    page._popups = &ui::Area(page, "Popups").object();
}

// The top menu

void Ally(UnionDecisiveBattleTopMenu& top) {
    // The layers of the card from back to front are the colour, the strip with the words, the
    // person and the small picture of the union. The strip is 250 units high and the person's area
    // ends 250 units above the lower edge, so these two numbers must change together.
    SceneObject& card = UnionPlate(top, "Ally");
    Stand(*Rect::Of(card), sideMargin, 480, 168, buttonAreaHeight);
    card.Add<Mask>();
    top._allyTeam.back = &ui::Fill(card, "Colour", Color(1));
    top._allyTeam.back->fit = PictureFit::Cover;
    top._allyTeam.back->hittable = false;
    SceneObject& person = ui::Area(card, "Person").object();
    Rect::Of(person)->Fill(0, 0, 0, 250);
    person.Add<Mask>();
    // In a page 1080 units high the card has 700 units and the person's area 450, so the mask cuts
    // 30 units off the lower end of this picture.
    top._allyTeam.character = UnionPerson(person, 480);
    // The state is added without being played; the player on the same object is the handle for
    // that. The area grows by 4 percent within 0.18 seconds and is back at its normal size after
    // 0.4.
    person.Add<StateAnimation>().AddState(
        "SuperiorityIn",
        std::make_shared<AnimationSheet>(
            AnimationSheet{0.4f, Wrap::Once, {{"", Animated::Scale, {{0, 1}, {0.18f, 1.04f}, {0.4f, 1}}}}}));
    top._sdCharaAnimation = &person.Add<UISimpleAnimationPlayer>();
    for (const auto& image : {top._allyTeam.back, top._allyTeam.character})
        image->radius = theme.radius;
    SceneObject& words = ui::Area(card, "Words").object();
    auto& ground = ui::Fill(words, "Ground", Faded(theme.background, 0.9f));
    ground.radius = theme.radius;
    HideUpperCorners(words, ground, person);
    Rect& place = *Rect::Of(words);
    place.anchorMax.y = 0;
    place.pivot.y = 0;
    place.position = {0, 0};
    place.size = {0, 250};
    auto& rows = ui::Column(words, "Rows", {.spacing = 6, .padding = {24, 18}, .stretch = true});
    UnionCaption(rows, "AFFILLIATION_NAME");
    top._allyTeam.name = &parts::Line(rows, "Name", 52,
                                      {.size = theme.heading, .color = unionOwn, .weight = FontWeight::Bold});
    top._themeText = &parts::Line(rows, "Theme", 36, {.size = theme.small});
    ui::Spacer(rows);
    auto& fame = ui::Row(rows, "Fame", {.spacing = 16});
    ui::Sized(fame, {-1, 56});
    ui::Sized(UnionCaption(fame, "FAME_SCORE"), {-1, 40}, 1);
    top._fameScore = &ui::Text(fame, "Score", "",
                               {.size = theme.heading,
                                .color = theme.warning,
                                .weight = FontWeight::Bold,
                                .horizontal = Align::End});
    ui::Sized(*top._fameScore, {260, 52});
    // The picture spans 236 to 406 units above the card's lower edge and so overlaps the strip by
    // 14. It is created last, to lie in front of both the strip and the person.
    top._allyTeam.small_picture = UnionPicture(card, "Picture", {170, 170});
    Rect::Of(top._allyTeam.small_picture->object())->AnchorAt({1, 0}, {1, 0}, {-16, 236});
}

// One pass of the loop makes both the ring piece and the row of a union, so an entry of
// _unionThemeTeamDataList holds everything that shows this union's share. The ring ends 284 units
// below the upper edge and the rows start at 292.
void Powers(UnionDecisiveBattleTopMenu& top) {
    SceneObject& card = UnionPlate(top, "Powers");
    Stand(*Rect::Of(card), sideMargin + 504, 480, 168, buttonAreaHeight);
    auto& title = UnionText(card, "POWER",
                            {.size = theme.heading, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    PutFromCorner(title, {0, 18}, {480, 52});
    SceneObject& ring = ui::Area(card, "Ring").object();
    // The ring is centred in the card: (480 - 216) / 2 = 132.
    PutFromCorner(*Rect::Of(ring), {132, 68}, {216, 216});
    auto& rows = ui::Column(card, "Unions",
                            {.spacing = 10, .padding = {20, 0}, .along = Align::Middle, .stretch = true});
    Rect::Of(rows.object())->Fill(0, 292, 0, 50);
    for (int i = 0; i < 3; ++i) {
        // The reference serves within this pass alone, because a later emplace_back would move the
        // entries if the list is a vector. The parts belong to the scene, so the pointers stored
        // in an entry remain valid when it moves.
        auto& team = top._unionThemeTeamDataList.emplace_back();
        auto& piece = ui::Fill(ring, "Piece", Color(1));
        // The three pieces lie on the same spot, and the clockwise fill lets each of them show a
        // sector. How large the sectors are and where they begin is not set here.
        piece.fill = FillKind::Clockwise;
        piece.hittable = false;
        team.gauge = &piece;
        auto& row = ui::Area(rows, "Union");
        ui::Sized(row, {-1, 90});
        team.row = &row.object();
        team.look.plate = &ui::Fill(row, "Colour", Color(1));
        team.look.plate->radius = 16;
        auto& line = ui::Row(row, "Line", {.spacing = 12, .padding = {14, 0}});
        team.look.small_picture = UnionPicture(line, "Picture", {72, 72});
        auto& words = ui::Column(line, "Words", {.spacing = 0, .along = Align::Middle, .stretch = true});
        // The two lines of 38 and 44 units add up to the 82 given here, with no spacing between
        // them.
        ui::Sized(words, {-1, 82}, 1);
        team.look.name = &parts::Line(words, "Name", 38, {.size = theme.small, .weight = FontWeight::Bold});
        auto& share = ui::Row(words, "Share", {.spacing = 12});
        ui::Sized(share, {-1, 44});
        SceneObject& leads = UnionMark(share, "LEADS", theme.alert, {84, 34});
        leads.Add<StateAnimation>().AddState("In", PopSheet());
        team._teamSuperiority = &leads.Add<UISimpleAnimationPlayer>();
        // The mark is hidden until something shows it, so a page without scores names no leader.
        leads.SetActive(false);
        ui::Spacer(share);
        team._teamScore =
            &ui::Text(share, "Share", "",
                      {.size = theme.subheading, .weight = FontWeight::Bold, .horizontal = Align::End});
        ui::Sized(*team._teamScore, {112, 44});
    }
    // The cover has to come after the loop, or the pieces would be drawn over it. Its radius is
    // half its size, which makes it a circle, and it leaves (216 - 124) / 2 = 46 units of the ring
    // on either side.
    auto& hole = ui::Panel(ring, "Hole", {124, 124});
    hole.color = theme.background;
    hole.radius = 62;
    hole.shadow.a = 0;
    auto& rule = UnionText(card, "SCORE_EXPLANATORY_TEXT",
                           {.size = theme.small, .color = theme.faint, .horizontal = Align::Middle});
    // Takes the strip from 14 to 50 units above the lower edge, which ends where the area of the
    // rows begins.
    Rect::Of(rule.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 14}).size = {460, 36};
}

// Two cells with a gap of 12 are 744 units wide and fit the 752 of the area in Situation. Two rows
// take 464 units, of 480 that the grid has in a page 1080 units high.
constexpr glm::vec2 goalSize = {366, 226};

UnionDecisiveBattleTheGoalCell& Goal(ui::Parent grid) {
    SceneObject& root = ui::Panel(grid, "Goal", goalSize).object();
    root.GetRequired<Image>().color = theme.raised;
    root.GetRequired<Image>().shadow.a = 0;
    auto& cell = root.Add<UnionDecisiveBattleTheGoalCell>();
    // The heights are exact: 226 less 2 * 9 of padding is 208, and the rows below take 54 + 98 +
    // 44 plus two gaps of 6. A taller row needs a larger goalSize.
    auto& rows = ui::Column(root, "Rows", {.spacing = 6, .padding = {18, 9}, .stretch = true});
    cell._goalText = &ui::Text(rows, "Goal", "", {.size = theme.tiny, .weight = FontWeight::Bold});
    // A long goal is shrunk to fit its 54 units of height, while maxSize keeps a short one from
    // growing beyond the usual size.
    cell._goalText->autoSize = true;
    cell._goalText->maxSize = theme.tiny;
    ui::Sized(*cell._goalText, {-1, 54});
    auto& first = ui::Row(rows, "First", {.spacing = 12});
    ui::Sized(first, {-1, 98});
    cell._fisrtUserStyleIcon = &Face(first, 72);
    auto& words = ui::Column(first, "Words", {.spacing = 2, .stretch = true});
    // Three lines of 34, 28 and 32 units with two gaps of 2 fill the 98 exactly.
    ui::Sized(words, {-1, 98}, 1);
    cell._firstUserName =
        &parts::PlayerText(words, "Name", 34, {.size = theme.small, .weight = FontWeight::Bold});
    cell._firstAchievementsTitle =
        &parts::Line(words, "Title", 28, {.size = theme.tiny, .color = theme.faint});
    cell._firstAchievementsText = &parts::Line(
        words, "Number", 32, {.size = theme.small, .color = theme.warning, .weight = FontWeight::Bold});
    auto& last = ui::Row(rows, "Last", {.spacing = 8});
    ui::Sized(last, {-1, 44});
    // The player's icon and name share one row object, so that _playerParent can show or hide both
    // at once. Of its 140 units, 92 are left for the name after the icon of 40 and the gap of 8.
    auto& own = ui::Row(last, "Own", {.spacing = 8});
    ui::Sized(own, {140, 44});
    cell._playerParent = &own.object();
    cell._styleIcon = &Face(own, 40);
    cell._userName = &parts::PlayerText(own, "Name", 30, {.size = theme.tiny, .color = theme.faint});
    ui::Sized(*cell._userName, {-1, 30}, 1);
    ui::Spacer(last);
    auto& caption = UnionText(last, "FIRST_BOUNS_TEXT", {.size = theme.tiny, .color = theme.faint});
    caption.wrap = false;
    cell._itemNum = &ui::Text(last, "Bonus", "", {.size = theme.small, .weight = FontWeight::Bold});
    return cell;
}

void Situation(UnionDecisiveBattleTopMenu& top, ui::Parent card) {
    SceneObject& root = ui::Area(card, "Situation").object();
    // This area takes almost the same place as the list in People and is created after it, so it
    // lies in front. The two can't be read together; one has to be hidden while the other is
    // shown.
    Rect::Of(root)->Fill(16, 142, 16, 12);
    auto& panel = root.Add<UnionDecisiveBattleSituationPanel>();
    top._situationPanel = &panel;
    auto& first = ui::Row(root, "Challenge", {.spacing = 12, .padding = {12, 0}});
    PutFromCorner(first, {0, 0}, {760, 56});
    ui::Sized(UnionText(first, "CHALLENGE_TEXT", {.weight = FontWeight::Bold}), {-1, 44}, 1);
    panel._currentChallengeCount = &ui::Text(
        first, "Beaten", "", {.size = theme.subheading, .color = theme.warning, .weight = FontWeight::Bold});
    panel._maxChallengeCount = &ui::Text(first, "All", "", {.color = theme.faint});
    panel._reward = UnionPicture(first, "Reward", {48, 48});
    // The icon of the points on the shop button in Ways is painted with the same values. A change
    // here belongs there too, or the two would no longer look alike.
    panel._reward->sprite =
        Paint({.color = "#D9A441", .text = "腕", .width = 64, .height = 64, .radius = 32});
    panel._rewardNum = &ui::Text(first, "Number", "", {.weight = FontWeight::Bold});
    auto& grid = ui::Grid(root, "Goals", goalSize, {.spacing = 12});
    Rect::Of(grid.object())->Fill(0, 66, 0, 0);
    for (int i = 0; i < 4; ++i)
        panel._challengeCell.push_back(&Goal(grid));
}

void People(UnionDecisiveBattleTopMenu& top) {
    SceneObject& card = UnionPlate(top, "People");
    Stand(*Rect::Of(card), sideMargin + 1008, 784, 168, buttonAreaHeight);
    SceneObject& tabs = ui::Area(card, "Tabs").object();
    PutFromCorner(*Rect::Of(tabs), {16, 16}, {752, 68});
    // Three tabs of 242 units take 726 of the 752 and leave 26 for the gaps.
    top._tabBer = &parts::TabBar(tabs, "Bar", 3, {242, 68});
    top._explanatoryText = &ui::Text(card, "Explanation", "", {.size = theme.tiny, .color = theme.faint});
    PutFromCorner(*top._explanatoryText, {24, 94}, {736, 36});
    top._scroller =
        &parts::Items<UnionDecisiveBattleOpponentCellData>(card, "List", "UnionDecisiveBattle/Person");
    // The margins leave 784 - 2 * 16 = 752 units, the width of the template
    // UnionDecisiveBattle/Person. The list names that template by its key, so the key and the
    // width have to agree in both places.
    Rect::Of(top._scroller->object())->Fill(16, 138, 16, 12);
    Situation(top, card);
    SceneObject& interval = ui::Area(card, "Interval").object();
    // Starts below the tabs, which end at 84, so the tabs stay free while this text stands in
    // front of the list.
    Rect::Of(interval)->Fill(0, 90, 0, 0);
    top._intervalObject = &interval;
    top._intervalLabel =
        &ui::Text(interval, "Text", "",
                  {.size = theme.heading, .weight = FontWeight::Bold, .horizontal = Align::Middle});
}

void Ways(UnionDecisiveBattleTopMenu& top) {
    auto& row = ui::Row(top, "Ways", {.spacing = 20});
    Rect& place = *Rect::Of(row.object());
    place.anchorMin = {0, 0};
    // The row stretches with the page and keeps 64 units free at both ends. At a page width of
    // 1920 it has 1792 units: the five buttons take 1690 and the gaps 100, which leaves 2 for the
    // spacer. A wider button would not fit without a narrower neighbour.
    place.anchorMax = {1, 0};
    place.pivot = {0.5f, 0};
    place.position = {0, bottomMargin + 4};
    place.size = {-2 * sideMargin, 96};
    top._resultButton = &UnionButton(row, "PAST_RESULT", ui::ButtonKind::Plain, {380, 92});
    top._eventBonusButton = &UnionButton(row, "EVENT_BONUS", ui::ButtonKind::Plain, {240, 92});
    // Makes a BadgeButton, which has the _badges that are filled in here. The label is looked up
    // before the corner badges are added, so that no part of a badge can be found in its place.
    const auto badged = [&](const char* key, float width) {
        auto& button = ui::PushButton<BadgeButton>(row, key, "", ui::ButtonKind::Plain, {width, 92});
        parts::Localised(*button.object().GetInChildren<Label>(), "UnionStruggleThemeSystem", key);
        button._badges = parts::CornerBadges(button);
        return &button;
    };
    top._missionButton = badged("MISSION_BUTTON", 260);
    top._shopButton = badged("SHOP_BUTTON", 330);
    // Has to run before the points are added, since their count is a further label inside this
    // button. The margins leave the caption 330 - 56 - 130 = 144 units and make room for the
    // points on the right.
    Rect::Of(top._shopButton->object().GetInChildren<Label>()->object())->Fill(56, 0, 130, 0);
    auto& points = ui::Row(*top._shopButton, "Points", {.spacing = 6, .along = Align::End});
    Rect::Of(points.object())->AnchorAt({1, 0.5f}, {1, 0.5f}, {-20, 0}).size = {130, 48};
    UnionPicture(points, "Icon", {36, 36})->sprite =
        Paint({.color = "#D9A441", .text = "腕", .width = 64, .height = 64, .radius = 32});
    top._shopPointText = &ui::Text(points, "Count", "", {.size = theme.small, .weight = FontWeight::Bold});
    // The spacer takes what is left and so pushes the button for the battles to the right end of
    // the row.
    ui::Spacer(row);
    top._teamStruggleButton =
        &UnionButton(row, "PREPARE_UNION_DECISIVE_BATTLE", ui::ButtonKind::Main, {480, 96});
    for (const auto& button : {top._resultButton, top._eventBonusButton})
        parts::ButtonGlyph(*button);
}

void Top(UnionDecisiveBattleMenu& menu) {
    SceneObject& root = ui::Area(menu, "Top").object();
    menu._top = &root;
    auto& top = root.Add<UnionDecisiveBattleTopMenu>();
    menu._topMenu = &top;
    // The dates are a sibling of the first page and not a part of it, because the page for
    // choosing a union covers _top alone and leaves them in view. The pages for preparing and for
    // results cover both.
    SceneObject& dates = ui::Area(menu, "Dates").object();
    menu._dates = &dates;
    menu._preiod = &ui::Text(dates, "Period", "", {.size = theme.small, .weight = FontWeight::Bold});
    // The line ends at 122 + 36 = 158, which is 10 units above the panels of the first page.
    PutFromCorner(*menu._preiod, {sideMargin + 8, 122}, {800, 36});
    menu._detailPreiod = &ui::Text(
        dates, "Contest", "", {.size = theme.small, .weight = FontWeight::Bold, .horizontal = Align::End});
    Rect& contest = *Rect::Of(menu._detailPreiod->object());
    // Mirrors the other date: the same height, and likewise 72 units from the side of the page.
    contest.AnchorAt({1, 1}, {1, 1}, {-sideMargin - 8, -122}).size = {900, 36};
    menu._intervalColor = theme.warning;
    for (const auto& label : {menu._preiod, menu._detailPreiod})
        label->plate = theme.plate;
    // The panels come first, so that the controls below lie in front of them. The tips button is
    // placed beside the purses and therefore needs them to exist. The back button is a child of
    // root and so disappears together with the first page.
    Ally(top);
    Powers(top);
    People(top);
    Ways(top);
    menu._staminaAndGem = &UnionPurses(root);
    menu._tipsButton = &parts::TipsBeside(*menu._staminaAndGem);
    menu._backButton = &parts::MenuBackButton(root);
}

// Choosing a union

EventFullStruggleTeamSelectCell& UnionCard(ui::Parent row) {
    SceneObject& root = ui::Area(row, "Union").object();
    ui::Sized(root.GetRequired<Rect>(), {540, -1});
    auto& cell = root.Add<EventFullStruggleTeamSelectCell>();
    // The frame is a child of the root, because the card's mask would cut off what reaches over
    // the card's edge. The canvas group below sits on the card, so fading the card leaves the
    // frame at full strength.
    cell._selectCursor = &parts::CursorFrame(root, theme.radius, 8);
    SceneObject& card = ui::Fill(root, "Card", theme.surface).object();
    card.GetRequired<Image>().radius = theme.radius;
    card.Add<Mask>();
    cell._group = &card.Add<CanvasGroup>();
    cell._look.back = &ui::Fill(card, "Colour", Color(1));
    cell._look.back->fit = PictureFit::Cover;
    SceneObject& person = ui::Area(card, "Person").object();
    Rect::Of(person)->Fill(0, 0, 0, 130);
    person.Add<Mask>();
    cell._look.character = UnionPerson(person, 540);
    SceneObject& name = ui::Area(card, "Name").object();
    Rect& place = *Rect::Of(name);
    place.anchorMax.y = 0;
    place.pivot.y = 0;
    place.position = {0, 0};
    // The strip's height has to equal the lower margin of the person's area above, here 130.
    place.size = {0, 130};
    cell._look.plate = &ui::Fill(name, "Colour", Color(1));
    HideUpperCorners(name, *cell._look.plate, person);
    cell._look.name = &ui::Text(
        name, "Text", "", {.size = theme.heading, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    cell._look.picture = UnionPicture(card, "Picture", {210, 210});
    // The picture starts 110 units above the lower edge, so it overlaps the upper 20 units of the
    // strip with the name.
    Rect::Of(cell._look.picture->object())->AnchorAt({1, 0}, {1, 0}, {-18, 110});
    // These pictures take no presses. The card's own image behind them does, on behalf of the
    // button on the root.
    for (const auto& image : {cell._look.back, cell._look.character, cell._look.plate})
        image->hittable = false;
    for (const auto& image : {cell._look.back, cell._look.character})
        image->radius = theme.radius;
    cell._themeButton = &root.Add<CustomButton>();
    return cell;
}

UnionDecisiveBattleSelectTeamMenu& SelectTeam(UnionDecisiveBattleMenu& menu) {
    auto& page = parts::Page<UnionDecisiveBattleSelectTeamMenu>(menu, "SelectTeam");
    page._menu = &menu;
    page._themeText = &ui::Text(
        page, "Question", "", {.size = theme.title, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    page._themeText->plate = theme.plate;
    Rect::Of(page._themeText->object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -158}).size = {1600, 72};
    auto& row = ui::Row(page, "Unions", {.spacing = 44, .along = Align::Middle, .stretch = true});
    // The cards end 92 + 152 = 244 units above the lower edge, 14 above the confirmation panel.
    // Three cards of 540 units and two gaps of 44 make 1708, which fits a page 1920 units wide.
    Rect::Of(row.object())->Fill(0, 252, 0, bottomMargin + 152);
    for (int i = 0; i < 3; ++i)
        page._teamDatas.push_back(&UnionCard(row));
    page._joinTeamText = &ui::Text(
        page, "Task", "", {.size = theme.heading, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    page._joinTeamText->plate = theme.plate;
    Rect& task = *Rect::Of(page._joinTeamText->object());
    task.AnchorAt({0.5f, 0}, {0.5f, 0}, {0, bottomMargin + 44}).size = {1600, 60};
    SceneObject& question = UnionPlate(page, "Confirmation");
    Rect::Of(question)->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, bottomMargin + 6}).size = {1792, 132};
    page._SelectedObjects = &question;
    auto& words = ui::Row(question, "Row", {.spacing = 32, .padding = {40, 0}});
    auto& lines = ui::Column(words, "Lines", {.spacing = 6, .along = Align::Middle, .stretch = true});
    ui::Sized(lines, {-1, 120}, 1);
    ui::Sized(UnionText(lines, "CHOOSED_TEAM_TEXT", {.size = theme.heading, .weight = FontWeight::Bold}),
              {-1, 50});
    ui::Sized(UnionText(lines, "CHOOSED_TEAM_TEXT_WARNING", {.size = theme.small, .color = theme.warning}),
              {-1, 36});
    const auto button = [&](const char* key, ui::ButtonKind kind) {
        auto& made = ui::PushButton<CustomButton>(words, key, "", kind, {360, 92});
        parts::Localised(*made.object().GetInChildren<Label>(), "Menu", key);
        parts::ButtonGlyph(made);
        return &made;
    };
    page._cancelButton = button("CANCEL", ui::ButtonKind::Plain);
    page._OkButton = button("OK", ui::ButtonKind::Main);
    Finish(page);
    page._tipsButton = &parts::MenuTipsButton(page);
    return page;
}

// Battles

// The lower edge and the height of the button that starts a battle.
constexpr float startBottom = bottomMargin + 8, startHeight = 100;
// The lower edge of the two teams, which are above this button.
constexpr float teamsBottom = startBottom + startHeight + 24;

// Builds one side of the page, mirrored by x: 0 puts the player at the left edge and 1 the
// opponent at the right. x is the anchor and pivot for parts on the outer side, and 1 - x for the
// union's picture on the inner side. The figure must be made before the opponent's controller
// looks for its parts.
UnionDecisiveBattleFinalUserInfo& Fighter(UnionDecisiveBattleFinalMenu& page, Scene& scene, int number,
                                          bool is_enemy) {
    SceneObject& root = UnionPlate(page, is_enemy ? "Opponent" : "Player");
    Rect& place = *Rect::Of(root);
    const float x = is_enemy ? 1 : 0;
    place.anchorMin = {x, 0};
    place.anchorMax = {x, 1};
    place.pivot = {x, 0.5f};
    // teamsBottom is 100 + 100 + 24 = 224, so the centre moves up by 50 and the height is 348 less
    // than the page's. In a page of 1920 by 1080 units the panel goes from 224 to 956 above the
    // lower edge, and the two panels leave a gap of 92 between them.
    place.position = {is_enemy ? -sideMargin : sideMargin, (teamsBottom - 124) / 2};
    place.size = {850, -124 - teamsBottom};
    root.Add<Mask>();
    auto& info = root.Add<UnionDecisiveBattleFinalUserInfo>();
    info._look.back = &ui::Fill(root, "Colour", Color(1));
    info._look.back->fit = PictureFit::Cover;
    info._look.back->hittable = false;
    info._look.back->radius = theme.radius;
    SceneObject& person = ui::Area(root, "Person").object();
    // Keeps 200 units on the outer side clear for most of the formation. The lower edge is at 120
    // and the words are 122 high, so they overlap by 2 units and no gap shows between them.
    Rect::Of(person)->Fill(is_enemy ? 0 : 200, 0, is_enemy ? 200 : 0, 120);
    info._figure = &parts::Versus(scene, number, *Rect::Of(person));
    // Both searches rely on what Versus has just built: a ModelStage on the figure's own object
    // and a CameraPicture somewhere below person. The mark is created after them, so that it lies
    // in front of the figure.
    if (is_enemy) {
        auto& beaten = person.Add<UnionDecisiveBattleMenuCharacterController>();
        beaten._parent = info._figure->object().Get<ModelStage>();
        beaten._image = person.GetInChildren<CameraPicture>();
        beaten._imageObject = &UnionMark(person, "DESTROYED", theme.alert);
        beaten._imageObject->transform.SetLocalScale({1.5f, 1.5f, 1});
        beaten._imageObject->transform.SetLocalRotation(FromDegrees({0, 0, 12}));
        info._beatenMark = &beaten;
    }
    info._look.small_picture = UnionPicture(root, "Picture", {150, 150});
    Rect::Of(info._look.small_picture->object())
        ->AnchorAt({1 - x, 1}, {1 - x, 1}, {is_enemy ? 20 : -20, -20});
    auto& words = ui::Fill(root, "Words", Faded(theme.background, 0.86f));
    words.radius = theme.radius;
    Rect& plate_place = *Rect::Of(words.object());
    plate_place.anchorMax.y = 0;
    plate_place.pivot.y = 0;
    plate_place.position = {0, 0};
    plate_place.size = {0, 122};
    // The heights are exact: 122 less 2 * 14 of padding is 94, which the rows of 36 and 52 units
    // fill with a gap of 6.
    auto& rows = ui::Column(words, "Rows", {.spacing = 6, .padding = {28, 14}, .stretch = true});
    auto& first = ui::Row(rows, "First", {.spacing = 16});
    ui::Sized(first, {-1, 36});
    UnionCaption(first, is_enemy ? "OPPONENT_UNION" : "AFFILIATED_UNION");
    info._look.name = &parts::Line(first, "Union", 36, {.size = theme.small, .weight = FontWeight::Bold});
    ui::Sized(*info._look.name, {-1, 36}, 1);
    SceneObject& weak = WeakMark(first, {150, 40});
    info._weakAnimation = &weak;
    weak.SetActive(false);
    auto& second = ui::Row(rows, "Second", {.spacing = 16});
    ui::Sized(second, {-1, 52});
    info._userName =
        &parts::PlayerText(second, "Name", 50, {.size = theme.heading, .weight = FontWeight::Bold});
    ui::Sized(*info._userName, {-1, 50}, 1);
    UnionCaption(second, "COMBAT_POWER");
    info._partyPowerNum = &ui::Text(
        second, "Power", "", {.size = theme.heading, .color = theme.warning, .weight = FontWeight::Bold});
    SceneObject& party = ui::Area(root, "Party").object();
    // With its margin the formation reaches 16 + 264 = 280 units inwards, 80 more than the
    // figure's area leaves free. It is created later than the figure and so lies in front of it
    // there.
    Rect::Of(party)->AnchorAt({x, 1}, {x, 1}, {is_enemy ? -16 : 16, -14}).size = {264, 552};
    info._playerParty =
        &parts::Formation(party, is_enemy ? parts::Facing::Left : parts::Facing::Right, 0.65f);
    return info;
}

UnionDecisiveBattleFinalMenu& Final(UnionDecisiveBattleMenu& menu, Scene& scene) {
    auto& page = parts::Page<UnionDecisiveBattleFinalMenu>(menu, "Final");
    page._menu = &menu;
    page._playerInfo = &Fighter(page, scene, 21, false);
    page._enemyInfo = &Fighter(page, scene, 22, true);
    auto& versus = ui::Text(
        page, "Versus", "VS",
        {.size = 110, .color = theme.warning, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    versus.outline = 8;
    // The letters are wider than the gap between the two panels. They are created after both, so
    // they lie over the inner edges and not behind them.
    Rect::Of(versus.object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 120}).size = {260, 160};
    versus.object().Add<CanvasGroup>();
    // The state is added but not played; page._vs on the same object is the handle for that.
    versus.object().Add<StateAnimation>().AddState("In", PopSheet(0.3f));
    page._vs = &versus.object().Add<UISimpleAnimationPlayer>();
    auto& start = ui::PushButton<CustomButton>(page, "Start", "", ui::ButtonKind::Main, {560, startHeight});
    parts::Localised(*start.object().GetInChildren<Label>(), "TeamStruggleSystem", "BATTLE_BEGINS");
    // The button spans 100 to 200 units above the lower edge, and the teams begin 24 units higher.
    Rect::Of(start.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, startBottom});
    parts::ButtonGlyph(start);
    page._startButton = &start;
    page._staminaAndGem = &UnionPurses(page);
    Finish(page);
    return page;
}

void OwnTeam(UnionDecisiveBattlePrepareMenu& page) {
    SceneObject& card = UnionPlate(page, "Team");
    // This panel spans 64 to 984 and the one for the opponents 1008 to 1856, which leaves a gap of
    // 24 units and a margin of 64 at the right of a page 1920 wide.
    Stand(*Rect::Of(card), sideMargin, 920, 124, bottomMargin + 10);
    auto& title =
        UnionText(card, "OWN_TEAM_COMPOSITION", {.size = theme.heading, .weight = FontWeight::Bold});
    PutFromCorner(title, {28, 18}, {500, 52});
    SceneObject& tabs = ui::Area(card, "Tabs").object();
    // Down from the upper edge, the tabs end at 140, the formation spans 150 to 500 and the power
    // 506 to 558. The grid of edit buttons is anchored to the lower edge instead, so spare height
    // gathers between the power and the grid.
    PutFromCorner(*Rect::Of(tabs), {20, 76}, {880, 64});
    page._teamTabBer = &parts::TabBar(tabs, "Bar", 5, {166, 64});
    SceneObject& party = ui::Area(card, "Party").object();
    PutFromCorner(*Rect::Of(party), {20, 150}, {880, 350});
    page._partyInfo = &parts::Formation(party, parts::Facing::Up, 0.72f);
    auto& power = ui::Row(card, "Power", {.spacing = 16, .along = Align::Middle});
    PutFromCorner(power, {20, 506}, {880, 52});
    UnionCaption(power, "COMBAT_POWER");
    page._partyTotalPower = &ui::Text(
        power, "Number", "", {.size = theme.heading, .color = theme.warning, .weight = FontWeight::Bold});
    auto& grid = ui::Grid(card, "Edit", {432, 76}, {.spacing = 14});
    // Two columns of 432 units with a gap of 14 take 878 of the 880, and two rows of 76 with the
    // same gap take exactly 166.
    Rect::Of(grid.object())->AnchorAt({0, 0}, {0, 0}, {20, 18}).size = {880, 166};
    const auto button = [&](const char* key) {
        return &UnionButton(grid, key, ui::ButtonKind::Plain, {432, 76});
    };
    page._selectMemberButton = button("ORGANIZATION");
    page._selectFormationButton = button("FORMATION");
    page._selectAbilityButton = button("ABILITY");
    page._selectEquipButton = button("EQUIP");
    page._copyButton = &UnionButton(card, "COPY_BY_TEAM_CONFLICT", ui::ButtonKind::Quiet, {420, 52});
    PutFromCorner(*page._copyButton, {480, 18}, {420, 52});
    // The button starts hidden. As it stands outside the grid, the four edit buttons keep their
    // places when it appears.
    page._copyButton->object().SetActive(false);
}

UnionDecisiveBattlePrepareMenu& PreparePage(UnionDecisiveBattleMenu& menu, Scene& scene) {
    auto& page = parts::Page<UnionDecisiveBattlePrepareMenu>(menu, "Prepare");
    page._menu = &menu;
    OwnTeam(page);
    SceneObject& card = UnionPlate(page, "Opponents");
    Stand(*Rect::Of(card), sideMargin + 944, 848, 124, bottomMargin + 10);
    auto& title = UnionText(card, "OPPONENT_SELECTION", {.size = theme.heading, .weight = FontWeight::Bold});
    // The title ends at 28 + 320 = 348, which is where the advice on the right begins. A longer
    // title needs a narrower advice.
    PutFromCorner(title, {28, 18}, {320, 52});
    page._scroller = &parts::Items<UnionDecisiveBattlePrepareOpponentCellData>(
        card, "List", "UnionDecisiveBattle/Opponent");
    // The margins leave 848 - 2 * 20 = 808 units, the width of the template
    // UnionDecisiveBattle/Opponent.
    Rect::Of(page._scroller->object())->Fill(20, 84, 20, 16);
    auto& advice = UnionText(card, "CHANGE_DIFFICULTY",
                             {.size = theme.tiny, .color = theme.faint, .horizontal = Align::End});
    PutFromCorner(advice, {348, 28}, {476, 36});
    page._staminaAndGem = &UnionPurses(page);
    Finish(page);
    // The final page and the editor are created in the menu after this page, so that they lie in
    // front of it. Both are told that this page is what they cover.
    page._finalMenu = &Final(menu, scene);
    page._finalMenu->_covered = {&page.object()};
    page._selectMenu = &parts::EditorOf<UnionDecisiveBattleTeamStruggleEXSelectMenu>(menu, {&page.object()});
    return page;
}

// Results of past contests

UnionDecisiveBattleResultMenu& Results(UnionDecisiveBattleMenu& menu) {
    auto& page = parts::Page<UnionDecisiveBattleResultMenu>(menu, "Results");
    page._scroll =
        &parts::Items<UnionDecisiveBattleResultCellData>(page, "Contests", "UnionDecisiveBattle/Contest");
    // At a page width of 1920 the margins leave 1792 units, the width of the template
    // UnionDecisiveBattle/Contest.
    Rect::Of(page._scroll->object())->Fill(sideMargin, 124, sideMargin, bottomMargin + 8);
    Finish(page);
    page._tipsButton = &parts::MenuTipsButton(page);
    return page;
}

}

static const AuthoredScene unionMenu("Assets/Scenes/Menu/UnionDecisiveBattleMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<UnionDecisiveBattleMenu>(scene, "UnionDecisiveBattleMenu");
    auto& picture = ui::Fill(parts::Behind(menu), "Picture", Color(1));
    picture.fit = PictureFit::Cover;
    picture.hittable = false;
    menu._background = &picture;
    menu._backgroundAddress = "event/Union_Bg";
    // The first page has to come before the rest: the lists of covered objects below need _top and
    // _dates, and the later pages have to lie in front of it.
    Top(menu);
    menu._selectTeamMenu = &SelectTeam(menu);
    menu._prepareMenu = &PreparePage(menu, scene);
    menu._resultMenu = &Results(menu);
    menu._selectTeamMenu->_covered = {menu._top};
    // The list is assigned to the results page and from there to the preparation page, so both
    // cover the same two objects.
    menu._prepareMenu->_covered = menu._resultMenu->_covered = {menu._top, menu._dates};
    // Finish is not called for the first page, so that page has no area for pop-ups of its own.
    // This one belongs to the menu and is created last, which puts it in front of the pages.
    menu._popups = &ui::Area(menu, "Popups").object();
});

static const AuthoredTemplate person("UnionDecisiveBattle/Person", [](SceneObject& root) {
    parts::SizedRoot(root, {752, 120});
    auto& cell = root.Add<UnionDecisiveBattleOpponentCell>();
    auto& back = root.Add<Image>();
    back.color = theme.raised;
    back.radius = theme.radius;
    // The image and the button are both on the root, so the whole row can be pressed and not just
    // a part of it.
    cell._button = &root.Add<CustomButton>();
    auto& row = ui::Row(root, "Row", {.spacing = 20, .padding = {14, 0}});
    cell._favoriteIcon = &Face(row, 96);
    cell._userName = &parts::PlayerText(row, "Name", 44, {.weight = FontWeight::Bold});
    ui::Sized(*cell._userName, {-1, 44}, 1);
    cell._isDestroyImage = &UnionMark(row, "DESTROYED", theme.alert);
    auto& power = ui::Column(row, "Power", {.spacing = 2, .along = Align::Middle, .stretch = true});
    // The title of 30 units, the number of 42 and the gap of 2 take 74 of the 90 units, and the
    // column centres them.
    ui::Sized(power, {190, 90});
    cell._totalPowerTitle =
        &ui::Text(power, "Title", "", {.size = theme.tiny, .color = theme.faint, .horizontal = Align::End});
    ui::Sized(*cell._totalPowerTitle, {-1, 30});
    cell._totalPowerNum =
        &ui::Text(power, "Number", "",
                  {.size = theme.subheading, .weight = FontWeight::Bold, .horizontal = Align::End});
    ui::Sized(*cell._totalPowerNum, {-1, 42});
    // Comes last, so that the cursor is drawn in front of the row's contents.
    parts::ButtonCursor(*cell._button, theme.radius, 0);
});

static const AuthoredTemplate opponent("UnionDecisiveBattle/Opponent", [](SceneObject& root) {
    parts::SizedRoot(root, {808, 148});
    auto& cell = root.Add<UnionDecisiveBattlePrepareOpponentCell>();
    auto& back = root.Add<Image>();
    back.color = theme.raised;
    back.radius = theme.radius;
    cell._button = &root.Add<CustomButton>();
    auto& row = ui::Row(root, "Row", {.spacing = 18, .padding = {14, 0}});
    cell._styleIcon = &Face(row, 120);
    auto& words = ui::Column(row, "Words", {.spacing = 4, .along = Align::Middle, .stretch = true});
    // The name of 44 units, the power of 36, the marks of 32 and two gaps of 4 fill the 120
    // exactly.
    ui::Sized(words, {-1, 120}, 1);
    cell._userName =
        &parts::PlayerText(words, "Name", 44, {.size = theme.subheading, .weight = FontWeight::Bold});
    auto& power = ui::Row(words, "Power", {.spacing = 10});
    ui::Sized(power, {-1, 36});
    UnionCaption(power, "COMBAT_POWER").fontSize = theme.tiny;
    cell._totalPowerNum = &ui::Text(power, "Number", "", {.weight = FontWeight::Bold});
    auto& marks = ui::Row(words, "Marks", {.spacing = 16});
    ui::Sized(marks, {-1, 32});
    cell._destroyImage = &UnionMark(marks, "DESTROYED", theme.alert, {128, 30});
    cell._weakAnimation = &WeakMark(marks, {144, 30});
    // A second button inside the row, so that the difficulty has a press of its own. Its caption
    // stays empty, because it shows two parts instead: a title from 10 to 44 units below its upper
    // edge, and the stars from there down to 98.
    auto& strength = ui::PushButton<CustomButton>(row, "Difficulty", "", ui::ButtonKind::Plain, {196, 112});
    cell._sideButton = &strength;
    auto& title = UnionText(strength, "DIFFICULTY",
                            {.size = theme.tiny, .color = theme.faint, .horizontal = Align::Middle});
    Rect::Of(title.object())->Fill(0, 10, 0, 68);
    auto& stars = ui::Row(strength, "Stars", {.spacing = 6, .along = Align::Middle});
    Rect::Of(stars.object())->Fill(0, 44, 0, 14);
    // The number of stars follows the constant of the page's class. Three stars with their gaps
    // take 150 of the button's 196 units; four would take 202 and not fit.
    for (int i = 0; i < UnionDecisiveBattlePrepareMenu::difficulties; ++i) {
        auto* star = UnionPicture(stars, "Star", {46, 46});
        star->sprite = Paint({.color = "#E5566D", .text = "拳", .width = 64, .height = 64, .radius = 32});
        cell._difficultyImageList.push_back(star);
    }
    // Looks like a button, but the whole row reacts to presses.
    SceneObject& fight = ui::Area(row, "Challenge").object();
    auto& caption = ui::AddButtonGraphics(fight, "", ui::ButtonKind::Main, {120, 88});
    parts::Localised(caption, "UnionStruggleThemeSystem", "CHALLENGE");
    // The graphics must not catch presses, or a press on this spot would not get to the image of
    // the row behind them.
    fight.GetRequired<Image>().hittable = false;
    parts::ButtonCursor(*cell._button, theme.radius, 0);
});

static const AuthoredTemplate contest("UnionDecisiveBattle/Contest", [](SceneObject& root) {
    parts::SizedRoot(root, {1792, 330});
    auto& cell = root.Add<UnionDecisiveBattleResultCell>();
    auto& back = root.Add<Image>();
    back.color = unionPlate;
    back.radius = theme.radius;
    cell._button = &root.Add<CustomButton>();
    auto& first = ui::Row(root, "Head", {.spacing = 32, .padding = {28, 0}});
    Rect::Of(first.object())->Fill(0, 12, 0, 264);
    cell._detailPreiod = &ui::Text(first, "Period", "", {.weight = FontWeight::Bold});
    cell._detailPreiod->wrap = false;
    ui::Spacer(first);
    cell._themeName = &ui::Text(first, "Question", "", {.size = theme.small, .color = theme.faint});
    cell._themeName->wrap = false;
    // Painted 170 units square like the area of the union pictures below, so it can take the place
    // of one without being distorted.
    cell._unKnownTheme = Paint({.color = "#3A4663", .text = "？", .width = 170, .height = 170, .radius = 24});
    auto& row = ui::Row(root, "Unions", {.spacing = 20, .padding = {28, 0}, .along = Align::Middle});
    Rect::Of(row.object())->Fill(0, 74, 0, 18);
    for (int i = 0; i < 3; ++i) {
        // The letters stand between the unions, so none come before the first. _vsObjects
        // therefore gets two entries, and entry i - 1 stands in front of union i.
        if (i > 0) {
            auto& versus = ui::Text(row, "Versus", "VS",
                                    {.size = theme.heading,
                                     .color = theme.warning,
                                     .weight = FontWeight::Bold,
                                     .horizontal = Align::Middle});
            ui::Sized(versus, {70, 60});
            cell._vsObjects.push_back(&versus.object());
        }
        // As in Powers, the reference is used within this pass alone, while the parts it points to
        // belong to the scene.
        auto& team = cell._teams.emplace_back();
        SceneObject& place = ui::Panel(row, "Union", {508, 228}).object();
        place.GetRequired<Image>().color = theme.raised;
        place.Add<Mask>();
        team.root = &place;
        team.look.back = &ui::Fill(place, "Colour", Color(1));
        team.look.back->fit = PictureFit::Cover;
        team.look.back->radius = theme.radius;
        team.look.picture = UnionPicture(place, "Picture", {170, 170});
        Rect::Of(team.look.picture->object())->AnchorAt({0, 0.5f}, {0, 0.5f}, {16, 0});
        auto& words = ui::Column(place, "Words", {.spacing = 8, .along = Align::Middle, .stretch = true});
        // The picture ends at 16 + 170 = 186 and the words start 14 units further on. They have
        // 508 - 200 - 16 = 292 units, of which the two marks and their gap take 130 + 8 + 110 =
        // 248.
        Rect::Of(words.object())->Fill(200, 12, 16, 12);
        team.look.name = &ui::Text(words, "Name", "", {.size = theme.small, .weight = FontWeight::Bold});
        ui::Sized(*team.look.name, {-1, 72});
        team.score = &ui::Text(words, "Share", "", {.size = theme.heading, .weight = FontWeight::Bold});
        ui::Sized(*team.score, {-1, 48});
        auto& marks = ui::Row(words, "Marks", {.spacing = 8});
        ui::Sized(marks, {-1, 40});
        team.selected = &UnionMark(marks, "AFFILLIATION_NAME", theme.accent, {130, 38});
        team.win = &UnionMark(marks, "WINNER", theme.alert, {110, 38});
    }
    parts::ButtonCursor(*cell._button, theme.radius, 0);
});
