/*
 * Builds the profile screen: a card with the player's data, a figure of a style beside it, and two
 * pages for changing the favourite style and the title. It also registers the cells that those
 * pages list and the popup about the rank. The scene function creates the card, the figure and the
 * pages first and then connects them, because the pages refer to objects that belong to the menu.
 * The menu and the favourite style page share one preview and one parent for popups. Each page
 * keeps a list of the menu's objects that it covers.
 */
#include "content/ui/PartyParts.h"
#include "content/ui/StyleParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "engine/render/Camera.h"
#include "game/menus/social/ProfileMenuFavoriteStyleChange.h"
#include "game/menus/social/ProfileMenuScene.h"
#include "game/menus/social/ProfileMenuTitleChange.h"
#include "game/menus/social/ProfileMenuUserLankPopup.h"
#include "game/menus/styles/StylePreview.h"
#include "game/ui/SortFilterButtons.h"
#include "game/ui/StatusItemCells.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/TitleIcon.h"

using namespace solvane;

namespace {

constexpr float figure_width = 760;

// A row with a caption. The caller adds the value, and buttons that belong to it.
LayoutGroup& ProfileRow(LayoutGroup& rows, const char* key, float height = 88) {
    // The key names the row object and also selects the caption in the "Menu" text table, so
    // renaming it changes both.
    auto& row = ui::Row(rows, key, {.spacing = 16});
    ui::Sized(row, {-1, height});
    auto& caption = ui::Text(row, "Caption", "", {.size = theme.small, .color = theme.faint});
    caption.wrap = false;
    parts::Localised(caption, "Menu", key);
    // Every caption has the same fixed width, which makes the values of all rows start at the same
    // x.
    ui::Sized(caption, {170, height});
    return row;
}

Label* Value(LayoutGroup& row, const ui::TextLook& look) { return &parts::Line(row, "Value", 72, look); }

CustomButton* Deed(LayoutGroup& row, const char* key, float width = 140) {
    return &parts::TextButton(row, key, key, {width, 64});
}

// Places a title icon at a given scale. The outer area reserves the scaled size in the layout,
// while the icon inside keeps its own layout and is shrunk by its transform. At 0.64 the area is
// about 358 by 72, which fits the 72 high head row of the title page.
TitleIcon* Title(ui::Parent parent, float scale) {
    auto& place = ui::Area(parent, "Title");
    ui::Sized(place, glm::vec2(560, 112) * scale);
    auto& icon =
        AuthoredTemplate::Find("UI/Common/TitleIcon")->Instantiate(place.object()).GetRequired<TitleIcon>();
    icon.transform().SetLocalScale({scale, scale, 1});
    // Here the icon just shows a title. In the list of titles the same button is left enabled and
    // serves as the cell's button.
    icon._button->SetEnabled(false);
    return &icon;
}

// The player's own profile.
SceneObject& Card(ProfileMenuScene& menu) {
    // The height has to hold the rows: 100 + 112 + 100 + 2 + 88 + 88 = 490, five gaps of 14 make
    // 560, and the padding of 32 above and below makes 624. That leaves 20, so another row needs a
    // taller card.
    auto& card = ui::Panel(menu, "Card", {1080, 644});
    Rect::Of(card.object())->AnchorAt({0, 0.5f}, {0, 0.5f}, {64, -10});
    card.color = Faded(theme.background, 0.78f);
    auto& rows = ui::Column(card, "Rows", {.spacing = 14, .padding = {40, 32}, .stretch = true});
    auto& name = ProfileRow(rows, "PROFILE_NAME", 100);
    menu._name_label = Value(name, {.size = theme.heading, .weight = FontWeight::Bold});
    menu._name_button = Deed(name, "PROFILE_CHANGE");
    auto& title = ProfileRow(rows, "PROFILE_TITLE", 112);
    menu._title_icon = Title(title, 1);
    // Takes up the free width, so the button ends at the right edge of the row.
    ui::Spacer(title);
    menu._title_button = Deed(title, "PROFILE_CHANGE");
    auto& comment = ProfileRow(rows, "PROFILE_COMMENT", 100);
    menu._comment_label = &ui::Text(comment, "Comment", "");
    menu._comment_label->overflow = Overflow::Ellipsis;
    // The comment grows into the width that the caption and the button leave. Text that doesn't
    // fit ends in an ellipsis.
    ui::Sized(*menu._comment_label, {-1, 100}, 1);
    menu._comment_button = Deed(comment, "PROFILE_CHANGE");
    ui::Sized(ui::Fill(rows, "Line", theme.line), {-1, 2});
    auto& rank = ProfileRow(rows, "RANK");
    menu._rank_label = Value(rank, {.size = theme.heading, .weight = FontWeight::Bold});
    // Two buttons of 260, the caption of 170 and three gaps of 16 leave 262 of the row's 1000 for
    // the rank itself.
    menu._rank_button = Deed(rank, "PROFILE_RANK_BONUS", 260);
    menu._mastery_button = Deed(rank, "STYLE_BOUNS", 260);
    auto& id = ProfileRow(rows, "PROFILE_PLAYER_ID");
    menu._id_label = Value(id, {});
    menu._id_button = Deed(id, "PROFILE_COPY");
    return card.object();
}

// Creates a page with a back button of its own, because the menu's back button is among the
// objects that the page covers.
template <class T> T& PageOf(ui::Parent screen, const char* name) {
    auto& page = parts::Page<T>(screen, name);
    page._backButton = &parts::MenuBackButton(page);
    return page;
}

// Puts the main button in the bottom right corner. The menu and both pages use it, so the button
// stays in the same place when a page opens.
CustomButton* Decide(ui::Parent screen, const char* key) {
    auto& button = parts::TextButton(screen, "Decide", key, {420, 88}, ui::ButtonKind::Main);
    Rect::Of(button.object())->AnchorAt({1, 0}, {1, 0}, {-64, 92});
    return &button;
}

void Styles(ProfileMenuFavoriteStyleChange& page) {
    auto& order = AuthoredTemplate::Find("UI/Common/SortFilterButtons")->Instantiate(page.object());
    // The offset of 624 from the right equals the right margin of the list below, so both end at
    // the same x and leave the space beside them to the figure.
    Rect::Of(order)->AnchorAt({1, 1}, {1, 1}, {-624, -32});
    page._sort_filter_buttons = &order.GetRequired<SortFilterButtons>();
    page._scroll_view =
        &parts::Items<ProfileMenuFavoriteStyleChange::CellData>(page, "Styles", "ProfileMenu/StyleIcon", 6);
    Rect::Of(page._scroll_view->object())->Fill(64, 140, 624, 84);
    page._scroll_view->_fromLeft = true;
    page._scroll_view->_choosesOnFocus = true;
    page._scroll_view->_empty->Get<Label>()->text = "表示できるスタイルがありません";
    // The page and its list refer to one button. Replacing it in one of them means replacing it in
    // the other.
    page._change_button = page._scroll_view->_decideButton = Decide(page, "DECISION");
}

void Titles(ProfileMenuTitleChange& page) {
    page._title_scroll_view =
        &parts::Items<ProfileTitleData>(page, "Titles", "ProfileMenu/Title", page.TITLE_ICON_LAYOUT_NUM);
    // The bottom margin of 380 clears the panel about the chosen title, which reaches from 92 to
    // 332. The top margin of 208 clears the head row, which ends at 200.
    Rect::Of(page._title_scroll_view->object())->Fill(64, 208, 64, 380);
    page._title_scroll_view->_fromLeft = true;
    page._title_scroll_view->_choosesOnFocus = true;
    auto& head = ui::Row(page, "Head", {.spacing = 20});
    Rect& above = Rect::Of(head.object())->AnchorAt({0, 1}, {0.5f, 1}, {0, -128});
    // AnchorAt gives the row a single anchor point. Moving the right anchor to 1 stretches it
    // across the page, and the width of -128 then means 64 less than the page on each side.
    above.anchorMax.x = 1;
    above.size = {-128, 72};
    auto& caption = ui::Text(head, "Caption", "", {.size = theme.small});
    parts::Localised(caption, "Menu", "PROFILE_TITLE_NUM");
    page._title_num_label = &ui::Text(head, "Number", "", {.weight = FontWeight::Bold});
    ui::Spacer(head);
    auto& now = ui::Text(head, "Now", "", {.size = theme.small});
    parts::Localised(now, "Menu", "PROFILE_TITLE_NOW");
    page._setting_title = Title(head, 0.64f);

    auto& plate = ui::Panel(page, "Chosen", {1320, 240});
    Rect::Of(plate.object())->AnchorAt({0, 0}, {0, 0}, {64, 92});
    auto& row = ui::Row(plate, "Row", {.spacing = 40, .padding = {40, 24}});
    page._select_title = Title(row, 1);
    auto& words =
        ui::Column(row, "Words", {.spacing = 14, .along = Align::Middle, .stretch = true, .grow = 1});
    page._conditions_text = &parts::Line(words, "Condition", 60, {});
    // The size adapts to the length of the condition but doesn't go above the normal body size.
    page._conditions_text->autoSize = true;
    page._conditions_text->maxSize = theme.body;
    auto& progress = ui::Column(words, "Progress", {.spacing = 10, .stretch = true});
    // The gauge of 16, the gap of 10 and the count of 44 add up to 70.
    ui::Sized(progress, {-1, 70});
    // The page gets the group as one object, so the gauge and its count can be switched together.
    page._progress = &progress.object();
    page._progress_fill = &ui::Gauge(progress, "Gauge", {600, 16});
    page._full_color = theme.good;
    page._part_color = theme.accent;
    page._progress_label = &parts::Line(progress, "Count", 44, {.weight = FontWeight::Bold});
    auto& owned = parts::Pill(plate, "Owned", theme.good, 120, 44);
    owned.text = "獲得";
    // Pill returns its label. The badge is the label's parent, so that hiding it hides the
    // coloured ground too.
    page._badgeImage = owned.object().Parent();
    // The pivot is at half the pill's height and the anchor on the panel's top edge, so 22 of its
    // 44 units stand above the panel.
    Rect::Of(*page._badgeImage)->AnchorAt({0, 1}, {0, 0.5f}, {24, 0});
    page._decision_button = page._title_scroll_view->_decideButton = Decide(page, "DECISION");
}

// Returns the whole pill and not its label, because the cells switch the mark on and off as one
// object.
SceneObject& CurrentMark(ui::Parent parent) {
    auto& label = parts::Pill(parent, "Now", theme.good, 88, 34);
    label.text = "設定中";
    return *label.object().Parent();
}

}

