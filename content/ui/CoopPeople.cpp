/*
 * Registers the templates of the pages about earlier co-op battles and of the popup with a
 * player's details. RecordPage gives both pages the same frame. The page of battles lists them
 * with a scroll view and contains a copy of the page of members, which in turn holds three copies
 * of the member cell. The popup reuses the cell of the friend menu and switches off its inner
 * buttons. Texts that depend on a battle or player stay empty here, and the components get
 * references to their labels.
 */
#include "content/ui/CoopLobby.h"
#include "content/ui/Windows.h"
#include "game/core/LocalizeManager.h"
#include "game/input/PageCursor.h"
#include "game/multiplayer/menus/MultiplayFriendUserInfoPopup.h"
#include "game/multiplayer/menus/MultiplayUserIcon.h"
#include "game/multiplayer/menus/QuestHistory.h"
#include "game/ui/TitleIcon.h"

using namespace solvane;

namespace {

// The width of both kinds of cell and of the columns that hold them. Sharing it keeps the edges of
// the two pages in line.
constexpr float record_width = 1500;

// Adds the background, back button and animation of a page about earlier co-op battles. The page opens over
// the lobby.
template <class T> T& RecordPage(SceneObject& root) {
    root.Add<Rect>().Fill();
    root.SetActive(false);
    root.Add<CanvasGroup>();
    root.Add<StateAnimation>().AddInOut(FadeSheet(0.15f));
    auto& page = root.Add<T>();
    page._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
    parts::Backdrop(root);
    page._backButton = &parts::MenuBackButton(root);
    return page;
}

}

// One battle in the list. The root is image and button in one, so a press anywhere on the row
// counts. The words need 50 + 4 + 40 = 94 of their height of 96, so there is hardly room for
// larger text.
static const AuthoredTemplate play("Multiplay/QuestHistoryItem", [](SceneObject& root) {
    parts::SizedRoot(root, {record_width, 132});
    auto& cell = root.Add<MultiplayQuestHistoryItem>();
    auto& back = root.Add<Image>();
    back.color = theme.raised;
    back.radius = theme.radius;
    cell._button = &root.Add<CustomButton>();
    auto& row = ui::Row(root, "Row", {.spacing = 32, .padding = {32, 12}});
    cell.result_logo = &ui::Picture(row, "Result", {152, 76});
    cell.evaluation_icon = &ui::Picture(row, "Rank", {88, 88});
    for (auto& picture : {cell.result_logo, cell.evaluation_icon})
        picture->color = Color(1);
    // Of the parts in the row, only this column grows, so the time and the arrow stay at the right
    // end whatever the length of the quest's name.
    auto& words = ui::Column(row, "Words", {.spacing = 4, .stretch = true});
    ui::Sized(words, {-1, 96}, 1);
    cell.difficulty_text =
        &parts::Line(words, "Quest", 50, {.size = theme.subheading, .weight = FontWeight::Bold});
    auto& time = ui::Row(words, "Time", {.spacing = 16});
    ui::Sized(time, {-1, 40});
    parts::LobbyText(time, "LABEL_CLAER_TIME", {.size = theme.small, .color = theme.faint});
    cell.clear_time_text = &ui::Text(time, "Clear", "", {.weight = FontWeight::Bold});
    cell.before_time_text =
        &ui::Text(row, "Before", "", {.size = theme.small, .color = theme.faint, .horizontal = Align::End});
    ui::Sized(*cell.before_time_text, {180, 60});
    ui::Text(row, "Arrow", "▶", {.size = theme.small, .color = theme.faint});
});

// One member of an earlier battle. The scaled icon is 192 * 0.84, about 161 high, and fits in the
// 172 that the cell's padding leaves.
static const AuthoredTemplate companion("Multiplay/MemberHistoryItem", [](SceneObject& root) {
    parts::SizedRoot(root, {record_width, 196});
    auto& item = root.Add<MultiplayMemberHistoryItem>();
    auto& back = root.Add<Image>();
    back.color = theme.raised;
    back.radius = theme.radius;
    item._button = &root.Add<CustomButton>();
    auto& row = ui::Row(root, "Row", {.spacing = 32, .padding = {24, 12, 32, 12}});
    item.user_icon = &parts::ScaledCopy<MultiplayUserIcon>(row, "Multiplay/UserIcon", {192, 192}, 0.84f);
    auto& words = ui::Column(row, "Words", {.spacing = 8, .stretch = true});
    ui::Sized(words, {-1, 160}, 1);
    item.name_text = &parts::Line(words, "Name", 52, {.size = theme.heading, .weight = FontWeight::Bold});
    // Player names are shown as they are, without reading tags in them.
    item.name_text->markup = false;
    auto& more = ui::Row(words, "More", {.spacing = 32});
    ui::Sized(more, {-1, 80});
    // Scaled to 392 by about 78, just under the row's height of 80.
    item.title_icon = &parts::ScaledCopy<TitleIcon>(more, "UI/Common/TitleIcon", {560, 112}, 0.7f);
    // The title is only shown here; its own button would otherwise take presses meant for the
    // cell.
    item.title_icon->_button->SetEnabled(false);
    parts::LobbyText(more, "ROOM_CONDITION", {.size = theme.small, .color = theme.faint});
    item.member_combat_power_text = &ui::Text(
        more, "Power", "", {.size = theme.subheading, .color = theme.warning, .weight = FontWeight::Bold});
    auto& follow = ui::PushButton<CustomButton>(row, "Follow", "", ui::ButtonKind::Main, {320, 80});
    item.follow_button = &follow;
    // The button is created without a text. The component gets the label separately, so it can
    // change the wording, for example when the follow state changes.
    item.button_label = follow.object().GetInChildren<Label>();
});

