/*
 * Builds a popup with a title, a body text, two scrolling lists, two warnings and two buttons, and
 * the cell for one of the lists. Both lists sit in the same frame, and each takes its cells from a
 * template found by path. The popup component receives references to all these parts, so that its
 * own code can fill, show or hide them.
 */
#include "game/ui/ItemReceiptPopup.h"

#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/ui/PopupScrollView.h"

using namespace solvane;

// The icon of 120 with a padding of 8 above and below needs 136 of the cell's 144.
static const AuthoredTemplate expiredCell("UI/Common/ExpiredItemCell", [](SceneObject& root) {
    parts::SizedRoot(root, {1000, 144});
    auto& back = root.Add<Image>();
    back.color = theme.raised;
    back.radius = theme.radius;
    auto& cell = root.Add<ExpiredPopupScrollViewCell>();
    auto& row = ui::Row(root, "Row", {.spacing = 24, .padding = {24, 8}});
    cell.item_icon = &parts::Icon(row, "Icon", 120);
    auto& texts =
        ui::Column(row, "Texts", {.spacing = 8, .along = Align::Middle, .stretch = true, .grow = 1});
    cell._item_name = &ui::Text(texts, "Name", "", {.weight = FontWeight::Bold});
    cell._challenge_text = &ui::Text(texts, "Mission", "", {.size = theme.small, .color = theme.faint});
    // Each text keeps to one line and ends in an ellipsis when too long, since the cell's height
    // is fixed and has no room for wrapped lines.
    for (auto& label : {cell._item_name, cell._challenge_text}) {
        label->wrap = false;
        label->overflow = Overflow::Ellipsis;
    }
});

// Puts the list component on the scroller's own object. `cell` must be the path of a registered
// template.
static PopupScrollView& ReceiptList(Rect& frame, const char* name, const char* cell) {
    auto& scroller = ui::List(frame, name);
    auto& list = scroller.object().Add<PopupScrollView>();
    list.scroller = &scroller;
    list._cellTemplate = AuthoredTemplate::Find(cell);
    return list;
}

static const AuthoredTemplate itemReceipt("UI/ItemReceiptPopup", [](SceneObject& root) {
    auto& popup = root.Add<ItemReceiptPopup>();
    auto [background, rows, animation] = parts::Window(root, {1200, 960});
    popup._animationPlayer = &animation;
    popup._backgroundButton = &background;
    popup._titleLabel = &parts::Title(rows);
    popup._bodyLabel = &ui::Text(rows, "Body", "", {.horizontal = Align::Middle});
    // This column contains the list and the warnings below it, which share the remaining height.
    auto& room = ui::Column(rows, "Room", {.spacing = 0, .stretch = true, .grow = 1});
    popup._scrollFrame = &room.object().AddChild("Frame").Add<Rect>();
    // The height is read from the popup component itself, so its field stays the one place that
    // sets the initial height.
    popup._scrollFrame->size = {1104, popup._scrollHeight};
    popup._scrollView = &ReceiptList(*popup._scrollFrame, "Items", "UI/Common/ItemListCell_Small");
    popup._expired_scrollView = &ReceiptList(*popup._scrollFrame, "Expired", "UI/Common/ExpiredItemCell");
    auto& space = ui::Area(room, "Space");
    ui::Sized(space, {-1, 13});
    // The column has no spacing, so this is the only gap between the frame and the warnings. As an
    // object of its own it can be hidden along with them. The gap and both warnings take 13 + 2 *
    // 40 = 93.
    popup._warningSpace = &space.object();
    auto warning = [&](const char* name) {
        auto& text = ui::Text(room, name, "",
                              {.size = theme.small, .color = theme.warning, .horizontal = Align::Middle});
        ui::Sized(text, {-1, 40});
        return &text;
    };
    popup._warningLabel1 = warning("Warning1");
    popup._warningLabel2 = warning("Warning2");
    // The labels must exist by now, as their objects are stored separately for switching whole
    // lines on and off.
    popup._warningObj1 = &popup._warningLabel1->object();
    popup._warningObj2 = &popup._warningLabel2->object();
    auto& buttons = parts::Buttons(rows);
    popup._useButton = &ui::PushButton<CustomButton>(buttons, "Use", "");
    popup._button = &ui::PushButton<CustomButton>(buttons, "Ok", "", ui::ButtonKind::Main);
    for (auto& button : {popup._useButton, popup._button})
        parts::ButtonGlyph(*button);
});
