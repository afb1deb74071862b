/*
 * Builds the mission menu with two lists, one for missions and one for events, and the cell
 * template of each. The cells get pointers to their labels, images and buttons, and many of the
 * texts start empty so that the cell code can fill them. The two lists share one place on the
 * screen, as do the tab bar and the event header, so the menu should show only one of each pair at
 * a time. The time limit and the reward title are not built here but created from the shared
 * templates.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/rewards/MissionMenuScene.h"
#include "game/ui/TimeLimitInfo.h"
#include "game/ui/TitleIcon.h"

using namespace solvane;

namespace {

// Three icons with gaps of 12 take 3 * 120 + 2 * 12 = 384, which fits the room of 440 in Rewards.
// A fourth would need 516.
constexpr int icons = 3;
constexpr float iconSize = 120;

// The shared template is 320 wide. It is narrowed here to the 220 that the side column of a
// mission has.
TimeLimitInfo& TimeLeft(ui::Parent parent) {
    auto& time = AuthoredTemplate::Find("UI/Common/TimeLimit")->Instantiate(parent.object);
    ui::Sized(time.GetRequired<TimeLimitInfo>(), {220, 48});
    return time.GetRequired<TimeLimitInfo>();
}

// A dot in the upper right corner, which shows that a reward can be received.
Image& WaitMark(ui::Parent parent) {
    auto& mark = ui::Picture(parent, "Mark", {28, 28});
    mark.color = theme.alert;
    mark.radius = 14;
    mark.hittable = false;
    // The middle of the dot is 8 inside the corner. With a radius of 14, it sticks out by 6 at the
    // top and on the right.
    Rect::Of(mark.object())->AnchorAt({1, 1}, {0.5f, 0.5f}, {-8, -8});
    return mark;
}

// Fills one area with two kinds of reward, a row of item icons and a title. They lie over each
// other, so a cell that shows one has to hide the other.
void Rewards(MissionListScrollViewCell& cell, LayoutGroup& row) {
    auto& room = ui::Area(row, "Rewards");
    ui::Sized(room, {440, iconSize});
    auto& list = ui::Row(room, "Icons", {.spacing = 12, .along = Align::End});
    for (int i = 0; i < icons; ++i)
        cell.item_icon_list.push_back(&parts::Icon(list, fmt::format("Icon{}", i), iconSize));
    cell.title_icon =
        &AuthoredTemplate::Find("UI/Common/TitleIcon")->Instantiate(room.object()).GetRequired<TitleIcon>();
    // The title has a button of its own, which would otherwise react inside the list.
    cell.title_icon->_button->SetEnabled(false);
    Rect::Of(cell.title_icon->object())->Fill(0, 12, 0, 12);
    cell.check_image = &parts::Sign(room, "#4CC38A", "済", 56);
    Rect::Of(cell.check_image->object())->AnchorAt({1, 1}, {0.5f, 0.5f}, {-8, -8});
}

}

static const AuthoredTemplate missionCell("MissionMenu/Cell", [](SceneObject& root) {
    parts::SizedRoot(root, {1700, 156});
    auto& cell = root.Add<MissionListScrollViewCell>();
    parts::Shape(root, "Back", theme.raised, theme.radius);
    auto& row = ui::Row(root, "Row", {.spacing = 32, .padding = {28, 12}});
    auto& words = ui::Column(row, "Words", {.spacing = 12, .stretch = true});
    // The words take what the fixed parts leave: 1700 - 56 for the padding - 96 for three gaps -
    // 220 - 440 - 240 = 648.
    ui::Sized(words, {-1, 108}, 1);
    cell.mission_text = &parts::Line(words, "Name", 48, {.weight = FontWeight::Bold});
    auto& progress = ui::Row(words, "Progress", {.spacing = 20});
    ui::Sized(progress, {-1, 40});
    cell.progress_bar_image = &ui::Gauge(progress, "Bar", {420, 14});
    cell._open_color = theme.accent;
    cell._clear_color = theme.good;
    cell.progress_text = &parts::Line(progress, "Count", 40, {.size = theme.small, .color = theme.faint});

    auto& side = ui::Column(row, "Side", {.spacing = 8, .along = Align::Middle});
    ui::Sized(side, {220, 124});
    cell.time_limit_info = &TimeLeft(side);
    cell.chase_button = &ui::PushButton<CustomButton>(side, "Chase", "", ui::ButtonKind::Quiet, {220, 64});
    // The button is made without a caption. Its label is kept so that the cell can write the text
    // later.
    cell.chase_button_label = cell.chase_button->object().GetInChildren<Label>();

    Rewards(cell, row);
    auto& button = ui::PushButton<CustomButton>(row, "Receive", "", ui::ButtonKind::Main, {240, 80});
    cell._button = &button;
    cell.select_button_label = button.object().GetInChildren<Label>();
    parts::ButtonCursor(button, theme.radius + 8);
    cell.badge_image = &WaitMark(button);
});

static const AuthoredTemplate missionEventCell("MissionMenu/EventCell", [](SceneObject& root) {
    parts::SizedRoot(root, {1700, 184});
    auto& cell = root.Add<EventMissionListScrollViewCell>();
    root.Add<Image>().color = theme.raised;
    root.GetRequired<Image>().radius = theme.radius;
    auto& row = ui::Row(root, "Row", {.spacing = 36, .padding = {12, 12}});
    auto& banner = ui::Picture(row, "Banner", {480, 160});
    banner.color = Color(1);
    banner.radius = theme.radius;
    banner.hittable = false;
    cell.eventBanner = &banner;
    auto& words = ui::Column(row, "Words", {.spacing = 12, .stretch = true});
    ui::Sized(words, {-1, 108}, 1);
    cell.title_text = &parts::Line(words, "Name", 56, {.size = theme.heading, .weight = FontWeight::Bold});
    cell.period_text = &parts::Line(words, "Period", 40, {.size = theme.small, .color = theme.faint});
    cell.clear_image = &parts::Sign(row, "#4CC38A", "済", 72);
    cell.time_limit_info = &TimeLeft(row);
    cell.badge_image = &WaitMark(root);
    // Replaces the place that WaitMark has set. Here the dot lies fully inside the corner, 16 from
    // both edges.
    Rect::Of(cell.badge_image->object())->AnchorAt({1, 1}, {1, 1}, {-16, -16});
    // The button is on the root, so the whole row reacts to a tap. A mission cell has separate
    // buttons for its actions instead.
    cell._button = &root.Add<CustomButton>();
});

static const AuthoredScene missionMenu("Assets/Scenes/Menu/MissionMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<MissionMenuScene>(scene, "MissionMenu");
    SceneObject& screen = menu.object();
    menu._backButton = &parts::MenuBackButton(screen);
    auto& tabs = ui::Area(screen, "Tabs").AnchorAt({0, 1}, {0, 1}, {64, -120});
    // Four tabs with a step of 292, less the gap of 12 after the last one, give 1156.
    tabs.size = {4 * 292 - 12, 72};
    menu.tab_bar = &parts::TabBar(tabs, "TabBar", 4);
    auto& event = ui::Row(screen, "Event", {.spacing = 40});
    Rect& above = Rect::Of(event.object())->AnchorAt({0, 1}, {0.5f, 1}, {0, -120});
    // Now the header stretches with the screen, so the width of -128 means 128 less than the
    // parent, or 64 on each side.
    above.anchorMax.x = 1;
    above.size = {-128, 72};
    menu.event_name = &parts::Line(event, "Name", 72, {.size = theme.heading, .weight = FontWeight::Bold});
    menu.period = &ui::Text(event, "Period", "", {.color = theme.faint, .horizontal = Align::End});
    ui::Sized(*menu.period, {560, 72});

    menu.mission_list = &parts::Items<MissionListScrollItemData>(screen, "Missions", "MissionMenu/Cell");
    menu.event_mission_list =
        &parts::Items<EventMissionListScrollItemData>(screen, "Events", "MissionMenu/EventCell");
    // Both lists are handled through their common base class, which keeps their places the same.
    for (ItemListBase* list : {static_cast<ItemListBase*>(menu.mission_list.Get()),
                               static_cast<ItemListBase*>(menu.event_mission_list.Get())}) {
        // Leave room for the cursor's frame.
        Rect::Of(list->object())->Fill(54, 206, 54, 190);
        // Together with the margin of 54, this puts the rows at 64, in line with the tabs and the
        // header.
        list->_scroller->padding = 10;
    }
    // Each list has its own text for the case that it has no entries.
    parts::Localised(*menu.mission_list->_empty->Get<Label>(), "MissionMenu", "NONE");
    parts::Localised(*menu.event_mission_list->_empty->Get<Label>(), "MissionMenu", "NONE_EVENT");

    auto& all =
        ui::PushButton<CustomButton>(screen, "All", "すべて受け取る", ui::ButtonKind::Main, {420, 88});
    Rect::Of(all.object())->AnchorAt({1, 0}, {1, 0}, {-64, 92});
    parts::ButtonGlyph(all);
    menu.mission_menu_button = &all;
    menu._popups = &ui::Area(screen, "Popups").object();
});
