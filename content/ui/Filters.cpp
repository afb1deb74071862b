/*
 * Builds the pop-ups that filter and sort lists, and the cells that their lists show. Both pop-ups
 * get their frame, list and buttons from ListPopupLook and then name their own cell templates by
 * address. The cells for filters and for sorting hold a template for their toggles, and both kinds
 * of toggle are built by ToggleItemLook.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/core/SoundManager.h"
#include "game/ui/FilterPopup.h"
#include "game/ui/SortPopup.h"

using namespace solvane;

// A check box with a text. The player can tap the text, too.
static void ToggleItemLook(SceneObject& root) {
    root.Add<Rect>().size = {285, 48};
    auto& item = root.Add<ToggleItem>();
    // This fill is transparent but covers the whole item. It carries the toggle, so a tap beside
    // the box counts as well.
    auto& area = ui::Fill(root, "Container", {0, 0, 0, 0});
    item._container = &area.object();
    auto& box = ui::Picture(area, "Box", {40, 40});
    Rect::Of(box.object())->AnchorAt({0, 0.5f}, {0, 0.5f}, {10, 0});
    box.color = theme.line;
    box.radius = 10;
    auto& mark = ui::Picture(box, "Mark", {26, 26});
    mark.color = theme.chosen;
    mark.radius = 6;
    item._toggle = &area.object().Add<CustomToggle>();
    item._toggle->mark = &mark.object();
    item._toggle->target = &box;
    auto& row = ui::Row(area, "Row", {.spacing = 12});
    // The row starts after the box: an offset of 10, the box's 40 and a gap of 8 make 58.
    Rect::Of(row.object())->Fill(58, 0, 0, 0);
    item._image = &ui::Picture(row, "Image", {58, 58});
    item._image->color = Color(1);
    item._label = &ui::Text(row, "Text", "");
    // The label stays on one line and shrinks to fit, but never grows beyond the body size.
    item._label->autoSize = true;
    item._label->maxSize = theme.body;
    item._label->wrap = false;
    ui::Sized(*item._label, {-1, 48}, 1);
    // Presses pass through these pictures to the area that has the toggle. The `&*` turns the
    // stored reference into a plain pointer, so that the list has a single type.
    for (Image* part : {&box, &mark, &*item._image})
        part->hittable = false;
    item.cursorParent = &parts::CursorFrame(root, 14);
    // The negative insets let the frame reach 8 above and 8 below the item, so it is 64 high
    // around an item of 48.
    Rect::Of(*item.cursorParent)->Fill(0, -8, 0, -8);
}

static const AuthoredTemplate toggleItem("UI/Common/ToggleItem", &ToggleItemLook);

static const AuthoredTemplate filterCell("UI/Common/FilterCell", [](SceneObject& root) {
    root.Add<Rect>().size = {1240, 100};
    auto& cell = root.Add<FilterCellView>();
    cell._rowCellTemplate = AuthoredTemplate::Find("UI/Common/ToggleItem");
    // The parent of the toggles hangs from the middle of the cell's upper edge and starts with the
    // cell's own size.
    cell._toggleParent = &ui::Area(root, "Toggles").AnchorAt({0.5f, 1}, {0.5f, 1}, {0, 0});
    cell._toggleParent->size = {1240, 100};
});

static const AuthoredTemplate filterTitle("UI/Common/FilterTitleCell", [](SceneObject& root) {
    root.Add<Rect>().size = {1240, 64};
    auto& back = ui::Fill(root, "Back", theme.raised);
    back.radius = 12;
    auto& title = ui::Text(root, "Title", "", {.weight = FontWeight::Bold});
    Rect::Of(title.object())->Fill(24, 0, 24, 0);
    root.Add<FilterTitleCellView>()._titleLabel = &title;
});

static const AuthoredTemplate filterSpace("UI/Common/FilterSpaceCell", [](SceneObject& root) {
    root.Add<Rect>().size = {1240, 40};
    root.Add<FilterSpaceCellView>();
});

// A row of toggles, which are equally wide and fill the row. The pop-up sets their number.
static const AuthoredTemplate sortCell("UI/Common/SortCell", [](SceneObject& root) {
    root.Add<Rect>().size = {1120, 50};
    auto& row = root.Add<LayoutGroup>();
    row.flow = Flow::Row;
    row.spacing = 24;
    // Leave room for the cursor.
    row.padding = {12, 10, 12, 0};
    row.stretch = false;
    row.across = Align::Middle;
    // The sort toggle is a ToggleItem with a layout element. A preferred width of 0 and an equal
    // share of the growth make the widths independent of the texts. With four toggles, 1120 less
    // 24 of padding and 72 of gaps leaves 1024, so each is 256 wide.
    root.Add<ToggleCellView>()._rowCellTemplate = {"SortToggle", [](SceneObject& toggle) {
                                                       ToggleItemLook(toggle);
                                                       toggle.Add<LayoutElement>().grow = 1;
                                                       toggle.GetRequired<LayoutElement>().preferred = {0,
                                                                                                        48};
                                                   }};
});

// The common look of the two pop-ups that sort and filter lists. `list` is the size of the list inside.
template <class Popup> static LayoutGroup& ListPopupLook(Popup& popup, glm::vec2 size, glm::vec2 list) {
    // Works for a class that has the fields set below, which is why it is a template and needs no
    // common base class. The component must already be on its object, because the window is built
    // around `popup.object()`.
    auto [background, rows, animation] = parts::Window(popup.object(), size);
    popup._animationPlayer = &animation;
    popup._backgroundButton = &background;
    popup._titleLabel = &parts::Title(rows);
    auto& room = ui::Area(rows, "Room");
    ui::Sized(room, {-1, 100}, 1);
    popup._scroller = &ui::List(room, "List", 0);
    // The list keeps its fixed size in the centre of the room, while the room itself takes the
    // spare height between title and buttons.
    Rect::Of(popup._scroller->object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}).size = list;
    auto& buttons = parts::Buttons(rows);
    popup._cancelButton = &ui::PushButton<CustomButton>(buttons, "Cancel", "");
    popup._okButton = &ui::PushButton<CustomButton>(buttons, "Ok", "", ui::ButtonKind::Main);
    // The labels belong to the buttons, so they can be looked up only after the buttons exist. The
    // word `template` is required because the type of the field depends on Popup.
    popup._cancelButtonLabel = popup._cancelButton->object().template GetInChildren<Label>();
    popup._okButtonLabel = popup._okButton->object().template GetInChildren<Label>();
    for (auto& button : {popup._cancelButton, popup._okButton}) {
        parts::ButtonGlyph(*button);
        // Both buttons take their sound from the same sheet and differ only in the cue set below.
        button->acbAssetAddress = SoundManager::MENU_SHEET;
    }
    popup._cancelButton->cueName = "se_sys_menu_close";
    popup._okButton->cueName = "se_sys_menu_decide_01";
    return rows;
}

static const AuthoredTemplate filterPopup("UI/FilterPopup", [](SceneObject& root) {
    auto& popup = root.Add<FilterPopup>();
    ListPopupLook(popup, {1400, 960}, {1240, 640});
    // The three addresses must match the templates registered above.
    popup._cellTemplate = AuthoredTemplate::Find("UI/Common/FilterCell");
    popup._titleCellTemplate = AuthoredTemplate::Find("UI/Common/FilterTitleCell");
    popup._spaceCellTemplate = AuthoredTemplate::Find("UI/Common/FilterSpaceCell");
    popup._titleCellSize = 56;
});

static const AuthoredTemplate sortPopup("UI/SortPopup", [](SceneObject& root) {
    auto& popup = root.Add<SortPopup>();
    ListPopupLook(popup, {1240, 640}, {1120, 300});
    popup._cellTemplate = AuthoredTemplate::Find("UI/Common/SortCell");
    popup._cellSize = 72;
    // The group sits on the list's object, so this line must come after ListPopupLook, which sets
    // `_scroller`.
    popup._toggleGroup = &popup._scroller->object().Add<ToggleGroup>();
});