static const AuthoredTemplate favoriteStyle("ProfileMenu/StyleIcon", [](SceneObject& root) {
    parts::SizedRoot(root, {192, 192});
    auto& cell = root.Add<ProfileMenuStyleIcon>();
    auto& icon = AuthoredTemplate::Find("UI/Common/StyleIcon")->Instantiate(root).GetRequired<StyleIcon>();
    cell._style_icon = &icon;
    // The cell uses the button and the selection mark that the icon already has, so it needs no
    // second set on top.
    cell._button = icon.Button();
    cell._chosenMark = icon._select;
    cell._partySetFrame = &CurrentMark(root);
    Rect::Of(*cell._partySetFrame)->AnchorAt({0, 1}, {0, 1}, {6, -6});
});

static const AuthoredTemplate titleCell("ProfileMenu/Title", [](SceneObject& root) {
    // The cell is 16 larger in each direction than the 560 by 112 that a title takes at full
    // scale, which leaves room around the icon.
    parts::SizedRoot(root, {576, 128});
    auto& cell = root.Add<ProfileMenuTitleSelectCell>();
    auto& icon = AuthoredTemplate::Find("UI/Common/TitleIcon")->Instantiate(root).GetRequired<TitleIcon>();
    cell._title_icon = &icon;
    cell._button = icon._button;
    cell._chosenMark = &parts::Shape(root, "Chosen", theme.chosen, 24, 6).object();
    cell._setting_image = &CurrentMark(root);
    Rect::Of(*cell._setting_image)->AnchorAt({1, 1}, {1, 1}, {-4, -4});
});

