/*
 * Builds the objects of a shop screen: the cell for the list of goods, a row of active effects,
 * and the shop window with its details panel and purchase pop-up. Each static template pairs an
 * address with a function that adds widgets to a root and stores pointers to them in the fields of
 * the components there. The window finds the cell by its address. The window and the effect row
 * both go through the `effects` table and call EffectLook for each entry, so a new entry appears
 * in both.
 */
#include "content/ui/BattleParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/data/StatusEffectType.h"
#include "game/field/shop/ActiveFood.h"
#include "game/field/shop/EffectIcon.h"
#include "game/field/shop/FieldShopMenu.h"
#include "game/field/shop/FieldShopPurchaseCheckPopup.h"

using namespace solvane;

namespace {

// Both the cells and the list that holds them take this width, so a cell spans the list exactly.
// The details panel grows into what is left of the window, so a wider list makes that panel
// narrower.
constexpr float list_width = 820;

// Text that stays on one line and ends in an ellipsis when it is too long. It starts empty, and
// the reference lets the caller set its size and store it.
CustomRichText& Line(ui::Parent parent, const char* name, ui::TextLook look) {
    auto& text = ui::Text<CustomRichText>(parent, name, "", look);
    text.wrap = false;
    text.overflow = Overflow::Ellipsis;
    return text;
}

// Adds the icon of an active effect, with the effect's remaining time.
EffectIcon& EffectLook(LayoutGroup& row, StatusEffectType type, const char* color, const char* sign) {
    // The positions below follow from this size. The disc starts 6 from the left edge of the plate
    // and ends at 6 + 56 = 62, and the time starts at size + 10 = 66, which leaves a gap of 4.
    constexpr float size = 56;
    auto& plate = ui::Picture(row, sign, {200, 68});
    plate.color = theme.raised;
    plate.radius = 34;
    auto& icon = plate.object().Add<EffectIcon>();
    icon.effect_type = int(type);
    icon.effect_icon =
        &ui::Picture(plate, "Icon", {size, size},
                     Paint({.color = color, .text = sign, .width = 72, .height = 72, .radius = 36}));
    Rect::Of(icon.effect_icon->object())->AnchorAt({0, 0.5f}, {0, 0.5f}, {6, 0});
    auto& left = ui::Row(plate, "Left", {.spacing = 2, .along = Align::Middle});
    Rect::Of(left.object())->Fill(size + 10, 0, 14, 0);
    icon.time_limit = &left.object().Add<TimeLimitInfo>();
    icon.time_limit->_time_count_text = &ui::Text(left, "Count", "", {.weight = FontWeight::Bold});
    icon.time_limit->_time_unit_text = &ui::Text(left, "Unit", "", {.size = theme.small});

    // The radius is half of the icon's size, so the ring follows the edge of the disc. An alpha of
    // 0 keeps it unseen until its animation plays.
    auto& ring = parts::Shape(*icon.effect_icon, "Effect", theme.warning, size / 2, 5);
    ring.object().Add<CanvasGroup>().alpha = 0;
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = 0.9f;
    // The ring grows for the whole 0.9 seconds, but holds its full alpha for the first 0.3 and
    // then fades out. It ends at alpha 0, so it is invisible again without a further step. The
    // last keys must match `seconds` above.
    sheet->tracks = {{"", Animated::Alpha, {{0, 1}, {0.3f, 1}, {0.9f, 0}}},
                     {"", Animated::Scale, {{0, 0.6f}, {0.9f, 2.2f}}}};
    icon.effect_object = &parts::AnimationPlayer(ring.object(), "In", sheet);
    return icon;
}

// The order here is the order of the icons on the screen and in the lists that ActiveFood and
// FieldShopMenu keep. The last text is used twice, as the name of the icon's plate and as the sign
// drawn on the disc.
constexpr std::tuple<StatusEffectType, const char*, const char*> effects[] = {
    {StatusEffectType::FieldItemMaxHpGain, "#4CC38A", "体"},
    {StatusEffectType::FieldItemAttackGain, "#E5566D", "攻"},
    {StatusEffectType::FieldItemDefenseGain, "#3D6FC7", "守"}};

// Adds a row with a caption at the left and an amount at the right, held apart by the spacer. Only
// the amount is returned, because the caption is already complete.
CustomRichText& Money(ui::Parent rows, const char* name, const char* caption) {
    auto& row = ui::Row(rows, name, {.spacing = 12});
    ui::Sized(row, {-1, 48});
    ui::Sized(ui::Text(row, "Caption", caption, {.size = theme.small, .color = theme.faint}), {140, 48});
    ui::Spacer(row);
    auto& amount = Line(row, "Amount", {.weight = FontWeight::Bold, .horizontal = Align::End});
    ui::Sized(amount, {300, 48});
    return amount;
}

// Fills the panel to the right of the list. The item's texts go to the returned FieldShopItemInfo,
// but the two money amounts go directly into `menu`, although their rows are in this panel.
FieldShopItemInfo& Details(LayoutGroup& middle, FieldShopMenu& menu) {
    auto& panel =
        ui::Column(middle, "Details", {.spacing = 16, .padding = {32, 28}, .stretch = true, .grow = 1});
    auto& back = panel.object().Add<Image>();
    back.color = theme.raised;
    back.radius = theme.radius;
    auto& info = panel.object().Add<FieldShopItemInfo>();
    info.name_text = &Line(panel, "Name", {.size = theme.heading, .weight = FontWeight::Bold});
    ui::Sized(*info.name_text, {-1, 56});
    info.info_text = &ui::Text<CustomRichText>(panel, "Info", "");
    info.info_text->vertical = Align::Start;
    // The description takes the spare height of the panel, which keeps the limit and money rows at
    // the bottom however short the text is.
    ui::Sized(*info.info_text, {-1, 100}, 1);
    auto& limit = ui::Row(panel, "Limit", {.spacing = 12});
    ui::Sized(limit, {-1, 44});
    // This is the whole row, so hiding it takes away both captions and both numbers together.
    info.limit = &limit.object();
    // Adds a caption and its number to the limit row and returns the number. The name \"Count\",
    // for example, gives the objects \"CountCaption\" and \"Count\". The row grows from left to
    // right, so the order of the calls and of the spacer between them sets the layout.
    const auto count = [&](const char* name, const char* caption, float width) {
        auto& text = ui::Text(limit, fmt::format("{}Caption", name), caption,
                              {.size = theme.small, .color = theme.faint});
        ui::Sized(text, {width, 44});
        auto& number = Line(limit, name, {.weight = FontWeight::Bold, .horizontal = Align::End});
        ui::Sized(number, {44, 44});
        return &number;
    };
    info.limit_num_text = count("Count", "1日に買える数", 176);
    ui::Spacer(limit);
    info.remain_count_text = count("Left", "残り", 52);
    ui::Sized(ui::Fill(panel, "Line", theme.line), {-1, 2});
    menu.money_num_old = &Money(panel, "Now", "所持マネー");
    menu.money_num_will = &Money(panel, "Then", "購入後");
    return info;
}

// Builds the pop-up on the given object and returns its component, with the goods' icon, name and
// effect still to be set.
FieldShopPurchaseCheckPopup& PurchaseLook(SceneObject& root) {
    auto [background, rows, animation] = parts::Window(root, {950, 600});
    auto& popup = root.Add<FieldShopPurchaseCheckPopup>();
    popup._animationPlayer = &animation;
    popup.background_button = &background;
    parts::Title(rows).text = "買いますか？";
    auto& goods = ui::Row(rows, "Goods", {.spacing = 24, .along = Align::Middle});
    ui::Sized(goods, {-1, 96});
    popup.efect_icon = &ui::Picture(goods, "Icon", {88, 88});
    popup.efect_icon->color = Color(1);
    popup.purchase_label = &Line(goods, "Name", {.size = theme.heading, .weight = FontWeight::Bold});
    popup.efect_label = &ui::Text<CustomRichText>(rows, "Effect", "", {.horizontal = Align::Middle});
    ui::Sized(*popup.efect_label, {-1, 80}, 1);
    // This fixed text tells the player that a newly bought effect replaces an earlier one of the
    // same kind.
    ui::Sized(ui::Text(rows, "Warning", "同じ種類の効果は、あとから買ったものに置きかわります。",
                       {.size = theme.small, .color = theme.warning, .horizontal = Align::Middle}),
              {-1, 36});
    auto& buttons = parts::Buttons(rows);
    popup.cancel_button = &ui::PushButton<CustomButton>(buttons, "Cancel", "やめる");
    popup.ok_button = &ui::PushButton<CustomButton>(buttons, "Ok", "買う", ui::ButtonKind::Main);
    for (const auto& button : {popup.cancel_button, popup.ok_button})
        parts::ButtonGlyph(*button);
    return popup;
}

}

