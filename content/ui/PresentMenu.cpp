/*
 * Builds the cell for one present and the menu screen that lists such cells, and hands the created
 * widgets to the components that drive them. The screen finds the cell template by its registered
 * path, so the two strings have to stay equal. Tabs and a notice sit above the list, paging and
 * the button for collecting everything below it. The menu and its list hold references to the same
 * two paging buttons.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/rewards/PresentMenuScene.h"

using namespace solvane;

static const AuthoredTemplate presentCell("PresentMenu/Cell", [](SceneObject& root) {
    parts::SizedRoot(root, {1400, 148});
    auto& cell = root.Add<PresentBoxScrollCellView>();
    parts::Shape(root, "Back", theme.raised, theme.radius);
    // The padding of 10 above and below leaves 148 - 20 = 128, exactly the icon's size.
    auto& row = ui::Row(root, "Row", {.spacing = 28, .padding = {24, 10}});
    cell._item_icon = &parts::Icon(row, "Icon", 128);
    auto& words = ui::Column(row, "Words", {.spacing = 4, .stretch = true});
    ui::Sized(words, {-1, 96}, 1);
    cell._item_name_label = &parts::Line(words, "Name", 46, {.weight = FontWeight::Bold});
    cell._explanation_label = &parts::Line(words, "From", 36, {.size = theme.small, .color = theme.faint});
    auto& date = ui::Column(row, "Date", {.spacing = 4, .stretch = true});
    ui::Sized(date, {280, 80});
    cell._date_limit_label = &parts::Line(date, "Caption", 34, {.size = theme.small, .color = theme.faint});
    cell._date_label = &parts::Line(date, "Time", 40, {.size = theme.small});
    auto& button = ui::PushButton<CustomButton>(row, "Gain", "", ui::ButtonKind::Main, {240, 80});
    cell._button = &button;
    // Read after PushButton has coloured the button, so the cell keeps the colour that the Main
    // kind starts with.
    cell._gain_color = button.object().GetRequired<Image>().color;
    cell._gain_label = button.object().GetInChildren<Label>();
    parts::Localised(*cell._gain_label, "PresentMenu", "GAIN");
});

static const AuthoredScene presentMenu("Assets/Scenes/Menu/PresentMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<PresentMenuScene>(scene, "PresentMenu");
    SceneObject& screen = menu.object();
    menu._backButton = &parts::MenuBackButton(screen);
    auto& tabs = ui::Area(screen, "Tabs").AnchorAt({0, 1}, {0, 1}, {64, -120});
    // Two steps of 292 less one gap of 12 give 572. The number of tabs appears here and in the
    // TabBar call, so change both together.
    tabs.size = {2 * 292 - 12, 72};
    menu._common_tab_bar = &parts::TabBar(tabs, "TabBar", 2);
    menu._coution_label = &ui::Text(screen, "Notice", "", {.size = theme.small, .color = theme.faint});
    Rect::Of(menu._coution_label->object())->AnchorAt({0, 1}, {0, 1}, {680, -120}).size = {1000, 72};

    menu._list = &parts::Items<PresentData>(screen, "Presents", "PresentMenu/Cell");
    Rect::Of(menu._list->object())->Fill(64, 216, 64, 208);
    menu.noneCellText = menu._list->_empty->Get<Label>();

    // The pivot is in the middle of the button, so x is its centre: 104 puts the 80 wide button at
    // 64 to 144, in line with the list's left edge. The page label then takes 164 to 444 and the
    // next arrow 464 to 544, with gaps of 20.
    const auto arrow = [&](const char* name, const char* text, float x) {
        auto& button = ui::PushButton<CustomButton>(screen, name, text, ui::ButtonKind::Plain, {80, 80});
        Rect::Of(button.object())->AnchorAt({0, 0}, {0.5f, 0}, {x, 96});
        return &button;
    };
    menu._previous_button = arrow("Previous", "◀", 104);
    menu._page_label = &ui::Text(screen, "Page", "", {.horizontal = Align::Middle});
    Rect::Of(menu._page_label->object())->AnchorAt({0, 0}, {0.5f, 0}, {304, 96}).size = {280, 80};
    menu._next_button = arrow("Next", "▶", 504);
    menu._list->_previousPage = menu._previous_button;
    menu._list->_nextPage = menu._next_button;
    auto& all = ui::PushButton<CustomButton>(screen, "All", "", ui::ButtonKind::Main, {420, 88});
    parts::Localised(*all.object().GetInChildren<Label>(), "PresentMenu", "ALL_GAIN");
    Rect::Of(all.object())->AnchorAt({1, 0}, {1, 0}, {-64, 92});
    menu._all_gain_button = &all;
    menu._popups = &ui::Area(screen, "Popups").object();
});
