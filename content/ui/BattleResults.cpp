/*
 * Builds the result windows for battles, daily quests, cooperative play and events, the window for
 * a new player rank, and some of the cells inside them. Each template pairs a key with a function
 * that adds a component to the root, creates the children and stores references to them in the
 * component's fields. Four of the windows start with `ResultWindow`, add their own views and end
 * with `FinishResultWindow`. On the way they fill `_resultAnimations`, whose order is the order in
 * which the parts appear, so the order of the calls matters. Texts that depend on the result are
 * left empty here.
 */
#include "content/ui/EventMarathon.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/battle/ui/BattleChallengeCells.h"
#include "game/battle/ui/EventQuestResultPopup.h"
#include "game/battle/ui/PlayerRankUp.h"
#include "game/battle/ui/QuestResultPopup.h"
#include "game/multiplayer/menus/MultiQuestResultPopup.h"

using namespace solvane;

namespace {

// The height of a reward's icon with its name below.
constexpr float rewardHeight = 252;

// Instantiates the template registered under `key` as a child of `parent` and returns its `T`. The
// key must be registered, and the template must put the `T` on its root, as
// "Main/Result/ReachedRank" does.
template <class T> T& Part(ui::Parent parent, const char* key) {
    return AuthoredTemplate::Find(key)->Instantiate(parent.object).template GetRequired<T>();
}

// Adds a line for one of the battle's challenges, with an icon. When the player completes the challenge for
// the first time, a stamp covers the icon.
QuestResultBattleChallengeInfo& ChallengeLine(ui::Parent parent, int number) {
    auto& line = ui::Row(parent, fmt::format("Challenge{}", number), {.spacing = 16, .padding = {32, 0}});
    ui::Sized(line, {-1, 52});
    auto& info = line.object().Add<QuestResultBattleChallengeInfo>();
    info._challengeIcon = &parts::ChallengeMark(line, "Icon", 40);
    info._conditionLabel = &ui::Text(line, "Condition", "");
    // Lets a long condition shrink to fit its line, while a short one is no larger than body text.
    info._conditionLabel->autoSize = true;
    info._conditionLabel->maxSize = theme.body;
    ui::Sized(*info._conditionLabel, {-1, 48}, 1);
    // The stamp is a child of the icon and larger than it, 48 against 40, so it reaches 4 beyond
    // the icon on each side.
    auto& stamp =
        ui::Picture(*info._challengeIcon, "Stamp", {48, 48},
                    Paint({.color = "#F0B429", .text = "★", .width = 96, .height = 96, .radius = 48}));
    stamp.color = Color(1);
    // A small badge on the upper right corner of the stamp. As a child of the stamp, it appears
    // and disappears with it.
    auto& first =
        ui::Picture(stamp, "First", {26, 26},
                    Paint({.color = "#C93A54", .text = "初", .width = 64, .height = 64, .radius = 32}));
    Rect::Of(first.object())->AnchorAt({1, 1}, {0.5f, 0.5f}, {-2, -2});
    info._clearIcon = &stamp;
    return info;
}

QuestResultBattleChallengeCellView& Challenges(LayoutGroup& rows) {
    constexpr int count = 3;
    auto& part = ui::Column(rows, "Challenges", {.spacing = 8, .stretch = true});
    // A line is 52 high and has a gap of 8 before it, which makes 60. With three lines the part is
    // 56 + 3 * 60 = 236 high, where the 56 are for the heading. A change to the line height or the
    // spacing has to be repeated here.
    ui::Sized(part, {-1, 56 + count * 60});
    auto& view = part.object().Add<QuestResultBattleChallengeCellView>();
    view._titleLabel = &parts::Heading(ui::Row(part, "Head", {.padding = {16, 0}}));
    for (int i = 0; i < count; ++i)
        view._battleChallenges.push_back(&ChallengeLine(part, i));
    view._canvasGroup = &part.object().Add<CanvasGroup>();
    view._animationPlayer = &parts::AnimationPlayer(part.object(), "In", SlideSheet({80, 0}, 0.35f));
    view._acb = "Sound/result";
    view._cueName = "se_btl_result_challenge";
    return view;
}

// Builds one cell of the horizontal reward list. `Rewards` passes this function to the scroll
// view, which can then make cells as it needs them.
void RewardCell(SceneObject& root) {
    constexpr glm::vec2 size = {176, rewardHeight};
    parts::SizedRoot(root, size);
    auto& cell = root.Add<MainBattleResultHRewardCellView>();
    // The cell's extent along the direction of scrolling. These cells stand side by side, so it is
    // the width; the rows of "Main/Result/RewardRow" lie one above the other and give their
    // height.
    cell.cellSize = size.x;
    cell._icon = &Part<QuestRewardIcon>(root, "UI/Common/NamedRewardIcon");
}

MainBattleResultScrollView& Rewards(LayoutGroup& rows) {
    auto& list = ui::List(rows, "Rewards", 28, true);
    ui::Sized(list, {-1, rewardHeight + 16});
    auto& rewards = list.object().Add<MainBattleResultScrollView>();
    rewards._scroller = &list;
    rewards._rewardCellView = {"Reward", &RewardCell};
    // This area takes the size in the layout, 8 high, and the bar and its handle fill it. The
    // handle is a child of the bar and starts as long as the bar itself.
    Rect& edge = ui::Area(rows, "ScrollBar");
    ui::Sized(edge, {-1, 8});
    auto& bar = ui::Picture(edge, "Whole", {0, 0});
    auto& handle = ui::Picture(bar, "Seen", {0, 0});
    for (Image* image : {&bar, &handle}) {
        Rect::Of(image->object())->Fill();
        // Half the height of 8, which makes the ends round.
        image->radius = 4;
        image->hittable = false;
    }
    bar.color = theme.line;
    handle.color = theme.accent;
    rewards._scrollBarImage = &bar;
    rewards._scrollBarHandle = &handle;
    return rewards;
}

// A template, so that it works for any popup with these three fields, whether or not it comes from
// `ResultWindow`.
template <class Popup> void SoundLook(Popup& popup) {
    popup._acb = "Sound/result";
    popup._resultCueName = "se_btl_result";
    popup._itemIconCueName = "se_btl_result_item";
}

// A window whose parts appear one after the other, with the rewards at the end.
template <class Popup> std::pair<Popup&, LayoutGroup&> ResultWindow(SceneObject& root, const char* title) {
    auto [background, rows, animation] = parts::Window(root, {1320, 940});
    auto& popup = root.Add<Popup>();
    popup._animationPlayer = &animation;
    popup._backgroundButton = &background;
    parts::Title(rows).text = title;
    SoundLook(popup);
    // The pair holds references. With `auto [popup, rows]`, the callers therefore work on the
    // component in the scene and not on a copy.
    return {popup, rows};
}

// Adds the reward title, the reward list and the buttons. Call it last: it puts its rows below
// those that exist, and appends the rewards to `_resultAnimations`, so that they appear after the
// window's own views.
template <class Popup> void FinishResultWindow(Popup& popup, LayoutGroup& rows) {
    popup._rewardTitleView = &Part<QuestRewardTitleCellView>(rows, "UI/Common/QuestRewardTitleCell");
    popup._scrollView = &Rewards(rows);
    popup._resultAnimations.push_back(popup._rewardTitleView);
    popup._resultAnimations.push_back(popup._scrollView);
    // Takes up the free height, which keeps the buttons at the lower end of the window.
    ui::Spacer(rows);
    auto& buttons = parts::Buttons(rows);
    popup._skipButton = &ui::PushButton<CustomButton>(buttons, "Skip", "スキップ");
    popup._closeButton = &ui::PushButton<CustomButton>(buttons, "Close", "次へ", ui::ButtonKind::Main);
    for (const auto& button : {popup._skipButton, popup._closeButton})
        parts::ButtonGlyph(*button);
}

// Adds a line with a title on the left and a value on the right, and returns its cell for the
// popup to fill in. It also appends the cell to `_resultAnimations`, so the order of the calls
// sets both the place of a line and its turn to appear. `name` only names the object and is not
// shown.
QuestResultTextCellView* TextRow(LayoutGroup& rows, BattleResultPopupBase& popup, const char* name) {
    auto& row = ui::Row(rows, name, {.spacing = 16, .padding = {16, 0}});
    ui::Sized(row, {-1, 52});
    auto& cell = row.object().Add<QuestResultTextCellView>();
    cell._titleLabel = &ui::Text(row, "Title", "", {.color = theme.faint});
    ui::Sized(*cell._titleLabel, {-1, 48}, 1);
    cell._label = &ui::Text(row, "Text", "", {.weight = FontWeight::Bold, .horizontal = Align::End});
    // The value has a fixed width of 400, and the title takes the rest of the line.
    ui::Sized(*cell._label, {400, 48});
    cell._canvasGroup = &row.object().Add<CanvasGroup>();
    cell._animationPlayer = &parts::AnimationPlayer(row.object(), "In", SlideSheet({80, 0}, 0.35f));
    popup._resultAnimations.push_back(&cell);
    return &cell;
}

// Shows the reached rank. Returns the column beside the rank, for the results that led to it.
LayoutGroup& CoopResult(LayoutGroup& rows, MultiQuestResultPopup& popup) {
    auto& part = ui::Row(rows, "Result", {.spacing = 32});
    ui::Sized(part, {-1, 240});
    popup._rankView = &Part<MultiQuestResultBattleChallengeCellView>(part, "Main/Result/ReachedRank");
    // Gives the instance a size for the layout of the row. It equals the size that the template
    // sets on its own root.
    ui::Sized(*Rect::Of(popup._rankView->object()), {240, 240});
    // Must come before the call of `TextRow` below, so that the rank appears before the time and
    // the lines that a caller adds after it.
    popup._resultAnimations.push_back(popup._rankView);
    auto& lines =
        ui::Column(part, "Lines", {.spacing = 16, .along = Align::Middle, .stretch = true, .grow = 1});
    popup._timeView = TextRow(lines, popup, "Time");
    return lines;
}

// A value before and after it has changed, with an arrow between.
void Change(ui::Parent parent, float size, Color color, Ref<Label>& before, Ref<Label>& after) {
    // Makes one of the two numbers, empty for now. The labels get a fixed size that depends on the
    // font size only, so the arrow stays in its place however many digits there are. At size 84, a
    // label is 285.6 wide and 126 high, which fits into the rank row's height of 130.
    const auto number = [&](const char* name, Color shade) {
        auto& label =
            ui::Text(parent, name, "",
                     {.size = size, .color = shade, .weight = FontWeight::Bold, .horizontal = Align::Middle});
        ui::Sized(label, {size * 3.4f, size * 1.5f});
        return &label;
    };
    before = number("Before", theme.text);
    ui::Text(parent, "Arrow", "→", {.size = size, .color = theme.faint});
    after = number("After", color);
}

// Adds a line for one of the values that grow with the rank. `name` is both the object's name and
// the text shown. The result refers to the whole row as well as to the two numbers, so that the
// popup can handle the row as a unit.
PlayerRankUp::Bonus BonusRow(LayoutGroup& rows, const char* name) {
    PlayerRankUp::Bonus bonus;
    auto& row = ui::Row(rows, name, {.spacing = 24, .along = Align::Middle});
    ui::Sized(row, {-1, 52});
    bonus.row = &row.object();
    ui::Sized(ui::Text(row, "Name", name, {.color = theme.faint}), {200, 48});
    Change(row, theme.body, theme.good, bonus.before, bonus.after);
    return bonus;
}

}

