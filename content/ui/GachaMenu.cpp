/*
 * Builds the list cells and pop-ups of the gacha menu. The cells share GachaImage, GachaStyleIcon
 * and CellBody. The pop-ups start with GachaPopup, which makes the frame and the body text, and
 * then append their own rows from top to bottom. Each template stores what its component has to
 * fill, and often the object around a label, so that a whole line can be switched off. The pop-ups
 * are registered under the address constant of their class.
 */
#include "content/ui/DailyQuestParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/gacha/GachaDetailPage.h"
#include "game/menus/gacha/GachaExchangePage.h"
#include "game/menus/gacha/GachaExchangePopups.h"
#include "game/menus/gacha/GachaHistoryPage.h"
#include "game/menus/gacha/GachaPurchasePopups.h"
#include "game/menus/gacha/GachaWidgets.h"
#include "game/ui/StyleIcon.h"

using namespace solvane;

// The cells of the gacha menu's lists

static Image& GachaImage(ui::Parent parent, const char* name, glm::vec2 size) {
    // The picture is shown whole and without a tint, and it leaves presses to whatever is below.
    auto& picture = ui::Picture(parent, name, size);
    picture.color = Color(1);
    picture.fit = PictureFit::Whole;
    picture.hittable = false;
    return picture;
}

// An icon that lets taps through to the cell or button below.
static StyleIcon& GachaStyleIcon(ui::Parent parent, float size) {
    // The shared icon is scaled instead of resized, so its inner layout keeps its proportions. A
    // size of 160 gives a scale of 160 / 192, about 0.83.
    auto& icon = AuthoredTemplate::Find("UI/Common/StyleIcon")->Instantiate(parent.object);
    icon.transform.SetLocalScale({size / 192, size / 192, 1});
    // Two settings are needed: the image must not catch the press, and the icon's own button must
    // not answer it. A cell that wants a working icon has to undo both.
    icon.GetRequired<Image>().hittable = false;
    auto& style = icon.GetRequired<StyleIcon>();
    style._button->SetEnabled(false);
    return style;
}

// The visible part of a cell, which is also its button. It is smaller than the cell, to leave room for the
// cursor's frame.
static CustomButton& CellBody(ItemCellBase& cell, Color color) {
    auto& body = ui::Fill(cell, "Body", color);
    body.radius = theme.radius;
    // An inset of 10 on each side turns a cell of 440 by 160 into a body of 420 by 140. Positions
    // inside the body count from this smaller size.
    Rect::Of(body.object())->Fill(10, 10, 10, 10);
    auto& button = body.object().Add<CustomButton>();
    button._buttonAnimation = false;
    // The button is on the body, not on the root, so the margin around it does not react to a
    // press.
    cell._button = &button;
    return button;
}

