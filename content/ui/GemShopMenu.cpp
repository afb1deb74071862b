/*
 * Builds the gem shop: the cell for one item on sale, the menu with its tabs, gem counts, list and
 * legal notices, and the popup that asks for a year and month. The scene names the cell template
 * when it makes its list, and the components GemShopCell, GemShopMenuScene and GemShopAgePopup
 * receive pointers to the parts they fill. Most texts are therefore empty here, apart from fixed
 * captions and localised ones.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/shop/GemShopMenuScene.h"
#include "game/ui/NumInputValidator.h"
#include "game/ui/TimeLimitInfo.h"

using namespace solvane;

static const AuthoredTemplate gemShopCell("GemShopMenu/Cell", [](SceneObject& root) {
    parts::SizedRoot(root, {888, 216});
    auto& cell = root.Add<GemShopCell>();
    auto& back = root.Add<Image>();
    back.color = theme.raised;
    back.radius = theme.radius;
    cell._button = &root.Add<CustomButton>();
    // High enough for three lines of contents and the remaining time, so that no text must shrink and all
    // cells have the same text size.
    constexpr float height = 200, head_height = 48, gap = 4, below_height = height - head_height - gap;
    // The vertical padding of 8 on both sides turns the cell's 216 into the 200 of height. Below
    // the head and the gap, 200 - 48 - 4 = 148 remains. If the cell's size changes, change height
    // too.
    auto& row = ui::Row(root, "Row", {.spacing = 16, .padding = {16, 8}});
    // The group sits on the row and not on the root, so changing its alpha affects the contents
    // but leaves the background and the cursor as they are.
    cell._look = &row.object().Add<CanvasGroup>();
    cell._banner = &ui::Picture(row, "Banner", {176, 176});
    cell._banner->color = Color(1);
    cell._banner->hittable = false;
    auto& words = ui::Column(row, "Words", {.spacing = gap, .stretch = true});
    ui::Sized(words, {-1, height}, 1);
    auto& head = ui::Row(words, "Head", {.spacing = 12});
    ui::Sized(head, {-1, head_height});
    cell._name = &parts::Line(head, "Name", head_height, {.weight = FontWeight::Bold});
    cell._price = &ui::Text(head, "Price", "", {.size = theme.heading, .weight = FontWeight::Bold});
    // The price stays on one line, so a long name has to give way to it and not the reverse.
    cell._price->wrap = false;
    auto& below = ui::Row(words, "Below", {.spacing = 10});
    ui::Sized(below, {-1, below_height}, 1);
    // The texts are added before the icons and therefore stand to their left.
    auto& texts = ui::Column(below, "Texts", {.spacing = gap, .stretch = true});
    ui::Sized(texts, {-1, below_height}, 1);
    // Makes a fixed set of four icons for the cell to fill. They share one name, so reach them
    // through _bonus_icons. If all four show at a width of 108, they and their gaps take 4 * 118 =
    // 472 of the 664 units beside the banner, which leaves 192 for the texts.
    for (int i = 0; i < 4; ++i)
        cell._bonus_icons.push_back(&parts::Icon(below, "Icon", 108));
    cell._contents = &ui::Text(texts, "Contents", "", {.size = theme.small, .color = theme.faint});
    cell._contents->vertical = Align::Start;
    // The text may shrink but not grow beyond the small size. The time limit and the gap take 44
    // of the 148 units, so 104 remain for the contents.
    cell._contents->autoSize = true;
    cell._contents->maxSize = theme.small;
    ui::Sized(*cell._contents, {-1, 40}, 1);
    auto& limit = AuthoredTemplate::Find("UI/Common/TimeLimit")->Instantiate(texts.object());
    cell._time_limit = &limit.GetRequired<TimeLimitInfo>();
    ui::Sized(*cell._time_limit, {-1, 40});
    parts::ButtonCursor(*cell._button, theme.radius, 0);
});

static const AuthoredScene gemShopMenu("Assets/Scenes/Menu/GemShopMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<GemShopMenuScene>(scene, "GemShopMenu");
    SceneObject& screen = menu.object();
    menu._backButton = &parts::MenuBackButton(screen);
    auto& tabs = ui::Area(screen, "Tabs").AnchorAt({0, 1}, {0, 1}, {64, -120});
    // Four tabs of 280 and three gaps of 12 make 1156. The 4 appears again in the TabBar call and
    // must stay the same.
    tabs.size = {4 * 292 - 12, 72};
    menu._tab_bar = &parts::TabBar(tabs, "TabBar", 4);

    auto& gems = ui::Row(screen, "Gems", {.spacing = 36, .along = Align::End});
    Rect::Of(gems.object())->AnchorAt({1, 1}, {1, 1}, {-64, -124}).size = {580, 64};
    // Adds a caption with its number and returns only the number's label, which is the part the
    // menu changes. The call order puts paid gems to the left of free ones.
    const auto count = [&](const char* name, const char* caption) {
        auto& pair = ui::Row(gems, name, {.spacing = 12, .fit = true});
        ui::Text(pair, "Caption", caption, {.size = theme.small, .color = theme.faint});
        return &ui::Text(pair, "Count", "", {.weight = FontWeight::Bold});
    };
    menu._paid_gem_count = count("Paid", "有償ダイヤ");
    menu._free_gem_count = count("Free", "無償ダイヤ");

    menu._list = &parts::Items<GemShopGoods>(screen, "Goods", "GemShopMenu/Cell", 2);
    menu._list->_fillsRow = true;
    // The list starts 24 units below the tabs, which end at 120 + 72 = 192. It stops 184 above the
    // bottom, 16 above the page buttons, which reach up to 88 + 80 = 168.
    Rect::Of(menu._list->object())->Fill(56, 216, 56, 184);

    auto& pages = ui::Row(screen, "Pages", {.spacing = 24});
    Rect::Of(pages.object())->AnchorAt({0, 0}, {0, 0}, {64, 88}).size = {900, 80};
    // The key serves as both the object's name and the key of its text. The button is made with an
    // empty caption, and the label that PushButton creates inside it is then localised. Two
    // buttons of 420 and the gap take 864 of the row's 900.
    const auto page = [&](const char* key) {
        auto& button = ui::PushButton<CustomButton>(pages, key, "", ui::ButtonKind::Quiet, {420, 72});
        parts::Localised(*button.object().GetInChildren<Label>(), "Menu", key);
        return &button;
    };
    menu._funds_settlement_button = page("FUNDS_SETTLEMENT");
    menu._specified_commercial_transactions_button = page("SPECIFIED_COMMERCIAL_TRANSACTIONS");
    auto& note =
        ui::Text(screen, "Note", "", {.size = theme.small, .color = theme.faint, .horizontal = Align::End});
    // The note shares the height and offset of the page buttons but hangs on the right edge. With
    // margins of 64, both fit side by side on screens at least 64 + 900 + 820 + 64 = 1848 units
    // wide.
    Rect::Of(note.object())->AnchorAt({1, 0}, {1, 0}, {-64, 88}).size = {820, 80};
    parts::Localised(note, "GemShopMenuText", "NOTE");
    // Added last so that popups lie above the rest of the menu.
    menu._popups = &ui::Area(screen, "Popups").object();
});

// The address comes from the popup's class, so the name used to register the template and the one
// known to the class can't drift apart.
static const AuthoredTemplate gemShopAgePopup(GemShopAgePopup::address, [](SceneObject& root) {
    auto& popup = root.Add<GemShopAgePopup>();
    auto& rows = parts::PopupFrame(popup, {1000, 560});
    rows.spacing = 20;
    rows.along = Align::Middle;
    popup._bodyLabel = &ui::Text(rows, "Body", "", {.horizontal = Align::Middle});
    ui::Sized(*popup._bodyLabel, {-1, 110});
    auto& middle = ui::Row(rows, "Middle", {.along = Align::Middle});
    ui::Sized(middle, {-1, 88});
    popup._field = &ui::Field(middle, "Field", "年と月を6桁で", 480);
    // The placeholder asks for year and month in six digits, for example 200104 for April 2001, so
    // the limit stops input at exactly that length. It doesn't catch shorter input or a month such
    // as 13.
    popup._field->characterLimit = 6;
    // The validator sits on the field's own object but doesn't look for the field itself, so it
    // must be given the pointer.
    popup._field->object().Add<NumInputValidator>()._inputField = popup._field;
});
