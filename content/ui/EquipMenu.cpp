/*
 * Builds the equipment menu, for single play and for co-op, with all that it is made of.
 * EquipMenuLook puts the scene together: a stage whose camera draws the character into a picture,
 * the column of equipment slots, the side panel with the chosen piece and the status, and two list
 * pages that start hidden. Slots, list cells and pages are templates found by name, so a name must
 * be the same where it is registered and where it is used. EquipSlots and EquipInfo are shared
 * with other menus. Positions are worked out from the widths below, which keeps the columns from
 * overlapping.
 */
#include "content/ui/EquipParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "engine/render/Light.h"
#include "game/menus/equipment/CurrentEquipList.h"
#include "game/menus/equipment/EquipMenuScene.h"
#include "game/menus/equipment/EquipMenuSelectEquipBaseInfo.h"
#include "game/menus/equipment/EquipMenuSelectEquipInfo.h"
#include "game/menus/equipment/EquipStatusList.h"
#include "game/multiplayer/menus/MultiCoopEquipMenuScene.h"
#include "game/platform/CameraComponents.h"
#include "game/platform/GameDefine.h"
#include "game/ui/SortFilterButtons.h"
#include "game/ui/StatusItemCells.h"
#include "game/ui/TipsButton.h"
#include "game/world/ModelStage.h"

using namespace solvane;

// The first two widths are shared with other equipment screens. `slots_width` also decides where
// the character's picture ends and where the right arrow stands, so those move when it changes.
static constexpr float margin = parts::equip_margin, side_width = parts::equip_side, slots_width = 600;

// Equipment slots

static CurrentEquipCell& SlotLook(SceneObject& root, glm::vec2 size) {
    parts::SizedRoot(root, size);
    auto& back = root.Add<Image>();
    back.color = theme.raised;
    back.radius = theme.radius;
    auto& cell = root.Add<CurrentEquipCell>();
    cell._button = &root.Add<CustomButton>();
    cell._emptyImage = &ui::Text(root, "Empty", "＋",
                                 {.size = theme.title, .color = theme.faint, .horizontal = Align::Middle})
                            .object();
    return cell;
}

// Adds a button that shows the details of the equipment in this cell.
static void InfoButton(CurrentEquipCell& cell) {
    // This must be called after the slot's other contents are made, so that the small button lies
    // above them and gets the presses in its corner.
    cell._infoButton = &ui::PushButton<CustomButton>(cell, "Info", "？", ui::ButtonKind::Plain, {56, 56});
    cell._infoButton->object().GetRequired<Image>().color = theme.line;
    Rect::Of(cell._infoButton->object())->AnchorAt({1, 1}, {1, 1}, {-10, -10});
}

static void NormalSlot(SceneObject& root, bool explains) {
    auto& cell = SlotLook(root, {slots_width, 108});
    auto& piece = ui::Row(root, "Piece", {.spacing = 20, .padding = {16, 8}});
    // The equipment's parts share one object, separate from the plus sign, so a slot can switch
    // between its filled and its empty state.
    cell._main = &piece.object().Add<EquipMenuSelectEquipBaseInfo>();
    cell._main->_icon = &parts::Icon(piece, "Icon", 88);
    parts::EquipWords(piece, *cell._main);
    parts::EquipBonuses(piece, *cell._main);
    if (explains) InfoButton(cell);
}

static void MemorySlot(SceneObject& root, bool explains) {
    // Two cards and the gap of 16 fill the width of the slots: (600 - 16) / 2 = 292. The gap has
    // to equal the spacing of the "Memories" row in EquipSlots.
    constexpr glm::vec2 size = {(slots_width - 16) / 2, 180};
    auto& cell = SlotLook(root, size);
    auto& piece = ui::Area(root, "Piece");
    cell._main = &piece.object().Add<EquipMenuSelectEquipBaseInfo>();
    parts::MemoryCard(piece, *cell._main, size);
    parts::EquipBonuses(piece, *cell._main);
    if (explains) InfoButton(cell);
}

