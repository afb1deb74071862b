/*
 * Builds the gacha menu: the banners on the left, the chosen gacha's picture and buttons beside
 * them, and the pages for results, details, exchange and history on top. The helpers create one
 * part each, store the widgets in that part's component and return the component, which the
 * scene's builder links to the menu. Each page starts inactive and fades in and out. The
 * background must be built first, because it starts the `_besides` list that the builder extends
 * at the end.
 */
#include "content/ui/DailyQuestParts.h"
#include "content/ui/GachaParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/gacha/GachaAppealCanvas.h"
#include "game/menus/gacha/GachaBackGround.h"
#include "game/menus/gacha/GachaDetailPage.h"
#include "game/menus/gacha/GachaExchangePage.h"
#include "game/menus/gacha/GachaHistoryPage.h"
#include "game/menus/gacha/GachaMenuScene.h"
#include "game/menus/gacha/GachaResultUI.h"
#include "game/menus/gacha/GachaStyleNamePlate.h"
#include "game/menus/gacha/GachaTopView.h"
#include "game/platform/CameraComponents.h"

using namespace solvane;

namespace {

// `side` and `foot` are the margins at the sides and at the bottom of the screen. The space to the right of
// the banners begins at `besideBanners`.
constexpr float bannersWidth = 420, side = 64, besideBanners = side + bannersWidth + 40, foot = 92;

GachaBackGround& Background(GachaMenuScene& menu) {
    auto& area = ui::Area(menu, "Background");
    auto& background = area.object().Add<GachaBackGround>();
    background._view = &parts::GachaPicture(area);
    // Starts at 524 - 20 = 504 from the left, the same distance at which the column of the banners
    // ends.
    Rect::Of(background._view->object())->Fill(besideBanners - 20, 0, 0, 0);
    SceneObject& safe = parts::MenuArea(area).object();
    // The background of the banners reaches beyond the safe area, to the edges of the screen.
    auto& banners = ui::Fill(safe, "Side", theme.background);
    banners.bottomColor = theme.surface;
    // Assigns a new list. The scene's builder later appends to it, so this must run before that.
    menu._besides = {&banners.object()};
    Rect& column = Rect::Of(banners.object())->Fill(-400, -400, 0, -400);
    // Both horizontal anchors now lie on the left edge, so `size.x` is a real width. The width is
    // 400 + 524 - 20 = 904 and the centre is at 452 - 400 = 52, so the column runs from -400 to
    // 504.
    column.anchorMax.x = 0;
    column.size.x = 400 + besideBanners - 20;
    column.position.x = column.size.x / 2 - 400;
    SceneObject& plate = background._view->_style_name_plate->object();
    // The plate is created as part of the picture, which fills the screen to its edges. It moves
    // to the safe area here, and is anchored only afterwards because anchors refer to the parent.
    plate.SetParent(&safe, false);
    Rect::Of(plate)->AnchorAt({1, 0}, {1, 0}, {-side, foot + 212});
    auto& appeals = ui::Column(safe, "Appeals", {.spacing = 14, .fit = true});
    Rect::Of(appeals.object())->AnchorAt({0, 0}, {0, 0}, {besideBanners, foot + 212});
    auto& canvas = appeals.object().Add<GachaAppealCanvas>();
    background._appeal_canvas = &canvas;
    // Places 0 to 3 go to the list for images, and places 4 to 7 to the list for texts. Each place
    // has both a picture and a ribbon, and stays inactive, so unused places take no room in the
    // column.
    for (int i = 0; i < 8; ++i) {
        auto& place = ui::Area(appeals, "Appeal");
        ui::Sized(place, {500, 56});
        auto& item = place.object().Add<GachaAppealItem>();
        // The column sets the position of the outer area. This inner area can be moved on its own
        // without disturbing the layout.
        auto& moved = ui::Area(place, "Moved");
        item._moved = &moved;
        item._appealImage = &ui::Picture(moved, "Picture", {500, 56});
        item._appealImage->color = Color(1);
        item._appealImage->hittable = false;
        auto& ribbon = ui::Fill(moved, "Ribbon", theme.alert);
        ribbon.bottomColor = ParseColor("#7A4FD0");
        ribbon.radius = 12;
        ribbon.hittable = false;
        item._appealRibbon = &ribbon.object();
        item._appealText =
            &ui::Text(ribbon, "Text", "", {.weight = FontWeight::Bold, .horizontal = Align::Middle});
        place.object().SetActive(false);
        (i < 4 ? canvas._gachaAppealImage : canvas._gachaAppealText).push_back(&item);
    }
    return background;
}

GachaButton& DrawButton(LayoutGroup& row, const char* name, GachaPurchaseType type) {
    auto& back = ui::PushButton<CustomButton>(
        row, name, "", type == GachaPurchaseType::Ten ? ui::ButtonKind::Main : ui::ButtonKind::Plain,
        {400, 168});
    SceneObject& root = back.object();
    // The button's built-in label is hidden, since the button gets its own texts below. This must
    // come before they are added, while the built-in label is the only one to be found.
    back.object().GetInChildren<Label>()->object().SetActive(false);
    auto& button = root.Add<GachaButton>();
    button._gacha_purchase_type = type;
    button._button = &back;
    button._main_text = &ui::Text(
        root, "Draws", "", {.size = theme.heading, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    // In the button's height of 168, the text takes 24 to 84 from the top. The cost takes 92 to
    // 148, so a gap of 8 remains between them.
    Rect::Of(button._main_text->object())->Fill(16, 24, 16, 84);
    auto& cost = parts::Shape(root, "Cost", theme.dim, 28);
    Rect::Of(cost.object())->Fill(60, 92, 60, 20);
    auto& price = ui::Row(cost, "Price", {.spacing = 12, .along = Align::Middle});
    button._cost_image = &ui::Picture(price, "Icon", {44, 44});
    button._cost_image->color = Color(1);
    button._cost_image->fit = PictureFit::Whole;
    button._cost_count_text =
        &ui::Text(price, "Count", "", {.size = theme.heading, .weight = FontWeight::Bold});
    button._cost_back_ground = &cost.object();
    button._sub_text = &parts::Pill(root, "Note", theme.alert, 340, 44);
    // Pill returns the label, so its parent is the colored shape, which has to be shown or hidden
    // together with the text.
    button._sub_back_ground = button._sub_text->object().Parent();
    // The middle of the pill lies on the button's upper edge, so half of its height of 44 stands
    // out above the button.
    Rect::Of(*button._sub_back_ground)->AnchorAt({0.5f, 1}, {0.5f, 0.5f}, {0, 0});
    auto& paid = ui::Text(cost, "Paid", "有償",
                          {.size = theme.tiny, .color = theme.warning, .weight = FontWeight::Bold});
    Rect::Of(paid.object())->AnchorAt({0, 0.5f}, {0, 0.5f}, {18, 0}).size = {60, 40};
    button._notation = &paid.object();
    // Replaces the hidden label as the button's caption.
    back.caption = button._main_text;
    back._subGraphics = {button._cost_image, button._cost_count_text, &paid,
                         &button._sub_back_ground->GetRequired<Image>(), button._sub_text};
    return button;
}

// The key serves both as the object's name and as the entry in the "GachaMenu" table, so the
// button is created without a text.
CustomButton& SideButton(ui::Parent column, const char* key) {
    auto& button = ui::PushButton<CustomButton>(column, key, "", ui::ButtonKind::Plain, {340, 76});
    parts::Localised(*button.object().GetInChildren<Label>(), "GachaMenu", key);
    return button;
}

// Gives every page the same base: a component of the requested type, a backdrop behind the
// content, and a fade for opening and closing. The caller adds the content to the page while it is
// inactive.
template <class Page> Page& GachaPage(SceneObject& screen, const char* name) {
    SceneObject& root = ui::Area(screen, name).object();
    auto& page = root.Add<Page>();
    parts::Backdrop(root);
    root.Add<CanvasGroup>();
    root.Add<StateAnimation>().AddInOut(FadeSheet());
    page._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
    root.SetActive(false);
    return page;
}

// Adds the area for a page's content.
Rect& Room(ui::Parent page, const char* name, float top, float bottom = foot) {
    return ui::Area(page, name).Fill(210, top, 210, bottom);
}

GachaResultUI& ResultPage(SceneObject& screen) {
    auto& page = GachaPage<GachaResultUI>(screen, "Result");
    page._use_item_info = &parts::GachaHoldings(page);
    auto& title = ui::Text(page, "Title", "ガチャ結果", {.size = theme.title, .weight = FontWeight::Bold});
    Rect::Of(title.object())->AnchorAt({0, 1}, {0, 1}, {side, -32}).size = {600, 72};
    page._gacha_item_list =
        &parts::Items<GachaResultData::StyleResultData>(page, "Styles", "Gacha/GachaItem", 5, 0);
    page._gacha_item_list->_columnSpacing = 0;
    Rect::Of(page._gacha_item_list->object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -120}).size = {1640, 748};
    auto& points = ui::Row(page, "Points", {.spacing = 16, .fit = true});
    Rect::Of(points.object())->AnchorAt({0, 0}, {0, 0}, {side, foot + 22});
    ui::Text(points, "Caption", "ガチャポイント", {.size = theme.small, .color = theme.faint});
    page._before_exchange_point_num_label = &ui::Text(points, "Before", "", {.weight = FontWeight::Bold});
    ui::Text(points, "Arrow", "→", {.color = theme.faint});
    page._after_exchange_point_num_label =
        &ui::Text(points, "After", "", {.color = theme.warning, .weight = FontWeight::Bold});
    // The whole row is stored, so the caption, the arrow and both numbers can be hidden at once.
    page._exchange_point = &points.object();
    const auto button = [&](const char* name, const char* text, ui::ButtonKind kind, float x) {
        auto& made = ui::PushButton<CustomButton>(page, name, text, kind, {400, 92});
        Rect::Of(made.object())->AnchorAt({1, 0}, {1, 0}, {x, foot});
        parts::ButtonGlyph(made);
        return &made;
    };
    // The right edge of this button is 64 + 428 = 492 from the screen's right side. The other
    // button takes 64 to 464, which leaves a gap of 28.
    page._gacha_result_ok_button = button("Ok", "OK", ui::ButtonKind::Plain, -side - 428);
    page._draw_again_button = button("Again", "もう一度まわす", ui::ButtonKind::Main, -side);
    return page;
}

GachaDetailPage& DetailPage(SceneObject& screen) {
    auto& page = GachaPage<GachaDetailPage>(screen, "Details");
    page._backButton = &parts::MenuBackButton(page);
    auto& tabs = ui::Area(page, "Tabs").AnchorAt({0, 1}, {0, 1}, {210, -128});
    // Two tabs of 400 with a gap of 12 make 812. The offset of 210 lines them up with the content
    // that Room places below.
    tabs.size = {2 * 412 - 12, 72};
    page._common_tab_bar = &parts::TabBar(tabs, "TabBar", 2, {400, 72});
    auto& detail = Room(page, "Detail", 232);
    page._detail_tab = &detail.object();
    auto& rows = ui::Column(detail, "Rows", {.spacing = 20, .stretch = true});
    page._period_label = &parts::Value(rows, "Period", "開催期間");
    // The row that holds the caption and the value, so that both disappear together.
    page._period = page._period_label->object().Parent();
    page._gacha_outline_info_label = &ui::Text(rows, "Text", "");
    // A width of -1 sets no fixed width. The column stretches the text instead, and only the
    // height of 200 is fixed.
    ui::Sized(*page._gacha_outline_info_label, {-1, 200});
    auto& pickup = ui::Column(rows, "Pickup", {.spacing = 16, .stretch = true, .grow = 1});
    page._pickup = &pickup.object();
    auto& heading = ui::Row(pickup, "Heading");
    ui::Sized(heading, {-1, 48});
    parts::Heading(heading).text = "ピックアップ";
    auto& styles =
        parts::Items<GachaResultData::StyleResultData>(pickup, "Styles", "Gacha/PickupStyleItem", 6, 0);
    ui::Sized(styles, {-1, 100}, 1);
    styles._fromLeft = true;
    page._pickup_style_list = &styles;
    auto& rates = Room(page, "Rates", 232);
    page._rate_tab = &rates.object();
    // Shares its place with the details, so just one of the two may be active. The details are
    // shown first.
    rates.object().SetActive(false);
    page._rate_list = &parts::Items<GachaRate>(rates, "List", "Gacha/RateCell", 1, 6);
    // The lower 60 are left for the note, which is 44 high.
    Rect::Of(page._rate_list->object())->Fill(0, 0, 0, 60);
    auto& note = ui::Text(rates, "Note", "", {.size = theme.small, .color = theme.faint});
    parts::Localised(note, "GachaMenu", "PERCENTAGE_OF_OFFER_CAUTION_NOTE");
    Rect::Of(note.object())->AnchorAt({0, 0}, {0, 0}, {0, 0}).size = {1500, 44};
    return page;
}

GachaExchangePage& ExchangePage(SceneObject& screen) {
    auto& page = GachaPage<GachaExchangePage>(screen, "Exchange");
    page._backButton = &parts::MenuBackButton(page);
    auto& points = ui::Row(page, "Points", {.spacing = 20, .fit = true});
    Rect::Of(points.object())->AnchorAt({1, 1}, {1, 1}, {-210, -136});
    ui::Text(points, "Caption", "ガチャポイント", {.color = theme.faint});
    page._exchange_point_num_label = &ui::Text(
        points, "Count", "", {.size = theme.title, .color = theme.warning, .weight = FontWeight::Bold});
    auto& note = ui::Text(page, "Note", "", {.size = theme.small, .color = theme.faint});
    parts::Localised(note, "GachaMenu", "EXCHANGE_LINEUP_POPUP_BODY");
    Rect::Of(note.object())->AnchorAt({0, 1}, {0, 1}, {210, -136}).size = {1000, 64};
    page._list = &parts::Items<GachaExchangeScrollItemData>(page, "Styles", "Gacha/ExchangeCell");
    page._list->_wrapsAround = true;
    // The note above ends at 136 + 64 = 200 from the top, so the list begins 24 below it.
    Rect::Of(page._list->object())->Fill(210, 224, 210, foot);
    return page;
}

GachaHistoryPage& HistoryPage(SceneObject& screen) {
    auto& page = GachaPage<GachaHistoryPage>(screen, "History");
    page._backButton = &parts::MenuBackButton(page);
    auto& heads = ui::Row(page, "Heads", {.spacing = 24, .padding = {32, 0}});
    Rect& above = Rect::Of(heads.object())->AnchorAt({0, 1}, {0.5f, 1}, {0, -136});
    // With the anchors at both sides, the width in `size` is relative to the page: -420 leaves 210
    // free on each side, because the pivot is in the middle.
    above.anchorMax.x = 1;
    above.size = {-420, 48};
    const auto head = [&](const char* text, float width, Align align = Align::Start) {
        auto& label =
            ui::Text(heads, text, text, {.size = theme.small, .color = theme.faint, .horizontal = align});
        // A negative width marks the column that grows to fill the rest of the row. Only the
        // gacha's name uses it, and the other columns keep their fixed widths.
        ui::Sized(label, {width, 44}, width < 0 ? 1 : 0);
    };
    head("日時", 320);
    head("ガチャ", -1);
    head("有償ダイヤ", 200, Align::End);
    head("無償ダイヤ", 200, Align::End);
    page._list = &parts::Items<GachaHistoryData>(page, "Uses", "Gacha/HistoryCell", 1, -8);
    page._list->_wrapsAround = true;
    // Leaves foot + 56 = 148 at the bottom. The note takes 92 to 136 there, so 12 remain between
    // the note and the list.
    Rect::Of(page._list->object())->Fill(200, 190, 200, foot + 56);
    auto& note = ui::Text(page, "Note", "", {.size = theme.small, .horizontal = Align::Middle});
    parts::Localised(note, "GachaMenu", "GACHA_HISTORY_POPUP_BODY");
    Rect::Of(note.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, foot}).size = {1500, 44};
    // The list brings its own label for the case that it has no entries. Only the text is set
    // here.
    parts::Localised(*page._list->_empty->Get<Label>(), "GachaMenu", "GACHA_HISTORY_EMPTY");

    // The page for a single use is a child of the history page, so it can be visible only while
    // the history page is active. It is added last and so covers the list.
    auto& details = GachaPage<GachaHistoryDetailPage>(page.object(), "Use");
    page._details = &details;
    details._backButton = &parts::MenuBackButton(details);
    auto& line = ui::Row(details, "Line", {.spacing = 32});
    Rect::Of(line.object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -132}).size = {1600, 64};
    details._gacha_name_label =
        &parts::Line(line, "Gacha", 56, {.size = theme.heading, .weight = FontWeight::Bold});
    // The name grows to take the width that the date, the icon and the cost leave free.
    ui::Sized(*details._gacha_name_label, {-1, 56}, 1);
    details._date_label = &ui::Text(line, "Date", "", {.color = theme.faint});
    details._use_item_image = &ui::Picture(line, "Icon", {52, 52});
    details._use_item_image->color = Color(1);
    details._use_item_image->fit = PictureFit::Whole;
    details._use_item_count_label = &ui::Text(line, "Cost", "", {.weight = FontWeight::Bold});
    details._style_list =
        &parts::Items<GachaResultData::StyleResultData>(details, "Styles", "Gacha/GachaItem", 5, 0);
    details._style_list->_columnSpacing = 0;
    Rect::Of(details._style_list->object())->Fill(140, 216, 140, foot);
    return page;
}

}