// The button is on the root, so the whole cell can be pressed. The two overlays come after the row
// and therefore lie in front of it.
static const AuthoredTemplate shopCell("Main/FieldShop/Cell", [](SceneObject& root) {
    parts::SizedRoot(root, {list_width, 104});
    auto& cell = root.Add<FieldShopScrollViewCell>();
    cell._cell_image = &root.Add<Image>();
    cell._cell_image->color = theme.raised;
    cell._cell_image->radius = theme.radius;
    cell._cell_button = &root.Add<CustomButton>();
    auto& row = ui::Row(root, "Row", {.spacing = 24, .padding = {24, 0}});
    cell.icon_image = &ui::Picture(row, "Icon", {72, 72});
    cell.icon_image->color = Color(1);
    cell.name_text = &Line(row, "Name", {.weight = FontWeight::Bold});
    ui::Sized(*cell.name_text, {-1, 56}, 1);
    cell.price_text = &Line(row, "Price", {.weight = FontWeight::Bold, .horizontal = Align::End});
    ui::Sized(*cell.price_text, {150, 56});
    ui::Sized(ui::Text(row, "Currency", "マネー", {.size = theme.small, .color = theme.faint}), {80, 56});
    // These parts let a press through to the button on the root. They have different types, so
    // each is converted to Graphic to form one list.
    for (const auto& part :
         {cell.icon_image.As<Graphic>(), cell.name_text.As<Graphic>(), cell.price_text.As<Graphic>()})
        part->hittable = false;

    auto& sold = parts::Shape(root, "SoldOut", Faded(theme.background, 0.7f), theme.radius);
    ui::Text(sold, "Text", "売り切れ",
             {.color = theme.warning, .weight = FontWeight::Bold, .horizontal = Align::Middle})
        .hittable = false;
    cell.sold_out_image = &sold.object();
    cell.select_button_image = &parts::Shape(root, "Chosen", theme.chosen, theme.radius, 5).object();
    // Both overlays start hidden, so a new cell looks available and not chosen.
    for (const auto& hidden : {cell.sold_out_image, cell.select_button_image})
        hidden->SetActive(false);
});