// Four variants of a slot. The "Shown" ones have the button for details, and EquipSlots chooses
// between them by `explain`.
static const AuthoredTemplate slot("EquipMenu/Slot", [](SceneObject& root) { NormalSlot(root, false); }),
    memorySlot("EquipMenu/MemorySlot", [](SceneObject& root) { MemorySlot(root, false); }),
    shownSlot("EquipMenu/ShownSlot", [](SceneObject& root) { NormalSlot(root, true); }),
    shownMemorySlot("EquipMenu/ShownMemorySlot", [](SceneObject& root) { MemorySlot(root, true); });

CurrentEquipList& parts::EquipSlots(ui::Parent parent, bool explain, Ref<SceneObject>* memorySlots) {
    auto& rows = ui::Column(parent, "Slots", {.spacing = 10, .stretch = true});
    auto& slots = rows.object().Add<CurrentEquipList>();
    auto& memory = ui::Column(rows, "Memory", {.spacing = 10, .stretch = true});
    // The cards take 180 and the spacing 10, which leaves 36 of the 226 for the caption.
    ui::Sized(memory, {-1, 226});
    // Gives the caller the column with both the caption and the cards, so that it can hide them as
    // one. Null means that the caller doesn't need it.
    if (memorySlots) *memorySlots = &memory.object();
    EquipCaption(memory, "EQUIP_MEMORY_SOUL_LABEL");
    auto& memories = ui::Row(memory, "Memories", {.spacing = 16, .along = Align::Middle});
    ui::Sized(memories, {-1, 180});
    EquipCaption(rows, "EQUIP_NORMAL_SOUL_LABEL");
    // Normal slots come first in `_cells` although they stand below the memory cards on the
    // screen. The first memory slot therefore has the index EQUIP_NORMAL_MAX, and code that looks
    // up a slot by index depends on this order.
    for (int i = 0; i < GameDefine::EQUIP_NORMAL_MAX; ++i)
        slots._cells.push_back(
            &EquipPart<CurrentEquipCell>(rows, explain ? "EquipMenu/ShownSlot" : "EquipMenu/Slot"));
    for (int i = 0; i < GameDefine::EQUIP_MEMORYL_MAX; ++i)
        slots._cells.push_back(&EquipPart<CurrentEquipCell>(memories, explain ? "EquipMenu/ShownMemorySlot"
                                                                              : "EquipMenu/MemorySlot"));
    return slots;
}

// The panel with the character's status

static const AuthoredTemplate extraAbility("EquipMenu/ExtraAbility", [](SceneObject& root) {
    parts::SizedRoot(root, {side_width - 48, 44});
    auto& text = root.Add<CustomRichText>();
    ui::SetText(text, "", {.size = theme.small});
    // An ability stays on one line of fixed height. A text too long for it shrinks instead of
    // wrapping.
    text.wrap = false;
    text.autoSize = true;
    text.maxSize = theme.small;
    ui::Sized(text, {-1, 44});
});

static EquipStatusList& Statuses(LayoutGroup& side) {
    auto& rows = ui::Column(side, "Status", {.spacing = 12, .padding = {20, 20}, .stretch = true});
    // The panel grows with its rows, so no height is given for it.
    rows.fitHeight = true;
    auto& back = rows.object().Add<Image>();
    back.color = Faded(theme.surface, 0.92f);
    back.radius = theme.radius;
    auto& status = rows.object().Add<EquipStatusList>();

    auto& name = ui::Row(rows, "Name", {.spacing = 16, .padding = {16, 0}});
    ui::Sized(name, {-1, 60});
    status._charaNameObject = &name.object();
    status._styleIcon = &ui::Picture(name, "Type", {48, 48});
    status._styleIcon->color = Color(1);
    status._charaNameLabel =
        &parts::Line(name, "Text", 50, {.size = theme.heading, .weight = FontWeight::Bold});

    // The values and the extra abilities lie in the same area of fixed height, one over the other.
    // They are stored as two canvases so that one can be shown in place of the other, and the
    // panel keeps its height when that happens.
    auto& views = ui::Area(rows, "Views");
    ui::Sized(views, {-1, 372});
    auto& values = ui::Column(views, "Values", {.spacing = 12, .stretch = true});
    status._statusCanvas = &values.object();
    // `value` is a reference to the array's element, so the assignment fills the component's array
    // with the new cells.
    for (auto& value : status._statuses)
        value = &parts::EquipPart<CharacterUpgradeStatusItemCell>(values,
                                                                  "UI/Common/CharacterUpgradeStatusItemCell");
    auto& abilities = ui::Area(views, "Abilities");
    status._extraAbilityCanvas = &abilities.object();
    status._equipExtraAbilityList = &ui::Scroll(abilities, "List");
    // Stores the template itself and creates no rows, because the number of abilities depends on
    // the equipment.
    status._equipExtraAbilityTemplate = AuthoredTemplate::Find("EquipMenu/ExtraAbility");
    auto& none = ui::Text(abilities, "Empty", "", {.color = theme.faint, .horizontal = Align::Middle});
    parts::Localised(none, "Menu", "EQUIP_EMPTY");
    status._emptyLabel = &none.object();
    return status;
}

