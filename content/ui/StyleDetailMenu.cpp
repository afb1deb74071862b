/*
 * Builds the screen that shows the details of one style: the figure on the left, two cards in the
 * middle and the skill list on the right. The helpers create the widgets and store their pointers
 * in the menu component or its nested parts. Positions are fixed numbers that depend on each
 * other, so moving or resizing a card also affects its neighbours. The skill list creates its
 * cells from the template registered here.
 */
#include "content/ui/GrowthParts.h"
#include "content/ui/StyleParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/styles/StyleDetailMenuScene.h"
#include "game/menus/styles/StyleDetailSkillScrollView.h"
#include "game/menus/styles/StylePreview.h"
#include "game/menus/styles/StyleUpgradeStatusAddItemCellCanvas.h"
#include "game/menus/styles/StyleUpgradeWidgets.h"

using namespace solvane;

static const AuthoredTemplate skillCell("StyleDetailMenu/Skill", [](SceneObject& root) {
    parts::SizedRoot(root, {560, 88});
    // The width is left open so that the list can stretch the cell, while the height stays at 88.
    ui::Sized(root.GetRequired<Rect>(), {-1, 88});
    auto& cell = root.Add<StyleDetailSkillScrollViewCell>();
    auto& back = root.Add<Image>();
    back.color = theme.raised;
    back.radius = theme.radius;
    cell._info_button = &root.Add<CustomButton>();
    auto& row = ui::Row(root, "Row", {.spacing = 20, .padding = {16, 8}});
    cell._skill_icon = &ui::Picture(row, "Icon", {64, 64});
    cell._skill_name_label = &parts::Line(row, "Name", 56, {.weight = FontWeight::Bold});
    cell._skill_level_num_label =
        &ui::Text(row, "Level", "", {.size = theme.small, .color = theme.warning, .horizontal = Align::End});
    auto& lock = ui::Text(row, "Lock", "", {.size = theme.small, .color = theme.faint});
    parts::Localised(lock, "Menu", "UNLEARNED");
    // The object is stored rather than the label, so the whole text can be switched on and off.
    cell._lock = &lock.object();
});

namespace {

// Adds a panel, `left` and `top` units away from the screen's upper left corner. Returns the column for the
// panel's contents.
LayoutGroup& Card(ui::Parent screen, const char* name, float left, float top, glm::vec2 size) {
    auto& card = ui::Panel(screen, name, size);
    // The vertical axis points up, so a distance from the top becomes a negative position.
    Rect::Of(card.object())->AnchorAt({0, 1}, {0, 1}, {left, -top});
    return ui::Column(card, "Rows", {.spacing = 8, .padding = {24, 18}, .stretch = true});
}

// Adds a row with a localised name and returns the row, so that the caller can append the value
// after the name. `key` is both the object's name and the key of the "Menu" text.
LayoutGroup& Named(LayoutGroup& rows, const char* key) {
    auto& row = ui::Row(rows, key, {.spacing = 16});
    ui::Sized(row, {-1, 48});
    auto& name = parts::Line(row, "Name", 44, {.size = theme.small, .color = theme.faint});
    parts::Localised(name, "Menu", key);
    return row;
}

Label& Number(LayoutGroup& rows, const char* key) {
    return ui::Text(Named(rows, key), "Number", "",
                    {.size = theme.subheading, .weight = FontWeight::Bold, .horizontal = Align::End});
}

void Upgrades(StyleDetailMenuScene& menu, LayoutGroup& rows) {
    auto& info = menu._upgrade_info;
    info._level_num_label = &Number(rows, "LV_SHORT");
    info._potential_num_label = &Number(rows, "POTENTIAL");
    info._stars = &parts::AwakeningStars(Named(rows, "AWAKENING_STAGE"), 36);
    auto& button = ui::PushButton<CustomButton>(rows, "Max", "", ui::ButtonKind::Plain, {-1, 72});
    info._button_on_image = &parts::Shape(button, "On", theme.chosen, theme.radius);
    // The button is created without a text. This label is added after the "On" shape so that the
    // shape doesn't cover it.
    info._max_upgrade_label =
        &ui::Text(button, "Text", "", {.weight = FontWeight::Bold, .horizontal = Align::Middle});
    parts::Localised(*info._max_upgrade_label, "Menu", "MAX_STYLE_UPGRADE");
    info._max_upgrade_button = &button;
}

void Skills(StyleDetailMenuScene& menu, SceneObject& screen) {
    auto& scroll = ui::Scroll(screen, "Skills");
    // The left inset follows from the cards: they start at 688 and are 560 wide, and a gap of 24
    // gives 1272.
    Rect::Of(scroll.object())->Fill(1272, 120, 64, 64);
    auto& skills = scroll.object().Add<StyleDetailSkillScrollView>();
    skills._cellTemplate = AuthoredTemplate::Find("StyleDetailMenu/Skill");
    // The groups appear in the order in which they are added, skills above abilities.
    skills._skill_cell_root = &parts::SkillGroup(scroll, "SKILL");
    skills._ability_cell_root = &parts::SkillGroup(scroll, "ABILITY");
    menu._skill_scroll_view = &skills;
}

}

static const AuthoredScene styleDetailMenu("Assets/Scenes/Menu/StyleDetailMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<StyleDetailMenuScene>(scene, "StyleDetailMenu");
    SceneObject& screen = menu.object();
    parts::StyleBackdrop(parts::Behind(menu));
    auto& figure = ui::Area(screen, "Style").AnchorAt({0, 0}, {0, 0}, {0, 0});
    // Raising the upper anchor makes the area as tall as the screen, and the height of 0 below
    // then means no difference from it. The width of 680 ends 8 units before the cards.
    figure.anchorMax = {0, 1};
    figure.size = {680, 0};
    menu._preview = &parts::StyleFigure(scene, 1, figure, 20, -0.28f);
    menu._backButton = &parts::MenuBackButton(screen);

    // The order has to match the pointers that StyleNames returns.
    std::tie(menu._rarity_image, menu._style_name_label, menu._character_name_label) =
        parts::StyleNames(screen, 560);
    Upgrades(menu, Card(screen, "Upgrades", 688, 120, {560, 280}));
    // The first card ends at 120 + 280 = 400, and a gap of 16 puts this one at 416.
    auto& rows = Card(screen, "Status", 688, 416, {560, 582});
    rows.spacing = 2;
    menu._status_panel = &parts::StyleStatus(rows, 37);
    Skills(menu, screen);
    // Added last so that popups lie over the rest of the screen.
    menu._popups = &ui::Area(screen, "Popups").object();
});