static const AuthoredScene gachaMenu("Assets/Scenes/Gacha", [](Scene& scene) {
    auto& canvas = ui::Screen(scene, "Gacha");
    SceneObject& screen = canvas.object();
    auto& menu = screen.Add<GachaMenuScene>();
    menu._canvasList = {&canvas};
    screen.Add<CameraOverlaySetting>();
    menu._gacha_back_ground = &Background(menu);
    SceneObject& safe = parts::MenuArea(screen).object();

    menu._backButton = &parts::MenuBackButton(safe);
    menu._use_item_info = &parts::GachaHoldings(safe);
    menu._banner_list = &parts::Items<GachaInfo>(safe, "Banners", "Gacha/BannerCell", 1, -6);
    // Moving the focus to a banner already chooses it, without a separate press.
    menu._banner_list->_choosesOnFocus = true;
    auto& banners = *Rect::Of(menu._banner_list->object());
    // The position and height are meant for the anchors set below, which span the full height. The
    // height is then the parent's minus 210, and the centre lies at (92 - 118) / 2 = -13, so 118
    // stay free at the top and 92 at the bottom. The width of 440 adds 10 on each side of the
    // banners.
    banners.AnchorAt({0, 0.5f}, {0, 0.5f}, {side - 10, (foot - 118) / 2}).size = {bannersWidth + 20,
                                                                                  -118 - foot};
    banners.anchorMin.y = 0;
    banners.anchorMax.y = 1;

    auto& name = ui::Column(safe, "Name", {.spacing = 12, .fit = true});
    name.across = Align::Start;
    Rect::Of(name.object())->AnchorAt({0, 1}, {0, 1}, {besideBanners, -124});
    menu._logo_image = &ui::Picture(name, "Logo", {760, 220});
    menu._logo_image->color = Color(1);
    menu._logo_image->hittable = false;
    menu._name_label = &ui::Text(name, "Name", "", {.size = theme.title, .weight = FontWeight::Bold});
    menu._name_label->outline = 7;
    menu._name_label->outlineColor = ParseColor("#5A2A9C");
    menu._period_label = &ui::Text(name, "Period", "", {.size = theme.body, .weight = FontWeight::Bold});
    menu._period_label->plate = theme.plate;

    auto& ways = ui::Column(safe, "Ways", {.spacing = 16, .fit = true});
    Rect::Of(ways.object())->AnchorAt({1, 1}, {1, 1}, {-side, -136});
    menu._gacha_detail_button = &SideButton(ways, "GACHA_DETAIL_AND_RATIO");
    menu._gacha_history_button = &SideButton(ways, "GACHA_HISTORY");
    auto& exchange = ui::Column(ways, "Exchange", {.spacing = 8, .fit = true});
    menu._exchange_lineup_button = &SideButton(exchange, "EXCHANGE_LINEUP");
    auto& points = ui::Panel(exchange, "Points", {340, 60});
    points.color = Faded(theme.background, 0.86f);
    points.shadow.a = 0;
    auto& line = ui::Row(points, "Row", {.spacing = 12, .padding = {20, 0}});
    ui::Text(line, "Caption", "ガチャポイント", {.size = theme.tiny, .color = theme.faint});
    // Pushes the number to the right end of the panel, while the caption stays at the left.
    ui::Spacer(line);
    menu._exchange_point_num_label = &ui::Text(line, "Count", "", {.weight = FontWeight::Bold});
    // Holds the button and the points together, so a gacha without an exchange can hide both at
    // once.
    menu._exchange_point = &exchange.object();

    auto& draws = ui::Row(safe, "Draws", {.spacing = 24, .fit = true});
    Rect::Of(draws.object())->AnchorAt({1, 0}, {1, 0}, {-side, foot});
    menu._once_a_day_gacha_button = &DrawButton(draws, "OnceADay", GachaPurchaseType::OnceADay);
    menu._one_gacha_button = &DrawButton(draws, "One", GachaPurchaseType::One);
    menu._ten_gacha_button = &DrawButton(draws, "Ten", GachaPurchaseType::Ten);

    // The pages are added after the menu's own widgets and to the same parent, so an open page is
    // drawn in front of them.
    menu._result_ui = &ResultPage(safe);
    menu._details = &DetailPage(safe);
    menu._exchange = &ExchangePage(safe);
    menu._history = &HistoryPage(safe);
    // Must come after the pages and the background are built, because it takes buttons and
    // displays out of both.
    menu._besides.insert(
        menu._besides.end(),
        {&menu._backButton->object(), &menu._use_item_info->object(), &menu._banner_list->object(),
         &ways.object(), &menu._gacha_back_ground->_view->_style_name_plate->_info_button->object(),
         &menu._result_ui->_use_item_info->object(), &menu._result_ui->_gacha_result_ok_button->object(),
         &menu._result_ui->_draw_again_button->object()});
    auto& popups = ui::Area(safe, "Popups").object();
    // The menu, the results and the exchange share one area for popups. It is added after the
    // pages, so a popup opened from a page appears in front of that page.
    menu._popups = menu._result_ui->_popups = menu._exchange->_popups = &popups;
    // A child of the screen and not of the safe area, so it covers the whole screen, in front of
    // the popups as well.
    menu._tutorial_root = &ui::Area(screen, "Tutorial").object();
    // Keep the menu invisible until it has loaded the open gachas.
    screen.Add<CanvasGroup>().alpha = 0;
    screen.Add<StateAnimation>().AddInOut(FadeSheet());
    menu._animationPlayer = &screen.Add<UISimpleAnimationPlayer>();
});