// Adds the panel for the chosen piece of equipment. `table` and `none_key` name the localised text
// for when nothing is chosen. That text and the rows overlap in the panel, so they are stored
// separately and are meant to be shown one at a time.
EquipMenuSelectEquipInfo& parts::EquipInfo(LayoutGroup& side, const char* table, const char* none_key) {
    auto& panel = ui::Panel(side, "Selected", {side_width, 0});
    ui::Sized(panel, {-1, 316});
    panel.color = Faded(theme.surface, 0.92f);
    auto& info = panel.object().Add<EquipMenuSelectEquipInfo>();
    auto& none = ui::Text(panel, "Empty", "", {.color = theme.faint, .horizontal = Align::Middle});
    parts::Localised(none, table, none_key);
    info._emptyLabel = &none.object();
    auto& rows = ui::Column(panel, "Rows", {.spacing = 8, .padding = {24, 20}, .stretch = true});
    info._mainCanvas = &rows.object();
    // Two heads are made in advance, one for normal equipment and one for memories, and the
    // component gets both. The ability lines below serve either kind.
    const auto [normal, memory] = parts::EquipHeads(rows);
    info._normalEquipBaseInfo = &normal;
    info._memoryEquipBaseInfo = &memory;
    parts::EquipCaption(rows, "EXTRA_ABILITY", 32);
    info._extraAbilityDescLabels = parts::AbilityLines(rows);
    return info;
}

// The lists

static const AuthoredTemplate listCell("EquipMenu/ListCell", [](SceneObject& root) {
    parts::EquipMark(parts::EquipCell<EquipListCellView>(root, false));
});
static const AuthoredTemplate memoryCell("EquipMenu/MemorySoulCell", [](SceneObject& root) {
    parts::EquipMark(parts::EquipCell<EquipListCellView>(root, true, false));
});

// The parts that both kinds of list page share. `cell` names the template of the list's cells, and
// `T` needs the fields set here. Callers may add to the returned page.
template <class T> static T& ListPage(SceneObject& root, const char* cell, int columns) {
    root.Add<Rect>().Fill();
    root.Add<CanvasGroup>();
    // The page slides in from 120 to the left of its place.
    root.Add<StateAnimation>().AddInOut(SlideSheet({-120, 0}));
    auto& page = root.Add<T>();
    page._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
    page._backButton = &parts::MenuBackButton(root);
    page._tipsButton = &parts::MenuTipsButton(root);
    page._sortFilterButtons = &parts::EquipOrder(root);
    page._list = &parts::Equips<EquipListCellData>(root, "Equips", cell, columns);
    page._list->_choosesOnFocus = true;
    // `side` is both the anchor and the pivot, so 0 measures `x` from the left edge and 1 from the
    // right. That is why buttons on the right have a negative `x`.
    const auto button = [&](const char* key, glm::vec2 size, float side, float x, ui::ButtonKind kind) {
        auto& made = parts::EquipButton(root, key, size, kind);
        Rect::Of(made.object())->AnchorAt({side, 0}, {side, 0}, {x, 72});
        return &made;
    };
    page._removeButton = button("EQUIP_REMOVE", {280, 88}, 0, margin, ui::ButtonKind::Plain);
    page._okButton = button("EQUIP_DECIDE", {340, 88}, 1, -margin, ui::ButtonKind::Main);
    // Stands to the left of the decide button: that button's width of 340 plus a gap of 16 makes
    // 356.
    page._cancelButton = button("CANCEL", {244, 88}, 1, -margin - 356, ui::ButtonKind::Plain);
    // The list gets the same button as the page, so this line must come after `_okButton` is set.
    page._list->_decideButton = page._okButton;
    // The page starts inactive and stays out of sight until the menu opens it.
    root.SetActive(false);
    return page;
}

