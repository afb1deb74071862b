/*
 * Builds the daily quest menu as two layers: a carousel with pages of quest group tiles, and above
 * it a page that lists a group's difficulties beside the details of the chosen one. The lists are
 * not filled here; they receive a template, a name with a builder function, from which their cells
 * are made. The scene builder at the end creates both layers and then links them, as the
 * difficulties page must know which objects of the first layer it covers. The stars and the reward
 * rows are built by functions in parts, so that other screens can use them too.
 */
#include "content/ui/DailyQuestParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/core/SoundManager.h"
#include "game/menus/daily/DailyQuestDifficultyDetails.h"
#include "game/menus/daily/DailyQuestDifficultyList.h"
#include "game/menus/daily/DailyQuestList.h"
#include "game/menus/daily/DailyQuestMenuScene.h"
#include "game/menus/daily/DailyQuestRewardList.h"
#include "game/ui/CarouselScroller.h"
#include "game/ui/DotIndicator.h"
#include "game/ui/KeyGuide.h"
#include "game/ui/TimeLimitInfo.h"
#include "game/ui/TipsButton.h"

using namespace solvane;

namespace {

// The decide cue is for buttons that act or lead on, such as the group tiles and the action
// buttons. The choose cue is for those that only change a selection: the page arrows, the
// difficulty cells and the skip count.
constexpr const char *table = "DailyQuestMenu", *decide = "se_sys_menu_decide_01",
                     *choose = "se_sys_menu_choose_01";
// The tile's inner positions are written for a height of 380, for example the foot that starts at
// 252 and the pills at 188. If the height changes, they have to change with it.
constexpr glm::vec2 tileSize = {560, 380};

// Sets the sheet and the cue together, as a cue name is looked up in its sheet, and returns the
// pointer so that a button can be built, given its sound and stored in one expression.
CustomButton* Sounding(CustomButton& button, const char* cue) {
    button.acbAssetAddress = SoundManager::MENU_SHEET;
    button.cueName = cue;
    return &button;
}

// Groups of daily quests

DailyQuestListCellViewInfo* GroupTile(ui::Parent grid, int number) {
    SceneObject& root = ui::Area(grid, fmt::format("Group{}", number)).object();
    auto& tile = root.Add<DailyQuestListCellViewInfo>();
    tile._bg = &root.Add<Image>();
    tile._icon = &ui::Picture(root, "Icon", {112, 112});
    tile._icon->color = Color(1);
    // The icon lies over the tile's button, so it must let the pointer through.
    tile._icon->hittable = false;
    Rect::Of(tile._icon->object())->AnchorAt({0, 1}, {0, 1}, {32, -36});
    tile._nameLabel = &ui::Text(root, "Name", "", {.weight = FontWeight::Bold});
    tile._nameLabel->autoSize = true;
    tile._nameLabel->maxSize = theme.heading;
    // The text starts at 168, which is 24 past the icon's right edge at 32 + 112. The bottom inset
    // is 380 - 148 = 232, which leaves a height of 380 - 36 - 232 = 112, the same as the icon
    // beside it.
    Rect::Of(tile._nameLabel->object())->Fill(168, 36, 28, tileSize.y - 148);
    auto& foot = parts::Shape(root, "Foot", theme.dim, 24);
    Rect::Of(foot.object())->Fill(0, 252, 0, 0);
    tile._descriptionLabel = &ui::Text(foot, "Description", "");
    tile._descriptionLabel->autoSize = true;
    tile._descriptionLabel->maxSize = theme.body;
    Rect::Of(tile._descriptionLabel->object())->Fill(28, 12, 28, 12);

    auto& time = parts::Pill(root, "Time", theme.dim, 200);
    // Pill returns the label, and the coloured shape is the label's parent. The view is therefore
    // added to the parent and the parent is what gets anchored; moving the label alone would leave
    // its background behind.
    tile._timeRemainingView = &time.object().Parent()->Add<TimeRemainingView>();
    tile._timeRemainingView->_label = &time;
    Rect::Of(*time.object().Parent())->AnchorAt({1, 1}, {1, 1}, {-24, -188});
    tile._campaignInfoLabel = &parts::Pill(root, "Campaign", theme.alert, 180);
    Rect::Of(*tile._campaignInfoLabel->object().Parent())->AnchorAt({0, 1}, {0, 1}, {24, -188});
    tile._button = Sounding(root.Add<CustomButton>(), decide);
    parts::ButtonCursor(*tile._button, 32);
    return &tile;
}

void GroupPage(SceneObject& root) {
    parts::SizedRoot(root, {1920, 840});
    auto& page = root.Add<DailyQuestListCellView>();
    // Three columns fit exactly: 3 * 560 + 2 * 36 = 1752, which is 1920 less 84 of padding on both
    // sides. Two rows need 2 * 380 + 36 = 796 of the 808 units inside the vertical padding, so a
    // page has room for six tiles.
    auto& grid = ui::Grid(root, "Groups", tileSize, {.spacing = 36, .padding = {84, 16}});
    for (int i = 0; i < DailyQuestList::DAILY_QUEST_INFO_COUNT; ++i)
        page._infos.push_back(GroupTile(grid, i));
}

// The side is 0 for the left edge and 1 for the right. It sets both anchor and pivot, so the
// arrow's outer edge lies 12 units inside that edge of the page: x is 12 for side 0 and -12 for
// side 1.
CustomButton* PageArrow(ui::Parent parent, const char* name, const char* sign, float side) {
    auto& button = ui::PushButton<CustomButton>(parent, name, sign, ui::ButtonKind::Plain, {60, 120});
    Rect::Of(button.object())->AnchorAt({side, 0.5f}, {side, 0.5f}, {side > 0 ? -12 : 12, 0});
    return Sounding(button, choose);
}

void GroupList(DailyQuestMenuScene& menu) {
    auto& page = ui::Area(menu, "Groups").object().Add<DailyQuestList>();
    menu._dailyQuestList = &page;
    auto& list = ui::List(page, "Pages", 0, true);
    // On a screen 1080 high, the list covers the units from 128 to 968 below the top. That leaves
    // 112 at the bottom, where the dots take the heights from 80 to 104.
    Rect::Of(list.object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -128}).size = {1920, 840};
    page._scroller = &list;
    // Must equal the list's width and the width of GroupPage's root, so that one step of the
    // carousel shows exactly one page.
    page._cellSize = 1920;
    page._cellTemplate = {"GroupPage", &GroupPage};
    page._carouselScroller = &list.object().Add<CarouselScroller>();
    page._carouselScroller->_autoScrollingEnabled = false;
    page._dotIndicator = &AuthoredTemplate::Find("UI/Common/DotIndicator")
                              ->Instantiate(page.object())
                              .GetRequired<DotIndicator>();
    Rect::Of(page._dotIndicator->object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 80}).size.y = 24;
    page._leftButton = PageArrow(page, "Left", "‹", 0);
    page._rightButton = PageArrow(page, "Right", "›", 1);
    auto& none = ui::Text(page, "None", "", {.color = theme.faint, .horizontal = Align::Middle});
    parts::Localised(none, table, "DAILY_QUEST_NONE");
    page._noneText = &none.object();
}

