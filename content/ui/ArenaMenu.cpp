/*
 * Builds the arena menu and the page for a ticket that is offered in the field. The menu scene
 * holds a first page with four tiles and a shared ticket, and a page with the list of tickets that
 * starts hidden and covers the first one when it opens. Both the ticket list page and the field
 * page use the same helpers for the details, the friend who shares a ticket and the action
 * buttons, and tickets are scaled copies of one template. The code here makes the widgets and
 * stores them in the components, which fill in the values.
 */
#include "content/ui/ArenaParts.h"
#include "content/ui/Windows.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/core/LocalizeManager.h"
#include "game/menus/arena/ArenaFieldShareMenuCtrl.h"
#include "game/menus/arena/ArenaMenuScene.h"
#include "game/menus/arena/ArenaMenuTop.h"
#include "game/menus/arena/ArenaPointInfoView.h"
#include "game/menus/arena/ArenaTicketListCellView.h"
#include "game/ui/FriendUserInfoCell.h"
#include "game/ui/SmallIcons.h"
#include "game/ui/TimeLimitInfo.h"
#include "game/ui/TipsButton.h"

using namespace solvane;

namespace {

constexpr glm::vec2 ticketSize = {800, 156};
// At a width of 1920 the tickets and the details fill the page: 64 + 800 + 40 + 952 + 64 = 1920. A
// change to the ticket's width or the gap needs a new detailsWidth.
constexpr float detailsWidth = 952, gap = 40;

// `key` is also the name of the object. A caller that passes `look` replaces the whole default, so
// the small size and the faint colour must be given again if they are wanted.
Label& MenuText(ui::Parent parent, const char* key,
                ui::TextLook look = {.size = theme.small, .color = theme.faint}) {
    auto& text = ui::Text(parent, key, "", look);
    parts::Localised(text, "Menu", key);
    text.wrap = false;
    return text;
}

Label& Number(ui::Parent parent, const char* name) {
    auto& number = ui::Text(parent, name, "", {.weight = FontWeight::Bold});
    number.wrap = false;
    return number;
}

// The pill is the parent of its text. Returning the parent lets a caller hide the coloured shape
// together with the word.
SceneObject* Mark(ui::Parent parent, const char* key, Color color) {
    auto& text = parts::Pill(parent, key, color, 120, 40);
    parts::Localised(text, "Menu", key);
    return text.object().Parent();
}

// A column with a coloured background.
LayoutGroup& Plate(ui::Parent parent, const char* name) {
    auto& rows = ui::Column(parent, name, {.spacing = 16, .padding = {32, 28}, .stretch = true});
    auto& back = rows.object().Add<Image>();
    back.color = theme.surface;
    back.radius = theme.radius * 1.5f;
    return rows;
}

// Creates the cell that shows the friend who has shared an arena ticket. The cell is as wide as `plate`.
FriendUserInfoCell& Sharer(ui::Parent plate) {
    SceneObject& cell =
        AuthoredTemplate::Find("FriendMenu/FriendUserInfoCell_Narrow")->Instantiate(plate.object);
    auto& sharer = cell.GetRequired<FriendUserInfoCell>();
    // The width is left to the column, but the height is taken from the cell itself, so that the
    // column keeps enough room for it.
    ui::Sized(sharer, {-1, Rect::Of(cell)->size.y});
    return sharer;
}

}

SceneObject& parts::ArenaMoneyMark(ui::Parent parent, ArenaMoney money, float size) {
    // The value of ArenaMoney is the index, so the entries must stand in the order of the enum,
    // and a new kind of money needs an entry here.
    static constexpr std::pair<const char*, const char*> looks[] = {
        {"#E0A53A", "★"}, {"#4CC38A", "▶"}, {"#3D6FC7", "◆"}};
    const auto [color, sign] = looks[int(money)];
    return Sign(parent, color, sign, size).object();
}

ArenaTicketListCellView& parts::ArenaTicket(ui::Parent parent, float scale) {
    return ScaledCopy<ArenaTicketListCellView>(parent, "ArenaMenu/Ticket", ticketSize, scale);
}

