/*
 * Builds the sub menu, a panel at the right edge of the screen that slides in over a darkened
 * background. From top to bottom it holds the player's status, a grid of buttons four columns wide
 * and a close button. Buttons that lead to a state of the menu are stored in `_stateButtons` under
 * that state, and others in fields of their own. The builders share the HomeSubMenu object:
 * Entries adds its buttons to the menu's grid, so the grid must be set up and stored there first.
 */
#include "game/menus/home/HomeSubMenu.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/input/PageCursor.h"
#include "game/menus/home/PlayerStatus.h"
#include "game/ui/CounterWidgets.h"
#include "game/ui/SubMenuGrid.h"

using namespace solvane;

namespace {

constexpr glm::vec2 cellSize = {244, 150}, spacing = {20, 20};
constexpr int subMenuColumns = 4;
// The last column has no gap after it, so one spacing is taken off: 4 * (244 + 20) - 20 = 1036.
// With a margin of 44 on both sides, the panel is 1124 wide.
constexpr float gridWidth = subMenuColumns * (cellSize.x + spacing.x) - spacing.x, panelMargin = 44;

// Creates a button in the grid and records its cell. The grid's current number of cells gives the
// new button's place, so the order of the calls decides the layout.
template <class Button = CustomButton> Button* Entry(HomeSubMenu& menu, const parts::SignLook& look) {
    SubMenuGrid& grid = *menu._homeSubMenuGrid;
    auto& button = parts::SignButton<Button>(grid, look, cellSize);
    // Read before the new cell is added, so the first button gets 0. The sixth gets 5, which is
    // row 5 / 4 = 1 and column 5 % 4 = 1.
    const int place = int(grid.cells.size());
    // `true` is `fillRow`: if a row has hidden entries, entries of the next row move up into that row.
    grid.cells.push_back({Rect::Of(button.object()), place / subMenuColumns, place % subMenuColumns, true});
    // Decided at compile time, so the line is dropped for other button types, which get no badges
    // here.
    if constexpr (std::same_as<Button, BadgeButton>) button._badges = parts::CornerBadges(button);
    return &button;
}

PlayerStatus& Status(ui::Parent rows) {
    auto& head = ui::Row(rows, "Status", {.spacing = 24});
    ui::Sized(head, {-1, 92});
    auto& status = head.object().Add<PlayerStatus>();
    auto& rank = ui::Area(head, "Rank");
    ui::Sized(rank, {-1, 92}, 1);
    auto& word = ui::Text(rank, "Word", "RANK",
                          {.size = theme.tiny, .color = theme.faint, .weight = FontWeight::Bold});
    Rect::Of(word.object())->AnchorAt({0, 1}, {0, 1}, {0, -22}).size = {90, 34};
    status._userRankLabel = &ui::Text(rank, "Number", "", {.size = theme.title, .weight = FontWeight::Bold});
    Rect::Of(status._userRankLabel->object())->AnchorAt({0, 1}, {0, 1}, {84, 2}).size = {180, 74};
    auto& gauge = ui::Gauge(rank, "Gauge", {260, 10}, theme.warning);
    status._userRankGauge = &gauge;
    // The gauge's image is the inner bar. Its parent is placed instead, so that the whole gauge
    // moves.
    Rect::Of(*gauge.object().Parent())->AnchorAt({0, 0}, {0, 0}, {0, 8});
    auto& purse = AuthoredTemplate::Find("UI/Common/MoneyAndGemInfo")->Instantiate(head.object());
    status._moneyAndGemInfo = &purse.GetRequired<MoneyAndGemInfo>();
    ui::Sized(*status._moneyAndGemInfo, {696, 64});
    return status;
}

// The calls fill the grid row by row, so moving a line moves its button on the screen. The 14
// entries take up four rows, with two in the last one.
void Entries(HomeSubMenu& menu) {
    using enum HomeSubMenu::StateEvent;
    auto& states = menu._stateButtons;
    states[Inventory] = Entry(menu, {"Menu", "PERSONAL_EFFECTS", "袋", "#F0B429"});
    states[Profile] = Entry(menu, {"Menu", "PROFILE", "名", "#3D6FC7"});
    menu._galleryButton = Entry<BadgeButton>(menu, {"Menu", "GALLERY_MENU_TITLE", "絵", "#D96BFF"});
    // The button is stored twice: the field keeps its type with the badges, and the map ties it to
    // the state.
    states[Gallery] = menu._galleryButton;
    states[AugmentedReality] = Entry(menu, {"Menu", "AUGMENTED_REALITY", "写", "#2E9BB5"});
    menu._friendButton = Entry<BadgeButton>(menu, {"Menu", "FRIEND", "友", "#4CC38A"});
    states[Friend] = menu._friendButton;
    menu._achievementButton = Entry(menu, {"Menu", "ACHIEVEMENT", "賞", "#B5862E"});
    states[Option] = Entry(menu, {"Menu", "OPTION", "設", "#6B7A9C"});
    states[DataAndAccountLink] = Entry(menu, {"Menu", "DATA_LINK", "連", "#6B7A9C"});
    menu._officialSiteButton = Entry(menu, {"Menu", "OFFICIAL_SITE", "公", "#3D6FC7"});
    menu._variousSnsButton = Entry(menu, {nullptr, "X", "＠", "#3A4663"});
    menu._youTubeButton = Entry(menu, {nullptr, "YouTube", "▶", "#E5566D"});
    states[UserGuide] = Entry(menu, {"Menu", "USER_GUIDE", "？", "#2C8A6B"});
    states[SerialCode] = Entry(menu, {"Menu", "SERIAL_CODE", "券", "#8C5BD9"});
    menu._titleButton = Entry(menu, {"Menu", "TO_TITLE", "戻", "#3A4663"});
}

}