// The difficulties of a quest group

void DifficultyCell(SceneObject& root) {
    parts::SizedRoot(root, {600, 152});
    auto& cell = root.Add<DailyQuestDifficultyListCellView>();
    cell._buttonImage = &root.Add<Image>();
    cell._buttonImage->radius = theme.radius;
    // Both colours are the same on purpose of the layout: the chosen cell is marked by the frame
    // in _selectFlame, which is hidden at first, and not by its background.
    cell._normalColor = theme.raised;
    cell._selectColor = theme.raised;
    auto& name = ui::Text(root, "Name", "", {.size = theme.small, .color = theme.faint});
    parts::Localised(name, table, "DAILY_QUEST_DIFFICULITY_LABEL");
    Rect::Of(name.object())->Fill(36, 20, 36, 96);
    cell._difficultyStars = &parts::DifficultyStars(root, 48);
    // The stars end 180 from the right edge. The clear mark takes 140 + 28 = 168 there, so 12
    // units stay free between them.
    Rect::Of(cell._difficultyStars->object())->Fill(36, 60, 180, 24);
    auto& clear = parts::Pill(root, "Clear", theme.good, 140);
    parts::Localised(clear, table, "DAILY_QUEST_CLEAR_MARK");
    cell._clearImage = clear.object().Parent();
    Rect::Of(*cell._clearImage)->AnchorAt({1, 0.5f}, {1, 0.5f}, {-28, 0});
    auto& mask = parts::Shape(root, "Lock", Faded(theme.background, 0.82f), theme.radius);
    // The mask is kept as an object, so that switching it also switches the condition text inside
    // it.
    cell._mask = &mask.object();
    cell._maskLabel = &ui::Text(mask, "Condition", "", {.horizontal = Align::Middle});
    cell._maskLabel->autoSize = true;
    cell._maskLabel->maxSize = theme.body;
    // Place the text to the right of the stars.
    Rect::Of(cell._maskLabel->object())->Fill(216, 16, 16, 16);
    cell._cell_button = Sounding(root.Add<CustomButton>(), choose);
    cell._selectFlame = &parts::Shape(root, "Selected", theme.chosen, theme.radius, 5).object();
    cell._selectFlame->SetActive(false);
}

