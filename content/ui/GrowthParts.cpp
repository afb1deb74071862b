/*
 * Builds pieces of the menus that upgrade characters: the money line, the needed items, the stars,
 * the status rows, the name plate and the skill groups. The functions lay out rows and labels
 * under the parent they receive. Where a game component drives the piece, it is attached to the
 * layout object and gets pointers to its labels, and colours where it needs them. The labels for
 * numbers start empty, so the component has to write them later.
 */
#include "content/ui/GrowthParts.h"
#include "content/ui/Widgets.h"
#include "game/menus/styles/StyleUpgradeStatusAddItemCellCanvas.h"
#include "game/menus/styles/StyleUpgradeWidgets.h"
#include "game/platform/GameDefine.h"

namespace solvane::parts {

static Label& Arrow(ui::Parent parent) {
    return ui::Text(parent, "Arrow", "▶", {.size = theme.small, .color = theme.faint});
}

StyleUpgradeMoneyChangeList& MoneyLine(ui::Parent parent) {
    auto& row = ui::Row(parent, "Money", {.spacing = 16});
    ui::Sized(row, {-1, 48});
    auto& money = row.object().Add<StyleUpgradeMoneyChangeList>();
    Localised(Line(row, "Name", 40, {.size = theme.small, .color = theme.faint}), "ItemName",
              "ITEM_NAME_12000001");
    money._currentMoneyLabel = &ui::Text(row, "Now", "", {.weight = FontWeight::Bold});
    Arrow(row);
    money._consumeMoneyLabel = &ui::Text(row, "Left", "", {.weight = FontWeight::Bold});
    money._defaultNeedCoinColor = theme.text;
    money._remainCoinClor = theme.good;
    money._notEnoughtNeedCoinColor = theme.danger;
    return money;
}

// Template for one needed item, run on the root of a new cell. With an icon of 120 the root is 160
// by 164, which leaves 20 on either side of the icon and 44 below it for the numbers.
static void NeededItem(SceneObject& root) {
    constexpr float size = 120;
    SizedRoot(root, {size + 40, size + 44});
    ui::Sized(*Rect::Of(root), {size + 40, size + 44});
    auto& needed = root.Add<StyleUpgradeItemIcon>();
    needed._itemIcon = &Icon(root, "Icon", size);
    Rect::Of(needed._itemIcon->object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, 0});
    auto& numbers = ui::Row(root, "Numbers", {.spacing = 6, .along = Align::Middle});
    // The numbers start 124 from the top, 4 below the icon, and get the remaining 40 of the 164.
    Rect::Of(numbers.object())->Fill(0, size + 4, 0, 0);
    needed._currentItemCountLabel = &ui::Text(numbers, "Held", "", {.weight = FontWeight::Bold});
    ui::Text(numbers, "Of", "/", {.size = theme.small, .color = theme.faint});
    needed._needItemCountLabel = &ui::Text(numbers, "Needed", "", {.size = theme.small});
    needed._defaultColor = theme.text;
    needed._notEnoughColor = theme.danger;
}

StyleUpgradeItemIcons& NeededItems(ui::Parent parent) {
    auto& row = ui::Row(parent, "Items", {.spacing = 24, .along = Align::Middle});
    // Must match the height of the NeededItem template, 120 + 44.
    ui::Sized(row, {-1, 164});
    auto& items = row.object().Add<StyleUpgradeItemIcons>();
    items._itemIconTemplate = {"Item", &NeededItem};
    // This label is a sibling of the row, not one of its children, so it takes no place among the
    // items.
    items._sourcesLabel = &Line(parent, "Sources", 36,
                                {.size = theme.small, .color = theme.warning, .horizontal = Align::Middle});
    items._sourcesLabel->autoSize = true;
    return items;
}

StyleUpgradeCapUnlockCell& AwakeningStars(ui::Parent parent, float size) {
    auto& row = ui::Row(parent, "Stars", {.spacing = 4});
    auto& stars = row.object().Add<StyleUpgradeCapUnlockCell>();
    for (int i = 0; i < GameDefine::LIMIT_BREAK_MAX; ++i)
        stars._stars.push_back(&ui::Text(row, "Star", "★", {.size = size}));
    stars._onColor = theme.warning;
    stars._offColor = theme.line;
    return stars;
}

StyleUpgradeStatusAddItemCellCanvas& StyleStatus(LayoutGroup& rows, float height) {
    // The component sits on the object of `rows` itself, so the heading and the cells become
    // direct children of the caller's list.
    auto& status = rows.object().Add<StyleUpgradeStatusAddItemCellCanvas>();
    auto& heading = ui::Row(rows, "Heading", {.padding = {16, 0}, .along = Align::End});
    ui::Sized(heading, {-1, height});
    Localised(ui::Text(heading, "Meaning", "", {.size = theme.tiny, .color = theme.faint}), "Menu",
              "STATUS_REVISION_HEADING");
    for (int i = 0; i < 13; ++i) {
        auto& cell = AuthoredTemplate::Find("UI/Common/StatusAddItemCell")->Instantiate(rows.object());
        ui::Sized(cell.GetRequired<Rect>(), {-1, height});
        // The index in `_cells` follows the order of the rows on the screen.
        status._cells.push_back(&cell.GetRequired<StatusAddItemCell>());
    }
    return status;
}

std::tuple<Image*, Label*, Label*> StyleNames(ui::Parent screen, float width) {
    auto& plate = ui::Panel(screen, "Name", {width, 132});
    Rect::Of(plate.object())->AnchorAt({0, 0}, {0, 0}, {64, 82});
    plate.color = Faded(theme.background, 0.82f);
    // The plate's height of 132 less the padding of 14 above and below leaves 104, enough for 40 +
    // 4 + 56 = 100.
    auto& names = ui::Column(plate, "Rows", {.spacing = 4, .padding = {24, 14}, .stretch = true});
    auto& first = ui::Row(names, "First", {.spacing = 16});
    ui::Sized(first, {-1, 40});
    auto& rarity = ui::Picture(first, "Rarity", {78, 36});
    rarity.color = Color(1);
    auto& style = Line(first, "Style", 40, {.color = theme.faint});
    auto& character = Line(names, "Character", 56, {.size = theme.heading, .weight = FontWeight::Bold});
    // Callers unpack this by position. Both labels have the same type, so swapping them would
    // still compile.
    return {&rarity, &style, &character};
}

SceneObject& SkillGroup(const ScrollView& list, const char* key) {
    auto& group = ui::Column(*list.content, key, {.spacing = 12, .stretch = true, .fit = true});
    // `key` is both the object's name and the key of the heading in the Menu table.
    Localised(ui::Text(group, "Heading", "", {.weight = FontWeight::Bold}), "Menu", key);
    return group.object();
}

}