static const AuthoredTemplate battleResult("Main/Result/BattleResultPopup", [](SceneObject& root) {
    auto [popup, rows] = ResultWindow<BattleResultPopup>(root, "バトルリザルト");
    popup._battleChallengeItemIconCueName = "se_btl_result_challenge";
    popup._battleChallengeView = &Challenges(rows);
    // This assignment replaces the list, so it has to stand before `FinishResultWindow`, which
    // appends the rewards to it.
    popup._resultAnimations = {popup._battleChallengeView};
    FinishResultWindow(popup, rows);
});

// Does not use `ResultWindow`, because it is built differently: the title is a label that the
// popup keeps, the rewards scroll vertically in rows under title cells, and the list takes the
// free height, so no spacer is needed.
static const AuthoredTemplate questResult("DailyQuestResultPopup", [](SceneObject& root) {
    auto [background, rows, animation] = parts::Window(root, {1320, 760});
    auto& popup = root.Add<QuestResultPopup>();
    popup._animationPlayer = &animation;
    popup._backgroundButton = &background;
    popup._titleLabel = &parts::Title(rows);
    SoundLook(popup);
    auto& list = ui::List(rows, "Rewards");
    ui::Sized(list, {-1, -1}, 1);
    popup._scrollView = &list.object().Add<QuestResultRewardScrollView>();
    popup._scrollView->_scroller = &list;
    // Icons in a row. With the cell width of 176 from `RewardCell` and the spacing of 24 in
    // "Main/Result/RewardRow", six icons take 6 * 176 + 5 * 24 = 1176 of the row's 1184.
    popup._scrollView->_iconCount = 6;
    // The scroll view gets the templates themselves, not instances, since it needs a number of
    // cells that is not known here.
    popup._scrollView->_titleCellView = AuthoredTemplate::Find("UI/Common/QuestRewardTitleCell");
    popup._scrollView->_rewardCellView = AuthoredTemplate::Find("Main/Result/RewardRow");
    auto& buttons = parts::Buttons(rows);
    popup._skipButton = &ui::PushButton<CustomButton>(buttons, "Skip", "スキップ");
    popup._button = &ui::PushButton<CustomButton>(buttons, "Ok", "", ui::ButtonKind::Main);
    for (const auto& button : {popup._skipButton, popup._button})
        parts::ButtonGlyph(*button);
});