void ConditionsCell(SceneObject& root) {
    parts::SizedRoot(root, {1088, 72});
    auto& cell = root.Add<DailyQuestRewardListConditionsCellView>();
    // The list is told the cell's height through cellSize, apart from the root's own size, so the
    // two must be changed together. The same holds for the title cell with 56 and the reward row
    // with 160.
    cell.cellSize = 72;
    auto& row = ui::Row(root, "Row", {.spacing = 24, .padding = {16, 0}});
    cell._clearTitleLabel = &ui::Text(row, "Title", "", {.size = theme.small, .color = theme.faint});
    cell._clearLabel = &ui::Text(row, "Text", "", {.weight = FontWeight::Bold});
}

void RewardTitleCell(SceneObject& root) {
    parts::SizedRoot(root, {1088, 56});
    auto& cell = root.Add<DailyQuestRewardListTitleCellView>();
    cell.cellSize = 56;
    auto& row = ui::Row(root, "Row", {.padding = {16, 0}});
    cell._titleLabel = &parts::Heading(row);
    auto& campaign = parts::Pill(row, "Campaign", theme.alert, 160);
    parts::Localised(campaign, table, "DAILY_QUEST_REWARD_TWICE");
    cell._campaignInfo = campaign.object().Parent();
}

void RewardRow(SceneObject& root) {
    parts::SizedRoot(root, {1088, 160});
    auto& cell = root.Add<QuestRewardListCellView>();
    cell.cellSize = 160;
    auto& row = ui::Row(root, "Row", {.spacing = 24, .padding = {16, 0}});
    // Each icon has room above for a label that says what the reward is for. Here the headings say that, so
    // move the icons up.
    Rect::Of(row.object())->Fill(0, -40, 0, 8);
    // The icons are created once with the row and stored from left to right, so an index in
    // _iconList is also a position in the row.
    for (int i = 0; i < DailyQuestRewardList::VIEW_ICON_NUM; ++i)
        cell._iconList.push_back(&AuthoredTemplate::Find("UI/Common/QuestRewardIcon")
                                      ->Instantiate(row.object())
                                      .GetRequired<QuestRewardIcon>());
}