// The page of members, which the page of battles contains. It has a fixed set of three cells, so
// nothing scrolls.
static const AuthoredTemplate companions("Multiplay/MemberHistory", [](SceneObject& root) {
    auto& page = RecordPage<MultiPlayUIMemberHistoryPopUp>(root);
    auto& rows = ui::Column(root, "Members", {.spacing = 20});
    // A cell of 196 and a gap of 20 make 216, so three take 648, counting one gap after the last.
    // The column starts 150 below the top and ends at 798, which leaves 22 before the total at
    // 820. Another cell height or count needs a new position for the total.
    Rect::Of(rows.object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -150}).size = {record_width, 3 * 216};
    for (int i = 0; i < 3; ++i) {
        auto& item = AuthoredTemplate::Find("Multiplay/MemberHistoryItem")->Instantiate(rows.object());
        // Tells the column how large the copy is; the measures are those of the template's root.
        ui::Sized(item.GetRequired<Rect>(), {record_width, 196});
        page.member_history_items.push_back(&item.GetRequired<MultiplayMemberHistoryItem>());
    }
    auto& total = ui::Row(root, "Total", {.spacing = 20, .along = Align::End});
    Rect::Of(total.object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -820}).size = {record_width, 64};
    parts::LobbyText(total, "ROOM_POWER", {.color = theme.faint});
    page.total_combat_power_text = &ui::Text(
        total, "Power", "", {.size = theme.heading, .color = theme.warning, .weight = FontWeight::Bold});
    // Added last, so that popups lie above the cells and the total.
    page._popups = &ui::Area(root, "Popups").object();
});

// The page with the list of battles. The cells are named by the address of their template, so that
// must match the one registered above.
static const AuthoredTemplate plays(MultiPlayUIQuestHistoryPopUp::address, [](SceneObject& root) {
    auto& page = RecordPage<MultiPlayUIQuestHistoryPopUp>(root);
    page._scrollView = &parts::Items<CoopQuestHistory>(root, "Plays", "Multiplay/QuestHistoryItem");
    // Fill sets all anchors and comes first; it leaves 130 above and 110 below. The next two lines
    // then replace only the horizontal part with a centred, fixed width, while the height still
    // follows the page.
    Rect& place = Rect::Of(page._scrollView->object())->Fill(0, 130, 0, 110);
    place.anchorMin.x = place.anchorMax.x = 0.5f;
    // The padding of 10 on both sides is added, 1500 + 20 = 1520, so the cells keep their full
    // width. It must match the scroller's padding below.
    place.size.x = record_width + 2 * 10;
    page._scrollView->_scroller->padding = 10;
    page._scrollView->_wrapsAround = true;
    parts::Localised(page._scrollView->_empty->GetRequired<Label>(), "Multiplay", "NON_HISTORY");
    // The copy is a child of this page and comes after the list, so it covers the list once it is
    // activated. It can only be seen while this page is active too.
    page._members = &AuthoredTemplate::Find("Multiplay/MemberHistory")
                         ->Instantiate(root)
                         .GetRequired<MultiPlayUIMemberHistoryPopUp>();
});

// The popup with a player's details. Equal spacers above and below keep the player's cell in the
// middle between title and buttons.
static const AuthoredTemplate profile(MultiplayFriendUserInfoPopup::address, [](SceneObject& root) {
    auto& popup = root.Add<MultiplayFriendUserInfoPopup>();
    auto [background, rows, animation] = parts::Window(root, {1640, 560});
    popup._animationPlayer = &animation;
    parts::Localised(parts::Title(rows), "Multiplay", "LABEL_PLAYER_INFO");
    ui::Spacer(rows);
    auto& middle = ui::Row(rows, "Middle", {.along = Align::Middle});
    ui::Sized(middle, {-1, 180});
    auto& user = AuthoredTemplate::Find("FriendMenu/FriendUserInfoCell")->Instantiate(middle.object());
    ui::Sized(user.GetRequired<Rect>(), {1500, 180});
    popup._user = &user.GetRequired<FriendUserInfoCell>();
    // The style icon and the title only display something in this popup, so their buttons are
    // switched off on this copy; other copies of the cell aren't affected.
    popup._user->SetStyleIconButtonEnabled(false);
    popup._user->_title_icon->_button->SetEnabled(false);
    ui::Spacer(rows);
    auto& buttons = parts::Buttons(rows);
    // Makes a button without a text. Only the close button gets its wording here; the labels for
    // blocking and requesting stay empty until the popup sets them.
    const auto button = [&](const char* name, ui::ButtonKind kind) {
        auto& made = ui::PushButton<CustomButton>(buttons, name, "", kind);
        parts::ButtonGlyph(made);
        return &made;
    };
    popup._close_button = button("Close", ui::ButtonKind::Plain);
    parts::Localised(*popup._close_button->object().GetInChildren<Label>(), "Menu", "CLOSE");
    popup._block_button = button("Block", ui::ButtonKind::Plain);
    popup._request_button = button("Request", ui::ButtonKind::Main);
    // Needs the buttons' object as the group within which the cursor wraps around, so it comes
    // after the row has been built.
    root.Add<PageCursor>().WrapAround(&buttons.object(), PageCursor::WrapAxis::Rows);
});
