/*
 * Builds the quest list screen: tabs, a list of quests on the left and a panel with the details of
 * the chosen quest on the right. The templates for a quest's row and for a row of reward icons are
 * registered here too. The list chooses a quest as soon as it gets the focus, and its decide
 * button is the move button inside the panel. So the panel has to exist before the list is
 * connected to it.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/quest/QuestListInfoWindow.h"
#include "game/menus/quest/QuestListMenuScene.h"
#include "game/menus/quest/RewardItemScrollView.h"
#include "game/ui/CustomRichText.h"
#include "game/ui/TipsButton.h"

using namespace solvane;

namespace {

// The list and the panel are both placed from these values: the panel starts at 64 + 660 + 40 =
// 764 and has the same top and bottom margins as the quests.
constexpr float questWidth = 660, listTop = 216, listBottom = 112;

// A row with a small caption and a text. Returns the text.
Label& Fact(LayoutGroup& rows, const char* caption) {
    auto& row = ui::Row(rows, caption, {.spacing = 16});
    ui::Sized(row, {-1, 40});
    // The caption is used as it is, without a lookup in a text table, and its fixed width lines up
    // the texts of different rows.
    ui::Sized(ui::Text(row, "Caption", caption, {.size = theme.small, .color = theme.faint}), {110, 40});
    return parts::Line(row, "Text", 40, {});
}

RewardItemScrollView& QuestRewardList(LayoutGroup& rows) {
    auto& list = ui::List(rows, "Rewards");
    // The list takes the height that the other rows leave. The 210 is just enough for one reward
    // row of 200.
    ui::Sized(list, {-1, 210}, 1);
    auto& rewards = list.object().Add<RewardItemScrollView>();
    // The view and its scroller are components of one object. The view creates its rows from the
    // template, so the path has to match the registration further down.
    rewards.scroller = &list;
    rewards._cellTemplate = AuthoredTemplate::Find("QuestListMenu/RewardRow");
    return rewards;
}

QuestListInfoWindow& QuestDetails(ui::Parent screen) {
    auto& panel = ui::Panel(screen, "Details", {0, 0});
    Rect::Of(panel.object())->Fill(64 + questWidth + 40, listTop, 64, listBottom);
    auto& info = panel.object().Add<QuestListInfoWindow>();

    auto& rows = ui::Column(panel, "Quest", {.spacing = 12, .padding = {40, 32}, .stretch = true});
    // Holds everything about the quest as one object. The message for an empty list is added to
    // the panel itself, so hiding this content doesn't hide the message.
    info._quest_info_content = &rows.object();
    info._quest_name_text =
        &parts::Line(ui::Row(rows, "Head"), "Name", 56, {.size = theme.heading, .weight = FontWeight::Bold});
    ui::Sized(ui::Fill(rows, "Line", theme.line), {-1, 2});
    info._quest_period_text = &Fact(rows, "物語");
    info._quest_destination_text = &Fact(rows, "目的地");
    info._quest_info_text = &ui::Text(rows, "Info", "");
    // Starts the text at the top of its 96 units, so a short description isn't centred in the
    // space.
    info._quest_info_text->vertical = Align::Start;
    ui::Sized(*info._quest_info_text, {-1, 96});
    info._reward_item_text = &parts::Heading(ui::Row(rows, "RewardHead"));
    info._reward_item_scroll_view = &QuestRewardList(rows);
    auto& buttons = parts::Buttons(rows);
    info._move_button =
        &ui::PushButton<CustomButton>(buttons, "Move", "", ui::ButtonKind::Main, {480, theme.buttonHeight});
    info._move_button_text = info._move_button->object().GetInChildren<Label>();
    parts::ButtonGlyph(*info._move_button);

    info._non_quest_toast_text =
        &ui::Text(panel, "NoQuest", "", {.color = theme.faint, .horizontal = Align::Middle});
    info._non_quest_toast = &info._non_quest_toast_text->object();
    // Starts hidden, as the panel is built to show a quest.
    info._non_quest_toast->SetActive(false);
    return info;
}

// A mark at the right end of a quest's row.
Ref<SceneObject> RowMark(ui::Parent row, const char* text, Color color) {
    auto& label = parts::Pill(row, text, color, 100, 36);
    label.text = text;
    // The label's parent is the coloured pill. Switching that object hides the ground and the word
    // together.
    SceneObject& mark = *label.object().Parent();
    Rect::Of(mark)->AnchorAt({1, 0.5f}, {1, 0.5f}, {-24, 0});
    return &mark;
}

}

static const AuthoredTemplate questCell("QuestListMenu/Cell", [](SceneObject& root) {
    parts::SizedRoot(root, {questWidth, 96});
    auto& cell = root.Add<QuestListCell>();
    parts::Shape(root, "Off", theme.raised, theme.radius);
    cell._chosenMark = &parts::ChosenRow(root, "On").object();
    cell._quest_text = &ui::Text<CustomRichText>(root, "Name", "", {.weight = FontWeight::Bold});
    cell._quest_text->wrap = false;
    cell._quest_text->overflow = Overflow::Ellipsis;
    cell._quest_text->hittable = false;
    // The margin of 140 keeps the name clear of the marks, which take 100 + 24 = 124 from the
    // right edge.
    Rect::Of(cell._quest_text->object())->Fill(32, 0, 140, 0);
    cell._badge_image = RowMark(root, "NEW", theme.alert);
    // Both marks have the same place at the end of the row, so they overlap if the two are active
    // at once.
    cell._clear_badge_image = RowMark(root, "CLEAR", theme.good);
    // The fill is fully transparent and spans the row, so the press area is the whole row and not
    // just the name.
    auto& button = ui::Fill(root, "Button", {0, 0, 0, 0});
    cell._button = &button.object().Add<CustomButton>();
});

static const AuthoredTemplate questRewardRow("QuestListMenu/RewardRow", [](SceneObject& root) {
    parts::SizedRoot(root, {1000, 200});
    auto& cell = root.Add<RewardItemScrollViewCell>();
    auto& row = ui::Row(root, "Row", {.spacing = 24});
    const auto icon = AuthoredTemplate::Find("UI/Common/QuestRewardIcon");
    // The cell class sets the number of icons. They are stored in the order in which they stand in
    // the row, so an index counts from the left.
    for (size_t i = 0; i < RewardItemScrollViewCell::ICON_NUM; ++i)
        cell._item_icon_list.push_back(&icon->Instantiate(row.object()).GetRequired<QuestRewardIcon>());
});

static const AuthoredScene questListMenu("Assets/Scenes/Menu/QuestListMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<QuestListMenuScene>(scene, "QuestListMenu");
    SceneObject& screen = menu.object();
    menu._backButton = &parts::MenuBackButton(screen);
    menu._tipsButton = &parts::MenuTipsButton(screen);
    auto& tabs = ui::Area(screen, "Tabs").AnchorAt({0, 1}, {0, 1}, {64, -120});
    // The same measure as for other tab bars, here for three tabs: 3 * 292 - 12 = 864.
    tabs.size = {3 * 292 - 12, 72};
    menu._tab_bar = &parts::TabBar(tabs, "TabBar", 3);

    menu._list = &parts::Items<QuestListData>(screen, "Quests", "QuestListMenu/Cell");
    // Fill sets the margins above and below. The next lines replace the horizontal stretch with a
    // fixed position and width.
    Rect& room = Rect::Of(menu._list->object())->Fill(0, listTop - 10, 0, listBottom - 10);
    room.anchorMax.x = 0;
    room.pivot.x = 0;
    // Leave room for the cursor's frame.
    room.position.x = 54;
    // With 10 of padding on each side the quests still stand at 64 to 724, which leaves the
    // planned 40 before the panel.
    room.size.x = questWidth + 20;
    menu._list->_scroller->padding = 10;
    menu._info_window = &QuestDetails(screen);
    menu._list->_choosesOnFocus = true;
    menu._list->_decideButton = menu._info_window->_move_button;
});