static const AuthoredTemplate arenaTicket("ArenaMenu/Ticket", [](SceneObject& root) {
    parts::SizedRoot(root, ticketSize);
    auto& cell = root.Add<ArenaTicketListCellView>();
    auto& back = root.Add<Image>();
    back.color = theme.raised;
    back.radius = theme.radius;
    cell._button = &root.Add<CustomButton>();
    cell._button->_buttonAnimation = false;
    auto& row = ui::Row(root, "Row", {.spacing = 24, .padding = {24, 0}});
    // The row is stored apart from the root, so that the content can be hidden while the plate
    // stays.
    cell._content = &row.object();
    auto& badge = ui::Picture(row, "Grade", {96, 96});
    badge.radius = 48;
    cell._gradeImage = &badge;
    cell._gradeLabel = &ui::Text(
        badge, "Letter", "", {.size = theme.title, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    // The order matters: _gradeColors keeps nothing but the position of a colour.
    for (const char* color :
         {"#3A4663", "#6B7488", "#467290", "#3E9B6E", "#3F6FC8", "#8A5CC4", "#D2743A", "#D9A441"})
        cell._gradeColors.push_back(ParseColor(color));
    auto& enemies = ui::Row(row, "Enemies", {.spacing = 12});
    // Five icons of 84 and four gaps of 12 need 468, which is the same as 5 * 96 - 12.
    ui::Sized(enemies, {5 * 96 - 12, 84}, 1);
    for (int i = 0; i < 5; ++i)
        cell._enemyIcons.push_back(
            &parts::ScaledCopy<EnemyIcon>(enemies, "UI/Common/EnemyIcon", {160, 160}, 84.0f / 160));
    auto& marks = ui::Column(row, "Marks", {.spacing = 6, .along = Align::Middle});
    // Three marks of 40 and two gaps of 6 need 132, so all of them fit even if they are shown
    // together.
    ui::Sized(marks, {120, 140});
    cell._clearImage = Mark(marks, "ARENA_TICKET_CLEAR", theme.good);
    cell._shareObject = Mark(marks, "ARENA_TICKET_SHARED", theme.accent);
    cell._createImage = Mark(marks, "ARENA_TICKET_MADE", ParseColor("#8A5CC4"));

    // The cover is added after the row, so that it dims the whole ticket and its text stays
    // readable on top.
    auto& cover = parts::Shape(root, "NotToShare", Faded(theme.background, 0.75f), theme.radius);
    cell._mask = &cover.object();
    MenuText(cover, "ARENA_TICKET_NOT_SHAREABLE_FOR_NOT_CLEAR2", {.horizontal = Align::Middle}).hittable =
        false;
    cell._chosenMark = &parts::Shape(root, "Chosen", theme.chosen, theme.radius, 5).object();
    // A ticket can also stand alone, as on the first page, so it is not marked as chosen from the
    // start.
    cell._chosenMark->SetActive(false);
    parts::ButtonCursor(*cell._button, theme.radius, 0);
});

namespace {

ArenaPointInfoView& Purse(ui::Parent screen) {
    auto& row = ui::Row(screen, "Purse", {.spacing = 16, .along = Align::End});
    // The row ends 160 before the right edge. Its parts need 270 + 270 + 240 + 64 and three gaps
    // of 16, so 892 of the 980; they are aligned to the end, and the rest stays free on the left.
    Rect::Of(row.object())->AnchorAt({1, 1}, {1, 1}, {-64 - 72 - 24, -36}).size = {980, 64};
    auto& purse = row.object().Add<ArenaPointInfoView>();
    purse._pointMaxColor = theme.warning;
    const auto plate = [&](const char* name, parts::ArenaMoney money, float width) -> LayoutGroup& {
        auto& panel = ui::Picture(row, name, {width, 64});
        panel.color = theme.raised;
        panel.radius = 32;
        auto& inner = ui::Row(panel, "Row", {.spacing = 10, .padding = {12, 0}});
        parts::ArenaMoneyMark(inner, money, 44);
        return inner;
    };
    // Only the first entry names std::tuple. The type of the list is deduced from it, and the
    // second entry is converted to that type.
    for (auto [points, name, money] :
         {std::tuple(&purse._arenaReputationPoint, "Reputation", parts::ArenaMoney::Reputation),
          {&purse._arenaRetryPoint, "Retry", parts::ArenaMoney::Retry}}) {
        auto& inner = plate(name, money, 270);
        points->count = &Number(inner, "Count");
        points->max = &ui::Text(inner, "Most", "", {.size = theme.small, .color = theme.faint});
    }
    // Gems get a count but no label for a maximum, unlike the two kinds of points.
    purse._diaLabel = &Number(plate("Gems", parts::ArenaMoney::Gems, 240), "Count");
    purse._gemButton = &ui::PushButton<CustomButton>(row, "Buy", "＋", ui::ButtonKind::Main, {64, 64});
    return purse;
}

// The list of tickets, and the details and rewards of a ticket

std::vector<Ref<ItemIcon>> Rewards(LayoutGroup& rows, const char* key, int count) {
    MenuText(rows, key);
    auto& icons = ui::Row(rows, "Icons", {.spacing = 16});
    // Five icons of 112 and four gaps of 16 need 624, which fits into the details on both pages
    // that use them.
    ui::Sized(icons, {-1, 112});
    std::vector<Ref<ItemIcon>> made;
    for (int i = 0; i < count; ++i)
        made.push_back(&parts::Icon(icons, fmt::format("Icon{}", i), 112));
    return made;
}

ArenaTicketInfoView& Details(LayoutGroup& rows) {
    auto& info = rows.object().Add<ArenaTicketInfoView>();
    const auto line = [&](const char* key) -> LayoutGroup& {
        auto& row = ui::Row(rows, key, {.spacing = 16});
        ui::Sized(row, {-1, 44});
        // The captions all have the same width, so that the values begin at the same place in each
        // line.
        ui::Sized(MenuText(row, key), {260, 44});
        return row;
    };
    auto& maker = line("CREATE_USER");
    // The object of the whole line is stored, so that the caption disappears with the value. The
    // share count below works in the same way.
    info._createPlayerObj = &maker.object();
    info._playerNameLabel = &parts::Line(maker, "Name", 44, {.weight = FontWeight::Bold});
    // A player can choose the name freely, so it must be shown as it is written and not be read as
    // markup.
    info._playerNameLabel->markup = false;
    info._createIcon = Mark(maker, "ARENA_TICKET_MADE", ParseColor("#8A5CC4"));
    info._powerNumLabel = &Number(line("RECOMMEND_POWER"), "Power");
    auto& shared = line("ARENA_SHARE_COUNT");
    info._shareCountObj = &shared.object();
    info._shareCountNumLabel = &Number(shared, "Count");
    info._rewardIconList = Rewards(rows, "FIXED_CLEAR_REWARD", 5);
    info._dropRewardIconList = Rewards(rows, "RANDOM_REWARD", 5);
    return info;
}

// Adds the buttons for a ticket. The most important one is at the right end.
ArenaTicketInfoViewButton& TicketButtons(ui::Parent parent, bool has_cost) {
    // `has_cost` tells whether the prices above the buttons are made. The ticket list page wants
    // them and the field page does not.
    auto& row = ui::Row(parent, "Actions", {.spacing = 24, .along = Align::End, .across = Align::End});
    auto& actions = row.object().Add<ArenaTicketInfoViewButton>();
    // The buttons are stored by number but made in the order in which they stand on the screen, 1,
    // 2, 0. The vector therefore needs its full size before the loop.
    actions._buttons.resize(3);
    struct Look {
        int number;
        const char* name;
        ui::ButtonKind kind;
        float width;
    };
    // The widths and the two gaps fill detailsWidth exactly: 300 + 24 + 272 + 24 + 332 = 952.
    for (const Look& look : {Look{1, "Undo", ui::ButtonKind::Plain, 300},
                             {2, "Gems", ui::ButtonKind::Plain, 272},
                             {0, "Main", ui::ButtonKind::Main, 332}}) {
        auto& button = ui::PushButton<CustomButton>(row, look.name, "", look.kind, {look.width, 88});
        parts::ButtonGlyph(button);
        // Turn off the button's own sound: ArenaTicketInfoViewButton plays one if the action is allowed.
        button._isSilent = true;
        // The mask is added after the button's label, so it dims the label too when an action is
        // refused.
        auto& mask = parts::Shape(button, "Refuses", Faded(theme.background, 0.6f), theme.radius);
        actions._buttons[size_t(look.number)] = {&button, button.object().GetInChildren<Label>(),
                                                 &mask.object()};
    }
    // Without costs, the fields for the prices stay unset.
    if (!has_cost) return actions;
    const auto cost = [&](int number) -> LayoutGroup& {
        auto& price =
            ui::Row(*actions._buttons[size_t(number)].button, "Cost", {.spacing = 8, .along = Align::Middle});
        // Places the price above its button. With both vertical anchors at the top edge, the
        // centre lies 28 above it, so a row of 40 reaches from 8 to 48 above the button. On the
        // ticket list page that ends at 92 + 88 + 48 = 228 from the bottom, below the details at
        // 252.
        Rect& place = Rect::Of(price.object())->Fill(0, -48, 0, 0);
        place.anchorMin.y = 1;
        place.size.y = 40;
        place.position.y = 28;
        return price;
    };
    auto& points = cost(0);
    actions._costObj = &points.object();
    // Both marks are made, so that the one for the kind of points to be paid can be shown beside
    // the same count.
    actions._reputationPointImage = &parts::ArenaMoneyMark(points, parts::ArenaMoney::Reputation, 36);
    actions._retryPointImage = &parts::ArenaMoneyMark(points, parts::ArenaMoney::Retry, 36);
    actions._costCountLabel = &Number(points, "Count");
    auto& gems = cost(2);
    parts::ArenaMoneyMark(gems, parts::ArenaMoney::Gems, 36);
    actions._costDiaCountLabel = &Number(gems, "Count");
    return actions;
}

ArenaTicketSelectTop& TicketPage(ArenaMenuScene& menu) {
    SceneObject& root = ui::Area(menu, "Tickets").object();
    root.SetActive(false);
    root.Add<CanvasGroup>();
    root.Add<StateAnimation>().AddInOut(SlideSheet({60, 0}, 0.2f));
    auto& page = root.Add<ArenaTicketSelectTop>();
    page._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
    // This page needs its own back button, tips button and purse, because it covers those of the
    // menu.
    page._backButton = &parts::MenuBackButton(root);
    page._tipsButton = &parts::MenuTipsButton(root);
    page._arenaPointInfoView = &Purse(root);

    page._scrollView = &parts::Items<ArenaTicketCellData>(root, "List", "ArenaMenu/Ticket");
    // Moving the focus is enough to choose a ticket, so the details can follow the focus without a
    // press.
    page._scrollView->_choosesOnFocus = true;
    page._scrollView->_wrapsAround = true;
    // Fill keeps the list stretched between 132 from the top and 168 from the bottom. The next
    // lines replace the horizontal stretch: with the anchors and the pivot at the left, the
    // position is the left edge and the size is the full width of a ticket.
    Rect& list = Rect::Of(page._scrollView->object())->Fill(64, 132, 0, 168);
    list.anchorMax.x = 0;
    list.pivot.x = 0;
    list.position.x = 64;
    list.size.x = ticketSize.x;

    auto& foot = ui::Row(root, "Foot", {.spacing = 16});
    // The foot reaches up to 92 + 56 = 148, which leaves 20 below the list.
    Rect::Of(foot.object())->AnchorAt({0, 0}, {0, 0}, {64, 92}).size = {ticketSize.x, 56};
    MenuText(foot, "HAVE_NUM");
    page._ticketCountLabel = &Number(foot, "Tickets");
    ui::Spacer(foot);
    auto& power = ui::Row(foot, "Power", {.spacing = 16, .along = Align::End});
    ui::Sized(power, {420, 56});
    page._powerObj = &power.object();
    MenuText(power, "BATTLE_POWER");
    page._powerCountLabel = &Number(power, "Power");

    auto& rows = Plate(root, "Details");
    Rect::Of(rows.object())->Fill(64 + ticketSize.x + gap, 132, 64, 252);
    // Keep the spacing narrow: if a friend has shared the ticket, the friend is shown in these rows too.
    rows.spacing = 10;
    page._arenaTicketInfoView = &Details(rows);
    // The caption and the cell are in one column, so that both vanish together when no friend has
    // shared the ticket.
    auto& sharer = ui::Column(rows, "Friend", {.spacing = rows.spacing, .stretch = true});
    MenuText(sharer, "FRIEND_INFO");
    page._arenaTicketInfoView->_friendObj = &sharer.object();
    page._arenaTicketInfoView->_friendInfo = &Sharer(sharer);
    page._arenaTicketInfoViewButton = &TicketButtons(root, true);
    Rect::Of(page._arenaTicketInfoViewButton->object())->AnchorAt({1, 0}, {1, 0}, {-64, 92}).size = {
        detailsWidth, 88};
    return page;
}

// The top page of the arena menu

BadgeButton& CreateButton(ui::Parent grid, ArenaMenuTop& top, glm::vec2 size) {
    // The lower part of the tile has room for three things: the text that a ticket has already
    // been made, a price in points and a price in gems. Each has its own object, so that they can
    // be shown separately.
    auto& button =
        parts::SignButton<BadgeButton>(grid, {"Menu", "ARENA_TICKET_CREATE_TITLE", "券", "#E0A53A"}, size);
    button._badges = parts::CornerBadges(button);
    auto& price = ui::Row(button, "Price", {.spacing = 12, .along = Align::Middle});
    Rect::Of(price.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 20}).size = {size.x, 56};
    // Returns the label of the price and hands its row back through `shown`, since the page needs
    // one for the number and the other to hide the price with its mark.
    const auto cost = [&](const char* name, parts::ArenaMoney money, Ref<SceneObject>& shown) {
        auto& row = ui::Row(price, name, {.spacing = 8, .fit = true});
        shown = &row.object();
        parts::ArenaMoneyMark(row, money, 40);
        return &Number(row, "Count");
    };
    top._createdTicketObj = &MenuText(price, "ARENA_TICKET_ALREADY_CREATE").object();
    top._arenaReputationPointLabel =
        cost("Points", parts::ArenaMoney::Reputation, top._arenaReputationPointObj);
    top._arenaReputationDiaLabel = cost("Gems", parts::ArenaMoney::Gems, top._arenaReputationDiaObj);
    return button;
}

void SharedTicket(ui::Parent parent, ArenaMenuTop& top) {
    auto& rows = Plate(parent, "Shared");
    // The plate begins one gap to the right of the tiles, which are 896 wide.
    Rect::Of(rows.object())->Fill(64 + 896 + gap, 140, 64, 124);
    MenuText(rows, "ARENA_TICKET_SHARE_TITLE", {.size = theme.heading, .weight = FontWeight::Bold});
    ui::Sized(ui::Fill(rows, "Line", theme.line), {-1, 2});
    ui::Sized(MenuText(rows, "ARENA_TICKET_SHARE_EXPLANATION"), {-1, 44});
    auto& place = ui::Area(rows, "Ticket");
    // At a width of 1920 the plate is 856 wide and its padding takes 64, so 792 is left. That is
    // 0.99 of the ticket's 800.
    ui::Sized(place, ticketSize * 0.99f);
    top._shareArenaTicket = &parts::ArenaTicket(place, 0.99f);
    // This text lies in the same place as the ticket, for the case that there is no ticket to
    // show.
    top._notShareLabel =
        &MenuText(place, "ARENA_TICKET_NO_SHARE", {.color = theme.faint, .horizontal = Align::Middle})
             .object();
    auto& count = ui::Row(rows, "Count", {.spacing = 16});
    ui::Sized(count, {-1, 48});
    MenuText(count, "ARENA_SHARE_COUNT");
    top._shareCountNumLabel = &Number(count, "Number");
    ui::Spacer(rows);
    auto& button = ui::PushButton<CustomButton>(rows, "Share", "", ui::ButtonKind::Main, {-1, 96});
    top._shareButton = &button;
    top._shareButtonLabel = button.object().GetInChildren<Label>();
}

ArenaMenuTop& FirstPage(ui::Parent screen) {
    auto& area = ui::Area(screen, "Top");
    auto& top = area.object().Add<ArenaMenuTop>();
    constexpr glm::vec2 tile = {436, 396};
    auto& grid = ui::Grid(area, "Ways", tile, {.spacing = 24});
    // The area holds two tiles in each direction: 2 * 436 + 24 = 896 and 2 * 396 + 24 = 816.
    Rect::Of(grid.object())->AnchorAt({0, 1}, {0, 1}, {64, -140}).size = {896, 816};
    const auto way = [&](const char* key, const char* sign, const char* color) {
        return &parts::SignButton(grid, {"Menu", key, sign, color}, tile);
    };
    // The tiles take their places in the grid in the order in which they are made, so the create
    // button must stay second.
    top._selectButton = way("ARENA_TICKET_LIST_TITLE", "闘", "#E5566D");
    top._createButton = &CreateButton(grid, top, tile);
    top._friendButton = way("RECEIVE_FRIEND_ARENA_TICKET_TITLE", "友", "#4CC38A");
    top._shopButton = way("SHOP", "店", "#3D6FC7");
    SharedTicket(area, top);
    return top;
}

}

static const AuthoredScene arenaMenu("Assets/Scenes/Menu/ArenaMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<ArenaMenuScene>(scene, "ArenaMenu");
    SceneObject& screen = menu.object();
    menu._backButton = &parts::MenuBackButton(screen);
    menu._tipsButton = &parts::MenuTipsButton(screen);
    menu._arenaPointInfoView = &Purse(screen);
    menu._arenaMenuTop = &FirstPage(screen);
    menu._arenaTicketSelectTop = &TicketPage(menu);
    // The list names everything on the menu's screen that the ticket page replaces while it is
    // open.
    menu._arenaTicketSelectTop->_covered = {&menu._backButton->object(), &menu._tipsButton->object(),
                                            &menu._arenaPointInfoView->object(),
                                            &menu._arenaMenuTop->object()};
    // The area is made after both pages, so that pop-ups lie above them. The two pages share it,
    // so the ticket page can get it only now.
    menu._popups = &ui::Area(screen, "Popups").object();
    menu._arenaTicketSelectTop->_popups = menu._popups;
});