static const AuthoredTemplate bannerCell("Gacha/BannerCell", [](SceneObject& root) {
    parts::SizedRoot(root, {440, 160});
    auto& cell = root.Add<GachaBannerScrollViewCell>();
    auto& body = CellBody(cell, theme.raised);
    cell._banner_image = &ui::Fill(body, "Picture", Color(1));
    cell._banner_image->radius = theme.radius;
    // Unlike the other pictures here, the banner fills its area completely, even if parts of it
    // are cut off.
    cell._banner_image->fit = PictureFit::Cover;
    cell._banner_image->hittable = false;
    // The body is 140 high, so an upper inset of 92 leaves a strip of 48 at the lower edge. The
    // shade and the text are both inside this object and disappear together with it.
    auto& name = ui::Area(body, "Name").Fill(0, 92, 0, 0);
    cell._banner_text_background = &name.object();
    auto& shade = ui::Fill(name, "Shade", theme.dim);
    shade.hittable = false;
    cell._banner_text = &ui::Text(
        name, "Text", "", {.size = theme.small, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    cell._banner_text->autoSize = true;
    cell._banner_text->wrap = false;
    cell._banner_text->maxSize = theme.small;
    Rect::Of(cell._banner_text->object())->Fill(12, 2, 12, 4);
    auto& left = ui::Panel(body, "Left", {148, 40});
    left.color = theme.alert;
    left.radius = 20;
    // A panel has a shadow, which an alpha of 0 removes from this badge.
    left.shadow.a = 0;
    left.hittable = false;
    Rect::Of(left.object())->AnchorAt({1, 1}, {1, 1}, {-10, -10});
    cell._banner_remain_count_text_background = &left.object();
    cell._banner_remain_count_text = &ui::Text(
        left, "Text", "", {.size = theme.tiny, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    cell._chosenMark = &parts::Shape(body, "Chosen", theme.chosen, theme.radius, 6).object();
});

static const AuthoredTemplate drawnStyle("Gacha/GachaItem", [](SceneObject& root) {
    parts::SizedRoot(root, {316, 336});
    auto& cell = root.Add<GachaItem>();
    // The body is 296 by 316. From the top, the icon covers 16 to 208, the name 212 to 252 and the
    // gains 256 to 304, so changing one part means moving the ones below it.
    auto& body = CellBody(cell, Faded(theme.raised, 0.7f));
    cell._style_icon = &GachaStyleIcon(body, 192);
    Rect::Of(cell._style_icon->object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -16});
    parts::ButtonCursor(body, theme.radius, 0);
    cell._new_image = &parts::NewMark(body).object();
    cell._style_name_label = &ui::Text(
        body, "Name", "", {.size = theme.small, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    cell._style_name_label->autoSize = true;
    cell._style_name_label->wrap = false;
    cell._style_name_label->maxSize = theme.small;
    Rect::Of(cell._style_name_label->object())->Fill(10, 212, 10, 64);
    auto& gains = ui::Row(body, "Gains", {.spacing = 8, .along = Align::Middle});
    Rect::Of(gains.object())->Fill(8, 256, 8, 12);
    cell._piece_icon = &GachaImage(gains, "Piece", {44, 44});
    cell._piece_count_label =
        &ui::Text(gains, "Pieces", "", {.size = theme.small, .weight = FontWeight::Bold});
    // The amulet has its own row with its padding, so hiding it also removes the distance from the
    // pieces.
    auto& amulet = ui::Row(gains, "Amulet", {.spacing = 8, .padding = {14, 0, 0, 0}, .fit = true});
    cell._amulet_icon = &GachaImage(amulet, "Icon", {44, 44});
    cell._amulet = &amulet.object();
    cell._amulet_count_label =
        &ui::Text(amulet, "Count", "", {.size = theme.small, .weight = FontWeight::Bold});
});

static const AuthoredTemplate pickupStyle("Gacha/PickupStyleItem", [](SceneObject& root) {
    parts::SizedRoot(root, {240, 280});
    auto& cell = root.Add<GachaPickupStyleItem>();
    // The body has no visible colour and serves as the area for presses. Its height is 260: the
    // icon ends at 200, and the name runs from 208 to 252.
    auto& body = CellBody(cell, Color(0, 0, 0, 0));
    cell._style_icon = &GachaStyleIcon(body, 192);
    Rect::Of(cell._style_icon->object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -8});
    cell._style_name_label = &ui::Text(
        body, "Name", "", {.size = theme.small, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    Rect::Of(cell._style_name_label->object())->Fill(0, 208, 0, 8);
});

// One kind of cell serves both as a heading and as a line with a rate. The two lie in the same
// place, so the component keeps both and only one should be visible at a time.
static const AuthoredTemplate rateCell("Gacha/RateCell", [](SceneObject& root) {
    parts::SizedRoot(root, {1500, 64});
    auto& cell = root.Add<GachaRateCell>();
    auto& heading = ui::Text(root, "Heading", "", {.color = theme.warning, .weight = FontWeight::Bold});
    Rect::Of(heading.object())->Fill(16, 8, 16, 0);
    cell._heading_label = &heading;
    auto& back = ui::Fill(root, "Line", theme.raised);
    back.radius = 10;
    Rect::Of(back.object())->Fill(0, 2, 0, 2);
    back.hittable = false;
    cell._line = &back.object();
    auto& row = ui::Row(back, "Row", {.spacing = 24, .padding = {24, 0, 32, 0}});
    cell._rarity_image = &GachaImage(row, "Rarity", {84, 40});
    cell._style_name_text = &parts::Line(row, "Style", 44);
    // The name takes what the other columns leave: 1500 less 56 of padding, 84, 220 and two gaps
    // of 24 is 1092. This keeps the rates aligned across the cells.
    ui::Sized(*cell._style_name_text, {-1, 44}, 1);
    cell._rate_text = &ui::Text(row, "Rate", "", {.weight = FontWeight::Bold, .horizontal = Align::End});
    ui::Sized(*cell._rate_text, {220, 44});
});

static const AuthoredTemplate exchangeCell("Gacha/ExchangeCell", [](SceneObject& root) {
    parts::SizedRoot(root, {1500, 184});
    auto& cell = root.Add<GachaExchangeScrollViewCell>();
    parts::Shape(root, "Back", theme.raised, theme.radius);
    auto& row = ui::Row(root, "Row", {.spacing = 32, .padding = {24, 12, 32, 12}});
    // The area reserves the icon's visible size of 160. The icon is only scaled, so in the row
    // itself it would count with its unscaled size.
    auto& place = ui::Area(row, "Style");
    ui::Sized(place, {160, 160});
    cell._style_icon = &GachaStyleIcon(place, 160);
    // A press on the icon shows the style.
    cell._style_icon->SetButtonEnabled(true);
    // GachaStyleIcon switches off the hits as well as the button, so enabling the button alone
    // would not bring it any presses.
    cell._style_icon->object().GetRequired<Image>().hittable = true;
    auto& words = ui::Column(row, "Words", {.spacing = 8, .along = Align::Middle, .stretch = true});
    ui::Sized(words, {-1, 150}, 1);
    cell._style_text = &parts::Line(words, "Name", 52, {.size = theme.heading, .weight = FontWeight::Bold});
    cell._exchange_limit_text = &parts::Line(words, "Limit", 36, {.size = theme.small, .color = theme.faint});
    cell._remain_date_text = &parts::Line(words, "Date", 36, {.size = theme.small, .color = theme.faint});
    auto& price = ui::Column(row, "Price", {.spacing = 0, .along = Align::Middle, .stretch = true});
    ui::Sized(price, {200, 120});
    ui::Text(price, "Caption", "ポイント",
             {.size = theme.small, .color = theme.faint, .horizontal = Align::Middle});
    cell._exchange_text = &ui::Text(
        price, "Points", "", {.size = theme.title, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    // The button of this cell is the one for the exchange and not a body as in the other cells, so
    // a press elsewhere on the row does not start an exchange.
    cell._button =
        &ui::PushButton<CustomButton>(row, "Exchange", "交換する", ui::ButtonKind::Main, {260, 88});
});

static const AuthoredTemplate historyCell("Gacha/HistoryCell", [](SceneObject& root) {
    parts::SizedRoot(root, {1520, 108});
    auto& cell = root.Add<GachaHistoryScrollViewCell>();
    auto& body = CellBody(cell, theme.raised);
    auto& row = ui::Row(body, "Row", {.spacing = 24, .padding = {32, 0}});
    // A negative width marks the column that grows. With a body of 1500, the padding of 64, the
    // fixed columns of 720 and three gaps of 24 leave 644 for the gacha's name.
    const auto text = [&](const char* name, float width, ui::TextLook look) {
        auto& label = parts::Line(row, name, 48, look);
        ui::Sized(label, {width, 48}, width < 0 ? 1 : 0);
        return &label;
    };
    cell._date_text = text("Date", 320, {.color = theme.faint});
    cell._gacha_name_text = text("Gacha", -1, {.weight = FontWeight::Bold});
    cell._paid_gem_text = text("Paid", 200, {.horizontal = Align::End});
    cell._free_gem_text = text("Free", 200, {.horizontal = Align::End});
});

// Pop-ups

template <class Popup> static LayoutGroup& GachaPopup(Popup& popup, glm::vec2 size, float body = 88) {
    // Needs a pop-up class with a `_bodyLabel`. The body text is the first row, and callers add
    // theirs to the returned group below it. `body` is the height of the text, which pop-ups with
    // a longer or shorter text override.
    auto& rows = parts::PopupFrame(popup, size);
    rows.spacing = 12;
    popup._bodyLabel = &ui::Text(rows, "Body", "", {.horizontal = Align::Middle});
    ui::Sized(*popup._bodyLabel, {-1, body});
    return rows;
}

static LegalTextButtons& LegalTexts(ui::Parent rows) {
    // The spacer pushes the buttons to the lower end of the pop-up, so callers must add their
    // other rows before calling this function.
    ui::Spacer(rows);
    auto& row = ui::Row(rows, "Law", {.spacing = 24, .along = Align::Middle});
    ui::Sized(row, {-1, 64});
    auto& texts = row.object().Add<LegalTextButtons>();
    // The key names the button and also selects its localised text. The label is limited to the
    // small size so that a long caption fits the width of 440.
    const auto button = [&](const char* key) {
        auto& made = ui::PushButton<CustomButton>(row, key, "", ui::ButtonKind::Quiet, {440, 64});
        auto& label = *made.object().GetInChildren<Label>();
        parts::Localised(label, "Menu", key);
        label.maxSize = theme.small;
        parts::ButtonGlyph(made);
        return &made;
    };
    texts._funds_settlement_button = button("FUNDS_SETTLEMENT");
    texts._specified_commercial_transactions_button = button("SPECIFIED_COMMERCIAL_TRANSACTIONS");
    return texts;
}

static const AuthoredTemplate gemDraw(GemGachaPurchasePopup::address, [](SceneObject& root) {
    auto& popup = root.Add<GemGachaPurchasePopup>();
    auto& rows = GachaPopup(popup, {1080, 700});
    // These lines return a set of labels, including one for the amount before, whereas the period
    // below has a single value.
    popup._free_gem_count = parts::Holding(rows, "Free", "無償ダイヤ");
    popup._paid_gem_count = parts::Holding(rows, "Paid", "有償ダイヤ");
    popup._period_label = &parts::Value(rows, "Period", "開催期間");
    popup._period_label->maxSize = theme.small;
    // The parent of the value is kept, so the period can be hidden together with whatever else is
    // in its line.
    popup._period = popup._period_label->object().Parent();
    popup._legal_texts = &LegalTexts(rows);
});

static const AuthoredTemplate fewGems(GemPurchasePopup::address, [](SceneObject& root) {
    auto& popup = root.Add<GemPurchasePopup>();
    auto& rows = GachaPopup(popup, {1080, 700});
    popup._free_gem_count_label = &parts::Value(rows, "Free", "無償ダイヤ");
    popup._paid_gem_count_label = &parts::Value(rows, "Paid", "有償ダイヤ");
    popup._alert_label = &ui::Text(
        rows, "Alert", "", {.size = theme.small, .color = theme.warning, .horizontal = Align::Middle});
    // The text of the alert is fixed here, which leaves the component only the choice of showing
    // it.
    parts::Localised(*popup._alert_label, "GachaMenu", "PAID_DIA_SHORTAGE");
    popup._legal_texts = &LegalTexts(rows);
});

static const AuthoredTemplate ticketDraw(TiketGachaPurchasePopup::address, [](SceneObject& root) {
    auto& popup = root.Add<TiketGachaPurchasePopup>();
    auto& rows = GachaPopup(popup, {1000, 620}, 120);
    auto& icon = ui::Row(rows, "Icon", {.along = Align::Middle});
    ui::Sized(icon, {-1, 120});
    popup._ticket_icon = &GachaImage(icon, "Ticket", {120, 120});
    popup._ticket_count = parts::Holding(rows, "Tickets", "所持数");
});

// Extends an ordinary holding line with an item's icon. The caption stays empty, and the icon is
// handed back through the last parameter.
static HoldingLabels ItemHolding(ui::Parent rows, const char* name, Ref<ItemIcon>& icon) {
    const HoldingLabels line = parts::Holding(rows, name, "");
    // The row is reached through one of its labels, so this depends on the label being a direct
    // child of the row that has the LayoutGroup. The row then gets more height for the icon of 64.
    auto& row = line.before->object().Parent()->GetRequired<LayoutGroup>();
    ui::Sized(row, {-1, 64});
    icon = &parts::Icon(row, "Icon", 64);
    ui::Sized(*icon, {64, 64});
    // New children go to the end of the row, so the icon has to be moved to the front, before the
    // caption.
    icon->object().SetSiblingIndex(0);
    return line;
}

static const AuthoredTemplate exchanged(GachaExchangeCompletedPopup::address, [](SceneObject& root) {
    auto& popup = root.Add<GachaExchangeCompletedPopup>();
    auto& rows = GachaPopup(popup, {1080, 840}, 60);
    auto& style = ui::Row(rows, "Style", {.spacing = 32, .along = Align::Middle});
    ui::Sized(style, {-1, 192});
    auto& place = ui::Area(style, "Icon");
    ui::Sized(place, {192, 192});
    popup._style_icon = &GachaStyleIcon(place, 192);
    // The mark is added to the area after the icon and so lies in front of it, unaffected by the
    // icon's scale.
    popup._new_image = &parts::NewMark(place).object();
    popup._style_name_label =
        &ui::Text(style, "Name", "", {.size = theme.heading, .weight = FontWeight::Bold});
    popup._piece_change_line = ItemHolding(rows, "Pieces", popup._piece_icon);
    popup._amulet_change_line = ItemHolding(rows, "Amulets", popup._amulet_icon);
    // Keeping the whole line lets the pop-up leave it out when there is no amulet to show. The
    // count of exchanges below is kept in the same way.
    popup._amulet_line = popup._amulet_change_line.before->object().Parent();
    popup._exchange_point_change_line = parts::Holding(rows, "Points", "ガチャポイント");
    popup._exchange_count_change_line = parts::Holding(rows, "Left", "交換できる回数");
    popup._exchange_count = popup._exchange_count_change_line.before->object().Parent();
    // The pop-up holds this text and the line with the count as separate objects, so either can be
    // shown without the other.
    auto& unlimited = ui::Text(rows, "Unlimited", "", {.horizontal = Align::Middle});
    ui::Sized(unlimited, {-1, 44});
    parts::Localised(unlimited, "GachaMenu", "UNLIMITED");
    popup._exchange_unlimited_label = &unlimited.object();
});

static const AuthoredTemplate medals(GachaExchangePointCompletedPopup::address, [](SceneObject& root) {
    auto& popup = root.Add<GachaExchangePointCompletedPopup>();
    auto& rows = GachaPopup(popup, {1080, 760}, 96);
    auto& banner = ui::Row(rows, "Banner", {.along = Align::Middle});
    ui::Sized(banner, {-1, 220});
    // The picture has the full height of its row, and a banner of other proportions is fitted
    // inside without being cut.
    popup._banner_image = &GachaImage(banner, "Picture", {660, 220});
    popup._exchange_point_line = parts::Holding(rows, "Points", "ガチャポイント");
    popup._medal_line = parts::Holding(rows, "Medals", "メダル");
});