// The horizontal padding of 20 on both sides decides how wide a button in a card can be: 290 in
// the card of 330 and 430 in the card of 470.
LayoutGroup& Card(LayoutGroup& row, const char* name, float width) {
    auto& card = ui::Column(row, name, {.spacing = 8, .padding = {20, 16}, .stretch = true});
    auto& back = card.object().Add<Image>();
    back.color = theme.background;
    back.radius = theme.radius;
    ui::Sized(card, {width, -1});
    return card;
}

// The size both shapes the button and decides where the gamepad picture goes. Of the buttons made
// here, only the one that is 220 high passes the limit of 100; those of 64 keep the glyph where
// ButtonGlyph puts it.
CustomButton* ActionButton(LayoutGroup& parent, const char* name, const char* key, glm::vec2 size,
                           ui::ButtonKind kind = ui::ButtonKind::Plain) {
    auto& button = ui::PushButton<CustomButton>(parent, name, "", kind, size);
    parts::Localised(*button.object().GetInChildren<Label>(), table, key);
    auto& glyph = parts::ButtonGlyph(button);
    // On a tall button, the picture of the gamepad's button is above the text.
    if (size.y > 100) Rect::Of(glyph.object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -36});
    return Sounding(button, decide);
}

void TryCard(LayoutGroup& row, DailyQuestDifficultyDetails& details) {
    // The card stands in a frame of the same width because _remainingRoot points at the card
    // alone. When the card is hidden, the frame still holds its 330 units and the skip card and
    // the decide button stay where they are.
    auto& frame = ui::Row(row, "Tries", {.stretch = true});
    ui::Sized(frame, {330, -1});
    auto& card = Card(frame, "Card", 330);
    details._remainingRoot = &card.object();
    parts::Localised(ui::Text(card, "Caption", "", {.size = theme.small, .color = theme.faint}), table,
                     "DAILY_QUEST_REMAIN_LABEL");
    auto& line = ui::Row(card, "Count", {.spacing = 8});
    ui::Sized(line, {-1, 64});
    details._clearRemainingCountLabel =
        &ui::Text(line, "Left", "", {.size = theme.title, .weight = FontWeight::Bold});
    ui::Text(line, "Of", "/", {.color = theme.faint});
    details._clearMaxLabel = &ui::Text(line, "Most", "", {.color = theme.faint});
    ui::Spacer(line);
    details._clearRemainingResetTime =
        &ui::Text(line, "Reset", "", {.size = theme.tiny, .color = theme.faint});
    details._buybutton = ActionButton(card, "Buy", "DAILY_QUEST_BUTTON_BUY", {290, 64});
}

void SkipCard(LayoutGroup& row, DailyQuestDifficultyDetails& details) {
    auto& card = Card(row, "Skip", 470);
    details._skipTicketCount = parts::Holding(card, "Tickets", "スキップチケット");
    // A plain area and not a row, so that the number can be centred over the full width while the
    // count buttons share the same space.
    auto& count = ui::Area(card, "Count");
    ui::Sized(count, {-1, 72});
    auto& buttons = parts::AddCountChangeButtons(count, "Buttons", 96);
    details._skipCountButtons = &buttons;
    for (const auto& button :
         {buttons._addButton, buttons._subButton, buttons._maxButton, buttons._minButton})
        Sounding(*button, choose);
    details._skipCountLabel =
        &ui::Text(count, "Number", "", {.weight = FontWeight::Bold, .horizontal = Align::Middle});
    details._skipButton = ActionButton(card, "Button", "DAILY_QUEST_BUTTON_SKIP", {430, 64});
}