// Three plates of 200 with two gaps of 12 need 624, which fits the width of 640. A fourth effect
// would need 836 and thus a wider root.
static const AuthoredTemplate activeFood("Main/ActiveFood", [](SceneObject& root) {
    root.Add<Rect>().size = {640, 68};
    auto& row = ui::Row(root, "Row", {.spacing = 12, .along = Align::Start});
    auto& food = root.Add<ActiveFood>();
    for (auto [type, color, sign] : effects) {
        EffectIcon& icon = EffectLook(row, type, color, sign);
        // EffectLook puts the EffectIcon on the plate itself, so this replaces the plate's colour,
        // and the next line hides the plate with everything on it.
        icon.object().GetRequired<Image>().color = parts::battlePlate;
        icon.object().SetActive(false);
        food.icons.push_back(&icon);
    }
});

static const AuthoredTemplate shopTop(FieldShopMenu::address, [](SceneObject& root) {
    auto [background, rows, animation] = parts::Window(root, {1560, 900});
    auto& menu = root.Add<FieldShopMenu>();
    menu._animationPlayer = &animation;
    auto& head = ui::Row(rows, "Head", {.spacing = 16});
    ui::Sized(head, {-1, 68});
    ui::Sized(ui::Text(head, "Title", "いらっしゃい！", {.size = theme.heading, .weight = FontWeight::Bold}),
              {480, 68});
    ui::Spacer(head);
    ui::Sized(ui::Text(head, "Caption", "効果中", {.size = theme.small, .color = theme.faint}), {80, 68});
    for (auto [type, color, sign] : effects)
        menu.active_effect_icon_list.push_back(&EffectLook(head, type, color, sign));
    ui::Sized(ui::Fill(rows, "Line", theme.line), {-1, 2});

    auto& middle = ui::Row(rows, "Middle", {.spacing = 28, .stretch = true, .grow = 1});
    auto& scroller = ui::List(middle, "Goods");
    ui::Sized(scroller, {list_width, -1});
    auto& list = scroller.object().Add<FieldShopScrollView>();
    list.scroller = &scroller;
    // The address must be the one that `shopCell` is registered with above.
    list._cellTemplate = AuthoredTemplate::Find("Main/FieldShop/Cell");
    menu.field_shop_scroll_view = &list;
    // The list is already in the row, so the details panel lands to its right. The call also sets
    // the money amounts of `menu`.
    menu.field_shop_item_info = &Details(middle, menu);

    auto& buttons = parts::Buttons(rows);
    menu.back_button = &ui::PushButton<CustomButton>(buttons, "Back", "店を出る");
    menu.purchase_button = &ui::PushButton<CustomButton>(buttons, "Purchase", "買う", ui::ButtonKind::Main);
    for (const auto& button : {menu.back_button, menu.purchase_button})
        parts::ButtonGlyph(*button);
    // The pop-up gets its own child of the root, added after the window's parts, so that it lies
    // in front of them.
    menu.field_shop_purchase_check_popup = &PurchaseLook(root.AddChild("PurchaseCheck"));
});