static const AuthoredTemplate equipList("EquipMenu/EquipListTop", [](SceneObject& root) {
    ListPage<EquipList>(root, "EquipMenu/ListCell", 1);
});
static const AuthoredTemplate memorySoulList("EquipMenu/EquipMemorySoulListTop", [](SceneObject& root) {
    auto& page = ListPage<EquipMemorySoulList>(root, "EquipMenu/MemorySoulCell", 3);
    page._galleryButton = &parts::EquipButton(root, "GALLERY_MENU_TITLE", {280, 88});
    // Follows the remove button, which is 280 wide, after a gap of 16.
    Rect::Of(page._galleryButton->object())->AnchorAt({0, 0}, {0, 0}, {margin + 296, 72});
});
// The co-op page uses the same component and cells but has no gallery button.
static const AuthoredTemplate coopSoulList("EquipMenu/CoopMemorySoulListTop", [](SceneObject& root) {
    ListPage<EquipMemorySoulList>(root, "EquipMenu/MemorySoulCell", 3);
});

// The menu's scenes

// The stage on which the character stands. It is far away from everything else, so that no other camera shows
// it.
static void Stage(Scene& scene, EquipMenuScene& menu, ui::Parent top) {
    SceneObject& stage = scene.Add("Stage");
    stage.transform.SetLocalPosition({0, -700, 0});
    auto& stand = stage.AddChild("Stand");
    // The turn is 8 degrees short of a half turn, so the character stands slightly at an angle.
    stand.transform.SetLocalRotation(FromDegrees({0, 172, 0}));
    menu._model = &stand.Add<ModelStage>();
    auto& view = stage.AddChild("Camera");
    view.transform.SetLocalPosition({0, 0.98f, -5});
    auto& camera = view.Add<Camera>();
    // The camera draws this layer alone, and the light below takes the same mask, so the light is
    // limited to what this camera shows.
    camera.layers = Layers::Mask({"MenuLighting"});
    camera.fieldOfView = 27;
    // The stand is 5 away from the camera, so 20 is ample for the character.
    camera.farPlane = 20;
    // A transparent background lets the menu's own background show around the character.
    camera.background = {0, 0, 0, 0};
    auto& light = stage.AddChild("Light");
    light.transform.SetLocalPosition({0.6f, 2.4f, 1.6f});
    auto& glow = light.Add<Light>();
    glow.layers = camera.layers;
    glow.range = 6;
    glow.color = ParseColor("#9FC4FF");
    glow.intensity = 2;
    auto& picture = ui::Fill(top, "Member", Color(1));
    // The picture is large and would otherwise take presses meant for what lies under it.
    picture.hittable = false;
    // The right inset covers the margin, the side panel and the slots. Of the remaining 80, 40 is
    // the gap between those two columns, and 40 keeps the picture away from the slots.
    Rect::Of(picture.object())->Fill(0, 0, margin + side_width + slots_width + 80, 0);
    picture.object().Add<CameraPicture>().main_camera = &camera;
}

