/*
 * Builds the inventory screen and the two popups for selling an item as trees of UI objects, and
 * hands the parts to their components by filling reference fields. One scene and three templates
 * are registered as static objects, each with the path or address that identifies it. The item
 * list names its cell template by path, so that string must match the one the cell is registered
 * under. The details panel and both popups share one header layout. Labels for item data start
 * empty here, while fixed texts come mostly from the table "Menu".
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/rewards/InventoryMenuScene.h"
#include "game/menus/rewards/InventoryPopups.h"
#include "game/ui/CounterWidgets.h"

using namespace solvane;

namespace {

constexpr int inventoryColumns = 4;
// Comes to 4 * (192 + 20) + 8 = 856. The 20 repeats the gap passed to parts::Items below, and the
// details panel is placed by this width, so change them together.
constexpr float inventoryIcon = 192, inventoryWidth = inventoryColumns * (inventoryIcon + 20) + 8;

// A row with an item's icon, and a column of texts beside it.
LayoutGroup& ItemHead(ui::Parent rows, Ref<ItemIcon>& icon, Ref<Label>& name, float size) {
    auto& head = ui::Row(rows, "Item", {.spacing = 32});
    ui::Sized(head, {-1, size});
    // `icon` and `name` are the caller's own component fields, passed by reference, so this fills
    // them directly. The returned column lets the caller add more lines under the name.
    icon = &parts::Icon(head, "Icon", size);
    auto& words = ui::Column(head, "Words", {.spacing = 8, .along = Align::Middle, .stretch = true});
    ui::Sized(words, {-1, size}, 1);
    name = &parts::Line(words, "Name", 56, {.size = theme.heading, .weight = FontWeight::Bold});
    return words;
}

Label& Caption(ui::Parent rows, const char* key) {
    auto& caption = parts::Line(rows, key, 40, {.size = theme.small, .color = theme.faint});
    parts::Localised(caption, "Menu", key);
    ui::Sized(caption, {-1, 40});
    return caption;
}

InventoryItemInfoWindow& Details(ui::Parent screen) {
    auto& panel = ui::Panel(screen, "Details", {0, 0});
    // The first inset is 64 + 856 + 40 = 960, which keeps the panel to the right of the item list.
    Rect::Of(panel.object())->Fill(64 + inventoryWidth + 40, 120, 64, 200);
    auto& info = panel.object().Add<InventoryItemInfoWindow>();
    auto& rows = ui::Column(panel, "Item", {.spacing = 16, .padding = 40, .stretch = true});
    // Only this column becomes _content. The label for an empty inventory is a child of the panel
    // instead, so hiding the column doesn't hide that label too.
    info._content = &rows.object();
    ItemHead(rows, info._item_icon, info._item_name_label, 200);
    ui::Sized(ui::Fill(rows, "Line", theme.line), {-1, 2});
    Caption(rows, "MAIN_OBTAIN");
    info._obtain_label = &ui::Text(rows, "Obtain", "");
    ui::Sized(*info._obtain_label, {-1, 84});
    Caption(rows, "ITEM_EXPLANATION");
    info._explanation_text = &ui::Text(rows, "Explanation", "");
    ui::Sized(*info._explanation_text, {-1, 160}, 1);
    // The braces copy the references, not the labels, so the alignment still reaches the real
    // objects.
    for (const auto& text : {info._obtain_label, info._explanation_text})
        text->vertical = Align::Start;
    info._none_item_label =
        &ui::Text(panel, "Empty", "", {.color = theme.faint, .horizontal = Align::Middle});
    parts::Localised(*info._none_item_label, "Menu", "NO_ITEMS_AVAILABLE");
    Rect::Of(info._none_item_label->object())->Fill(40, 40, 40, 40);
    return info;
}

}

static const AuthoredTemplate inventoryCell("InventoryMenu/Cell", [](SceneObject& root) {
    parts::SizedRoot(root, {inventoryIcon, inventoryIcon});
    auto& cell = root.Add<InventoryItemIconCell>();
    cell._item_icon = &parts::Icon(root, "Icon", inventoryIcon);
    Rect::Of(cell._item_icon->object())->Fill();
    auto& chosen = parts::Shape(root, "Chosen", theme.chosen, theme.radius, 8);
    cell._chosenMark = &chosen.object();
    // The fill has zero alpha, so it gives the button an area to be pressed without covering the
    // icon with a colour.
    cell._button = &ui::Fill(root, "Button", {0, 0, 0, 0}).object().Add<CustomButton>();
});

static const AuthoredScene inventoryMenu("Assets/Scenes/Menu/InventoryMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<InventoryMenuScene>(scene, "InventoryMenu");
    SceneObject& screen = menu.object();
    menu._backButton = &parts::MenuBackButton(screen);
    auto& purse = AuthoredTemplate::Find("UI/Common/MoneyAndGemInfo")->Instantiate(screen);
    Rect::Of(purse)->AnchorAt({1, 1}, {1, 1}, {-64, -32});
    menu._money_and_gem_info = &purse.GetRequired<MoneyAndGemInfo>();

    menu._list = &parts::Items<InventoryItem>(screen, "Items", "InventoryMenu/Cell", inventoryColumns, 20);
    menu._list->_fromLeft = true;
    Rect& room = Rect::Of(menu._list->object())->Fill(0, 110, 0, 84);
    // Fill stretches the list between both side edges. Moving the right anchor and the pivot to
    // the left edge makes size.x a plain width and position.x the distance from the left.
    room.anchorMax.x = 0;
    room.pivot.x = 0;
    // Leave room for the cursor's frame.
    room.position.x = 54;
    room.size.x = inventoryWidth + 20;
    // This padding uses up the 20 added to the width. The cells therefore start at 54 + 10 = 64
    // and still have 856, which is what the inset of the details panel counts on.
    menu._list->_scroller->padding = 10;
    parts::Localised(*menu._list->_empty->Get<Label>(), "Menu", "NO_ITEMS_AVAILABLE");
    menu._item_info_window = &Details(screen);

    const auto button = [&](const char* key, ui::ButtonKind kind, float x) {
        auto& made = ui::PushButton<CustomButton>(screen, key, "", kind, {400, 88});
        parts::Localised(*made.object().GetInChildren<Label>(), "Menu", key);
        Rect::Of(made.object())->AnchorAt({1, 0}, {1, 0}, {x, 92});
        parts::ButtonGlyph(made);
        return &made;
    };
    // Both buttons hang from the lower right corner and are 400 wide, so 424 more leaves a gap of
    // 24 between them.
    menu._sale_button = button("SALE", ui::ButtonKind::Plain, -64 - 424);
    menu._use_button = button("USE", ui::ButtonKind::Main, -64);
    menu._list->_choosesOnFocus = true;
    // Must come after the use button is made, or the list would get an empty reference.
    menu._list->_decideButton = menu._use_button;
    menu._popups = &ui::Area(screen, "Popups").object();
});

static const AuthoredTemplate salePopup(InventoryItemSalePopup::address, [](SceneObject& root) {
    auto& popup = root.Add<InventoryItemSalePopup>();
    auto& rows = parts::PopupFrame(popup, {1000, 764});
    rows.spacing = 20;
    auto& words = ItemHead(rows, popup._item_icon, popup._item_name_text, 160);
    popup._sale_price_text = &parts::Line(words, "Price", 42, {.color = theme.faint});
    auto& count = ui::Area(rows, "Count");
    ui::Sized(count, {-1, 112});
    popup._count_buttons = &parts::AddCountChangeButtons(count, "Buttons");
    // Don't repeat held buttons, so that the player doesn't sell more than intended.
    popup._count_buttons->_press_interval = std::numeric_limits<float>::infinity();
    popup._sale_count_text = &ui::Text(
        count, "Number", "", {.size = theme.title, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    ui::Sized(ui::Fill(rows, "Line", theme.line), {-1, 2});
    // This caption and the next are literal Japanese, "total" and "money", and not keys of the
    // table "Menu".
    popup._total_sale_price_text = &parts::Value(rows, "Total", "合計");
    popup._money = parts::Holding(rows, "Money", "マネー");
});

static const AuthoredTemplate saleResultPopup(InventoryItemSaleResultPopup::address, [](SceneObject& root) {
    auto& popup = root.Add<InventoryItemSaleResultPopup>();
    auto& rows = parts::PopupFrame(popup, {1000, 660});
    rows.spacing = 20;
    auto& words = ItemHead(rows, popup._item_icon, popup._item_name_label, 160);
    popup._body_label = &parts::Line(words, "Body", 42, {.color = theme.faint});
    ui::Sized(ui::Fill(rows, "Line", theme.line), {-1, 2});
    popup._item_count = parts::Holding(rows, "Held", "所持数");
    popup._money_count = parts::Holding(rows, "Money", "マネー");
    auto& attention = ui::Text(rows, "Attention", "",
                               {.size = theme.small, .color = theme.warning, .horizontal = Align::Middle});
    // No field of the popup refers to this label, so its text is set here by key.
    parts::Localised(attention, "Menu", "LIMIT_COIN_SEND_GIFT");
    ui::Sized(attention, {-1, 40});
});