static const AuthoredTemplate subMenu("Home/SubMenu", [](SceneObject& root) {
    root.Add<Rect>().Fill();
    auto& menu = root.Add<HomeSubMenu>();
    // Extend the dark background beyond the phone's safe area, up to the edges of the screen.
    Rect::Of(ui::Fill(root, "Outside", theme.dim).object())->Fill(-400, -400, -400, -400);
    auto& panel = ui::Panel(parts::MenuArea(root), "Panel", {gridWidth + 2 * panelMargin, 0});
    panel.radius = 0;
    Rect& place = *Rect::Of(panel.object());
    place.AnchorAt({1, 0.5f}, {1, 0.5f}, {0, 0});
    // The panel was created with a height of 0. Spreading the anchors from 0 to 1 stretches it
    // over the full height of the menu area.
    place.anchorMin.y = 0;
    place.anchorMax.y = 1;
    // Extend the panel's colour to the edge of the screen.
    Rect::Of(ui::Fill(panel, "Edge", theme.surface).object())
        ->Fill(gridWidth + 2 * panelMargin, -400, -400, -400);
    menu._topDisplay = &panel.object().Add<CanvasGroup>();
    // The slide moves the panel only. The dark background is a child of the root and stays in
    // place.
    panel.object().Add<StateAnimation>().AddInOut(SlideSheet({480, 0}));
    menu._animationPlayer = &panel.object().Add<UISimpleAnimationPlayer>();

    // The lower padding leaves room for the key guide.
    auto& rows = ui::Column(panel, "Rows",
                            {.spacing = 24, .padding = {panelMargin, 24, panelMargin, 84}, .stretch = true});
    menu._playerStatus = &Status(rows);
    // The button for the gem shop is part of the money display, not of the grid. It exists only
    // after Status has run.
    menu._stateButtons[HomeSubMenu::GemShop] = menu._playerStatus->_moneyAndGemInfo->GetButton();
    ui::Sized(ui::Fill(rows, "Line", theme.line), {-1, 2});
    auto& grid = ui::Area(rows, "Grid").object().Add<SubMenuGrid>();
    Rect::Of(grid.object())->size.x = gridWidth;
    // Room for four rows: 4 * (150 + 20) = 680. A fifth row of entries would need a larger number.
    ui::Sized(grid, {gridWidth, 4 * (cellSize.y + spacing.y)}, 1);
    grid.cellSize = cellSize;
    grid.spaceing = spacing;
    grid.columnMaxCount = subMenuColumns;
    // Must be set before Entries runs, because Entry takes the grid from the menu.
    menu._homeSubMenuGrid = &grid;
    Entries(menu);
    root.Add<PageCursor>().WrapAround(&grid.object(), PageCursor::WrapAxis::Both);
    menu._closeButton = &ui::PushButton<CustomButton>(parts::Buttons(rows), "Close", "");
    parts::Localised(*menu._closeButton->object().GetInChildren<Label>(), "Menu", "CLOSE");
    menu._closeButton->acbAssetAddress = "Sound/menu";
    menu._closeButton->cueName = "se_sys_menu_close";
    parts::ButtonGlyph(*menu._closeButton);

    // Created after the panel, so that popups placed here lie over it.
    menu._popupRoot = &ui::Area(root, "Popups").object();
    root.SetActive(false);
});
