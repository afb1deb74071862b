/*
 * Builds the screen on which a player picks a piece of equipment and upgrades it, and registers
 * the templates of its list cells and of its upgrade page. Lists refer to their cells by template
 * key, and the scene creates the page from its template in the same way. The helpers place the
 * widgets and store references in the fields of the menu, the page and the status panel. Several
 * blocks share one place on the screen, so those components have to switch between them. The menu
 * and the page use the same status panel and the same area for popups.
 */
#include "content/ui/EquipParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/equipment/EquipMenuSelectEquipBaseInfo.h"
#include "game/menus/equipment/upgrade/EquipUpgrade.h"
#include "game/menus/equipment/upgrade/EquipUpgradeLimitBreakMaterial.h"
#include "game/menus/equipment/upgrade/EquipUpgradeMenuScene.h"
#include "game/menus/equipment/upgrade/EquipUpgradeStatus.h"
#include "game/ui/Gauge.h"
#include "game/ui/SmallIcons.h"
#include "game/ui/SortFilterButtons.h"
#include "game/ui/StatusItemCells.h"
#include "game/ui/TipsButton.h"

using namespace solvane;

namespace {

// `lists_end` is a distance from the right edge of the screen: 64 + 600 + 40 = 704. PlaceEquips
// uses the same sum, so areas that end at `lists_end` line up with the lists.
constexpr float edge = parts::equip_margin, status_width = parts::equip_side,
                lists_end = edge + status_width + parts::equip_gap, button_height = 88, button_middle = 72;

// The lists

// Adds a dark mask for pieces that can't be chosen, and a frame for chosen pieces. The number on the frame is
// the piece's place in the order of choice.
void Marks(EquipUpgradeListCellView& cell) {
    // Call this after the cell's contents are added, because the mask only darkens what was added
    // before it. The frame comes after the mask and therefore stays bright on a masked cell.
    SceneObject& root = cell.object();
    cell._mask = &parts::Shape(root, "Mask", Faded(theme.background, 0.7f), theme.radius);
    auto& picked = parts::Shape(root, "Picked", theme.chosen, theme.radius, 6);
    cell._selectNumberIcon = &picked.object();
    // The radius of 24 is half of the 48 units set below, which turns the square into a circle. It
    // sits in the upper left corner of the frame.
    auto& disc = parts::Shape(picked, "Disc", theme.chosen, 24);
    Rect::Of(disc.object())->AnchorAt({0, 1}, {0, 1}, {0, 0}).size = {48, 48};
    cell._selectNumberLabel = &ui::Text(disc, "Number", "",
                                        {.size = theme.body,
                                         .color = theme.textOnLight,
                                         .weight = FontWeight::Bold,
                                         .horizontal = Align::Middle});
}

// This cell has two frames: the one from EquipMark for the chosen piece, and the numbered one from
// Marks. EquipMark goes first, so the mask covers its frame too. The cells from Material have no
// frame from EquipMark.
void Piece(SceneObject& root, bool is_memory) {
    auto& cell = parts::EquipCell<EquipUpgradeListCellView>(root, is_memory);
    parts::EquipMark(cell);
    Marks(cell);
}
// A piece of equipment that can be used up as material. The player can pick several.
void Material(SceneObject& root, bool is_memory) {
    Marks(parts::EquipCell<EquipUpgradeListCellView>(root, is_memory));
}

// These objects are constructed during static initialisation, and the lists below find them by
// key. A key here and the string passed to Souls, Memories or Equips must match exactly; the
// compiler can't check that.
const AuthoredTemplate upgradeCell("EquipUpgradeMenu/Cell", [](SceneObject& root) { Piece(root, false); }),
    memoryUpgradeCell("EquipUpgradeMenu/MemorySoulCell", [](SceneObject& root) { Piece(root, true); }),
    soulMaterial("EquipUpgradeMenu/Material", [](SceneObject& root) { Material(root, false); }),
    memoryMaterial("EquipUpgradeMenu/MemorySoulMaterial", [](SceneObject& root) { Material(root, true); }),
    soulCopy("EquipUpgradeMenu/Copy", [](SceneObject& root) {
        // This cell is built by hand instead of with EquipCell, because it is much smaller: four
        // of them take 4 × 264 = 1056 of the 1152 units between the lists' edges.
        auto& cell = root.Add<EquipUpgradeListCellView>();
        parts::EquipCellLook(cell, {264, 136});
        auto& row = ui::Row(root, "Row", {.spacing = 16, .padding = {16, 12}});
        // Only the icon, the level and the extra ability's level are set on this component. It
        // gets no name, rarity, stars or badges.
        cell._info = &row.object().Add<EquipMenuSelectEquipBaseInfo>();
        cell._info->_icon = &parts::Icon(row, "Icon", 108);
        auto& state = ui::Column(row, "State", {.spacing = 8, .stretch = true});
        // The level and the marks fill this height exactly: 40 + 8 + 48 = 96.
        ui::Sized(state, {96, 96}, 1);
        auto& level = ui::Row(state, "Level", {.spacing = 8});
        ui::Sized(level, {-1, 40});
        ui::Text(level, "Lv", "Lv", {.size = theme.tiny, .color = theme.faint});
        cell._info->_equipLevel = &ui::Text(level, "Value", "", {.weight = FontWeight::Bold});
        auto& marks = ui::Row(state, "Marks", {.spacing = 8});
        ui::Sized(marks, {-1, 48});
        cell._info->_equipExtraAbilityLevelIcon =
            &parts::EquipPart<ExtraAbilityLevelIcon>(marks, "UI/Common/ExtraAbilityLevelIcon");
        ui::Sized(*cell._info->_equipExtraAbilityLevelIcon, {40, 40});
        cell._equippedStyleIcon = &parts::EquipPart<EquippedStyleIcon>(marks, "UI/Common/EquippedStyleIcon");
        Marks(cell);
    });

// A text that says what to choose, beside the buttons that sort the list.
Label& Guide(ui::Parent parent) {
    auto& text = ui::Text(parent, "Guide", "", {.size = theme.small, .color = theme.faint});
    // The text ends 120 + 72 = 192 units below the upper edge, which leaves 24 units to the first
    // piece at 216.
    Rect::Of(text.object())->AnchorAt({0, 1}, {0, 1}, {edge, -120}).size = {456, 72};
    return text;
}

// A single column, because one row of 1100 units nearly fills the 1920 - 64 - 704 = 1152 that are
// available.
EquipUpgradeList& Souls(ui::Parent parent, const char* name, const char* cell) {
    auto& list = parts::Equips<EquipUpgradeCellData>(parent, name, cell, 1);
    list._wrapsAround = true;
    return list;
}
// Three cards take 3 × 356 = 1068 of the 1152 units, so a fourth would not fit.
EquipUpgradeList& Memories(ui::Parent parent, const char* cell) {
    return parts::Equips<EquipUpgradeCellData>(parent, "Memories", cell, 3, "MEMORYSOUL_EMPTY");
}

// Every row made here has the same place, so two of them with the same parent overlap unless one
// is hidden. At offset 72 and with a height of 88, a row reaches up to 160 at most and stays below
// the status panel, which ends 176 units above the lower edge.
LayoutGroup& RowBelowStatus(ui::Parent parent, const char* name) {
    auto& row = ui::Row(parent, name, {.spacing = 14});
    Rect::Of(row.object())->AnchorAt({1, 0}, {1, 0}, {-edge, button_middle}).size = {status_width,
                                                                                     button_height};
    return row;
}
LayoutGroup& RowBelowLists(ui::Parent parent, const char* name) {
    auto& row = ui::Row(parent, name, {.spacing = 24});
    // The width of 1920 - 64 - 704 = 1152 assumes a screen 1920 units wide.
    Rect::Of(row.object())->AnchorAt({0, 0}, {0, 0}, {edge, button_middle}).size = {1920 - edge - lists_end,
                                                                                    button_height};
    return row;
}
// The two widths and the spacing of 14 from RowBelowStatus fill the panel's width: 280 + 14 + 306
// = 600. If the spacing changes, change the 14 here as well.
constexpr float second_width = 280, first_width = status_width - 14 - second_width;

// The status panel

// Adds a heading with a level of extra abilities, and lines for the abilities that the equipment has at that
// level.
ExtraAbilityLevelIcon& AbilitiesAt(LayoutGroup& rows, const char* key, std::vector<Ref<Label>>& lines) {
    auto& title = ui::Row(rows, key, {.spacing = 16});
    ui::Sized(title, {-1, 48});
    auto& level = parts::EquipPart<ExtraAbilityLevelIcon>(title, "UI/Common/ExtraAbilityLevelIcon");
    ui::Sized(level, {44, 44});
    parts::EquipCaption(title, key, 44);
    // Replaces what the caller's vector held, so each call needs a vector of its own.
    lines = parts::AbilityLines(rows);
    return level;
}

void Progress(LayoutGroup& rows, EquipUpgradeStatus& status) {
    auto& exp = ui::Column(rows, "Exp", {.spacing = 6, .stretch = true});
    // The gauges, the spacing and the words add up to this height: 18 + 6 + 34 = 58.
    ui::Sized(exp, {-1, 58});
    status._expObject = &exp.object();
    auto& gauges = ui::Area(exp, "Gauges");
    ui::Sized(gauges, {-1, 18});
    // The order of this list decides which gauge lies on top: the second one is added later and
    // drawn over the first. Both fill the same area.
    for (auto gauge : {&status._getExpGauge, &status._currentExpGauge}) {
        *gauge = &parts::EquipPart<Gauge>(gauges, "UI/Common/Gauge");
        Rect::Of((*gauge)->object())->Fill();
    }
    status._getExpGauge->_image->color = theme.good;
    // The gauge of the current experience lies over the gauge of the experience after the upgrade. Make the
    // upper gauge's background transparent, so that the lower gauge stays visible.
    status._currentExpGauge->object().GetRequired<Image>().color = {0, 0, 0, 0};
    status._gaugeColor = theme.accent;
    status._fullGaugeColor = theme.warning;
    auto& words = ui::Row(exp, "Words", {.spacing = 12});
    ui::Sized(words, {-1, 34});
    // The caption takes the spare width and so pushes the value to the right end of the row.
    ui::Sized(parts::EquipCaption(words, "EQUIP_NEXT_LEVEL"), {-1, 34}, 1);
    status._expLabel = &ui::Text(words, "Value", "", {.size = theme.small, .horizontal = Align::End});
    ui::Sized(*status._expLabel, {200, 34});
}

// The distances of the status panel from the upper and the lower edge of the screen.
constexpr float status_top = 120, status_bottom = 176;

EquipUpgradeStatus& EquipStatus(ui::Parent screen) {
    // 784 is the height on a screen of 1080 units, 1080 - 120 - 176. It is only a starting value,
    // as the anchors below replace it.
    auto& panel = ui::Panel(screen, "Status", {status_width, 784});
    constexpr float top = status_top, bottom = status_bottom;
    // Replace the panel's fixed height by a height that depends on the screen.
    Rect& place = *Rect::Of(panel.object());
    place.anchorMin = {1, 0};
    place.anchorMax = {1, 1};
    place.pivot = {1, 0.5f};
    // With anchors at the lower and upper edge, `size.y` is added to the screen's height, and the
    // position moves the middle. At 1080 units, the height is 1080 - 296 = 784 and the middle is
    // at 540 + 28 = 568, so the panel reaches from 176 to 960, which is 120 below the upper edge.
    place.position = {-edge, (bottom - top) / 2};
    place.size.y = -top - bottom;
    panel.color = Faded(theme.surface, 0.92f);
    auto& status = panel.object().Add<EquipUpgradeStatus>();
    auto& none = ui::Text(panel, "Empty", "", {.color = theme.faint, .horizontal = Align::Middle});
    parts::Localised(none, "Menu", "EQUIP_EMPTY");
    status._emptyLabel = &none.object();
    auto& rows = ui::Column(panel, "Rows", {.spacing = 12, .padding = {24, 20}, .stretch = true});
    // The rows and the text for an empty panel lie in the same place. Each has its own reference,
    // so that one can be shown instead of the other.
    status._mainInfoObject = &rows.object();

    // The pair holds references, so `normal` and `memory` are the components themselves and not
    // copies, and their addresses may be stored.
    const auto [normal, memory] = parts::EquipHeads(rows);
    status._equipUpgradeStatusBaseInfo = &normal;
    status._equipUpgradeStatusMemorySoulBaseInfo = &memory;
    // Let the text shrink, because the level and its maximum must fit into one line.
    for (auto* info : {&normal, &memory}) {
        info->_equipLevel->wrap = false;
        info->_equipLevel->autoSize = true;
        info->_equipLevel->maxSize = theme.body;
        // Widens the 80 units that EquipHeads has set, as this panel leaves a little more room.
        ui::Sized(*info->_equipLevel, {84, 40});
    }
    Progress(rows, status);
    // The rows of values have margins of their own, which the negative padding cancels.
    auto& values = ui::Column(rows, "Values", {.spacing = 8, .padding = {-16, 0}, .stretch = true});
    // Not all blocks fit into the panel at once. One head, the experience, the values and the
    // abilities need 112 + 58 + 352 + 160, plus three gaps of 12 and a padding of 40, which makes
    // 758 of 784 units. The block "Change" with its 400 units has no room beside them. Add up the
    // heights again before you enlarge a block.
    ui::Sized(values, {-1, 352});
    status._parametersTop = &values.object();
    for (auto& value : status._parameterViews)
        value = &parts::EquipPart<CharacterUpgradeStatusItemCell>(values,
                                                                  "UI/Common/CharacterUpgradeStatusItemCell");
    // Must follow the loop, because the colour is read from the first cell that the loop has
    // created.
    status._upgradeColor = status._parameterViews.front()->_upgradeTextColor;

    auto& abilities = ui::Column(rows, "Abilities", {.spacing = 4, .stretch = true});
    ui::Sized(abilities, {-1, 160});
    status._extraAbilitiesInfoObject = &abilities.object();
    parts::EquipCaption(abilities, "EXTRA_ABILITY");
    status._extraAbiliryInfos = parts::AbilityLines(abilities);

    auto& change = ui::Column(rows, "Change", {.spacing = 8, .stretch = true});
    ui::Sized(change, {-1, 400});
    // This block compares two levels. Its lines are separate from those in `_extraAbiliryInfos`,
    // so both blocks can hold texts at the same time.
    status._extraAbilitiesTop = &change.object();
    status._extraAbilityCurrentLevelIcon =
        &AbilitiesAt(change, "EQUIP_EXABILITY_UPGRADE_BEFORE", status._extraAbiliryViews);
    status._extraAbilityNextLevelIcon =
        &AbilitiesAt(change, "EQUIP_EXABILITY_UPGRADE_AFTER", status._nextExtraAbiliryViews);
    return status;
}

// Adds the large picture beside the status. It is only visible if the menu was opened to show a kind of
// equipment, not to upgrade a piece.
void DisplayedKind(SceneObject& screen, EquipUpgradeMenuScene& menu) {
    // Used for both the picture and the panel with the icon, which therefore cover the same area.
    // Both start hidden and let pointers through.
    const auto fill = [&](Image& image) {
        image.hittable = false;
        // Keep the area's height fixed, also on tall screens. In a taller area, the picture would be enlarged
        // and its sides would be cut off.
        Rect& place = Rect::Of(image.object())->Fill(edge, 0, lists_end, 0);
        // Fill has stretched the area between the lower and upper edge. Moving the lower anchor
        // and the pivot to the top makes it hang from the upper edge, and only then is `size.y`
        // the real height, 1080 - 120 - 176 = 784. These lines must therefore come after Fill.
        place.anchorMin.y = place.pivot.y = 1;
        place.position.y = -status_top;
        place.size.y = 1080 - status_top - status_bottom;
        image.object().SetActive(false);
    };
    menu._displayPicture = &ui::Fill(screen, "Picture", Color(1));
    menu._displayPicture->radius = theme.radius;
    menu._displayPicture->fit = PictureFit::Cover;
    fill(*menu._displayPicture);
    // The size of zero doesn't matter, because `fill` sets the real one at the end.
    auto& back = ui::Panel(screen, "Soul", {0, 0});
    back.color = Faded(theme.surface, 0.92f);
    menu._displayIcon = &parts::Icon(back, "Icon", 384);
    // This icon shows no number, so the picture is in its middle, with the same margin on all sides.
    Rect::Of(menu._displayIcon->_thumbnail->object())->Fill(32, 32, 32, 32);
    fill(back);
}

// The page for upgrades and limit breaks of a piece of equipment

EquipUpgradeLimitBreakMaterial& LimitBreak(ui::Parent page) {
    auto& area = ui::Area(page, "LimitBreak");
    // The same area as the pieces of a list, so that this view can take a list's place.
    area.Fill(edge, 216, lists_end, 184);
    auto& view = area.object().Add<EquipUpgradeLimitBreakMaterial>();
    auto& none = ui::Text(area, "Max", "", {.color = theme.faint, .horizontal = Align::Middle});
    parts::Localised(none, "Menu", "EQUIP_RELEASE_NUM_LIMIT");
    // The text for a piece without further limit breaks and the rows of materials share the area,
    // and each can be hidden through its own reference.
    view._limitBreakMaxLabel = &none.object();
    auto& rows = ui::Column(area, "Materials", {.spacing = 16, .stretch = true});
    view._limitBreakMaterialView = &rows.object();
    parts::EquipCaption(rows, "EQUIP_RELEASE_NUM_MATERIAL", 40);
    // Three rows, a caption and the gaps need 3 × 148 + 40 + 3 × 16 = 532 units, and the area has
    // 1080 - 216 - 184 = 680. A fourth row would need 696 and would not fit.
    for (int i = 0; i < 3; ++i) {
        auto& row = ui::Row(rows, "Material", {.spacing = 28, .padding = {24, 10}});
        // The icon of 128 units and twice the padding of 10 make up the 148.
        ui::Sized(row, {-1, 148});
        auto& back = row.object().Add<Image>();
        back.color = theme.raised;
        back.radius = theme.radius;
        auto& item = row.object().Add<EquipUpgradeLimitBreakMaterialItem>();
        item._icon = &parts::Icon(row, "Icon", 128);
        item._nameLabel = &parts::Line(row, "Name", 60, {.weight = FontWeight::Bold});
        // The name gets the width that is left over: 1152 - 48 of padding - 56 of spacing - 128 -
        // 320 = 600 units.
        ui::Sized(*item._nameLabel, {-1, 60}, 1);
        item._countLabel = &ui::Text(row, "Count", "", {.size = theme.heading, .horizontal = Align::End});
        ui::Sized(*item._countLabel, {320, 60});
        item._normalColor = theme.text;
        item._lackingColor = theme.danger;
        view._materialItems.push_back(&item);
    }
    return view;
}

void Money(ui::Parent page, EquipUpgrade& upgrade) {
    auto& row = RowBelowLists(page, "Money");
    // Creates the label at the moment of the call, so the order of the calls is the order in the
    // row: the amount now, the arrow, then the amount that is left.
    const auto value = [&](const char* name) {
        auto& text = ui::Text(row, name, "", {.size = theme.heading, .weight = FontWeight::Bold});
        // Keeps a long amount on one line, as the row is only as high as a button.
        text.wrap = false;
        return &text;
    };
    ui::Sized(parts::EquipCaption(row, "EQUIP_MONEY"), {-1, 48});
    upgrade._currentManeyLabel = value("Now");
    ui::Text(row, "Arrow", "→", {.color = theme.faint});
    upgrade._remainingMoneyLabel = value("Left");
    // The component receives both colours, so it can change the text's colour without access to
    // the theme.
    upgrade._normalColor = theme.text;
    upgrade._lackingColor = theme.danger;
}

const AuthoredTemplate upgradePage("EquipUpgradeMenu/EquipUpgrade", [](SceneObject& root) {
    root.Add<Rect>().Fill();
    root.Add<CanvasGroup>();
    root.Add<StateAnimation>().AddInOut(SlideSheet({-120, 0}));
    auto& page = root.Add<EquipUpgrade>();
    page._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
    // The page has its own buttons and guide, because the menu's are inside the area that the page
    // covers.
    page._backButton = &parts::MenuBackButton(root);
    page._tipsButton = &parts::MenuTipsButton(root);
    page._guideLabel = &Guide(root);
    page._sortFilterButtons = &parts::EquipOrder(root);
    // The four lists, the text "AbilityMax" and the view from LimitBreak occupy the same area.
    // They would overlap if several were visible, and nothing here hides any of them.
    page._materialSelectList = &Souls(root, "Materials", "EquipUpgradeMenu/Material");
    page._exAblitymaterialSelectList =
        &parts::Equips<EquipUpgradeCellData>(root, "Copies", "EquipUpgradeMenu/Copy", 4);
    page._memorySoulMaterialSelectList = &Memories(root, "EquipUpgradeMenu/MemorySoulMaterial");
    // Shares the cell template with the list above, so a change to that cell affects both lists.
    page._memorySoulCopySelectList = &Memories(root, "EquipUpgradeMenu/MemorySoulMaterial");
    auto& most = ui::Text(root, "AbilityMax", "", {.color = theme.faint, .horizontal = Align::Middle});
    parts::Localised(most, "Menu", "EQUIP_UPGRADE_LIMIT");
    Rect::Of(most.object())->Fill(edge, 216, lists_end, 184);
    page._levelMaxLabelObject = &most.object();
    page._equipUpgradeLimitBreakMaterial = &LimitBreak(root);
    Money(root, page);
    auto& buttons = RowBelowStatus(root, "Buttons");
    // Buttons with a null key get no text here. Their labels are stored as well, so that the page
    // can write the text that fits its state.
    page._stateChangeButton = &parts::EquipButton(buttons, nullptr, {second_width, button_height});
    page._stateChangeButtonLabel = page._stateChangeButton->object().GetInChildren<Label>();
    page._upgradeButton =
        &parts::EquipButton(buttons, nullptr, {first_width, button_height}, ui::ButtonKind::Main);
    page._upgradeButtonLabel = page._upgradeButton->object().GetInChildren<Label>();
    // The page starts hidden and has to be activated before it shows.
    root.SetActive(false);
});

const AuthoredScene upgradeMenu("Assets/Scenes/Menu/EquipUpgradeMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<EquipUpgradeMenuScene>(scene, "EquipUpgradeMenu");
    SceneObject& screen = menu.object();
    // Holds what the upgrade page covers. The status panel is a child of `screen` instead, so that
    // it isn't part of the covered area.
    SceneObject& top = ui::Area(screen, "Top").object();
    menu._backButton = &parts::MenuBackButton(top);
    menu._tipsButton = &parts::MenuTipsButton(top);
    SceneObject& select = ui::Area(top, "Select").object();
    menu._selectCanvas = &select;
    menu._top_label = &Guide(select);
    menu._sortFilterButtons = &parts::EquipOrder(select);
    menu._equipUpgradeList = &Souls(select, "Equips", "EquipUpgradeMenu/Cell");
    menu._equipUpgradeMemorySoulList = &Memories(select, "EquipUpgradeMenu/MemorySoulCell");

    // The three buttons need 340 + 430 + 300 + 2 × 24 = 1118 of the row's 1152 units.
    auto& others = RowBelowLists(select, "Others");
    menu._removeButton = &parts::EquipButton(others, "EQUIP_REMOVE_ALL", {340, button_height});
    menu._memorySoulButton = &parts::EquipButton(others, nullptr, {430, button_height});
    menu._galleryButton = &parts::EquipButton(others, "GALLERY_MENU_TITLE", {300, button_height});
    menu._memorySoulButtonLabel = menu._memorySoulButton->object().GetInChildren<Label>();
    // This row and "RemoveButtons" lie in the same place, one for upgrading and one for removing.
    // The menu keeps a reference to each, to show one instead of the other.
    auto& upgrades = RowBelowStatus(select, "Upgrades");
    menu._upgradeButtonList = &upgrades.object();
    menu._exAbilityUpgradeButton =
        &parts::EquipButton(upgrades, "EQUIP_EXTRA_ABILITY_UPGRADE", {second_width, button_height});
    menu._levelUpgradeButton =
        &parts::EquipButton(upgrades, "EQUIP_UPGRADE", {first_width, button_height}, ui::ButtonKind::Main);
    // Runs after the button is created, since the lists would otherwise get an empty reference.
    // Both lists share the one button.
    for (const auto& list : {menu._equipUpgradeList, menu._equipUpgradeMemorySoulList})
        list->_decideButton = menu._levelUpgradeButton;
    auto& removing = RowBelowStatus(select, "RemoveButtons");
    menu._removeButtonList = &removing.object();
    menu._removeCancelButton = &parts::EquipButton(removing, "CANCEL", {second_width, button_height});
    menu._removeDecideButton =
        &parts::EquipButton(removing, "EQUIP_REMOVE_ALL", {first_width, button_height}, ui::ButtonKind::Main);

    menu._equipUpgradeStatus = &EquipStatus(screen);
    DisplayedKind(screen, menu);
    // As wide as the two upgrade buttons together and in the same place, but a child of `top`, so
    // hiding `select` doesn't hide it.
    menu._maxUpgradeButton = &parts::EquipButton(top, nullptr, {status_width, button_height});
    Rect::Of(menu._maxUpgradeButton->object())->AnchorAt({1, 0}, {1, 0}, {-edge, button_middle});

    // Created after the status panel and the pictures, so that the page is drawn above them.
    menu._equipUpgrade = &parts::EquipPart<EquipUpgrade>(screen, "EquipUpgradeMenu/EquipUpgrade");
    menu._equipUpgrade->_covered = {&top};
    // The template can't know this panel, because it belongs to the scene. The page therefore gets
    // it here, and the menu and the page write to the same panel.
    menu._equipUpgrade->_equipUpgradeStatus = menu._equipUpgradeStatus;
    // Added last, so that popups appear above the page and the panel. The chained assignment gives
    // the menu and the page the same area.
    menu._popups = menu._equipUpgrade->_popups = &ui::Area(screen, "Popups").object();
});

}