static const AuthoredTemplate rankBonus("ProfileMenu/UserLankPopup", [](SceneObject& root) {
    auto& popup = root.Add<ProfileMenuUserLankPopup>();
    auto& rows = parts::PopupFrame(popup, {1000, 720});
    rows.spacing = 12;
    popup._bodyLabel = &ui::Text(rows, "Body", "", {.horizontal = Align::Middle});
    ui::Sized(*popup._bodyLabel, {-1, 64});
    auto& rank = ui::Row(rows, "Rank", {.spacing = 20, .along = Align::Middle});
    ui::Sized(rank, {-1, 88});
    popup._playerRankLabel = &ui::Text(rank, "Caption", "", {.color = theme.faint});
    popup._playerRankNumLabel = &ui::Text(
        rank, "Number", "", {.size = theme.title, .color = theme.warning, .weight = FontWeight::Bold});
    // Adds a row with a status cell from the shared template and returns the cell. The rows appear
    // in the order of the calls.
    const auto line = [&](const char* name) {
        auto& row = ui::Row(rows, name, {.along = Align::Middle});
        ui::Sized(row, {-1, 56});
        return &AuthoredTemplate::Find("UI/Common/StatusAddItemCell")
                    ->Instantiate(row.object())
                    .GetRequired<StatusAddItemCell>();
    };
    popup._hpData = line("Health");
    popup._atkData = line("Attack");
    popup._defData = line("Defense");
});