static const AuthoredTemplate coopResult("MultiQuestResultPopup", [](SceneObject& root) {
    auto [popup, rows] = ResultWindow<MultiQuestResultPopup>(root, "協力プレイリザルト");
    // The returned column is not needed, since this window shows no line besides the time.
    CoopResult(rows, popup);
    FinishResultWindow(popup, rows);
});

static const AuthoredTemplate coopEventResult("EventMultiQuestResultPopup", [](SceneObject& root) {
    auto [popup, rows] = ResultWindow<EventMultiQuestResultPopup>(root, "協力プレイリザルト");
    LayoutGroup& lines = CoopResult(rows, popup);
    // These lines follow the time that `CoopResult` has added, so the order is rank, time,
    // knock-downs, points and then the rewards.
    popup._knockDownView = TextRow(lines, popup, "KnockDown");
    popup._pointView = TextRow(lines, popup, "Points");
    FinishResultWindow(popup, rows);
});

static const AuthoredTemplate eventResult(EventQuestResultPopup::address, [](SceneObject& root) {
    auto [popup, rows] = ResultWindow<EventQuestResultPopup>(root, "イベントリザルト");
    popup._itemRareIconCueName = "se_btl_result_challenge";
    auto& part = ui::Row(rows, "Result", {.spacing = 32});
    ui::Sized(part, {-1, 240});
    auto& rank = ui::Column(part, "Rank", {.spacing = 8, .along = Align::Middle, .across = Align::Middle});
    ui::Sized(rank, {240, 240});
    // The rank uses the same component as the reward titles. It has what is needed here: a title,
    // a canvas group and an animation for the whole column.
    auto& cell = rank.object().Add<QuestRewardTitleCellView>();
    cell._titleLabel = &ui::Text(rank, "Title", "", {.color = theme.faint, .horizontal = Align::Middle});
    cell._canvasGroup = &rank.object().Add<CanvasGroup>();
    cell._animationPlayer = &parts::AnimationPlayer(rank.object(), "In", PopSheet(0.3f));
    popup._evaluationCellView = &cell;
    popup._rank = &ui::Picture(rank, "Icon", {168, 168});
    popup._rank->color = Color(1);
    // This text for a missing rank is a child of the rank's picture, so the picture's object must
    // stay active for the text to be seen.
    popup._noRank = &ui::Text(*popup._rank, "None", "なし",
                              {.size = theme.title, .color = theme.faint, .horizontal = Align::Middle})
                         .object();
    popup._evaluationRankIcons = parts::EvaluationRanks();
    // Comes before the calls of `TextRow`, so that the rank appears first.
    popup._resultAnimations.push_back(&cell);
    auto& lines =
        ui::Column(part, "Lines", {.spacing = 16, .along = Align::Middle, .stretch = true, .grow = 1});
    popup._knockDownCellView = TextRow(lines, popup, "KnockDown");
    popup._pointCellView = TextRow(lines, popup, "Points");
    FinishResultWindow(popup, rows);
});