// `Menu` must offer the fields of EquipMenuScene, as Stage takes it as one. `memory_souls` names
// the template for the page of memories, which is where the two scenes differ in their looks.
template <class Menu> static void EquipMenuLook(Scene& scene, const char* memory_souls) {
    auto& menu = parts::MenuScreen<Menu>(scene, "EquipMenu");
    SceneObject& screen = menu.object();
    // Gathers what an open list page covers. The side column is outside it, so the chosen piece
    // and the status can stay visible beside the list.
    SceneObject& top = ui::Area(screen, "Top").object();
    Stage(scene, menu, top);
    menu._backButton = &parts::MenuBackButton(top);
    menu._tipsButton = &parts::MenuTipsButton(top);
    menu._currentEquipList = &parts::EquipSlots(top);
    Rect::Of(menu._currentEquipList->object())
        ->AnchorAt({1, 1}, {1, 1}, {-margin - side_width - 40, -120})
        .size = {slots_width, 880};
    const auto arrow = [&](const char* name, const char* text, float side, float x) {
        auto& button = ui::PushButton<CustomButton>(top, name, text, ui::ButtonKind::Plain, {80, 120});
        Rect::Of(button.object())->AnchorAt({side, 0.5f}, {side, 0.5f}, {x, 0});
        parts::ButtonGlyph(button);
        return &button;
    };
    menu._styleChangeLeftButton = arrow("Previous", "◀", 0, margin);
    // The right arrow stands 32 to the left of the slots: the offset passes the margin, the side
    // panel, the gap of 40 and the slots themselves.
    menu._styleChangeRightButton = arrow("Next", "▶", 1, -margin - side_width - slots_width - 40 - 32);
    const auto button = [&](const char* key, float width, float x) {
        auto& made = parts::EquipButton(top, key, {width, 88});
        Rect::Of(made.object())->AnchorAt({1, 0}, {1, 0}, {x, 72});
        return &made;
    };
    // This button takes off all equipment at once, so it is farther away from its neighbour than other
    // buttons.
    menu._resetButton = button("EQUIP_RESET", 268, -margin - 332);
    menu._recommendButton = button("EQUIP_RECOMMEND", 300, -margin);
    menu._upgradeButton = &parts::EquipButton(top, "EQUIP_UPGRADE_SELECT_MENU_TITLE", {side_width, 88});
    // Sits one row higher: 72 for the lower row's offset, 88 for its height and a gap of 16 make
    // 176.
    Rect::Of(menu._upgradeButton->object())->AnchorAt({1, 0}, {1, 0}, {-margin, 176});

    auto& side = ui::Column(screen, "Side", {.spacing = 16, .stretch = true});
    Rect::Of(side.object())->AnchorAt({1, 1}, {1, 1}, {-margin, -120}).size = {side_width, 800};
    auto& tabs = ui::Area(side, "Tabs");
    ui::Sized(tabs, {-1, 72});
    menu._tab = &parts::TabBar(tabs, "TabBar", 2, {292, 72});
    menu._selectEquipInfo = &parts::EquipInfo(side);
    menu._equipStatusList = &Statuses(side);

    // The pages are added after the top area and the side column, so they lie above both.
    menu._equipListView = &parts::EquipPart<EquipList>(screen, "EquipMenu/EquipListTop");
    menu._equipMemorySoulListView = &parts::EquipPart<EquipMemorySoulList>(screen, memory_souls);
    // The tabs belong to the side column and not to `top`, so they have to be listed as well. The
    // pages work on these objects when they open and close.
    for (const auto& list : {menu._equipListView, menu._equipMemorySoulListView})
        list->_covered = {&top, &tabs.object()};
    // Made after the pages so that pop-ups lie above an open list. The pages can get the pointer
    // only now, hence the second loop.
    menu._popups = &ui::Area(screen, "Popups").object();
    for (const auto& list : {menu._equipListView, menu._equipMemorySoulListView})
        list->_popups = menu._popups;
}

static const AuthoredScene equipMenu("Assets/Scenes/Menu/EquipMenu", [](Scene& scene) {
    EquipMenuLook<EquipMenuScene>(scene, "EquipMenu/EquipMemorySoulListTop");
});
static const AuthoredScene coopEquipMenu("Assets/Scenes/Menu/MultiplayEquipMenu", [](Scene& scene) {
    EquipMenuLook<MultiCoopEquipMenuScene>(scene, "EquipMenu/CoopMemorySoulListTop");
});