void DifficultyList(DailyQuestMenuScene& menu) {
    auto& page = parts::Page<DailyQuestDifficultyList>(menu, "Difficulties");
    menu._dailyQuestDifficultyList = &page;
    auto& columns = ui::Row(page, "Columns", {.spacing = 40, .padding = {64, 136, 64, 88}, .stretch = true});
    auto& list = ui::List(columns, "List", 16);
    ui::Sized(list, {600, -1});
    page._scrollView = &list.object().Add<ChoiceScrollView>();
    page._scrollView->scroller = &list;
    page._scrollView->_cellTemplate = {"Difficulty", &DifficultyCell};

    // On a screen 1920 wide, this column gets 1920 - 128 of padding - 600 - 40 = 1152, and its own
    // padding leaves 1088 inside. The reward cells are built with that width, so a change to these
    // numbers must be carried over to them.
    auto& panel =
        ui::Column(columns, "Details", {.spacing = 20, .padding = {32, 24}, .stretch = true, .grow = 1});
    auto& back = panel.object().Add<Image>();
    back.color = theme.surface;
    back.radius = theme.radius * 1.5f;
    auto& details = panel.object().Add<DailyQuestDifficultyDetails>();
    page._details = &details;
    auto& rewards = ui::List(panel, "Rewards", 0);
    // The rewards take the height that the actions leave. On a screen 1080 high, the panel is 1080
    // - 136 - 88 = 856; less 48 of padding, 20 of spacing and 220 for the actions, 568 remain.
    ui::Sized(rewards, {-1, 100}, 1);
    details._rewardList = &rewards.object().Add<DailyQuestRewardList>();
    // RewardRows looks for the RecyclingList on the component's own object, which is why the
    // reward list was added to the object of the list and not to one of its own.
    parts::RewardRows(*details._rewardList);
    auto& actions = ui::Row(panel, "Actions", {.spacing = 24, .stretch = true});
    ui::Sized(actions, {-1, 220});
    TryCard(actions, details);
    SkipCard(actions, details);
    details._decideButton =
        ActionButton(actions, "Decide", "DAILY_QUEST_BUTTON_DECIDE", {240, 220}, ui::ButtonKind::Main);
    // Replaces the fixed height given above, so that the button stretches with the cards, and lets
    // it take spare width. At 1088 units nothing is spare: 1088 - 330 - 470 - 2 * 24 = 240.
    ui::Sized(*details._decideButton, {240, -1}, 1);
    // The page needs its own back and tips buttons, as it covers those of the menu.
    page._backButton = &parts::MenuBackButton(page);
    page._tipsButton = &parts::MenuTipsButton(page);
}

}

// The text starts empty and the caller sets it. As it does not wrap, a long row of stars shrinks
// from the given size to fit the label's width instead of breaking into a second line.
Label& parts::DifficultyStars(ui::Parent parent, float size) {
    auto& stars = ui::Text(parent, "Stars", "", {.color = theme.warning});
    stars.wrap = false;
    stars.autoSize = true;
    stars.maxSize = size;
    return stars;
}

// The list must already have a RecyclingList on its object. Three of the cells are built by
// functions above, while the space cell is a shared template that has to be registered under its
// address by the time this runs.
void parts::RewardRows(DailyQuestRewardList& list) {
    list._scroller = list.object().Get<RecyclingList>();
    list._conditionsCellTemplate = {"Conditions", &ConditionsCell};
    list._titleCellTemplate = {"Title", &RewardTitleCell};
    list._rewardCellTemplate = {"Rewards", &RewardRow};
    list._spaceCellTemplate = AuthoredTemplate::Find("UI/Common/QuestRewardSpaceCell");
}

static const AuthoredScene dailyQuestMenu("Assets/Scenes/Menu/DailyQuestMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<DailyQuestMenuScene>(scene, "DailyQuestMenu");
    SceneObject& screen = menu.object();
    GroupList(menu);
    menu._backButton = &parts::MenuBackButton(screen);
    menu._tipsButton = &parts::MenuTipsButton(screen);
    DifficultyList(menu);
    MenuPage& difficulties = *menu._dailyQuestDifficultyList;
    // Read from the menu's fields, so the group list and both buttons must be built before this
    // point.
    difficulties._covered = {&menu._dailyQuestList->object(), &menu._backButton->object(),
                             &menu._tipsButton->object()};
    // The menu and the difficulties page share one area for their popups, which is added to the
    // screen after both layers.
    menu._popups = difficulties._popups = &ui::Area(screen, "Popups").object();
});
