/*
 * Registers one template per ticket pop-up of the arena, each pairing an address with a builder
 * that assembles the scene objects. The check pop-ups get their frame and body text from
 * ArenaQuestion and append further rows to the layout group it returns, so the order of the calls
 * is the order on the screen. Builders store pointers to the new widgets in the pop-up's fields.
 * The window for a newly created ticket is built separately, because it also has a title, an
 * animation and a tap area.
 */
#include "game/menus/arena/ArenaPopups.h"
#include "content/ui/ArenaParts.h"
#include "content/ui/Windows.h"
#include "game/menus/arena/ArenaTicketListCellView.h"

using namespace solvane;

// The pair holds references, so `auto [popup, rows]` in the builders names the real scene objects,
// and writing to `popup` changes the component itself.
template <class Popup>
static std::pair<Popup&, LayoutGroup&> ArenaQuestion(SceneObject& root, glm::vec2 size) {
    auto& popup = root.Add<Popup>();
    auto& rows = parts::PopupFrame(popup, size);
    rows.spacing = 16;
    popup._bodyLabel = &ui::Text(rows, "Body", "", {.horizontal = Align::Middle});
    ui::Sized(*popup._bodyLabel, {-1, 96}, 1);
    return {popup, rows};
}

// Returns the label for builders that must keep a pointer to it. Where the warning is plain text,
// the result is dropped.
static Label& ArenaWarning(LayoutGroup& rows, const char* key) {
    auto& warning = ui::Text(rows, "Warning", "",
                             {.size = theme.small, .color = theme.warning, .horizontal = Align::Middle});
    parts::Localised(warning, "Menu", key);
    ui::Sized(warning, {-1, 48});
    return warning;
}

// Returns a pointer, so that the result can be assigned straight to a pop-up's field.
static ArenaTicketListCellView* TicketRow(LayoutGroup& rows) {
    auto& row = ui::Row(rows, "Ticket", {.along = Align::Middle});
    ui::Sized(row, {-1, 160});
    return &parts::ArenaTicket(row);
}

static const AuthoredTemplate startCheck(ArenaStartCheckPopup::address, [](SceneObject& root) {
    auto [popup, rows] = ArenaQuestion<ArenaStartCheckPopup>(root, {1000, 620});
    popup.arenaTicketListCellView = TicketRow(rows);
    popup._powerNumLabel = &parts::Value(rows, "Power", "推奨戦闘力");
});

static const AuthoredTemplate useCheck(ArenaTicketUseCheckPopup::address, [](SceneObject& root) {
    auto [popup, rows] = ArenaQuestion<ArenaTicketUseCheckPopup>(root, {960, 520});
    popup._warningLabel = &ArenaWarning(rows, "ARENA_TRY_CHECK_WARNING");
    auto& cost = ui::Row(rows, "Cost", {.spacing = 12, .stretch = true});
    ui::Sized(cost, {-1, 48});
    // The field gets the whole row, so hiding that one object hides both icons and the amount
    // together.
    popup._useItemObject = &cost.object();
    popup._reputationPointIcon = &parts::ArenaMoneyMark(cost, parts::ArenaMoney::Reputation, 44);
    popup._retryPointIcon = &parts::ArenaMoneyMark(cost, parts::ArenaMoney::Retry, 44);
    popup._itemCount = parts::Holding(cost, "Points", "所持");
    // Holding hands back the labels but not the group around them, so the group is reached through
    // the parent of `before`. This relies on that parent having a LayoutGroup.
    ui::Sized(*popup._itemCount.before->object().Parent()->Get<LayoutGroup>(), {-1, 44}, 1);
});

static const AuthoredTemplate useGemsCheck(ArenaTicketUseDiaCheckPopup::address, [](SceneObject& root) {
    auto [popup, rows] = ArenaQuestion<ArenaTicketUseDiaCheckPopup>(root, {960, 520});
    popup._itemCount = parts::Holding(rows, "Gems", "所持ダイヤ");
});

static const AuthoredTemplate createCheck(ArenaTicketCreateCheckPopup::address, [](SceneObject& root) {
    ArenaWarning(ArenaQuestion<ArenaTicketCreateCheckPopup>(root, {960, 520}).second,
                 "ARENA_CREATE_CHECK_WARNING");
});

static const AuthoredTemplate createForGems(ArenaTicketCreateDiaCheckPopup::address, [](SceneObject& root) {
    auto [popup, rows] = ArenaQuestion<ArenaTicketCreateDiaCheckPopup>(root, {960, 520});
    popup._dia = parts::Holding(rows, "Gems", "所持ダイヤ");
});

static const AuthoredTemplate deleteCheck(ArenaTicketDeleteCheckPopup::address, [](SceneObject& root) {
    auto [popup, rows] = ArenaQuestion<ArenaTicketDeleteCheckPopup>(root, {1000, 620});
    popup.arenaTicketListCellView = TicketRow(rows);
    ArenaWarning(rows, "ARENA_DELETE_CHECK_WARNING");
});

static const AuthoredTemplate newTicket(ArenaTicketCreateResult::address, [](SceneObject& root) {
    auto [background, rows, animation] = parts::Window(root, {1000, 480});
    auto& result = root.Add<ArenaTicketCreateResult>();
    result._animationPlayer = &animation;
    parts::Localised(parts::Title(rows), "Menu", "GET_ARENA_TICKET");
    // This spacer and the one after the ticket share the spare height, which keeps the ticket
    // midway between the title and the hint.
    ui::Spacer(rows);
    result._arenaTicketListCellView = TicketRow(rows);
    ui::Spacer(rows);
    result._tapLabel = &ui::Text(rows, "Tap", "", {.color = theme.faint, .horizontal = Align::Middle});
    ui::Sized(*result._tapLabel, {-1, 48});
    // The tap area belongs to the root and not to `rows`, so the layout group doesn't give it a
    // row of its own.
    result._screenButton = &parts::TapAnywhere(root);
});