static const AuthoredScene profileMenu("Assets/Scenes/Menu/ProfileMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<ProfileMenuScene>(scene, "ProfileMenu");
    SceneObject& screen = menu.object();
    parts::StyleBackdrop(parts::Behind(menu));
    auto& figure = ui::Area(screen, "Figure").AnchorAt({1, 0}, {1, 0}, {0, 0});
    // Spreading the anchors from bottom to top makes the strip as high as the screen, so the
    // height of 0 below adds nothing to it. The pivot from AnchorAt keeps it at the right edge.
    figure.anchorMin = {1, 0};
    figure.anchorMax = {1, 1};
    figure.size = {figure_width, 0};
    menu._preview = &parts::StyleFigure(scene, 6, figure, 17, -0.34f);

    menu._backButton = &parts::MenuBackButton(screen);
    SceneObject& card = Card(menu);
    menu._favorite_button = Decide(screen, "PROFILE_FAVORITE_STYLE_CHANGE");
    menu._favorite_style_change = &PageOf<ProfileMenuFavoriteStyleChange>(screen, "FavoriteStyle");
    menu._title_change = &PageOf<ProfileMenuTitleChange>(screen, "Titles");
    // Gives the page the menu's own figure, so a style tried on the page appears on the same
    // preview.
    menu._favorite_style_change->_preview = menu._preview;
    Styles(*menu._favorite_style_change);
    Titles(*menu._title_change);
    menu._favorite_style_change->_covered = {&card, &menu._favorite_button->object(),
                                             &menu._backButton->object()};
    // Copy first, then add the figure to the copy. The title page covers the figure, but the
    // favourite style page has to leave it visible for its preview.
    menu._title_change->_covered = menu._favorite_style_change->_covered;
    menu._title_change->_covered.push_back(&figure.object());
    menu._popups = menu._favorite_style_change->_popups = &ui::Area(screen, "Popups").object();
});
