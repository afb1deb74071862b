/*
 * The shop screen is built here, together with the cell for an item on sale and the two pop-ups
 * for a chosen item. From top to bottom, the screen has the back button and the purse, the tabs,
 * the player's holdings and the list of goods, which finds its cell by name. Both pop-ups start
 * with ShopItemLook, and the one for exchanges then adds a counter and a price to the rows that it
 * returns.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/shop/ShopItemDetailPopup.h"
#include "game/menus/shop/ShopMenuScene.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CounterWidgets.h"

using namespace solvane;

static const AuthoredTemplate shopGoodsCell("ShopMenu/Cell", [](SceneObject& root) {
    parts::SizedRoot(root, {888, 148});
    auto& cell = root.Add<ShopItemCell>();
    auto& back = root.Add<Image>();
    back.color = theme.raised;
    back.radius = theme.radius;
    // The button is on the root, so the whole cell reacts to a tap.
    cell._button = &root.Add<CustomButton>();
    auto& row = ui::Row(root, "Row", {.spacing = 24, .padding = {20, 10}});
    // The group covers only the contents of the row. Fading it leaves the plate behind them as it
    // is.
    cell._look = &row.object().Add<CanvasGroup>();
    cell._icon = &parts::Icon(row, "Icon", 120);
    auto& words = ui::Column(row, "Words", {.spacing = 6, .stretch = true});
    // The words get the width that the other parts leave: 888 - 2 × 20 of padding - 2 × 24 of
    // spacing - 120 for the icon - 216 for the price = 464. Their two lines need 48 + 6 + 38 = 92
    // of the height.
    ui::Sized(words, {-1, 100}, 1);
    cell._name = &parts::Line(words, "Name", 48, {.weight = FontWeight::Bold});
    cell._limit = &parts::Line(words, "Limit", 38, {.size = theme.small, .color = theme.faint});
    auto& price = ui::Row(row, "Price", {.spacing = 10, .along = Align::End});
    ui::Sized(price, {216, 72});
    cell._price_icon = &parts::Icon(price, "Icon", 64);
    cell._price = &ui::Text(price, "Count", "", {.size = theme.heading, .weight = FontWeight::Bold});
    // A price must stay on one line. Beside its icon it has 216 - 64 - 10 = 142 units.
    cell._price->wrap = false;
    parts::ButtonCursor(*cell._button, theme.radius, 0);
});

static const AuthoredScene shopMenu("Assets/Scenes/Menu/ShopMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<ShopMenuScene>(scene, "ShopMenu");
    SceneObject& screen = menu.object();
    menu._backButton = &parts::MenuBackButton(screen);
    auto& purse = AuthoredTemplate::Find("UI/Common/MoneyAndGemInfo")->Instantiate(screen);
    Rect::Of(purse)->AnchorAt({1, 1}, {1, 1}, {-64, -32});
    menu._money_and_gem_info = &purse.GetRequired<MoneyAndGemInfo>();

    // Stretches a part across the screen, with a margin of 64 units on both sides.
    const auto stretch = [](Rect& line, float top, float height) {
        // The width counts relative to the distance between the anchors. With the right anchor at
        // 1, -128 means the screen's width less 128, for example 1792 of 1920. AnchorAt sets both
        // anchors, so anchorMax has to be changed after it.
        line.AnchorAt({0, 1}, {0, 1}, {64, -top}).size = {-128, height};
        line.anchorMax.x = 1;
    };
    auto& tabs = ui::Area(screen, "Tabs");
    stretch(tabs, 120, 72);
    // The number of tabs comes from the scene's own table, so the bar grows with it.
    menu._tab_bar = &parts::TabBar(tabs, "TabBar", int(std::size(ShopMenuScene::tabs)), {200, 72});
    for (const auto& tab : menu._tab_bar->_common_tab_bar_cell_list)
        ui::Sized(*tab, {200, 72}, 1);

    auto& head = ui::Row(screen, "Holdings", {.spacing = 20});
    // The tabs end at 120 + 72 = 192 and this row ends at 208 + 64 = 272. The list starts at 288,
    // so there are 16 units between the parts.
    stretch(*Rect::Of(head.object()), 208, 64);
    // The plates take 4 × 344 + 3 × 20 = 1436 units, and the period label comes after them in the
    // same row. The object names count from 1, but the entries of `_holdings` count from 0.
    for (int i = 0; i < 4; ++i) {
        auto& plate = ui::Row(head, fmt::format("Holding{}", i + 1), {.spacing = 10, .padding = {4, 4}});
        ui::Sized(plate, {344, 64});
        auto& icon = parts::Icon(plate, "Icon", 56);
        auto& words = ui::Column(plate, "Words", {.spacing = 0, .stretch = true});
        ui::Sized(words, {-1, 64}, 1);
        auto& name = parts::Line(words, "Name", 28, {.size = theme.tiny, .color = theme.faint});
        auto& held = parts::Line(words, "Count", 36, {.weight = FontWeight::Bold});
        menu._holdings.push_back({&icon, &name, &held});
    }
    menu._period_label = &parts::Line(head, "Period", 48,
                                      {.size = theme.small, .color = theme.faint, .horizontal = Align::End});

    menu._list = &parts::Items<ShopGoods>(screen, "Goods", "ShopMenu/Cell", 2);
    menu._list->_fillsRow = true;
    Rect::Of(menu._list->object())->Fill(56, 288, 56, 84);
    // parts::Items has already created the object for an empty list, so only its text is set here.
    parts::Localised(*menu._list->_empty->Get<Label>(), "ShopMenu", "EMPTY");
    menu._popups = &ui::Area(screen, "Popups").object();
});

// Adds the item's icon, name and description. Returns the pop-up's rows, to which the caller can add more.
static LayoutGroup& ShopItemLook(ShopItemDetailPopup& popup, glm::vec2 size) {
    // The popup parameter also accepts a ShopExchangePopup, whose inherited fields are filled in
    // the same way.
    auto& rows = parts::PopupFrame(popup, size);
    rows.spacing = 14;
    auto& head = ui::Row(rows, "Item", {.spacing = 28});
    ui::Sized(head, {-1, 160});
    popup._icon = &parts::Icon(head, "Icon", 160);
    auto& words = ui::Column(head, "Words", {.spacing = 6, .stretch = true});
    // The three lines and their gaps need 56 + 42 + 38 + 2 × 6 = 148 units, which fits beside the
    // icon of 160.
    ui::Sized(words, {-1, 152}, 1);
    popup._name = &parts::Line(words, "Name", 56, {.size = theme.heading, .weight = FontWeight::Bold});
    popup._held = &parts::Line(words, "Held", 42);
    popup._expiry = &parts::Line(words, "Expiry", 38, {.size = theme.small, .color = theme.warning});
    popup._explanation = &ui::Text(rows, "Explanation", "", {.size = theme.small, .color = theme.faint});
    popup._explanation->vertical = Align::Start;
    ui::Sized(*popup._explanation, {-1, 80}, 1);
    auto& ways = ui::Row(rows, "Ways", {.along = Align::Middle});
    popup._status_button =
        &ui::PushButton<CustomButton>(ways, "Status", "", ui::ButtonKind::Plain, {320, 72});
    // PushButton made the label with an empty text, so it is fetched from the children to get its
    // localised one.
    parts::Localised(*popup._status_button->object().GetInChildren<Label>(), "ShopMenu", "STATUS");
    parts::ButtonGlyph(*popup._status_button);
    return rows;
}

static const AuthoredTemplate shopDetailPopup(ShopItemDetailPopup::address, [](SceneObject& root) {
    ShopItemLook(root.Add<ShopItemDetailPopup>(), {1000, 600});
});

static const AuthoredTemplate shopExchangePopup(ShopExchangePopup::address, [](SceneObject& root) {
    auto& popup = root.Add<ShopExchangePopup>();
    auto& rows = ShopItemLook(popup, {1000, 800});
    auto& count = ui::Area(rows, "Count");
    ui::Sized(count, {-1, 96});
    // The buttons and the number share one area, so the centred number appears in the middle of it
    // and not in a row of its own.
    popup._count_buttons = AuthoredTemplate::Find("UI/Common/CountChangeButtons")
                               ->Instantiate(count.object())
                               .GetInChildren<CountChangeButtons>();
    popup._count = &ui::Text(count, "Number", "",
                             {.size = theme.title, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    ui::Sized(ui::Fill(rows, "Line", theme.line), {-1, 2});
    popup._price = parts::Holding(rows, "Price", "");
});