static const AuthoredTemplate playerRankUp("Main/Battle/PlayerRankUp", [](SceneObject& root) {
    auto [background, rows, animation] = parts::Window(root, {1100, 660});
    auto& popup = root.Add<PlayerRankUp>();
    popup._animationPlayer = &animation;
    popup._screenButton = &background;
    // Let taps on the window go through to the background button, so that they close the window, too.
    animation.object().GetRequired<Image>().hittable = false;
    popup._title = &ui::Text(rows, "Title", "",
                             {.size = theme.title,
                              .color = theme.warning,
                              .weight = FontWeight::Bold,
                              .horizontal = Align::Middle});
    auto& ranks = ui::Row(rows, "Ranks", {.spacing = 24, .along = Align::Middle});
    ui::Sized(ranks, {-1, 130});
    Change(ranks, 84, theme.warning, popup._beforePlayerRank, popup._newPlayerRank);
    ui::Sized(ui::Fill(rows, "Line", theme.line), {-1, 2});
    popup.hp = BonusRow(rows, "体力");
    popup.attack = BonusRow(rows, "攻撃力");
    popup.defense = BonusRow(rows, "防御力");
    ui::Spacer(rows);
    popup._tapLabel = &ui::Text(rows, "Tap", "", {.color = theme.faint, .horizontal = Align::Middle});
    // The hint fades from 1 to 0.35 in 0.9 seconds and back again, so a full cycle takes 1.8
    // seconds. The path in the track ends with the name of the label above; if one changes, the
    // other must, too.
    auto pulse = std::make_shared<AnimationSheet>();
    pulse->seconds = 0.9f;
    pulse->wrap = Wrap::PingPong;
    pulse->tracks = {{"Rows/Tap", Animated::Alpha, {{0, 1}, {0.9f, 0.35f}}, false}};
    animation.object().GetRequired<StateAnimation>().AddState("Roop", pulse);
});

static const AuthoredTemplate rewardRow("Main/Result/RewardRow", [](SceneObject& root) {
    // An icon of 252 with the row's padding of 8 above and below makes 268.
    parts::SizedRoot(root, {1184, rewardHeight + 16});
    auto& row = root.Add<MainBattleResultRewardCellView>();
    row.cellSize = rewardHeight + 16;
    row._iconParent = &ui::Row(root, "Row", {.spacing = 24, .padding = {0, 8}}).object();
    row._iconTemplate = AuthoredTemplate::Find("UI/Common/NamedRewardIcon");
});

// `CoopResult` instantiates this and looks for the cell on the root, so the component must not
// move to a child.
static const AuthoredTemplate reachedRank("Main/Result/ReachedRank", [](SceneObject& root) {
    parts::SizedRoot(root, {240, 240});
    auto& cell = root.Add<MultiQuestResultBattleChallengeCellView>();
    cell.rank_icon = &ui::Picture(root, "Rank", {200, 200});
    cell.rank_icon->color = Color(1);
    cell.rank_icon->fit = PictureFit::Whole;
    cell.canvas_group = &root.Add<CanvasGroup>();
    cell.animation_player = &parts::AnimationPlayer(root, "In", PopSheet(0.3f));
});