// The page with an arena ticket that another player's character offers in the field

static const AuthoredTemplate fieldTicket(ArenaFieldShareMenu::address, [](SceneObject& root) {
    root.Add<Rect>().Fill();
    auto& dim = ui::Fill(root, "Dim", theme.dim);
    // The dimmed area reaches 400 beyond the root on each side, so no bright border is left where
    // the screen is larger than the root.
    Rect::Of(dim.object())->Fill(-400, -400, -400, -400);
    root.Add<CanvasGroup>();
    root.Add<StateAnimation>().AddInOut(FadeSheet());
    auto& menu = root.Add<ArenaFieldShareMenuCtrl>();
    menu._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
    menu._backButton = &parts::MenuBackButton(root);

    auto& sharer = Plate(root, "Sharer");
    // The extra 64 are the plate's padding of 32 on both sides, so the ticket keeps its full width
    // of 800.
    Rect::Of(sharer.object())->AnchorAt({0, 1}, {0, 1}, {64, -132}).size = {ticketSize.x + 64, 610};
    MenuText(sharer, "ARENA_SHARE_TICKET_USE");
    menu._ticket = &parts::ArenaTicket(sharer);
    MenuText(sharer, "ARENA_SHARE_TICKET_PLAYER");
    menu._friendUserInfoCell = &Sharer(sharer);
    auto& time = ui::Row(sharer, "Time", {.spacing = 16});
    ui::Sized(time, {-1, 48});
    MenuText(time, "ARENA_SHARE_TICKET_UPDATE");
    menu._timeLimitInfo = &AuthoredTemplate::Find("UI/Common/TimeLimit")
                               ->Instantiate(time.object())
                               .GetRequired<TimeLimitInfo>();
    ui::Sized(*menu._timeLimitInfo, {320, 48});

    auto& rows = Plate(root, "Details");
    // The details begin one gap after the sharer's plate, at 64 + 864 + 40 = 968.
    Rect::Of(rows.object())->Fill(64 + ticketSize.x + 64 + gap, 132, 64, 252);
    menu._arenaTicketInfoView = &Details(rows);
    menu._arenaTicketInfoViewButton = &TicketButtons(root, false);
    // At a width of 1920 this row is wider than the details above it, 952 against 888. It still
    // keeps clear of the sharer's plate, which ends 132 + 610 = 742 from the top.
    Rect::Of(menu._arenaTicketInfoViewButton->object())->AnchorAt({1, 0}, {1, 0}, {-64, 92}).size = {
        detailsWidth, 88};
});
